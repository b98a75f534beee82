#pragma once

#include "backgrounds/places.h"

#include <functional>
#include <optional>

// Everything that stands on a page so far, to keep captions clear of it.
class Occupied {
public:
    // Captions keep clear of the page's right edge, unless its columns reach further.
    explicit Occupied(const QSizeF& page, double columnsEnd = 0) : m_page(page), m_columnsEnd(columnsEnd) {}

    void add(const QString& name, const Shape& shape) { m_things.append({name, shape}); }
    // What the rectangle would touch, or nothing.
    QString neighbourOf(const QRectF& r) const;
    // How far a caption may reach to the right.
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

// A control's name, long and short, and where it would like to stand.
struct Caption {
    QString object;
    QStringList forms;
    Side side = Side::Above;
    QPointF shift = {};
};

// The box that a caption of this width takes beside a control; captions are 8 px high.
QRectF captionBox(const Widget& w, const QList<Shape>& shapes, Side side, double width);

struct PlacedCaption {
    QRectF box;
    QString text;
};
using TextWidth = std::function<double(const QString&)>;

// Finds where a caption touches nothing: first its short form is tried, then the next side of the control.
// Complains when there is no such place.
std::optional<PlacedCaption> placeCaption(const Caption& caption, const Widget& w, const QList<Shape>& shapes,
                                          const Occupied& occupied, const TextWidth& textWidth);
