/*
 * Turns the watched controller's value into a meter reading by running it through the level
 * detector as if it were sound, so that the meters jump up at once, sink slowly and all show the
 * same level.
 */
#include "effect_framework/values/controller_core.h"

#include "effect_framework/values/effect.h"

JControllerCore::JControllerCore(JEffect& effect, int controllerParameter)
    : JPluginCore(effect), m_controllerParameter(controllerParameter), m_detector(effect.sampleRate())
{
}

void JControllerCore::process(const float* const* inputs, float* const* outputs, int count)
{
    JPluginCore::process(inputs, outputs, count);
    // Must come before the samples, because the detector works out its new level only when this
    // countdown reaches zero, at the last sample.
    m_detector.setBlockLength(count);
    for (int sample = 0; sample < count; ++sample)
        m_detector.processSample(effect().midiEvents().watchedControllerValue(sample) / 127.0);
    JVuBuffer& meters = effect().vuBuffer();
    for (int channel = 0; channel < meters.channelCount(); ++channel)
        meters.push(channel, static_cast<float>(m_detector.level()), 0);
}

void JControllerCore::parameterChanged(int index, float deviceValue)
{
    if (index == m_controllerParameter)
        effect().midiEvents().setWatchedController(static_cast<int>(deviceValue));
}

void JControllerCore::resumed()
{
    m_detector.reset();
    JVuBuffer& meters = effect().vuBuffer();
    for (int channel = 0; channel < meters.channelCount(); ++channel)
        meters.reset(channel, 0);
}
