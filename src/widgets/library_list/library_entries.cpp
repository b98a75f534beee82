/*
 * Keeps folders and items in flat lists addressed by index, and derives the visible rows from them
 * on demand. Whatever changes folders, items, open states or the search clears m_rowsArePlaced,
 * and the next row lookup rebuilds the rows and both reverse tables together. Replacing an item's
 * text or check mark leaves its sorted place and its visibility as they were.
 */
#include "widgets/library_list/library_entries.h"

#include <algorithm>

#include <QStringMatcher>

void LibraryEntries::clear()
{
    m_items.clear();
    m_folders.clear();
    m_folderIndexes.clear();
    m_rowsArePlaced = false;
}

int LibraryEntries::folderNamed(const QString& name, bool isOpen)
{
    const auto known = m_folderIndexes.constFind(name);
    if (known != m_folderIndexes.cend())
        return *known;
    const int index = static_cast<int>(m_folders.size());
    m_folders.append({name, isOpen});
    m_folderIndexes.insert(name, index);
    return index;
}

void LibraryEntries::addFolder(const QString& name)
{
    // The folder starts closed and gets no row until it holds an item that is shown.
    folderNamed(name, false);
    m_rowsArePlaced = false;
}

void LibraryEntries::addItem(const QString& folderName, LibraryItem item, bool isOpen)
{
    item.folder = folderNamed(folderName, isOpen);
    LibraryFolder& folder = m_folders[item.folder];
    // One item added as closed closes the folder for good, whatever the other calls say.
    folder.isOpen = folder.isOpen && isOpen;
    const int index = static_cast<int>(m_items.size());
    m_items.append(std::move(item));
    m_rowsArePlaced = false;
    // Column 0 is the name, so with three columns 3 still reads columns[2], while 4 is too large
    // and the item goes to the end.
    if (m_sortColumn < 0 || m_sortColumn > m_items.last().columns.size()) {
        folder.items.append(index);
        return;
    }
    const auto isBefore = [this](const QString& key, int other) { return key < sortKey(other); };
    // upper_bound puts an equal key behind those already there, so equals keep their order of
    // adding.
    folder.items.insert(std::upper_bound(folder.items.cbegin(), folder.items.cend(), sortKey(index), isBefore), index);
}

const QString& LibraryEntries::sortKey(int item) const
{
    return m_sortColumn == 0 ? m_items[item].name : m_items[item].columns[m_sortColumn - 1];
}

void LibraryEntries::replaceItem(int item, const QString& name, const QStringList& columns, bool checked)
{
    if (!contains(item))
        return;
    m_items[item].name = name;
    m_items[item].columns = columns;
    m_items[item].checked = checked;
}

void LibraryEntries::setOpen(int folder, bool open)
{
    m_folders[folder].isOpen = open;
    m_rowsArePlaced = false;
}

void LibraryEntries::setAllOpen(bool open)
{
    for (LibraryFolder& folder : m_folders)
        folder.isOpen = open;
    m_rowsArePlaced = false;
}

void LibraryEntries::filter(const QString& text, bool onlyChecked)
{
    // The search also marks items in closed folders, so opening one later needs no new search.
    const QStringMatcher matcher(text, Qt::CaseInsensitive);
    const auto isFound = [&matcher](const QString& shown) { return matcher.indexIn(shown) >= 0; };
    for (LibraryItem& item : m_items)
        item.isShown = (item.checked || !onlyChecked)
                       && (text.isEmpty() || isFound(item.name) || std::ranges::any_of(item.columns, isFound));
    m_rowsArePlaced = false;
}

const QList<LibraryRow>& LibraryEntries::rows() const
{
    if (!m_rowsArePlaced)
        placeRows();
    return m_rows;
}

void LibraryEntries::placeRows() const
{
    m_rows.clear();
    m_itemRows.fill(-1, m_items.size());
    m_folderRows.fill(-1, m_folders.size());
    for (int index = 0; index < m_folders.size(); ++index) {
        const LibraryFolder& folder = m_folders[index];
        const auto isShown = [this](int item) { return m_items[item].isShown; };
        // A folder that has a row therefore holds at least one item, which callers that take
        // items.first() rely on.
        if (std::ranges::none_of(folder.items, isShown))
            continue;
        m_folderRows[index] = static_cast<int>(m_rows.size());
        m_rows.append({index, -1});
        // A closed folder adds just its own row, and its items keep -1 in m_itemRows.
        for (const int item : folder.isOpen ? folder.items : QList<int>()) {
            if (!isShown(item))
                continue;
            m_itemRows[item] = static_cast<int>(m_rows.size());
            m_rows.append({index, item});
        }
    }
    m_rowsArePlaced = true;
}

LibraryRow LibraryEntries::row(int number) const
{
    return rows().value(number);
}

int LibraryEntries::numberOf(const LibraryRow& row) const
{
    // Called for its effect: it brings the two reverse tables up to date before they are read.
    rows();
    return row.isItem() ? m_itemRows.value(row.item, -1) : m_folderRows.value(row.folder, -1);
}
