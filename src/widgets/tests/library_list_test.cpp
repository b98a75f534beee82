#include <memory>
#include <optional>

#include <gtest/gtest.h>

#include <QApplication>
#include <QDragMoveEvent>
#include <QMenu>
#include <QMimeData>
#include <QPointingDevice>
#include <QPushButton>
#include <QScrollBar>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/library_list_controls.h"
#include "widgets/library_list/library_list_menu.h"
#include "widgets/library_list/voice_text.h"

namespace {

constexpr int Folder = -1;

QPoint onRow(int row, int x = 60)
{
    return {x, 27 + 13 * row + 6};
}

class List : public CLibraryList {
public:
    explicit List(const LibraryListRules& rules = {}) : CLibraryList(nullptr, "Bank/Name", rules)
    {
        resize(476, 27 + 13 * 10);
        addHeader("No.", 24, Qt::AlignRight);
        show();
    }

    // Two folders with three items each; the middle ones are of another kind.
    void fill(bool open = true)
    {
        saveOpenFolders();
        for (int item = 0; item < 6; ++item)
            addItem(item < 3 ? "Low" : "High", QString("Item %1").arg(item), {QString(QChar('f' - item))},
                    {.kind = item % 3 == 1, .open = open, .checked = item == 4, .checkable = true});
        restoreOpenFolders();
    }

    // What the visible rows show, from the top: items, or -1 for folders.
    QList<int> shown() const
    {
        QList<int> rows;
        for (int row = 0; row < std::min(rowCount() - scrollOffset(), visibleRows()); ++row)
            rows.append(itemAt(onRow(row)));
        return rows;
    }
};

using Rows = QList<int>;

} // namespace

TEST(LibraryList, ShowsFoldersThatHoldSomethingFound)
{
    List list;
    list.fill();
    const Rows all{Folder, 0, 1, 2, Folder, 3, 4, 5};
    EXPECT_EQ(list.shown(), all);
    const struct {
        const char* text;
        bool onlyChecked;
        Rows shown;
    } cases[] = {
        {"ITEM 4", false, {Folder, 4}}, {" e ", false, {Folder, 0, 1, 2, Folder, 3, 4, 5}},
        {"item 9", false, {}},          {"", true, {Folder, 4}},
        {"F", false, {Folder, 0}},
    };
    for (const auto& [text, onlyChecked, shown] : cases) {
        list.search(text);
        list.narrowChecked(onlyChecked);
        EXPECT_EQ(list.shown(), shown) << text;
    }
    list.search({});
    list.narrowChecked(false);
    EXPECT_EQ(list.shown(), all);
}

TEST(LibraryList, SortsTheItemsOfAFolder)
{
    for (const auto& [column, shown] : {std::pair(-1, Rows{Folder, 0, 1, 2, 3}),
                                        {0, Rows{Folder, 2, 3, 0, 1}},
                                        {1, Rows{Folder, 1, 3, 0, 2}},
                                        {5, Rows{Folder, 0, 1, 2, 3}}}) {
        List list({.sortColumn = column});
        list.addFolder("Empty");
        for (const auto& [name, key] : {std::pair("c", "b"), {"d", "a"}, {"a", "b"}, {"b", "a"}})
            list.addItem("Folder", name, {key}, {.open = true});
        EXPECT_EQ(list.shown(), shown) << column;
    }
}

TEST(LibraryList, StaysAsItWasWhenItIsFilledAnew)
{
    List list;
    list.fill(false);
    EXPECT_EQ(list.shown(), (Rows{Folder, Folder}));
    list.resize(476, 27 + 13 * 3);
    list.setCurrentItem(5);
    EXPECT_EQ(list.shown(), (Rows{3, 4, 5})) << "its folder opens, and the list scrolls there";
    QSignalSpy scrolled(&list, &CLibraryList::scrollChanged);
    list.fill(false);
    EXPECT_EQ(list.shown(), (Rows{3, 4, 5}));
    EXPECT_FALSE(scrolled.isEmpty());
    EXPECT_EQ(list.currentItem(), -1);
    list.setScrollOffset(1000);
    EXPECT_EQ(list.scrollOffset(), 2);
}

TEST(LibraryList, GoesBackToWhatWasCurrentAfterASearch)
{
    List list;
    list.fill(false);
    for (const bool isFolder : {false, true}) {
        list.setCurrentItem(4);
        if (isFolder) {
            list.markFolderOf(4);
            list.allClose();
        }
        list.search("Item 0");
        EXPECT_EQ(list.currentItem(), -1);
        EXPECT_EQ(list.currentFolderFirstItem(), -1);
        list.search({});
        EXPECT_EQ(list.currentItem(), isFolder ? -1 : 4);
        EXPECT_EQ(list.currentFolderFirstItem(), isFolder ? 3 : -1);
    }
}

TEST(LibraryList, SelectsSeveralItemsOfOneKind)
{
    List list({.multiSelect = true});
    list.fill();
    const auto click = [&](int row, Qt::KeyboardModifiers held = {}) {
        QTest::mouseClick(&list, Qt::LeftButton, held, onRow(row));
        return list.selectedItemIndexes();
    };
    EXPECT_EQ(click(1), Rows{0});
    EXPECT_EQ(click(2, Qt::ControlModifier), Rows{0}) << "of another kind";
    EXPECT_EQ(click(3, Qt::ControlModifier), (Rows{0, 2}));
    EXPECT_EQ(click(3, Qt::ControlModifier), (Rows{0}));
    click(1);
    EXPECT_EQ(click(7, Qt::ShiftModifier), (Rows{0, 2, 3, 5}));
    EXPECT_EQ(click(3, Qt::ShiftModifier), (Rows{0, 2})) << "from where it began";
    EXPECT_EQ(click(4), Rows{}) << "a folder";
    QTest::keyClick(&list, Qt::Key_Down);
    QTest::keyClick(&list, Qt::Key_End, Qt::ShiftModifier);
    EXPECT_EQ(list.selectedItemIndexes(), (Rows{3, 5}));
    list.selectItems({99, 1, 4});
    EXPECT_EQ(list.selectedItemIndexes(), (Rows{1, 4}));
    EXPECT_EQ(list.currentItem(), 1);
}

TEST(LibraryList, TellsWhatTheMouseChooses)
{
    List list;
    list.fill();
    QSignalSpy committed(&list, &CLibraryList::committed);
    QSignalSpy named(&list, &CLibraryList::nameSelected);
    QSignalSpy close(&list, &CLibraryList::requestClose);
    const int pause = QApplication::doubleClickInterval() + 100;

    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(2));
    EXPECT_EQ(committed.value(0), QVariantList{1});
    letPass(pause);
    EXPECT_TRUE(named.isEmpty()) << "it was not chosen yet";
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(2));
    letPass(pause);
    EXPECT_EQ(named.value(0), QVariantList{1});
    named.clear();
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(2));
    list.clearFocus();
    letPass(pause);
    EXPECT_TRUE(named.isEmpty()) << "people went on to something else";
    for (const auto& [row, held] : {std::pair(2, Qt::ControlModifier), {2, Qt::NoModifier}, {6, Qt::NoModifier}}) {
        list.selectItems({1, 4});
        QTest::mouseClick(&list, Qt::LeftButton, held, onRow(row));
        letPass(pause);
        EXPECT_TRUE(named.isEmpty()) << row << ": it was selected, but for something else";
    }

    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(2));
    QTest::mouseDClick(&list, Qt::LeftButton, {}, onRow(2));
    EXPECT_EQ(close.size(), 1);
    letPass(pause);
    EXPECT_TRUE(named.isEmpty());

    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(0));
    QTest::mouseDClick(&list, Qt::LeftButton, {}, onRow(0));
    EXPECT_EQ(list.shown(), (Rows{Folder, Folder, 3, 4, 5}));
    EXPECT_EQ(close.size(), 1);
}

TEST(LibraryList, HasFoldersToOpenAndMarksToSet)
{
    constexpr int folderIcon = 9;
    constexpr int checkBox = 29;
    List list;
    list.fill();
    QSignalSpy committed(&list, &CLibraryList::committed);
    QSignalSpy toggled(&list, &CLibraryList::toggled);
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(1, checkBox));
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(6, checkBox));
    EXPECT_EQ(toggled, (QList<QVariantList>{{0, true}, {4, false}}));
    EXPECT_TRUE(committed.isEmpty());
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(0, checkBox));
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(1, folderIcon));
    EXPECT_EQ(list.rowCount(), 8);
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(0, folderIcon));
    EXPECT_EQ(list.rowCount(), 5);
}

TEST(LibraryList, ShowsMarksThatCannotBeSetThere)
{
    const auto pictureOf = [](bool isChecked) {
        List list;
        list.addItem("Folder", "Item", {}, {.open = true, .checked = isChecked});
        list.restoreOpenFolders();
        return list.grab().toImage();
    };
    EXPECT_NE(pictureOf(true), pictureOf(false));
}

TEST(LibraryList, LeavesAChoiceAloneThatIsDragged)
{
    List list({.multiSelect = true});
    list.fill();
    QSignalSpy committed(&list, &CLibraryList::committed);
    Rows dragged;
    list.dragStartHandler = [&] { dragged = list.selectedItemIndexes(); };
    QTest::mouseClick(&list, Qt::LeftButton, {}, onRow(1));
    EXPECT_EQ(committed.size(), 1);
    QTest::mouseClick(&list, Qt::LeftButton, Qt::ShiftModifier, onRow(3));
    committed.clear();

    QTest::mousePress(&list, Qt::LeftButton, {}, onRow(1));
    const QPoint target = onRow(6);
    QMouseEvent move(QEvent::MouseMove, target, list.mapToGlobal(target), Qt::NoButton, Qt::LeftButton, {});
    QApplication::sendEvent(&list, &move);
    EXPECT_EQ(dragged, (Rows{0, 2}));
    QTest::mouseRelease(&list, Qt::LeftButton, {}, target);
    EXPECT_TRUE(committed.isEmpty());
    EXPECT_EQ(list.selectedItemIndexes(), (Rows{0, 2}));
}

TEST(LibraryList, ScrollsUnderAFinger)
{
    constexpr int checkBox = 29;
    const struct {
        const char* way;
        QList<QPoint> places;
        int offset;
        Rows chosen;
        Rows dragged = {};
        bool isMark = false;
    } cases[] = {
        {"a tap", {onRow(2)}, 0, {1}},
        {"up", {onRow(2), onRow(0)}, 2, {}},
        {"a tap that is not quite still", {onRow(2), onRow(2) + QPoint(4, 3)}, 0, {1}},
        {"a tap on a mark", {onRow(2, checkBox)}, 0, {}, {}, true},
        {"up and back", {onRow(2), onRow(0), onRow(2)}, 0, {}},
        {"from the name of what was chosen", {onRow(1), onRow(0)}, 1, {}},
        {"beyond the end", {onRow(2), onRow(-20)}, 5, {}},
        {"down at the beginning", {onRow(1), onRow(2)}, 0, {}},
        {"aslant at first", {onRow(2), onRow(2) + QPoint(20, 4), onRow(1)}, 1, {}},
        {"aslant over the edge", {onRow(2, 5), onRow(2, -8), onRow(0, 5)}, 2, {}},
        {"up and over the edge", {onRow(2, 20), onRow(-5, -20)}, 5, {}},
        {"to the side", {onRow(2), onRow(2, 20), onRow(2, -20)}, 0, {}, {1}},
    };
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    for (const bool canDrag : {true, false}) {
        for (const auto& [way, places, offset, chosen, dragged, isMark] : cases) {
            SCOPED_TRACE(testing::Message() << way << (canDrag ? "" : ", nothing can be dragged"));
            List list({.multiSelect = true});
            list.fill();
            list.resize(476, 27 + 13 * 3);
            list.setCurrentItem(0);
            list.setScrollOffset(0);
            Rows taken;
            if (canDrag) {
                list.dragStartHandler = [&] {
                    taken = list.selectedItemIndexes();
                    list.commitCurrent(); // as when it was dropped nowhere
                };
            }
            const QSignalSpy committed(&list, &CLibraryList::committed);
            const QSignalSpy toggled(&list, &CLibraryList::toggled);
            const QSignalSpy named(&list, &CLibraryList::nameSelected);

            QTest::touchEvent(&list, screen.get()).press(0, places.first());
            EXPECT_EQ(list.selectedItemIndexes(), Rows{0});
            for (const QPoint& place : places.mid(1))
                QTest::touchEvent(&list, screen.get()).move(0, place);
            QTest::touchEvent(&list, screen.get()).release(0, places.last());
            EXPECT_EQ(list.scrollOffset(), offset);
            EXPECT_EQ(committed.size(), chosen.size());
            EXPECT_EQ(list.chosenItem(), chosen.value(0, 0));
            EXPECT_EQ(taken, canDrag ? dragged : Rows());
            EXPECT_EQ(toggled.size(), isMark);
            if (places.first() == onRow(1))
                letPass(QApplication::doubleClickInterval() + 100);
            EXPECT_TRUE(named.isEmpty());
        }
    }
}

TEST(LibraryList, TakesNothingBackFromAFinger)
{
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    List list;
    list.setAcceptDrops(true);
    list.fill();
    list.itemDropHandler = [](int, const QMimeData&, Qt::DropAction& action) {
        action = Qt::MoveAction;
        return true;
    };
    const auto takes = [&] {
        QMimeData data;
        QDragEnterEvent enter(onRow(1), Qt::MoveAction, &data, Qt::LeftButton, {});
        QApplication::sendEvent(&list, &enter);
        QDropEvent drop(onRow(1), Qt::MoveAction, &data, Qt::LeftButton, {});
        QApplication::sendEvent(&list, &drop);
        return drop.isAccepted();
    };
    std::optional<bool> tookBack;
    list.dragStartHandler = [&] { tookBack = takes(); };
    QTest::touchEvent(&list, screen.get()).press(0, onRow(2));
    QTest::touchEvent(&list, screen.get()).move(0, onRow(2, -20));
    EXPECT_EQ(tookBack, false);
    EXPECT_TRUE(takes()) << "from others";
}

TEST(LibraryList, ClosesWhenAFingerHasTappedTwice)
{
    const struct {
        QList<Rows> ways; // of the finger, each over these rows
        int chosen;
        int closes;
    } cases[] = {
        {{{2}, {2}}, 1, 1},
        {{{2}, {2, 1}}, 1, 0},
        {{{2, 1}, {2}}, 1, 0},
        {{{1}, {2}, {2}}, 2, 1},
    };
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    const int usualInterval = QApplication::doubleClickInterval();
    QApplication::setDoubleClickInterval(60000); // a busy computer may stop the test between two taps
    for (const auto& [ways, chosen, closes] : cases) {
        SCOPED_TRACE(testing::PrintToString(ways));
        List list;
        list.fill();
        const QSignalSpy committed(&list, &CLibraryList::committed);
        const QSignalSpy close(&list, &CLibraryList::requestClose);
        for (const Rows& rows : ways) {
            QTest::touchEvent(&list, screen.get()).press(0, onRow(rows.first()));
            for (const int row : rows.mid(1))
                QTest::touchEvent(&list, screen.get()).move(0, onRow(row));
            EXPECT_TRUE(close.isEmpty());
            QTest::touchEvent(&list, screen.get()).release(0, onRow(rows.last()));
        }
        EXPECT_EQ(committed.size(), chosen);
        EXPECT_EQ(close.size(), closes);
    }
    QApplication::setDoubleClickInterval(usualInterval);
}

// Qt tells the second of these taps as a double click, and the third as a press.
TEST(LibraryList, KnowsADoubleClickOfAFingerOrAPenByItsTime)
{
    for (const QPointingDevice* hand : touchScreenAndPen()) {
        List list;
        list.fill();
        const QSignalSpy committed(&list, &CLibraryList::committed);
        const QSignalSpy close(&list, &CLibraryList::requestClose);
        for (const auto& [press, time, clicks, closes] : {std::tuple(QEvent::MouseButtonPress, 10'000, 1, 0),
                                                          {QEvent::MouseButtonDblClick, 13'000, 2, 0},
                                                          {QEvent::MouseButtonPress, 13'100, 2, 1}}) {
            sendMouse(list, press, onRow(2), {}, hand, time);
            sendMouse(list, QEvent::MouseButtonRelease, onRow(2), {}, hand, time + 50);
            EXPECT_EQ(committed.size(), clicks) << hand->name().toStdString() << " at " << time;
            EXPECT_EQ(close.size(), closes) << hand->name().toStdString() << " at " << time;
        }
    }
}

TEST(LibraryList, WaitsWithTheKeyboardUntilPeopleStop)
{
    List list({.commitsImmediately = false});
    list.fill();
    QSignalSpy committed(&list, &CLibraryList::committed);
    const auto press = [&](std::initializer_list<Qt::Key> keys) {
        for (const Qt::Key key : keys)
            QTest::keyClick(&list, key);
    };
    // Timers fire in the order in which they are due, also after the computer was busy.
    std::optional<qsizetype> heard;
    const auto countAfter = [&](int milliseconds) {
        heard.reset();
        QTimer::singleShot(milliseconds, Qt::PreciseTimer, &list, [&] { heard = committed.size(); });
    };
    press({Qt::Key_Home, Qt::Key_Down, Qt::Key_Down});
    countAfter(400);
    EXPECT_TRUE(committed.isEmpty());
    EXPECT_TRUE(waitUntil([&] { return heard.has_value(); }));
    EXPECT_EQ(heard, 1) << "sooner after several keys";
    EXPECT_EQ(committed.value(0), QVariantList{1});
    committed.clear();

    countAfter(300);
    press({Qt::Key_Down});
    EXPECT_TRUE(waitUntil([&] { return heard.has_value(); }));
    EXPECT_EQ(heard, 0);
    list.flushPendingCommit();
    list.flushPendingCommit();
    EXPECT_EQ(committed, QList<QVariantList>{{2}});
    committed.clear();

    press({Qt::Key_Down, Qt::Key_Up});
    list.fill();
    letPass(700);
    EXPECT_TRUE(committed.isEmpty()) << "the item is no longer there";
}

TEST(LibraryList, FollowsTheKeyboard)
{
    List list;
    list.fill();
    QSignalSpy toggled(&list, &CLibraryList::toggled);
    const struct {
        Qt::Key key;
        int item;
        int rows;
    } steps[] = {
        {Qt::Key_End, 5, 8},   {Qt::Key_PageUp, -1, 8}, {Qt::Key_Down, 0, 8},     {Qt::Key_Left, -1, 8},
        {Qt::Key_Left, -1, 5}, {Qt::Key_Down, -1, 5},   {Qt::Key_Down, 3, 5},     {Qt::Key_Up, -1, 5},
        {Qt::Key_Up, -1, 5},   {Qt::Key_Right, -1, 8},  {Qt::Key_PageDown, 5, 8}, {Qt::Key_Space, 5, 8},
    };
    for (const auto& [key, item, rows] : steps) {
        QTest::keyClick(&list, key);
        EXPECT_EQ(list.currentItem(), item) << key;
        EXPECT_EQ(list.rowCount(), rows) << key;
    }
    EXPECT_EQ(toggled.value(0), (QVariantList{5, true}));
}

TEST(LibraryList, TakesWhatItsOwnerAllows)
{
    List list;
    list.setAcceptDrops(true);
    list.fill();
    Rows asked;
    const auto take = [&](int item, const QMimeData&, Qt::DropAction& action) {
        asked.append(item);
        action = Qt::CopyAction;
        return item != 1;
    };
    QMimeData data;
    QDragEnterEvent enter(onRow(9), Qt::CopyAction | Qt::MoveAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(&list, &enter);
    const auto moveTo = [&](int row) {
        QDragMoveEvent move(onRow(row), Qt::CopyAction | Qt::MoveAction, &data, Qt::LeftButton, {});
        QApplication::sendEvent(&list, &move);
        return move.isAccepted();
    };
    EXPECT_FALSE(moveTo(1));
    list.itemDragCheck = take;
    list.folderDragCheck = take;
    list.folderDropHandler = take;
    EXPECT_TRUE(moveTo(1));
    EXPECT_FALSE(moveTo(2));
    EXPECT_TRUE(moveTo(4));
    EXPECT_FALSE(moveTo(9));
    EXPECT_EQ(asked, (Rows{0, 1, 3}));

    QDropEvent onItem(onRow(1), Qt::CopyAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(&list, &onItem);
    EXPECT_FALSE(onItem.isAccepted());
    QApplication::sendEvent(&list, &enter);
    QDropEvent onFolder(onRow(0), Qt::CopyAction | Qt::MoveAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(&list, &onFolder);
    EXPECT_TRUE(onFolder.isAccepted());
    EXPECT_EQ(onFolder.dropAction(), Qt::CopyAction);
}

TEST(LibraryList, ScrollsWithWhatStandsBesideIt)
{
    List list, other;
    list.fill();
    other.fill();
    list.resize(476, 27 + 13 * 3);
    QScrollBar bar;
    QPushButton up, down;
    LibraryListControls controls(bar, up, down, nullptr);
    controls.setList(&other);
    controls.setList(&list);
    EXPECT_EQ(bar.maximum(), 5);
    EXPECT_EQ(bar.pageStep(), 3);
    down.click();
    EXPECT_EQ(bar.value(), 4);
    bar.setValue(5);
    EXPECT_EQ(list.scrollOffset(), 5);
    up.click();
    EXPECT_EQ(list.scrollOffset(), 4);
    up.click();
    EXPECT_EQ(list.scrollOffset(), 0);
    for (const int angle : {-60, -60, -480}) {
        QWheelEvent wheel(onRow(1), list.mapToGlobal(onRow(1)), {}, {0, angle}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&list, &wheel);
    }
    EXPECT_EQ(bar.value(), 2) << "a row for an event, a small one counts in part";
    list.allClose();
    EXPECT_EQ(bar.maximum(), 0);
    EXPECT_EQ(list.scrollOffset(), 0);
    EXPECT_EQ(other.scrollOffset(), 0);
}

namespace {

class MenuOwner : public QWidget {
    Q_OBJECT

public:
    QStringList called;

public slots:
    void allOpen() { called += "open"; }
    void allClose() { called += "close"; }
    void doCategory() { called += "category"; }
    void doBank() { called += "bank"; }
    void copyClicked() { called += "copy"; }
    void pasteClicked() { called += "paste"; }
    void renameClicked() { called += "rename"; }
    void doClearAllFavorites() { called += "clear"; }
};

struct OpenedMenu : CLibraryEventFilter {
    using CLibraryEventFilter::CLibraryEventFilter;
    using CLibraryEventFilter::fillMenu;
};

} // namespace

TEST(LibraryListMenu, OffersWhatItsListCanDo)
{
    using Rows = CLibraryEventFilter::Rows;
    using Row = CLibraryEventFilter::Row;
    for (const auto& [rows, called] : {std::pair(Rows::Folders, "open close"),
                                       {Rows::FoldersAndGrouping, "open close - bank"},
                                       {Rows::VoiceLibrary, "open close - bank - copy paste - rename - clear"}}) {
        MenuOwner owner;
        OpenedMenu filter(rows, owner, nullptr, [](Row row, const QPoint&) { return row != Row::Category; });
        QMenu menu;
        filter.fillMenu(menu, {});
        for (QAction* action : menu.actions()) {
            if (action->isSeparator())
                owner.called += "-";
            action->trigger();
        }
        EXPECT_EQ(owner.called.join(' '), called);
    }
}

TEST(VoiceTexts, SayWhereAVoiceIsListed)
{
    constexpr int none = VoiceText::noCategory;
    using Places = QList<std::tuple<int, int, bool>>;
    const struct {
        const char* text;
        const char* name;
        Places places;
    } cases[] = {
        {"17:34:Warm Pad", "Warm Pad", {{17, 34, false}, {34, 17, true}}},
        {"17:17:Twice", "Twice", {{17, none, false}}},
        {"17:256:One", "One", {{17, none, false}}},
        {"256:34:Second", "Second", {{34, none, true}}},
        {"256:256:None", "None", {{256, none, false}}},
        {"17:Short", "Short", {{17, none, false}}},
        {"Bare", "Bare", {{none, none, false}}},
        {"", "---", {{none, none, false}}},
    };
    for (const auto& [text, name, places] : cases) {
        const VoiceText voice(text);
        EXPECT_EQ(voice.name, name);
        Places found;
        for (const auto& [category, otherCategory, isSecond] : voice.places)
            found.append({category, otherCategory, isSecond});
        EXPECT_EQ(found, places) << text;
    }
}

#include "library_list_test.moc"
