#pragma once

#include "canvas.h"

namespace control {

// The visible track of a slider that moves within the given rectangle: 8 px across.
QRectF track(const QRectF& range);
QRectF thumb(const QRectF& range, double offset);
void sliderThumb(Canvas& c, const QRectF& r, Qt::Orientation orientation);

// A whole fader in one picture.
void fader(Canvas& c, const QRectF& r, double position);

} // namespace control
