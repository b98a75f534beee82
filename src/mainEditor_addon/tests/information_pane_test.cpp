/*
 * Checks the text of the main window's information pane for controls, messages, edited names,
 * assignable knobs and undone steps. The controls are made by the tests and bound to addresses in
 * the editor's memory; showInformation() takes the place of the pointer. The text is expected at
 * once after that call, but is awaited where it follows a later change of a value.
 */
#include <gtest/gtest.h>

#include "console/name_map/controller_values.h"
#include "console/tests/simulated_device.h"
#include "mainEditor_addon/tests/host_window.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

struct Information : testing::Test {
    // The caller owns the control and can end it in the middle of a test. Parts count from 0 here
    // and from 1 in the pane, so part 2 is shown as "Multi Part3".
    std::unique_ptr<CLabelDisplay> control(const QString& address, int part = 0)
    {
        auto control = std::make_unique<CLabelDisplay>();
        control->setNamedAddress(address);
        editor.framework.memory().assignPartContext(control.get(), part);
        return control;
    }
    QString shown() const { return display.text(); }
    bool comes(const QString& text) const
    {
        return waitUntil([&] { return shown().contains(text); });
    }

    EditorWindow<Framework> editor;
    MainEditorIEditorExtensions& window = editor.window;
    const CLabelDisplay& display = *window.findChild<CLabelDisplay*>("info");
};

TEST_F(Information, FollowsTheControlUnderThePointer)
{
    window.setInfoHideMessage("Voice Compare");
    auto knob = control("FEkMultiPartParam8/kVolume", 2);
    knob->showInformation();
    EXPECT_EQ(shown(), "Multi Part3\nVolume\n  100\n");
    editor.setValue("kMultiPartParam8/kVolume", 7, 2);
    EXPECT_TRUE(comes("Volume\n  7\n"));

    // This text stays with the knob: it comes back below once the message has gone.
    window.setInfoText(knob.get(), "Its own text");
    EXPECT_EQ(shown(), "Its own text");
    window.showInfoMessage("A message");
    // Even a forced update has to leave the message in place; the next showInformation() ends it.
    window.updateInfo(true);
    EXPECT_EQ(shown(), "A message");

    knob->showInformation();
    EXPECT_EQ(shown(), "Its own text") << "the message is over";
    // With its control gone, the pane falls back to the hide message that was set at the start.
    knob.reset();
    EXPECT_EQ(shown(), "Voice Compare");
    control("00kEditorState/kMode")->showInformation();
    EXPECT_EQ(shown(), "Voice Compare") << "a value without a name";
}

TEST_F(Information, FollowsANameThatIsEdited)
{
    CNameEditor field;
    field.setNamedAddress("00kMultiCommonName/kName");
    editor.framework.memory().assignPartContext(&field, 0);
    field.showInformation();
    // The second name shows that the pane keeps following the field and did not just take over the
    // first text.
    for (const QString name : {"Night Train", "Night Bus"}) {
        field.setText(name);
        EXPECT_TRUE(comes("Multi Name\n  " + name + '\n')) << name.toStdString();
    }
}

TEST_F(Information, ForgetsAControlThatEndsUnheard)
{
    auto knob = control("FEkMultiPartParam8/kVolume");
    knob->showInformation();
    {
        // With the signals of the memory blocked, no listener there learns that the knob ends. The
        // update after it must manage without the knob, and the pane becomes empty, as this test
        // sets no hide message.
        const QSignalBlocker whilePagesAreBound(editor.framework.memory().MAPI_qself());
        knob.reset();
    }
    window.updateInfo(true);
    EXPECT_EQ(shown(), "");
}

TEST_F(Information, TellsWhereAnAssignableKnobLeads)
{
    // Source 7 is the knob under test. Sets 1, 4 and 6 lead it to 33, 34 and 35; the third has
    // destination 0 and is left out, and the second and fifth have other sources.
    struct {
        int source;
        int destination;
    } const sets[] = {{7, 33}, {8, 33}, {7, 0}, {7, 34}, {1, 35}, {7, 35}};
    for (std::size_t set = 0; set < std::size(sets); ++set) {
        editor.setValue(controllerSetSources[set], sets[set].source, 4);
        editor.setValue(controllerSetDestinations[set], sets[set].destination, 4);
    }
    const auto name = [&](int destination) {
        QString text;
        const auto [element, parameter] = controllerSetDestinations[0];
        // The expected names come from the memory itself, so the test does not depend on their
        // wording.
        editor.framework.memory().MAPI_getDisplayStringForValue(4, 0, &text, nullptr, destination, 0, element,
                                                                parameter);
        return text;
    };
    // The address of the knob names no part, so this selection decides whose controller sets are
    // listed.
    window.selectMultiPart(4);
    const auto knob = control("00kMultiCommonParam8/kAssignableKnob1Value");
    knob->showInformation();
    EXPECT_EQ(shown(), "Multi\nAssignable Knob 1 Value\n  +0\nTarget\n  " + name(33) + "  " + name(34) + "\n  "
                           + name(35) + "\n");

    // The second set already had destination 33 and now gets source 7 as well. The name is
    // expected twice, so equal targets are not merged.
    editor.setValue("kVoiceCommonParam8/kControllerSet2Source", 7, 4);
    EXPECT_TRUE(comes(name(33) + "  " + name(33))) << "the second set leads there, too";
}

TEST_F(Information, ShowsAnUndoneStepBeforeAnythingElse)
{
    const auto knob = control("FEkMultiPartParam8/kVolume");
    const auto ofPart = [](ValueAddress value, short part) {
        return IMemAPI::TSingleBaseAddress{value.element, part, value.parameter};
    };
    // The part is named where it changes: once for Volume and Pan of part 0, then again for part
    // 1. The solo switch stands apart after an empty line.
    window.performUndoRedo(true, {ofPart("kMultiPartParam8/kVolume", 0), ofPart("kMultiPartParam8/kPan", 0),
                                  ofPart("kPartSoloParam8/kSoloSwitch", 0), ofPart("kMultiPartParam8/kVolume", 1)});
    const QString step =
        "Undo\nMulti Part1\nVolume\n  100\nPan\n  C\n\nSolo Switch\n  off\nMulti Part2\nVolume\n  100\n";
    EXPECT_EQ(shown(), step);
    // Pointing at a control must not replace the step while it is shown.
    knob->showInformation();
    EXPECT_EQ(shown(), step);
}

} // namespace
