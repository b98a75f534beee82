/*
 * Paints small symbols for values and choices, and turns lists of points into paths. noteValue()
 * looks its number up in a table and hands the entry to drawNote(), which paints head, stem, flags
 * and dot; the digits it adds itself. dragCursor() joins shafts and arrow heads into one outline
 * before it paints.
 */
#include "controls/symbols.h"

#include <cmath>

namespace {

// A length is the denominator of the note's fraction, so a larger number is a shorter note. The
// mark is 0 for a plain note.
struct Note {
    double length; // 16 for a sixteenth to 1 for a whole note
    char mark;     // triplet, dot or number of notes
};

void drawNote(Canvas& c, const QPointF& head, const Note& note)
{
    c.p.save();
    c.p.translate(head);
    c.p.rotate(-22);
    QPainterPath oval;
    oval.addEllipse(QPointF(0, 0), 3.4, 2.4);
    if (note.length <= 2)
        c.line(oval, colour::value, 1.1);
    else
        c.p.fillPath(oval, colour::value);
    // The tilt is for the head only; stem, flags and dot are placed upright.
    c.p.restore();
    const QPointF top = head + QPointF(2.8, -15);
    if (note.length > 1) {
        QPainterPath stem(head + QPointF(2.8, -1));
        stem.lineTo(top);
        c.line(stem, colour::value, 1.1);
    }
    for (int flag = 0; flag < (note.length >= 16 ? 2 : note.length >= 8 ? 1 : 0); ++flag) {
        const QPointF t = top + QPointF(-0.4, flag * 4.2);
        QPainterPath f(t);
        f.cubicTo(t + QPointF(0.6, 3.4), t + QPointF(5.8, 5.0), t + QPointF(5.2, 9.0));
        f.cubicTo(t + QPointF(5.1, 10.2), t + QPointF(4.8, 11.0), t + QPointF(4.2, 11.8));
        f.cubicTo(t + QPointF(4.8, 8.4), t + QPointF(3.2, 5.8), t + QPointF(0, 4.6));
        c.p.fillPath(f, colour::value);
    }
    if (note.mark == '.')
        c.p.fillPath(circle(head + QPointF(7.4, -0.4), 1.1), colour::value);
}

QPainterPath arrowHead(const QPointF& tip, double degrees)
{
    QPainterPath head;
    head.moveTo(0, 0);
    head.lineTo(-3.2, 3.6);
    head.lineTo(3.2, 3.6);
    head.closeSubpath();
    // The transform added last applies first: the head points up with its tip at the origin, is
    // turned about that tip and then moved.
    return QTransform().translate(tip.x(), tip.y()).rotate(degrees).map(head);
}

} // namespace

void symbol::noteValue(Canvas& c, const QRectF& r, int value)
{
    // Ordered by duration, from 1/16 over a triplet eighth of 1/12 and a dotted sixteenth of 3/32
    // up to eight quarters. value is the index and must lie between 0 and 16.
    static const Note notes[] = {{16, 0},  {8, '3'}, {16, '.'}, {8, 0},   {4, '3'}, {8, '.'},
                                 {4, 0},   {2, '3'}, {4, '.'},  {2, 0},   {1, '3'}, {2, '.'},
                                 {4, '4'}, {4, '5'}, {4, '6'},  {4, '7'}, {4, '8'}};
    const Note& note = notes[value];
    c.window(r);
    // The digits from 4 up compare greater than 0, the dot and the 3, so only the counted quarters
    // match.
    const bool several = note.mark >= '4';
    const QPointF head(r.center().x() - (several ? 10 : 1), r.center().y() + 7);
    drawNote(c, head, note);
    if (note.mark == '3')
        c.text(Type::Value, QRectF(head.x() + (note.length >= 8 ? 10 : 7), head.y() - 16, 8, 8), "3", colour::value);
    if (several)
        c.text(Type::Value, QRectF(head.x() + 8, r.top(), 20, r.height()),
               QStringLiteral("\u00d7 %1").arg(QChar(note.mark)), colour::value);
}

void symbol::velocityCurve(Canvas& c, const QRectF& r, int curve)
{
    c.window(r);
    const QRectF area = r.adjusted(5, 5, -5, -5);
    QPainterPath axes(area.topLeft());
    axes.lineTo(area.bottomLeft());
    axes.lineTo(area.bottomRight());
    c.line(axes, colour::grid, c.hair());
    // Each curve leads from 0 to 1. At x = 0.25 curve 3 gives 0.125, an S that is steep in the
    // middle, and the default gives 0.375, which is flat in the middle.
    const auto level = [curve](double x) {
        switch (curve) {
        case 0:
            return x;
        case 1:
            return x * x;
        case 2:
            return std::sqrt(x);
        case 3:
            return x < 0.5 ? 2 * x * x : 1 - 2 * (1 - x) * (1 - x);
        default:
            return x < 0.5 ? 0.5 - 2 * (0.5 - x) * (0.5 - x) : 0.5 + 2 * (x - 0.5) * (x - 0.5);
        }
    };
    QPainterPath path(area.bottomLeft());
    for (int i = 1; i <= 40; ++i)
        path.lineTo(area.left() + i / 40.0 * area.width(), area.bottom() - level(i / 40.0) * area.height());
    c.line(path, colour::value, 1.25, Qt::RoundCap);
}

void symbol::routeArrow(Canvas& c, const QRectF& r, const QColor& color, bool bright, bool chosen)
{
    const QColor ink = bright ? color : colour::faded(color, 0.45);
    const double y = r.center().y();
    QPainterPath arrow(QPointF(r.left() + 0.5, y - 1.25));
    for (const QPointF& p : {QPointF(r.left() + 5.5, y - 1.25), QPointF(r.left() + 5.5, r.top() + 0.5),
                             QPointF(r.right() - 0.5, y), QPointF(r.left() + 5.5, r.bottom() - 0.5),
                             QPointF(r.left() + 5.5, y + 1.25), QPointF(r.left() + 0.5, y + 1.25)})
        arrow.lineTo(p);
    arrow.closeSubpath();
    if (chosen)
        c.p.fillPath(arrow, ink);
    c.line(arrow, ink, 0.75);
}

QPainterPath symbol::plot(const QRectF& r, const QStringList& points)
{
    QPainterPath path;
    for (const QString& point : points) {
        // In a box of 200 by 80 at the origin, "25,50" becomes the point 50, 40. Text that is not
        // a number counts as 0.
        const QPointF at(r.left() + point.section(',', 0, 0).toDouble() / 100 * r.width(),
                         r.bottom() - point.section(',', 1).toDouble() / 100 * r.height());
        path.elementCount() ? path.lineTo(at) : path.moveTo(at);
    }
    return path;
}

void symbol::dragCursor(Canvas& c, const QRectF& r, const QString& open)
{
    const QPointF m = r.center();
    QPainterPath shape = circle(m, 1.4);
    const struct {
        char letter;
        QPointF towards;
        double degrees;
    } ways[] = {{'u', {0, -1}, 0}, {'r', {1, 0}, 90}, {'d', {0, 1}, 180}, {'l', {-1, 0}, 270}};
    for (const auto& way : ways) {
        if (!open.contains(way.letter))
            continue;
        QPainterPath shaft;
        shaft.addRect(-0.6, -4.2, 1.2, 3.6);
        shape = shape.united(QTransform().translate(m.x(), m.y()).rotate(way.degrees).map(shaft));
        // The base of the head lies 3.4 from the middle and the shaft reaches 4.2, so the two
        // overlap and merge.
        shape = shape.united(arrowHead(m + way.towards * 7, way.degrees));
    }
    // The line goes first: the fill then covers its inner half, and a light edge of 0.8 px remains
    // outside.
    c.line(shape, colour::light, 1.6, Qt::RoundCap);
    c.p.fillPath(shape, colour::ink);
}

void symbol::bandHandle(Canvas& c, const QRectF& r, const QColor& color, bool lit)
{
    const QPainterPath ring = circle(r.center(), r.width() / 2 - 0.75);
    c.p.fillPath(ring, lit ? color : QColor(Qt::black));
    c.line(ring, color, 1.25);
}
