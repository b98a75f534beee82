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
    std::function<void(bool)> sent; // true when the line has taken all of it
    bool replaceable = false;       // a newer value may take its place while it waits
};

// The messages that wait for an output. A dial gives values faster than a line can carry them, so one that
// still waits is dropped for a newer one of the same parameter, which waits behind all others. Everything else is
// sent. No value is dropped across a note or a program change, since what the device makes of them depends on the
// values before, nor across a request. But a key that is pressed harder and harder must not keep them all.
class KV_API WaitingMessages {
public:
    void add(MidiBytes bytes, std::function<void(bool)> sent);

    bool empty() const { return m_messages.empty(); }
    const OutgoingMessage& first() const { return *m_messages.front().message; }
    std::shared_ptr<OutgoingMessage> takeFirst();

private:
    // A value's header and address, and the part that was selected for it.
    using Parameter = std::array<unsigned char, 9>;
    struct Entry {
        std::shared_ptr<OutgoingMessage> message;
        Parameter parameter;
        bool selectsPart;
        bool isPassed; // by newer values
    };
    using Position = std::list<Entry>::iterator;

    void dropOlderValue(const Parameter& parameter);
    void dropIdleSelection(Position next); // before this one

    std::list<Entry> m_messages;
    std::map<Parameter, Position> m_values; // since the last message that no value is dropped across
    unsigned char m_part = 0xFF;            // none yet
};
