#include <QPainter>

#include "utilities/film_strip.h"
#include "widgets/value_fields/CVPopup.h"
#include "widgets/value_fields/CVPopupPrivatePopup.h"

namespace {

void fill(QPainter& painter, const QRect& rect, const QColor& color)
{
    if (color.isValid())
        painter.fillRect(rect, color);
}

void setPen(QPainter& painter, const QColor& color)
{
    if (color.isValid())
        painter.setPen(color);
}

} // namespace

void CVPopupPrivatePopup::repaintScreenPrimitive(QPainter& painter)
{
    const QPixmap background = m_owner.popupBackgroundPixmap();
    if (background.isNull())
        fill(painter, rect(), m_owner.popupBackgroundColor());
    else
        painter.drawTiledPixmap(rect(), background);
    drawCategories(painter);
    drawItems(painter);
    drawArrows(painter);
}

CVPopupPrivatePopup::Colors CVPopupPrivatePopup::rowColors(const Spot& spot, bool isCurrent, bool isOdd) const
{
    const bool pressing = m_pressed == m_hovered && m_pressed.part == spot.part;
    if (spot == m_hovered)
        return {pressing && m_owner.selectBackgroundColor().isValid() ? m_owner.selectBackgroundColor()
                                                                      : m_owner.focusBackgroundColor(),
                m_owner.focusForegroundColor()};
    if (isCurrent && !pressing)
        return {m_owner.selectBackgroundColor(), m_owner.selectForegroundColor()};
    return {isOdd ? m_owner.oddLineColor() : m_owner.evenLineColor(), m_owner.popupForegroundColor()};
}

void CVPopupPrivatePopup::drawCategories(QPainter& painter) const
{
    if (m_categoryColumn.width() <= 0)
        return;
    for (int row = 0; row < m_categoryRows; ++row) {
        const int category = m_firstCategory + row;
        const Colors colors = rowColors({Category, row}, category == categoryOf(m_current), category % 2 != 0);
        const QRect rect = rowRect(m_categoryColumn, row);
        fill(painter, rect, colors.background);
        setPen(painter, colors.text);
        m_owner.drawEntry(painter, rect, m_owner.categoryTextOffset(), m_owner.categoryAlignment(),
                          m_categories[category]);
    }
}

void CVPopupPrivatePopup::drawItems(QPainter& painter) const
{
    for (int row = 0; row < m_rows; ++row) {
        const int item = itemInRow(row);
        if (item < 0)
            continue;
        const bool isOdd = m_currentIsOdd != ((row - m_currentRow) % 2 != 0);
        const Colors colors = rowColors({Item, row}, row == m_currentRow, isOdd);
        const QRect rect = rowRect(m_itemColumn, row);
        fill(painter, rect, colors.background);
        setPen(painter, colors.text);

        const int category = categoryOf(item);
        const int itemAbove = row > 0 ? itemInRow(row - 1) : -1;
        if (itemAbove >= 0 && category != categoryOf(itemAbove))
            fill(painter, {rect.x(), rect.y() - m_owner.popupItemVSpacer() / 2 - 1, rect.width(), 1},
                 m_owner.partitionColor());
        if (category >= 0 && category == categoryOf(m_current)) {
            fill(painter, rect, m_owner.categorizeBackgroundColor());
            fill(painter, {rect.x(), rect.y(), m_owner.categorizeWidth(), rect.height()}, m_owner.categorizeColor());
            setPen(painter, m_owner.categorizeForegroundColor().isValid() ? m_owner.categorizeForegroundColor()
                                                                          : m_owner.selectForegroundColor());
        }
        m_owner.drawEntry(painter, rect, m_owner.textOffset(), m_owner.itemAlignment(), m_items[item]);
    }
}

void CVPopupPrivatePopup::drawArrows(QPainter& painter) const
{
    for (const Part arrow : {ItemsUp, ItemsDown, CategoriesUp, CategoriesDown}) {
        const QRect rect = arrowRect(arrow);
        if (rect.isValid() && canScroll(arrow))
            FilmStrip(arrowImage(arrow), 1, 2).draw(painter, rect.topLeft(), 0, arrow == m_litArrow ? 1 : 0);
    }
}
