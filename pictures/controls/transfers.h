#pragma once

#include "canvas.h"

// The parts of the dialogs for transfers between the computer and the device.
namespace control {

// The ring around the key that Return presses. The program makes it pulse.
void startRing(Canvas& c, const QRectF& r);
// Shows which way the data go.
void directionArrow(Canvas& c, const QRectF& r, bool toRight, bool lit);
// A dark plate with a warning.
void warning(Canvas& c, const QRectF& r, const QString& text);

} // namespace control
