#pragma once

#include <QHash>
#include <QList>
#include <QStringList>

#include "com/api.h"

struct LibraryItem {
    QString name;
    QStringList columns;
    int kind = 0; // only items of the same kind can be selected together
    bool checked = false;
    bool checkable = false;

    int folder = 0;
    bool isShown = true; // false: the search hides it; true also in a closed folder
};

struct LibraryFolder {
    QString name;
    bool isOpen = false;
    QList<int> items = {};
};

// A line of a list: a folder, or one of its items.
struct LibraryRow {
    int folder = -1; // -1: there is none
    int item = -1;   // -1: the folder itself

    bool isItem() const { return item >= 0; }
    bool isFolder() const { return folder >= 0 && item < 0; }
    bool operator==(const LibraryRow&) const = default;
};

// The folders and items of a list, and its rows: a row shows a folder that holds something, or an item of an open
// folder. An item's number is its place in the order of adding.
class KV_API LibraryEntries {
public:
    // Items are sorted by their name (0) or one of their columns (from 1), or stay as they were added (-1).
    explicit LibraryEntries(int sortColumn) : m_sortColumn(sortColumn) {}

    void clear();
    void addFolder(const QString& name); // Does nothing if the folder exists.
    void addItem(const QString& folderName, LibraryItem item, bool isOpen);
    void replaceItem(int item, const QString& name, const QStringList& columns, bool checked);
    void toggleItem(int item) { m_items[item].checked = !m_items[item].checked; }
    void setOpen(int folder, bool open);
    void setAllOpen(bool open);
    void filter(const QString& text, bool onlyChecked);

    const QList<LibraryItem>& items() const { return m_items; }
    const QList<LibraryFolder>& folders() const { return m_folders; }
    bool contains(int item) const { return item >= 0 && item < m_items.size(); }
    bool isShown(int item) const { return contains(item) && m_items[item].isShown; }

    LibraryRow rowWith(int item) const
    {
        return contains(item) ? LibraryRow{m_items[item].folder, item} : LibraryRow();
    }
    int rowCount() const { return static_cast<int>(rows().size()); }
    LibraryRow row(int number) const;          // An unknown number gives no row.
    int numberOf(const LibraryRow& row) const; // -1: it has no row now.

private:
    const QString& sortKey(int item) const;
    int folderNamed(const QString& name, bool isOpen);
    const QList<LibraryRow>& rows() const;
    void placeRows() const;

    const int m_sortColumn;
    QList<LibraryItem> m_items;
    QList<LibraryFolder> m_folders;
    QHash<QString, int> m_folderIndexes;

    // The rows are made when they are needed, so that filling a list makes them only once.
    mutable bool m_rowsArePlaced = true;
    mutable QList<LibraryRow> m_rows;
    mutable QList<int> m_itemRows;
    mutable QList<int> m_folderRows;
};
