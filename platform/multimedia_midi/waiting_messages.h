#pragma once

#include <array>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <vector>

#include "multimedia_midi/line.h"

struct OutgoingMessage {
    std::vector<unsigned char> bytes;
    std::function<void(bool)> sent; // gets true if the line has taken the whole message
    bool replaceable = false;       // a newer value may replace it while it waits
};

// The messages that wait for an output. A dial gives values faster than a line can carry them. So a newer value
// replaces an older one of the same parameter that still waits, and waits behind all other messages. It never replaces
// a value that stands before a note, a program change or a request, since their effect depends on the values before
// them. Pressure, pitch bend and controllers between the two values don't matter.
class KV_API WaitingMessages {
public:
    void add(MidiBytes bytes, std::function<void(bool)> sent);

    bool empty() const { return m_messages.empty(); }
    const OutgoingMessage& first() const { return *m_messages.front().message; }
    std::shared_ptr<OutgoingMessage> takeFirst();

private:
    // The header and the address of a value, and the part that was selected for it.
    using Parameter = std::array<unsigned char, 9>;
    struct Entry {
        std::shared_ptr<OutgoingMessage> message;
        Parameter parameter;
        bool selectsPart;
        bool mayBeOvertaken; // Newer values may replace older ones that wait before this message.
    };
    using Position = std::list<Entry>::iterator;

    void dropOlderValue(const Parameter& parameter);
    // Drops the message before "next" if both only select a part.
    void dropIdleSelection(Position next);

    std::list<Entry> m_messages;
    std::map<Parameter, Position> m_values; // the waiting values that a newer one may replace
    unsigned char m_part = 0xFF;            // 0xFF: none yet
};
