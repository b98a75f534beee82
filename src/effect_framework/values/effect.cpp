#include "effect_framework/values/effect.h"

JEffect::JEffect(const EffectTables& tables) : m_storage(tables), m_vuBuffer(tables.meterChannels) {}

void JEffect::attachPluginCore(std::unique_ptr<JPluginCore> core)
{
    m_core = std::move(core);
    m_core->sampleRateChanged(m_sampleRate);
    setProgram(m_storage.currentProgram());
}

void JEffect::setParameter(int index, float normalised)
{
    m_storage.setValue(index, normalised);
    m_core->parameterChanged(index, m_storage.deviceValue(index));
}

void JEffect::setProgram(int program)
{
    m_storage.selectProgram(program);
    for (int index = 0; index < m_storage.parameterCount(); ++index)
        setParameter(index, m_storage.value(index));
}

void JEffect::setSampleRate(double rate)
{
    m_sampleRate = rate;
    m_core->sampleRateChanged(rate);
}

void JEffect::resume()
{
    m_core->resumed();
}

void JEffect::process(const float* const* inputs, float* const* outputs, int count)
{
    m_midiEvents.beginBlock();
    m_core->process(inputs, outputs, count);
    m_vuBuffer.endBlock(count);
    m_midiEvents.finishBlock();
}
