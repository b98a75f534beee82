#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QPointer>
#include <QTest>

#include "sync_addon/SyncDialog.h"
#include "sync_addon/tests/unit_at_ports.h"

namespace {

struct SyncDialogTest : testing::Test {
    SyncDialogTest()
    {
        framework.findDevice();
        framework.preferences.setValue(Preference::syncSound, true);
        dialog->Attach(&framework.memory());
        dialog->show();
        EXPECT_TRUE(QTest::qWaitForWindowActive(dialog));
    }
    ~SyncDialogTest() override { delete dialog; }

    QAbstractButton& key(const char* name) const { return controlOf<QAbstractButton>(*dialog, name); }
    bool closes()
    {
        return waitUntil([this] { return !dialog; });
    }

    FrameworkWithPorts framework{unitPorts};
    QPointer<SyncDialog> dialog = new SyncDialog(nullptr);
};

} // namespace

TEST_F(SyncDialogTest, BringsBothIntoStepAndCloses)
{
    EXPECT_FALSE(key("btnStop").isVisible());
    QTest::keyClick(dialog, Qt::Key_Return);
    EXPECT_TRUE(key("btnStop").isVisible());
    EXPECT_TRUE(closes());
    EXPECT_TRUE(framework.memory().isOnline());
}

TEST_F(SyncDialogTest, StaysWhileItRunsAndCanBeStopped)
{
    framework.toUnit = [](auto) {}; // it has been switched off
    key("btnStart").click();
    QTest::keyClick(dialog, Qt::Key_Escape);
    QCoreApplication::processEvents();
    ASSERT_TRUE(dialog && dialog->isVisible());
    EXPECT_FALSE(key("btnClose").isVisible());

    key("btnStop").click();
    EXPECT_TRUE(key("btnStart").isVisible());
    EXPECT_TRUE(framework.memory().tryAcquireTransfer(TransferHolder::Window));
    framework.memory().releaseTransfer(TransferHolder::Window);
    QTest::keyClick(dialog, Qt::Key_Escape);
    EXPECT_TRUE(closes());
}

TEST_F(SyncDialogTest, GoesOnWithWhatTheCableHasInterrupted)
{
    ZebQObject& application = *framework.memory().applicationObject();
    const auto isRunning = [&] { return dialog && key("btnStop").isVisible(); };
    const auto findAgain = [&] {
        application.emitSyncDialogRestart();
        QTest::qWait(20);
    };
    findAgain();
    EXPECT_FALSE(isRunning()) << "nobody has started it";

    const auto toUnit = framework.toUnit;
    framework.toUnit = [](auto) {};
    key("btnStart").click();
    application.devicePortsLost();
    ASSERT_TRUE(waitUntil([&] { return !isRunning(); }));
    framework.toUnit = toUnit;
    key("btnCurrentToggle").click();
    findAgain();
    EXPECT_FALSE(isRunning()) << "people are choosing";
    key("btnCurrentToggle").click();
    findAgain();
    EXPECT_TRUE(closes());
    EXPECT_TRUE(framework.memory().isOnline());
}

// Another synchronisation must not close it.
TEST_F(SyncDialogTest, FollowsOnlyWhatItStarted)
{
    ASSERT_TRUE(framework.memory().tryAcquireTransfer(TransferHolder::Window));
    key("btnStart").click();
    framework.memory().releaseTransfer(TransferHolder::Window);
    framework.memory().autoSyncManager()->start();
    ASSERT_TRUE(waitUntil([this] { return framework.memory().isOnline(); }));
    QTest::qWait(600);
    EXPECT_TRUE(dialog);
}
