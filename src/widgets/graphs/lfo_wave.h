#pragma once

#include <array>

#include "com/api.h"

// The waves of the device's low frequency oscillators: one cycle has 256 samples from -256 to 256.

namespace LfoWave {

enum Type : int {
    Triangle,
    TrianglePlus,
    SawUp,
    SawDown,
    SquareQuarter,
    SquareThird,
    Square,
    SquareTwoThirds,
    SquareThreeQuarters,
    Trapezoid,
    SampleHold1, // this one and the next hold each value for a whole cycle
    SampleHold2,
    User,
    ElementSaw,
    ElementTriangle,
    Flat,
};

constexpr int CycleLength = 256;
using Cycle = std::array<int, CycleLength>;

// The steps of a user wave that slide into the next one instead of jumping: upward ones, downward ones, or both.
enum Slope : int { NoSlope, SlopeUp, SlopeDown, SlopeBoth };

struct UserSteps {
    std::array<int, 16> levels{};
    int count = 0;
    int slope = NoSlope;
};

KV_API Cycle cycle(int type, const UserSteps& userSteps);

} // namespace LfoWave
