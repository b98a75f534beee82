/*
 * Paints the parts of a transfer dialog: a ring around a key, an arrow for the direction, and a
 * plate with a warning sign and its text.
 */
#include "controls/transfers.h"

void control::startRing(Canvas& c, const QRectF& r)
{
    c.line(rounded(r.adjusted(0.75, 0.75, -0.75, -0.75), 3.5), colour::accent, 1.5);
}

void control::directionArrow(Canvas& c, const QRectF& r, bool toRight, bool lit)
{
    const double head = r.height() * 0.62, shaft = r.height() * 0.16;
    QPainterPath arrow(QPointF(-r.width() / 2 + 1, -shaft));
    for (const QPointF& p : {QPointF(r.width() / 2 - head, -shaft), QPointF(r.width() / 2 - head, -r.height() / 2 + 1),
                             QPointF(r.width() / 2 - 1, 0), QPointF(r.width() / 2 - head, r.height() / 2 - 1),
                             QPointF(r.width() / 2 - head, shaft), QPointF(-r.width() / 2 + 1, shaft)})
        arrow.lineTo(p);
    arrow.closeSubpath();
    // The arrow is built around the origin and points right, so the scale of -1 mirrors it in
    // place before the translation moves it to the middle of r.
    QTransform towards = QTransform::fromTranslate(r.center().x(), r.center().y());
    towards.scale(toRight ? 1 : -1, 1);
    c.p.fillPath(towards.map(arrow), lit ? colour::lit : colour::track);
}

void control::warning(Canvas& c, const QRectF& r, const QString& text)
{
    const QRectF plate = r.adjusted(0, 0, 0, -c.hair());
    c.window(plate);
    const bool large = r.height() > 20;
    const Type type = large ? Type::PageTitle : Type::Item;
    const double size = large ? 14 : 10, space = size / 2;
    // Sign, gap and text are centred as one row, so the width must be measured with the type that
    // is printed. On a large plate a text of 60 px makes a row of 14 + 7 + 60 = 81, which starts
    // 40.5 left of the middle.
    const double left = plate.center().x() - (size + space + c.textWidth(type, text)) / 2;
    const QPointF middle(left + size / 2, plate.center().y());
    c.triangle(middle, size / 2, size * 0.87, 0, colour::warning);
    c.p.fillRect(c.snap(QRectF(middle.x() - size * 0.05, middle.y() - size * 0.14, size * 0.1, size * 0.3)),
                 colour::window);
    c.p.fillRect(c.snap(QRectF(middle.x() - size * 0.05, middle.y() + size * 0.24, size * 0.1, size * 0.1)),
                 colour::window);
    c.text(type, QRectF(left + size + space, plate.top(), plate.right() - left, plate.height()), text, colour::warning);
}
