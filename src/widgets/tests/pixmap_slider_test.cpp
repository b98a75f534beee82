/*
 * Moves a slider by mouse and by wheel and reads the result from the fake memory, then goes the
 * other way: it sets the value in memory and looks at the picture drawn and the text signalled.
 * The slider has its address from the constructor, but the parameter exists only after bind(), so
 * a test calls that before it reads or sets a value.
 */
#include <gtest/gtest.h>

#include <QApplication>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QWheelEvent>

#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "widgets/sliders/CPixmapSlider.h"

namespace {

const QString Name = "Element/kCurve";

class PixmapSliderTest : public testing::Test {
protected:
    PixmapSliderTest()
    {
        window.resize(200, 200);
        slider.setGeometry(80, 80, 59, 31);
        slider.setNamedAddress(Name);
    }

    void bind(int maximum, int value)
    {
        memory.add(Name, {0, maximum, value});
        memory.bind(&window);
    }

    void send(QEvent::Type type, Qt::KeyboardModifiers modifiers = {})
    {
        sendMouse(slider, type, slider.rect().center(), modifiers);
    }

    void push(int pixelsUp, Qt::KeyboardModifiers modifiers = {})
    {
        // Rows count downwards, so moving up subtracts. send() gives the slider's centre each
        // time, which leaves the cursor to carry the distance.
        QCursor::setPos(QCursor::pos() - QPoint(0, pixelsUp));
        send(QEvent::MouseMove, modifiers);
    }

    FakeMemoryInterface memory;
    QWidget window;
    CPixmapSlider slider{&window};
};

TEST_F(PixmapSliderTest, IsDraggedFasterInALargeRange)
{
    bind(16383, 100);
    send(QEvent::MouseButtonPress);
    push(3);
    // Ten for each pixel: 100 + 3 * 10. With Shift, below, it is one for each pixel: 130 - 4.
    EXPECT_EQ(memory.value(Name), 130);
    push(-4, Qt::ShiftModifier);
    EXPECT_EQ(memory.value(Name), 126);
    EXPECT_EQ(slider.cursor().shape(), Qt::BlankCursor);
    send(QEvent::MouseButtonRelease);
    EXPECT_NE(slider.cursor().shape(), Qt::BlankCursor);
}

TEST_F(PixmapSliderTest, IsTurnedByTheWheel)
{
    bind(4, 1);
    const auto turn = [this] {
        turnWheel(slider, {5, 5}, 120);
        return memory.value(Name);
    };
    EXPECT_EQ(turn(), 2);
    slider.setInvertedControls(true);
    EXPECT_EQ(turn(), 1);
}

TEST_F(PixmapSliderTest, ShowsThePictureOfItsValueAndTellsItsText)
{
    slider.setCombinedImage(paintedStrip({59, 31}, {Qt::red, Qt::green}));
    slider.setnSubImages(2);
    bind(4, 0);
    EXPECT_EQ(shownColor(slider), QColor(Qt::red));
    QSignalSpy texts(&slider, SIGNAL(valueChanged(QString)));
    memory.setValue(Name, 1);
    EXPECT_EQ(shownColor(slider), QColor(Qt::green));
    memory.setValue(Name, 1);
    EXPECT_EQ(texts, (QList<QVariantList>{{"1"}, {"1"}})) << "the same value may have another text now";
    memory.setValue(Name, 2);
    EXPECT_EQ(shownColor(slider), QColor()) << "past the last picture";
    // Values that come from memory are shown without being written back.
    EXPECT_TRUE(memory.writes.empty());
    slider.reset2defaults(0);
    EXPECT_EQ(memory.value(Name), 0);
}

} // namespace
