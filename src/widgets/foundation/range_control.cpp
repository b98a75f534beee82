/*
 * Keeps a number within its limits and tells the derived class about changes. Each new value goes
 * through directSetValue(), which also remembers the value before; setValue() and setRange() then
 * compare the two and call valueChange() only if they differ.
 */
#include "widgets/foundation/range_control.h"

#include <algorithm>

#include <QStyle>

RangeControl::RangeControl(int minimum, int maximum, int lineStep, int pageStep, int value)
    : m_minimum(minimum), m_maximum(std::max(minimum, maximum)), m_lineStep(lineStep), m_pageStep(pageStep),
      m_value(bound(value)), m_previousValue(m_value)
{
}

int RangeControl::bound(int value) const
{
    // std::clamp() needs minimum <= maximum, which the constructor and setRange() ensure.
    return std::clamp(value, m_minimum, m_maximum);
}

void RangeControl::directSetValue(int value)
{
    // Must come first, since prevValue() and the comparisons in the callers need the old value.
    m_previousValue = m_value;
    m_value = bound(value);
}

void RangeControl::setValue(int value)
{
    directSetValue(value);
    if (m_value != m_previousValue)
        valueChange();
}

void RangeControl::setMinValue(int minimum)
{
    // With limits of 0 and 99, a minimum of 120 gives the range 120 to 120.
    setRange(minimum, std::max(minimum, m_maximum));
}

void RangeControl::setMaxValue(int maximum)
{
    setRange(std::min(m_minimum, maximum), maximum);
}

void RangeControl::setRange(int minimum, int maximum)
{
    maximum = std::max(minimum, maximum);
    if (minimum == m_minimum && maximum == m_maximum)
        return;
    m_minimum = minimum;
    m_maximum = maximum;
    // Needed even if the value still fits: it makes the previous value equal, so no outdated
    // difference is reported below. If 80 meets a new maximum of 50, the values are 50 and 80, and
    // valueChange() follows.
    directSetValue(m_value);
    rangeChange();
    if (m_value != m_previousValue)
        valueChange();
}

void RangeControl::setSteps(int lineStep, int pageStep)
{
    if (lineStep == m_lineStep && pageStep == m_pageStep)
        return;
    m_lineStep = lineStep;
    m_pageStep = pageStep;
    stepChange();
}

int RangeControl::positionFromValue(int value, int space) const
{
    return QStyle::sliderPositionFromValue(m_minimum, m_maximum, value, space);
}

int RangeControl::valueFromPosition(int position, int space) const
{
    return QStyle::sliderValueFromPosition(m_minimum, m_maximum, position, space);
}
