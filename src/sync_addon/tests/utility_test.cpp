#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/simulated_device.h"
#include "support/confirmed_messages.h"
#include "support/open_window.h"
#include "sync_addon/Utility.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

struct UtilityTest : testing::Test {
    UtilityTest() { EXPECT_TRUE(framework.goOnline()); }
    EditorMemory& memory() { return framework.memory(); }

    ConnectedFramework framework;
};

} // namespace

TEST_F(UtilityTest, ShowsTheTuneAsAFrequency)
{
    const OpenWindow<Utility> window(memory());
    const auto& frequency = window.control<CLabelDisplay>("labelTuneFreq");
    for (const auto& [tune, text] : {std::pair(1124, "442.5Hz"), {924, "437.5Hz"}, {1024, "440.0Hz"}}) {
        memory().setValue("kSystemParam16/kMasterTune", tune);
        EXPECT_TRUE(waitUntil([&] { return frequency.text() == text; })) << text;
    }
}

TEST_F(UtilityTest, StoresWhatIsStillBeingTyped)
{
    constexpr ValueAddress name{"kSystemQuickSetup/kName"};
    const auto storedName = [&] {
        QString text;
        memory().MAPI_getStringParam(name.element, name.parameter, 0, text);
        return text.trimmed();
    };
    const MessageBytes storeCommand{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x07, 0xF7};
    const OpenWindow<Utility> window(memory());
    auto& editor = window.control<CNameEditor>("quickSetup1Name");
    const auto type = [&](const QString& text) {
        editor.setFocus();
        editor.selectAll();
        QTest::keyClicks(&editor, text);
    };
    const QString before = storedName();
    type("Wrong");
    QTest::keyClick(&editor, Qt::Key_Escape);
    EXPECT_TRUE(window.isOpen());
    EXPECT_EQ(storedName(), before);
    type("Stage");
    framework.forgetSent();
    window.button("btnStore").click();
    EXPECT_FALSE(window.isOpen());
    EXPECT_EQ(storedName(), "Stage");
    EXPECT_EQ(framework.sent().back(), storeCommand);
}

TEST_F(UtilityTest, ClosesWhenTheDeviceIsGone)
{
    const OpenWindow<Utility> window(memory());
    memory().setValue("kEditorState/kOnline", DeviceAnswers);
    EXPECT_TRUE(waitUntil([&] { return !window.isOpen(); }));
}

TEST_F(UtilityTest, StaysOpenWhenNothingWasStored)
{
    const OpenWindow<Utility> window(memory());
    ConfirmedMessages messages;
    memory().setOutputSuspended(true);
    window.button("btnStore").click();
    memory().setOutputSuspended(false);
    EXPECT_NE(messages.next(), "");
    EXPECT_TRUE(window.isOpen());
}
