#include "widgets/graphs/lfo_wave.h"

#include <algorithm>
#include <cstdint>

namespace {

using namespace LfoWave;

// The same seed always gives the same values. The seeds below were chosen for clearly different first values.
constexpr Cycle randomCycle(std::uint32_t seed)
{
    constexpr int Lowest = -252;
    constexpr int Highest = 255;
    Cycle cycle{};
    for (int& sample : cycle) {
        seed = seed * 1664525 + 1013904223;
        sample = Lowest + static_cast<int>((seed >> 16) % (Highest - Lowest + 1));
    }
    return cycle;
}

constexpr Cycle SampleHold1Cycle = randomCycle(306);
constexpr Cycle SampleHold2Cycle = randomCycle(1331);

constexpr int triangle(int i)
{
    return i <= 64 ? 4 * i : i <= 192 ? 512 - 4 * i : 4 * i - 1024;
}

constexpr int square(int i, int highSamples)
{
    return i < highSamples ? 256 : -256;
}

int userSample(int i, const UserSteps& steps)
{
    if (steps.count == 0)
        return 0;
    const int length = CycleLength / steps.count;
    const int step = std::min(i / length, steps.count - 1);
    const int start = step * length;
    const int end = step == steps.count - 1 ? CycleLength : start + length;
    const int level = steps.levels[step];
    const int rise = steps.levels[(step + 1) % steps.count] - level;
    const bool slides = rise > 0 ? steps.slope & SlopeUp : steps.slope & SlopeDown;
    return slides ? level + (i - start) * rise / (end - start) : level;
}

int sample(int type, int i, const UserSteps& userSteps)
{
    switch (type) {
    case Triangle:
        return triangle(i);
    case TrianglePlus:
        return i <= 128 ? 2 * i : 512 - 2 * i;
    case SawUp:
        // From 0 to 256 in 256 samples: 45 is left out.
        return i <= 44 ? i : i + 1;
    case SawDown:
        return -(i <= 44 ? i : i + 1);
    case SquareQuarter:
        return square(i, 64);
    case SquareThird:
        return square(i, 85);
    case Square:
        return square(i, 128);
    case SquareTwoThirds:
        return square(i, 170);
    case SquareThreeQuarters:
        return square(i, 192);
    case Trapezoid:
        return std::clamp(2 * triangle(i), -256, 256);
    case SampleHold1:
        return SampleHold1Cycle[i];
    case SampleHold2:
        return SampleHold2Cycle[i];
    case User:
        return userSample(i, userSteps);
    case ElementSaw:
        return i <= 128 ? -2 * i : 512 - 2 * i;
    case ElementTriangle:
        return -triangle(i);
    default:
        return 0;
    }
}

} // namespace

LfoWave::Cycle LfoWave::cycle(int type, const UserSteps& userSteps)
{
    Cycle cycle{};
    for (int i = 0; i < CycleLength; ++i)
        cycle[i] = sample(type, i, userSteps);
    return cycle;
}
