#pragma once

#include "canvas.h"

// The parts of a list field and of the list that opens over it.
namespace control {

// Up and down key: pressed is 0, 1 (up) or 2 (down).
void spin(Canvas& c, const QRectF& r, int pressed);
// The same with arrows to the left (down) and right (up).
void flatSpin(Canvas& c, const QRectF& r, int pressed);

void listFrame(Canvas& c, const QRectF& r);
// An arrow that scrolls an open list. It turns orange under the mouse.
void listArrow(Canvas& c, const QRectF& r, bool up, bool active);

// A message that covers the whole program for a while.
void message(Canvas& c, const QRectF& r, const QString& text);

} // namespace control
