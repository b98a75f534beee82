#pragma once

#include <functional>
#include <vector>

#include "multimedia_midi/line.h"

KV_API std::size_t channelMessageLength(unsigned char status);

// Longer messages are dropped, since their end must be lost: the longest dump has 16,395 bytes, because it counts its
// data in 14 bits.
inline constexpr std::size_t longestExclusiveMessage = 64 * 1024;

// Joins the pieces that a line brings into whole system-exclusive and channel messages. Clocks and other real-time
// bytes, which can come even inside a message, are left out.
class KV_API MessageJoiner {
public:
    void add(MidiBytes bytes, const std::function<void(MidiBytes)>& received);
    void forget() { m_message.clear(); } // Call it after bytes were lost. Drops the unfinished message.

private:
    void add(unsigned char byte, const std::function<void(MidiBytes)>& received);

    std::vector<unsigned char> m_message;
};
