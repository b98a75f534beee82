#include <gtest/gtest.h>

#include "effect_framework/controls/dial.h"
#include "effect_framework/controls/slider.h"
#include "effect_framework/panes/front_panel.h"
#include "effect_framework/tests/effect_alone.h"
#include "effect_framework/tests/test_panel.h"

using namespace test_panel;

namespace {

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

void PrintTo(const Drag& drag, std::ostream* out)
{
    *out << drag.what;
}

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
    for (std::size_t step = 1; step < drag.way.size(); ++step) {
        event.time += drag.elapsed;
        (pointer.isHidden ? pointer.movement : event.point) = drag.way[step];
        panel.mouseMoved(event);
    }
    panel.mouseUp(event);
    EXPECT_EQ(value(drag.parameter), drag.after);
    EXPECT_FALSE(pointer.isHidden);
}

constexpr int Any = 0;
INSTANTIATE_TEST_SUITE_P(
    Ways, Controls,
    testing::Values(
        Drag{"a knob jumps to the pointer", JDial::Absolute, Any, Knob, 0, {{20, 12}}, 64},
        Drag{"and waits beyond its way", JDial::Absolute, Any, Knob, 64, {{19, 29}, {17, 29}}, 0},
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
    EXPECT_TRUE(panel.keyDown({0, PageDownKey}));
    EXPECT_EQ(value(Knob), 56);
    EXPECT_TRUE(panel.keyDown({0, EndKey}));
    EXPECT_EQ(value(Knob), 127);
    EXPECT_FALSE(panel.keyDown({0, UpKey}));

    const JEvent atSwitch{pointer, {120, 15}};
    EXPECT_TRUE(panel.wheel(atSwitch, 1));
    EXPECT_EQ(value(Stage), 1);
}

TEST_F(Controls, StandOnTwoPanelsInTheSamePlace)
{
    class TwoPanels : public JOldHoverGuiEditor {
    public:
        using JOldHoverGuiEditor::JOldHoverGuiEditor;
        using JOldHoverGuiEditor::secondView;
    } both{wrapper, tables};
    both.open();
    both.createSecondPanel(panelBitmap);
    const JPane* other = both.addControl(both.secondView(), std::make_unique<JDial>(both, JRect{0, 0, 50, 50}, Slide));
    const JEvent atKnob{pointer, {20, 20}};
    both.showFirstPanel();
    EXPECT_EQ(both.paneAt(atKnob)->tag(), Knob);
    both.showSecondPanel();
    EXPECT_EQ(both.paneAt(atKnob), other);

    both.setSize(30, 40);
    EXPECT_EQ(both.size(), (JPoint{30, 40}));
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
    wrapper.effect().setParameter(Knob, 1);
    panel.idle(nowhere);
    EXPECT_TRUE(panel.needsRedraw());
}
