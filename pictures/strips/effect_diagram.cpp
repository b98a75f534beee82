/*
 * Paints the fixed parts of a signal diagram: grey wires, coloured routes and labelled blocks.
 * ground() works in coordinates of the whole diagram, while the other pictures start at their own
 * corner, so partLines() and insertion() subtract that corner from the shared heights to meet the
 * lines beneath. The cell's word selects the variant in ground() and insertion().
 */
#include "strips/effect_diagram.h"

namespace {

const QColor wire(150, 150, 150), box(48, 48, 48), word(205, 205, 205);
const QColor routeA(0, 170, 80), routeB = colour::accent, routeThru = colour::lit;

// The places where the program draws its knobs of 13 px. The lines run through their centres.
constexpr double chorus = 40.5, reverb = 80.5, dry = 14.5;
constexpr double mix = 414.5, middle = 49.5;

void line(Canvas& c, std::initializer_list<QPointF> points, const QColor& color = wire)
{
    QPainterPath path(*points.begin());
    for (const QPointF& point : points)
        path.lineTo(point);
    c.line(path, color, 1, Qt::SquareCap);
}

// The head keeps a fixed angle and doesn't follow the wire, so callers end with a run to the
// right.
void arrow(Canvas& c, std::initializer_list<QPointF> points, const QColor& color = wire)
{
    line(c, points, color);
    c.triangle(*(points.end() - 1) - QPointF(1, 0), 2.2, 3.2, 90, color);
}

void block(Canvas& c, const QRectF& r, const QString& name, const QColor& ink = word)
{
    c.p.fillPath(rounded(r, 2), box);
    c.line(rounded(r, 2), colour::axis, c.hair());
    c.text(Type::Key, r, name, ink, Qt::AlignHCenter);
}

void small(Canvas& c, double centre, double top, const QString& text)
{
    c.text(Type::Small, QRectF(centre - 20, top, 40, 8), text, colour::quiet, Qt::AlignHCenter);
}

// Draws chorus and reverb with their returns, up to the output.
void drawSystemEffects(Canvas& c, double dryFrom)
{
    for (double y : {chorus, reverb}) {
        const bool first = y == chorus;
        line(c, {{340, y}, {mix, y}});
        block(c, QRectF(276, y - 7.5, 64, 15), first ? "Chorus" : "Reverb");
        // A label takes the 8 px from y - 15.5. For chorus that is 25 to 33, just above a 13 px
        // knob whose top is at 40.5 - 6.5 = 34.
        small(c, 369.5, y - 15.5, "Return");
        small(c, 393.5, y - 15.5, "Pan");
    }
    // Chorus also feeds reverb. The tap leaves ahead of the Return label and comes down at 273.5,
    // just left of the Reverb block's edge at 276.
    line(c, {{352.5, chorus}, {352.5, 69.5}, {273.5, 69.5}, {273.5, reverb}});
    small(c, 327, 58, "To Reverb");
    line(c, {{dryFrom, dry}, {mix, dry}, {mix, reverb}});
    arrow(c, {{mix, middle}, {440, middle}});
    block(c, QRectF(440, middle - 8.5, 48, 17), "Out");
}

// Draws one signal, which goes to the dry output and into both sends.
void drawSends(Canvas& c, double from)
{
    line(c, {{from, middle}, {228.5, middle}});
    line(c, {{228.5, dry}, {228.5, reverb}});
    for (double y : {chorus, reverb}) {
        arrow(c, {{228.5, y}, {276, y}});
        small(c, 249.5, y - 15.5, "Send");
    }
}

// A drum key has sends of its own, which bypass the insertion effects. They join the other signal before the sends of
// the part.
void drawDrumSends(Canvas& c)
{
    line(c, {{54, 8.5}, {214.5, 8.5}, {214.5, reverb - 7}});
    line(c, {{210.5, middle}, {230, middle}});
    line(c, {{226.5, middle}, {226.5, 60.5}, {236.5, 60.5}, {236.5, reverb}});
    line(c, {{210.5, middle}, {210.5, dry}});
    for (double y : {chorus, reverb}) {
        // The key's branch comes in 7 px above the send and the other signal 7 px below. For
        // chorus that is 33.5 and 47.5, joined at x 250.5, and the arrow leaves halfway at 40.5.
        line(c, {{214.5, y - 7}, {250.5, y - 7}, {250.5, y + 7}, {236.5, y + 7}});
        arrow(c, {{250.5, y}, {276, y}});
        small(c, 264.5, y - 15.5, "Send");
    }
}

// Draws the lines from the arrows of the elements to the line on which they all meet.
void drawElements(Canvas& c)
{
    // The line ends at the last of eight rows, 8.5 + 11 * 7 = 85.5.
    line(c, {{66.5, 8.5}, {66.5, 85.5}});
    for (int i = 0; i < 8; ++i) {
        c.text(Type::Small, QRectF(15, 4.5 + 11 * i, 14, 8), QString::number(i + 1), word, Qt::AlignHCenter);
        line(c, {{46.5, 8.5 + 11 * i}, {66.5, 8.5 + 11 * i}});
    }
}

} // namespace

void diagram::ground(Canvas& c, const Cell& cell)
{
    c.window(cell.rect.adjusted(0, 0, 0, -0.5), 3);
    const QString source = cell.word();
    // The dry line has to start where the source reaches that height: 210.5 and 228.5 are the
    // verticals in drawDrumSends() and drawSends().
    drawSystemEffects(c, source == "parts" ? 238 : source == "drum key" ? 210.5 : 228.5);
    if (source == "parts") {
        for (double y : {chorus, reverb})
            arrow(c, {{238, y}, {276, y}});
    } else if (source == "drum key") {
        drawDrumSends(c);
    } else {
        drawSends(c, source == "input" ? 108 : 213);
    }
    if (source == "elements")
        drawElements(c);
    else if (source == "drum key")
        line(c, {{66.5, 8.5}, {66.5, 12}});
}

void diagram::lamp(Canvas& c, const Cell& cell)
{
    c.p.fillPath(rounded(cell.rect.adjusted(2, 2, -2, -2), 1), cell.isLastRow() ? colour::lit : colour::axis);
}

void diagram::elementLines(Canvas& c, const Cell& cell)
{
    const double left = 2.5, right = cell.rect.right();
    line(c, {{left, 0}, {left, 63.5}});
    // Each route is 2 px lower than in insertion(), here 15.5 against 13.5, so the two meet only
    // if this picture's corner is 2 px higher.
    arrow(c, {{left, 15.5}, {right, 15.5}}, routeA);
    arrow(c, {{left, 38.5}, {right, 38.5}}, routeB);
    arrow(c, {{left, 63.5}, {right, 63.5}}, routeThru);
}

void diagram::inputLine(Canvas& c, const Cell& cell)
{
    block(c, QRectF(1, 5, 56, 13), "Input");
    line(c, {{57.5, 11.5}, {cell.rect.right(), 11.5}});
}

void diagram::partLines(Canvas& c, const Cell& cell)
{
    // The picture's corner is at 28, 7 in the diagram.
    const QPointF origin(28, 7);
    const double right = cell.rect.right();
    block(c, QRectF(1, middle - 8.5 - origin.y(), 64, 17), "Parts 1-16");
    line(c, {{65.5, middle - origin.y()}, {150.5, middle - origin.y()}});
    line(c, {{150.5, dry - origin.y()}, {150.5, reverb - origin.y()}});
    for (double y : {dry, chorus, reverb})
        line(c, {{150.5, y - origin.y()}, {right, y - origin.y()}});
}

void diagram::insertion(Canvas& c, const Cell& cell)
{
    // The picture's corner is at 108, 13 in the diagram. The routes come in at 13.5, 36.5 and 61.5.
    const QString kind = cell.word();
    // out is 49.5 - 13 = 36.5, the same as b. Route B therefore runs straight into the output,
    // while A has to come down to it at join and the third route has to come up.
    const double a = 13.5, b = 36.5, thru = 61.5, out = middle - 13, join = 98.5, right = cell.rect.right();
    const QRectF blockA(22, a - 7.5, 40, 15), blockB(22, b - 7.5, 40, 15);
    const bool off = kind == "off";
    line(c, {{0, a}, {22, a}}, routeA);
    line(c, {{0, b}, {22, b}}, routeB);
    line(c, {{0, thru}, {join, thru}, {join, out}}, routeThru);
    if (off) {
        line(c, {{22, a}, {join, a}}, routeA);
        line(c, {{22, b}, {join, b}}, routeB);
        line(c, {{join, a}, {join, out}});
    } else if (kind == "a to b") {
        // A's output returns through the gap between the blocks, 21 to 29, and enters B's route at
        // 14.5, before the block at 22. Of the two blocks, only B then reaches the output.
        line(c, {{62, a}, {76.5, a}, {76.5, 24.5}, {14.5, 24.5}, {14.5, b}});
        line(c, {{62, b}, {join, b}});
    } else if (kind == "b to a") {
        line(c, {{62, b}, {76.5, b}, {76.5, 24.5}, {14.5, 24.5}, {14.5, a}});
        line(c, {{62, a}, {join, a}, {join, out}});
    } else {
        line(c, {{62, a}, {join, a}, {join, out}});
        line(c, {{62, b}, {join, b}});
    }
    line(c, {{join, out}, {right, out}});
    // Drawn last, so that the blocks cover the square ends of the wires, which reach half a pixel
    // into them.
    if (!off) {
        block(c, blockA, "Ins A");
        block(c, blockB, "Ins B");
    }
}
