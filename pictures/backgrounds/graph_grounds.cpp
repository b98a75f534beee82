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

void ground::equaliser(Canvas& c, const QRectF& area, double left)
{
    c.window(area.adjusted(-3, -3, 3, 3));
    gridLines(c, area, 1, 4);
    const char* gains[] = {"+12", "0", "\u221212"};
    for (int i = 0; i < 3; ++i)
        c.text(Type::Small, QRectF(left - 3, area.top() + area.height() * (i + 1) / 4 - 4, 15, 8), gains[i],
               colour::inkSoft, Qt::AlignRight);
    // Frequencies lie 1/80 decade apart, from 0 to 254.
    const struct {
        int step;
        const char* name;
    } marks[] = {{41, "50"},  {64, "100"}, {87, "200"}, {118, "500"},
                 {141, "1k"}, {164, "2k"}, {194, "5k"}, {217, "10k"}};
    for (const auto& mark : marks) {
        const double x = area.left() + mark.step / 254.0 * area.width();
        c.p.fillRect(QRectF(c.snap(x), area.top(), c.hair(), area.height()), colour::grid);
        c.text(Type::Small, QRectF(x - 10, area.bottom() + 4, 20, 8), mark.name, colour::inkSoft, Qt::AlignHCenter);
    }
}
