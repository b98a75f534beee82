/*
 * Runs samples through a chain of sections, each feeding the next. A design writes only
 * coefficients while the order stays the same, so the cut-off can move without losing the filter's
 * memory. A change of order starts with new, empty sections.
 */
#include "effect_framework/values/filter_section.h"

#include <cmath>
#include <numbers>

void AnxFilterSection::setOrder(int order)
{
    m_sections.assign((order + 1) / 2, {});
    m_order = order;
}

void AnxFilterSection::clearState()
{
    for (Section& section : m_sections)
        section.x1 = section.x2 = section.y1 = section.y2 = 0;
}

void AnxFilterSection::designLowPass(double frequency, double q, double sampleRate)
{
    if (m_order != 2)
        setOrder(2);
    // The frequency must stay below half the sample rate, where the tangent has its pole, and q
    // must not be 0.
    const double k = std::tan(std::numbers::pi * frequency / sampleRate);
    const double divisor = k * k + k / q + 1;
    Section& section = m_sections.front();
    section.b0 = section.b2 = k * k / divisor;
    section.b1 = 2 * section.b0;
    section.a1 = 2 * (1 - k * k) / divisor;
    // The feedback terms carry their minus sign here because process() adds them.
    section.a2 = -(k * k - k / q + 1) / divisor;
}

void AnxFilterSection::designOnePole(double frequency, double sampleRate)
{
    if (m_order != 1)
        setOrder(1);
    Section& section = m_sections.front();
    section.b0 = 1 - std::exp(-2 * std::numbers::pi * frequency / sampleRate);
    section.a1 = 1 - section.b0;
}

double AnxFilterSection::process(double sample)
{
    for (Section& section : m_sections)
        sample = section.process(sample);
    return sample;
}

double AnxFilterSection::Section::process(double x)
{
    const double y = b0 * x + b1 * x1 + b2 * x2 + a1 * y1 + a2 * y2;
    x2 = x1;
    x1 = x;
    y2 = y1;
    y1 = y;
    return y;
}
