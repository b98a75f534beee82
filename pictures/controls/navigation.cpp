/*
 * Paints the entries of a navigation tree and the titles of sections. Active and checked combine
 * into four looks, and tab() and item() choose their ink alike: light when both hold, full when
 * one does, soft when neither does.
 */
#include "controls/navigation.h"

#include "controls/buttons.h"

void control::tab(Canvas& c, const QRectF& r, const QString& text, bool active, bool checked)
{
    const QRectF body = r.adjusted(0, 0, 0, -c.hair());
    if (active && checked)
        c.window(body);
    else if (active)
        c.key(body, 2);
    else
        c.seat(body);
    const QColor ink = active && checked ? colour::light : active || checked ? colour::ink : colour::inkSoft;
    c.text(checked ? Type::Group : active ? Type::Caption : Type::Item, r, text, ink, Qt::AlignHCenter);
}

void control::item(Canvas& c, const QRectF& r, const QString& text, bool active, bool checked)
{
    const QRectF bar = r.adjusted(0, 1, -6, -1);
    // An active entry that is not checked gets no bar; only its ink sets it apart.
    if (active && checked)
        c.window(bar);
    else if (checked)
        c.seat(bar);
    const QColor ink = active && checked ? colour::light : active || checked ? colour::ink : colour::inkSoft;
    c.text(active && checked ? Type::Item : Type::Entry, bar.adjusted(8, 0, -3, 0), text, ink);
}

void control::subItem(Canvas& c, const QRectF& r, const QString& text, bool active, bool checked)
{
    led(c, QRectF(r.left() + 4, r.center().y() - 2, 4, 4), checked);
    c.text(checked ? Type::Item : Type::Entry, r.adjusted(14, 0, -6, 0), text, active ? colour::ink : colour::inkSoft);
}

void control::sectionTitle(Canvas& c, const QPointF& at, double right, const QString& text)
{
    const double width = c.text(Type::Section, QRectF(at.x(), at.y(), right - at.x(), 10), text, colour::ink);
    // The width that text() returned places the start of the rule 6 px behind the title, however
    // long that is.
    c.rule(at.x() + width + 6, right, at.y() + 5);
}
