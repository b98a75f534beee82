#pragma once

#include <functional>
#include <vector>

#include "multimedia_midi/line.h"

KV_API std::size_t channelMessageLength(unsigned char status);

// A dump counts its data in 14 bits, which makes 16,395 bytes at most with its frame. Four times as much is no message
// any more: its end got lost, and whoever joins pieces drops them.
inline constexpr std::size_t longestExclusiveMessage = 64 * 1024;

// Makes whole messages out of what a line brings: pieces of system-exclusive messages, and channel messages
// between them. Clocks and other real-time bytes may stand anywhere, even inside a message, and are left out.
class KV_API MessageJoiner {
public:
    void add(MidiBytes bytes, const std::function<void(MidiBytes)>& received);
    void forget() { m_message.clear(); } // bytes were lost: the unfinished message can't become whole

private:
    void add(unsigned char byte, const std::function<void(MidiBytes)>& received);

    std::vector<unsigned char> m_message;
};
