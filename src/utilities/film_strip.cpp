#include "utilities/film_strip.h"

#include <QPainter>

FilmStrip::FilmStrip(const QPixmap& strip, int columns, int rows) : strip(strip), columns(columns), rows(rows) {}

QSize FilmStrip::frameSize() const
{
    if (isNull() || columns < 1 || rows < 1)
        return {};
    const QSize size = strip.deviceIndependentSize().toSize();
    return {size.width() / columns, size.height() / rows};
}

bool FilmStrip::contains(int column, int row) const
{
    return !isNull() && column >= 0 && column < columns && row >= 0 && row < rows;
}

QRect FilmStrip::pixels(int column, int row) const
{
    const QSize size = frameSize() * strip.devicePixelRatio();
    return {QPoint(column * size.width(), row * size.height()), size};
}

void FilmStrip::draw(QPainter& painter, const QPoint& position, int column, int row) const
{
    if (contains(column, row))
        painter.drawPixmap(position, strip, pixels(column, row));
}

QPixmap FilmStrip::frame(int column, int row) const
{
    return contains(column, row) ? strip.copy(pixels(column, row)) : QPixmap();
}
