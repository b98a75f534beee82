#pragma once

#include <functional>

#include <QSet>
#include <QTimer>
#include <QWidget>

#include "utilities/film_strip.h"
#include "widgets/foundation/wheel_notches.h"
#include "widgets/library_list/library_entries.h"

class COnOffButton;
class QInputEvent;
class QMimeData;

// How lists differ.
struct LibraryListRules {
    bool multiSelect = false;
    int sortColumn = -1;            // 0: by name, from 1: by a column, -1: in the order of adding
    bool marksCommitted = true;     // the committed item stays lit while another one is current
    bool commitsImmediately = true; // false: an item that is reached with the keys is committed after a pause
};

// A list of sounds in folders. The user can open folders, search, mark favourites, and choose and drag items.
//
// The current item or folder is where the keys move from. Selected items are marked for copying and dragging. The
// committed (chosen) item is the one that the user has decided on.
//
// To fill it, call addHeader() once, then each time saveOpenFolders(), addItem() and restoreOpenFolders(). An item's
// number is its place in the order of adding. Calls for an item that doesn't exist do nothing. An item that the search
// hides can't become current or selected.
class KV_API CLibraryList : public QWidget {
    Q_OBJECT

public:
    struct ItemState {
        int kind = 0;
        bool open = false; // A folder is open only if all of its items say "open".
        bool checked = false;
        bool checkable = false;
    };

    CLibraryList(QWidget* parent, const QString& title, const LibraryListRules& rules);

    void addHeader(const QString& caption, int width, Qt::Alignment alignment);
    void saveOpenFolders(); // Saves the scroll position, too, and empties the list.
    void restoreOpenFolders();
    // Fixes the folder's place before later ones. It is shown only if it holds something.
    void addFolder(const QString& name);
    void addItem(const QString& folderName, const QString& name, const QStringList& columns, const ItemState& state);
    void addItem(const QString& folderName, const QString& name, const QStringList& columns)
    {
        addItem(folderName, name, columns, {});
    }
    void setItem(int item, const QString& name, const QStringList& columns, bool checked);

    // After these calls, the same rows stay visible, and the pressed row stays pressed.
    void searchAgain();                                                    // Narrows the list again after setItem().
    using ItemNow = std::function<int(int itemBefore)>;                    // -1: the item is gone.
    void refill(const std::function<int()>& fill, const ItemNow& itemNow); // fill() returns the committed item.

    void setCurrentItem(int item); // Selects only this item, and scrolls to it.
    void selectItems(const QList<int>& items);
    void markFolderOf(int item); // Makes the item's folder current.

    QList<int> selectedItemIndexes() const; // Only those that have a row, from top to bottom.
    int currentItem() const;                // -1: none, or a folder.
    int chosenItem() const { return m_committed; }
    void setChosenItem(int item);
    int currentFolderFirstItem() const; // -1: no folder is current.
    int itemAt(const QPoint& position) const;
    int folderAt(const QPoint& position) const; // Returns the first item of the folder. -1: none.
    QRect itemTextRect(int item) const;         // The place of the item's name; null while the item can't be seen.
    QList<int> siblingItems(int item) const;    // All items of its folder.
    QList<int> itemsFrom(int item) const;       // This item and those after it in its folder.

    int scrollOffset() const { return m_scrollOffset; }
    int rowCount() const { return m_entries.rowCount(); }
    int visibleRows() const;

    // Outlines the rows of these items for a moment.
    void flashItems(const QList<int>& items);
    void flashItem(int item); // Outlines the folder of the item, not the item itself.

    // Lets the menu key open the menu at the current row.
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

    void commitCurrent();
    bool isPointerWherePressed() const; // True also after a click that has slipped a little.
    void flushPendingCommit();          // Commits at once the item that waits for a pause of the keys.

    // Without its handler, a drag from the list, or a drop on a folder or an item, is not possible. A DropHandler
    // returns whether it takes the data, and sets the action. For a folder, it gets the folder's first item.
    using DropHandler = std::function<bool(int item, const QMimeData& data, Qt::DropAction& action)>;
    std::function<void()> dragStartHandler;
    DropHandler folderDragCheck;
    DropHandler itemDragCheck;
    DropHandler folderDropHandler;
    DropHandler itemDropHandler;
    bool isDraggedOver() const { return m_isDraggedOver; }

signals:
    void moved();         // Another row is current, or the current row has another place.
    void scrollChanged(); // The scroll position or the number of rows has changed.
    void selectChanged();
    void committed(int item);    // The user has chosen this item.
    void nameSelected(int item); // The user wants to change this item's name.
    void requestClose();
    void toggled(int item, bool checked);

public slots:
    void setScrollOffset(int row);
    void allOpen();
    void allClose();
    void folderUp();
    void folderDown();
    void decision(); // Opens or closes the current folder. At an item, it asks to close the window.
    void search(const QString& text);
    void narrowChecked(bool on);
    void release(); // After this call, nothing is current, selected or committed.

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dragLeaveEvent(QDragLeaveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    struct Header {
        QString caption;
        int width;
        Qt::Alignment alignment;
    };
    struct Modifiers {
        bool shift = false;
        bool control = false;
    };
    enum class Commit { AtOnce, WhenStopped };
    enum class Finger { Up, Taps, TapsTwice, Scrolls, Drags };

    COnOffButton* addButton(const QString& pictureName, int y);
    void forgetItems();

    int currentRow() const { return m_entries.numberOf(m_current); }
    void setCurrent(const LibraryRow& row);
    void applyFilter();
    using RowNow = std::function<LibraryRow(const LibraryRow& rowBefore)>;
    void stayInSight(const LibraryEntries& before, int offset, const RowNow& rowNow);
    void setAllOpen(bool open);
    void toggleFolder(int folder);
    void toggleCheck(int item);
    void scrollTo(int row);
    void scrollToFolder(int from, int step);
    void ensureCurrentVisible();

    bool select(int item); // False: the selected items are of another kind.
    void selectAlone(const LibraryRow& row);
    void extendSelection(int row, bool keepsOthers);
    void moveToRow(int row, Modifiers modifiers);
    void selectRow(int row, Modifiers modifiers, Commit when);
    void commit(int item, Commit when);
    void flash(const QList<LibraryRow>& rows);

    static Modifiers modifiersOf(const QInputEvent& event);
    void moveByKey(int row, Modifiers modifiers);
    void press();
    bool isForDrag(const LibraryRow& row) const;
    void drag();
    void followFinger(const QPoint& position);
    void doubleClick(const QMouseEvent& event);
    void singleClickEvent();
    void setDropRow(const LibraryRow& row);
    Qt::DropAction askAbout(const LibraryRow& row, const DropHandler& ofFolder, const DropHandler& ofItem,
                            const QMimeData& data) const;
    void scrollForDrag(const QPoint& position);

    int rowAt(const QPoint& position) const; // -1: none
    QRect rowRect(int row) const;
    bool isOnFolderIcon(const LibraryRow& row, int x) const;
    bool isOnCheckBox(const LibraryRow& row, int x) const;

    void paintHeaders(QPainter& painter) const;
    void paintRow(QPainter& painter, const LibraryRow& row, int top) const;
    void paintFolder(QPainter& painter, int index, int top) const;
    void paintItem(QPainter& painter, int index, int top) const;

    const QString m_title;
    const LibraryListRules m_rules;
    QList<Header> m_headers;
    const QPixmap m_separator;
    const FilmStrip m_folderIcons; // rows: closed, open, then both for the folder with the current row
    const FilmStrip m_checkBoxes;  // rows: off, on; the right column is for the current row

    LibraryEntries m_entries;
    QString m_searchText;
    bool m_showsOnlyChecked = false;
    int m_scrollOffset = 0;
    int m_savedScrollOffset = 0;
    QSet<QString> m_openFolderNames;

    LibraryRow m_current;
    LibraryRow m_anchor; // the row where a selection with Shift begins
    QSet<int> m_selected;
    int m_committed = -1;
    int m_pending = -1;
    QTimer m_commitTimer;
    QList<LibraryRow> m_flashing;
    QTimer m_flashTimer;

    LibraryRow m_pressed;
    Modifiers m_pressedWith;
    bool m_isSecondClick = false; // the click is on the only selected item, which was current already
    bool m_canDrag = false;
    QPoint m_pressedAt;
    Finger m_finger = Finger::Up; // Up also means: a mouse is used
    QPoint m_clickedAt;
    QTimer m_clickTimer; // runs until a click can no longer become a double click
    WheelNotches m_wheel;

    bool m_isDraggedOver = false;
    LibraryRow m_dropRow;
    QTimer m_dragScrollTimer;
    int m_dragScrollStep = 0;
};
