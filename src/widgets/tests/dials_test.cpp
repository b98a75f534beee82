#include <gtest/gtest.h>

#include <QMouseEvent>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "memapi/param_info.h"
#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/value_fields/CPopupDial.h"

namespace {

const QString Name = "Part/kVolume";

enum : int { Direct, Relative, Linear }; // knob modes

class Memory : public FakeMemoryInterface {
public:
    bool MAPI_guideMode() override { return guide; }

    bool guide = false;
};

class DialTest : public testing::Test {
protected:
    DialTest()
    {
        window.resize(200, 200);
        dial.setGeometry(80, 80, 40, 40);
        dial.setNamedAddress(Name);
    }

    void bind(int maximum, int value, int knobMode)
    {
        memory.add(Name, {0, maximum, value});
        memory.knobMode = IMemAPI::KnobMode(knobMode);
        memory.bind(&window);
    }

    QList<int> written() { return memory.takeWrittenValues(); }

    void press(const QPoint& position, Qt::KeyboardModifiers modifiers = {})
    {
        sendMouse(dial, QEvent::MouseButtonPress, position, modifiers);
    }
    void move(const QPoint& position, Qt::KeyboardModifiers modifiers = {})
    {
        sendMouse(dial, QEvent::MouseMove, position, modifiers);
    }
    void release(const QPoint& position) { sendMouse(dial, QEvent::MouseButtonRelease, position); }

    // A movement of the hidden pointer.
    void push(const QPoint& way, Qt::KeyboardModifiers modifiers = {})
    {
        QCursor::setPos(QCursor::pos() + way);
        move({20, 20}, modifiers);
    }

    Memory memory;
    QWidget window;
    CPopupDial dial{&window};
};

TEST_F(DialTest, PointsAtThePointerInDirectMode)
{
    bind(100, 10, Direct);
    press({20, 0});
    EXPECT_EQ(dial.value(), 50);
    move({40, 20});
    EXPECT_EQ(dial.value(), 80);
    move({21, 40});
    EXPECT_EQ(dial.value(), 100) << "at the dead zone";
    move({19, 40});
    EXPECT_EQ(dial.value(), 100) << "it does not leap over the dead zone";
    release({19, 40});
    press({19, 40});
    EXPECT_EQ(dial.value(), 0);
    EXPECT_EQ(written(), (QList<int>{50, 80, 100, 0}));
}

TEST_F(DialTest, PointsAtThePointerThatComesFromItsMiddle)
{
    bind(100, 10, Direct);
    for (const int aside : {1, -1}) {
        press({20, 21});
        move({20 + 3 * aside, 20});
        move({20 + 20 * aside, 20});
        EXPECT_EQ(dial.value(), 50 + 30 * aside);
        release({20 + 20 * aside, 20});
    }
}

TEST_F(DialTest, TurnsWithThePointerInRelativeMode)
{
    bind(100, 10, Relative);
    press({20, 0});
    move({20, 0});
    EXPECT_EQ(written(), QList<int>());
    move({40, 20}); // by 90 of 300 degrees
    EXPECT_EQ(dial.value(), 40);
    move({20, 40}, Qt::ShiftModifier);
    EXPECT_EQ(dial.value(), 48) << "a quarter of the way";
    move({20, 40});
    EXPECT_EQ(dial.value(), 48) << "goes on from here";
    move({0, 20});
    EXPECT_EQ(dial.value(), 78);
}

TEST_F(DialTest, FollowsTheWayOfTheHiddenPointerInLinearMode)
{
    bind(127, 64, Linear);
    const QPoint origin = window.mapToGlobal(QPoint(90, 90));
    QCursor::setPos(origin);
    press({10, 10});
    move({20, 20});
    EXPECT_EQ(written(), QList<int>());
    EXPECT_EQ(dial.cursor().shape(), Qt::BlankCursor);
    push({3, -2});
    push({-1, 0});
    push({0, 4}, Qt::ShiftModifier);
    EXPECT_EQ(written(), (QList<int>{69, 68, 67}));
    push({0, -500});
    push({0, 1});
    EXPECT_EQ(written(), (QList<int>{127, 126}));
    release({20, 20});
    EXPECT_EQ(QCursor::pos(), origin);
    EXPECT_NE(dial.cursor().shape(), Qt::BlankCursor);
}

TEST_F(DialTest, LeavesThePointerVisibleWhenItIsHiddenInADrag)
{
    bind(127, 64, Linear);
    window.show();
    press({10, 10});
    window.hide();
    EXPECT_NE(dial.cursor().shape(), Qt::BlankCursor);
}

struct SmallRange {
    int maximum;
    int pixelsForOneValue;
};

class DialSpeed : public DialTest, public testing::WithParamInterface<SmallRange> {};

TEST_P(DialSpeed, IsLowerInSmallRanges)
{
    const auto [maximum, pixels] = GetParam();
    bind(maximum, 4, Linear);
    press({20, 20});
    push({0, 1 - pixels});
    EXPECT_EQ(dial.value(), 4);
    push({0, -1});
    EXPECT_EQ(dial.value(), 5);
}

INSTANTIATE_TEST_SUITE_P(, DialSpeed,
                         testing::Values(SmallRange{8, 8}, SmallRange{16, 4}, SmallRange{32, 2}, SmallRange{33, 1}),
                         [](const auto& info) { return "UpTo" + std::to_string(info.param.maximum); });

TEST_F(DialTest, WheelAndKeysStepTheValue)
{
    bind(127, 64, Direct);
    dial.setSingleStep(5);
    QWheelEvent notch({20, 20}, {}, {}, {0, -120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&dial, &notch);
    for (const Qt::Key key : {Qt::Key_Up, Qt::Key_Left, Qt::Key_PageUp, Qt::Key_PageDown})
        QTest::keyClick(&dial, key);
    EXPECT_EQ(written(), (QList<int>{63, 68, 63, 73, 63}));
}

TEST_F(DialTest, TakesBackWhatTheMemoryMadeOfItsValue)
{
    bind(127, 3, Direct);
    memory.largestStored = 4;
    dial.setValue(9);
    EXPECT_EQ(dial.value(), 4);
    EXPECT_EQ(memory.writes.size(), 1U);
}

TEST_F(DialTest, TellsOfTheValuesItShowsAndWritesResetsAndPastes)
{
    bind(127, 64, Direct);
    const QSignalSpy values(&dial, SIGNAL(memoryAPIValueChange(int)));
    const QSignalSpy texts(&dial, SIGNAL(textualValueChange(QString)));
    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    memory.setValue(Name, 30);
    dial.copyParameters(stream, 0);
    EXPECT_EQ(values.last().first().toInt(), 30);
    EXPECT_EQ(texts.last().first().toString(), "30");
    EXPECT_EQ(written(), QList<int>());

    dial.reset2defaults(0);
    EXPECT_EQ(written(), QList<int>{64});
    stream.device()->reset();
    dial.pasteParameters(stream, 0);
    EXPECT_EQ(written(), QList<int>{30});
    EXPECT_EQ(dial.value(), 30);
}

struct DialLook {
    const char* name;
    int disabledRow;
    bool inverted;
    QList<QColor> atMinimumMiddleMaximum;
    QColor disabled;
};

class DialLooks : public DialTest, public testing::WithParamInterface<DialLook> {};

TEST_P(DialLooks, ShowsTheRowOfItsValue)
{
    const DialLook& look = GetParam();
    dial.setCombinedImage(paintedStrip({40, 40}, {Qt::red, Qt::green, Qt::blue}));
    dial.setnSubImages(3);
    dial.setDisabledImageIndex(look.disabledRow);
    dial.setInverted(look.inverted);
    QList<QColor> shown;
    for (const int value : {0, 50, 99}) {
        dial.setValue(value);
        shown.append(shownColor(dial));
    }
    EXPECT_EQ(shown, look.atMinimumMiddleMaximum);
    dial.setEnabled(false);
    EXPECT_EQ(shownColor(dial), look.disabled);
}

const QColor Red = Qt::red;
const QColor Green = Qt::green;
const QColor Blue = Qt::blue;
const QColor BlueInGrey(50, 50, 50);
const QColor RedInGrey(142, 142, 142);

INSTANTIATE_TEST_SUITE_P(, DialLooks,
                         testing::Values(DialLook{"Plain", -1, false, {Red, Green, Blue}, BlueInGrey},
                                         DialLook{"Inverted", -1, true, {Blue, Green, Red}, RedInGrey},
                                         DialLook{"DisabledFirst", 0, false, {Green, Blue, Blue}, Red},
                                         DialLook{"DisabledFirstInverted", 0, true, {Blue, Green, Green}, Red},
                                         DialLook{"DisabledLast", 2, false, {Red, Green, Green}, Blue}),
                         [](const auto& info) { return info.param.name; });

TEST_F(DialTest, ShowsItsValueInATipUnderThePointer)
{
    bind(127, 64, Direct);
    dial.setNumberToolTip(true);
    auto* tip = window.findChild<QLabel*>();
    ASSERT_TRUE(tip);
    window.show();
    EXPECT_FALSE(tip->isVisible());
    QEnterEvent enter({}, {}, {});
    QApplication::sendEvent(&dial, &enter);
    EXPECT_TRUE(tip->isVisible());
    memory.setValue(Name, 99);
    EXPECT_EQ(tip->text(), "99");
    QEvent leave(QEvent::Leave);
    QApplication::sendEvent(&dial, &leave);
    EXPECT_FALSE(tip->isVisible());
}

class PopupDialTest : public DialTest {
protected:
    PopupDialTest()
    {
        memory.guide = true;
        dial.setPopupImage(paintedStrip({80, 80}, {Qt::red, Qt::green}));
        dial.setnSubImages(2);
        dial.setPopupLabelRect({20, 60, 40, 15});
        QCursor::setPos(window.mapToGlobal(QPoint(195, 195)));
        window.show();
    }

    CDial* large() const { return window.findChildren<CDial*>(Qt::FindDirectChildrenOnly).value(1); }
    bool isOpen() const { return large() && large()->isVisible(); }
    bool closes()
    {
        return waitUntil([this] { return !isOpen(); });
    }
};

TEST_F(PopupDialTest, OpensOverTheSmallKnobWithoutChangingTheValue)
{
    bind(100, 10, Direct);
    QSignalSpy opened(&dial, SIGNAL(popupOpened(CPopupDial*)));
    press({20, 0});
    ASSERT_TRUE(isOpen());
    EXPECT_EQ(large()->geometry(), QRect(60, 60, 80, 80));
    EXPECT_EQ(opened.count(), 1);
    EXPECT_EQ(written(), QList<int>());
    move({20, 0});
    EXPECT_EQ(written(), QList<int>{50});
    EXPECT_EQ(large()->value(), 50);
    release({20, 0});
    EXPECT_TRUE(isOpen());

    large()->setValue(20);
    EXPECT_EQ(written(), QList<int>{20});
    EXPECT_EQ(dial.value(), 20);
    QTest::keyClick(large(), Qt::Key_Escape);
    EXPECT_TRUE(closes());
}

// The second click lands on the large knob.
TEST_F(PopupDialTest, TurnsNothingWithADoubleClickButFollowsADragThatBeginsWithOne)
{
    bind(100, 10, Direct);
    press({20, 0});
    release({20, 0});
    ASSERT_TRUE(isOpen());
    for (const int way : {2, 40}) {
        sendMouse(*large(), QEvent::MouseButtonDblClick, {40, 20});
        sendMouse(*large(), QEvent::MouseMove, {40 + way, 20});
        sendMouse(*large(), QEvent::MouseMove, {40 + way, 20 + way / 2});
        EXPECT_EQ(written(), way == 2 ? QList<int>() : QList<int>({71, 80}));
        sendMouse(*large(), QEvent::MouseButtonRelease, {40, 20});
    }
}

// It lies where the knob never points, so a leap there would go to an end of the range.
TEST_F(PopupDialTest, TurnsNothingWithAClickOnItsNumberButFollowsADragFromThere)
{
    bind(100, 10, Direct);
    press({20, 0});
    release({20, 0});
    ASSERT_TRUE(isOpen());
    sendMouse(*large(), QEvent::MouseButtonPress, {45, 68});
    sendMouse(*large(), QEvent::MouseMove, {46, 68});
    sendMouse(*large(), QEvent::MouseButtonRelease, {46, 68});
    EXPECT_EQ(written(), QList<int>());
    sendMouse(*large(), QEvent::MouseButtonPress, {45, 68});
    sendMouse(*large(), QEvent::MouseMove, {80, 40});
    EXPECT_EQ(written(), QList<int>{80});
}

TEST_F(PopupDialTest, TheVeryFirstPressKnowsTheKnobMode)
{
    bind(100, 10, Relative);
    press({20, 0});
    move({20, 1});
    EXPECT_EQ(written(), QList<int>());
    move({40, 20});
    EXPECT_EQ(written(), QList<int>{40});
}

TEST_F(PopupDialTest, StaysOpenWhereTheButtonIsReleasedOnIt)
{
    bind(100, 10, Direct);
    const QPoint corner(-18, -18);
    press({20, 0});
    release(corner);
    EXPECT_FALSE(dial.popup()) << "it is closing";
    press({20, 0});
    release({20, 0});
    EXPECT_TRUE(closes());
    EXPECT_EQ(written(), QList<int>());

    dial.setCirclePopup(false);
    press({20, 0});
    release(corner);
    EXPECT_TRUE(dial.popup());
    letPass(250);
    EXPECT_TRUE(isOpen());
}

TEST_F(PopupDialTest, TurnsToAnotherPartWithItsOwner)
{
    memory.add(Name, {0, 100, 10}, 2);
    memory.bind(&window, 0);
    press({20, 0});
    memory.setValue(Name, 70, 1);
    EXPECT_EQ(large()->value(), 10);
    memory.bind(&dial, 1);
    EXPECT_EQ(large()->value(), 70);
    large()->setValue(80);
    EXPECT_EQ(memory.value(Name, 0), 10);
    EXPECT_EQ(memory.value(Name, 1), 80);
}

TEST_F(PopupDialTest, WorksWithoutAParameterAndWithoutGuide)
{
    dial.setRange(0, 100);
    press({20, 0});
    ASSERT_TRUE(isOpen());
    large()->setValue(30);
    EXPECT_EQ(dial.value(), 30);
    dial.setValue(40);
    EXPECT_EQ(large()->value(), 40);
    dial.hide();
    EXPECT_TRUE(closes());

    dial.show();
    dial.setPopup(false);
    press({20, 0});
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(dial.value(), 50);
}

TEST_F(PopupDialTest, ShortensTheTextOfItsValue)
{
    dial.setReplaceBefore("Hz$");
    dial.setPopupLabelText("12Hz");
    EXPECT_EQ(dial.popupLabelText(), "12");
    dial.setPopupLabelText("twelve thousand and more");
    EXPECT_TRUE(dial.popupLabelText().endsWith("..."));
    EXPECT_LE(dial.fontMetrics().horizontalAdvance(dial.popupLabelText()), 40);
}

} // namespace
