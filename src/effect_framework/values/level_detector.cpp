/*
 * Measures each block in two ways: its peak drives level(), and the smoothed root of the squares
 * gives average(). setBlockLength() must open each block, as both results are worked out only when
 * its countdown reaches zero.
 */
#include "effect_framework/values/level_detector.h"

#include <algorithm>
#include <cmath>

AnxLevelDetector::AnxLevelDetector(double sampleRate)
{
    constexpr double cutOff = 2;
    m_firstSmoothing.designOnePole(cutOff, sampleRate);
    m_secondSmoothing.designOnePole(cutOff, sampleRate);
}

void AnxLevelDetector::setBlockLength(int samples)
{
    m_blockLength = m_remaining = samples;
    m_sum = 0;
    m_blockPeak = 0;
}

void AnxLevelDetector::processSample(double sample)
{
    m_sum += std::sqrt(m_secondSmoothing.process(m_firstSmoothing.process(sample * sample)));
    m_blockPeak = std::max(m_blockPeak, std::abs(sample));
    if (--m_remaining != 0)
        return;
    constexpr double fall = 0.08;
    m_average = m_sum / m_blockLength;
    // The fall is per block, not per second: after a level of 1, silent blocks give 0.92 and then
    // 0.8464.
    m_level = m_blockPeak > m_level ? m_blockPeak : m_level + fall * (m_blockPeak - m_level);
}

void AnxLevelDetector::reset()
{
    m_firstSmoothing.clearState();
    m_secondSmoothing.clearState();
    m_level = 0;
}
