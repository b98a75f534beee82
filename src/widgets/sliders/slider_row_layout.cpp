#include "widgets/sliders/slider_row_layout.h"

#include <algorithm>

int SliderRowLayout::sliderOn(const QPoint& point) const
{
    for (int i = 0; i < count; ++i)
        if (rect(i).contains(point))
            return i;
    return -1;
}

int SliderRowLayout::sliderNear(const QPoint& point) const
{
    for (int i = 0; i < count; ++i)
        if (point.x() >= rect(i).left() - start.x() && point.x() <= rect(i).right() + start.x() + 1)
            return i;
    return -1;
}

// The number of the slider or gap at x. Gaps have even numbers, sliders odd ones.
int SliderRowLayout::domainOf(int x) const
{
    for (int i = 0; i < count; ++i) {
        if (x <= rect(i).left())
            return 2 * i;
        if (x <= rect(i).right() + 1)
            return 2 * i + 1;
    }
    return 2 * count;
}

SliderRowLayout::Crossing SliderRowLayout::crossing(const QPoint& from, const QPoint& to) const
{
    const auto [left, right] = std::minmax({domainOf(from.x()), domainOf(to.x())});
    return {left / 2, (right + 1) / 2 - 1, right / 2 - (left + 1) / 2};
}
