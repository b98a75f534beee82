/*
 * Paints knobs of several sizes from one set of measures. The entry points turn a rectangle or a
 * centre into a Dial, and drawDial() then paints the track, the value arc with its notch, the cap
 * and the pointer, in that order. The circles returned to callers come from the same Dial, so they
 * agree with what is painted. Arcs and pointer share degrees() for turning a position into an
 * angle.
 */
#include "controls/knob.h"

#include "complaints.h"

#include <QHash>
#include <cmath>

namespace {

// The ring lies inside radius, and cap is the radius of the cap. Widths below 20, below 30 and
// from 30 up choose between three sizes; at 31 px the circle spans 1.5 to 27.5 across and 4 to 30
// down.
struct Dial {
    explicit Dial(const QRectF& r)
    {
        if (r.width() < 20)
            *this = Dial(r.center(), 6, 1.25, 4.1);
        else if (r.width() < 30)
            *this = Dial(r.topLeft() + QPointF(10, 13), 9.5, 1.75, 6.85);
        else
            *this = Dial(r.topLeft() + QPointF(14.5, 17), 13, 2, 9.9);
    }
    Dial(const QPointF& centre, double radius, double ring, double cap)
        : centre(centre), radius(radius), ring(ring), cap(cap)
    {
    }

    QRectF circle() const { return QRectF(centre.x() - radius, centre.y() - radius, 2 * radius, 2 * radius); }
    QRectF ringBox() const
    {
        // The pen straddles its path, so the path runs half a ring further in and the outer edge
        // ends exactly at radius.
        const double r = radius - ring / 2;
        return QRectF(centre.x() - r, centre.y() - r, 2 * r, 2 * r);
    }

    QPointF centre;
    double radius, ring, cap;
};

Dial panelDial(const QPointF& centre)
{
    return Dial(centre, 10.5, 1.75, 7.7);
}

// 300 degrees clockwise from the lower left; Qt counts them the other way round, from the right.
double degrees(double position)
{
    // Position 0 gives 240, 0.5 gives 90 at the top, and 1 gives -60.
    return 240 - 300 * position;
}

QPointF direction(double degrees)
{
    // The sine is negated below because y grows downwards on the canvas.
    const double a = degrees * M_PI / 180;
    return {std::cos(a), -std::sin(a)};
}

void drawCap(Canvas& c, const Dial& d)
{
    for (int i = 0; i < 5; ++i)
        c.p.fillPath(circle(d.centre + QPointF(0, d.cap * (0.06 + i * 0.035)), d.cap * (0.99 + i * 0.025)),
                     colour::faded(colour::ink, 0.06));
    const QPointF top = d.centre - QPointF(0, d.cap), bottom = d.centre + QPointF(0, d.cap);
    QLinearGradient rim(top, bottom);
    rim.setColorAt(0, colour::light);
    rim.setColorAt(1, colour::keyShade);
    c.p.fillPath(circle(d.centre, d.cap), rim);
    QLinearGradient face(top, bottom);
    face.setColorAt(0, colour::keyBottom);
    face.setColorAt(1, colour::keyTop);
    c.p.fillPath(circle(d.centre, d.cap * 0.86), face);
    c.p.strokePath(circle(d.centre, d.cap), QPen(colour::faded(colour::ink, 0.45), c.hair()));
}

void arcLine(Canvas& c, const Dial& d, double from, double span, const QColor& color)
{
    QPainterPath path;
    path.arcMoveTo(d.ringBox(), from);
    path.arcTo(d.ringBox(), from, span);
    c.line(path, color, d.ring);
}

void drawDial(Canvas& c, const Dial& d, Arc arc, double position)
{
    arcLine(c, d, 240, -300, colour::track);
    if (arc != Arc::None) {
        const double from = arc == Arc::FromMinimum ? 240 : 90;
        // A negative span runs clockwise. From the centre, position 0.75 gives 15 - 90 = -75 and
        // 0.25 gives 75. Spans up to 1.5 degrees, 0.005 of the range, are left out.
        const double span = degrees(position) - from;
        if (std::abs(span) > 1.5)
            arcLine(c, d, from, span, colour::value);
        // The notch comes after the value arc, which would otherwise cover it.
        QPainterPath notch(d.centre + direction(from) * (d.radius - d.ring));
        notch.lineTo(d.centre + direction(from) * d.radius);
        c.line(notch, colour::ink, std::max(0.5, c.hair()));
    }
    drawCap(c, d);
    const QPointF towards = direction(degrees(position));
    QPainterPath pointer(d.centre + towards * d.cap * 0.38);
    pointer.lineTo(d.centre + towards * d.cap * 0.9);
    c.line(pointer, colour::ink, d.ring * 0.85);
}

} // namespace

Arc arcByWord(const QString& word, const QString& picture)
{
    static const QHash<QString, Arc> arcs = {
        {"minimum", Arc::FromMinimum}, {"centre", Arc::FromCentre}, {"none", Arc::None}};
    if (!arcs.contains(word))
        complain(picture, "no arc is called " + word);
    // If complain() returns, an unknown word yields the default value, which is FromMinimum as the
    // first enumerator.
    return arcs.value(word);
}

void control::knob(Canvas& c, const QRectF& r, Arc arc, double position)
{
    drawDial(c, Dial(r), arc, position);
}

void control::panelKnob(Canvas& c, const QPointF& centre, Arc arc, double position)
{
    drawDial(c, panelDial(centre), arc, position);
}

QRectF control::panelKnobCircle(const QPointF& centre)
{
    return panelDial(centre).circle();
}

QRectF control::knobCircle(const QRectF& r)
{
    return Dial(r).circle();
}

void control::knobSeat(Canvas& c, const QRectF& r)
{
    const Dial d(r);
    QPainterPath ring;
    ring.arcMoveTo(d.ringBox(), 240);
    ring.arcTo(d.ringBox(), 240, -300);
    c.seat(ring);
}

void control::knobPopup(Canvas& c, const QRectF& r, double position)
{
    const QPointF centre = r.center() - QPointF(0, 1);
    const double radius = r.width() / 2 - 4;
    for (int i = 0; i < 6; ++i)
        c.p.fillPath(circle(centre + QPointF(0, 1.5), radius + 3 - i * 0.6), QColor(40, 30, 18, 14));
    QLinearGradient plate(r.topLeft(), r.bottomLeft());
    plate.setColorAt(0, colour::light);
    plate.setColorAt(1, colour::panel);
    c.p.fillPath(circle(centre, radius), plate);
    c.p.strokePath(circle(centre, radius), QPen(colour::faded(colour::ink, 0.3), c.hair()));
    drawDial(c, Dial(centre - QPointF(0, 3), 35, 4.5, 26), Arc::None, position);
    // The fixed measures suit a picture 95 px wide: the window's middle at 22 + 51 / 2 = 47.5 is
    // then also the middle of the plate.
    c.window(QRectF(r.left() + 22, r.top() + 75, 51, 13), 2.5);
}
