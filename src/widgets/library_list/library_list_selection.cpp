#include <algorithm>
#include <chrono>

#include "widgets/library_list/CLibraryList.h"

using namespace std::chrono_literals;

void CLibraryList::release()
{
    m_current = {};
    m_anchor = {};
    m_selected.clear();
    m_committed = -1;
    update();
}

void CLibraryList::setCurrent(const LibraryRow& row)
{
    m_current = row;
    update();
    emit moved();
}

void CLibraryList::setCurrentItem(int item)
{
    if (!m_entries.isShown(item))
        return;
    const LibraryRow row = m_entries.rowWith(item);
    m_entries.setOpen(row.folder, true);
    selectAlone(row);
    if (m_committed < 0)
        m_committed = item;
    setCurrent(row);
    setScrollOffset(m_scrollOffset);
    ensureCurrentVisible();
    emit scrollChanged();
}

void CLibraryList::selectItems(const QList<int>& items)
{
    const auto isShown = [this](int item) { return m_entries.isShown(item); };
    const auto first = std::ranges::find_if(items, isShown);
    if (first == items.cend())
        return;
    setCurrentItem(*first);
    std::ranges::copy_if(items, std::inserter(m_selected, m_selected.end()), isShown);
}

void CLibraryList::markFolderOf(int item)
{
    if (!m_entries.isShown(item))
        return;
    release();
    m_current = {m_entries.items()[item].folder, -1};
}

void CLibraryList::setChosenItem(int item)
{
    m_committed = item;
    update();
}

bool CLibraryList::select(int item)
{
    const QList<LibraryItem>& items = m_entries.items();
    if (!m_selected.isEmpty() && items[*m_selected.cbegin()].kind != items[item].kind)
        return false;
    m_selected.insert(item);
    return true;
}

void CLibraryList::selectAlone(const LibraryRow& row)
{
    m_selected = {row.item};
    m_anchor = row;
}

// Selects from the anchor up to this row, without the row itself.
void CLibraryList::extendSelection(int row, bool keepsOthers)
{
    if (!keepsOthers)
        m_selected.clear();
    const int anchor = m_entries.numberOf(m_anchor);
    const int step = anchor < row ? 1 : -1;
    for (int number = anchor; number != row; number += step)
        if (const LibraryRow passed = m_entries.row(number); passed.isItem())
            select(passed.item);
}

void CLibraryList::moveToRow(int number, Modifiers modifiers)
{
    const LibraryRow row = m_entries.row(number);
    const bool extends = m_rules.multiSelect && modifiers.shift;
    if (extends && m_entries.numberOf(m_anchor) >= 0 && (m_current.isFolder() || !m_selected.isEmpty()))
        extendSelection(number, modifiers.control);
    update();

    if (row.isFolder()) {
        if (modifiers.control)
            return; // selectRow() does the rest.
        if (!modifiers.shift)
            m_selected.clear();
        if (m_selected.isEmpty())
            m_anchor = row;
    } else if (extends && (m_anchor.isFolder() || !m_selected.isEmpty())) {
        select(row.item);
    } else if (m_rules.multiSelect && modifiers.control) {
        return;
    } else if (!m_selected.contains(row.item)) { // Selected items stay selected, so that all can be dragged.
        selectAlone(row);
    }
    setCurrent(row);
    ensureCurrentVisible();
    emit selectChanged();
}

void CLibraryList::selectRow(int number, Modifiers modifiers, Commit when)
{
    const LibraryRow row = m_entries.row(number);
    if (!row.isItem() && !(row.isFolder() && modifiers.control))
        return;
    if (row.isFolder()) {
        if (m_selected.isEmpty())
            m_anchor = row;
        setCurrent(row);
    } else if (m_rules.multiSelect && !modifiers.shift) {
        if (!modifiers.control) {
            selectAlone(row);
        } else {
            if (!m_selected.remove(row.item))
                select(row.item);
            m_anchor = row;
            setCurrent(row);
        }
    }
    ensureCurrentVisible();
    if (row.isItem())
        commit(row.item, when);
    update();
    emit selectChanged();
}

// WhenStopped: waits for a pause, since the keys pass many items on the way to the wanted one.
void CLibraryList::commit(int item, Commit when)
{
    if (when == Commit::WhenStopped && !m_rules.commitsImmediately) {
        m_commitTimer.start(m_pending < 0 ? 550ms : 110ms);
        m_pending = item;
        return;
    }
    m_commitTimer.stop();
    m_pending = -1;
    m_committed = item;
    update();
    emit committed(item);
}

void CLibraryList::commitCurrent()
{
    const bool isDraggedOut = m_finger == Finger::Drags; // A drag is no click, even if it is dropped nowhere.
    if (const int item = currentItem(); item >= 0 && !isDraggedOut)
        commit(item, Commit::AtOnce);
}

void CLibraryList::flushPendingCommit()
{
    if (m_pending >= 0)
        commit(m_pending, Commit::AtOnce);
}

QList<int> CLibraryList::selectedItemIndexes() const
{
    QList<int> items;
    for (int row = 0; !m_selected.isEmpty() && row < rowCount(); ++row)
        if (const int item = m_entries.row(row).item; m_selected.contains(item))
            items.append(item);
    return items;
}

int CLibraryList::currentItem() const
{
    return currentRow() >= 0 ? m_current.item : -1;
}

int CLibraryList::currentFolderFirstItem() const
{
    return currentRow() >= 0 && m_current.isFolder() ? m_entries.folders()[m_current.folder].items.first() : -1;
}

QList<int> CLibraryList::siblingItems(int item) const
{
    return m_entries.contains(item) ? m_entries.folders()[m_entries.items()[item].folder].items : QList<int>();
}

QList<int> CLibraryList::itemsFrom(int item) const
{
    const QList<int> items = siblingItems(item);
    return items.mid(items.indexOf(item));
}

void CLibraryList::flashItems(const QList<int>& items)
{
    QList<LibraryRow> rows;
    for (const int item : items)
        if (m_entries.isShown(item))
            rows.append(m_entries.rowWith(item));
    flash(rows);
}

void CLibraryList::flashItem(int item)
{
    if (m_entries.contains(item))
        flash({{m_entries.items()[item].folder, -1}});
}

void CLibraryList::flash(const QList<LibraryRow>& rows)
{
    m_flashing = rows;
    repaint(); // Shows the outline at once, since the caller may be busy next.
    if (!rows.isEmpty())
        m_flashTimer.start();
}
