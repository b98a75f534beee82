#include "widgets/foundation/hidden_drag.h"

#include <algorithm>

#include <QMouseEvent>

void HiddenDrag::begin(const QMouseEvent& press)
{
    beginAt(m_slider.mapToGlobal(m_slider.rect().center()), press);
}

void HiddenDrag::beginInPlace(const QMouseEvent& press)
{
    beginAt(press.globalPosition().toPoint(), press);
}

void HiddenDrag::beginAt(const QPoint& globalPlace, const QMouseEvent& press)
{
    m_startValue = m_slider.value();
    m_way = 0;
    m_pointer.park(m_slider, globalPlace, ParkedPointer::handOf(press));
}

void HiddenDrag::followVertically(Qt::KeyboardModifiers modifiers)
{
    constexpr int largeRange = 1000;
    const bool fast = m_slider.maximum() - m_slider.minimum() >= largeRange && !(modifiers & Qt::ShiftModifier);
    moveValue(-takeMovement().y() * (fast ? 10 : 1));
}

void HiddenDrag::moveValue(double pixels)
{
    const int minimum = m_slider.minimum();
    const int maximum = m_slider.maximum();
    const int range = maximum - minimum;
    const double valuesPerPixel = range <= 8 ? 0.125 : range <= 16 ? 0.25 : range <= 32 ? 0.5 : 1;
    // Movement past an end of the range is dropped, so that the way back counts at once.
    m_way = std::clamp<double>(m_way + pixels * valuesPerPixel, minimum - m_startValue, maximum - m_startValue);
    m_slider.setValue(m_startValue + static_cast<int>(m_way));
}
