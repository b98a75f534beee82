#include "backgrounds/captions.h"

#include "complaints.h"

namespace {

constexpr double closest = 1.5;
constexpr double margin = 5;

} // namespace

double Occupied::rightEnd() const
{
    return std::max(m_page.width() - margin, m_columnsEnd);
}

QString Occupied::neighbourOf(const QRectF& r) const
{
    if (r.left() < 0 || r.top() < 0 || r.right() > rightEnd() + 0.5 || r.bottom() > m_page.height())
        return "the edge";
    for (const Thing& thing : m_things)
        if (gap(thing.shape, {r}) < closest)
            return thing.name;
    return {};
}

QRectF captionBox(const Widget& w, const QList<Shape>& shapes, Side side, double width)
{
    const QRectF first = shapes.isEmpty() ? w.rect : shapes.first().rect;
    QRectF all = first;
    for (const Shape& shape : shapes)
        all |= shape.rect;
    switch (side) {
    case Side::Left:
        return QRectF(all.left() - 4 - width, all.center().y() - 4, width, 8);
    case Side::Right:
        return QRectF(all.right() + 4, all.center().y() - 4, width, 8);
    case Side::Below:
        return QRectF(all.center().x() - width / 2, all.bottom() + 3, width, 8);
    case Side::Above:
        break;
    }
    if (w.type == "CExpress")
        return QRectF(w.rect.left(), w.rect.top() - 11, width, 8);
    if (w.type == "CLabelDisplay")
        return QRectF(first.left() + 3, w.rect.top() - 11, width, 8);
    // The captions of knobs stand in one line with those of the fields beside them.
    if (first.width() < 10)
        return QRectF(first.center().x() - width / 2, first.top() - 10, width, 8);
    const QPointF corner = w.type == "CPopupDial" ? w.rect.topLeft() : first.topLeft();
    return QRectF(corner.x() + 3, corner.y() - 10, width, 8);
}

std::optional<PlacedCaption> placeCaption(const Caption& caption, const Widget& w, const QList<Shape>& shapes,
                                          const Occupied& occupied, const TextWidth& textWidth)
{
    QString obstacle;
    QList<Side> sides = {caption.side};
    for (Side side : {Side::Above, Side::Left, Side::Right, Side::Below})
        if (side != caption.side)
            sides << side;
    for (Side side : sides) {
        for (const QString& form : caption.forms) {
            QRectF box = captionBox(w, shapes, side, textWidth(form));
            if (side == caption.side)
                box.translate(caption.shift);
            if (side == Side::Above)
                box.moveRight(std::min(box.right(), occupied.rightEnd()));
            const QString touched = occupied.neighbourOf(box);
            if (touched.isEmpty())
                return PlacedCaption{box, form};
            if (obstacle.isEmpty())
                obstacle = touched;
        }
    }
    complain(caption.object, "the caption \"" + caption.forms.first() + "\" finds no place beside " + obstacle);
    return std::nullopt;
}
