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
    int sortColumn = -1;            // 0: by name, from 1: by a column, -1: as the items are added
    bool marksCommitted = true;     // the chosen item stays lit when people look at others
    bool commitsImmediately = true; // with the keyboard, too; else when people stop at an item
};

// A list of sounds to choose from, in folders. People open the folders, search, mark favourites, choose with mouse and
// keyboard, and drag what they chose.
//
// To fill it: addHeader() once, then each time saveOpenFolders(), addItem() and restoreOpenFolders(). An item is known
// by its place in the order of adding. Whatever is told about an item that is not there, or not found, does nothing.
class KV_API CLibraryList : public QWidget {
    Q_OBJECT

public:
    struct ItemState {
        int kind = 0;
        bool open = false; // its folder; one item that says no closes it
        bool checked = false;
        bool checkable = false;
    };

    CLibraryList(QWidget* parent, const QString& title, const LibraryListRules& rules);

    void addHeader(const QString& caption, int width, Qt::Alignment alignment);
    void saveOpenFolders(); // and the place where the list is scrolled to; then empties it
    void restoreOpenFolders();
    void addFolder(const QString& name); // to have it before others; shown when it holds something
    void addItem(const QString& folderName, const QString& name, const QStringList& columns, const ItemState& state);
    void addItem(const QString& folderName, const QString& name, const QStringList& columns)
    {
        addItem(folderName, name, columns, {});
    }
    void setItem(int item, const QString& name, const QStringList& columns, bool checked);

    // What changes by itself leaves people where they are looking, and with the row that they have pressed.
    void searchAgain();                                                    // after setItem()
    using ItemNow = std::function<int(int itemBefore)>;                    // -1 where it has gone
    void refill(const std::function<int()>& fill, const ItemNow& itemNow); // fill() answers what is chosen

    void setCurrentItem(int item); // selects it alone and scrolls there
    void selectItems(const QList<int>& items);
    void markFolderOf(int item); // the folder is current then

    QList<int> selectedItemIndexes() const; // as far as they are to be seen, from top to bottom
    int currentItem() const;                // -1: none, or a folder
    int chosenItem() const { return m_committed; }
    void setChosenItem(int item);
    int currentFolderFirstItem() const; // -1 unless a folder is current
    int itemAt(const QPoint& position) const;
    int folderAt(const QPoint& position) const; // its first item
    QRect itemTextRect(int item) const;         // of its name; null while it is not to be seen
    QList<int> siblingItems(int item) const;    // all of its folder
    QList<int> itemsFrom(int item) const;       // those of its folder from there on

    int scrollOffset() const { return m_scrollOffset; }
    int rowCount() const { return m_entries.rowCount(); }
    int visibleRows() const;

    // Outlines the rows of these items for a moment.
    void flashItems(const QList<int>& items);
    void flashItem(int item); // its folder

    // The key for menus opens one at the current row.
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

    void commitCurrent();
    bool isPointerWherePressed() const; // or nearly, as after a click that has slipped a little
    void flushPendingCommit();          // what the keyboard has chosen, but the list has not told yet

    // Without one of these handlers, people cannot drag from the list, or drop on folders or items. What takes a drop
    // says what is done with it; for a folder it gets the folder's first item.
    using DropHandler = std::function<bool(int item, const QMimeData& data, Qt::DropAction& action)>;
    std::function<void()> dragStartHandler;
    DropHandler folderDragCheck;
    DropHandler itemDragCheck;
    DropHandler folderDropHandler;
    DropHandler itemDropHandler;
    bool isDraggedOver() const { return m_isDraggedOver; }

signals:
    void moved();         // to another row, or the row has another place
    void scrollChanged(); // or the number of rows
    void selectChanged();
    void committed(int item);    // people have chosen it
    void nameSelected(int item); // people want to change it
    void requestClose();
    void toggled(int item, bool checked);

public slots:
    void setScrollOffset(int row);
    void allOpen();
    void allClose();
    void folderUp();
    void folderDown();
    void decision(); // opens or closes the current folder; for an item the window closes
    void search(const QString& text);
    void narrowChecked(bool on);
    void release(); // nothing is current or selected then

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

    bool select(int item); // unless it is of another kind than those that are selected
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
    const FilmStrip m_folderIcons; // closed and open, then the same for the folder with the current row
    const FilmStrip m_checkBoxes;  // off and on; to the right the same for the current row

    LibraryEntries m_entries;
    QString m_searchText;
    bool m_showsOnlyChecked = false;
    int m_scrollOffset = 0;
    int m_savedScrollOffset = 0;
    QSet<QString> m_openFolderNames;

    LibraryRow m_current;
    LibraryRow m_anchor; // where a selection with Shift begins
    QSet<int> m_selected;
    int m_committed = -1;
    int m_pending = -1;
    QTimer m_commitTimer;
    QList<LibraryRow> m_flashing;
    QTimer m_flashTimer;

    LibraryRow m_pressed;
    Modifiers m_pressedWith;
    bool m_isSecondClick = false; // on what was current already
    bool m_canDrag = false;
    QPoint m_pressedAt;
    Finger m_finger = Finger::Up; // so is that of people who use a mouse
    QPoint m_clickedAt;
    QTimer m_clickTimer; // runs until a click can no longer become a double click
    WheelNotches m_wheel;

    bool m_isDraggedOver = false;
    LibraryRow m_dropRow;
    QTimer m_dragScrollTimer;
    int m_dragScrollStep = 0;
};
