/*
 * Fills, filters and scrolls a list of sounds in folders. The entries turn folders and items into
 * numbered rows, and this code keeps the scroll position and the current, selected and committed
 * marks in step with them. When the rows change, scrollTo() brings the position back into range
 * and tells listeners. Numbers don't survive a refill, so open folders are remembered by name, and
 * rows are found again through a mapping from old items to new ones.
 */
#include "widgets/library_list/CLibraryList.h"

#include <algorithm>
#include <chrono>

#include "utilities/picture.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/library_list/library_list_layout.h"

using namespace std::chrono_literals;

CLibraryList::CLibraryList(QWidget* parent, const QString& title, const LibraryListRules& rules)
    : QWidget(parent), m_title(title), m_rules(rules), m_separator(picture(":/img/common/cukv_lin_lib.png")),
      m_folderIcons(picture(":/img/common/cukv_frd.png"), 1, 4),
      m_checkBoxes(picture(":/img/common/cukv_nsw_lib_check.png"), 2, 2), m_entries(rules.sortColumn)
{
    setFocusPolicy(Qt::ClickFocus);
    connect(addButton(":/img/common/cukv_nsw_all_open.png", 5), &QPushButton::clicked, this, &CLibraryList::allOpen);
    connect(addButton(":/img/common/cukv_nsw_all_close.png", 17), &QPushButton::clicked, this, &CLibraryList::allClose);

    m_commitTimer.setSingleShot(true);
    connect(&m_commitTimer, &QTimer::timeout, this, &CLibraryList::flushPendingCommit);
    m_flashTimer.setSingleShot(true);
    m_flashTimer.setInterval(500ms);
    connect(&m_flashTimer, &QTimer::timeout, this, [this] { flash({}); });
    m_clickTimer.setSingleShot(true);
    connect(&m_clickTimer, &QTimer::timeout, this, &CLibraryList::singleClickEvent);
    m_dragScrollTimer.setInterval(100ms);
    connect(&m_dragScrollTimer, &QTimer::timeout, this, [this] { scrollTo(m_scrollOffset + m_dragScrollStep); });
}

COnOffButton* CLibraryList::addButton(const QString& pictureName, int y)
{
    auto* button = new COnOffButton(this);
    const QPixmap image = picture(pictureName);
    button->setCombinedImage(image);
    button->setnSubImages(2);
    button->setCheckable(false);
    // Focus meant for the button goes to the list, so the keys still reach the list after a click
    // here.
    button->setFocusProxy(this);
    button->setGeometry(QRect(QPoint(6, y), FilmStrip(image, 1, 2).frameSize()));
    return button;
}

void CLibraryList::addHeader(const QString& caption, int width, Qt::Alignment alignment)
{
    m_headers.append({caption, width, alignment});
}

void CLibraryList::saveOpenFolders()
{
    m_savedScrollOffset = m_scrollOffset;
    m_openFolderNames.clear();
    for (const LibraryFolder& folder : m_entries.folders())
        if (folder.isOpen)
            m_openFolderNames.insert(folder.name);
    m_entries.clear();
    m_scrollOffset = 0;
    forgetItems();
}

// Forgets everything that refers to an item.
void CLibraryList::forgetItems()
{
    release();
    // A waiting item is known by its number in the old list. If the timer ran on, it could commit
    // whatever has that number after the refill.
    m_commitTimer.stop();
    m_pending = -1;
    m_pressed = {};
    m_isSecondClick = false;
    m_canDrag = false;
    m_flashing.clear();
    m_dropRow = {};
}

void CLibraryList::restoreOpenFolders()
{
    release();
    for (int folder = 0; folder < m_entries.folders().size(); ++folder)
        if (m_openFolderNames.contains(m_entries.folders()[folder].name))
            m_entries.setOpen(folder, true);
    // Set without a range check, because the number of rows is settled only by applyFilter(),
    // which then clamps the position.
    m_scrollOffset = m_savedScrollOffset;
    applyFilter();
}

void CLibraryList::addFolder(const QString& name)
{
    m_entries.addFolder(name);
}

void CLibraryList::addItem(const QString& folderName, const QString& name, const QStringList& columns,
                           const ItemState& state)
{
    m_entries.addItem(folderName, {name, columns, state.kind, state.checked, state.checkable}, state.open);
}

void CLibraryList::setItem(int item, const QString& name, const QStringList& columns, bool checked)
{
    m_entries.replaceItem(item, name, columns, checked);
    update();
}

void CLibraryList::search(const QString& text)
{
    m_searchText = text.trimmed();
    applyFilter();
}

void CLibraryList::narrowChecked(bool on)
{
    m_showsOnlyChecked = on;
    applyFilter();
}

void CLibraryList::applyFilter()
{
    m_entries.filter(m_searchText, m_showsOnlyChecked);
    emit moved();
    // The same position again, but this clamps it to the new number of rows and emits
    // scrollChanged(), which also stands for a changed row count.
    scrollTo(m_scrollOffset);
    emit selectChanged();
}

void CLibraryList::searchAgain()
{
    // Copied first, because applyFilter() changes which rows are shown and can clamp the scroll
    // position. Items keep their numbers here, so std::identity() is enough to find a row again.
    const LibraryEntries before = m_entries;
    const int offset = m_scrollOffset;
    applyFilter();
    stayInSight(before, offset, std::identity());
}

void CLibraryList::refill(const std::function<int()>& fill, const ItemNow& itemNow)
{
    const LibraryEntries before = m_entries;
    const int offset = m_scrollOffset;
    // Both rows are kept here because fill() loses them when it calls saveOpenFolders().
    const LibraryRow current = m_current;
    const LibraryRow pressed = m_pressed;
    const int chosen = fill();

    const auto rowNow = [&](const LibraryRow& row) {
        if (row.isItem())
            return m_entries.rowWith(itemNow(row.item));
        // A folder is followed through its old items: the first one that still has a folder tells
        // where it is now, so a new folder name does no harm.
        for (const int item : before.folders().value(row.folder).items)
            if (const int folder = m_entries.rowWith(itemNow(item)).folder; folder >= 0)
                return LibraryRow{folder, -1};
        return LibraryRow();
    };
    stayInSight(before, offset, rowNow);
    m_committed = chosen;
    m_pressed = rowNow(pressed);
    m_anchor = rowNow(current);
    // If the row that was current is gone, the committed item takes its place. When the result is
    // an item, it alone is selected, even if several were before.
    if (m_anchor == LibraryRow())
        m_anchor = m_entries.rowWith(chosen);
    if (m_anchor.isItem())
        m_selected = {m_anchor.item};
    setCurrent(m_anchor);
}

// Scrolls so that the first visible item that is still there keeps its place in the window. Only if none is there, the
// first folder keeps it, since new rows can come between a folder and its items.
void CLibraryList::stayInSight(const LibraryEntries& before, int offset, const RowNow& rowNow)
{
    for (const bool isItem : {true, false}) {
        for (int line = 0; line < visibleRows(); ++line) {
            const LibraryRow row = before.row(offset + line);
            const int number = row.isItem() == isItem ? m_entries.numberOf(rowNow(row)) : -1;
            if (number >= 0)
                return scrollTo(number - line);
        }
    }
}

int CLibraryList::visibleRows() const
{
    return std::max(0, (height() - LibraryListLayout::firstRow) / LibraryListLayout::rowHeight);
}

void CLibraryList::setScrollOffset(int row)
{
    // With 30 rows and 12 of them visible, the last position is 18; a list that fits stays at 0.
    // No signal is emitted here, so a caller that sets the position isn't told about its own
    // change.
    m_scrollOffset = std::clamp(row, 0, std::max(0, rowCount() - visibleRows()));
    update();
}

void CLibraryList::scrollTo(int row)
{
    setScrollOffset(row);
    emit scrollChanged();
}

void CLibraryList::ensureCurrentVisible()
{
    const int row = currentRow();
    // The smallest position that still shows the row: with 12 visible rows, row 20 needs 20 - 12 +
    // 1 = 9. A window too low for any row counts as having one, so the position never passes the
    // row itself.
    const int lastOffset = row - std::max(1, visibleRows()) + 1;
    if (row >= 0 && (row < m_scrollOffset || m_scrollOffset < lastOffset))
        scrollTo(row < m_scrollOffset ? row : lastOffset);
}

void CLibraryList::resizeEvent(QResizeEvent*)
{
    scrollTo(m_scrollOffset);
}

// Scrolls to the next folder that has a row.
void CLibraryList::scrollToFolder(int from, int step)
{
    for (int folder = from; folder >= 0 && folder < m_entries.folders().size(); folder += step) {
        // Folders without a row, such as those the search hides, are passed over. If no other is
        // found, the list stays where it is.
        if (const int row = m_entries.numberOf({folder, -1}); row >= 0) {
            scrollTo(row);
            return;
        }
    }
}

void CLibraryList::folderUp()
{
    const LibraryRow first = m_entries.row(m_scrollOffset);
    // If an item is at the top, this goes to its own folder, otherwise to the folder before.
    if (m_scrollOffset > 0)
        scrollToFolder(first.isFolder() ? first.folder - 1 : first.folder, -1);
}

void CLibraryList::folderDown()
{
    if (m_scrollOffset < rowCount() - visibleRows())
        scrollToFolder(m_entries.row(m_scrollOffset).folder + 1, 1);
}

void CLibraryList::allOpen()
{
    setAllOpen(true);
}

void CLibraryList::allClose()
{
    setAllOpen(false);
}

void CLibraryList::setAllOpen(bool open)
{
    m_entries.setAllOpen(open);
    emit moved();
    scrollTo(m_scrollOffset);
    emit selectChanged();
}

void CLibraryList::toggleFolder(int folder)
{
    m_entries.setOpen(folder, !m_entries.folders()[folder].isOpen);
    // Closing a folder can leave the position too far down: at 28 with 40 rows and 12 visible,
    // hiding 10 rows brings it back to 18.
    scrollTo(m_scrollOffset);
}

void CLibraryList::toggleCheck(int item)
{
    m_entries.toggleItem(item);
    update();
    // Sends the state after the change. The item must exist, since its number is used directly as
    // an index.
    emit toggled(item, m_entries.items()[item].checked);
}

void CLibraryList::decision()
{
    // A current folder that has no row is treated like an item or no current row at all: nothing
    // is toggled.
    if (!m_current.isFolder() || currentRow() < 0) {
        emit requestClose();
        return;
    }
    toggleFolder(m_current.folder);
    ensureCurrentVisible();
}
