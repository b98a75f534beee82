#include "widgets/sliders/step_wave_line.h"

#include <QPainter>

void drawStepWave(QPainter& painter, const SliderRowLayout& row, const QList<int>& heights,
                  const std::function<bool(int from, int to)>& glides)
{
    const QColor lineColor(255, 153, 0);
    const QColor wrapColor(153, 51, 0);

    const auto startOf = [&](int slider) { return row.rect(slider).right() + 2; };
    const auto endBefore = [&](int slider) { return row.rect(slider).left() - 1; };
    const auto draw = [&](const QList<QPoint>& line) {
        painter.drawPolyline(line.data(), static_cast<int>(line.size()));
    };

    if (heights.isEmpty())
        return;
    painter.save();
    painter.translate(0.5, 0.5); // A position means the middle of its pixel.
    painter.setPen(lineColor);
    for (int i = 0; i + 1 < heights.size(); ++i) {
        const QPoint start(startOf(i), heights[i]);
        const QPoint end(endBefore(i + 1), heights[i + 1]);
        if (glides(start.y(), end.y()))
            draw({start, end});
        else
            draw({start, {end.x(), start.y()}, end});
    }

    painter.setPen(wrapColor);
    const QPoint start(startOf(row.count - 1), heights.last());
    const QPoint end(endBefore(0), heights.first());
    const bool glide = glides(start.y(), end.y());
    const int wrapHeight = glide ? (start.y() + end.y()) / 2 : start.y();
    draw({start, {start.x() + row.start.x(), wrapHeight}});
    if (glide)
        draw({{0, wrapHeight}, end});
    else
        draw({{0, wrapHeight}, {end.x(), wrapHeight}, end});
    painter.restore();
}
