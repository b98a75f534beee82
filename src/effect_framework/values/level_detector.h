#pragma once

#include "effect_framework/values/filter_section.h"

// Follows the level of a sound, block by block. It rises at once and falls slowly.
class KV_API AnxLevelDetector {
public:
    explicit AnxLevelDetector(double sampleRate);

    void setBlockLength(int samples);
    void processSample(double sample);
    void reset();
    double level() const { return m_level; }     // The level after the last sample of the last block.
    double average() const { return m_average; } // The average level in the last block.

private:
    AnxFilterSection m_firstSmoothing;
    AnxFilterSection m_secondSmoothing;
    int m_blockLength = 0;
    int m_remaining = 0;
    double m_sum = 0;
    double m_average = 0;
    double m_blockPeak = 0;
    double m_level = 0;
};
