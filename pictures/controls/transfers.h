#pragma once

#include "canvas.h"

// What the dialogs show about the way between the computer and the device.
namespace control {

// A ring that pulses around the key that Return presses.
void startRing(Canvas& c, const QRectF& r);
// Which way the data go.
void directionArrow(Canvas& c, const QRectF& r, bool toRight, bool lit);
// A dark plate that says what is wrong.
void warning(Canvas& c, const QRectF& r, const QString& text);

} // namespace control
