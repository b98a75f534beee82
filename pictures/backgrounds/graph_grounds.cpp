#include "backgrounds/grounds.h"

namespace {

void gridLines(Canvas& c, const QRectF& r, int columns, int rows)
{
    for (int i = 1; i < columns; ++i)
        c.p.fillRect(QRectF(c.snap(r.left() + r.width() * i / columns), r.top(), c.hair(), r.height()), colour::grid);
    for (int i = 1; i < rows; ++i)
        c.p.fillRect(QRectF(r.left(), c.snap(r.top() + r.height() * i / rows), r.width(), c.hair()),
                     2 * i == rows ? colour::axis : colour::grid);
}

} // namespace

void ground::grid(Canvas& c, const QRectF& r, int columns, int rows)
{
    c.window(r);
    gridLines(c, r, columns, rows);
}

void ground::graph(Canvas& c, const QRectF& r, const QString& type)
{
    const bool small = type == "CVelocitySense" || type == "CDepth";
    const int columns = small ? 4 : type == "CFollow" ? 10 : 12;
    c.window(r.adjusted(-1, -1, 1, 1));
    gridLines(c, r, columns, 4);
}

void ground::equaliser(Canvas& c, const QRectF& area, double left, bool master)
{
    c.window(area.adjusted(-3, -3, 3, 3));
    gridLines(c, area, 1, 4);
    const char* gains[] = {"+12", "0", "\u221212"};
    for (int i = 0; i < 3; ++i)
        c.text(Type::Small, QRectF(left - 3, area.top() + area.height() * (i + 1) / 4 - 4, 15, 8), gains[i],
               colour::inkSoft, Qt::AlignRight);
    // The curves are 254 steps wide. The frequencies of the master equaliser have other steps than those of the other
    // equalisers.
    const struct {
        const char* name;
        int step, masterStep;
    } marks[] = {{"50", 41, 30},   {"100", 64, 53},  {"200", 87, 76},  {"500", 118, 106},
                 {"1k", 141, 129}, {"2k", 164, 152}, {"5k", 194, 182}, {"10k", 217, 205}};
    for (const auto& mark : marks) {
        const double x = area.left() + (master ? mark.masterStep : mark.step) / 254.0 * area.width();
        c.p.fillRect(QRectF(c.snap(x), area.top(), c.hair(), area.height()), colour::grid);
        c.text(Type::Small, QRectF(x - 10, area.bottom() + 4, 20, 8), mark.name, colour::inkSoft, Qt::AlignHCenter);
    }
}
