#pragma once

#include <span>

class NamedValues;

// The multi at the end of a multi part document of the previous series. Much of it has no counterpart here; the rest
// replaces the values of the current multi.
inline constexpr std::size_t multiPartDataSize = 1614;

// Writes the data into the current multi. The previous series' unit has another layout than its keyboards.
void applyMultiPartData(NamedValues& memory, std::span<const unsigned char, multiPartDataSize> data, bool isOfUnit);

// Switches the insertion effects and the arpeggios of all parts off. Call it before others are switched on, since only
// some parts can have them at a time.
void clearInsEffArpSw(NamedValues& memory);
