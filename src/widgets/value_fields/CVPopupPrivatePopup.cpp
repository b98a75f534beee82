#include "widgets/value_fields/CVPopupPrivatePopup.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <memory>
#include <utility>

#include <QBuffer>
#include <QMouseEvent>

#include "utilities/film_strip.h"
#include "widgets/foundation/pointer_kind.h"
#include "widgets/value_fields/CVPopup.h"

using namespace std::chrono_literals;

namespace {

constexpr auto firstRepeat = 300ms;
constexpr auto nextRepeats = 100ms;
constexpr auto litTime = 100ms;

} // namespace

CVPopupPrivatePopup::CVPopupPrivatePopup(CVPopup& owner) : DoubleBuffered(&owner, Qt::Popup), m_owner(owner)
{
    setFocusPolicy(owner.focusPolicy());
    setMouseTracking(true);
    connect(&m_repeatTimer, &QTimer::timeout, this, &CVPopupPrivatePopup::repeatScrolling);
    m_litTimer.setSingleShot(true);
    m_litTimer.setInterval(litTime);
    connect(&m_litTimer, &QTimer::timeout, this, [this] {
        m_litArrow = m_repeatTimer.isActive() ? m_hovered.part : None;
        redraw();
    });
}

void CVPopupPrivatePopup::setup(const QStringList& entries, int currentIndex, bool ignoreDrag, bool focusCurrent)
{
    setFont(m_owner.font());
    setWindowOpacity(m_owner.popupOpacity());
    setEntries(entries);
    m_current = std::clamp(currentIndex, 0, std::max(0, static_cast<int>(m_items.size()) - 1));
    m_currentIsOdd = false;
    m_direction = Nearest;
    placeColumns();
    m_firstCategory = 0;
    showCurrentCategory();

    m_ignoreDrag = ignoreDrag;
    m_hovered = focusCurrent ? Spot{Item, m_currentRow} : Spot{};
    m_pressed = {};
    m_litArrow = None;
    setGeometry(m_owner.popupGeometry().translated(m_owner.mapToGlobal(QPoint(0, 0))));
    redraw();
}

void CVPopupPrivatePopup::setEntries(const QStringList& entries)
{
    m_items.clear();
    m_categories.clear();
    m_categoryOfItem.clear();
    if (m_owner.categorySplit().isEmpty()) {
        m_items = entries;
        return;
    }
    for (const QString& entry : entries) {
        QString category;
        QString item;
        m_owner.splitCategory(entry, category, item);
        if (m_categories.isEmpty() || m_categories.last() != category)
            m_categories.append(category);
        m_items.append(item);
        m_categoryOfItem.append(static_cast<int>(m_categories.size()) - 1);
    }
}

void CVPopupPrivatePopup::placeColumns()
{
    m_rows = std::max(1, m_owner.popupItems());
    m_currentRow = (m_rows - 1) / 2;
    m_categoryRows = std::min(m_rows, static_cast<int>(m_categories.size()));

    const QRect field = m_owner.selectRect().translated(-m_owner.popupGeometry().topLeft());
    const auto height = [&](int rows) { return rows * pitch() - m_owner.popupItemVSpacer(); };
    m_itemColumn = {field.x(), field.y() - m_currentRow * pitch(), field.width(), height(m_rows)};
    m_categoryColumn = {m_itemColumn.x() - m_owner.categoryWidth() - m_owner.categoryHSpacer(),
                        m_itemColumn.y() + (m_rows - m_categoryRows) / 2 * pitch(), m_owner.categoryWidth(),
                        height(m_categoryRows)};
}

int CVPopupPrivatePopup::pitch() const
{
    return std::max(1, m_owner.selectRect().height() + m_owner.popupItemVSpacer());
}

QRect CVPopupPrivatePopup::rowRect(const QRect& column, int row) const
{
    return {column.x(), column.y() + row * pitch(), column.width(), m_owner.selectRect().height()};
}

int CVPopupPrivatePopup::rowAt(const QRect& column, const QPoint& position) const
{
    const int row = (position.y() - column.y()) / pitch();
    return column.contains(position) && rowRect(column, row).contains(position) ? row : -1;
}

int CVPopupPrivatePopup::itemInRow(int row) const
{
    const int count = static_cast<int>(m_items.size());
    const int item = m_current + row - m_currentRow;
    if (item >= 0 && item < count)
        return item;
    return m_owner.loop() && count > 0 ? (item % count + count) % count : -1;
}

void CVPopupPrivatePopup::setCurrentIndex(int index)
{
    const int count = static_cast<int>(m_items.size());
    if (index == m_current || index < 0 || index >= count)
        return;
    const int distance = std::abs(index - m_current);
    const bool goesRound = m_direction == Nearest ? m_owner.loop() && count - distance < distance
                                                  : (m_direction == Upward) != (index > m_current);
    const int moved = goesRound ? count - distance : distance;
    if (moved % 2 != 0)
        m_currentIsOdd = !m_currentIsOdd;
    m_current = index;
    showCurrentCategory();
    redraw();
}

// If a way to scroll was set, a step of the user sets it anew. Otherwise, the list keeps scrolling the nearest way.
void CVPopupPrivatePopup::noteStep(bool upward)
{
    if (m_direction != Nearest)
        m_direction = upward ? Upward : Downward;
}

void CVPopupPrivatePopup::showCurrentCategory()
{
    const int category = categoryOf(m_current);
    if (category >= 0)
        m_firstCategory = std::clamp(m_firstCategory, category - m_categoryRows + 1, category);
}

CVPopupPrivatePopup::Spot CVPopupPrivatePopup::spotAt(const QPoint& position) const
{
    if (const int row = rowAt(m_itemColumn, position); row >= 0)
        return itemInRow(row) >= 0 ? Spot{Item, row} : Spot{};
    if (const int row = rowAt(m_categoryColumn, position); row >= 0)
        return {Category, row};
    for (const Part arrow : {ItemsUp, ItemsDown, CategoriesUp, CategoriesDown})
        if (canScroll(arrow) && arrowRect(arrow).contains(position))
            return {arrow, 0};
    return {};
}

CVPopupPrivatePopup::Spot CVPopupPrivatePopup::spotUnder(const QMouseEvent& event) const
{
    const Spot spot = spotAt(event.position().toPoint());
    const bool isArrow = spot.part > Category;
    return isArrow && isTouchOrPen(event) && !(event.buttons() & Qt::LeftButton) ? Spot{} : spot;
}

QPixmap CVPopupPrivatePopup::arrowImage(Part arrow) const
{
    switch (arrow) {
    case ItemsUp:
        return m_owner.itemUpImage();
    case ItemsDown:
        return m_owner.itemDownImage();
    case CategoriesUp:
        return m_owner.categoryUpImage();
    default:
        return m_owner.categoryDownImage();
    }
}

QRect CVPopupPrivatePopup::arrowRect(Part arrow) const
{
    const bool ofItems = arrow == ItemsUp || arrow == ItemsDown;
    const bool needed =
        ofItems ? m_items.size() > (m_owner.loop() ? m_rows : m_currentRow + 1) : m_categories.size() > m_categoryRows;
    if (!needed)
        return {};
    const QRect& column = ofItems ? m_itemColumn : m_categoryColumn;
    const QPixmap image = arrowImage(arrow);
    const int height = image.isNull() ? m_owner.selectRect().height() : FilmStrip(image, 1, 2).frameSize().height();
    const bool up = arrow == ItemsUp || arrow == CategoriesUp;
    return {column.x(), up ? column.y() - height : column.bottom() + 1, column.width(), height};
}

bool CVPopupPrivatePopup::canScroll(Part arrow, bool mayLoop) const
{
    const bool loops = mayLoop && m_owner.loop() && !m_items.isEmpty();
    switch (arrow) {
    case ItemsUp:
        return loops || m_current > 0;
    case ItemsDown:
        return loops || m_current < m_items.size() - 1;
    case CategoriesUp:
        return m_firstCategory > 0;
    case CategoriesDown:
        return m_firstCategory + m_categoryRows < m_categories.size();
    default:
        return false;
    }
}

void CVPopupPrivatePopup::scroll(Part arrow)
{
    const int count = static_cast<int>(m_items.size());
    if (arrow == ItemsUp || arrow == ItemsDown)
        noteStep(arrow == ItemsDown);
    if (arrow == ItemsUp)
        m_owner.popupSelected((m_current + count - 1) % count);
    else if (arrow == ItemsDown)
        m_owner.popupSelected((m_current + 1) % count);
    else
        m_firstCategory += arrow == CategoriesUp ? -1 : 1;
    redraw();
}

void CVPopupPrivatePopup::hover(const Spot& spot)
{
    if (spot == m_hovered)
        return;
    m_hovered = spot;
    m_litArrow = spot.part == Item || spot.part == Category ? None : spot.part;
    m_repeatTimer.stop();
    m_firstRepeat = true;
    if (m_litArrow != None)
        m_repeatTimer.start(firstRepeat);
    redraw();
}

void CVPopupPrivatePopup::repeatScrolling()
{
    const bool first = std::exchange(m_firstRepeat, false);
    m_repeatTimer.setInterval(nextRepeats);
    // A list that loops goes past its end only at the first step after the pointer has come to the arrow.
    if (!canScroll(m_hovered.part, first)) {
        m_repeatTimer.stop();
        m_litArrow = None;
        redraw();
    } else if (first && isBound(m_owner) && isUndoEnable()) {
        scrollAsUndoStep(m_hovered.part);
    } else {
        scroll(m_hovered.part);
    }
}

// Makes the undo step here, since the program only makes them for keys, the wheel and buttons.
void CVPopupPrivatePopup::scrollAsUndoStep(Part arrow)
{
    auto before = std::make_unique<QBuffer>();
    before->open(QIODevice::WriteOnly);
    QDataStream stream(before.get());
    m_owner.copyParameters(stream, 0);
    before->close();
    const int value = m_owner.value();
    scroll(arrow);
    if (m_owner.value() != value)
        m_owner.memApi->MAPI_pushUndoObject(before.release());
}

void CVPopupPrivatePopup::process(const Q_UINT8* data, int operation, Q_UINT32 extra)
{
    if (operation == ProxyOperation::Copy)
        m_owner.process(data, operation, extra);
}

bool CVPopupPrivatePopup::isUndoEnable() const
{
    return m_owner.isUndoEnable();
}

int CVPopupPrivatePopup::numDefaultKind() const
{
    return m_owner.numDefaultKind();
}

void CVPopupPrivatePopup::mousePressEvent(QMouseEvent* event)
{
    m_ignoreDrag = false;
    const bool isTap = event->button() == Qt::LeftButton && isTouchOrPen(*event);
    if (isTap)
        clearHover(); // Qt sends the finger's way to this place as mouse movements.
    hover(spotUnder(*event));
    if (event->button() == Qt::LeftButton) {
        m_pressed = m_hovered;
        redraw();
    }
    DoubleBuffered::mousePressEvent(event); // A press outside closes the list.
    if (isTap && m_litArrow != None) {
        m_firstRepeat = false;
        scroll(m_litArrow);
    }
}

void CVPopupPrivatePopup::mouseMoveEvent(QMouseEvent* event)
{
    m_ignoreDrag = m_ignoreDrag && event->buttons().testFlag(Qt::LeftButton);
    if (!m_ignoreDrag)
        hover(spotUnder(*event));
}

void CVPopupPrivatePopup::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton || std::exchange(m_ignoreDrag, false))
        return;
    hover(spotUnder(*event));
    const Spot pressed = std::exchange(m_pressed, {});
    redraw();
    if (pressed != m_hovered)
        return;
    if (pressed.part == Item) {
        const int item = itemInRow(pressed.row);
        m_owner.popupClose();
        m_owner.popupSelected(item);
    } else if (pressed.part == Category) {
        m_owner.popupSelected(static_cast<int>(m_categoryOfItem.indexOf(m_firstCategory + pressed.row)));
    }
}

void CVPopupPrivatePopup::wheelEvent(QWheelEvent* event)
{
    event->accept();
    const QPoint position = event->position().toPoint();
    if (!rect().contains(position))
        return;
    const int notches = m_wheelNotches.take(*event);
    const bool up = (notches > 0) == m_owner.upMeansPrevious();
    const bool ofCategories = m_categoryColumn.width() > 0 && position.x() <= m_categoryColumn.right();
    const Part arrow = ofCategories ? (up ? CategoriesUp : CategoriesDown) : (up ? ItemsUp : ItemsDown);
    for (int i = 0; i < std::abs(notches) && canScroll(arrow); ++i) {
        scroll(arrow);
        m_litArrow = arrow;
        m_litTimer.start();
    }
}

void CVPopupPrivatePopup::keyPressEvent(QKeyEvent* event)
{
    m_owner.keyPressEvent(event);
}

void CVPopupPrivatePopup::keyReleaseEvent(QKeyEvent* event)
{
    m_owner.keyReleaseEvent(event);
}

void CVPopupPrivatePopup::enterEvent(QEnterEvent*)
{
    m_owner.showInformation();
}

void CVPopupPrivatePopup::leaveEvent(QEvent*)
{
    clearHover();
    m_owner.hideInformation();
}

void CVPopupPrivatePopup::hideEvent(QHideEvent*)
{
    m_repeatTimer.stop();
    m_litTimer.stop();
    m_owner.placeSpin(false);
}
