#pragma once

#include "canvas.h"

// The entries of the navigation trees. An entry is active if its section is the selected one.
namespace control {

void tab(Canvas& c, const QRectF& r, const QString& text, bool active, bool checked);
void item(Canvas& c, const QRectF& r, const QString& text, bool active, bool checked);
void subItem(Canvas& c, const QRectF& r, const QString& text, bool active, bool checked);

// A section's title with the line behind it.
void sectionTitle(Canvas& c, const QPointF& at, double right, const QString& text);

} // namespace control
