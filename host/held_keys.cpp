#include "host/held_keys.h"

#include <algorithm>
#include <utility>

namespace {

enum Status { NoteOff = 0x80, NoteOn = 0x90, ControlChange = 0xB0 };
enum Pedal { Sustain = 64, Sostenuto = 66 };

// A key can be pressed again before it is released, and each press needs a release. Some drum pads never send one, so
// the presses are counted only up to this number.
constexpr int mostPresses = 8;

} // namespace

void HeldKeys::follow(MidiBytes channelMessage)
{
    const int kind = channelMessage[0] & 0xF0;
    const bool isPedal = kind == ControlChange && (channelMessage[1] == Sustain || channelMessage[1] == Sostenuto);
    if (kind != NoteOff && kind != NoteOn && !isPedal)
        return;
    const auto status = static_cast<unsigned char>((isPedal ? ControlChange : NoteOn) | (channelMessage[0] & 0x0F));
    int& presses = m_presses[{status, channelMessage[1]}];
    if (kind != NoteOff && channelMessage[2] != 0)
        presses = std::min(presses + 1, isPedal ? 1 : mostPresses);
    else
        presses = std::max(presses - 1, 0);
}

std::vector<HeldKeys::Message> HeldKeys::release()
{
    std::vector<Message> messages;
    for (const auto& [key, presses] : std::exchange(m_presses, {}))
        messages.insert(messages.end(), presses, {key.first, key.second, 0});
    return messages;
}
