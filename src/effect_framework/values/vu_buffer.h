#pragma once

#include <array>
#include <vector>

#include "com/api.h"

// The levels of one meter. Each has a time: the sample of the current block from which it is valid.
class KV_API JTemplateVuBufferInfo {
public:
    void reset(float level);
    void push(float level, int time);
    float current() const { return m_current; }
    float valueAt(int time) const;
    void setTimeOffset(int offset) { m_timeOffset = offset; } // Is added to the times of all later levels.
    void shiftTimes(int samples);                             // Makes the times count from the end of this block.
    void advance();                                           // Makes the newest valid level the current one.

private:
    struct Entry {
        float value = 0;
        int time = 0;
    };

    int next(int entry) const { return (entry + 1) % static_cast<int>(m_entries.size()); }

    std::array<Entry, 256> m_entries;
    float m_current = 0;
    int m_timeOffset = 0;
    int m_read = 0;
    int m_write = 0;
};

// The meters of an effect. Calls for an unknown channel do nothing.
class KV_API JVuBuffer {
public:
    explicit JVuBuffer(int channels) : m_channels(channels) {}

    int channelCount() const { return static_cast<int>(m_channels.size()); }
    void reset(int channel, float level);
    void resetAll(float level);
    void setTimeOffset(int offset);
    void push(int channel, float level, int time);
    void advance();
    void endBlock(int samples);
    float current(int channel) const;
    float valueAt(int channel, int time) const; // The time is a sample of the current block.

private:
    std::vector<JTemplateVuBufferInfo> m_channels;
};
