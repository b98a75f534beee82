#pragma once

#include "com/api.h"

class JControl;

constexpr float fineFactor = 0.25F; // of every movement while Shift is held

// Moves a value by steps with the movement of a hidden pointer. In a small range a step takes several pixels, so that
// it is easy to hit a certain one.
class KV_API JLinearDrag {
public:
    void start(float value);
    float drag(const JControl& control, int pixels, bool fine); // the value that it leads to

private:
    float m_startValue = 0;
    int m_pixels = 0;
};
