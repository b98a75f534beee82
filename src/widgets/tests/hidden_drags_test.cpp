#include <gtest/gtest.h>

#include <QApplication>
#include <QMouseEvent>
#include <QWindow>

#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "widgets/sliders/CFader.h"
#include "widgets/sliders/CPixmapSlider.h"
#include "widgets/value_fields/CPopupDial.h"
#include "widgets/value_fields/CTextSlider.h"

// Runs a second time with magnified windows, see CMakeLists.txt: there the pointer moves by parts of a pixel.

namespace {

const QString Name = "Part/kVolume";
constexpr int LinearKnob = 2;
constexpr int RelativeSlider = 3;

struct Control {
    const char* name;
    std::unique_ptr<QWidget> (*make)();
};

template <class Widget> std::unique_ptr<QWidget> make()
{
    auto widget = std::make_unique<Widget>();
    widget->setNamedAddress(Name);
    return widget;
}

std::unique_ptr<QWidget> makeFader()
{
    auto widget = make<CFader>();
    auto& fader = static_cast<CFader&>(*widget);
    fader.setFlipValues(true);         // upwards
    fader.setKnobSlider({0, 0, 9, 9}); // The fader then has a pixel for each value.
    return widget;
}

class HiddenDrags : public testing::TestWithParam<Control> {
protected:
    HiddenDrags()
    {
        memory.add(Name, {0, 300, 150});
        memory.knobMode = IMemAPI::KnobMode(LinearKnob);
        memory.sliderMode = IMemAPI::SliderMode(RelativeSlider);
    }

    // As the screen tells it to the window.
    void tell(QWidget& control, QEvent::Type type)
    {
        const QPointF place = QPointF(pixel) / control.devicePixelRatio();
        QMouseEvent event(type, place - control.pos(), place, type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                          type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, {}, device);
        QApplication::sendEvent(control.windowHandle(), &event);
    }

    void placePointer(QWidget& control, const QPoint& place)
    {
        QCursor::setPos(place);
        pixel = place * control.devicePixelRatio();
    }

    // One pixel of the screen after the other.
    void push(QWidget& control, int pixelsUp)
    {
        for (int i = 0; i < std::abs(pixelsUp); ++i) {
            pixel.ry() -= pixelsUp > 0 ? 1 : -1;
            const QPoint place = (QPointF(pixel) / control.devicePixelRatio()).toPoint();
            QCursor::setPos(place);
            tell(control, QEvent::MouseMove);
            if (QCursor::pos() == place)
                continue;
            placePointer(control, QCursor::pos()); // where the control has moved it back to
            tell(control, QEvent::MouseMove);
        }
    }

    FakeMemoryInterface memory;
    QPoint pixel; // of the screen, where the pointer is
    const QPointingDevice* device = QPointingDevice::primaryPointingDevice();
};

TEST_P(HiddenDrags, CountEveryPixelOfTheScreen)
{
    for (const int top : {100, 101, 102}) { // between the pixels of the screen, too
        const auto control = GetParam().make();
        control->setGeometry(100, top, 20, 309);
        memory.bind(control.get());
        control->show();
        placePointer(*control, control->mapToGlobal(QPoint(10, 154)));
        tell(*control, QEvent::MouseButtonPress);
        placePointer(*control, QCursor::pos());
        push(*control, 120);
        EXPECT_EQ(memory.value(Name), 150 + 120 / control->devicePixelRatio()) << top;
        push(*control, -120);
        EXPECT_EQ(memory.value(Name), 150) << top;
        push(*control, -20);
        push(*control, 20);
        EXPECT_EQ(memory.value(Name), 150) << top;
        tell(*control, QEvent::MouseButtonRelease);
    }
}

TEST_P(HiddenDrags, LeaveThePointerToAFingerOrAPen)
{
    for (const QPointingDevice* hand : touchScreenAndPen()) {
        device = hand;
        memory.setValue(Name, 150);
        const auto control = GetParam().make();
        control->setGeometry(100, 100, 20, 309);
        memory.bind(control.get());
        control->show();
        placePointer(*control, control->mapToGlobal(QPoint(8, 156)));
        tell(*control, QEvent::MouseButtonPress);
        QPoint place;
        for (int i = 0; i < 120; ++i) {
            pixel.ry() -= 1;
            place = (QPointF(pixel) / control->devicePixelRatio()).toPoint();
            QCursor::setPos(place);
            tell(*control, QEvent::MouseMove);
        }
        EXPECT_EQ(memory.value(Name), 150 + 120 / control->devicePixelRatio()) << hand->name().toStdString();
        tell(*control, QEvent::MouseButtonRelease);
        EXPECT_EQ(QCursor::pos(), place);
    }
}

INSTANTIATE_TEST_SUITE_P(, HiddenDrags,
                         testing::Values(Control{"Dial", make<CPopupDial>}, Control{"Fader", makeFader},
                                         Control{"TextSlider", make<CTextSlider>},
                                         Control{"PixmapSlider", make<CPixmapSlider>}),
                         [](const auto& info) { return info.param.name; });

} // namespace
