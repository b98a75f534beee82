/*
 * Computes where a slider's track and thumb lie, and paints thumbs and whole faders. track() and
 * thumb() tell the direction from the longer side, and a square counts as vertical. Both must keep
 * the same insets, or the thumb leaves its track.
 */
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
    const QRectF slot = r.adjusted(1, 1, -1, 0);
    c.window(slot);
    // The program moves a thumb of 9 px; it is drawn a little narrower.
    const double offset = std::round(position * (r.width() - 9));
    // With a width of 100, position 1 gives offset 91 and a thumb from 92 to 99, right at the end
    // of the slot.
    sliderThumb(c, QRectF(r.left() + offset + 1, slot.top(), 7, slot.height()), Qt::Horizontal);
}
