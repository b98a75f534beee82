#pragma once

#include <span>

class NamedValues;

// The multi at the end of a multi part document of the previous series. Much of it has no counterpart here; the rest
// replaces the values of the current multi.
inline constexpr std::size_t multiPartDataSize = 1614;

// The previous series' unit has laid out its multi in another way than the keyboards.
void applyMultiPartData(NamedValues& memory, std::span<const unsigned char, multiPartDataSize> data, bool isOfUnit);

// The insertion effects and the arpeggios, which keep others from having them.
void clearInsEffArpSw(NamedValues& memory);
