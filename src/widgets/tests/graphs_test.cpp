/*
 * Tests the graphs for envelopes, scaling, LFO and filter, and the calculations behind them. The
 * editable graphs share GraphTest: add() creates parameters, show() names and binds them, and a
 * test then either sets a value and looks for the handles in the picture, or drags a handle and
 * reads the value. Handles are found by their green frames and curves by their red, so the colours
 * set in show() are part of the measuring. LfoWave and FilterResponse are tested as plain
 * calculations, the display graphs by the height of their curve in five columns.
 */
#include <cmath>

#include <gtest/gtest.h>

#include <QTest>

#include "memapi/param_info.h"
#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "widgets/graphs/CCommonLFO.h"
#include "widgets/graphs/CDepth.h"
#include "widgets/graphs/CEnvelopeEdit.h"
#include "widgets/graphs/CFilterEdit.h"
#include "widgets/graphs/CFollow.h"
#include "widgets/graphs/CScaleGraph.h"
#include "widgets/graphs/CVelocitySense.h"
#include "widgets/graphs/filter_response.h"

namespace {

const QColor HandleColor = Qt::green;
const QColor LineColor = Qt::red;

// Renders without the window background, so what the graph leaves free stays black and cannot be
// taken for a line or a handle.
QImage shownPicture(QWidget& widget)
{
    QImage picture(widget.size(), QImage::Format_ARGB32);
    picture.fill(Qt::black);
    widget.render(&picture, {}, {}, QWidget::DrawChildren);
    return picture;
}

// The height at which a red curve crosses a column; -1 where there is none.
double curveAt(const QImage& picture, int x)
{
    // Averages the rows weighted by their red, which finds the middle of a smoothed line more
    // finely than a pixel. A row counts with its centre, so a line filling row 38 gives 38.5.
    // Pixels with green in them, such as handles, are left out.
    double weight = 0;
    double sum = 0;
    for (int y = 0; y < picture.height(); ++y) {
        const QColor color = picture.pixelColor(x, y);
        const int red = color.green() == 0 ? color.red() : 0;
        weight += red;
        sum += red * (y + 0.5);
    }
    return weight > 0 ? sum / weight : -1;
}

class Memory : public FakeMemoryInterface {
public:
    // Lets a test lock the parameters through editable.
    HRESULT MAPI_getIndParamEditState(short, short, short, bool&, bool& enabled) override
    {
        enabled = editable;
        return S_OK;
    }

    bool editable = true;
};

class GraphTest : public testing::Test {
protected:
    // Parameters are called 0, 1, 2 and so on.
    void add(const QList<FakeMemoryInterface::Range>& ranges)
    {
        for (const auto& range : ranges) {
            // The size is read before the name is appended, so name and index agree and value(2)
            // means Element/2.
            memory.add("Element/" + QString::number(names.size()), range);
            names.append("Element/" + QString::number(names.size()));
        }
    }

    void show(CGraphEdit& graph)
    {
        graph.resize(301, 77);
        graph.setIsShowHideHandle(false);
        graph.setIsAntialiasing(true);
        graph.setHandleColor(HandleColor);
        graph.setLineColor(LineColor);
        graph.setNamedAddress(names.join(';'));
        memory.bind(&graph);
    }

    int value(int parameter) { return memory.value(names[parameter]); }
    void setValue(int parameter, int value) { memory.setValue(names[parameter], value); }

    // pointer ties the three calls together: press() sets it, drag() adds to it and release() uses
    // it. Movements are therefore relative to the previous one, and a press has to come first.
    void press(CGraphEdit& graph, const QPoint& position)
    {
        QTest::mousePress(&graph, Qt::LeftButton, {}, position);
        pointer = position;
    }

    void drag(CGraphEdit& graph, int right, int down)
    {
        pointer += QPoint(right, down);
        QTest::mouseMove(&graph, pointer);
    }

    void release(CGraphEdit& graph) { QTest::mouseRelease(&graph, Qt::LeftButton, {}, pointer); }

    // The places of all handles, from the left.
    QList<QPoint> handles(CGraphEdit& graph)
    {
        QList<QPoint> places;
        const QImage picture = shownPicture(graph);
        const auto isFrame = [&](int x, int y) {
            return picture.valid(x, y) && picture.pixelColor(x, y) == HandleColor;
        };
        // A handle is recognised by the four corners of its frame, 5 pixels apart, and reported by
        // its centre. Going through the columns first gives the order from the left.
        for (int x = 0; x < picture.width(); ++x)
            for (int y = 0; y < picture.height(); ++y)
                if (isFrame(x, y) && isFrame(x + 5, y) && isFrame(x, y + 5) && isFrame(x + 5, y + 5))
                    places.append({x + 2, y + 2});
        return places;
    }

    QList<int> copiedParameters(CGraphEdit& graph)
    {
        QByteArray records;
        QDataStream stream(&records, QIODevice::ReadWrite);
        graph.copyParameters(stream, 0);
        stream.device()->reset();
        QList<int> parameters;
        while (!stream.atEnd())
            parameters.append(TParamInfoReader(&stream).parameter);
        return parameters;
    }

    Memory memory;
    QStringList names;
    QPoint pointer;
};

using Places = QList<QPoint>;

class EnvelopeTest : public GraphTest {
protected:
    // Adds a time and a level for each segment, so segment n has the parameters 2n and 2n + 1.
    void addSegments() // hold, attack, decay 1, decay 2, release
    {
        for (int segment = 0; segment < 5; ++segment)
            add({{0, 100, 50}, {0, 71, 0}});
    }

    void addAmplitude() // ends with the half damper switch
    {
        add({{0, 71, 0}, {0, 100, 50}, {0, 71, 71}, {0, 100, 50}, {0, 71, 30}, {0, 100, 50}, {0, 71, 30}});
        add({{0, 100, 50}, {0, 100, 100}, {0, 1, 0}});
    }

    CEnvelopeEdit graph;
};

TEST_F(EnvelopeTest, HandlesFollowTheirParameters)
{
    addSegments();
    show(graph);
    // A time of 50 is 25 pixels wide and a level of 0 lies at row 73. The release starts after 45
    // pixels of held level: 102 + 45 + 25 = 172. A time of 100 then moves its own handle and the
    // later ones by 25, and a level of 71 reaches row 73 - 71 = 2.
    EXPECT_EQ(handles(graph), (Places{{27, 73}, {52, 73}, {77, 73}, {102, 73}, {172, 73}}));
    setValue(2, 100);
    setValue(3, 71);
    EXPECT_EQ(handles(graph), (Places{{27, 73}, {77, 2}, {102, 73}, {127, 73}, {197, 73}}));
    EXPECT_TRUE(memory.writes.empty());
}

TEST_F(EnvelopeTest, ADragMovesBothValuesByTheUnitAndWaitsAtTheirLimits)
{
    addSegments();
    show(graph);
    press(graph, {53, 72});
    release(graph);
    EXPECT_TRUE(memory.writes.empty()) << "a click";

    press(graph, {53, 72});
    drag(graph, 3, -5);
    EXPECT_EQ(value(2), 53);
    EXPECT_EQ(value(3), 5);
    // The drag counts from the press, not from the limit. 3 + 147 = 150 to the right stops at 100;
    // coming back by 101 leaves 49, and 50 + 49 = 99. Vertically -5 + 20 - 16 = -1, which is one
    // step up. A pixel is one step of the time here, although it is drawn half as wide.
    drag(graph, 147, 20);
    EXPECT_EQ(value(2), 100);
    EXPECT_EQ(value(3), 0);
    drag(graph, -101, -16);
    EXPECT_EQ(value(2), 99);
    EXPECT_EQ(value(3), 1);
    release(graph);
    drag(graph, -10, 0);
    EXPECT_EQ(value(2), 99);
}

TEST_F(EnvelopeTest, OnlyTheLeftButtonDragsAndOnlyWhileItIsHeld)
{
    addSegments();
    show(graph);
    const auto move = [&](Qt::MouseButtons held) {
        QMouseEvent event(QEvent::MouseMove, {60, 60}, graph.mapToGlobal(QPointF(60, 60)), Qt::NoButton, held, {});
        QApplication::sendEvent(&graph, &event);
    };
    QTest::mousePress(&graph, Qt::RightButton, {}, {52, 73});
    move(Qt::RightButton);
    move(Qt::NoButton);
    EXPECT_TRUE(memory.writes.empty());
    QTest::mouseRelease(&graph, Qt::RightButton);

    press(graph, {52, 73});
    // A move without a button ends the drag, so the next one with the left button held must find
    // nothing to move.
    move(Qt::NoButton); // a menu took the release
    move(Qt::LeftButton);
    EXPECT_TRUE(memory.writes.empty());
    release(graph);
}

TEST_F(EnvelopeTest, OfTwoHandlesInOnePlaceTheLaterOneIsDragged)
{
    addSegments();
    // An attack time of 0 puts the second handle on the first. Were the first one taken, value(0)
    // would become 51 and the attack would stay at 0.
    setValue(2, 0);
    show(graph);
    press(graph, {27, 73});
    drag(graph, 1, 0);
    EXPECT_EQ(value(0), 50);
    EXPECT_EQ(value(2), 1);
}

TEST_F(EnvelopeTest, OneTextCanStandInPlaceOfAllValues)
{
    addSegments();
    show(graph);
    graph.setTextColor(Qt::blue);
    const auto hasText = [&] {
        const QImage picture = shownPicture(graph);
        for (int i = 0; i < picture.width() * picture.height(); ++i)
            if (picture.pixelColor(i % picture.width(), i / picture.width()).blue() > 100)
                return true;
        return false;
    };
    press(graph, handles(graph).last());
    EXPECT_TRUE(graph.IsDragging());
    EXPECT_TRUE(hasText());
    // A blank replaces the values that are shown during a drag, so no blue is left in the picture.
    graph.SetCoordString(" ");
    EXPECT_FALSE(hasText());
    graph.SetCoordString("");
    EXPECT_TRUE(hasText());
}

TEST_F(EnvelopeTest, CannotBeDraggedWhileAParameterIsLocked)
{
    addSegments();
    show(graph);
    memory.editable = false;
    press(graph, {52, 73});
    drag(graph, 10, 0);
    EXPECT_TRUE(memory.writes.empty());
}

TEST_F(EnvelopeTest, ExplainsTheParametersOfTheHandleUnderThePointer)
{
    addSegments();
    show(graph);
    graph.show();                        // otherwise the pointer is never over it
    QTest::mouseMove(&graph, {200, 10}); // The pointer may have been on the handle before.
    memory.shownInformation.clear();
    QTest::mouseMove(&graph, {52, 73});
    ASSERT_EQ(memory.shownInformation, std::vector<TMemProxy*>{&graph});
    const auto addresses = graph.getAddressList();
    ASSERT_EQ(addresses.size(), 2);
    EXPECT_EQ(addresses[0]->parameter, 2);
    EXPECT_EQ(addresses[1]->parameter, 3);
    QTest::mouseMove(&graph, {200, 10});
    EXPECT_EQ(memory.shownInformation.back(), nullptr);
    EXPECT_TRUE(graph.getAddressList().isEmpty());

    press(graph, {52, 73});
    // The time stops at 100 and the handle at x = 77, while the pointer goes on to 252. The drag
    // keeps the explanation on the graph; the release happens beside the handle and clears it.
    drag(graph, 200, 0);
    EXPECT_EQ(memory.shownInformation.back(), &graph);
    release(graph);
    EXPECT_EQ(memory.shownInformation.back(), nullptr);
}

TEST_F(EnvelopeTest, IsCopiedAndResetAsAWhole)
{
    addSegments();
    show(graph);
    // Times are copied before levels.
    EXPECT_EQ(copiedParameters(graph), (QList<int>{0, 2, 4, 6, 8, 1, 3, 5, 7, 9}));
    setValue(4, 7);
    setValue(5, 8);
    graph.reset2defaults(0);
    EXPECT_EQ(value(4), 50);
    EXPECT_EQ(value(5), 0);
    // Ten parameters are reset, but the two that differ from their defaults are the only ones
    // written.
    EXPECT_EQ(memory.writes.size(), 2);
}

TEST_F(EnvelopeTest, ANewAddressReplacesTheOldParameters)
{
    addSegments();
    show(graph);
    // Moves the first segment to the end. Ten notifiers, not twenty, show that the old ones are
    // gone, and the first handle now changes Element/2, which names[0] stands for.
    names = names.mid(2, 8) + names.mid(0, 2);
    show(graph);
    EXPECT_EQ(graph.findChildren<CSimpleNotifier*>().size(), 10);
    press(graph, {27, 73});
    drag(graph, 1, 0);
    EXPECT_EQ(value(0), 51);
}

TEST_F(EnvelopeTest, TheHalfDamperSwitchAddsItsRelease)
{
    addAmplitude();
    graph.setEnvelopeType(CEnvelopeEdit::kAmplitudeEG);
    show(graph);
    // There are 45 pixels of held level behind the handle at 95, so the releases start at 140. The
    // release time of 50 adds 31 pixels and ends at 171. The half damper's time of 100 adds 62 and
    // ends at 202, starting from the same place instead of following the first release.
    const Places released{{2, 73}, {33, 2}, {64, 43}, {95, 43}, {171, 73}};
    EXPECT_EQ(handles(graph), released);
    setValue(9, 1);
    EXPECT_EQ(handles(graph), released + Places({{202, 73}}));
    // Asking for the plain type again must not undo what the switch parameter says.
    graph.setEnvelopeType(CEnvelopeEdit::kAmplitudeEG);
    EXPECT_EQ(graph.envelopeType(), CEnvelopeEdit::kAmplitudeHalfDamperEG);

    graph.setEnvelopeType(CEnvelopeEdit::kDrumAmplitudeEG);
    setValue(9, 0);
    EXPECT_EQ(graph.envelopeType(), CEnvelopeEdit::kDrumAmplitudeEG) << "drums have no damper";
}

TEST_F(EnvelopeTest, ADrumWithTheLongestDecaySoundsOn)
{
    addAmplitude();
    graph.setEnvelopeType(CEnvelopeEdit::kAmplitudeEG);
    show(graph);
    graph.setEnvelopeType(CEnvelopeEdit::kDrumAmplitudeEG);
    // A drum has no handle for the initial level and falls to 0 at the end of its second decay, so
    // column 250 is empty. With that decay at its maximum of 100, the line goes on at level 30: 73
    // - 30 = 43, centre 43.5.
    EXPECT_EQ(handles(graph), (Places{{33, 2}, {64, 43}, {95, 73}}));
    EXPECT_EQ(curveAt(shownPicture(graph), 250), -1);
    setValue(5, 100);
    EXPECT_NEAR(curveAt(shownPicture(graph), 250), 43.5, 0.1);
}

TEST_F(EnvelopeTest, AReferenceCurveIsTranslucentAndHasNoHandles)
{
    addSegments();
    show(graph);
    graph.setIsShowHideHandle(true);
    graph.setShowHideHandle(false);
    // The colour is set again after the handles are hidden and then gets its alpha of 150.
    graph.setLineColor(LineColor);
    EXPECT_EQ(graph.lineColor().alpha(), 150);
    EXPECT_TRUE(handles(graph).isEmpty());
    graph.setIsShowHideHandle(false);
    // Without the option to hide them, the handles cannot be switched off.
    graph.setShowHideHandle(false);
    EXPECT_TRUE(graph.showHideHandle());
}

class ScaleTest : public GraphTest {
protected:
    // The keys lie 2 pixels apart.
    ScaleTest() { add({{0, 60, 20}, {0, 71, 0}, {21, 90, 61}, {0, 71, 0}, {62, 147, 100}, {0, 71, 0}}); }

    CScaleGraph graph;
};

TEST_F(ScaleTest, ABreakPointGoesUnderThePointerButKeepsItsKeyInAVerticalDrag)
{
    show(graph);
    EXPECT_EQ(handles(graph), (Places{{42, 73}, {124, 73}, {202, 73}}));
    // Key k lies at x = 2 + 2k, so key 61 is at 124 and the press is one key beside it. The
    // vertical drag must not turn this into key 62. Once the pointer goes sideways to 146, the key
    // becomes (146 - 2) / 2 = 72, and further on it stops at 90.
    press(graph, {126, 73});
    drag(graph, 0, -10);
    EXPECT_EQ(value(2), 61);
    EXPECT_EQ(value(3), 10);
    drag(graph, 20, 0);
    EXPECT_NEAR(value(2), 72, 1);
    drag(graph, 100, 0);
    EXPECT_EQ(value(2), 90);
}

TEST_F(ScaleTest, TheCursorShowsWhereABreakPointCanGo)
{
    // Picture i of the strip has the red value i, so the red of the cursor tells which picture was
    // chosen. The number is a sum of free directions: 8 is up, 4 left, 2 right and 1 down.
    QList<QColor> colors;
    for (int i = 0; i < 16; ++i)
        colors.append(QColor(i, 100, 0));
    graph.setCrossCursorPixmap(paintedStrip({16, 16}, colors));
    graph.setCrossCursorPixmapCount(16);
    show(graph);
    const auto directions = [&] { return graph.cursor().pixmap().toImage().pixelColor(8, 8).red(); };

    press(graph, {124, 73});
    EXPECT_EQ(directions(), 8 + 4 + 2) << "at the lowest offset";
    drag(graph, 0, -10);
    EXPECT_EQ(directions(), 8 + 4 + 2 + 1);
    release(graph);
    EXPECT_EQ(graph.cursor().shape(), Qt::PointingHandCursor);

    setValue(0, 60);
    press(graph, {124, 63});
    EXPECT_EQ(directions(), 8 + 2 + 1) << "beside its left neighbour";
    release(graph);
    setValue(4, 62);
    // Key 60 of the first break point lies at 2 + 120 = 122. The second one at 61 takes away the
    // right, and an offset of 0 takes away down, so 8 + 4 are left.
    press(graph, {122, 73});
    EXPECT_EQ(directions(), 8 + 4) << "beside its right neighbour";
}

TEST_F(ScaleTest, KeysAreCopiedUntilAllHaveFoundTheirPlace)
{
    show(graph);
    // Neighbouring break points limit each other, so a key may be held back until the next one has
    // moved. The three keys are therefore written three times before the offsets follow once.
    EXPECT_EQ(copiedParameters(graph), (QList<int>{0, 2, 4, 0, 2, 4, 0, 2, 4, 1, 3, 5}));
}

class LfoTest : public GraphTest {
protected:
    LfoTest() { add({{0, 73, 20}, {0, 73, 30}, {0, 73, 40}, {0, 73, 50}}); }

    CCommonLFO graph;
};

TEST_F(LfoTest, HoldingForEverLeavesNothingToFadeOut)
{
    show(graph);
    // The four times lie end to end at one pixel a step: 2 + 20 = 22, then 52, 92 and 142.
    const Places handlesBefore{{22, 38}, {52, 18}, {92, 18}, {142, 38}};
    EXPECT_EQ(handles(graph), handlesBefore);
    press(graph, {92, 18});
    // 40 + 50 stops at 73, the maximum of the hold time, which stands for ever. The fade-out
    // handle goes away, but its parameter is still copied and returns unchanged with a shorter
    // hold.
    drag(graph, 50, 0);
    release(graph);
    EXPECT_EQ(value(2), 73);
    EXPECT_EQ(handles(graph).size(), 3);
    EXPECT_EQ(copiedParameters(graph), (QList<int>{0, 1, 2, 3})) << "a reset changes the fade-out time too";
    setValue(2, 40);
    EXPECT_EQ(handles(graph), handlesBefore);
}

TEST_F(LfoTest, AnElementHasThreeWavesAndTwoHandles)
{
    graph.setHandleCount(CCommonLFO::k2Handle);
    show(graph);
    EXPECT_EQ(handles(graph).size(), 2);
    const QImage flat = shownPicture(graph);
    // An element knows the waves 0 to 2. Wave 3 is ignored and leaves the current wave in place,
    // both before and after wave 2 was chosen.
    graph.changeWave(3);
    EXPECT_EQ(shownPicture(graph), flat);
    graph.changeWave(2);
    const QImage square = shownPicture(graph);
    EXPECT_NE(square, flat);
    graph.changeWave(3);
    EXPECT_EQ(shownPicture(graph), square);
}

TEST_F(LfoTest, TempoAndSpeedTakeTurns)
{
    graph.changeWave(LfoWave::Triangle);
    show(graph);
    graph.changeInterval(32);
    const QImage fastest = shownPicture(graph);
    graph.setTempoSyncState(true);
    graph.changeTempoSpeed(24);
    const QImage slowest = shownPicture(graph);
    EXPECT_NE(slowest, fastest);
    // While the tempo rules, the interval must not change the picture. Speeds 25 and 4 lie outside
    // 5 to 24 and are dropped; were 4 cut to 5, the fastest picture would appear here.
    graph.changeInterval(32);
    graph.changeTempoSpeed(25);
    graph.changeTempoSpeed(4);
    EXPECT_EQ(shownPicture(graph), slowest);
    graph.changeTempoSpeed(5);
    EXPECT_EQ(shownPicture(graph), fastest);
}

struct Samples {
    int wave;
    QList<std::pair<int, int>> levels;
};

TEST(LfoWaveTest, HasTheDevicesShapes)
{
    // A cycle has 256 samples between -256 and 256. The triangle climbs 4 a sample, so 64 reaches
    // the top and 255 ends at -4, one step before the next cycle. The trapezoid climbs 8 a sample.
    // The rising saw skips a level between samples 44 and 45 so that sample 255 reaches 256. The
    // square is high for a third of the cycle, samples 0 to 84.
    const Samples expected[] = {
        {LfoWave::Triangle, {{0, 0}, {64, 256}, {192, -256}, {255, -4}}},
        {LfoWave::TrianglePlus, {{0, 0}, {128, 256}, {255, 2}}},
        {LfoWave::SawUp, {{0, 0}, {44, 44}, {45, 46}, {255, 256}}},
        {LfoWave::SawDown, {{0, 0}, {255, -256}}},
        {LfoWave::SquareThird, {{0, 256}, {84, 256}, {85, -256}, {255, -256}}},
        {LfoWave::Trapezoid, {{16, 128}, {32, 256}, {96, 256}, {128, 0}, {160, -256}, {224, -256}, {255, -8}}},
        {LfoWave::ElementSaw, {{128, -256}, {129, 254}, {255, 2}}},
        {LfoWave::ElementTriangle, {{64, -256}, {192, 256}}},
        {LfoWave::User, {{0, 0}, {255, 0}}}, // no steps yet
        {LfoWave::Flat, {{0, 0}, {100, 0}}},
    };
    for (const auto& [wave, levels] : expected) {
        const LfoWave::Cycle cycle = LfoWave::cycle(wave, {});
        for (const auto& [sample, level] : levels)
            EXPECT_EQ(cycle[sample], level) << "wave " << wave << ", sample " << sample;
    }
}

TEST(LfoWaveTest, UserStepsSlideWhereTheyAreToldTo)
{
    // A slope runs from a step's own level to that of the next, and from the last step to the
    // first. Halfway up the first step this is -256 + 512 * 42 / 85 = -4. The second falls to 256
    // - 256 * 42 / 85 = 130 and the third to -256 * 43 / 86 = -128. SlopeUp slides just the rising
    // steps and SlopeDown the falling ones.
    LfoWave::UserSteps steps{{-256, 256, 0}, 3, LfoWave::NoSlope}; // 85, 85 and 86 samples
    const auto inTheMiddle = [&] {
        const LfoWave::Cycle cycle = LfoWave::cycle(LfoWave::User, steps);
        return QList<int>{cycle[42], cycle[85 + 42], cycle[170 + 43]};
    };
    EXPECT_EQ(inTheMiddle(), (QList<int>{-256, 256, 0}));
    steps.slope = LfoWave::SlopeUp;
    EXPECT_EQ(inTheMiddle(), (QList<int>{-4, 256, 0}));
    steps.slope = LfoWave::SlopeDown;
    EXPECT_EQ(inTheMiddle(), (QList<int>{-256, 130, -128}));
    steps.slope = LfoWave::SlopeBoth;
    EXPECT_EQ(inTheMiddle(), (QList<int>{-4, 130, -128}));
}

class FilterTest : public GraphTest {
protected:
    FilterTest() { add({{0, 127, 0}, {0, 255, 100}, {0, 255, 178}}); } // resonance, cutoff, distance

    CFilterEdit graph;
};

TEST_F(FilterTest, HandlesAndCurveFollowTypeAndValues)
{
    show(graph);
    graph.setType(Thru);
    EXPECT_TRUE(handles(graph).isEmpty());
    EXPECT_NEAR(curveAt(shownPicture(graph), 150), 38.5, 0.1);

    graph.setType(DualLPF);
    // Cutoff 100 lies at 117 and the distance of 178 at 207, both at about 1.15 pixels a step. The
    // single-cutoff types drop the second handle.
    EXPECT_EQ(handles(graph), (Places{{117, 38}, {207, 73}}));
    graph.setType(Lpf6);
    EXPECT_EQ(handles(graph), (Places{{117, 38}}));
    press(graph, {117, 38});
    drag(graph, 5, -5);
    EXPECT_EQ(value(1), 105);
    // This type has no resonance, so the vertical part of the drag is lost.
    EXPECT_EQ(value(0), 0);
    release(graph);

    graph.setType(Lpf24D);
    const double before = curveAt(shownPicture(graph), 130);
    setValue(1, 200);
    EXPECT_LT(curveAt(shownPicture(graph), 130), before - 5);
    // setFreq() moves the curve back to where 105 had it, but leaves the parameter at 200.
    graph.setFreq(105);
    EXPECT_EQ(curveAt(shownPicture(graph), 130), before);
    EXPECT_EQ(value(1), 200);
}

// An octave has 25.6 steps of the cutoff.
constexpr double Octave = 25.6;

// The unnamed namespace keeps this type apart from the different Response of the equaliser tests.
struct Response {
    int type;
    FilterValues values;
    double octaves; // above the cutoff
    double decibels;
};

TEST(FilterResponseTest, PassesAndStopsWhatItsNameSays)
{
    // The number in a name is the slope per octave, so Lpf24D is down by 4 * 24 = 96 dB four
    // octaves above its cutoff, at step 128 + 4 * 25.6 = 230.4. Type 99 is unknown and passes
    // everything like Thru. A distance of 128 puts the second cutoff on the first. The wide band
    // reaches two octaves to either side, so six octaves away are four outside it, and 4 * 12 =
    // 48.
    const FilterValues plain{128, 0, 128};
    const Response expected[] = {
        {Thru, plain, 2, 0},
        {99, plain, 2, 0},
        {Lpf24D, plain, -4, 0},
        {Lpf24D, plain, 4, -96},
        {Lpf18, plain, 4, -72},
        {Lpf12, plain, 4, -48},
        {Lpf6, plain, 4, -24},
        {Hpf24D, plain, 4, 0},
        {Hpf24D, plain, -4, -96},
        {Hpf12A, plain, -4, -48},
        {Bpf6, plain, 0, -6},
        {Bpf6, plain, 4, -24},
        {Bpf6, plain, -4, -24},
        {Bef6, plain, 4, 0},
        {Lpf12, {128, 127, 128}, 0, 41.6}, // the peak is the damping's inverse
        {DualLPF, plain, -4, 6},           // twice the same
        {DualLPF, {100, 0, 255}, 4, 0},    // the second cutoff lies 8 octaves higher
        {DualHPF, {100, 0, 255}, 4, 0},
        {Lpf18S, plain, 2, -13.6},     // only the one pole works below the second cutoff
        {Bpfw, {128, 127, 128}, 0, 0}, // a band of four octaves
        {Bpfw, {128, 127, 128}, 6, -48},
    };
    for (const auto& [type, values, octaves, decibels] : expected)
        EXPECT_NEAR(FilterResponse(type, values).decibels(values.cutoff + octaves * Octave), decibels, 1.5)
            << "type " << type << ", " << octaves << " octaves";
    // The notch has just an upper bound, as its depth at the centre is no useful number.
    EXPECT_LT(FilterResponse(Bef6, plain).decibels(plain.cutoff), -60);
}

struct Curve {
    QList<int> values;
    QList<double> heights; // at the left, a quarter, the middle, three quarters and the right
};

// Compares the columns 0, 25, 50, 75 and 100, so the graph has to be 101 pixels wide.
void expectCurve(QWidget& graph, const Curve& curve)
{
    const QImage picture = shownPicture(graph);
    for (int i = 0; i < 5; ++i)
        EXPECT_NEAR(curveAt(picture, i * 25), curve.heights[i], 1.6)
            << curve.values[0] << ", " << curve.values[1] << " in quarter " << i;
}

TEST(DisplayGraphs, VelocitySenseShowsDepthAndOffset)
{
    CVelocitySense graph;
    graph.resize(101, 101);
    graph.setLineColor(LineColor);
    graph.offsetDrawLinePos(-10);
    // A curve is depth, then offset. Depth 64 climbs the whole height across the width, and 32
    // steps of offset from 64 shift it by half the height. With {64, 32} the line starts 50 below
    // the bottom, stays cut off at 100 up to the middle and ends at 50.
    const Curve curves[] = {
        {{64, 64}, {100, 75, 50, 25, 0}},     {{0, 96}, {50, 50, 50, 50, 50}},     {{0, 32}, {100, 100, 100, 100, 100}},
        {{127, 96}, {50, 0, 0, 0, 0}},        {{64, 32}, {100, 100, 100, 75, 50}}, {{0, 127}, {0, 0, 0, 0, 0}},
        {{64, 0}, {100, 100, 100, 100, 100}},
    };
    for (const Curve& curve : curves) {
        graph.depthValue(curve.values[0]);
        graph.offsetValue(curve.values[1]);
        expectCurve(graph, curve);
    }
}

TEST(DisplayGraphs, DepthTurnsAboutTheRestingPoint)
{
    CDepth graph;
    graph.resize(101, 101);
    graph.setLineColor(LineColor);
    // Type 0 turns about the middle of the graph, types 1 and 2 about its left edge. Depth 64 is
    // flat; at 80 the 16 steps above it lift one end and lower the other by a quarter of the
    // height, from 75 to 25.
    const Curve curves[] = {
        {{0, 64}, {50, 50, 50, 50, 50}}, {{0, 127}, {100, 100, 50, 0, 0}}, {{0, 80}, {75, 62, 50, 38, 25}},
        {{1, 64}, {50, 50, 50, 50, 50}}, {{2, 127}, {50, 25, 0, 0, 0}},    {{1, 0}, {50, 75, 100, 100, 100}},
    };
    for (const Curve& curve : curves) {
        graph.setGraphType(curve.values[0]);
        graph.setDepthParam(curve.values[1]);
        // Out of range, so it has to be ignored; cut to the maximum, it would spoil the expected
        // curve.
        graph.setDepthParam(200);
        expectCurve(graph, curve);
    }
}

TEST(DisplayGraphs, FollowSlopesThroughTheCentreNote)
{
    CFollow graph;
    graph.resize(101, 101);
    graph.setLineColor(LineColor);
    // curveAt() averages the red of a column, so a second line could shift the result.
    graph.setIsDrawCenterline(false);
    // Both values run from 0 to 100. The curve passes the middle height at the centre note, and a
    // sensitivity of 50 is flat. With {25, 25} it crosses 50 at column 25 and falls to about 12 at
    // the right.
    const Curve curves[] = {
        {{50, 50}, {50, 50, 50, 50, 50}},
        {{50, 0}, {100, 75, 50, 25, 0}},
        {{25, 25}, {62, 50, 38, 25, 12}},
        {{50, 100}, {0, 25, 50, 75, 100}},
    };
    for (const Curve& curve : curves) {
        graph.centerNotePos(curve.values[0]);
        graph.sensitivityParam(curve.values[1]);
        expectCurve(graph, curve);
    }
}

TEST(DisplayGraphs, FollowComesToTheFrontOfItsPlaceOnly)
{
    QWidget page;
    CFollow cutoff(&page);
    CFollow highPass(&page);
    QWidget cover(&page);
    page.resize(100, 100);
    page.show();
    for (QWidget* widget : {static_cast<QWidget*>(&cutoff), static_cast<QWidget*>(&highPass), &cover})
        widget->setGeometry(page.rect());
    // Lifts this graph above the other one, which was made later and lay on top, but not above the
    // cover. childAt() passes over hidden widgets, so hiding the cover shows which graph is in
    // front.
    cutoff.sensitivityParam(20);
    EXPECT_EQ(page.childAt(50, 50), &cover);
    cover.hide();
    EXPECT_EQ(page.childAt(50, 50), &cutoff);
    highPass.sensitivityParam(20);
    EXPECT_EQ(page.childAt(50, 50), &highPass);
}

} // namespace
