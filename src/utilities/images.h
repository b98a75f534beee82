#pragma once

#include <QImage>
#include <QPixmap>

#include "com/api.h"

class QPainter;

namespace NS_Utilities {

// A picture by its name alone: from the program's resources, else from "./images/".
KV_API QPixmap loadPixmap(const QString& name);

// Make pictures with a disabled look: a grey copy of a picture, and a faded copy of what a widget shows now.
KV_API QImage applyGreyTransformation(const QPixmap& pixmap);
KV_API void createDisabledImage(QWidget* widget, QPixmap* result);

// Draws one cell of a picture that holds a grid of them, at (0, 0) when the position is null.
KV_API void drawPartialPixmap(QPainter& painter, const QPoint& cell, const QPixmap& pixmap, const QSize& grid,
                              const QPoint* position);

} // namespace NS_Utilities
