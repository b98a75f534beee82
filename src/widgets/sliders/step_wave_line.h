#pragma once

#include <functional>

#include <QList>

#include "widgets/sliders/slider_row_layout.h"

class QPainter;

// Draws the line of a step wave through the sliders of a row. heights: the line's y at each slider. Between two sliders
// it glides or leaps. After the last slider, the line goes on at the first one.
void drawStepWave(QPainter& painter, const SliderRowLayout& row, const QList<int>& heights,
                  const std::function<bool(int from, int to)>& glides);
