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
    bool property(int key, void* out); // key: a JEffectProperty. False: there is no such property.

    void attachPluginCore(std::unique_ptr<JPluginCore> core); // The core gets all present settings.
    void setParameter(int index, float normalised);
    void setProgram(int program);

    // Set a parameter without calling parameterHook().
    void storeParameter(int index, float normalised);
    void storeDeviceValue(int index, float value) { storeParameter(index, m_storage.normalise(index, value)); }
    void storeSwitch(int index, bool on) { storeParameter(index, on ? 1 : 0); }
    void storeStep(int index, int position);

    // The format of the sound. Changes are passed on to the core and the panel.
    double sampleRate() const { return m_sampleRate; }
    void setSampleRate(double rate);
    int blockSize() const { return m_blockSize; }
    void setBlockSize(int samples);
    void setChannelCounts(int inputs, int outputs); // Only the core is told.
    bool isRunning() const { return m_running; }
    void setRunning(bool running);
    int vuTimeOffset() const { return m_vuTimeOffset; }
    void setVuTimeOffset(int samples) { m_vuTimeOffset = samples; } // Is added to the times of the core's levels.
    void process(const float* const* inputs, float* const* outputs, int count);

    // Send messages and questions to the panel. False: there is no panel, or it doesn't know the number.
    bool notifyEditor(int kind, void* data) { return m_owner && m_owner->editorCommand(kind, data); }
    void customNotify(int kind, void* data) { notifyEditor(CustomProperties + kind, data); }
    bool queryEditor(int id, void* out) { return m_owner && m_owner->editorQuery(id, out); }
    void parameterAttributesChanged(int index) { notifyEditor(AttributesProperty, &index); }
    HostInfoRecord hostInfo() const { return m_owner ? m_owner->hostInfoRecord() : HostInfoRecord(); }

protected:
    virtual void parameterHook(int index, float normalised) { storeParameter(index, normalised); }
    virtual void programHook(int /*program*/) {}
    virtual void allParametersSet() {} // Is called after all parameters were set, from the first to the last.

private:
    JEffectWrapper* m_owner = nullptr;
    JZebParameterStorage m_storage;
    JVuBuffer m_vuBuffer;
    JMidiEvent m_midiEvents;
    std::unique_ptr<JPluginCore> m_core = std::make_unique<JPluginCore>(*this);
    int m_nextInTurn = 0; // the parameter that comes next if all are being set
    int m_inputs = 1;
    int m_outputs = 1;
    double m_sampleRate = 44100;
    int m_blockSize = 1024;
    bool m_running = false;
    int m_vuTimeOffset = 0;
};
