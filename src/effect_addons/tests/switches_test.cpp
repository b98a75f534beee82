/*
 * Checks how switches change the panels: which dials the phaser and the flanger offer, and where a
 * toggle switch lands after a press or a drag. Small subclasses open protected members to the
 * tests, and EffectAlone stands in for the device.
 */
#include <gtest/gtest.h>

#include "effect_addons/compressor/tables.h"
#include "effect_addons/compressor/toggle_switch.h"
#include "effect_addons/flanger/flanger_editor.h"
#include "effect_addons/phaser/phaser_editor.h"
#include "effect_addons/phaser_mono/tables.h"
#include "effect_addons/phaser_stereo/tables.h"
#include "effect_framework/tests/effect_alone.h"

// What the panels make of their switches, and of the block they are in.

namespace {

class Phaser : public JANX_PhaserEditor {
public:
    using JANX_PhaserEditor::JANX_PhaserEditor;

    // Sets the stage before the mode and then asks whether the dial is enabled, so the answer
    // shows the panel's reaction to both.
    bool hasColor(int stage, int mode)
    {
        // Parameters are set normalised, so the plain number is converted first.
        setParameter(phaser::Stage, storage().normalise(phaser::Stage, static_cast<float>(stage)));
        setParameter(phaser::Mode, storage().normalise(phaser::Mode, static_cast<float>(mode)));
        return panelControl(ControlKind::Dial, phaser::Color).isEnabled();
    }
};

TEST(Phaser, DimsColorWhereItHasNoEffect)
{
    EffectAlone stereo(phaser_stereo::tables);
    Phaser wide(stereo, phaser_stereo::tables, phaser_stereo::colors);
    wide.open();
    // In the stereo phaser mode 1 dims the dial at both stages tried, while mode 0 leaves it on.
    EXPECT_FALSE(wide.hasColor(0, 1));
    EXPECT_TRUE(wide.hasColor(3, 0));
    EXPECT_FALSE(wide.hasColor(3, 1));
    wide.close();

    EffectAlone mono(phaser_mono::tables);
    Phaser narrow(mono, phaser_mono::tables, phaser_mono::colors);
    narrow.open();
    EXPECT_TRUE(narrow.hasColor(2, 2));
    // In the mono phaser stage 5 keeps the dial in mode 1 and loses it in mode 2, which stage 2
    // allows.
    EXPECT_TRUE(narrow.hasColor(5, 1));
    EXPECT_FALSE(narrow.hasColor(5, 2));
    narrow.close();
}

class Flanger : public JANX_FlangerEditor {
public:
    using JANX_FlangerEditor::JANX_FlangerEditor;

    bool hasMix() const { return panelControl(ControlKind::Dial, flanger::Mix).isVisible(); }
};

TEST(Flanger, HasNoMixAsAChorus)
{
    EffectAlone effect(flanger::tables);
    // Both panels use the same effect, one after the other, so only the flag can make the
    // difference.
    for (const bool hasMix : {true, false}) {
        Flanger panel(effect, hasMix);
        panel.open();
        EXPECT_EQ(panel.hasMix(), hasMix);
        panel.close();
    }
}

class EmptyPanel : public JGuiEditor {
public:
    using JGuiEditor::JGuiEditor;
    using JGuiEditor::root;
};

TEST(ToggleSwitch, TurnsOverInItsMiddleAndElseTakesTheSide)
{
    EffectAlone effect(compressor::tables);
    HeldPointer pointer;
    EmptyPanel panel(effect);
    panel.open();
    // The panel owns the switch, so the reference is good only while the panel has it.
    JToggleSwitch& meterSwitch = *panel.addControl(
        panel.root(), std::make_unique<JToggleSwitch>(panel, JRect{200, 20, 260, 38}, compressor::Meter));
    panel.root().sizeToFit();
    struct Case {
        int press;
        int release;
        int position;
    };
    // The switch is 60 wide, so 30 is its middle. Each case starts from the position that the one
    // before has left, so their order matters: two presses at 30 turn it over and back, and the
    // drag from 5 to 50 takes the side of the release.
    for (const Case& line : {Case{30, 30, 1}, Case{30, 30, 0}, Case{5, 5, 0}, Case{5, 50, 1}, Case{50, 50, 1}}) {
        panel.mouseDown({pointer, {200 + line.press, 25}, LeftButton});
        panel.mouseMoved({pointer, {200 + line.release, 25}, LeftButton});
        panel.mouseUp({pointer, {200 + line.release, 25}});
        EXPECT_EQ(meterSwitch.stepIndex(), line.position) << line.press;
    }
    // In the middle a left press would turn the switch over, but the right button must leave it at
    // 1.
    panel.mouseDown({pointer, {230, 25}, RightButton});
    EXPECT_EQ(meterSwitch.stepIndex(), 1);
    panel.close();
}

} // namespace
