#pragma once

#include <array>
#include <optional>

namespace ContSrv {

constexpr unsigned short ticksPerQuarterNote = 480;

struct TimeSignature {
    unsigned char numerator = 4;
    unsigned char exponent = 2; // how often a whole note is halved to give the beat

    unsigned int getMeasureLength() const { return (4u * ticksPerQuarterNote >> exponent) * numerator; }
    // With the MIDI clocks of a beat and the 32nd notes of a quarter, as a MIDI file has it.
    std::array<unsigned char, 4> getBytes() const
    {
        return {numerator, exponent, static_cast<unsigned char>(96 >> exponent), 8};
    }
};

// From the byte that the previous series keeps; none when it names no beat.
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
