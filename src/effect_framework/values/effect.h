#pragma once

#include <memory>

#include "effect_framework/values/effect_wrapper.h"
#include "effect_framework/values/midi_events.h"
#include "effect_framework/values/parameter_storage.h"
#include "effect_framework/values/plugin_core.h"
#include "effect_framework/values/vu_buffer.h"

// An effect as a plug-in: its parameters, the levels of its meters, and the core that would process its sound.
class KV_API JEffect {
public:
    explicit JEffect(const EffectTables& tables);
    virtual ~JEffect() = default;

    void setOwner(JEffectWrapper* owner) { m_owner = owner; }
    JZebParameterStorage& storage() { return m_storage; }
    JVuBuffer& vuBuffer() { return m_vuBuffer; }
    JMidiEvent& midiEvents() { return m_midiEvents; }
    bool property(int key, void* out); // JEffectProperty; false: there is none such

    void attachPluginCore(std::unique_ptr<JPluginCore> core); // and tells it everything
    void setParameter(int index, float normalised);
    void setProgram(int program);

    // Sets a parameter without the hook for it.
    void storeParameter(int index, float normalised);
    void storeDeviceValue(int index, float value) { storeParameter(index, m_storage.normalise(index, value)); }
    void storeSwitch(int index, bool on) { storeParameter(index, on ? 1 : 0); }
    void storeStep(int index, int position);

    // How the sound comes. The core and the panel are told.
    double sampleRate() const { return m_sampleRate; }
    void setSampleRate(double rate);
    int blockSize() const { return m_blockSize; }
    void setBlockSize(int samples);
    void setChannelCounts(int inputs, int outputs); // which only the core needs
    bool isRunning() const { return m_running; }
    void setRunning(bool running);
    int vuTimeOffset() const { return m_vuTimeOffset; }
    void setVuTimeOffset(int samples) { m_vuTimeOffset = samples; } // of the levels that the core tells
    void process(const float* const* inputs, float* const* outputs, int count);

    // Messages to the panel, and questions. False: there is no panel, or it does not know them.
    bool notifyEditor(int kind, void* data) { return m_owner && m_owner->editorCommand(kind, data); }
    void customNotify(int kind, void* data) { notifyEditor(CustomProperties + kind, data); }
    bool queryEditor(int id, void* out) { return m_owner && m_owner->editorQuery(id, out); }
    void parameterAttributesChanged(int index) { notifyEditor(AttributesProperty, &index); }
    HostInfoRecord hostInfo() const { return m_owner ? m_owner->hostInfoRecord() : HostInfoRecord(); }

protected:
    virtual void parameterHook(int index, float normalised) { storeParameter(index, normalised); }
    virtual void programHook(int /*program*/) {}
    virtual void allParametersSet() {} // one after the other, from the first to the last

private:
    JEffectWrapper* m_owner = nullptr;
    JZebParameterStorage m_storage;
    JVuBuffer m_vuBuffer;
    JMidiEvent m_midiEvents;
    std::unique_ptr<JPluginCore> m_core = std::make_unique<JPluginCore>(*this);
    int m_nextInTurn = 0; // of the parameters, while they are all set
    int m_inputs = 1;
    int m_outputs = 1;
    double m_sampleRate = 44100;
    int m_blockSize = 1024;
    bool m_running = false;
    int m_vuTimeOffset = 0;
};
