#pragma once

#include "backgrounds/places.h"

/** Everything that stands on a page so far, to keep captions clear of it. */
class Occupied {
public:
    explicit Occupied(const QSizeF& page) : m_page(page) {}

    void add(const QString& name, const Shape& shape) { m_things.append({name, shape}); }
    /** What the rectangle would touch, or nothing. */
    QString neighbourOf(const QRectF& r) const;
    /** How far a caption may reach to the right. */
    double rightEnd() const;

private:
    struct Thing {
        QString name;
        Shape shape;
    };
    QSizeF m_page;
    QList<Thing> m_things;
};

enum class Side { Above, Left, Right, Below };

/** A control's name, long and short, and where it would like to stand. */
struct Caption {
    QString object;
    QStringList forms;
    Side side = Side::Above;
    double shift = 0;
};

/** The box that a caption of this width takes beside a control; captions are 8 px high. */
QRectF captionBox(const Widget& w, const QList<Shape>& shapes, Side side, double width);

/** Prints a caption where it touches nothing, or complains. */
void printCaption(Canvas& c, const Caption& caption, const Widget& w, const QList<Shape>& shapes, Occupied& occupied);
