/*
 * Checks what the control set page of a part shows for the values in memory: which buttons apply,
 * how the depth scale is labelled and how sources and destinations are named. The fixture binds
 * the page to part 3 and writes values with that part. The tests then read the widgets without
 * showing the page.
 */
#include <gtest/gtest.h>

#include "console/name_map/editor_state.h"
#include "mainEditor_addon/part_pages/PartCommonControlSet.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr int part = 3;

struct ControlSetPage : testing::Test {
    ControlSetPage()
    {
        page.setMemAPI(&memory);
        page.setPart(part);
    }

    void set(const QString& name, int value) { setNamedValue(memory, name, value, part); }
    QString scale(int set)
    {
        QStringList labels;
        for (const char* place : {"Left", "Center", "Right"})
            labels.append(page.findChild<CLabelDisplay*>(QStringLiteral("depthLabel%1%2").arg(place).arg(set))->text());
        return labels.join(' ');
    }
    QString text(const char* list) { return page.findChild<CVPopup*>(list)->text(); }

    Framework framework;
    EditorMemory& memory = framework.memory();
    PartCommonControlSet page{nullptr};
};

} // namespace

TEST_F(ControlSetPage, ShowsWhatApplies)
{
    // At destinations 41 and 68 elementSW2 appears, at 40 and 69 it does not. A drum voice loses
    // sustainBtn and, even at 41, elementSW2. Voice mode hides the other three buttons although
    // kReceiveControlChange is 1.
    const struct {
        int mode;
        bool drum;
        int controlChange;
        int destination;
        const char* shown;
    } cases[] = {
        {MultiMode, false, 1, 40, "pitchBandBtn panBtn sustainBtn"},
        {MultiMode, false, 1, 41, "pitchBandBtn panBtn sustainBtn elementSW2"},
        {MultiMode, true, 1, 41, "pitchBandBtn panBtn"},
        {MultiMode, false, 0, 68, "pitchBandBtn elementSW2"},
        {VoiceMode, false, 1, 68, "elementSW2"},
        {VoiceMode, false, 1, 69, ""},
    };
    for (const auto& [mode, drum, controlChange, destination, expected] : cases) {
        set("00kEditorState/kMode", mode);
        set("FEkMultiPartParam8/kReceiveControlChange", controlChange);
        set("FEkVoiceCommonParam8/kControllerSet2Destination", destination);
        page.setDrumVoice(drum);
        // Checked once after the values have changed and once after the same part has been bound
        // again.
        for (int bound = 0; bound < 2; ++bound) { // binding shows all controls
            QStringList shown;
            for (const char* name : {"pitchBandBtn", "panBtn", "sustainBtn", "elementSW2"})
                if (!page.findChild<QWidget*>(name)->isHidden())
                    shown.append(name);
            EXPECT_EQ(shown.join(' '), expected) << bound;
            page.setPart(part);
        }
    }
}

TEST_F(ControlSetPage, HasAScaleForEachKindOfController)
{
    const QString fromMiddle = "-64 0 +63";
    const QString fromBottom = "0 64 127";
    // Source 0 has to come last: the page opened below must take its scale from that value.
    for (const auto& [source, expected] :
         {std::pair(1, fromBottom), {7, fromMiddle}, {9, fromBottom}, {0, fromMiddle}}) {
        set("FEkVoiceCommonParam8/kControllerSet4Source", source);
        EXPECT_EQ(scale(4), expected) << source;
    }
    PartCommonControlSet openedLater(nullptr); // its lists begin at the first source, and tell of no change
    openedLater.setMemAPI(&memory);
    openedLater.setPart(part);
    EXPECT_EQ(openedLater.findChild<CLabelDisplay*>("depthLabelLeft4")->text(), "-64");
}

TEST_F(ControlSetPage, NamesWhatItIsAbout)
{
    set("FEkVoiceCommonParam8/kControllerSet1Source", 3);
    set("00kSystemParam8/kFc1ControlNumber", 21);
    // The number in brackets comes from the system parameter set just before, not from the source.
    EXPECT_EQ(text("controlSource1"), "FootCtrl(21)");
    set("FEkVoiceCommonParam8/kControllerSet1Destination", 10);
    set("FE00kVoiceInsertionBlockParam16/kTypeIndex", 2);
    EXPECT_EQ(text("controllerSetDestination1").trimmed(), "InsA Dry/Wet");
}
