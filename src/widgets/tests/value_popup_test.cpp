#include <functional>

#include <gtest/gtest.h>

#include <QApplication>
#include <QMenu>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/buttons/CSpinButton.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

const QString Name = "Part/kType";
const QString Other = "Part/kDepth";

// A list of five rows, the third of which lies over the field, with an arrow above and one below.
class ValuePopupTest : public testing::Test {
protected:
    ValuePopupTest()
    {
        memory.wheelMode = 1;
        popup.setGeometry(100, 100, 60, 10);
        popup.setSelectRect({0, 0, 50, 10});
        popup.setSpinRect({50, 0, 10, 10});
        popup.setSpinImage(paintedStrip({10, 10}, {Qt::black, Qt::black, Qt::red, Qt::red, Qt::green, Qt::green}, 2));
        popup.setPopupItems(5);
        popup.setPopupGeometry({-30, -32, 90, 74});
        popup.setNamedAddress(Name);
        window.show();
    }

    void bind(int maximum, int value)
    {
        memory.add(Name, {0, maximum, value}, 4);
        memory.add(Other, {0, 127, 50}, 4);
        memory.bind(&window, 1);
    }

    QList<int> written() { return memory.takeWrittenValues(); }

    QWidget& open()
    {
        QTest::mouseClick(&popup, Qt::LeftButton, {}, {20, 5});
        return *QApplication::activePopupWidget();
    }

    static QPoint inRow(int row, int x = 70) { return {x, 15 + 11 * row}; }
    static void click(QWidget& list, const QPoint& point) { QTest::mouseClick(&list, Qt::LeftButton, {}, point); }
    static void turnUp(QWidget& widget)
    {
        QWheelEvent event(inRow(2), inRow(2), {}, {0, 120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&widget, &event);
    }

    FakeMemoryInterface memory;
    QWidget window;
    CVPopup popup{&window};
};

struct Naming {
    const char* name;
    QString labels;
    QString shown;
    QString category;
};

class ValuePopupNames : public ValuePopupTest, public testing::WithParamInterface<Naming> {};

TEST_P(ValuePopupNames, ShowsTheNameOfTheValue)
{
    popup.setLabels(GetParam().labels);
    popup.setCategorySplit(":");
    const QSignalSpy items(&popup, SIGNAL(valueChanged(QString)));
    const QSignalSpy categories(&popup, SIGNAL(categoryChanged(QString)));
    bind(3, 2);
    EXPECT_EQ(popup.text(), GetParam().shown);
    EXPECT_EQ(items.last().first().toString(), GetParam().shown);
    EXPECT_EQ(categories.last().first().toString(), GetParam().category);
}

INSTANTIATE_TEST_SUITE_P(, ValuePopupNames,
                         testing::Values(Naming{"LabelForEachValue", "a;b;c;d", "c", ""},
                                         Naming{"EmptyLabelsCount", "a;;c;d", "c", ""},
                                         Naming{"TooFewLabels", "a;b;c", "2", ""},
                                         Naming{"Category", "a;b;Rev:Hall: big;d", "Hall: big", "Rev"}),
                         [](const auto& info) { return info.param.name; });

TEST_F(ValuePopupTest, AClickOnARowChoosesItAndClosesTheList)
{
    bind(9, 4);
    const QSignalSpy selected(&popup, SIGNAL(selected(int)));
    QWidget& list = open();
    EXPECT_EQ(written(), QList<int>()) << "opening changes nothing";
    click(list, inRow(0));
    EXPECT_EQ(written(), QList<int>{2});
    EXPECT_EQ(popup.text(), "2");
    EXPECT_EQ(selected.count(), 1);
    EXPECT_FALSE(popup.isPopupOpened());

    open();
    click(list, {-5, -5});
    EXPECT_FALSE(popup.isPopupOpened());
    EXPECT_EQ(written(), QList<int>());
}

TEST_F(ValuePopupTest, ItsArrowsLetGoWhenAMenuTakesTheFocus)
{
    bind(100, 4);
    popup.setFocusPolicy(Qt::ClickFocus);
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    popup.setFocus();
    auto* arrows = popup.findChild<CSpinButton*>();
    QTest::mousePress(arrows, Qt::LeftButton, {}, {5, 2});
    QMenu menu;
    menu.addAction("Copy");
    menu.popup({});
    EXPECT_FALSE(written().isEmpty());
    letPass(350);
    EXPECT_EQ(written(), QList<int>());
}

TEST_F(ValuePopupTest, ALoopingListShorterThanItsRowsRepeatsItsItems)
{
    popup.setLoop(true);
    popup.setPopupItems(13);
    popup.setPopupGeometry({-30, -76, 90, 162});
    bind(2, 0);
    click(open(), inRow(1));
    EXPECT_EQ(written(), QList<int>{1}) << "five rows before the first of three";
}

TEST_F(ValuePopupTest, ALoopingListWithoutItemsHasNoNext)
{
    popup.setNamedAddress("");
    popup.setLoop(true);
    turnUp(open());
    EXPECT_EQ(popup.value(), 0);
}

TEST_F(ValuePopupTest, AClickOnACategoryJumpsToItsFirstItem)
{
    popup.setCategorySplit(":");
    popup.setCategoryWidth(25);
    popup.setLabels("Rev:a;Rev:b;Dly:c;Dly:d");
    bind(3, 0);
    QWidget& list = open();
    click(list, inRow(2, 10));
    EXPECT_EQ(written(), QList<int>{2}) << "two categories stand in the second and third row";
    EXPECT_TRUE(popup.isPopupOpened());
}

TEST_F(ValuePopupTest, EscapeBringsBackWhatTheListChanged)
{
    popup.setUndoNamedAddressList(Other);
    bind(9, 4);
    QWidget& list = open();
    QTest::keyClick(&list, Qt::Key_Down);
    memory.setValue(Other, 99, 1);
    EXPECT_EQ(written(), QList<int>{5});
    QTest::keyClick(&list, Qt::Key_Escape);
    EXPECT_FALSE(popup.isPopupOpened());
    EXPECT_EQ(written(), (QList<int>{4, 50}));

    memory.bind(&window, 2);
    EXPECT_FALSE(popup.isPopupOpened());
    memory.setValue(Name, 7, 1);
    QTest::keyClick(&popup, Qt::Key_Escape);
    EXPECT_EQ(written(), QList<int>()) << "the list was opened for another part";
}

TEST_F(ValuePopupTest, EscapeLeavesAnotherSoundThatHasComeMeanwhile)
{
    popup.setUndoNamedAddressList(Other);
    bind(9, 4);
    const auto playAnother = [&](int type, int depth) {
        memory.setValue(Name, type, 1);
        memory.setValue(Other, depth, 1);
    };
    QTest::keyClick(&open(), Qt::Key_Escape);
    QWidget& list = open();
    playAnother(7, 70);
    QTest::keyClick(&list, Qt::Key_Escape);
    EXPECT_EQ(written(), QList<int>()) << "nothing was chosen";

    open();
    playAnother(4, 60);
    QTest::keyClick(&list, Qt::Key_Down);
    QTest::keyClick(&list, Qt::Key_Escape);
    EXPECT_EQ(written(), (QList<int>{5, 4, 60})) << "the sound had come before the choice";

    for (const int type : {8, 5}) { // the other sound can have the type that was chosen
        open();
        popup.setValue(4);
        QTest::keyClick(&list, Qt::Key_Down);
        QCoreApplication::processEvents();
        written();
        playAnother(type, 80 + type);
        QTest::keyClick(&list, Qt::Key_Escape);
        EXPECT_EQ(written(), QList<int>()) << "the sound has come after it";
    }
}

TEST_F(ValuePopupTest, RestingOnAnArrowScrollsToTheEndAsOneUndoStep)
{
    popup.setLoop(true);
    bind(6, 6);
    QWidget& list = open();
    QTest::mouseMove(&list, inRow(5));
    EXPECT_TRUE(waitUntil([&] { return popup.value() == 6 && !written().isEmpty(); }));
    letPass(250);
    EXPECT_EQ(popup.value(), 6) << "it goes round only at the first step";
    EXPECT_EQ(memory.undoSteps.size(), 1);
}

TEST_F(ValuePopupTest, AFingerOrAPenScrollsOnlyWhileItPressesAnArrow)
{
    const QPoint arrow = inRow(5);
    bind(50, 4);
    for (const QPointingDevice* device : touchScreenAndPen()) {
        memory.setValue(Name, 4, 1);
        QWidget& list = open();
        const auto send = [&](QEvent::Type type) { sendMouse(list, type, arrow, {}, device); };
        send(QEvent::MouseButtonPress);
        send(QEvent::MouseButtonRelease);
        QMouseEvent above(QEvent::MouseMove, arrow, list.mapToGlobal(arrow), Qt::NoButton, Qt::NoButton, {}, device);
        QApplication::sendEvent(&list, &above);
        letPass(400);
        EXPECT_EQ(written(), QList<int>{5}) << "a tap is one step";

        send(QEvent::MouseButtonPress);
        EXPECT_TRUE(waitUntil([&] { return popup.value() >= 8; }));
        send(QEvent::MouseButtonRelease);
        popup.popupClose();
        written();
    }
}

struct WheelSense {
    const char* name;
    int mode;
    int closed;
    int open;
};

class ValuePopupWheel : public ValuePopupTest, public testing::WithParamInterface<WheelSense> {};

TEST_P(ValuePopupWheel, TurnedUpwardsFollowsThePreferences)
{
    memory.wheelMode = GetParam().mode;
    bind(9, 4);
    turnUp(popup);
    EXPECT_EQ(written(), QList<int>{GetParam().closed});
    memory.setValue(Name, 4, 1);
    turnUp(open());
    EXPECT_EQ(written(), QList<int>{GetParam().open});
}

INSTANTIATE_TEST_SUITE_P(, ValuePopupWheel,
                         testing::Values(WheelSense{"IncInc", 0, 5, 5}, WheelSense{"IncDec", 1, 5, 3},
                                         WheelSense{"DecInc", 2, 3, 5}, WheelSense{"DecDec", 3, 3, 3}),
                         [](const auto& info) { return info.param.name; });

TEST_F(ValuePopupTest, WithoutParameterTheValueIsTheIndexOfALabel)
{
    popup.setNamedAddress("");
    popup.setLabels("Circular;Relative;Linear");
    EXPECT_EQ(popup.text(), "Circular");
    click(open(), inRow(4));
    EXPECT_EQ(popup.value(), 2);
    EXPECT_EQ(popup.text(), "Linear");

    auto* spin = popup.findChild<CSpinButton*>();
    ASSERT_TRUE(spin) << "back from the list";
    EXPECT_EQ(spin->geometry(), popup.spinRect());
    QTest::mouseClick(spin, Qt::LeftButton, {}, {5, 8});
    EXPECT_EQ(popup.text(), "Relative");
    popup.setLabels("One");
    EXPECT_EQ(popup.text(), "One");
    EXPECT_EQ(popup.maximum(), 0);
}

TEST_F(ValuePopupTest, ShowsTheStoredValueWhenAWriteIsRefused)
{
    bind(9, 4);
    memory.refusesWrites = true;
    QTest::keyClick(&popup, Qt::Key_Up);
    EXPECT_EQ(popup.value(), 4);
    EXPECT_EQ(popup.findChild<CSpinButton*>()->value(), 4);
}

TEST_F(ValuePopupTest, TheStripesMoveWithTheItemsUnderTheChosenRow)
{
    popup.setOddLineColor(Qt::blue);
    popup.setEvenLineColor(Qt::green);
    popup.setSelectBackgroundColor(Qt::red);
    bind(9, 4);
    QWidget& list = open();
    QTest::mouseMove(&list, {5, 5});
    const auto colors = [&] {
        return QList<QColor>{shownColor(list, inRow(1)), shownColor(list, inRow(2)), shownColor(list, inRow(3)),
                             shownColor(list, inRow(4))};
    };
    EXPECT_EQ(colors(), (QList<QColor>{Qt::blue, Qt::red, Qt::blue, Qt::green}));
    memory.setValue(Name, 5, 1);
    EXPECT_EQ(colors(), (QList<QColor>{Qt::green, Qt::red, Qt::green, Qt::blue}));
    memory.setValue(Name, 9, 1);
    EXPECT_EQ(colors(), (QList<QColor>{Qt::green, Qt::red, QColor(), QColor()}));
}

TEST_F(ValuePopupTest, TheStripesMoveTheWayThatTheCallerSays)
{
    popup.setOddLineColor(Qt::blue);
    popup.setEvenLineColor(Qt::green);
    popup.setLoop(true);
    bind(8, 4);
    QWidget& list = open();
    const auto set = [&](int value) { memory.setValue(Name, value, 1); };
    const struct {
        std::function<void()> change;
        int value;
        QColor above;
    } steps[] = {
        {[&] { popup.setUpward(), set(5); }, 5, Qt::green},
        {[&] { set(4); }, 4, Qt::green}, // 8 steps
        {[&] { popup.setDownward(), set(5); }, 5, Qt::green},
        {[&] { QTest::keyClick(&list, Qt::Key_Down); }, 6, Qt::blue},
        {[&] { set(5); }, 5, Qt::blue},
        {[&] { popup.popupClose(), open(), set(6); }, 6, Qt::green},
        {[&] { set(5); }, 5, Qt::blue},
    };
    for (const auto& [change, value, above] : steps) {
        change();
        EXPECT_EQ(popup.value(), value);
        EXPECT_EQ(shownColor(list, inRow(1)), above) << value;
    }
}

} // namespace
