#pragma once

#include <algorithm>
#include <array>
#include <iterator>
#include <optional>

#include "include/host_interfaces.h"

// The channel messages, in the order of their status bytes from 80 on, and how many bytes they have.
struct MidiKind {
    DWORD kind;
    int length;
};

inline constexpr std::array<MidiKind, 7> midiKinds{{{THostMidiEvent::NoteOff, 3},
                                                    {THostMidiEvent::NoteOn, 3},
                                                    {THostMidiEvent::KeyPressure, 3},
                                                    {THostMidiEvent::ControlChange, 3},
                                                    {THostMidiEvent::ProgramChange, 2},
                                                    {THostMidiEvent::ChannelPressure, 2},
                                                    {THostMidiEvent::PitchBend, 3}}};

// The status byte on channel 0.
inline std::optional<unsigned char> statusOfKind(DWORD kind)
{
    const auto found = std::ranges::find(midiKinds, kind, &MidiKind::kind);
    if (found == midiKinds.end())
        return std::nullopt;
    return static_cast<unsigned char>(0x80 + 0x10 * (found - midiKinds.begin()));
}

inline const MidiKind& kindOfStatus(unsigned char status)
{
    return midiKinds[(status >> 4) - 8];
}
