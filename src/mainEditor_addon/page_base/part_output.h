#pragma once

// Where a part's sound goes, as far as it makes a difference here.
namespace PartOutput {

inline constexpr int Mix = 0;     // with the chorus and the reverb
inline constexpr int OfKeys = 25; // each key of a drum voice has an output of its own

constexpr bool hasSends(int output)
{
    return output == Mix || output == OfKeys;
}

} // namespace PartOutput
