#include "controls/sliders.h"

#include <cmath>

QRectF control::track(const QRectF& range)
{
    if (range.width() > range.height())
        return QRectF(range.left(), range.top(), range.width(), 8);
    return QRectF(range.left() + 1.5, range.top(), 8, range.height());
}

QRectF control::thumb(const QRectF& range, double offset)
{
    if (range.width() > range.height())
        return QRectF(range.left() + offset, range.top(), 7, 8);
    return QRectF(range.left() + 1.5, range.top() + offset, 8, 7);
}

void control::sliderThumb(Canvas& c, const QRectF& r, Qt::Orientation orientation)
{
    c.key(r, 1.5);
    const QPointF m = r.center();
    c.p.fillRect(c.snap(orientation == Qt::Horizontal ? QRectF(m.x() - 0.5, r.top() + 1.5, 1, r.height() - 3)
                                                      : QRectF(r.left() + 1.5, m.y() - 0.5, r.width() - 3, 1)),
                 colour::ink);
}

void control::fader(Canvas& c, const QRectF& r, double position)
{
    const QRectF slot = r.adjusted(0, 0, 0, -1);
    c.window(slot);
    const double travel = r.width() - 9;
    sliderThumb(c, QRectF(r.left() + std::round(position * travel), r.top(), 9, slot.height()), Qt::Horizontal);
}
