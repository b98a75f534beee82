#pragma once

#include <QPixmap>

#include "com/api.h"

class QPainter;

// A picture that holds equal frames in columns and rows, such as the positions of a knob. All sizes
// are logical, whatever the resolution of the picture.
class KV_API FilmStrip {
public:
    FilmStrip() = default;
    explicit FilmStrip(const QPixmap& strip, int columns = 1, int rows = 1);

    bool isNull() const { return strip.isNull(); }
    QSize frameSize() const; // A frame's share of the picture's size, rounded down.
    bool contains(int column, int row) const;

    // For a frame outside the strip, draw() does nothing, and frame() returns null.
    void draw(QPainter& painter, const QPoint& position, int column, int row) const;
    QPixmap frame(int column, int row) const;

private:
    QRect pixels(int column, int row) const;

    QPixmap strip;
    int columns = 0;
    int rows = 0;
};
