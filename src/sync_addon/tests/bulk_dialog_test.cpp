#include <gtest/gtest.h>

#include <QBuffer>
#include <QDir>
#include <QTest>

#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/output_pause.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/open_window.h"
#include "sync_addon/BulkDialog.h"
#include "sync_addon/SyncBar.h"
#include "utilities/directories.h"
#include "utilities/tests/dialog_script.h"
#include "widgets/buttons/CPluralButtons.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

struct BulkDialogTest : testing::Test {
    BulkDialogTest() { EXPECT_TRUE(framework.goOnline()); }

    OpenWindow<BulkDialog> open() { return OpenWindow<BulkDialog>(framework.memory(), kept); }
    EditorMemory& memory() { return framework.memory(); }

    ConnectedFramework framework;
    const KeptSelection<BulkSelection> kept = nothingKept<BulkSelection>();
};

} // namespace

TEST_F(BulkDialogTest, SendsWhatIsChosenAndCloses)
{
    constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
    const OpenWindow<BulkDialog> dialog = open();
    EXPECT_TRUE(dialog.button("btnTransmit").isChecked());
    EXPECT_FALSE(dialog.button("btnStop").isVisible());
    {
        const OutputPause quiet(memory());
        memory().setValue(volume, 17, 3);
    }
    QTest::keyClick(dialog.get(), Qt::Key_Return);
    EXPECT_TRUE(dialog.button("btnStop").isVisible());
    EXPECT_FALSE(dialog.button("btnClose").isVisible());
    QTest::keyClick(dialog.get(), Qt::Key_Escape);
    EXPECT_TRUE(waitUntil([&] { return !dialog.isOpen(); }));
    framework.atUnit([](SimulatedUnit& unit) {
        EXPECT_EQ(unit.memory().read(DeviceAddress::kPartVolume.plusMid(3), 3, 1), MessageBytes{17});
    });
}

TEST_F(BulkDialogTest, StopsInTheMiddleAndKeepsWhatWasChosen)
{
    static constexpr unsigned char requestOfFirstUserVoice[] = {0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x0A, 0x00, 0xF7};
    framework.toUnit = [&](auto message) {
        if (!std::ranges::equal(message, requestOfFirstUserVoice)) // it gets no answer, so the transfer waits there
            framework.unit.receive(message);
    };
    {
        const OpenWindow<BulkDialog> dialog = open();
        dialog.button("btnAll").click();
        dialog.button("btnReceive").click();
        dialog.button("btnStart").click();
        const auto& text = *dialog->findChild<CLabelDisplay*>("lblText");
        EXPECT_TRUE(waitUntil([&] { return text.text() == "Receiving Normal User 1"; }));
        dialog.button("btnStop").click();
        EXPECT_TRUE(dialog.button("btnStart").isVisible());
        EXPECT_TRUE(memory().tryAcquireTransfer(TransferHolder::Window));
        memory().releaseTransfer(TransferHolder::Window);
        dialog.button("btnMaster").click();
        dialog->close();
    }
    const OpenWindow<BulkDialog> dialog = open();
    EXPECT_TRUE(dialog.button("btnReceive").isChecked());
    EXPECT_FALSE(dialog.button("btnMaster").isChecked());
    EXPECT_TRUE(dialog.button("btnPresetFavorites").isChecked());
    EXPECT_EQ(dialog.control<CPluralButtons>("btnsNormalUserBank").states(), QList({true, true, true}));
}

TEST_F(BulkDialogTest, OffersOnlyWhatFitsTheDevice)
{
    const OpenWindow<BulkDialog> dialog = open();
    const auto canStart = [&] { return dialog.button("btnStart").isVisible(); };
    EXPECT_TRUE(canStart());
    memory().setValue("kEditorState/kOnline", DeviceAnswers); // Online, it would follow the device's mode.
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
    EXPECT_TRUE(waitUntil([&] { return !canStart(); }));
    EXPECT_FALSE(dialog.button("btnCurrentMix").isVisible());
    dialog.button("btnDrumUserBank").click();
    EXPECT_TRUE(canStart());
    framework.atUnit([](SimulatedUnit& unit) { unit.switchOff(); });
    EXPECT_TRUE(waitUntil([&] {
        memory().setValue("kEditorState/kOnline", Offline); // again, since one more answer may come
        return !canStart();
    }));
}

TEST_F(BulkDialogTest, SaysWhoseVoicesStartReplaces)
{
    ASSERT_EQ(memory().renameVoice(8, 0, "Mine"), S_OK);
    const OpenWindow<BulkDialog> dialog = open();
    const auto text = [&] { return dialog.control<CLabelDisplay>("lblText").text().toStdString(); };
    EXPECT_EQ(text(), "") << "the current sound";
    auto& normalBanks = dialog.control<CPluralButtons>("btnsNormalUserBank");
    normalBanks.setOn(true, 1);
    EXPECT_EQ(text(), "") << "nobody has made a voice there";
    normalBanks.setOn(true, 0);
    EXPECT_EQ(text(), "Start replaces: voices of the device");
    dialog.button("btnReceive").click();
    EXPECT_EQ(text(), "") << "the device has it, too";
    memory().core().device.voices.setState(VoicesInDevice::OnlyInEditor);
    dialog.button("btnTransmit").click();
    dialog.button("btnReceive").click();
    EXPECT_EQ(text(), "Start replaces: voices of the editor");
}

// Going online has left both sides their own sounds.
TEST_F(BulkDialogTest, SaysThatStartReplacesASoundThatOnlyTheEditorHas)
{
    const OpenWindow<BulkDialog> dialog = open();
    const auto text = [&] { return dialog.control<CLabelDisplay>("lblText").text().toStdString(); };
    dialog.button("btnReceive").click();
    EXPECT_EQ(text(), "") << "the device has it, too";
    memory().setValue("kMultiPartParam8/kVolume", 17, 3);
    memory().setValue("kSystemMicroTuningParam8/kKeyC", 17);
    memory().core().device.notePlaysUnknownSound(KnownDevice::sound(false) | KnownDevice::settings(false));
    dialog.button("btnTransmit").click();
    EXPECT_EQ(text(), "");
    dialog.button("btnReceive").click();
    EXPECT_EQ(text(), "Start replaces: Current Mix");
    dialog.button("btnMaster").click();
    EXPECT_EQ(text(), "Start replaces: Global, Current Mix");
    dialog.button("btnCurrentMix").click();
    EXPECT_EQ(text(), "Start replaces: Global");
    framework.toUnit = [](auto) {};
    dialog.button("btnStart").click();
    emit memory().dataSyncManager()->forceSyncError();
    ASSERT_TRUE(waitUntil([&] { return dialog.button("btnStart").isVisible(); }));
    EXPECT_EQ(text(), "") << "why it has failed";
    dialog.button("btnCurrentMix").click();
    EXPECT_EQ(text(), "Start replaces: Global, Current Mix");
}

TEST_F(BulkDialogTest, AsksBeforeItReceivesWhereNoCopyCanBeSaved)
{
    const QString folder = NS_Utilities::documentsFolder() + "/Before Start";
    ASSERT_TRUE(QDir(folder).removeRecursively() && QFile(folder).open(QIODevice::WriteOnly));
    ASSERT_EQ(memory().renameVoice(14, 0, "Mine"), S_OK);
    const OpenWindow<BulkDialog> dialog = open();
    for (const char* name : {"btnReceive", "btnMaster", "btnDrumUserBank"})
        dialog.button(name).click();
    DialogScript dialogs;
    const QString question = "This replaces your own: Global, Current Mix, Drum User. Do you want that?\n\nThe copy in "
                             "\"Before Start\" could not be saved: Not a directory.";
    dialogs.pressReturn(question).press(question, QMessageBox::Yes);
    dialog.button("btnStart").click();
    EXPECT_TRUE(dialog.button("btnStart").isVisible());
    dialog.button("btnStart").click();
    EXPECT_TRUE(waitUntil([&] { return !dialog.isOpen(); }));
    EXPECT_TRUE(QFile::remove(folder));
}

// "Current" means another sound then. An error stays to be read.
TEST_F(BulkDialogTest, ClosesWhenTheEditorFollowsTheDeviceToAnotherMode)
{
    for (const bool hasFailed : {false, true}) {
        const OpenWindow<BulkDialog> dialog = open();
        dialog.button("btnReceive").click();
        if (hasFailed) {
            framework.toUnit = [](auto) {};
            dialog.button("btnStart").click();
            emit memory().dataSyncManager()->forceSyncError();
            ASSERT_TRUE(waitUntil([&] { return dialog.button("btnStart").isVisible(); }));
        }
        letPass(50);
        ASSERT_TRUE(dialog.isOpen());
        const bool toVoiceMode = !memory().isVoiceMode();
        memory().setValue("kEditorState/kOnline", Online);
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.chooseMode(toVoiceMode ? SimulatedUnit::VoiceMode : SimulatedUnit::MultiMode);
        });
        ASSERT_TRUE(waitUntil([&] { return memory().isVoiceMode() == toVoiceMode; }));
        letPass(50);
        EXPECT_EQ(dialog.isOpen(), hasFailed);
        EXPECT_TRUE(!hasFailed || !dialog.button("btnCurrentMix").isChecked());
    }
}

// Ctrl+D stands beside Ctrl+S. The D may still be held, and the toolkit takes some of its repeats for presses.
TEST_F(BulkDialogTest, ClosesWhenPeopleTypeButNotForTheHeldKeyThatHasOpenedIt)
{
    const OpenWindow<BulkDialog> dialog = open();
    const auto send = [&](QEvent::Type type, quint64 time) {
        QKeyEvent event(type, Qt::Key_D, {}, "d");
        event.setTimestamp(time);
        QApplication::sendEvent(dialog.get(), &event);
        return dialog.isOpen();
    };
    for (const quint64 repeat : {500, 530})
        EXPECT_TRUE(send(QEvent::KeyRelease, repeat) && send(QEvent::KeyPress, repeat));
    EXPECT_TRUE(send(QEvent::KeyRelease, 560));
    EXPECT_FALSE(send(QEvent::KeyPress, 700));
}

// The device changes its mode while the window waits for the last messages.
TEST_F(BulkDialogTest, CanCloseBeforeTheLastMessagesHaveCome)
{
    const OpenWindow<BulkDialog> dialog = open();
    const QObject end;
    QObject::connect(memory().dataSyncManager(), &CSyncManager::syncAbort, &end, [&] {
        framework.atUnit([](SimulatedUnit& unit) {
            for (unsigned char volume = 0; volume < 128; ++volume)
                unit.setValue(DeviceAddress::kMasterVolume, 0, MessageBytes{volume});
        });
        QTimer::singleShot(0, dialog.get(), &QWidget::close);
    });
    dialog.button("btnStart").click();
    EXPECT_TRUE(waitUntil([&] { return !dialog.get(); }));
}

TEST_F(BulkDialogTest, SendsStoredVoicesWhateverTheDevicePlays)
{
    ASSERT_EQ(memory().renameVoice(14, 0, "Mine"), S_OK);
    memory().sendQueuedContent();
    const OpenWindow<BulkDialog> dialog = open();
    memory().setValue("kEditorState/kOnline", DeviceAnswers); // Online, it would follow the device's mode.
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
    dialog.button("btnDrumUserBank").click();
    framework.forgetSent();
    dialog.button("btnStart").click();
    EXPECT_TRUE(waitUntil([&] { return !dialog.isOpen(); }));
    const auto dumpsTo = [&](const DeviceAddress::Address& address) {
        return std::ranges::count_if(framework.sent(), [&](const MessageBytes& message) {
            return message.size() >= 12 && ZebEditorMidi::addressOfDump(message.data()) == address;
        });
    };
    EXPECT_EQ(dumpsTo(DeviceAddress::kUserDrumVoiceHeader), 1);
    EXPECT_EQ(dumpsTo(DeviceAddress::kEditedMultiHeader), 0);
}

// Undo stays when nothing was transferred.
TEST_F(BulkDialogTest, ShowsTheFirstErrorAndLetsPeopleTryAgain)
{
    const OpenWindow<BulkDialog> dialog = open();
    auto* bar = dialog->findChild<SyncBar*>();
    const QImage resting = bar->grab().toImage();
    auto* step = new QBuffer;
    step->setData("a step");
    memory().pushUndoBuffer(step, true, true, 0);
    framework.devicePort.assigned[0] = framework.devicePort.assigned[1] = {};
    dialog.button("btnStart").click();
    const QImage alert = bar->grab().toImage();
    EXPECT_NE(alert, resting);
    emit memory().dataSyncManager()->syncError(Bulk::TimeOut);
    EXPECT_EQ(bar->grab().toImage(), alert);
    EXPECT_TRUE(dialog.button("btnStart").isVisible());
    EXPECT_EQ(memory().canUndoRedo(true), S_OK);
}
