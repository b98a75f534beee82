/*
 * Tests the equaliser in two layers: calcEqResponse, which turns a list of bands into levels along
 * the frequency axis, and the curve widgets that draw such levels and let the pointer change the
 * parameters behind them. The first tests feed in bands and compare single levels. The others bind
 * a widget to a fake memory, send it mouse events, and read back parameter values or the colour of
 * a pixel. show() sizes, names and binds a curve, which puts its handles at predictable pixels, so
 * it runs before the pointer is used.
 */
#include <gtest/gtest.h>

#include <QSignalSpy>
#include <QTest>

#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "widgets/equalizer/C2BandEqCurve.h"
#include "widgets/equalizer/C3BandEqCurve.h"
#include "widgets/equalizer/CMasterEqCurve.h"

namespace {

// One row of the response table: levels[frequency] has to come out as level, give or take 1.
// Levels count 512ths of a decibel while a gain counts hundredths, so a gain of 1200 gives 12 *
// 512 = 6144 at the centre of a peak.
struct Response {
    const char* name;
    std::vector<SEqBand> bands;
    int frequency;
    int level;
};

class EqResponse : public testing::TestWithParam<Response> {};

TEST_P(EqResponse, AddsUpTheBands)
{
    // The steps run from 0 to 254. A peak at frequency 255 therefore has its centre outside the
    // vector and is looked at from 231, 24 steps below.
    SEqPoints points{.levels = std::vector<int>(255)}; // one for each step
    EXPECT_TRUE(calcEqResponse(points, {.bands = GetParam().bands}));
    EXPECT_NEAR(points.levels[GetParam().frequency], GetParam().level, 1);
}

constexpr SEqBand Peak{.gain = 1200, .frequency = 100, .qIndex = 20}; // Q 1
constexpr SEqBand LowShelf{.shape = EqLowShelf, .gain = 1200, .frequency = 100};

// The band comes by value, so change works on a copy and the constant stays as it is for the next
// row.
SEqBand with(SEqBand band, auto change)
{
    change(band);
    return band;
}

// A peak is symmetrical: 24 steps to either side give the same 3828. The floor is -32768, which is
// -64 * 512. Bands of different groups lie in series and their decibels add up, 12 + 12 = 24.
// Bands of one group lie in parallel and their signals add up, so two flat ones give 6 * 512 =
// 3072; without the dry signal of the second the result is 0 again.
INSTANTIATE_TEST_SUITE_P(
    , EqResponse,
    testing::Values(Response{"Nothing", {}, 100, 0}, Response{"Peak", {Peak}, 100, 12 * 512},
                    Response{"PeakBeside", {Peak}, 124, 3828}, Response{"PeakOnTheOtherSide", {Peak}, 76, 3828},
                    Response{"NarrowPeak", {with(Peak, [](auto& band) { band.qIndex = 32; })}, 124, 755},
                    Response{"PeakBetweenDecibels", {with(Peak, [](auto& band) { band.gain = 1250; })}, 100, 6400},
                    Response{"Dip", {with(Peak, [](auto& band) { band.gain = -1250; })}, 100, -6400},
                    Response{"PeakBeyondTheEdge", {with(Peak, [](auto& band) { band.frequency = 255; })}, 231, 3828},
                    Response{"Bypass", {with(Peak, [](auto& band) { band.bypass = true; })}, 100, 0},
                    Response{"Disabled", {with(Peak, [](auto& band) { band.enabled = false; })}, 100, 0},
                    Response{"LowShelf", {LowShelf}, 0, 6133},
                    Response{"LowShelfAtItsFrequency", {LowShelf}, 100, 4058},
                    Response{"HighShelf", {with(LowShelf, [](auto& band) { band.shape = EqHighShelf; })}, 200, 6133},
                    Response{"FirstOrderHighPass", {{.shape = EqHighPass, .frequency = 100, .variant = 0}}, 100, -1541},
                    Response{"LowPass", {{.shape = EqLowPass, .frequency = 100}}, 100, 0},
                    Response{"LowPassAbove", {{.shape = EqLowPass, .frequency = 0}}, 240, -32768},
                    Response{"Notch", {{.shape = EqNotch, .frequency = 100}}, 100, -32768},
                    Response{"InSeries", {Peak, with(Peak, [](auto& band) { band.group = 1; })}, 100, 24 * 512},
                    Response{"InParallel", {{.gain = 0}, {.gain = 0}}, 100, 3072},
                    Response{"InParallelWithoutDry", {{.gain = 0}, {.gain = 0, .addsDry = false}}, 100, 0}),
    [](const auto& info) { return info.param.name; });

TEST(EqResponseFailure, TellsOfUnknownShapes)
{
    SEqPoints points{.levels = std::vector<int>(255)};
    // Group 1 places the unknown band behind the group of the peak, whose levels are already
    // written when the function returns false.
    const SEqBand unknown{.group = 1, .shape = EqShapeCount};
    EXPECT_FALSE(calcEqResponse(points, {.bands = {Peak, unknown}}));
    EXPECT_EQ(points.levels[100], 12 * 512) << "the bands before it count";
}

// A value of the frequency is one pixel across, one of the gain one pixel up.
class EqCurveTest : public testing::Test {
protected:
    // A range is minimum, maximum and the value that a parameter starts with and returns to on a
    // reset. Bands 0, 1 and 2 start at frequencies 50, 100 and 150 with gain 64.
    EqCurveTest()
    {
        memory.add("Eq/Q", {0, 31, 10});
        for (int band = 0; band < 3; ++band) {
            memory.add(QString("Eq/F%1").arg(band), {20, 230, 50 + 50 * band});
            memory.add(QString("Eq/G%1").arg(band), {0, 127, 64});
        }
    }

    // Gain g lies at y = 128 - g, so the resting gain of 64 is at row 64. The real limits of -32
    // and 32 are narrower than the parameter's range, and a drag upwards stops at 64 + 32 = 96.
    void show(CEqCurve& curve, int bands, const QString& namedAddresses)
    {
        curve.resize(255, 128);
        curve.setGraphArea(curve.rect());
        curve.setGainMin(-64);
        curve.setGainMax(64);
        curve.setRealgainMin(-32);
        curve.setRealgainMax(32);
        curve.setBandCount(bands);
        curve.setnHandleImages(bands);
        curve.setHandleImage(paintedStrip({7, 7}, QList<QColor>(2 * bands, Handle)));
        curve.setNamedAddress(namedAddresses);
        memory.bind(&curve);
        // Comes last, so that nothing written while setting up and binding counts in a test.
        memory.writes.clear();
    }

    void hover(CEqCurve& curve, const QPoint& position) { mouse(curve, QEvent::MouseMove, position, Qt::NoButton); }

    // Movements are measured from the press, not from one another: {1, 0} followed by {10, -5}
    // ends 10 to the right and 5 up. The release goes to the place of the press, so a curve that
    // took its values from the release would jump back and fail.
    void drag(CEqCurve& curve, const QPoint& from, const QList<QPoint>& movements, Qt::KeyboardModifiers modifiers = {})
    {
        mouse(curve, QEvent::MouseButtonPress, from, Qt::LeftButton, modifiers);
        for (const QPoint& movement : movements)
            mouse(curve, QEvent::MouseMove, from + movement, Qt::LeftButton, modifiers);
        mouse(curve, QEvent::MouseButtonRelease, from, Qt::NoButton, modifiers);
    }

    const QColor Handle = Qt::blue;
    const QString ThreeBands = "Eq/Q;Eq/F0;Eq/G0;Eq/F1;Eq/G1;Eq/F2;Eq/G2";
    const QString TwoBands = "Eq/Q;Eq/F0;Eq/G0;Eq/F1;Eq/G1";
    FakeMemoryInterface memory;

private:
    static void mouse(QWidget& widget, QEvent::Type type, const QPoint& position, Qt::MouseButtons buttons,
                      Qt::KeyboardModifiers modifiers = {})
    {
        // In Qt a move has no button of its own, just the held ones; a press or release names the
        // button that changed.
        const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
        QMouseEvent event(type, position, widget.mapToGlobal(position), button, buttons, modifiers);
        QApplication::sendEvent(&widget, &event);
    }
};

struct DragRule {
    const char* name;
    QPoint from;
    QList<QPoint> movements;
    Qt::KeyboardModifiers modifiers;
    QList<int> values; // frequency, gain and Q of the band
};

// EqCurveTest already derives from testing::Test, so the parameter comes from WithParamInterface;
// TestWithParam would bring in a second Test base.
class EqCurveDrags : public EqCurveTest, public testing::WithParamInterface<DragRule> {};

TEST_P(EqCurveDrags, SetTheBand)
{
    const DragRule& rule = GetParam();
    C3BandEqCurve curve;
    show(curve, 3, ThreeBands);
    drag(curve, rule.from, rule.movements, rule.modifiers);
    // Integer division finds the band from a place on or beside its handle: 102 / 50 - 1 = 1, and
    // 120 gives 1 too.
    const int band = rule.from.x() / 50 - 1;
    EXPECT_EQ((QList<int>{memory.value(QString("Eq/F%1").arg(band)), memory.value(QString("Eq/G%1").arg(band)),
                          memory.value("Eq/Q")}),
              rule.values);
}

// Freely grabs the handle 2 pixels off its centre and keeps that distance: 100 + 10 and 64 + 5.
// With Shift the first movement picks the axis: {2, 1} goes mostly across, so the later 20 down
// are ignored. With Alt two pixels are one step of Q: 10 up make 10 + 5 = 15, while 60 down would
// make -20 and stop at 0. The shelf has no Q, and Alt leaves its frequency and gain alone as well.
INSTANTIATE_TEST_SUITE_P(
    , EqCurveDrags,
    testing::Values(DragRule{"BesideTheHandle", {120, 64}, {{10, 10}}, {}, {100, 64, 10}},
                    DragRule{"Freely", {102, 62}, {{1, 0}, {10, -5}}, {}, {110, 69, 10}},
                    DragRule{"ToTheLimits", {50, 64}, {{-100, -100}}, {}, {20, 96, 10}},
                    DragRule{"ShiftAcross", {100, 64}, {{2, 1}, {10, 20}}, Qt::ShiftModifier, {110, 64, 10}},
                    DragRule{"ShiftUp", {100, 64}, {{1, -2}, {10, -20}}, Qt::ShiftModifier, {100, 84, 10}},
                    DragRule{"AltOnThePeak", {100, 64}, {{5, -10}}, Qt::AltModifier, {100, 64, 15}},
                    DragRule{"AltFarDown", {100, 64}, {{5, 60}}, Qt::AltModifier, {100, 64, 0}},
                    DragRule{"AltOnAShelf", {50, 64}, {{5, -10}}, Qt::AltModifier, {50, 64, 10}}),
    [](const auto& info) { return info.param.name; });

TEST_F(EqCurveTest, EndsADragWhoseReleaseItMissed)
{
    C3BandEqCurve curve;
    show(curve, 3, ThreeBands);
    sendMouse(curve, QEvent::MouseButtonPress, {100, 64});
    // A move without a held button shows that the release went elsewhere. It ends the drag, and
    // the movement after it must not take the drag up again.
    hover(curve, {102, 64});
    sendMouse(curve, QEvent::MouseMove, {120, 64});
    EXPECT_TRUE(memory.writes.empty());
}

// Where a pixel stands for several values, they must still not jump.
TEST_F(EqCurveTest, DragsFromTheExactValue)
{
    memory.setValue("Eq/G1", 67);
    C3BandEqCurve curve;
    show(curve, 3, ThreeBands);
    // Now 100 pixels span 255 frequencies and 20 span 128 gains, so the handle lies at 100 / 2.55
    // = 39 and (128 - 67) / 6.4 = 9. One pixel to the right adds 2.55 to the exact 100 and gives
    // 103; counted from the pixel it would be 40 * 2.55 = 102.
    curve.setGraphArea({0, 0, 100, 20});
    drag(curve, {39, 9}, {{0, 0}});
    EXPECT_TRUE(memory.writes.empty());
    drag(curve, {39, 9}, {{1, 0}});
    EXPECT_EQ(memory.value("Eq/F1"), 103);
    EXPECT_EQ(memory.value("Eq/G1"), 67);
}

TEST_F(EqCurveTest, ResetsTheBandUnderThePointerOrAll)
{
    C3BandEqCurve curve;
    show(curve, 3, ThreeBands);
    for (const char* name : {"Eq/Q", "Eq/G0", "Eq/G1"})
        memory.setValue(name, 30);

    // A gain of 30 puts this handle at y = 128 - 30 = 98. The second reset comes with the pointer
    // off the handles and reaches the other band and the shared Q too.
    hover(curve, {50, 98});
    curve.reset2defaults(0);
    EXPECT_EQ(memory.value("Eq/G0"), 64);
    EXPECT_EQ(memory.value("Eq/G1"), 30);
    EXPECT_EQ(memory.value("Eq/Q"), 30) << "belongs to the peak";

    hover(curve, {200, 10});
    curve.reset2defaults(0);
    EXPECT_EQ(memory.value("Eq/G1"), 64);
    EXPECT_EQ(memory.value("Eq/Q"), 10);
}

TEST_F(EqCurveTest, TellsAndSetsTheParametersOfItsBands)
{
    C3BandEqCurve curve;
    show(curve, 3, ThreeBands);
    // The data are frequency, gain and Q, then the limits of these in the same order. Band 0 is a
    // shelf and has zeros for Q; the band numbers -1 and 3 give zeros throughout.
    const struct {
        int band;
        QList<int> data;
    } cases[] = {
        {0, {50, 64, 0, 20, 230, 0, 127, 0, 0}},
        {1, {100, 64, 10, 20, 230, 0, 127, 0, 31}},
        {-1, {0, 0, 0, 0, 0, 0, 0, 0, 0}},
        {3, {0, 0, 0, 0, 0, 0, 0, 0, 0}},
    };
    for (const auto& [band, expected] : cases) {
        const auto [f, g, q, fMin, fMax, gMin, gMax, qMin, qMax] = curve.getBandData(band);
        EXPECT_EQ((QList<int>{f, g, q, fMin, fMax, gMin, gMax, qMin, qMax}), expected) << band;
        EXPECT_EQ(curve.getGainDefaultParameter(band), expected[1]);
        curve.setQParameter(band, 20);
    }
    // Four bands were told to set Q, but the peak alone may write it.
    EXPECT_EQ(memory.takeWrittenValues(), QList<int>{20});
    curve.setGainParameter(1, 80);
    EXPECT_EQ(curve.getEqData().bands.at(1).frequency, 100);
    EXPECT_EQ(memory.value("Eq/G1"), 80);

    const QPoint onShelf(0, 48);
    curve.setGainParameter(0, 80);
    EXPECT_TRUE(shownColor(curve, onShelf).isValid());
    SEqBands data = curve.getEqData();
    data.bands[0].bypass = true;
    curve.setEqData(data);
    EXPECT_FALSE(shownColor(curve, onShelf).isValid());
    data.bands[0] = {.shape = EqHighShelf};
    curve.setEqData(data);
    EXPECT_TRUE(shownColor(curve, {254, 48}).isValid());
}

TEST_F(EqCurveTest, DrawsAFlatLineUntilItIsBound)
{
    C3BandEqCurve curve;
    memory.setValue("Eq/G1", 84);
    show(curve, 3, ThreeBands);
    C3BandEqCurve unbound;
    unbound.resize(255, 128);
    unbound.setGraphArea(unbound.rect());
    unbound.setGainMin(-64);
    unbound.setGainMax(64);
    unbound.setBandCount(3);
    unbound.setNamedAddress(ThreeBands);
    EXPECT_TRUE(shownColor(unbound, {100, 63}).isValid());
    EXPECT_FALSE(shownColor(unbound, {100, 44}).isValid());
    EXPECT_EQ(shownColor(curve, {100, 44}), Handle);

    memory.bind(&unbound);
    EXPECT_TRUE(shownColor(unbound, {100, 44}).isValid());
    unbound.setNamedAddress(TwoBands);
    memory.setValue("Eq/G1", 64);
    EXPECT_FALSE(shownColor(unbound, {100, 44}).isValid());
}

// 32 steps are 12 dB in the equaliser of a part or an element, and 32 dB in that of the master.
TEST_F(EqCurveTest, DrawsTheGainInTheStepsOfItsParameter)
{
    constexpr int beside = 124;
    SEqPoints points{.levels = std::vector<int>(255)};
    calcEqResponse(points, {.bands = {{.gain = 1200, .frequency = 100, .qIndex = 24}}});
    // Turns the level into decibels and then into gain steps of 12 / 32 = 0.375 dB, which are
    // pixels here. The curve must cross the column this far above the middle and leave twice that
    // height empty.
    const int steps = static_cast<int>(points.levels[beside] / 512.0 / 0.375);

    memory.setValue("Eq/G1", 96);
    C3BandEqCurve ofPart;
    show(ofPart, 3, ThreeBands);
    C2BandEqCurve ofElement;
    ofElement.setTypeParameter(1);
    // With type 1 the element has one peak, which takes the first pair of names. F1 and G1 stand
    // in front so that it lies at 100, as in the part.
    show(ofElement, 2, "Eq/Q;Eq/F1;Eq/G1;Eq/F0;Eq/G0");
    for (CEqCurve* curve : {static_cast<CEqCurve*>(&ofPart), static_cast<CEqCurve*>(&ofElement)}) {
        EXPECT_TRUE(shownColor(*curve, {beside, 63 - steps}).isValid()) << curve->metaObject()->className();
        EXPECT_FALSE(shownColor(*curve, {beside, 63 - 2 * steps}).isValid()) << curve->metaObject()->className();
    }
}

TEST_F(EqCurveTest, TellsOfTheHandleUnderThePointerUnlessSomethingElseIsLit)
{
    C3BandEqCurve curve;
    show(curve, 3, ThreeBands);
    QSignalSpy handles(&curve, &CEqCurve::mouseOnHandle);
    hover(curve, {150, 64});
    shownColor(curve);
    EXPECT_EQ(handles.takeLast().first(), 2);
    EXPECT_EQ(curve.getAddressList().size(), 2);
    EXPECT_EQ(memory.shownInformation.back(), &curve);

    // The pointer is still on handle 2, but with the spotlight on band 0 painting must not report
    // it.
    curve.setSpotlight(0);
    handles.clear();
    shownColor(curve);
    EXPECT_TRUE(handles.isEmpty());
}

TEST_F(EqCurveTest, MasterShelvesBecomePeaksWithAQ)
{
    QStringList names;
    for (int band = 0; band < 5; ++band)
        for (const char* name : {"Gain", "Frequency", "Q", "Shape"}) {
            // The inner bands have no shape parameter. They keep an empty name, so that four
            // places in the list still belong to one band.
            const bool missing = name == QString("Shape") && band > 0 && band < 4;
            names.append(missing ? QString() : QString("Master/%1%2").arg(name).arg(band));
            if (!missing)
                memory.add(names.last(), {0, 120, *name == 'G' ? 64 : *name == 'F' ? 20 + 50 * band : 0});
        }
    CMasterEqCurve curve;
    show(curve, 5, names.join(';'));

    drag(curve, {20, 64}, {{0, -10}}, Qt::AltModifier);
    EXPECT_EQ(memory.value("Master/Q0"), 0);
    // The shape comes first, the band second. Shape 2 is refused and band 0 stays at 0; shape 1
    // makes it a peak, and the next Alt drag moves its Q by 10 / 2 = 5.
    curve.setShape(2, 0);
    EXPECT_EQ(curve.getShaParameter(0), 0);
    curve.setShape(1, 0);
    EXPECT_EQ(memory.value("Master/Shape0"), 1);
    drag(curve, {20, 64}, {{0, -10}}, Qt::AltModifier);
    EXPECT_EQ(memory.value("Master/Q0"), 5);
    drag(curve, {70, 64}, {{0, -10}}, Qt::AltModifier);
    EXPECT_EQ(memory.value("Master/Q1"), 5);
    EXPECT_EQ(curve.getAddressList().size(), 3);
}

TEST_F(EqCurveTest, ElementTypesDecideOnBandsAndBoost)
{
    C2BandEqCurve curve;
    show(curve, 2, TwoBands);
    curve.setCustomMinMax(true, 40, 60);
    // 50 - 30 would be 20 and stops at the custom minimum of 40. Band 1 at 100 lies outside these
    // limits and still shows its handle.
    drag(curve, {50, 64}, {{-30, 0}});
    EXPECT_EQ(memory.value("Eq/F0"), 40);
    EXPECT_EQ(shownColor(curve, {100, 64}), Handle);

    curve.setTypeParameter(1); // one peak
    drag(curve, {100, 64}, {{10, 0}});
    EXPECT_EQ(memory.value("Eq/F1"), 100);
    drag(curve, {40, 64}, {{0, -10}}, Qt::AltModifier);
    EXPECT_EQ(memory.value("Eq/Q"), 15);

    curve.setTypeParameter(3); // 12 dB more
    // 12 dB are 32 steps, so the flat curve moves up 32 rows and leaves row 64. setType(1) then
    // brings it back without changing the type parameter.
    EXPECT_TRUE(shownColor(curve, {40, 64 - 32}).isValid());
    EXPECT_FALSE(shownColor(curve, {40, 64}).isValid());

    curve.setType(1);
    EXPECT_EQ(shownColor(curve, {40, 64}), Handle);
    EXPECT_EQ(curve.getTypeParameter(), 3);
}

} // namespace
