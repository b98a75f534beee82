#pragma once

#include <cmath>

// In the middle of a knob, a single pixel can be half a turn, and doesn't tell which way around the pointer goes.
inline bool isInKnobMiddle(double right, double down) // from there, in pixels
{
    constexpr double radius = 5;
    return std::hypot(right, down) <= radius;
}
