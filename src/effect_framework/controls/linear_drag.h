#pragma once

#include "com/api.h"

class JControl;

constexpr float fineFactor = 0.25F; // the factor for movements while Shift is held

// Moves a value in steps by the movement of a hidden pointer. In a small range, a step takes several pixels, so that
// each value is easy to hit.
class KV_API JLinearDrag {
public:
    void start(float value);
    float drag(const JControl& control, int pixels, bool fine); // Returns the new value.

private:
    float m_startValue = 0;
    int m_pixels = 0;
};
