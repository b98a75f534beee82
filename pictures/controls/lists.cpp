/*
 * Paints the spin keys of a list field, the frame and arrows of an open list, and a message plate.
 * Both spin keys share one code for pressed, 1 for up and 2 for down, whichever way their arrows
 * point.
 */
#include "controls/lists.h"

void control::spin(Canvas& c, const QRectF& r, int pressed)
{
    const QRectF box = r.adjusted(2, 3, -2, -3);
    c.key(box, 2);
    const double x = box.center().x();
    c.triangle({x, box.top() + 3.4}, 2.5, 2.6, 0, pressed == 1 ? colour::lit : colour::ink);
    c.triangle({x, box.bottom() - 3.4}, 2.5, 2.6, 180, pressed == 2 ? colour::lit : colour::ink);
}

void control::flatSpin(Canvas& c, const QRectF& r, int pressed)
{
    const QRectF box = r.adjusted(0, 1.5, 0, -1);
    c.key(box, 2);
    const double y = box.center().y();
    c.triangle({box.left() + box.width() * 0.3, y}, 2.8, 3.4, -90, pressed == 2 ? colour::lit : colour::ink);
    c.triangle({box.right() - box.width() * 0.3, y}, 2.8, 3.4, 90, pressed == 1 ? colour::lit : colour::ink);
}

void control::listFrame(Canvas& c, const QRectF& r)
{
    c.p.fillRect(r, colour::windowTop);
    const double h = c.hair();
    // Under Qt's odd-even rule the inner rectangle cuts a hole, which leaves a frame one hair
    // wide.
    QPainterPath edge;
    edge.addRect(r);
    edge.addRect(r.adjusted(h, h, -h, -h));
    c.p.fillPath(edge, colour::windowEdge);
}

void control::listArrow(Canvas& c, const QRectF& r, bool up, bool active)
{
    c.triangle(r.center(), 3, 3, up ? 0 : 180, active ? colour::lit : colour::quiet);
}

void control::message(Canvas& c, const QRectF& r, const QString& text)
{
    const QRectF plate = r.adjusted(4, 3, -4, -5);
    // Each layer of the shadow is 1 px larger on every side than the one before, and all lie 1 px
    // down. The widest ends 1 px inside r, so smaller margins around the plate would push it out.
    for (int i = 0; i < 4; ++i)
        c.p.fillPath(rounded(plate.adjusted(-i, 1 - i, i, 1 + i), 4 + i), QColor(30, 24, 16, 18));
    c.p.fillPath(rounded(plate, 4), colour::window);
    c.line(rounded(plate.adjusted(2, 2, -2, -2), 3), colour::windowEdge, c.hair());
    c.text(Type::PageTitle, plate, text, colour::lit, Qt::AlignHCenter);
}
