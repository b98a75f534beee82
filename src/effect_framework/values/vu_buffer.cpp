/*
 * Keeps timed meter levels in one ring buffer per channel until their sample is reached. push()
 * adds a level at the write end, valueAt() looks ahead without removing anything, and advance()
 * takes out the levels that are due. endBlock() carries the remaining levels over into the next
 * block.
 */
#include "effect_framework/values/vu_buffer.h"

void JTemplateVuBufferInfo::reset(float level)
{
    m_current = level;
    m_read = m_write = 0;
}

void JTemplateVuBufferInfo::push(float level, int time)
{
    m_entries[m_write] = {level, time + m_timeOffset};
    // Equal indices mean an empty buffer, so one entry stays free and at most 255 levels can wait.
    m_write = next(m_write);
    if (m_write == m_read) // The buffer is full, so the oldest level is dropped.
        m_read = next(m_read);
}

float JTemplateVuBufferInfo::valueAt(int time) const
{
    float level = m_current;
    // Stops at the first later level, so levels must be pushed in ascending order of time.
    for (int entry = m_read; entry != m_write && m_entries[entry].time <= time; entry = next(entry))
        level = m_entries[entry].value;
    return level;
}

void JTemplateVuBufferInfo::shiftTimes(int samples)
{
    for (int entry = m_read; entry != m_write; entry = next(entry))
        m_entries[entry].time -= samples;
}

void JTemplateVuBufferInfo::advance()
{
    for (; m_read != m_write && m_entries[m_read].time <= 0; m_read = next(m_read))
        m_current = m_entries[m_read].value;
}

void JVuBuffer::reset(int channel, float level)
{
    if (channel >= 0 && channel < channelCount())
        m_channels[channel].reset(level);
}

void JVuBuffer::resetAll(float level)
{
    for (JTemplateVuBufferInfo& channel : m_channels)
        channel.reset(level);
}

void JVuBuffer::setTimeOffset(int offset)
{
    for (JTemplateVuBufferInfo& channel : m_channels)
        channel.setTimeOffset(offset);
}

void JVuBuffer::push(int channel, float level, int time)
{
    if (channel >= 0 && channel < channelCount())
        m_channels[channel].push(level, time);
}

void JVuBuffer::advance()
{
    for (JTemplateVuBufferInfo& channel : m_channels)
        channel.advance();
}

void JVuBuffer::endBlock(int samples)
{
    // After 64 samples, a level at 40 moves to -24 and becomes current, while one at 70 waits at
    // 6.
    for (JTemplateVuBufferInfo& channel : m_channels)
        channel.shiftTimes(samples);
    advance();
}

float JVuBuffer::current(int channel) const
{
    return channel >= 0 && channel < channelCount() ? m_channels[channel].current() : 0;
}

float JVuBuffer::valueAt(int channel, int time) const
{
    return channel >= 0 && channel < channelCount() ? m_channels[channel].valueAt(time) : 0;
}
