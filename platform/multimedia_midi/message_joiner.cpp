/*
 * Builds messages byte by byte in m_message, which is empty between messages. A status byte starts
 * a message, and data bytes are added until the length of its kind or the end of the exclusive is
 * reached.
 */
#include "multimedia_midi/message_joiner.h"

#include <utility>

namespace {

constexpr unsigned char exclusive = 0xF0;
constexpr unsigned char exclusiveEnd = 0xF7;
constexpr unsigned char firstRealTime = 0xF8;

bool isStatus(unsigned char byte)
{
    return byte >= 0x80;
}

} // namespace

std::size_t channelMessageLength(unsigned char status)
{
    const int kind = status & 0xF0;
    // The low four bits are the channel: 0xC5 gives kind 0xC0 and two bytes, 0x93 gives kind 0x90
    // and three.
    return kind == 0xC0 || kind == 0xD0 ? 2 : 3;
}

void MessageJoiner::add(MidiBytes bytes, const std::function<void(MidiBytes)>& received)
{
    for (const unsigned char byte : bytes)
        add(byte, received);
}

void MessageJoiner::add(unsigned char byte, const std::function<void(MidiBytes)>& received)
{
    if (byte >= firstRealTime)
        return;
    const bool inside = !m_message.empty();
    const bool insideExclusive = inside && m_message[0] == exclusive;
    if (isStatus(byte) && !(insideExclusive && byte == exclusiveEnd)) {
        m_message.clear(); // A new message ends an unfinished one.
        // Statuses above 0xF0 start nothing here, so the data bytes after them are skipped.
        if (byte <= exclusive)
            m_message.push_back(byte);
        return;
    }
    if (!inside)
        return;
    // The rest of a message that is too long is skipped too, as m_message is now empty.
    if (m_message.size() == longestExclusiveMessage) {
        m_message.clear();
        return;
    }
    m_message.push_back(byte);
    if (insideExclusive ? byte == exclusiveEnd : m_message.size() == channelMessageLength(m_message[0])) {
        // Empties m_message first, since the receiver may take long or even close this input.
        const std::vector<unsigned char> message = std::exchange(m_message, {});
        received(message);
    }
}
