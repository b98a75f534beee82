#pragma once

// How far a drag of one pixel moves a value: less in a small range, where it must be easy to hit a certain one.
constexpr float pixelStepScale(float displayRange)
{
    return displayRange <= 8 ? 0.125F : displayRange <= 16 ? 0.25F : displayRange <= 32 ? 0.5F : 1;
}

constexpr float fineFactor = 0.25F; // with Shift
