#pragma once

#include <cmath>

// In the middle of a knob, a single pixel can be half a turn, so it doesn't tell which way round the pointer goes.
inline bool isInKnobMiddle(double right, double down) // in pixels from the knob's centre
{
    constexpr double radius = 5;
    return std::hypot(right, down) <= radius;
}
