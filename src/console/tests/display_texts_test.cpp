#include <gtest/gtest.h>

#include <QPixmap>

#include "console/tests/framework.h"

TEST(DisplayTexts, TellWhatOtherValuesDecide)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const auto text = [&](ValueAddress address, int value) {
        QString text = "unchanged";
        const HRESULT result =
            memory.MAPI_getDisplayStringForValue(0, 0, &text, nullptr, value, 0, address.element, address.parameter);
        return result == S_OK ? text : QStringLiteral("none");
    };
    memory.setValue("kSystemParam8/kFsAssign", 64);
    memory.setValue("kSystemParam8/kBcControlNumber", 0);
    memory.setValue("kVoiceCommonParam8/kVoiceCategory1Main", 4); // a bass

    const struct {
        ValueAddress address;
        int value;
        const char* text;
    } texts[] = {
        {"kSystemParam16/kMasterTune", 1024, "+0.0"},
        {"kSystemParam16/kMasterTune", 0, "-102.4"},
        {"kSystemParam16/kMasterTune", 1025, "+0.1"},
        {"kVoiceCommonParam8/kVoiceCategory1Main", 8, "Synth Lead"},
        {"kVoiceCommonParam8/kVoiceCategory1Main", 17, "none"},
        {"kVoiceCommonParam8/kVoiceCategory1Sub", 1, "Electric"},
        {"kVoiceCommonParam8/kVoiceCategory1Sub", 5, ""},
        {"kVoiceCommonParam8/kVoiceCategory1Sub", 6, "none"},
        {"kVoiceCommonParam8/kControllerSet1Source", 4, "FootSw(064)"},
        {"kVoiceCommonParam8/kControllerSet2Source", 6, "Breath(off)"},
        {"kVoiceCommonParam8/kControllerSet1Destination", 17, "InsB --- (prm 1)"},
        {"kVoiceCommonParam8/kLfoBox1Destination", 0, "InsA --- (prm 1)"},
        {"kVoiceInsertionBlockParam16/kTypeIndex", 999, "none"},
        {"kMultiPartParam8/kVolume", 100, "100"},
    };
    for (const auto& row : texts)
        EXPECT_EQ(text(row.address, row.value), row.text)
            << row.address.element << "/" << row.address.parameter << " " << row.value;

    memory.setValue("kVoiceInsertionBlockParam16/kTypeIndex", 2);
    EXPECT_EQ(text("kVoiceCommonParam8/kControllerSet1Destination", 10), "InsA Dry/Wet ");
    memory.setValue("kVoiceInsertionBlockParam16/kTypeIndex", 51);
    EXPECT_EQ(text("kVoiceCommonParam8/kLfoBox1Destination", 15), "InsA Damper");
}
