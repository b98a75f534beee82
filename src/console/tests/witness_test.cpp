#include "support/witness.h"

#include <gtest/gtest.h>

#include "console/name_map/editor_state.h"
#include "console/tests/simulated_device.h"

// Other tests rely on the witness.
TEST(Witness, NamesWhateverAStepHasChanged)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    memory.projectSaved();
    memory.applicationObject()->DSL_setDocumentDirty(false);
    const auto chooseMode = [&](int mode) {
        memory.setValue("kEditorState/kMode", mode);
        waitUntil(
            [&] { return memory.isVoiceMode() == (mode == VoiceMode) && !memory.core().chosenMode.isUnconfirmed(); });
        framework.goOnline(); // the sounds of the mode are brought into step first
    };
    Witness witness(memory, &framework.unit);
    EXPECT_EQ(witness.changes(), "");

    struct Step {
        std::function<void()> take;
        const char* changes;
    };
    const Step steps[] = {
        {[&] { memory.setValue("kMultiPartParam8/kVolume", 33, 3); },
         "document\nedited/multi\nmulti/parts/3/param8\nunit/multi/37 03\n"},
        {[&] { memory.setValue("kVoiceElementParam8/kFilterCutoffFrequency", 33, 3); },
         "edited/voices/3\nunit/voices/3\nvoices/3\n"},
        {[&] { memory.storePartVoice(3, 8, 7); },
         "edited/voices/3\nmulti/parts/3/voice\nunit/multi/37 03\nunit/user voices/8:7\nuser voices/8:7\n"},
        {[&] { memory.setVoiceFavorite(1, 7, true, false); }, "favorites/1:7\n"},
        {[&] { memory.setValue("kSystemParam8/kMasterVolume", 33); }, "settings/system/param8\nunit/settings/00 00\n"},
        {[&] { memory.setValue("kPartMuteParam8/kMuteSwitch", 1, 3); }, "muted/3\nunit/muted\n"},
        {[&] { memory.setValue("kPartSoloParam8/kSoloSwitch", 1); }, "solo\nunit/solo\n"},
        {[&] { memory.setValue("kEfBypassSwitchParam8/kReverb", 1); }, "bypass/reverb\nunit/bypass\n"},
        {[&] { chooseMode(VoiceMode); }, "muted/3\nsolo\nunit/mode\nunit/muted\nunit/solo\n"},
        {[&] { memory.setValue("kVoiceElementParam8/kFilterCutoffFrequency", 33); },
         "edited/voice mode/0\nunit/voice mode\nvoice mode/voices/0\n"},
        {[&] { chooseMode(MultiMode); }, "unit/mode\n"},
    };
    for (const auto& [take, changes] : steps) {
        take();
        EXPECT_EQ(witness.changes(), changes);
    }
    memory.setValue("kMultiPartParam8/kVolume", 44, 3);
    EXPECT_EQ(witness.changesBut({"multi/parts/3/*", "unit/*"}), "");
}
