#pragma once

#include <array>
#include <vector>

#include "com/api.h"

// The levels of one meter, each with the time in the current block of samples from which it holds.
class KV_API JTemplateVuBufferInfo {
public:
    void reset(float level);
    void push(float level, int time);
    float current() const { return m_current; }
    float valueAt(int time) const;
    void setTimeOffset(int offset) { m_timeOffset = offset; } // of what is pushed from now on
    void shiftTimes(int samples);                             // the block is over
    void advance();                                           // takes what has come to hold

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

// The meters of an effect. What is said to a channel that it does not have is ignored.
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
    float valueAt(int channel, int time) const; // in the current block

private:
    std::vector<JTemplateVuBufferInfo> m_channels;
};
