/*
 * Paints a name four times enlarged above a rule and sixteen knobs spread evenly over the width.
 */
#include "controls/emblem.h"

#include "controls/knob.h"

#include <cmath>

void control::emblem(Canvas& c, const QRectF& r, const QString& name)
{
    constexpr double size = 31;
    constexpr int knobs = 16;
    const QPointF centre = r.center();

    constexpr double magnified = 4;
    // Saved, so that the rule and the knobs below are not enlarged too.
    c.p.save();
    c.p.translate(centre - QPointF(0, 40));
    c.p.scale(magnified, magnified);
    c.text(Type::PageTitle, QRectF(-100, -10, 200, 20), name, colour::ink, Qt::AlignHCenter);
    c.p.restore();

    const double width = r.width() / knobs;
    c.rule(r.left(), r.right(), centre.y() + 4);
    for (int i = 0; i < knobs; ++i) {
        const QRectF place(r.left() + i * width + (width - size) / 2, centre.y() + 20, size, size);
        // One full period of the cosine: 0.08 at both ends and about 0.91 in the middle.
        knob(c, place, Arc::FromMinimum, 0.5 - 0.42 * std::cos(i * 2 * 3.14159265 / (knobs - 1)));
    }
}
