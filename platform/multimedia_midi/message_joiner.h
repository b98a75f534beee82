#pragma once

#include <functional>
#include <vector>

#include "multimedia_midi/line.h"

KV_API std::size_t channelMessageLength(unsigned char status);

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
