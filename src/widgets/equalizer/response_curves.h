#pragma once

#include <vector>

// What a filter does to the frequencies around its own.
class ResponseCurve {
public:
    // The level so many steps above the filter's own frequency. Far below it the curve is flat, far above 0.
    double at(double steps) const;

    std::vector<short> levels; // from 240 steps below the filter's frequency
};

constexpr int MaxPeakDecibels = 32;

// Each curve is computed when it is first asked for. A gain or index that is too large means the largest.
const ResponseCurve& peakCurve(int qIndex, int decibels);     // Q 0.1 to 31
const ResponseCurve& firstOrderShelfCurve(int halfDecibels);  // boosts below its frequency, up to 18 dB
const ResponseCurve& secondOrderShelfCurve(int halfDecibels); // up to 35 dB
const ResponseCurve& firstOrderHighPassCurve();

// Two indexes for each Q, 20 for each decade from 0.1 upwards.
const ResponseCurve& secondOrderHighPassCurve(int qIndex);
const ResponseCurve& notchCurve(int qIndex);
const ResponseCurve& bellCurve(int qIndex); // 1 dB high
