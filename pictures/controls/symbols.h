#pragma once

#include "canvas.h"

#include <QStringList>

// Small drawings that stand for a value or a choice.
namespace symbol {

// Note values of a delay: 0 is a sixteenth, 16 are eight quarters.
void noteValue(Canvas& c, const QRectF& r, int value);
void velocityCurve(Canvas& c, const QRectF& r, int curve);

// Shows where the sound of a drum key goes. The arrow is bright while the key is on, and filled if this way is chosen.
void routeArrow(Canvas& c, const QRectF& r, const QColor& color, bool bright, bool chosen);

// A polyline in a box: points are written "x,y" in percent, y upwards.
QPainterPath plot(const QRectF& r, const QStringList& points);

// Shows the directions in which a drag can go on. They are letters of "ulrd": up, left, right, down.
void dragCursor(Canvas& c, const QRectF& r, const QString& open);

// The handle of an equaliser band; it is filled while it is touched.
void bandHandle(Canvas& c, const QRectF& r, const QColor& color, bool lit);

} // namespace symbol
