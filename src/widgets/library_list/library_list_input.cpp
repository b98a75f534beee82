/*
 * Turns mouse, touch, wheel, key and drag events into actions on rows. A position goes through
 * rowAt() to a LibraryRow, which names a folder and item instead of a line, so a press can still
 * be matched at the release if rows have moved. A mouse acts at the press, while a finger waits
 * until m_finger tells a tap from a double tap, a scroll or a drag. With a dragStartHandler, the
 * selection by click waits for the release, because the press may become a drag.
 */
#include <algorithm>
#include <cstdlib>
#include <utility>

#include <QApplication>
#include <QDropEvent>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPointer>
#include <QWheelEvent>

#include "utilities/keyboard.h"
#include "widgets/foundation/pointer_kind.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/library_list_layout.h"

using namespace LibraryListLayout;

int CLibraryList::rowAt(const QPoint& position) const
{
    // The test against firstRow is needed because division rounds toward zero: y = 20 would give
    // -7 / 13 = 0, the first line.
    if (position.x() < margin || position.x() >= width() - margin || position.y() < firstRow)
        return -1;
    const int line = (position.y() - firstRow) / rowHeight;
    // With a scroll offset of 5, y = 53 is line (53 - 27) / 13 = 2 and so row 7.
    const int row = m_scrollOffset + line;
    return line < visibleRows() && row < rowCount() ? row : -1;
}

// The reverse of rowAt(). A row that is -1 or scrolled out of view gives a null rectangle, which
// callers can pass on or test.
QRect CLibraryList::rowRect(int row) const
{
    const int line = row - m_scrollOffset;
    if (row < 0 || row >= rowCount() || line < 0 || line >= visibleRows())
        return {};
    return {margin, firstRow + line * rowHeight, width() - 2 * margin, rowHeight};
}

int CLibraryList::itemAt(const QPoint& position) const
{
    return m_entries.row(rowAt(position)).item;
}

// Returns the number of the folder's first item, not the folder's index. That item may itself be
// hidden by the search.
int CLibraryList::folderAt(const QPoint& position) const
{
    const LibraryRow row = m_entries.row(rowAt(position));
    return row.isFolder() ? m_entries.folders()[row.folder].items.first() : -1;
}

QVariant CLibraryList::inputMethodQuery(Qt::InputMethodQuery query) const
{
    if (query != Qt::ImCursorRectangle)
        return QWidget::inputMethodQuery(query);
    // The rectangle is cut to the name column, so an input method places its window by the name
    // and not by the whole row.
    return rowRect(currentRow()) & QRect(itemName, 0, nameEnd - itemName, height());
}

QRect CLibraryList::itemTextRect(int item) const
{
    // An item that is unknown, hidden, in a closed folder or scrolled away ends as a null row
    // here.
    const QRect row = rowRect(m_entries.numberOf(m_entries.rowWith(item)));
    return row.isNull() ? QRect() : QRect(itemName, row.y() + 2, nameEnd - itemName, boxHeight);
}

bool CLibraryList::isOnFolderIcon(const LibraryRow& row, int x) const
{
    return row.isFolder() && x >= folderIcon && x < folderIcon + m_folderIcons.frameSize().width();
}

bool CLibraryList::isOnCheckBox(const LibraryRow& row, int x) const
{
    return row.isItem() && m_entries.items()[row.item].checkable && x >= checkBox
           && x < checkBox + m_checkBoxes.frameSize().width();
}

// The keys that were held at the time of the event. Those of this moment can differ, since events wait while the device
// loads a voice.
CLibraryList::Modifiers CLibraryList::modifiersOf(const QInputEvent& event)
{
    return {event.modifiers().testFlag(Qt::ShiftModifier), event.modifiers().testFlag(Qt::ControlModifier)};
}

void CLibraryList::mousePressEvent(QMouseEvent* event)
{
    const bool isDouble = takeClick(*event);
    // A mouse double click is finished at the press. A double tap is decided at the release, since
    // the finger may still begin to scroll.
    if (isDouble && !isTouch(*event))
        return doubleClick(*event);
    m_canDrag = false;
    if (event->button() != Qt::LeftButton)
        return;
    m_pressed = m_entries.row(rowAt(event->pos()));
    m_pressedWith = modifiersOf(*event);
    m_pressedAt = event->pos();
    m_isSecondClick = false;
    m_finger = !isTouch(*event) ? Finger::Up : isDouble ? Finger::TapsTwice : Finger::Taps;
    // For a finger, mouseReleaseEvent() calls press() later, with the position and modifiers
    // stored here.
    if (m_finger == Finger::Up)
        press();
}

void CLibraryList::press()
{
    const LibraryRow row = m_pressed;
    // Compares with the current row and selection from before this click, so it must come ahead of
    // moveToRow().
    m_isSecondClick = row.isItem() && row == m_current && m_selected == QSet{row.item} && !m_pressedWith.shift
                      && !m_pressedWith.control;
    const int number = m_entries.numberOf(row);
    if (number < 0)
        return;
    if (isOnCheckBox(row, m_pressedAt.x())) {
        // With no pressed row left, the release neither selects the row nor does anything else to
        // it.
        m_pressed = {};
        toggleCheck(row.item);
        return;
    }
    moveToRow(number, m_pressedWith);
    if (dragStartHandler) // The release commits the item, or it is dragged.
        m_canDrag = isForDrag(row);
    else
        selectRow(number, m_pressedWith, Commit::AtOnce);
}

// An item can be dragged if it belongs to the selection, a folder only while no item is selected.
// Both callers ask after moveToRow(), so the selection it leaves is what counts.
bool CLibraryList::isForDrag(const LibraryRow& row) const
{
    return row.isItem() ? m_selected.contains(row.item) : m_selected.isEmpty();
}

void CLibraryList::mouseMoveEvent(QMouseEvent* event)
{
    if (m_finger != Finger::Up)
        return followFinger(event->pos());
    const int distance = (event->pos() - m_pressedAt).manhattanLength();
    if (m_canDrag && event->buttons() & Qt::LeftButton && distance >= QApplication::startDragDistance())
        drag();
}

void CLibraryList::drag()
{
    // After the drag, the button's release still comes. It must do nothing.
    m_canDrag = false;
    m_pressed = {};
    m_isSecondClick = false;
    dragStartHandler();
}

// Looks at the pointer's place now, not at that of an event. With a start distance of 10, it may
// be up to 19 pixels away, counted across plus down.
bool CLibraryList::isPointerWherePressed() const
{
    const QPoint way = mapFromGlobal(QCursor::pos()) - m_pressedAt;
    return way.manhattanLength() < 2 * QApplication::startDragDistance();
}

// A finger scrolls the list. It drags items only if it leaves the list at a side, and not just on its way up or down.
void CLibraryList::followFinger(const QPoint& position)
{
    const QPoint way = position - m_pressedAt;
    // Once the finger scrolls, coming back near its start does not turn the touch into a tap
    // again.
    if (m_finger != Finger::Scrolls && way.manhattanLength() < QApplication::startDragDistance())
        return;
    m_finger = Finger::Scrolls;
    const LibraryRow row = m_pressed;
    const int number = m_entries.numberOf(row);
    if (number < 0)
        return;
    const bool isOutside = position.x() < 0 || position.x() >= width();
    // With a start distance of 10, a finger that moved 60 pixels down must be 30 to the side;
    // after 10 down, 20 are needed.
    const int leastWay = std::max(std::abs(way.y()) / 2, 2 * QApplication::startDragDistance());
    if (!dragStartHandler || !isOutside || std::abs(way.x()) < leastWay)
        return scrollTo(number - (position.y() - firstRow) / rowHeight);
    moveToRow(number, m_pressedWith);
    if (!isForDrag(row))
        return;
    // The list may be deleted while the drag runs, so m_finger is touched afterwards only if the
    // list still exists.
    const QPointer<CLibraryList> self(this);
    m_finger = Finger::Drags;
    drag();
    if (self)
        m_finger = Finger::Up;
}

void CLibraryList::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    const Finger finger = std::exchange(m_finger, Finger::Up);
    // A finger that stayed in place is a tap: its press happens now, and the rest runs as for a
    // mouse. After a scroll, a drag or a double tap, the cleared row keeps the release from
    // selecting.
    if (finger == Finger::Taps)
        press();
    else if (finger != Finger::Up)
        m_pressed = {};
    if (finger == Finger::TapsTwice)
        return doubleClick(*event);
    m_canDrag = false;
    m_clickedAt = event->pos();
    m_clickTimer.start(QApplication::doubleClickInterval());
    const LibraryRow pressed = std::exchange(m_pressed, {});
    const int number = m_entries.numberOf(pressed); // The row may have moved since the press.
    if (number < 0)
        return;
    // The release must be on the icon of the pressed folder. Toggling changes only the rows below
    // that folder, so its number still holds for selectRow().
    if (rowAt(event->pos()) == number && isOnFolderIcon(pressed, event->pos().x()))
        toggleFolder(pressed.folder);
    // Without a drag handler, press() has already selected the row.
    if (dragStartHandler)
        selectRow(number, m_pressedWith, Commit::AtOnce);
}

void CLibraryList::doubleClick(const QMouseEvent& event)
{
    m_isSecondClick = false;
    const int number = rowAt(event.pos());
    // The row must be current already, so two quick clicks on different rows do not count as a
    // double click.
    if (event.button() != Qt::LeftButton || number < 0 || number != currentRow())
        return;
    const LibraryRow row = m_current;
    // The check box and the folder icon already react to a single click, so a double click on them
    // does nothing more.
    if (row.isItem() && !isOnCheckBox(row, event.pos().x()))
        emit requestClose();
    else if (row.isFolder() && !isOnFolderIcon(row, event.pos().x()))
        toggleFolder(row.folder);
}

// Runs when a click can no longer become a double click. On the name of the only selected item, it asks to edit the
// name.
void CLibraryList::singleClickEvent()
{
    // Clicks from x = 35 to 156 count as being on the name.
    constexpr int left = itemName - 3;
    constexpr int right = nameEnd - 3;
    const int item = itemAt(m_clickedAt);
    // The list can change while the timer runs, so the clicked item must still be the current one.
    if (m_isSecondClick && NS_Utilities::modifierState() == 0 && item >= 0 && item == currentItem()
        && m_clickedAt.x() >= left && m_clickedAt.x() < right)
        emit nameSelected(item);
}

void CLibraryList::wheelEvent(QWheelEvent* event)
{
    setFocus(Qt::OtherFocusReason);
    // An event moves the list by one row however many notches it reports, and not at all while
    // they add up to 0.
    if (const int notches = m_wheel.take(*event); notches != 0)
        scrollTo(m_scrollOffset + (notches > 0 ? -1 : 1));
    event->accept();
}

void CLibraryList::moveByKey(int row, Modifiers modifiers)
{
    if (rowCount() == 0)
        return;
    // Callers may pass rows beyond either end: page down from row 95 of 100 asks for 105 and gets
    // 99.
    const int target = std::clamp(row, 0, rowCount() - 1);
    moveToRow(target, modifiers);
    selectRow(target, modifiers, Commit::WhenStopped);
}

void CLibraryList::keyPressEvent(QKeyEvent* event)
{
    constexpr int page = 10;
    const int row = currentRow();
    // Without a current row this is neither a folder nor an item, so Left, Right and Space do
    // nothing.
    const LibraryRow current = m_entries.row(row);
    const bool isOpen = current.isFolder() && m_entries.folders()[current.folder].isOpen;
    const Modifiers modifiers = modifiersOf(*event);
    switch (event->key()) {
    case Qt::Key_Up:
        moveByKey(row - 1, modifiers);
        break;
    case Qt::Key_Down:
        moveByKey(row + 1, modifiers);
        break;
    case Qt::Key_PageUp:
        moveByKey(row - page, modifiers);
        break;
    case Qt::Key_PageDown:
        moveByKey(row + page, modifiers);
        break;
    case Qt::Key_Home:
        moveByKey(0, modifiers);
        break;
    case Qt::Key_End:
        moveByKey(rowCount() - 1, modifiers);
        break;
    case Qt::Key_Left:
        if (current.isItem())
            moveByKey(m_entries.numberOf({current.folder, -1}), modifiers);
        else if (isOpen)
            decision();
        break;
    case Qt::Key_Right:
        if (current.isFolder() && !isOpen)
            decision();
        break;
    case Qt::Key_Space:
        if (current.isItem() && m_entries.items()[current.item].checkable)
            toggleCheck(current.item);
        break;
    default:
        // An ignored key goes on to the parent widget, which can use it for its own shortcuts.
        event->ignore();
    }
}

void CLibraryList::focusOutEvent(QFocusEvent* event)
{
    m_isSecondClick = false; // The name must not open for editing while the user types elsewhere.
    QWidget::focusOutEvent(event);
}

// Runs the timer while the pointer is above or below the rows but within their left and right
// edges. The headers count as above.
void CLibraryList::scrollForDrag(const QPoint& position)
{
    const bool isAbove = position.y() < firstRow;
    const bool isBelow = position.y() >= firstRow + visibleRows() * rowHeight;
    if (position.x() < margin || position.x() >= width() - margin || (!isAbove && !isBelow)) {
        m_dragScrollTimer.stop();
        return;
    }
    m_dragScrollStep = isAbove ? -1 : 1;
    // A restart at each move would put off the next tick for as long as the pointer keeps moving.
    if (!m_dragScrollTimer.isActive())
        m_dragScrollTimer.start();
}

void CLibraryList::setDropRow(const LibraryRow& row)
{
    m_dropRow = row;
    update();
}

// The action for data that is dropped on this row.
Qt::DropAction CLibraryList::askAbout(const LibraryRow& row, const DropHandler& ofFolder, const DropHandler& ofItem,
                                      const QMimeData& data) const
{
    const DropHandler& handler = row.isItem() ? ofItem : ofFolder;
    Qt::DropAction action = Qt::IgnoreAction;
    if (row == LibraryRow() || !handler || m_finger == Finger::Drags)
        return action; // A finger that drags voices out of the list can come back by mistake.
    // The handlers take an item number for a folder too, so its first item stands for it.
    const int item = row.isItem() ? row.item : m_entries.folders()[row.folder].items.first();
    // The action that the handler writes counts only if it also returns true.
    return handler(item, data, action) ? action : Qt::IgnoreAction;
}

void CLibraryList::dragEnterEvent(QDragEnterEvent* event)
{
    m_isDraggedOver = true;
    dragMoveEvent(event);
    event->accept(); // Without this, no move events come.
}

void CLibraryList::dragMoveEvent(QDragMoveEvent* event)
{
    const QPoint position = event->position().toPoint();
    scrollForDrag(position);
    const int number = rowAt(position);
    const LibraryRow row = m_entries.row(number);
    const Qt::DropAction action = askAbout(row, folderDragCheck, itemDragCheck, *event->mimeData());
    // Only a row that would take the data is marked.
    setDropRow(action != Qt::IgnoreAction ? row : LibraryRow());
    event->setDropAction(action);
    if (action != Qt::IgnoreAction)
        event->accept(rowRect(number));
    else
        event->ignore();
}

void CLibraryList::dragLeaveEvent(QDragLeaveEvent*)
{
    m_isDraggedOver = false;
    m_dragScrollTimer.stop();
    setDropRow({});
}

void CLibraryList::dropEvent(QDropEvent* event)
{
    // The drag state is reset before the handler runs, so no mark or scrolling is left over
    // whatever the handler does.
    m_isDraggedOver = false;
    m_dragScrollTimer.stop();
    setDropRow({});
    const LibraryRow row = m_entries.row(rowAt(event->position().toPoint()));
    const Qt::DropAction action = askAbout(row, folderDropHandler, itemDropHandler, *event->mimeData());
    event->setDropAction(action);
    event->setAccepted(action != Qt::IgnoreAction);
}
