#pragma once

#include <memory>

#include "effect_framework/values/midi_events.h"
#include "effect_framework/values/parameter_storage.h"
#include "effect_framework/values/plugin_core.h"
#include "effect_framework/values/vu_buffer.h"

// An effect as a plug-in: its parameters, the levels of its meters, and the core that would process its sound.
class KV_API JEffect {
public:
    explicit JEffect(const EffectTables& tables);

    JZebParameterStorage& storage() { return m_storage; }
    JVuBuffer& vuBuffer() { return m_vuBuffer; }
    JMidiEvent& midiEvents() { return m_midiEvents; }

    void attachPluginCore(std::unique_ptr<JPluginCore> core); // and tells it everything
    void setParameter(int index, float normalised);
    void setProgram(int program);

    double sampleRate() const { return m_sampleRate; }
    void setSampleRate(double rate);
    void resume(); // after a pause
    void process(const float* const* inputs, float* const* outputs, int count);

private:
    JZebParameterStorage m_storage;
    JVuBuffer m_vuBuffer;
    JMidiEvent m_midiEvents;
    std::unique_ptr<JPluginCore> m_core = std::make_unique<JPluginCore>(*this);
    double m_sampleRate = 44100;
};
