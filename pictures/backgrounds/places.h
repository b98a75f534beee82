#pragma once

#include "canvas.h"
#include "form.h"
#include "strips/strip_table.h"

// The area that a control covers on a page. That of a knob is round.
struct Shape {
    QRectF rect;
    bool round = false;
};

// Where the controls of a form sit on the background.
class Places {
public:
    // "left" is where the page's columns begin. The dark field behind a label begins there or further right. Only that
    // of a label with a text colour of its own may begin anywhere.
    Places(const Form& form, const QList<Strip>& strips, double left) : m_form(form), m_strips(strips), m_left(left) {}

    QList<Shape> shapes(const Widget& w) const;

    // Draws what the page shows behind the control, such as the dark field for its value. If the control draws that
    // itself, the page only has an outline.
    void draw(Canvas& c, const Widget& w) const;

private:
    QRectF field(const Widget& w) const;
    QRectF labelWindow(const Widget& w) const;

    const Form& m_form;
    QList<Strip> m_strips;
    double m_left;
};

// Returns the places of a row of buttons: one below the other with a gap, or side by side at a fixed distance.
QList<QRectF> buttonRects(const Widget& w, const QList<Strip>& strips);

// Returns the place where a button shows a picture of this size. Some radio buttons have it at their right end.
QPointF picturePlace(const Widget& w, const QSizeF& picture);

// Returns the distance of two shapes. It is negative if they overlap.
double gap(const Shape& a, const Shape& b);
