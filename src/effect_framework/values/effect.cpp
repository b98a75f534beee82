/*
 * Connects the parameter storage, the core and the panel. A normalised value goes through
 * parameterHook() into the storage, and the core then gets it as a device value. The sound's
 * format is also kept here, so that a core attached later can be given it.
 */
#include "effect_framework/values/effect.h"

JEffect::JEffect(const EffectTables& tables) : m_storage(tables), m_vuBuffer(tables.meterChannels) {}

bool JEffect::property(int key, void* out)
{
    // Writes with the exact type of the value, so out must point to that type: a bool for
    // RunningProperty, a JPluginCore pointer for CoreProperty.
    const auto answer = [&]<class Value>(Value value) {
        *static_cast<Value*>(out) = value;
        return true;
    };
    if (!out)
        return false;
    switch (key) {
    case EffectProperty:
        return answer(this);
    case CoreProperty:
        return answer(m_core.get());
    case StorageProperty:
        return answer(&m_storage);
    case MetersProperty:
        return answer(&m_vuBuffer);
    case MidiEventsProperty:
        return answer(&m_midiEvents);
    case SampleRateProperty:
        return answer(m_sampleRate);
    case BlockSizeProperty:
        return answer(m_blockSize);
    case RunningProperty:
        return answer(m_running);
    case VuTimeOffsetProperty:
        return answer(m_vuTimeOffset);
    case HostInfoProperty:
        return answer(hostInfo());
    default:
        return false;
    }
}

bool JEditorWrapper::effectProperty(int key, void* out)
{
    return effect().property(key, out);
}

void JEffect::attachPluginCore(std::unique_ptr<JPluginCore> core)
{
    // The old core is destroyed here, before the panel hears of the new one. The new one must not
    // be null, as it is used at once.
    m_core = std::move(core);
    notifyEditor(CoreProperty, m_core.get());
    m_core->setChannelCounts(m_inputs, m_outputs);
    m_core->sampleRateChanged(m_sampleRate);
    m_core->blockSizeChanged(m_blockSize);
    m_core->setRunning(m_running);
    setProgram(m_storage.currentProgram());
}

void JEffect::setParameter(int index, float normalised)
{
    parameterHook(index, normalised);
    // Follows an unbroken run from the first parameter. With three parameters, 0, 1, 2 ends in
    // allParametersSet(), while 0, 2 drops the run until 0 is set again.
    const bool isInTurn = index == 0 || index == m_nextInTurn;
    m_nextInTurn = isInTurn ? index + 1 : 0;
    if (isInTurn && m_nextInTurn == m_storage.parameterCount())
        allParametersSet();
}

void JEffect::setProgram(int program)
{
    // The core hears of the program before the storage changes to it. A number out of range leaves
    // the storage's choice as it is, and the present values are sent again.
    m_core->programChanged(program);
    m_storage.selectProgram(program);
    const std::vector<float> values = m_storage.values(); // Copies the values, since a parameter's hook may set others.
    for (int index = 0; index < std::ssize(values); ++index)
        setParameter(index, values[index]);
    programHook(program);
}

void JEffect::storeParameter(int index, float normalised)
{
    m_storage.setValue(index, normalised);
    m_core->parameterChanged(index, m_storage.deviceValue(index));
}

void JEffect::storeStep(int index, int position)
{
    storeParameter(index, stepToNormalisedValue(position, m_storage.step(index)));
}

void JEffect::setSampleRate(double rate)
{
    m_sampleRate = rate;
    m_core->sampleRateChanged(rate);
    notifyEditor(SampleRateProperty, &rate);
}

void JEffect::setBlockSize(int samples)
{
    m_blockSize = samples;
    m_core->blockSizeChanged(samples);
    notifyEditor(BlockSizeProperty, &samples);
}

void JEffect::setChannelCounts(int inputs, int outputs)
{
    if (inputs == m_inputs && outputs == m_outputs)
        return;
    m_inputs = inputs;
    m_outputs = outputs;
    m_core->setChannelCounts(inputs, outputs);
}

void JEffect::setRunning(bool running)
{
    m_running = running;
    m_core->setRunning(running);
    notifyEditor(RunningProperty, &running);
}

void JEffect::process(const float* const* inputs, float* const* outputs, int count)
{
    m_vuBuffer.setTimeOffset(m_vuTimeOffset);
    m_midiEvents.beginBlock();
    m_core->process(inputs, outputs, count);
    m_vuBuffer.endBlock(count);
    // Must come after the core, since it folds the block's changes into the starting state and so
    // loses the times at which they happened.
    m_midiEvents.finishBlock();
}
