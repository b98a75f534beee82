#pragma once

#include <QCursor>

#include "utilities/film_strip.h"

// The cursors of a drag, as rows of one picture.
struct CursorStrip {
    QCursor cursor(int row) const // An unknown row gives the arrow.
    {
        const QPixmap image = FilmStrip(strip, 1, count).frame(0, row);
        return image.isNull() ? QCursor(Qt::ArrowCursor) : QCursor(image);
    }

    QPixmap strip;
    int count = 0;
};
