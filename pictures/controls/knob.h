#pragma once

#include "canvas.h"

// Where a knob's value arc starts.
enum class Arc { FromMinimum, FromCentre, None };

// Finds the arc by its word in the table of pictures. The picture's name is for complaints.
Arc arcByWord(const QString& word, const QString& picture);

// Positions run from 0 to 1.
namespace control {

// A knob of 31, 23 or 13 px; its free corner at the upper right belongs to the value field.
void knob(Canvas& c, const QRectF& r, Arc arc, double position);
// Returns the circle that the knob fills in its rectangle.
QRectF knobCircle(const QRectF& r);
void knobSeat(Canvas& c, const QRectF& r);

// A knob on a front panel, centred on its place.
void panelKnob(Canvas& c, const QPointF& centre, Arc arc, double position);
QRectF panelKnobCircle(const QPointF& centre);

// The large knob that opens over a small one, with an empty window for its value.
void knobPopup(Canvas& c, const QRectF& r, double position);

} // namespace control
