#include <gtest/gtest.h>

#include <QApplication>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/sliders/CPluralSliders.h"

namespace {

constexpr int Steps = 16;
constexpr int HalfKnob = 3;

QString nameOf(int step, const QString& wave = "Wave")
{
    return QString("%1/kStep%2").arg(wave).arg(step);
}

QString allNames(const QString& wave = "Wave")
{
    QStringList names;
    for (int step = 0; step < Steps; ++step)
        names.append(nameOf(step, wave));
    return names.join(';');
}

class SliderRowTest : public testing::Test {
protected:
    SliderRowTest()
    {
        row.resize(465, 133);
        row.setSliderCount(Steps);
        row.setSliderRect({0, 0, 11, 133});
        row.setStartSliderPoint({9, 0});
        row.setSliderInterval(18);
        row.setSliderRange({0, 4, 11, 127});
        row.setKnobSlider({0, 0, 11, 7});
        row.setFlipValues(true);
        row.setMaxValue(127);
        row.setNamedAddress(allNames());
        for (int step = 0; step < Steps; ++step)
            memory.add(nameOf(step), {0, 127, 10});
    }

    // The middle of a slider, where a drag gives it this value.
    static QPoint at(int slider, int value) { return {9 + 29 * slider + 5, 127 - value + HalfKnob}; }

    void send(QEvent::Type type, const QPoint& point, Qt::KeyboardModifiers modifiers = {})
    {
        sendMouse(row, type, point, modifiers);
    }

    void drag(const QList<QPoint>& way, Qt::KeyboardModifiers modifiers = {})
    {
        send(QEvent::MouseButtonPress, way.first(), modifiers);
        for (const QPoint& point : way.mid(1))
            send(QEvent::MouseMove, point, modifiers);
        send(QEvent::MouseButtonRelease, way.last(), modifiers);
    }

    QList<int> stored(int count = Steps)
    {
        QList<int> values;
        for (int step = 0; step < count; ++step)
            values.append(memory.value(nameOf(step)));
        return values;
    }

    FakeMemoryInterface memory;
    CPluralSliders row;
};

TEST_F(SliderRowTest, IsDrawnOverFreehandOrWithAStraightLine)
{
    struct Case {
        const char* what;
        QList<QPoint> way;
        Qt::KeyboardModifiers modifiers;
        QList<int> expected;
    };
    const Case cases[] = {
        {"a click", {at(1, 127)}, {}, {10, 127, 10, 10, 10}},
        {"above the row", {at(1, 500)}, {}, {10, 127, 10, 10, 10}},
        {"next to a slider", {at(1, 40) - QPoint(12, 0)}, {}, {10, 40, 10, 10, 10}},
        {"to the next slider", {at(1, 40), at(2, 60)}, {}, {10, 40, 60, 10, 10}},
        {"a fast drag", {at(0, 20), at(3, 80)}, {}, {20, 40, 60, 80, 10}},
        {"a fast drag back", {at(3, 80), at(0, 20)}, {}, {20, 40, 60, 80, 10}},
        {"a line", {at(0, 20), at(2, 90), at(4, 100)}, Qt::ShiftModifier, {20, 40, 60, 80, 100}},
        {"a line to the next slider", {at(1, 40), at(2, 60)}, Qt::ShiftModifier, {10, 40, 60, 10, 10}},
        {"a line on one slider", {at(1, 40), at(1, 60)}, Qt::ShiftModifier, {10, 10, 10, 10, 10}},
    };
    memory.bind(&row);
    for (const Case& test : cases) {
        for (int step = 0; step < Steps; ++step)
            memory.setValue(nameOf(step), 10);
        drag(test.way, test.modifiers);
        EXPECT_EQ(stored(5), test.expected) << test.what;
    }
}

TEST_F(SliderRowTest, DrawsNoLineForAnotherPart)
{
    memory.add("Global/kFirst", {0, 127, 10}, 2);
    memory.add("Global/kSecond", {0, 127, 10}, 2);
    row.setNamedAddress("Global/kFirst;Global/kSecond");
    memory.bind(&row, 0);
    send(QEvent::MouseButtonPress, at(0, 90), Qt::ShiftModifier);
    memory.bind(&row, 1);
    send(QEvent::MouseButtonRelease, at(1, 90), Qt::ShiftModifier);
    EXPECT_EQ(memory.takeWrittenValues(), QList<int>());
}

TEST_F(SliderRowTest, GoesOnFreehandWhenShiftIsReleased)
{
    memory.bind(&row);
    send(QEvent::MouseButtonPress, at(0, 100), Qt::ShiftModifier);
    send(QEvent::MouseMove, at(4, 30), Qt::ShiftModifier);
    QTest::keyRelease(&row, Qt::Key_Shift);
    send(QEvent::MouseMove, at(5, 50));
    send(QEvent::MouseButtonRelease, at(5, 50));
    EXPECT_EQ(stored(7), (QList<int>{10, 10, 10, 10, 10, 50, 10}));
}

TEST_F(SliderRowTest, WritesOnlyTheStepsThatItMoves)
{
    memory.bind(&row);
    memory.startObserverTask(); // the row hears of changes later
    memory.setValue(nameOf(9), 99);
    drag({at(0, 20), at(1, 30)});
    EXPECT_EQ(memory.value(nameOf(9)), 99);
    EXPECT_EQ(memory.writes.size(), 2);
}

TEST_F(SliderRowTest, MovesTheSliderUnderThePointerByKeysAndWheel)
{
    memory.bind(&row);
    QTest::keyClick(&row, Qt::Key_Up);
    EXPECT_TRUE(memory.writes.empty()) << "no slider was clicked";
    drag({at(2, 50)});
    const QList<std::pair<Qt::Key, int>> keys = {
        {Qt::Key_Up, 51},       {Qt::Key_Right, 52}, {Qt::Key_PageUp, 62}, {Qt::Key_Down, 61}, {Qt::Key_Left, 60},
        {Qt::Key_PageDown, 50}, {Qt::Key_End, 127},  {Qt::Key_Up, 127},    {Qt::Key_Home, 0},  {Qt::Key_PageDown, 0}};
    for (const auto& [key, expected] : keys) {
        QTest::keyClick(&row, key);
        EXPECT_EQ(memory.value(nameOf(2)), expected) << key;
    }

    QWheelEvent wheel(at(3, 0), row.mapToGlobal(at(3, 0)), {}, {0, 240}, Qt::NoButton, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&row, &wheel);
    QTest::keyClick(&row, Qt::Key_Up);
    EXPECT_EQ(stored(4), (QList<int>{10, 10, 0, 13}));
}

TEST_F(SliderRowTest, FillsAllStepsFromPresets)
{
    const std::pair<void (CPluralSliders::*)(), QList<int>> presets[] = {
        {&CPluralSliders::sliderSawup, {0, 25, 51, 76, 102, 127, 127}},
        {&CPluralSliders::sliderSawdown, {127, 102, 76, 51, 25, 0, 0}},
        {&CPluralSliders::sliderAll63, {127, 127, 127, 127, 127, 127, 127}},
        {&CPluralSliders::sliderDefault, {64, 64, 64, 64, 64, 64, 64}},
        {&CPluralSliders::sliderAllMinus64, {0, 0, 0, 0, 0, 0, 0}},
        {&CPluralSliders::sliderEvenstep, {127, 0, 127, 0, 127, 0, 127}},
        {&CPluralSliders::sliderOddstep, {0, 127, 0, 127, 0, 127, 0}},
    };
    row.sliderStepChange(3);
    row.sliderDefault();
    EXPECT_EQ(stored(1), QList<int>{10}) << "without a memory";
    memory.bind(&row);
    for (const auto& [preset, expected] : presets) {
        (row.*preset)();
        EXPECT_EQ(stored(7), expected);
    }
    EXPECT_EQ(memory.undoSteps.size(), std::size(presets));
    QSignalSpy slopes(&row, &CPluralSliders::slopeChanged);
    row.sliderRandom();
    EXPECT_NE(stored(), QList<int>(Steps, 0));
    EXPECT_EQ(slopes.count(), 1);
    row.setUndoEnable(false);
    row.sliderDefault();
    EXPECT_EQ(memory.undoSteps.size(), std::size(presets) + 1);
}

TEST_F(SliderRowTest, FollowsItsValuesAndForgetsThoseOfItsFormerName)
{
    QList<int> told;
    int count = 0;
    QObject::connect(&row, &CPluralSliders::sliderValueChanged, [&](QList<int>& values) {
        told = values;
        ++count;
    });
    memory.bind(&row);
    memory.setValue(nameOf(15), 77);
    EXPECT_EQ(told, QList<int>(15, 10) << 77);

    for (int step = 0; step < Steps; ++step)
        memory.add(nameOf(step, "Other"), {0, 127, 20});
    row.setNamedAddress(allNames("Other"));
    memory.bind(&row);
    count = 0;
    memory.setValue(nameOf(15), 78);
    EXPECT_EQ(count, 0);
    EXPECT_EQ(told, QList<int>(Steps, 20));

    row.valueChange(true);
    row.valueChange(true);
    EXPECT_EQ(count, 0);
    EXPECT_TRUE(waitUntil([&] { return count > 0; }));
    EXPECT_EQ(count, 1) << "once for a burst";
}

TEST_F(SliderRowTest, ExplainsTheStepUnderThePointer)
{
    memory.bind(&row);
    QMouseEvent hover(QEvent::MouseMove, at(4, 0), row.mapToGlobal(at(4, 0)), Qt::NoButton, Qt::NoButton, {});
    QApplication::sendEvent(&row, &hover);
    ASSERT_EQ(row.getAddressList().size(), 1);
    EXPECT_EQ(row.getAddressList().first()->parameter, 4);
    EXPECT_EQ(memory.shownInformation, std::vector<TMemProxy*>{&row});
    QEvent leave(QEvent::Leave);
    QApplication::sendEvent(&row, &leave);
    EXPECT_EQ(memory.shownInformation.back(), nullptr);
}

TEST_F(SliderRowTest, ShowsTheActiveStepsAndTheirWave)
{
    const QColor line(255, 153, 0);
    const QColor wrap(153, 51, 0);
    const auto between = [](int slider, int value) { return at(slider, value) + QPoint(14, 0); };
    const auto shown = [this](const QPoint& point) { return shownColor(row, point); };
    row.setSliderImage(paintedStrip({11, 7}, {Qt::blue}));
    row.setSliderBackImage(paintedStrip({465, 133}, {Qt::green}));
    memory.bind(&row);
    memory.setValue(nameOf(1), 100);
    row.sliderStepChange(1);

    EXPECT_EQ(shown(at(1, 100)), QColor(Qt::blue));
    EXPECT_EQ(shown({86, 0}), QColor(Qt::green));
    EXPECT_EQ(shown({87, 0}), QColor()) << "after the third slider";
    EXPECT_EQ(shown(between(0, 10)), line);
    EXPECT_EQ(shown(between(1, 100)), line);
    EXPECT_EQ(shown({2, at(0, 10).y()}), wrap);

    row.sliderSlopeChange(CPluralSliders::SlopeUp);
    EXPECT_EQ(shown(between(0, 10)), QColor(Qt::green)) << "glides up";
    EXPECT_EQ(shown(between(1, 100)), line) << "leaps down";
    row.sliderSlopeChange(CPluralSliders::SlopeDown);
    EXPECT_EQ(shown(between(0, 10)), line);
    EXPECT_EQ(shown(between(1, 100)), QColor(Qt::green));
    row.setIsDrawAuxiliaryLine(false);
    EXPECT_EQ(shown(between(0, 10)), QColor(Qt::green));
}

} // namespace
