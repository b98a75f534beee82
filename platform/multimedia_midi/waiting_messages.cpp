/*
 * Sorts each message into a stored value that a newer one may replace, a movement that values may
 * overtake, or a barrier. The list keeps the sending order, and the map points at the values in it
 * that no barrier follows. add() and takeFirst() keep both in step. Part selections stay out of
 * the map and are dropped when another selection makes them pointless.
 */
#include "multimedia_midi/waiting_messages.h"

#include <algorithm>

namespace {

// F0 43 1n 7F 03, three address bytes, data, F7
constexpr std::size_t address = 5;
constexpr std::size_t data = 8;

bool changesParameter(MidiBytes bytes)
{
    // The shortest change has 10 bytes: 8 of header and address, one of data, and F7. isCommand()
    // relies on this check before it reads the address.
    return bytes.size() > data + 1 && bytes[0] == 0xF0 && bytes[1] == 0x43 && (bytes[2] & 0xF0) == 0x10
           && bytes[3] == 0x7F && bytes[4] == 0x03;
}

bool isPartSelection(MidiBytes bytes)
{
    return changesParameter(bytes) && bytes[address] == 0x0D;
}

// Whether the change makes the device do something, instead of only storing a value.
bool isCommand(MidiBytes bytes)
{
    const unsigned char high = bytes[address], low = bytes[address + 2];
    const bool bankOrProgram = high == 0x37 && low >= 1 && low <= 3;
    return bankOrProgram || high == 0x0A || high == 0x64 || high == 0x65 || high == 0x70;
}

// Whether this is pressure, pitch bend or a controller: they come in great numbers. Bank selects and the controllers
// from 120 on don't count, since they belong to program changes or end notes.
bool isMovement(MidiBytes bytes)
{
    constexpr unsigned char bankMsb = 0, bankLsb = 32, firstMode = 120;
    switch (bytes.size() > 1 ? bytes[0] & 0xF0 : 0) {
    case 0xA0:
    case 0xD0:
    case 0xE0:
        return true;
    case 0xB0:
        // B0 07 64 is a movement, but B0 20 01 and B0 7B 00 are not.
        return bytes[1] != bankMsb && bytes[1] != bankLsb && bytes[1] < firstMode;
    default:
        return false;
    }
}

} // namespace

void WaitingMessages::add(MidiBytes bytes, std::function<void(bool)> sent)
{
    const bool selectsPart = isPartSelection(bytes);
    if (selectsPart)
        m_part = bytes[data];
    // A message with a callback is never replaceable, since a dropped message would never report
    // its result.
    const bool replaceable = !sent && changesParameter(bytes) && !isCommand(bytes);
    const bool mayBeOvertaken = !sent && isMovement(bytes);

    Parameter parameter{};
    if (replaceable) {
        std::copy_n(bytes.begin(), data, parameter.begin());
        parameter[data] = selectsPart ? 0 : m_part;
        if (!selectsPart)
            dropOlderValue(parameter);
    } else if (!mayBeOvertaken) {
        // Older values stay in the list, but a newer value no longer finds them.
        m_values.clear();
    }
    m_messages.push_back(
        {std::make_shared<OutgoingMessage>(std::vector(bytes.begin(), bytes.end()), std::move(sent), replaceable),
         parameter, selectsPart && replaceable, mayBeOvertaken});
    const Position added = std::prev(m_messages.end());
    if (replaceable && !selectsPart)
        m_values[parameter] = added;
    else
        dropIdleSelection(added);
}

void WaitingMessages::dropOlderValue(const Parameter& parameter)
{
    const auto older = m_values.find(parameter);
    if (older == m_values.end())
        return;
    const Position next = m_messages.erase(older->second);
    m_values.erase(older);
    // Two selections may meet now. With selections S and values A, B: if A1 goes from S1 A1 S2 B2
    // S1, the first S1 has no use and goes too.
    dropIdleSelection(next);
}

void WaitingMessages::dropIdleSelection(Position next)
{
    const auto mayBeOvertaken = [](const Entry& entry) { return entry.mayBeOvertaken; };
    next = std::find_if_not(next, m_messages.end(), mayBeOvertaken);
    if (next == m_messages.end() || !next->selectsPart)
        return;
    const auto before = std::find_if_not(std::reverse_iterator(next), m_messages.rend(), mayBeOvertaken);
    if (before != m_messages.rend() && before->selectsPart)
        m_messages.erase(std::prev(before.base()));
}

std::shared_ptr<OutgoingMessage> WaitingMessages::takeFirst()
{
    const Position first = m_messages.begin();
    const auto value = m_values.find(first->parameter);
    // After A=1, a note and A=2, the key leads to A=2 while A=1 is taken. That entry must stay, so
    // the position decides.
    if (value != m_values.end() && value->second == first)
        m_values.erase(value);
    const std::shared_ptr<OutgoingMessage> message = first->message;
    m_messages.pop_front();
    return message;
}
