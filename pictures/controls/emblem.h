#pragma once

#include "canvas.h"

namespace control {

// The program's name over a row of knobs whose values make a wave.
void emblem(Canvas& c, const QRectF& r, const QString& name);

} // namespace control
