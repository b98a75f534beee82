#include "backgrounds/places.h"

#include "backgrounds/grounds.h"
#include "controls/knob.h"
#include "controls/sliders.h"

#include <cmath>

namespace {

bool isGraph(const Widget& w)
{
    static const QStringList graphs = {"CFollow",     "CVelocitySense", "CDepth",    "CEnvelopeEdit",
                                       "CFilterEdit", "CScaleGraph",    "CCommonLFO"};
    return graphs.contains(w.type);
}

// Returns the area that the graph draws into. The control itself may be taller.
QRectF plot(const Widget& w)
{
    return QRectF(w.rect.topLeft(), w.rects.value("graphRect", w.rect).size());
}

bool isEqualiser(const Widget& w)
{
    return w.type == "C2BandEqCurve" || w.type == "C3BandEqCurve" || w.type == "CMasterEqCurve";
}

// Whether the text needs a window. Only dark text and text in soft ink stand on the bare panel.
bool standsInWindow(const Widget& w)
{
    const QColor color = w.colors.value("foregroundColor");
    return !color.isValid() || (color.lightness() > 60 && color != colour::inkSoft);
}

// Returns the part of the cell that the button's picture fills: a lamp in the middle, or a switch, which may leave a
// margin.
QRectF drawnPart(const Strip& image, const QRectF& cell)
{
    if (image.drawing == "lamp switch")
        return QRectF(cell.center() - QPointF(4.5, 4.5), QSizeF(9, 9));
    const double margin = image.drawing == "switch" ? image.words.value(0).toDouble() : 0;
    return cell.adjusted(0, margin, 0, -margin);
}

} // namespace

QList<QRectF> buttonRects(const Widget& w, const QList<Strip>& strips)
{
    const Strip* image = findStrip(strips, w.text.value("buttonImage"));
    if (!image)
        return {};
    const QSizeF size = image->cell;
    const bool vertical = w.text.value("vertical", "true") == "true";
    const double interval = w.text["buttonInterval"].toDouble();
    const QPointF step = vertical ? QPointF(0, size.height() + interval) : QPointF(interval, 0);
    QList<QRectF> rects;
    for (int i = 0; i < w.text["buttonCount"].toInt(); ++i)
        rects << QRectF(w.rect.topLeft() + w.rects["startButtonPoint"].topLeft() + i * step, size);
    return rects;
}

QPointF picturePlace(const Widget& w, const QSizeF& picture)
{
    const QRectF area = w.part("radioDrawWidgetRect");
    QPointF place = area.topLeft() + w.rects["widgetPicDrawPoint"].topLeft();
    const QString alignment = w.type == "CRadioButton" ? w.text.value("alignment") : QString();
    if (alignment.contains("AlignRight"))
        place.rx() += area.width() - picture.width();
    if (alignment.contains("AlignVCenter"))
        place.ry() += std::floor((area.height() - picture.height()) / 2);
    return place;
}

double gap(const Shape& a, const Shape& b)
{
    if (a.round && !b.round)
        return gap(b, a);
    if (b.round && !a.round) {
        const QPointF m = b.rect.center();
        const double x = std::max({a.rect.left() - m.x(), 0.0, m.x() - a.rect.right()});
        const double y = std::max({a.rect.top() - m.y(), 0.0, m.y() - a.rect.bottom()});
        return std::hypot(x, y) - b.rect.width() / 2;
    }
    const double x = std::max(a.rect.left(), b.rect.left()) - std::min(a.rect.right(), b.rect.right());
    const double y = std::max(a.rect.top(), b.rect.top()) - std::min(a.rect.bottom(), b.rect.bottom());
    return std::max(x, y);
}

// Returns the window of a value. A control's own window may leave room at both sides. Every window keeps clear of the
// value's knob.
QRectF Places::field(const Widget& w) const
{
    QRectF field = w.rect;
    if (const Strip* own = findStrip(m_strips, w.text.value("backgroundPixmap")); own && own->words.size() == 2)
        field.adjust(own->words[0].toDouble(), 0, -own->words[1].toDouble(), 0);
    for (const Widget& knob : m_form.widgets())
        if (knob.type == "CPopupDial" && knob.address() == w.address() && knob.parent == w.parent)
            while (gap({field}, {control::knobCircle(knob.rect), true}) < 1.5 && field.left() < w.rect.left() + 3)
                field.setLeft(field.left() + 0.5);
    return field;
}

// In a label without a window of its own, the text begins at the very edge, so the window begins before the label.
QRectF Places::labelWindow(const Widget& w) const
{
    if (w.has("bgPixmap"))
        return w.rect;
    const QString alignment = w.text.value("alignment");
    if (!w.colors.contains("foregroundColor"))
        return QRectF(QPointF(std::max(m_left, w.rect.left()), w.rect.top()), w.rect.bottomRight() - QPointF(2, 0));
    if (alignment.contains("Top"))
        return w.rect.adjusted(-3, -3, 3, 3);
    return alignment.contains("Left") ? w.rect.adjusted(-6, 0, 0, 0) : w.rect;
}

QList<Shape> Places::shapes(const Widget& w) const
{
    if (w.type == "CPopupDial")
        return {{control::knobCircle(w.rect), true}};
    if (w.type == "CVPopup")
        return {{w.part("selectRect").adjusted(2, 0, 0, 0)}, {w.part("spinRect").adjusted(2, 3, -2, -3)}};
    if (w.type == "CFader" && w.has("stripPixmap"))
        return {{w.part("entireSliderSize").adjusted(1, 1, -1, 0)}};
    if (w.type == "CFader")
        return {{control::track(w.part("slideRange"))}};
    if (w.type == "CTwinSlider")
        return {{control::track(w.part("moveDomain").adjusted(-2, 0, 2, 0))}};
    if (w.type == "CPluralButtons") {
        QList<Shape> shapes;
        for (const QRectF& r : buttonRects(w, m_strips))
            shapes << Shape{drawnPart(*findStrip(m_strips, w.text["buttonImage"]), r)};
        return shapes;
    }
    if (isEqualiser(w))
        return {{w.part("graphArea").adjusted(-3, -3, 3, 3)}};
    if (isGraph(w))
        return {{plot(w).adjusted(-1, -1, 1, 1)}};
    if (w.type == "CTextSlider")
        return {{field(w)}};
    if (w.type == "CLabelDisplay")
        return {{labelWindow(w)}};
    if (const Strip* image = findStrip(m_strips, w.text.value("combinedImage")))
        return {{drawnPart(*image, QRectF(picturePlace(w, image->cell), image->cell))}};
    static const QStringList whole = {"CNameEditor", "COnOffButton",  "CRadioButton",   "CPixmapSlider",
                                      "CKeyboard",   "CDrumKeyboard", "CPluralSliders", "CSpinButton"};
    if (whole.contains(w.type))
        return {{w.rect}};
    return {};
}

void Places::draw(Canvas& c, const Widget& w) const
{
    const QRectF r = w.rect;
    if (w.type == "CPopupDial") {
        control::knobSeat(c, r);
    } else if (w.type == "CVPopup") {
        w.colors.contains("backgroundColor") ? c.seat(shapes(w).first().rect) : c.window(shapes(w).first().rect);
    } else if (w.type == "CTextSlider") {
        w.has("backgroundPixmap") ? c.seat(field(w)) : c.window(field(w));
    } else if (w.type == "CLabelDisplay") {
        if (w.has("bgPixmap"))
            c.seat(r);
        else if (standsInWindow(w))
            c.window(labelWindow(w));
    } else if (w.type == "CFader") {
        const bool bringsTrack = w.has("stripPixmap") || w.has("pixmap");
        bringsTrack ? c.seat(shapes(w).first().rect) : c.window(shapes(w).first().rect);
    } else if (w.type == "CTwinSlider" || w.type == "CNameEditor") {
        c.window(shapes(w).first().rect);
    } else if (w.type == "CPixmapSlider" || w.type == "CPluralSliders") {
        c.seat(r);
    } else if (const Strip* image = findStrip(m_strips, w.text.value("combinedImage"));
               image && image->drawing == "switch") {
        c.seat(shapes(w).first().rect, 2.5);
    } else if (w.text.value("buttonImage").contains("cukv_nsw_1_")) {
        for (const QRectF& button : buttonRects(w, m_strips))
            c.seat(button, 2.5);
    } else if (w.type == "CKeyboard" || w.type == "CDrumKeyboard") {
        ground::piano(c, r.topLeft());
    } else if (isEqualiser(w)) {
        ground::equaliser(c, w.part("graphArea"), r.left(), w.type == "CMasterEqCurve");
    } else if (isGraph(w)) {
        w.has("backgroundPixmap") ? c.seat(r) : ground::graph(c, plot(w), w.type);
    }
}
