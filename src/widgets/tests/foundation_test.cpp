/*
 * Tests the parts that other widgets are built on: double buffering, background and focus frames,
 * value ranges, wheel and pointer input, undo addresses and picture strips. The tests do not
 * depend on one another. Where a result cannot be seen from outside, a small subclass such as
 * CountingWidget or Range records the calls of a virtual method, and the test compares the record.
 */
#include <gtest/gtest.h>

#include <QLineEdit>
#include <QPixmapCache>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "memapi/param_info.h"
#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "utilities/picture.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/foundation/CBgFrame.h"
#include "widgets/foundation/CFocusFrame.h"
#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/parked_pointer.h"
#include "widgets/foundation/range_control.h"
#include "widgets/foundation/wheel_notches.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

// Counts how often the base class asks for a new picture. grab() paints the widget without showing
// it, so a test decides when a paint happens.
class CountingWidget : public DoubleBuffered<QWidget> {
public:
    void repaintScreenPrimitive(QPainter&) override { ++pictures; }

    int pictures = 0;
};

TEST(DoubleBuffered, MakesOnePictureForAllChangesBetweenTwoPaints)
{
    CountingWidget widget;
    widget.resize(10, 10);
    widget.grab();
    EXPECT_EQ(widget.pictures, 1);

    widget.grab();
    EXPECT_EQ(widget.pictures, 1) << "nothing changed";

    // Two requests before one paint must cost one picture, so redraw() can do no more than mark
    // the old picture as stale.
    widget.redraw();
    widget.redraw();
    widget.grab();
    EXPECT_EQ(widget.pictures, 2);

    widget.resize(20, 10);
    widget.grab();
    EXPECT_EQ(widget.pictures, 3);

    widget.setEnabled(false);
    widget.grab();
    EXPECT_EQ(widget.pictures, 4);

    widget.redraw();
    widget.flushErasePixmap(false);
    EXPECT_EQ(widget.pictures, 4) << "a hidden widget needs no picture yet";
}

TEST(DoubleBuffered, NeedsNoPictureWhileNothingIsDrawn)
{
    COnOffButton button;
    CLabelDisplay label;
    for (QWidget* widget : {static_cast<QWidget*>(&button), static_cast<QWidget*>(&label)}) {
        widget->resize(20, 10);
        EXPECT_FALSE(shownColor(*widget).isValid());
    }
    // Painting has already happened at this point, so a null pixmap proves that no buffer was made
    // for an empty widget.
    EXPECT_TRUE(button.doubleBufferPixmap()->isNull());
    EXPECT_TRUE(label.doubleBufferPixmap()->isNull());

    button.setnSubImages(1);
    button.setCombinedImage(paintedStrip({20, 10}, {Qt::red}));
    EXPECT_EQ(shownColor(button), QColor(Qt::red));
    label.setBackgroundColor(Qt::blue);
    EXPECT_EQ(shownColor(label), QColor(Qt::blue));
    button.setCombinedImage({});
    EXPECT_FALSE(shownColor(button).isValid());
}

TEST(BgFrame, ShowsItsPictureUnderItsChildren)
{
    CBgFrame frame;
    frame.resize(20, 10);
    frame.setBackgroundPixmap(paintedStrip({20, 10}, {Qt::red}));
    CBgFrame panel(&frame);
    panel.setGeometry(10, 0, 10, 10);
    panel.setBackgroundPixmap(paintedStrip({10, 10}, {Qt::blue}));

    EXPECT_EQ(shownColor(frame, {5, 5}), QColor(Qt::red));
    EXPECT_EQ(shownColor(frame, {15, 5}), QColor(Qt::blue));

    panel.setBackgroundPixmap(paintedStrip({10, 10}, {Qt::green}));
    EXPECT_EQ(shownColor(frame, {15, 5}), QColor(Qt::green));
}

TEST(FocusFrame, TellsOfFocusThatComesToAnythingInside)
{
    QWidget window;
    CFocusFrame frame(&window);
    QLineEdit first(&frame);
    QLineEdit second(&frame);
    QLineEdit outside(&window);
    const QSignalSpy spy(&frame, SIGNAL(hadFocus(bool)));
    window.show();
    window.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));

    outside.setFocus();
    // Activating the window may already have given focus to something inside, so the count is
    // taken relative to this moment. Going from first to second stays inside the frame and still
    // counts.
    const auto before = spy.count();
    first.setFocus();
    second.setFocus();
    EXPECT_EQ(spy.count(), before + 2);
    outside.setFocus();
    EXPECT_EQ(spy.count(), before + 2);
}

// Makes the protected conversions public and keeps old and new value of each change.
class Range : public RangeControl {
public:
    using RangeControl::positionFromValue;
    using RangeControl::valueFromPosition;

    void valueChange() override { changes.append({prevValue(), value()}); }

    QList<std::pair<int, int>> changes;
};

TEST(RangeControl, StaysWithinItsLimits)
{
    Range range;
    range.setRange(0, 127);
    range.setValue(200);
    range.addPage();
    range.setMaxValue(100);
    range.setMinValue(110);
    // 200 is cut to 127, and addPage() at the maximum reports nothing. The maximum of 100 pulls
    // the value down. A minimum of 110 above it pushes both value and maximum up to 110.
    EXPECT_EQ(range.changes, (QList<std::pair<int, int>>{{0, 127}, {127, 100}, {100, 110}}));
    EXPECT_EQ(range.maxValue(), 110);
}

TEST(RangeControl, TurnsPositionsIntoValuesAndBack)
{
    Range range;
    range.setRange(-64, 63);
    EXPECT_EQ(range.valueFromPosition(-5, 200), -64);
    EXPECT_EQ(range.valueFromPosition(300, 200), 63);
    // 128 values fit into 200 positions, so no two need share a position and the way back has to
    // be exact.
    for (int value = range.minValue(); value <= range.maxValue(); ++value)
        EXPECT_EQ(range.valueFromPosition(range.positionFromValue(value, 200), 200), value);
}

TEST(WheelNotches, AddsUpTheSmallPartsOfFineWheels)
{
    const auto turned = [](int angle, int toTheSide = 0) {
        return QWheelEvent({}, {}, {}, {toTheSide, angle}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
    };
    // A notch is 120. Three times 50 make 150, which is one notch and a rest of 30. Turning back
    // by 90 drops that rest, so the later -30 completes -120; with the rest kept, the sum would be
    // -90 and no notch.
    WheelNotches notches;
    EXPECT_EQ(notches.take(turned(120)), 1);
    EXPECT_EQ(notches.take(turned(-240)), -2);
    EXPECT_EQ(notches.take(turned(50)), 0);
    EXPECT_EQ(notches.take(turned(50)), 0);
    EXPECT_EQ(notches.take(turned(50)), 1);
    EXPECT_EQ(notches.take(turned(-90)), 0) << "the rest of the other direction does not count";
    EXPECT_EQ(notches.take(turned(0, 20)), 0);
    EXPECT_EQ(notches.take(turned(-30)), -1) << "what was only to the side changes nothing";
}

TEST(ParkedPointer, MeasuresMovementsWithoutMoving)
{
    QWidget widget;
    const QPoint origin(100, 100);
    const QPoint place(50, 60);
    QCursor::setPos(origin);
    ParkedPointer pointer;
    pointer.park(widget, place, {});
    EXPECT_EQ(widget.cursor().shape(), Qt::BlankCursor);
    for (const QPoint& movement : {QPoint(5, -3), QPoint(0, 0), QPoint(-7, 1)}) {
        // Stands in for a movement of the mouse. takeMovement() has to put the pointer back each
        // time, otherwise the next difference would include the previous one.
        QCursor::setPos(place + movement);
        EXPECT_EQ(pointer.takeMovement(), movement);
        EXPECT_EQ(QCursor::pos(), place);
    }
    pointer.release();
    EXPECT_EQ(QCursor::pos(), origin);
    EXPECT_NE(widget.cursor().shape(), Qt::BlankCursor);
}

TEST(UndoAddresses, TakePartInCopiesWhileTheyResolve)
{
    FakeMemoryInterface memory;
    memory.add("Effect/kType", {0, 9, 3});
    memory.add("Effect/kDepth", {0, 127, 64});
    QObject owner;
    UndoAddresses addresses(&owner);
    // The empty name in the middle gets a child like the others but resolves to no parameter, so
    // the copy holds two records for three children.
    addresses.setText("Effect/kType;;Effect/kDepth");
    EXPECT_EQ(owner.children().size(), 3);
    memory.bind(&owner);

    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    addresses.copyTo(&stream);
    stream.device()->reset();
    QList<int> values;
    while (!stream.atEnd())
        values.append(TParamInfoReader(&stream).value);
    EXPECT_EQ(values, (QList<int>{3, 64}));

    addresses.setText("");
    EXPECT_TRUE(owner.children().isEmpty());
}

// A copy of every strip would take more memory than all else.
TEST(Strips, ArePaintedWhereTheyLie)
{
    const QString knob = ":/img/common/cukv_knb_pop_up.png";
    const QImage strip = picture(knob).toImage();
    ASSERT_FALSE(strip.isNull());
    QPixmapCache::clear();
    // Equal addresses mean that both images use the same pixels. The cache was emptied so that a
    // pixmap kept there cannot be the reason, and constBits() is used because bits() would make a
    // copy of its own.
    EXPECT_EQ(strip.constBits(), picture(knob).toImage().constBits());
}

} // namespace
