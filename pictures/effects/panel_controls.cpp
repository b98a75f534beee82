#include "effects/panel_controls.h"

#include "controls/buttons.h"
#include "controls/knob.h"
#include "controls/sliders.h"
#include "effect_framework/effect_tables.h"
#include "effects/front_panel.h"

#include <cmath>

namespace {

// Fades a control that can't be moved at the moment.
void fadeIfDimmed(Canvas& c, const Cell& cell)
{
    if (cell.words.contains("dimmed"))
        c.p.setOpacity(0.45);
}

QPointF centreOf(const Cell& cell)
{
    const JPoint& centre = effect::styleOf(cell).centre;
    return cell.rect.topLeft() + QPointF(centre.x, centre.y);
}

// Returns the angle of the pointer in this row, clockwise from straight below.
double angleOf(const Cell& cell)
{
    const ControlStyle& style = effect::styleOf(cell);
    return style.startAngle + cell.position() * (style.endAngle - style.startAngle);
}

// A narrow pointer, a round middle and a short end opposite, pointing upwards.
QPainterPath leverShape()
{
    QPainterPath path(QPointF(-1.6, -14.6));
    path.quadTo(0, -16.4, 1.6, -14.6);
    path.cubicTo(2.6, -8.5, 6.4, -6, 6.4, 0);
    path.cubicTo(6.4, 4, 4.6, 5.5, 4.1, 9.5);
    path.quadTo(0, 12.4, -4.1, 9.5);
    path.cubicTo(-4.6, 5.5, -6.4, 4, -6.4, 0);
    path.cubicTo(-6.4, -6, -2.6, -8.5, -1.6, -14.6);
    return path;
}

void drawSkirt(Canvas& c, const QPointF& centre, double radius)
{
    c.p.fillPath(circle(centre + QPointF(0, c.hair()), radius), colour::faded(colour::light, 0.85));
    c.p.fillPath(circle(centre, radius), colour::track);
    c.p.fillPath(circle(centre, radius - 1.25), colour::panelShade);
}

} // namespace

void effect::knob(Canvas& c, const Cell& cell)
{
    fadeIfDimmed(c, cell);
    control::panelKnob(c, centreOf(cell), arcByWord(cell.word(1), cell.name), (angleOf(cell) - 30) / 300);
}

void effect::lever(Canvas& c, const Cell& cell)
{
    const QPointF centre = centreOf(cell);
    drawSkirt(c, centre, 10.5);

    QTransform turn;
    turn.rotate(angleOf(cell) + 180);
    const QPainterPath shape = turn.map(leverShape()).translated(centre);
    for (int i = 1; i <= 4; ++i)
        c.p.fillPath(shape.translated(0, i * 0.5), colour::faded(colour::ink, 0.09));
    QLinearGradient light(shape.boundingRect().topLeft(), shape.boundingRect().bottomLeft());
    light.setColorAt(0, colour::keyTop);
    light.setColorAt(1, colour::keyBottom);
    c.p.fillPath(shape, light);
    c.p.strokePath(shape, QPen(colour::faded(colour::ink, 0.45), c.hair()));

    QPainterPath pointer(QPointF(0, -14));
    pointer.lineTo(0, -4.5);
    c.line(turn.map(pointer).translated(centre), colour::ink, 1.5);
}

void effect::slideSwitch(Canvas& c, const Cell& cell)
{
    const QRectF slot = cell.rect.adjusted(0, cell.rect.height() - 12, -1, -1);
    c.window(slot, 2.5);
    const QRectF inner = slot.adjusted(1.25, 1.25, -1.25, -1.25);
    const double width = styleOf(cell).knob.width();
    c.key(QRectF(inner.left() + cell.position() * (inner.width() - width), inner.top(), width, inner.height()), 1.5);
}

void effect::wordSwitch(Canvas& c, const Cell& cell)
{
    const QRectF slot = cell.rect.adjusted(0, 1, 0, -2);
    c.window(slot, 2.5);
    const QRectF inner = slot.adjusted(1.5, 1.5, -1.5, -1.5);
    for (int side = 0; side < 2; ++side) {
        const QRectF half(inner.left() + side * inner.width() / 2, inner.top(), inner.width() / 2, inner.height());
        const bool chosen = side == cell.row;
        if (chosen)
            c.key(half, 1.5);
        c.text(Type::Caption, half, cell.word(side), chosen ? colour::ink : colour::quiet, Qt::AlignHCenter);
    }
}

void effect::thumb(Canvas& c, const Cell& cell)
{
    fadeIfDimmed(c, cell);
    control::sliderThumb(c, cell.rect.adjusted(0, 1, 0, -1), Qt::Horizontal);
}

void effect::levelLamp(Canvas& c, const Cell& cell)
{
    const QPointF centre = cell.rect.center();
    c.window(circle(centre, 3.5));
    c.p.fillPath(circle(centre, 2.75), colour::grid);
    c.p.fillPath(circle(centre, 2.75), colour::faded(colour::lit, cell.position()));
}

void effect::needle(Canvas& c, const Cell& cell)
{
    c.window(cell.rect.adjusted(0, 0, 0, -c.hair()));
    const QPointF pivot(cell.rect.center().x(), cell.rect.top() + 71);
    constexpr double radius = 59, widest = 34, marks = 10;
    const auto at = [&](double position, double distance) {
        const double angle = (2 * position - 1) * widest * M_PI / 180;
        return pivot + distance * QPointF(std::sin(angle), -std::cos(angle));
    };
    const auto stroke = [&](double position, double from, double to, const QColor& color, double width) {
        QPainterPath path(at(position, from));
        path.lineTo(at(position, to));
        c.line(path, color, width);
    };

    const QRectF arc(pivot - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
    QPainterPath scale;
    scale.arcMoveTo(arc, 90 + widest);
    scale.arcTo(arc, 90 + widest, -2 * widest);
    c.line(scale, colour::quiet, 0.75);
    for (int mark = 0; mark <= marks; ++mark)
        stroke(mark / marks, radius, radius + (mark % 5 == 0 ? 5 : 3), colour::quiet, mark % 5 == 0 ? 1 : 0.75);
    c.p.setClipRect(cell.rect.adjusted(1, 1, -1, -1.5), Qt::IntersectClip);
    stroke(cell.position(), 20, radius + 3, colour::lit, 1.25);
}

void effect::matrixLamp(Canvas& c, const Cell& cell)
{
    c.p.fillRect(cell.rect, colour::grid);
    c.p.fillRect(cell.rect, colour::faded(colour::lit, cell.position()));
}

void effect::letter(Canvas& c, const Cell& cell)
{
    const QString character = cell.word().mid(cell.row, 1);
    const double width = c.textWidth(Type::Section, character);
    c.p.translate(cell.rect.center().x(), 0);
    c.p.scale(std::min(1.0, (cell.rect.width() - 0.5) / width), 1); // wide characters are condensed
    c.text(Type::Section, QRectF(-width / 2, cell.rect.top(), width, cell.rect.height()), character, colour::light);
}

void effect::lightName(Canvas& c, const Cell& cell)
{
    c.text(Type::Name, cell.rect, cell.word(cell.row), colour::light);
}
