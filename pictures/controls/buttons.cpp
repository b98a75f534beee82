/*
 * Paints switches, lamps and keys into the rectangles that the caller gives. Their state comes in
 * with every call, so nothing is kept here between calls. A lamp or letter key that is on gets a
 * window with something lit over it; one that is off gets a socket, a seat or a plain key.
 * wordKey() paints its lamp with led(), so a change there shows on the keys too.
 */
#include "controls/buttons.h"

void control::toggle(Canvas& c, const QRectF& r, bool on)
{
    c.window(r, 2.5);
    const double m = r.height() > 10 ? 1.5 : 1.25;
    const double width = r.width() * 0.43;
    const QRectF inner = r.adjusted(m, m, -m, -m);
    const QRectF thumb(on ? inner.right() - width : inner.left(), inner.top(), width, inner.height());
    // The mark sits in the middle of the part that the thumb leaves free. At 24 by 12 px and
    // switched on, the inner left is 1.5 and the thumb starts at 12.18, so the bar is centred at
    // 6.84.
    const QPointF mark((on ? inner.left() + thumb.left() : thumb.right() + inner.right()) / 2, r.center().y());
    const double h = inner.height() * 0.3;
    if (on)
        c.p.fillRect(c.snap(QRectF(mark.x() - 0.75, mark.y() - h, 1.5, 2 * h)), colour::lit);
    else
        c.line(circle(mark, h * 0.85), colour::quiet, 1);
    c.key(thumb, 1.5);
}

void control::lampSwitch(Canvas& c, const QRectF& r, bool on)
{
    if (!on) {
        c.socket(rounded(r, 2));
        return;
    }
    c.window(r);
    c.p.fillPath(rounded(r.adjusted(2, 2, -2, -2), 1), colour::lit);
}

void control::led(Canvas& c, const QRectF& r, bool on)
{
    const double radius = r.width() / 2;
    if (!on) {
        c.socket(circle(r.center(), radius));
        return;
    }
    c.window(circle(r.center(), radius));
    // The fill is smaller by at least 0.5 so that a rim of the window stays visible around it.
    c.p.fillPath(circle(r.center(), radius - std::max(0.5, c.hair())), colour::lit);
}

void control::editLamp(Canvas& c, const QRectF& r, const QString& letter, bool on)
{
    if (on)
        c.window(r);
    else
        c.seat(r);
    c.text(Type::Small, r, letter, on ? colour::lit : colour::inkSoft, Qt::AlignHCenter);
}

void control::wordKey(Canvas& c, const QRectF& r, const QString& word, bool chosen, Press press)
{
    const QRectF body = r.adjusted(0, 0, 0, -c.hair()); // room for the shadow
    if (press == Press::DownDark)
        c.darkKey(body, 2);
    else
        c.key(body, 2, press == Press::Down);
    const QColor ink = press == Press::DownDark ? colour::light : colour::keyInk;
    // A key lower than 0.7 of its width, such as 30 by 20 px, has the lamp at the left of the
    // word; a taller one has it above.
    if (r.height() < r.width() * 0.7) {
        led(c, QRectF(r.left() + 2.5, body.center().y() - 2.5, 5, 5), chosen);
        c.text(Type::Key, body.adjusted(8, 0, -1.5, 0), word, ink, Qt::AlignHCenter);
    } else {
        led(c, QRectF(r.center().x() - 2.5, r.top() + 2, 5, 5), chosen);
        c.text(Type::Small, QRectF(r.left(), r.bottom() - 9, r.width(), 8), word, ink, Qt::AlignHCenter);
    }
}

void control::letterKey(Canvas& c, const QRectF& r, const QString& letter, bool on)
{
    const QRectF body = r.adjusted(1, 1, -1, -1 - c.hair());
    if (on)
        c.window(body);
    else
        c.key(body, 2);
    c.text(Type::Group, body, letter, on ? colour::lit : colour::keyInk, Qt::AlignHCenter);
}

void control::selectPlate(Canvas& c, const QRectF& r, bool selected)
{
    const QRectF plate = r.adjusted(1, 1, -2, -1.5);
    c.window(plate, 2.5);
    if (selected)
        c.p.fillPath(rounded(c.snap(plate), 2.5), colour::accent);
}
