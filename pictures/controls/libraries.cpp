/*
 * Paints the small parts of a list: folder icons, favourite stars, fold keys and the pieces of a
 * scroll bar. Each call paints one part in the state that its arguments tell. scrollTrack()
 * narrows the bar by 2 px at either side, and scrollHandle() builds on it, so handle and track
 * keep the same width.
 */
#include "controls/libraries.h"

#include <cmath>

void control::folder(Canvas& c, const QRectF& r, bool open, bool lit)
{
    const QColor ink = lit ? colour::lit : colour::quiet;
    const QRectF body(r.left() + 1, r.top() + 2.5, 11, 7.5);
    QPainterPath back = rounded(body, 1);
    // United, because under Qt's default odd-even rule two overlapping shapes in one path would
    // leave a hole where they meet.
    back = back.united(rounded(QRectF(body.left(), body.top() - 1.5, 5, 4), 1));
    if (!open) {
        c.p.fillPath(back, ink);
        return;
    }
    c.p.fillPath(back, colour::faded(ink, 0.5));
    QPainterPath front(body.bottomLeft() + QPointF(0.3, 0));
    front.lineTo(body.left() + 3.2, body.top() + 2.5);
    front.lineTo(body.right() + 2.5, body.top() + 2.5);
    front.lineTo(body.right() - 0.3, body.bottom());
    front.closeSubpath();
    c.p.fillPath(front, ink);
}

void control::favourite(Canvas& c, const QRectF& r, bool on, bool current)
{
    // The upper tip reaches 4.6 from the centre but the lower ones only 3.7 down, so a shift of
    // 0.4 brings the star to the middle.
    const QPointF centre = r.center() + QPointF(0, 0.4);
    QPainterPath star;
    for (int i = 0; i < 10; ++i) {
        // Ten corners, 36 degrees apart, alternate between tips and notches, starting with the tip
        // at the top.
        const double radius = i % 2 == 0 ? 4.6 : 2, angle = i * M_PI / 5;
        const QPointF point = centre + radius * QPointF(std::sin(angle), -std::cos(angle));
        i == 0 ? star.moveTo(point) : star.lineTo(point);
    }
    star.closeSubpath();
    if (on)
        c.p.fillPath(star, colour::lit);
    else
        c.line(star, current ? colour::light : colour::axis.lighter(130), 0.75);
}

void control::foldKey(Canvas& c, const QRectF& r, bool plus, bool pressed)
{
    const QRectF body = r.adjusted(0, 0, 0, -c.hair());
    c.key(body, 2, pressed);
    const QColor ink = pressed ? colour::lit : colour::ink;
    const QPointF m = c.snap(body).center();
    c.p.fillRect(c.snap(QRectF(m.x() - 2.5, m.y() - 0.5, 5, 1)), ink);
    if (plus)
        c.p.fillRect(c.snap(QRectF(m.x() - 0.5, m.y() - 2.5, 1, 5)), ink);
}

QRectF control::scrollTrack(const QRectF& bar)
{
    return bar.adjusted(2, 0, -2, 0);
}

void control::scrollKey(Canvas& c, const QRectF& r, bool up, int arrows, bool pressed)
{
    c.p.fillRect(r, colour::panel);
    const QRectF body = r.adjusted(0, 0, 0, -1);
    c.key(body, 2, pressed);
    // Two arrows lie 1.7 above and below the middle, a single one right on it; dividing by 2.0
    // keeps the half.
    for (int i = 0; i < arrows; ++i)
        c.triangle(body.center() + QPointF(0, (i - (arrows - 1) / 2.0) * 3.4), 2.8, 2.8, up ? 0 : 180,
                   pressed ? colour::lit : colour::ink);
}

void control::scrollHandle(Canvas& c, const QRectF& r, const QString& part)
{
    constexpr double beyond = 20; // the round ends are in the other parts of the handle
    const QRectF key = scrollTrack(r).adjusted(0, part == "upper" ? 0 : -beyond, 0, part == "lower" ? 0 : beyond);
    const double h = c.hair() / 2;
    const QPainterPath shape = rounded(key.adjusted(h, h, -h, -h), 1.5);
    // The shading runs only from side to side, so the parts of the handle join without a seam.
    QLinearGradient g(key.topLeft(), key.topRight());
    g.setColorAt(0, colour::keyTop);
    g.setColorAt(1, colour::keyBottom);
    c.p.fillPath(shape, g);
    c.p.strokePath(shape, QPen(colour::faded(colour::ink, 0.38), c.hair()));
    if (part == "centre")
        c.p.fillRect(c.snap(QRectF(key.left() + 1.5, r.center().y() - 0.5, key.width() - 3, 1)), colour::ink);
}
