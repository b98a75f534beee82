#include "multimedia_midi/waiting_messages.h"

#include <algorithm>

namespace {

// F0 43 1n 7F 03, three address bytes, data, F7
constexpr std::size_t address = 5;
constexpr std::size_t data = 8;

bool changesParameter(MidiBytes bytes)
{
    return bytes.size() > data + 1 && bytes[0] == 0xF0 && bytes[1] == 0x43 && (bytes[2] & 0xF0) == 0x10
           && bytes[3] == 0x7F && bytes[4] == 0x03;
}

bool isPartSelection(MidiBytes bytes)
{
    return changesParameter(bytes) && bytes[address] == 0x0D;
}

// Changes that make the device act, rather than remember a value.
bool isCommand(MidiBytes bytes)
{
    const unsigned char high = bytes[address], low = bytes[address + 2];
    const bool bankOrProgram = high == 0x37 && low >= 1 && low <= 3;
    return bankOrProgram || high == 0x0A || high == 0x64 || high == 0x65 || high == 0x70;
}

} // namespace

void WaitingMessages::add(MidiBytes bytes, std::function<void(bool)> sent)
{
    const bool selectsPart = isPartSelection(bytes);
    if (selectsPart)
        m_part = bytes[data];
    const bool replaceable = !sent && changesParameter(bytes) && !isCommand(bytes);

    Parameter parameter{};
    if (replaceable) {
        std::copy_n(bytes.begin(), data, parameter.begin());
        parameter[data] = selectsPart ? 0 : m_part;
        if (!selectsPart)
            dropOlderValue(parameter);
    } else {
        m_values.clear();
    }
    m_messages.push_back(
        {std::make_shared<OutgoingMessage>(std::vector(bytes.begin(), bytes.end()), std::move(sent), replaceable),
         parameter, selectsPart && replaceable});
    const Position added = std::prev(m_messages.end());
    if (replaceable && !selectsPart)
        m_values[parameter] = added;
    else if (added != m_messages.begin())
        dropIdleSelection(std::prev(added));
}

void WaitingMessages::dropOlderValue(const Parameter& parameter)
{
    const auto older = m_values.find(parameter);
    if (older == m_values.end())
        return;
    const Position next = m_messages.erase(older->second);
    m_values.erase(older);
    if (next != m_messages.begin())
        dropIdleSelection(std::prev(next));
}

// Selecting a part means nothing when another one is selected at once.
void WaitingMessages::dropIdleSelection(Position selection)
{
    const Position next = std::next(selection);
    if (selection->selectsPart && next != m_messages.end() && next->selectsPart)
        m_messages.erase(selection);
}

std::shared_ptr<OutgoingMessage> WaitingMessages::takeFirst()
{
    const Position first = m_messages.begin();
    const auto value = m_values.find(first->parameter);
    if (value != m_values.end() && value->second == first)
        m_values.erase(value);
    const std::shared_ptr<OutgoingMessage> message = first->message;
    m_messages.pop_front();
    return message;
}
