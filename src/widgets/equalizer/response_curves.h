#pragma once

#include <vector>

// The level that a filter gives to each frequency.
class ResponseCurve {
public:
    // The level at a distance of "steps" above the filter's own frequency. The curve is flat far below this frequency,
    // and 0 far above it.
    double at(double steps) const;

    std::vector<short> levels; // from 240 steps below the filter's frequency
};

constexpr int MaxPeakDecibels = 32;

// Each curve is computed at the first call. A gain or index that is too large means the largest one.
const ResponseCurve& peakCurve(int qIndex, int decibels);     // Q 0.1 to 31
const ResponseCurve& firstOrderShelfCurve(int halfDecibels);  // Boosts what lies below its frequency, by up to 18 dB.
const ResponseCurve& secondOrderShelfCurve(int halfDecibels); // The same, by up to 35 dB.
const ResponseCurve& firstOrderHighPassCurve();

// Their Q is 0.1 for index 0, and ten times as much after every 40 indexes. Two indexes share a curve.
const ResponseCurve& secondOrderHighPassCurve(int qIndex);
const ResponseCurve& notchCurve(int qIndex);
const ResponseCurve& bellCurve(int qIndex); // 1 dB high
