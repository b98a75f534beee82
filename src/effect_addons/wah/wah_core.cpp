/*
 * Feeds the detector with the watched MIDI controller at each sample, not with the audio, and
 * pushes one level per block to the meter buffer. Resuming resets both.
 */
#include "effect_addons/wah/wah_core.h"

#include "effect_framework/values/effect.h"

ANX_Wah::ANX_Wah(JEffect& effect, int controllerParameter)
    : JPluginCore(effect), m_controllerParameter(controllerParameter), m_detector(effect.sampleRate())
{
}

void ANX_Wah::process(const float* const* inputs, float* const* outputs, int count)
{
    JPluginCore::process(inputs, outputs, count);
    m_detector.setBlockLength(count);
    // Controller values end at 127, so the detector gets 0 to 1; 64 gives about 0.504.
    for (int sample = 0; sample < count; ++sample)
        m_detector.processSample(effect().midiEvents().watchedControllerValue(sample) / 127.0);
    effect().vuBuffer().push(0, static_cast<float>(m_detector.level()), 0);
}

void ANX_Wah::parameterChanged(int index, float deviceValue)
{
    if (index == m_controllerParameter)
        effect().midiEvents().setWatchedController(static_cast<int>(deviceValue));
}

void ANX_Wah::resumed()
{
    m_detector.reset();
    effect().vuBuffer().reset(0, 0);
}
