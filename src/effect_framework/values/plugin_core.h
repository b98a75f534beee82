#pragma once

#include "com/api.h"

class JEffect;

// The part of an effect that could process sound. In the editor the device does that, so a core gets all settings, but
// no sound.
class KV_API JPluginCore {
public:
    explicit JPluginCore(JEffect& effect) : m_effect(effect) {}
    JPluginCore(const JPluginCore&) = delete;
    JPluginCore& operator=(const JPluginCore&) = delete;
    virtual ~JPluginCore() = default;

    JEffect& effect() const { return m_effect; }

    void setRunning(bool running) { running ? resumed() : suspended(); }

    virtual void process(const float* const* inputs, float* const* outputs,
                         int count); // Copies two channels unchanged.
    virtual void parameterChanged(int /*index*/, float /*deviceValue*/) {}
    virtual void programChanged(int /*program*/) {}
    virtual void setChannelCounts(int /*inputs*/, int /*outputs*/) {}
    virtual void sampleRateChanged(double /*rate*/) {}
    virtual void blockSizeChanged(int /*samples*/) {}
    virtual void suspended() {}
    virtual void resumed() {}

private:
    JEffect& m_effect;
};
