#pragma once

#include "canvas.h"

// The grounds of the graphs and of the keyboard. Over them, the program draws only what changes.
namespace ground {

// A window with a fine grid; the lines split the area evenly.
void grid(Canvas& c, const QRectF& r, int columns, int rows);
// The grid of a kind of graph; its window is 1 px larger all round.
void graph(Canvas& c, const QRectF& r, const QString& type);
// An equaliser's grid with the scales beside and below it.
void equaliser(Canvas& c, const QRectF& area, double left, bool master);

// The keys from A-1 to C7.
void piano(Canvas& c, const QPointF& origin);
// The keys from C to B, printed on the page. At the back, all of them have the same width.
void octave(Canvas& c, const QRectF& r);

} // namespace ground
