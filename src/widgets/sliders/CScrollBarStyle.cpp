#include "widgets/sliders/CScrollBarStyle.h"

#include <algorithm>

#include <QPainter>
#include <QStyleOptionSlider>

#include "utilities/film_strip.h"

namespace {

// The option of a vertical scroll bar. Null for everything else, which the common style draws.
const QStyleOptionSlider* verticalBar(QStyle::ComplexControl control, const QStyleOptionComplex* option)
{
    const auto* bar = qstyleoption_cast<const QStyleOptionSlider*>(option);
    return control == QStyle::CC_ScrollBar && bar && bar->orientation == Qt::Vertical ? bar : nullptr;
}

FilmStrip arrowStrip(const QPixmap& image)
{
    return FilmStrip(image, 1, 2);
}

int heightOf(const QPixmap& image)
{
    return FilmStrip(image).frameSize().height();
}

QRect rows(const QRect& rect, int top, int height)
{
    return {rect.x(), top, rect.width(), std::max(height, 0)};
}

} // namespace

CScrollBarStyle::Layout CScrollBarStyle::layOut(const QStyleOptionSlider& bar) const
{
    const int range = bar.maximum - bar.minimum;
    if (range <= 0 || range + bar.pageStep <= 0)
        return {};

    Layout layout;
    layout.groove = bar.rect;
    if (!images.scrollUp.isNull() && !images.scrollDown.isNull()) {
        const int up = arrowStrip(images.scrollUp).frameSize().height();
        const int down = arrowStrip(images.scrollDown).frameSize().height();
        layout.upArrow = rows(bar.rect, bar.rect.top(), up);
        layout.downArrow = rows(bar.rect, bar.rect.bottom() + 1 - down, down);
        layout.groove = rows(bar.rect, bar.rect.top() + up, bar.rect.height() - up - down);
    }

    const int shortest = heightOf(images.handleUpper) + heightOf(images.handleCenter) + heightOf(images.handleLower);
    const auto shownPart = static_cast<int>(qint64{layout.groove.height()} * bar.pageStep / (range + bar.pageStep));
    const int length = std::min(std::max(shownPart, shortest), layout.groove.height());
    const int way = sliderPositionFromValue(bar.minimum, bar.maximum, bar.sliderPosition,
                                            layout.groove.height() - length, bar.upsideDown);
    layout.handle = rows(layout.groove, layout.groove.top() + way, length);
    layout.pageUp = rows(layout.groove, layout.groove.top(), way);
    layout.pageDown = rows(layout.groove, layout.groove.top() + way + length, layout.groove.height() - way - length);
    return layout;
}

QRect CScrollBarStyle::subControlRect(ComplexControl control, const QStyleOptionComplex* option, SubControl subControl,
                                      const QWidget* widget) const
{
    const QStyleOptionSlider* bar = verticalBar(control, option);
    if (!bar)
        return QCommonStyle::subControlRect(control, option, subControl, widget);
    const Layout layout = layOut(*bar);
    switch (subControl) {
    case SC_ScrollBarSubLine:
        return layout.upArrow;
    case SC_ScrollBarAddLine:
        return layout.downArrow;
    case SC_ScrollBarSubPage:
        return layout.pageUp;
    case SC_ScrollBarAddPage:
        return layout.pageDown;
    case SC_ScrollBarGroove:
        return layout.groove;
    case SC_ScrollBarSlider:
        return layout.handle;
    default:
        return {};
    }
}

QStyle::SubControl CScrollBarStyle::hitTestComplexControl(ComplexControl control, const QStyleOptionComplex* option,
                                                          const QPoint& position, const QWidget* widget) const
{
    if (!verticalBar(control, option))
        return QCommonStyle::hitTestComplexControl(control, option, position, widget);
    for (const SubControl part : {SC_ScrollBarSubLine, SC_ScrollBarAddLine, SC_ScrollBarSubPage, SC_ScrollBarAddPage})
        if (subControlRect(control, option, part, widget).contains(position))
            return part;
    return SC_ScrollBarSlider;
}

int CScrollBarStyle::styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                               QStyleHintReturn* returnData) const
{
    if (hint == SH_Slider_StopMouseOverSlider)
        return true;
    return QCommonStyle::styleHint(hint, option, widget, returnData);
}

void CScrollBarStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                                         const QWidget* widget) const
{
    const QStyleOptionSlider* bar = verticalBar(control, option);
    if (!bar) {
        QCommonStyle::drawComplexControl(control, option, painter, widget);
        return;
    }
    const auto drawArrow = [&](const QRect& rect, const QPixmap& image, SubControl arrow) {
        const bool pressed = bar->state & State_Sunken && bar->activeSubControls & arrow;
        painter->drawPixmap(rect, arrowStrip(image).frame(0, pressed ? 1 : 0));
    };
    const Layout layout = layOut(*bar);
    drawArrow(layout.upArrow, images.scrollUp, SC_ScrollBarSubLine);
    drawArrow(layout.downArrow, images.scrollDown, SC_ScrollBarAddLine);
    drawHandle(*painter, layout.handle);
}

void CScrollBarStyle::drawHandle(QPainter& painter, const QRect& handle) const
{
    const auto draw = [&](int top, int height, const QPixmap& image) {
        painter.drawPixmap(rows(handle, top, height), image);
    };
    const int top = handle.top() + heightOf(images.handleUpper);
    const int bottom = handle.bottom() + 1 - heightOf(images.handleLower);
    draw(handle.top(), heightOf(images.handleUpper), images.handleUpper);
    draw(bottom, heightOf(images.handleLower), images.handleLower);
    if (images.handleCenter.isNull()) {
        draw(top, bottom - top, images.handleGap);
        return;
    }
    const int center = heightOf(images.handleCenter);
    const int centerTop = top + (bottom - top - center) / 2;
    draw(top, centerTop - top, images.handleGap);
    draw(centerTop, center, images.handleCenter);
    draw(centerTop + center, bottom - centerTop - center, images.handleGap);
}
