/*
 * Drives real controls with made-up mouse, wheel and key input and compares the device values that
 * the effect's storage holds afterwards. Most mouse cases stand in one table and run through a
 * whole panel from press to release; other tests put a control on a view of their own and call it
 * directly. A pointer object shared by the events supplies the movements while the cursor is
 * hidden.
 */
#include <gtest/gtest.h>

#include "effect_framework/controls/dial.h"
#include "effect_framework/controls/front_panel.h"
#include "effect_framework/controls/slider.h"
#include "effect_framework/tests/effect_alone.h"
#include "effect_framework/tests/test_panel.h"
#include "effect_framework/values/converters.h"

using namespace test_panel;

namespace {

// One gesture with the value before and after it. The texts in what continue each other down the
// table, so a case is best read together with those above it.
struct Drag {
    const char* what;
    int dialMode;
    int sliderMode;
    Parameter parameter;
    int before;
    std::vector<JPoint> way; // pressed at the first; for a hidden pointer the others are movements
    int after;
    int modifiers = 0;
    int elapsed = 100; // milliseconds between two points
};

// GoogleTest finds this overload by the argument's type and prints the text for a case instead of
// its bytes.
void PrintTo(const Drag& drag, std::ostream* out)
{
    *out << drag.what;
}

// The panel refers to the wrapper, so the wrapper is declared first and destroyed last. The
// destructor closes the panel while both still exist.
class Controls : public testing::TestWithParam<Drag> {
protected:
    Controls() { panel.open(); }
    ~Controls() override { panel.close(); }

    int value(Parameter parameter) { return static_cast<int>(wrapper.effect().storage().deviceValue(parameter)); }

    EffectAlone wrapper{tables};
    JOldGuiEditor panel{wrapper, tables};
    HeldPointer pointer;
};

} // namespace

TEST_P(Controls, FollowTheMouse)
{
    const Drag& drag = GetParam();
    panel.setDialMode(drag.dialMode);
    panel.setSliderMode(drag.sliderMode);
    JZebParameterStorage& storage = wrapper.effect().storage();
    wrapper.effect().setParameter(drag.parameter, storage.normalise(drag.parameter, static_cast<float>(drag.before)));

    JEvent event{pointer, drag.way.front(), LeftButton, drag.modifiers, 1000};
    panel.mouseDown(event);
    // After the press a control may have hidden the cursor. Then event.point stays where it was
    // pressed, and the way is fed in as movements.
    for (std::size_t step = 1; step < drag.way.size(); ++step) {
        event.time += drag.elapsed;
        (pointer.isHidden ? pointer.movement : event.point) = drag.way[step];
        panel.mouseMoved(event);
    }
    panel.mouseUp(event);
    EXPECT_EQ(value(drag.parameter), drag.after);
    // A control that hid the cursor must have shown it again by the release.
    EXPECT_FALSE(pointer.isHidden);
}

// Fills the mode of the kind of control that a case doesn't touch.
constexpr int Any = 0;
// The quarter turn from {12, 20} to {20, 12} adds 38, which is 90/300 of 127. With a hidden
// pointer {5, -10} means 5 right and 10 up and adds 15, or 3 with Shift. From 120, a movement of
// 90 stops at the end and the excess is dropped, so one pixel back gives 126 at once. Paging takes
// a step at the press and another after 501 ms, but not after 100. In its last case 13 repeats are
// offered, yet the slider stops at 65, where the pointer is on the knob's middle.
INSTANTIATE_TEST_SUITE_P(
    Ways, Controls,
    testing::Values(
        Drag{"a knob jumps to the pointer", JDial::Absolute, Any, Knob, 0, {{20, 12}}, 64},
        Drag{"and waits beyond its way", JDial::Absolute, Any, Knob, 64, {{19, 29}, {17, 29}}, 0},
        Drag{"and turns to it from its middle", JDial::Absolute, Any, Knob, 0, {{20, 21}, {23, 20}, {30, 20}}, 102},
        Drag{"or straight across it", JDial::Absolute, Any, Knob, 0, {{10, 20}, {21, 20}, {30, 20}}, 102},
        Drag{"with Shift it does not jump", JDial::Absolute, Any, Knob, 10, {{20, 12}}, 10, ShiftModifier},
        Drag{"it follows the pointer around", JDial::Circular, Any, Knob, 0, {{12, 20}, {20, 12}}, 38},
        Drag{"the short way over the gap", JDial::Circular, Any, Knob, 64, {{19, 29}, {21, 29}}, 58},
        Drag{"and up and to the right", JDial::Linear, Any, Knob, 10, {{20, 12}, {5, -10}}, 25},
        Drag{"slower with Shift", JDial::Linear, Any, Knob, 10, {{20, 12}, {5, -10}}, 13, ShiftModifier},
        Drag{"and back from an end at once", JDial::Linear, Any, Knob, 120, {{20, 12}, {0, -90}, {0, 1}}, 126},
        Drag{"a switch goes to the label", JDial::Absolute, Any, Stage, 0, {{150, 40}}, 3},
        Drag{"and stays there when the pointer trembles", JDial::Absolute, Any, Stage, 1, {{150, 10}, {150, 11}}, 0},
        Drag{"in every way", JDial::Circular, Any, Stage, 1, {{150, 40}, {150, 39}}, 3},
        Drag{"it is gripped opposite its pointer, too", JDial::Absolute, Any, Stage, 0, {{112, 34}, {112, 18}}, 3},
        Drag{"and not where it cannot stand", JDial::Absolute, Any, Stage, 2, {{120, 40}}, 2},
        Drag{"a slider jumps", Any, JSlider::Jump, Slide, 50, {{35, 105}, {45, 105}}, 30},
        Drag{"or must be gripped", Any, JSlider::KnobOnly, Slide, 50, {{35, 105}, {45, 105}}, 50},
        Drag{"and then follows", Any, JSlider::KnobOnly, Slide, 50, {{62, 105}, {72, 105}}, 60},
        Drag{"or follows a hidden pointer", Any, JSlider::Relative, Slide, 50, {{20, 105}, {70, 0}, {-1, 0}}, 99},
        Drag{"or goes a step and waits", Any, JSlider::Paging, Slide, 50, {{80, 105}, {80, 105}}, 51},
        Drag{"and another", Any, JSlider::Paging, Slide, 50, {{80, 105}, {80, 105}, {80, 105}}, 53, 0, 501},
        Drag{"until it is there", Any, JSlider::Paging, Slide, 55, std::vector<JPoint>(14, {80, 105}), 65, 0, 501},
        Drag{"a lever goes to the label", Any, JSlider::KnobOnly, Lever, 0, {{250, 105}}, 1},
        Drag{"and follows the pointer", Any, JSlider::Paging, Lever, 1, {{235, 105}, {205, 105}}, 0}));

TEST_F(Controls, TakeStepsFromTheWheelAndTheKeys)
{
    const JEvent atKnob{pointer, {20, 20}};
    EXPECT_TRUE(panel.wheel(atKnob, 2));
    EXPECT_EQ(value(Knob), 66);
    // The key event has no point; it reaches the knob that the wheel was turned over. A page is
    // ten steps, from 66 to 56.
    EXPECT_TRUE(panel.keyDown({0, PageDownKey}));
    EXPECT_EQ(value(Knob), 56);
    EXPECT_TRUE(panel.keyDown({0, EndKey}));
    EXPECT_EQ(value(Knob), 127);
    // The knob is at its end already, so the key changes nothing and isn't taken.
    EXPECT_FALSE(panel.keyDown({0, UpKey}));

    const JEvent atSwitch{pointer, {120, 15}};
    EXPECT_TRUE(panel.wheel(atSwitch, 1));
    EXPECT_EQ(value(Stage), 1);
}

TEST_F(Controls, SlideInAnyDirection)
{
    JView view(panel, {0, 0, 110, 110});
    JSlider& slider = *panel.addControl(view, std::make_unique<JSlider>(panel, JRect{0, 0, 110, 110}, Slide));
    slider.setKnobRect({0, 0, 10, 10});
    struct Case {
        int orientation;
        int jumped;  // to what lies 30 pixels to the right and 20 down
        int dragged; // from 50, 10 pixels to the right and 20 down
        int back;    // a pixel back from beyond the end
    };
    // A way of 110 less a knob of 10 leaves 100 pixels for 100 units. The press at 35, 25 puts the
    // knob's middle there: 35 - 5 = 30 across, 25 - 5 = 20 down, and 70 or 80 when inverted.
    for (const Case& line :
         {Case{JSlider::Horizontal, 30, 60, 99}, Case{JSlider::Horizontal | JSlider::Inverted, 70, 40, 1},
          Case{0, 20, 70, 99}, Case{JSlider::Inverted, 80, 30, 1}}) {
        SCOPED_TRACE(line.orientation);
        slider.setOrientation(line.orientation);
        slider.setDragMode(JSlider::Jump);
        JEvent event{pointer, {35, 25}, LeftButton};
        slider.mouseDown(event);
        EXPECT_EQ(value(Slide), line.jumped);
        EXPECT_TRUE(slider.knobRect().contains(line.orientation & JSlider::Horizontal ? JPoint{35, 5} : JPoint{5, 25}));

        panel.setParameter(Slide, 0.5F);
        slider.setDragMode(JSlider::Relative);
        slider.mouseDown(event);
        // The second movement goes far beyond the end, and the third must act at once, so the
        // excess isn't kept.
        for (const auto& [movement, after] : {std::pair{JPoint{10, 20}, line.dragged},
                                              {{90, 90}, line.dragged > 50 ? 100 : 0},
                                              {{-1, -1}, line.back}}) {
            pointer.movement = movement;
            slider.mouseMoved(event);
            EXPECT_EQ(value(Slide), after);
        }
        slider.mouseUp(event);
    }
    // Higher than wide makes a slider vertical with its low end at the bottom. The knob is a
    // square there, since the value is 0.
    const JSlider upright(panel, {0, 0, 10, 20}, Slide);
    EXPECT_EQ(upright.orientation(), JSlider::Inverted);
    EXPECT_EQ(upright.knobRect(), (JRect{0, 10, 10, 20}));
}

TEST_F(Controls, TurnTheOtherWayAndAreGrippedOppositeTheirPointer)
{
    JView view(panel, {0, 0, 20, 20});
    JDial& dial = *panel.addControl(view, std::make_unique<JDial>(panel, JRect{0, 0, 20, 20}, Knob));
    struct Case {
        const char* what;
        int start;
        int end;
        int flags;
        int tolerance; // 0: it is not gripped so
        JPoint pressed;
        int after; // from 0
    };
    // Angles run clockwise from straight down. {2, 10} is at 90 degrees, so (90 - 30) / 300 of 127
    // gives 25, and 102 the other way. {14, 3} is at about 210, opposite the pointer at 30:
    // without the grab the dial turns there, to 76, and with it the value stays 0. {16, 5} is some
    // 20 degrees further on, within a tolerance of 30 but not of 10.
    for (const Case& line : {
             Case{"left", 30, 330, JVectorToDegree::ThroughZero, 0, {2, 10}, 25},
             Case{"left, the other way", 330, 30, JVectorToDegree::Anticlockwise, 0, {2, 10}, 102},
             Case{"opposite", 30, 330, JVectorToDegree::ThroughZero, 0, {14, 3}, 76},
             Case{"gripped there", 30, 330, JVectorToDegree::ThroughZero, 30, {14, 3}, 0},
             Case{"gripped beside it", 30, 330, JVectorToDegree::ThroughZero, 30, {16, 5}, 9},
             Case{"too far away", 30, 330, JVectorToDegree::ThroughZero, 10, {16, 5}, 85},
         }) {
        panel.setParameter(Knob, 0);
        dial.setAngleRange(line.start, line.end);
        dial.setVectorFlags(line.flags);
        dial.setPointerGrab(line.tolerance > 0);
        dial.setGrabTolerance(line.tolerance);
        dial.mouseDown({pointer, line.pressed, LeftButton});
        EXPECT_EQ(value(Knob), line.after) << line.what;
    }
}

TEST_F(Controls, ConvertTheirValueThemselves)
{
    JView view(panel, {0, 0, 20, 20});
    JControl& control = *panel.addControl(view, std::make_unique<JControl>(panel, JRect{0, 0, 20, 20}, noTag));
    control.setDisplayMin(20);
    control.setDisplayMax(20000);
    control.setConverters(standardConverters[9]);
    control.setDisplayValue(200);
    // The scale is logarithmic: 200 is one of the three decades from 20 to 20000.
    EXPECT_NEAR(control.value(), 1 / 3.0, 1e-6);
    EXPECT_EQ(control.displayText(), "200.00");
    EXPECT_NEAR(control.toDisplay(control.stepValue(control.value(), -50)), 150, 1e-3);
    EXPECT_EQ(control.stepValue(1, 1), 1);

    control.setStep(0.25F);
    control.setStepIndex(3);
    // Steps of 0.25 make four, and a step's value is its middle: (3 + 0.5) * 0.25. The full value
    // 1 still belongs to step 3, not to a fifth one.
    EXPECT_EQ(control.value(), 0.875F);
    control.setValue(1);
    EXPECT_EQ(control.stepIndex(), 3);
    control.setDefaultValue(0.25F);
    control.resetToDefaultAt({pointer, {}});
    EXPECT_EQ(control.value(), 0.25F);
}

TEST_F(Controls, StandOnTwoPanelsInTheSamePlace)
{
    class TwoPanels : public JOldHoverGuiEditor {
    public:
        using JOldHoverGuiEditor::JOldHoverGuiEditor;
        using JOldHoverGuiEditor::secondView;

    protected:
        void onOpen() override
        {
            setFirstPanelBackground(panelBitmap);
            JOldHoverGuiEditor::onOpen();
        }
    } both{wrapper, tables};
    both.open();
    both.createSecondPanel(panelBitmap);
    // This dial covers the point where the first panel has its knob, so the tag tells which panel
    // is in use.
    const JPane* other = both.addControl(both.secondView(), std::make_unique<JDial>(both, JRect{0, 0, 50, 50}, Slide));
    const JEvent atKnob{pointer, {20, 20}};
    both.showFirstPanel();
    EXPECT_EQ(both.paneAt(atKnob)->tag(), Knob);
    both.showSecondPanel();
    EXPECT_EQ(both.paneAt(atKnob), other);

    both.setSize(30, 40);
    EXPECT_EQ(both.size(), (JPoint{30, 40}));
    // The right edge is outside: with a width of 30, the last column is 29.
    EXPECT_EQ(both.paneAt({pointer, {30, 20}}), nullptr);
    both.close();
}

TEST_F(Controls, DrawOnlyWhatHasChanged)
{
    JCanvas canvas(panelRect, 1);
    panel.draw(canvas);
    const JEvent nowhere{pointer, {-1, -1}};
    panel.idle(nowhere);
    EXPECT_FALSE(panel.needsRedraw());
    // The effect's change reaches the panel only with the next idle call.
    wrapper.effect().setParameter(Knob, 1);
    panel.idle(nowhere);
    EXPECT_TRUE(panel.needsRedraw());
}
