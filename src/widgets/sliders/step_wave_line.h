#pragma once

#include <functional>

#include <QList>

#include "widgets/sliders/slider_row_layout.h"

class QPainter;

// Draws the line of a step wave between the sliders of a row. It has the given height at each slider, and
// glides to the next one or leaps there. From the last slider it runs on to the first.
void drawStepWave(QPainter& painter, const SliderRowLayout& row, const QList<int>& heights,
                  const std::function<bool(int from, int to)>& glides);
