#include <gtest/gtest.h>

#include "mainEditor_addon/effect_pages/EffectConnection.h"

namespace {

QImage shown(EffectConnection& diagram)
{
    return diagram.grab().toImage().convertToFormat(QImage::Format_RGB32);
}

bool isLine(const QImage& picture, const QPoint& place)
{
    return picture.pixelColor(place).lightness() > 40; // the ground is nearly black
}

QRect difference(const QImage& one, const QImage& other)
{
    QRect changed;
    for (int y = 0; y < one.height(); ++y)
        for (int x = 0; x < one.width(); ++x)
            if (one.pixel(x, y) != other.pixel(x, y))
                changed |= QRect(x, y, 1, 1);
    return changed;
}

constexpr int inputA = 26; // where the wires run
constexpr int inputB = 49;
constexpr int thru = 74;

} // namespace

TEST(EffectDiagram, ShowsEachValueAtItsPlaceAndOnlyWhereTheSoundTakesThatWay)
{
    using Diagram = EffectConnection;
    const auto knob = [](int x, int y) { return QRect(x, y, 13, 13); };
    const struct {
        int mode;
        void (*change)(Diagram&);
        QRect place; // null: nothing changes
    } changes[] = {
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setDrumKeySendChorus(127); }, knob(217, 27)},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setDrumKeySendReverb(127); }, knob(217, 67)},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setInsEfSendChorus(127); }, knob(230, 41)},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setInsEfSendReverb(127); }, knob(230, 81)},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setSendChorus(127); }, knob(258, 34)},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setSendReverb(127); }, knob(258, 74)},
        {Diagram::NormalVoice, [](Diagram& diagram) { diagram.setSendChorus(127); }, knob(243, 34)},
        {Diagram::AudioInput, [](Diagram& diagram) { diagram.setSendReverb(127); }, knob(243, 74)},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setSendChorus(127); }, {}},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setChorusToReverb(127); }, knob(346, 54)},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setChorusPan(127); }, knob(387, 34)},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setReverbPan(0); }, knob(387, 74)},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setChorusReturn(127); }, knob(363, 34)},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setReverbReturn(127); }, knob(363, 74)},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setReverbReturn(128); }, {}},
        {Diagram::Multi, [](Diagram& diagram) { diagram.setReverbPan(-1); }, {}},
        {Diagram::NormalVoice, [](Diagram& diagram) { diagram.setElementSw(7, true); }, {5, 81, 38, 9}},
        {Diagram::NormalVoice, [](Diagram& diagram) { diagram.setElementOut3(2); }, {32, 27, 11, 7}},
        {Diagram::NormalVoice, [](Diagram& diagram) { diagram.setElementOut3(3); }, {}},
        {Diagram::NormalVoice, [](Diagram& diagram) { diagram.setDrumKeySw(true); }, {}},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setElementSw(0, true); }, {}},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setDrumKeySw(true); }, {5, 4, 47, 9}},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setDrumKeyName("G#5"); }, {18, 5, 18, 8}},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setDrumKeyOut(1); }, {41, 5, 11, 7}},
        {Diagram::DrumVoice, [](Diagram& diagram) { diagram.setDrumKeyOut(-1); }, {}},
    };
    for (int row = 0; const auto& [mode, change, place] : changes) {
        SCOPED_TRACE(row++);
        Diagram diagram;
        diagram.setDiagramMode(mode);
        const QImage before = shown(diagram);
        change(diagram);
        const QRect changed = difference(before, shown(diagram));
        EXPECT_EQ(changed.isNull(), place.isNull());
        EXPECT_EQ(changed | place, place);
    }
}

TEST(EffectDiagram, GivesTheArrowOfAnElementTheColourOfItsWay)
{
    EffectConnection diagram;
    diagram.setDiagramMode(EffectConnection::NormalVoice);
    for (const auto& [route, wire] : {std::pair(0, thru), std::pair(1, inputA), std::pair(2, inputB)}) {
        diagram.setElementOut5(route);
        const QImage picture = shown(diagram);
        EXPECT_NEAR(picture.pixelColor(36, 52).hue(), picture.pixelColor(115, wire).hue(), 8) << route;
    }
}

TEST(EffectDiagram, EndsTheWayThroughTheInsertionEffectsWithTheLastOfThem)
{
    const struct {
        bool on;
        int connection;
        bool showsEffects, aLeadsOut, bLeadsOut;
    } ways[] = {
        {true, 0, true, true, true},   // side by side
        {true, 1, true, false, true},  // from A to B
        {true, 2, true, true, false},  // from B to A
        {true, 9, true, true, false},  // no such connection: the last one stays
        {false, 2, false, true, true}, // both passed by
    };
    EffectConnection diagram;
    for (const int mode : {EffectConnection::NormalVoice, EffectConnection::DrumVoice}) {
        diagram.setDiagramMode(mode);
        for (const auto& way : ways) {
            diagram.setInsertionEffectSw(way.on);
            diagram.setEffectConnection(way.connection);
            const QImage picture = shown(diagram);
            SCOPED_TRACE(way.connection);
            EXPECT_EQ(isLine(picture, {135, inputA - 4}), way.showsEffects);
            EXPECT_EQ(isLine(picture, {198, inputA}), way.aLeadsOut);
            EXPECT_EQ(isLine(picture, {198, inputB}), way.bLeadsOut);
        }
    }
}
