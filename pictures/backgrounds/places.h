#pragma once

#include "canvas.h"
#include "form.h"
#include "strips/strip_table.h"

// What a control covers of a page; a knob is round.
struct Shape {
    QRectF rect;
    bool round = false;
};

// Where the controls of a form sit on the background.
class Places {
public:
    // Nothing begins further left than the page's columns.
    Places(const Form& form, const QList<Strip>& strips, double left) : m_form(form), m_strips(strips), m_left(left) {}

    QList<Shape> shapes(const Widget& w) const;

    // The windows that stay on the page and the outlines of controls that bring their own look.
    void draw(Canvas& c, const Widget& w) const;

private:
    QRectF field(const Widget& w) const;
    QRectF labelWindow(const Widget& w) const;

    const Form& m_form;
    QList<Strip> m_strips;
    double m_left;
};

// The buttons of a row: one below the other with a gap, or side by side at a fixed distance.
QList<QRectF> buttonRects(const Widget& w, const QList<Strip>& strips);

// Where a button shows a picture of this size; some radio buttons have it at their right end.
QPointF picturePlace(const Widget& w, const QSizeF& picture);

// How far two things are apart; negative when they overlap.
double gap(const Shape& a, const Shape& b);
