#include <gtest/gtest.h>

#include <QApplication>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "memapi/param_info.h"
#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/sliders/CTwinSlider.h"

namespace {

const QString Name = "Part/kVolume";

enum : int { Jump, KnobOnly, Creep, Relative }; // slider modes

class Memory : public FakeMemoryInterface {
public:
    // The upper half of the way is the last tenth of the range.
    HRESULT MAPI_faderConvertLinearToNonLinear(int& value, short, short, int position) override
    {
        const int half = value / 2;
        value = position < half ? position * 90 / half : 90 + (position - half) * 10 / half;
        return hasLaw ? S_OK : E_FAIL;
    }
    HRESULT MAPI_faderConvertNonLinearToLinear(int& position, short, short, int value) override
    {
        const int half = position / 2;
        position = value < 90 ? value * half / 90 : half + (value - 90) * half / 10;
        return hasLaw ? S_OK : E_FAIL;
    }

    bool hasLaw = false;
};

class SliderTest : public testing::Test {
protected:
    SliderTest() { window.resize(200, 200); }

    QList<int> written() { return memory.takeWrittenValues(); }

    Memory memory;
    QWidget window;
};

// A horizontal fader, whose knob of 9 pixels has 100 pixels to move.
class FaderTest : public SliderTest {
protected:
    FaderTest()
    {
        fader.setGeometry(10, 10, 109, 15);
        fader.setOrientation(Qt::Horizontal);
        fader.setKnobSlider({0, 0, 9, 9});
        fader.setNamedAddress(Name);
    }

    void bind(int maximum, int value, int mode = KnobOnly)
    {
        memory.add(Name, {0, maximum, value}, 2);
        memory.sliderMode = IMemAPI::SliderMode(mode);
        memory.bind(&window);
    }

    void press(int x, Qt::KeyboardModifiers modifiers = {})
    {
        sendMouse(fader, QEvent::MouseButtonPress, {x, 5}, modifiers);
    }
    void move(int x, Qt::KeyboardModifiers modifiers = {}) { sendMouse(fader, QEvent::MouseMove, {x, 5}, modifiers); }
    void release(int x) { sendMouse(fader, QEvent::MouseButtonRelease, {x, 5}); }
    void push(int pixels) // a movement of the hidden pointer
    {
        QCursor::setPos(QCursor::pos() + QPoint(pixels, 0));
        move(0);
    }

    CFader fader{&window};
};

TEST_F(FaderTest, KeepsItsValueUntilTheKnobMoves)
{
    bind(1000, 504);
    const QSignalSpy pressed(&fader, SIGNAL(sliderPressed()));
    const QSignalSpy released(&fader, SIGNAL(sliderReleased()));
    press(54);
    move(54);
    release(54);
    EXPECT_EQ(memory.value(Name), 504);
    EXPECT_EQ(pressed.count(), 1);
    EXPECT_EQ(released.count(), 2);

    press(54);
    move(55);
    move(54);
    release(54);
    move(80);
    EXPECT_EQ(written(), (QList<int>{504, 504, 510, 500}));
}

TEST_F(FaderTest, StopsAtTheEndsOfItsWay)
{
    bind(127, 126);
    press(102);
    move(500);
    EXPECT_EQ(fader.value(), 127);
    move(-500);
    EXPECT_EQ(fader.value(), 0);
}

struct PressBeside {
    int mode;
    int pressed;
    int draggedByTen;
};

class FaderModes : public FaderTest, public testing::WithParamInterface<PressBeside> {};

TEST_P(FaderModes, DecideOnAPressBesideTheKnob)
{
    const PressBeside& expected = GetParam();
    bind(100, 20, expected.mode);
    press(70);
    EXPECT_EQ(fader.value(), expected.pressed);
    if (expected.mode == Relative)
        push(10);
    else
        move(80);
    EXPECT_EQ(fader.value(), expected.draggedByTen);
}

INSTANTIATE_TEST_SUITE_P(, FaderModes,
                         testing::Values(PressBeside{Jump, 66, 76}, PressBeside{KnobOnly, 20, 20},
                                         PressBeside{Creep, 21, 21}, PressBeside{Relative, 20, 30}));

TEST_F(FaderTest, ARelativeDragCanLeaveThePointerWhereItIs)
{
    bind(100, 20, Relative);
    fader.setUseBlankCursor(false);
    const QPoint pointer = QCursor::pos();
    press(70);
    move(80);
    EXPECT_EQ(fader.value(), 30);
    EXPECT_EQ(QCursor::pos(), pointer);
}

TEST_F(FaderTest, CreepsToThePointerWhileItIsPressed)
{
    bind(100, 20, Creep);
    press(30); // 6 pixels from the middle of the knob
    EXPECT_TRUE(waitUntil([this] { return fader.value() == 26; }));
    letPass(100);
    EXPECT_EQ(written(), (QList<int>{20, 21, 22, 23, 24, 25, 26}));
    release(30);
    press(0);
    release(0);
    letPass(600);
    EXPECT_EQ(fader.value(), 25);

    press(0);
    memory.bind(&window, 1); // another part
    letPass(600);
    EXPECT_EQ(memory.value(Name, 1), 20);
}

TEST_F(FaderTest, FollowsASecondGrabAtOnce)
{
    bind(100, 20);
    QTest::mouseClick(&fader, Qt::LeftButton, {}, {24, 5});
    sendMouse(fader, QEvent::MouseButtonDblClick, {24, 5});
    move(34);
    EXPECT_EQ(fader.value(), 30);
    release(34);
}

TEST_F(FaderTest, HidesThePointerInRelativeMode)
{
    bind(100, 95, Relative);
    const QPoint origin = window.mapToGlobal(QPoint(30, 15));
    QCursor::setPos(origin);
    press(20);
    EXPECT_EQ(fader.cursor().shape(), Qt::BlankCursor);
    push(50);
    push(-1);
    EXPECT_EQ(fader.value(), 99) << "the way back counts at once";
    release(20);
    EXPECT_EQ(QCursor::pos(), origin);
    EXPECT_NE(fader.cursor().shape(), Qt::BlankCursor);
}

TEST_F(FaderTest, MovesAtAQuarterOfTheSpeedWithShift)
{
    bind(1000, 500);
    press(54, Qt::ShiftModifier);
    move(58, Qt::ShiftModifier);
    EXPECT_EQ(fader.value(), 510);
    move(354, Qt::ShiftModifier); // 100 pixels past the end
    EXPECT_EQ(fader.value(), 1000);
    move(255, Qt::ShiftModifier);
    EXPECT_EQ(fader.value(), 1000);
    move(250, Qt::ShiftModifier);
    EXPECT_EQ(fader.value(), 990);
    QTest::keyRelease(&fader, Qt::Key_Shift);
    release(250);
    EXPECT_EQ(fader.value(), 990);
}

struct Turn {
    const char* name;
    Qt::Orientation orientation;
    bool flipped;
    QList<int> angles;
    int value; // from 50
};

class FaderWheel : public FaderTest, public testing::WithParamInterface<Turn> {};

TEST_P(FaderWheel, TurnsTheKnobUpwards)
{
    const Turn& turn = GetParam();
    bind(100, 50);
    fader.setOrientation(turn.orientation);
    fader.setHorDir(turn.orientation == Qt::Horizontal);
    fader.setFlipValues(turn.flipped);
    fader.setEntireSliderSize({0, 0, 50, 15});
    for (const int angle : turn.angles)
        turnWheel(fader, {5, 5}, angle);
    turnWheel(fader, {60, 5}, 120);
    EXPECT_EQ(fader.value(), turn.value);
}

INSTANTIATE_TEST_SUITE_P(, FaderWheel,
                         testing::Values(Turn{"Notch", Qt::Horizontal, false, {120}, 60},
                                         Turn{"HalfANotch", Qt::Horizontal, false, {-60}, 45},
                                         Turn{"SmallParts", Qt::Horizontal, false, {5, 5, 5}, 51},
                                         Turn{"PastTheEnd", Qt::Horizontal, false, {1200}, 100},
                                         Turn{"VerticalMaximumAtTheTop", Qt::Vertical, true, {120}, 60},
                                         Turn{"VerticalMinimumAtTheTop", Qt::Vertical, false, {120}, 40}),
                         [](const auto& info) { return info.param.name; });

TEST_F(FaderTest, KeysStepTheValue)
{
    bind(127, 64);
    for (const Qt::Key key : {Qt::Key_Up, Qt::Key_Left, Qt::Key_PageUp, Qt::Key_PageDown, Qt::Key_Home, Qt::Key_End})
        QTest::keyClick(&fader, key);
    EXPECT_EQ(written(), (QList<int>{65, 64, 74, 64, 0, 127}));
}

TEST_F(FaderTest, FollowsTheMemoryAndWritesOnlyResetsAndPastes)
{
    const QSignalSpy positions(&fader, SIGNAL(changePos(int)));
    const QSignalSpy texts(&fader, SIGNAL(textualValueChange(QString)));
    bind(200, 0);
    EXPECT_EQ(positions.count(), 1) << "the first value may be the one it has";
    memory.setValue(Name, 50);
    EXPECT_EQ(fader.maxValue(), 200);
    EXPECT_EQ(positions.last().first().toInt(), 25);
    EXPECT_EQ(texts.last().first().toString(), "50");
    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    fader.copyParameters(stream, 0);
    EXPECT_EQ(written(), QList<int>());

    fader.reset2defaults(0);
    stream.device()->reset();
    fader.pasteParameters(stream, 0);
    EXPECT_EQ(written(), (QList<int>{0, 50}));

    memory.largestStored = 120;
    fader.setValue(150);
    EXPECT_EQ(fader.value(), 120) << "the memory has clipped it";
}

TEST_F(FaderTest, MakesATypedNumberAnUndoStep)
{
    bind(127, 64);
    fader.acceptNum(64);
    EXPECT_TRUE(memory.undoSteps.empty());
    fader.acceptNum(300);
    ASSERT_EQ(memory.undoSteps.size(), 1U);
    QDataStream step(memory.undoSteps[0]);
    EXPECT_EQ(TParamInfoReader(&step).value, 64);
    EXPECT_EQ(written(), QList<int>{127});
}

TEST_F(FaderTest, TellsItsTextLaterWhileItsSignalsAreBlocked)
{
    QSignalSpy texts(&fader, SIGNAL(textualValueChange(QString)));
    fader.blockSignals(true);
    fader.setValue(7);
    fader.blockSignals(false);
    ASSERT_TRUE(waitUntil([&] { return !texts.isEmpty(); }));
    EXPECT_EQ(texts.last().first().toString(), "7");
}

struct Law {
    const char* name;
    int minimum;
    int maximum;
    bool flipped;
    bool stopsInTheCentre;
    bool hasOwnLaw;
    QList<int> atStartMiddleAndEnd;
};

class FaderLaws : public FaderTest, public testing::WithParamInterface<Law> {};

TEST_P(FaderLaws, TurnPositionsIntoValuesAndBack)
{
    const Law& law = GetParam();
    memory.add(Name, {law.minimum, law.maximum, law.maximum});
    memory.hasLaw = law.hasOwnLaw;
    memory.bind(&window);
    fader.setFlipValues(law.flipped);
    fader.setStopCenterAbsolutely(law.stopsInTheCentre);
    const QList<int> places = {0, 50, 100};
    QList<int> values;
    QList<int> positions;
    for (const int place : places) {
        values.append(fader.valueFromPosition(place));
        positions.append(fader.positionFromValue(values.last()));
    }
    EXPECT_EQ(values, law.atStartMiddleAndEnd);
    EXPECT_EQ(positions, places);
}

INSTANTIATE_TEST_SUITE_P(, FaderLaws,
                         testing::Values(Law{"Linear", 0, 127, false, false, false, {0, 64, 127}},
                                         Law{"Flipped", 0, 127, true, false, false, {127, 63, 0}},
                                         Law{"FlippedAroundZero", -63, 63, true, false, false, {63, 0, -63}},
                                         Law{"FlippedBelowZero", -100, 0, true, false, false, {0, -50, -100}},
                                         Law{"FlippedWithCentre", 0, 127, true, true, false, {127, 64, 0}},
                                         Law{"OfTheMemory", 0, 100, false, false, true, {0, 90, 100}},
                                         Law{"OfTheMemoryFlipped", 0, 100, true, false, true, {100, 90, 0}}),
                         [](const auto& info) { return info.param.name; });

TEST_F(FaderTest, ShowsTheFrameOfItsValue)
{
    fader.setEntireSliderSize({1, 3, 50, 9});
    fader.setStripPixmap(paintedStrip({50, 9}, {Qt::red, Qt::green, Qt::blue}));
    bind(100, 0);
    EXPECT_EQ(shownColor(fader, {0, 3}), QColor());
    QList<QColor> shown;
    for (const int value : {0, 50, 100}) {
        memory.setValue(Name, value);
        shown.append(shownColor(fader, {1, 3}));
    }
    EXPECT_EQ(shown, (QList<QColor>{Qt::red, Qt::green, Qt::blue}));
}

TEST_F(FaderTest, MovesItsKnobAlongTheSlideRange)
{
    bind(100, 100, Creep);
    fader.setOrientation(Qt::Vertical);
    fader.setGeometry(0, 0, 17, 120);
    fader.setSlideRange({3, 6, 11, 107});
    fader.setEntireSliderSize({3, 3, 11, 113});
    fader.setThumbImage(paintedStrip({11, 7}, {Qt::red, Qt::blue}));
    fader.setnSubImages(2);
    EXPECT_EQ(shownColor(fader, {3, 105}), QColor());
    EXPECT_EQ(shownColor(fader, {3, 106}), QColor(Qt::red));
    fader.setEnabled(false);
    EXPECT_EQ(shownColor(fader, {13, 112}), QColor(Qt::blue));
    fader.setEnabled(true);
    sendMouse(fader, QEvent::MouseButtonPress, {8, 109});
    sendMouse(fader, QEvent::MouseMove, {8, 59});
    EXPECT_EQ(fader.value(), 50);
}

TEST_F(SliderTest, APlainSliderMovesByPagesAndCanWaitForTheRelease)
{
    CSlider slider(&window);
    slider.resize(20, 200);
    sendMouse(slider, QEvent::MouseButtonPress, {5, 190});
    EXPECT_EQ(slider.value(), 10);
    EXPECT_TRUE(waitUntil([&] { return slider.value() == 30; }));
    sendMouse(slider, QEvent::MouseButtonRelease, {5, 190});

    slider.setValue(0);
    slider.setTracking(false);
    sendMouse(slider, QEvent::MouseButtonPress, {5, 1});
    sendMouse(slider, QEvent::MouseMove, {5, 300});
    EXPECT_EQ(slider.value(), 0);
    sendMouse(slider, QEvent::MouseButtonRelease, {5, 300});
    EXPECT_EQ(slider.value(), 99);
}

const QString Low = "Part/kLow";
const QString High = "Part/kHigh";

// Two knobs of 7 pixels with 100 pixels to move, from 6 on.
class TwinSliderTest : public SliderTest {
protected:
    TwinSliderTest()
    {
        twin.setGeometry(0, 0, 119, 17);
        twin.setSliderImage(paintedStrip({7, 11}, {Qt::red}));
        twin.setMoveDomain({6, 3, 107, 11});
        twin.setEntireSliderSize({3, 3, 113, 11});
        twin.setFillColor(Qt::blue);
        twin.setFillColorAlpha(255);
        twin.setFillRect({0, 0, 107, 8});
        twin.setLowAddress(Low);
        twin.setHighAddress(High);
        twin.setNamedAddress(High);
    }

    void bind(int low, int high)
    {
        memory.add(Low, {0, 100, low});
        memory.add(High, {0, 100, high});
        memory.bind(&window);
        window.show();
    }

    void drag(int from, int to)
    {
        sendMouse(twin, QEvent::MouseButtonPress, {from, 8});
        sendMouse(twin, QEvent::MouseMove, {to, 8});
        sendMouse(twin, QEvent::MouseButtonRelease, {to, 8});
    }

    QList<int> limits() { return {memory.value(Low), memory.value(High)}; }

    CTwinSlider twin{&window};
};

TEST_F(TwinSliderTest, MovesTheKnobUnderThePointer)
{
    bind(20, 80);
    drag(29, 59);
    EXPECT_EQ(limits(), (QList<int>{50, 80}));
    drag(89, 59);
    EXPECT_EQ(limits(), (QList<int>{50, 50}));
    drag(59, 49);
    EXPECT_EQ(limits(), (QList<int>{50, 40})) << "of two in one place, the one that moved last";
    drag(1, 20);
    EXPECT_EQ(limits(), (QList<int>{50, 40}));
}

TEST_F(TwinSliderTest, AChangeFromOutsideDoesNotInterruptADrag)
{
    bind(20, 80);
    memory.sliderMode = IMemAPI::SliderMode(Relative);
    sendMouse(twin, QEvent::MouseButtonPress, {29, 8});
    EXPECT_EQ(twin.cursor().shape(), Qt::BlankCursor);
    memory.setValue(High, 90);
    QCursor::setPos(QCursor::pos() + QPoint(5, 0));
    sendMouse(twin, QEvent::MouseMove, {});
    sendMouse(twin, QEvent::MouseButtonRelease, {});
    EXPECT_EQ(limits(), (QList<int>{25, 90}));
    EXPECT_NE(twin.cursor().shape(), Qt::BlankCursor);
}

TEST_F(TwinSliderTest, WheelAndKeysGoToTheNearerKnobUntilThePointerMoves)
{
    bind(20, 50);
    turnWheel(twin, {40, 8}, 240);
    turnWheel(twin, {40, 8}, 240);
    QTest::keyClick(&twin, Qt::Key_Up);
    EXPECT_EQ(limits(), (QList<int>{61, 50}));
}

TEST_F(TwinSliderTest, IsCopiedAndResetAsAPair)
{
    bind(20, 80);
    memory.setValue(Low, 30);
    memory.setValue(High, 40);
    EXPECT_EQ(twin.getAddressList().size(), 2);
    memory.MAPI_save4undo(&twin);
    QDataStream step(memory.undoSteps[0]);
    EXPECT_EQ(TParamInfoReader(&step).value, 30);
    EXPECT_EQ(TParamInfoReader(&step).value, 40);
    twin.reset2defaults(0);
    EXPECT_EQ(limits(), (QList<int>{20, 80}));
}

TEST_F(TwinSliderTest, ShadesTheRangeAlsoPastTheEnds)
{
    bind(20, 80);
    const auto shaded = [this] {
        QList<bool> places;
        for (const int x : {10, 60, 108})
            places.append(shownColor(twin, {x, 4}) == QColor(Qt::blue));
        return places;
    };
    EXPECT_EQ(shaded(), (QList<bool>{false, true, false}));
    EXPECT_EQ(shownColor(twin, {26, 13}), QColor(Qt::red));
    memory.setValue(Low, 90);
    EXPECT_EQ(shaded(), (QList<bool>{true, true, true}));
    memory.setValue(High, 30);
    EXPECT_EQ(shaded(), (QList<bool>{true, false, true}));
}

} // namespace
