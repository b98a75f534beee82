#pragma once

#include <array>
#include <optional>

namespace ContSrv {

constexpr unsigned short ticksPerQuarterNote = 480;

struct TimeSignature {
    unsigned char numerator = 4;
    // The beat is a whole note, halved this many times.
    unsigned char exponent = 2;

    unsigned int getMeasureLength() const { return (4u * ticksPerQuarterNote >> exponent) * numerator; }
    // Returns the time signature as it stands in a MIDI file, with the MIDI clocks of a beat and the 32nd notes of a
    // quarter.
    std::array<unsigned char, 4> getBytes() const
    {
        return {numerator, exponent, static_cast<unsigned char>(96 >> exponent), 8};
    }
};

// Reads the byte of the previous series. Nothing if it names no beat.
inline std::optional<TimeSignature> readTimeSignature(unsigned char byte)
{
    const auto numerator = static_cast<unsigned char>((byte >> 3 & 0x0F) + 1);
    switch (byte & 7) {
    case 1:
        return TimeSignature{numerator, 4};
    case 2:
        return TimeSignature{numerator, 3};
    case 4:
        return TimeSignature{numerator, 2};
    default:
        return std::nullopt;
    }
}

} // namespace ContSrv
