#pragma once

#include "backgrounds/places.h"

#include <functional>
#include <optional>

// Everything that stands on a page so far, to keep captions clear of it.
class Occupied {
public:
    // Captions end a little before the page's right edge, or where its columns end, if that is further right.
    explicit Occupied(const QSizeF& page, double columnsEnd = 0) : m_page(page), m_columnsEnd(columnsEnd) {}

    void add(const QString& name, const Shape& shape) { m_things.append({name, shape}); }
    // Returns the name of a thing that the rectangle would touch, or an empty text.
    QString neighbourOf(const QRectF& r) const;
    // Returns how far to the right a caption may reach.
    double rightEnd() const;

private:
    struct Thing {
        QString name;
        Shape shape;
    };
    QSizeF m_page;
    double m_columnsEnd;
    QList<Thing> m_things;
};

enum class Side { Above, Left, Right, Below };

// The name that is printed beside a control: the long form, then the short one, and the side where it should stand.
struct Caption {
    QString object;
    QStringList forms;
    Side side = Side::Above;
    QPointF shift = {};
};

// Returns the box of a caption of this width beside a control. Captions are 8 px high.
QRectF captionBox(const Widget& w, const QList<Shape>& shapes, Side side, double width);

struct PlacedCaption {
    QRectF box;
    QString text;
};
using TextWidth = std::function<double(const QString&)>;

// Finds a place where the caption touches nothing. On each side of the control, it tries the long form before the short
// one, and only then the next side. If there is no such place, it complains.
std::optional<PlacedCaption> placeCaption(const Caption& caption, const Widget& w, const QList<Shape>& shapes,
                                          const Occupied& occupied, const TextWidth& textWidth);
