#pragma once

#include <QPainter>
#include <QPixmap>
#include <QWidget>

// A film strip with one plain colour for each frame, row by row.
inline QPixmap paintedStrip(const QSize& frame, const QList<QColor>& colors, int columns = 1)
{
    QPixmap strip(frame.width() * columns, frame.height() * static_cast<int>(colors.size()) / columns);
    QPainter painter(&strip);
    for (int i = 0; i < colors.size(); ++i)
        painter.fillRect(QRect(QPoint(i % columns * frame.width(), i / columns * frame.height()), frame), colors[i]);
    return strip;
}

// What the widget shows at a point; invalid where nothing is drawn.
inline QColor shownColor(QWidget& widget, const QPoint& point = {0, 0})
{
    QPixmap picture(widget.size());
    picture.fill(Qt::transparent);
    widget.render(&picture, {}, {}, QWidget::DrawChildren);
    const QColor color = picture.toImage().pixelColor(point);
    return color.alpha() == 0 ? QColor() : color;
}
