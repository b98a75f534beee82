#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QDir>
#include <QPointer>
#include <QSignalSpy>
#include <QTest>

#include "cma/models/voice_banks.h"
#include "console/library/questions.h"
#include "support/witness.h"
#include "sync_addon/SyncDialog.h"
#include "sync_addon/tests/unit_at_ports.h"
#include "utilities/directories.h"
#include "utilities/tests/dialog_script.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

const QString isKept = "A copy of yours stays in your home folder, under \"Before Start\".";

QString canSend(const char* replaced)
{
    return QString(
               "\n\n\"Send Mine\" sends yours to the device instead, and replaces there: %1. What nobody has stored "
               "there is lost, so store yours afterwards.")
        .arg(replaced);
}
const QString canSendMix = canSend("Current Mix, earlier versions of your voices in \"Mixing\"");
const QString canSendBoth = canSend("Global, Current Mix, earlier versions of your voices in \"Mixing\"");

QString question(const char* replaced, const QString& advice)
{
    return QString("This replaces your own: %1. Do you want that?\n\n%2").arg(replaced, advice);
}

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
        letPass(20);
    };
    findAgain();
    EXPECT_FALSE(isRunning()) << "nobody has started it";

    framework.memory().renameVoice(8, 0, "Mine");
    key("btnVoice").click();
    const auto voice = framework.unit.storedVoice(8, 0);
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
    EXPECT_EQ(framework.unit.storedVoice(8, 0), voice) << "nobody has clicked again";
}

TEST_F(SyncDialogTest, SaysWhatOnlyTheEditorHasAndStartReplaces)
{
    EditorMemory& memory = framework.memory();
    const auto text = [&] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    EXPECT_EQ(text(), "");
    memory.setValue("kMultiPartParam8/kVolume", 33, 2);
    memory.core().device.voices.setState(VoicesInDevice::OnlyInEditor);
    const auto nothing = [] {};
    const struct {
        std::function<void()> make;
        const char* key;
        const char* text;
    } clicks[] = {
        {nothing, "btnVoice", ""}, // since the editor has none
        {nothing, "btnVoicePC", ""},
        {nothing, "btnVoiceKV", ""},
        {nothing, "btnCurrentPC", "Start replaces: Current Mix"},
        {[&] { memory.setVoiceFavorite(0, 5, true, false); }, "btnMaster",
         "Start replaces: Current Mix, favorites of the device"},
        {[&] { memory.renameVoice(14, 31, "Mine"); }, "btnMaster", "Start replaces: Current Mix, voices of the device"},
        {nothing, "btnVoicePC", "Start replaces: Current Mix, Voice"},
        {nothing, "btnCurrent", "Start replaces: Voice"},
        {nothing, "btnVoice", "Both sides keep their own sounds. Switch Current on to see what the device plays"},
    };
    for (const auto& [make, name, expected] : clicks) {
        make();
        key(name).click();
        EXPECT_EQ(text(), expected) << name;
    }
    key("btnCurrent").click();
    for (const char* time : {"first", "again"}) {
        framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
        key("btnMaster").click(); // shows the other mode before that is reported
        EXPECT_EQ(text(), "") << time;
        framework.chooseModeAtUnit(SimulatedUnit::MultiMode);
        EXPECT_TRUE(waitUntil([&] { return text() != ""; })) << time;
    }
}

TEST_F(SyncDialogTest, SaysWhatToDoWhereNoDeviceIsToBeFound)
{
    const auto text = [&] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    delete dialog;
    framework.plugIn({});
    dialog = new SyncDialog(nullptr);
    dialog->Attach(&framework.memory());
    dialog->show();
    for (const char* isOn : {"sound", "nothing"}) {
        EXPECT_EQ(text(), "Switch the CORDA-UNIT KV on and plug it in, or choose its ports") << isOn;
        key("btnCurrent").click();
    }
}

// Both played the same, and now only the editor does.
TEST_F(SyncDialogTest, LooksAgainWhenTheDevicePlaysAnotherSound)
{
    EditorMemory& memory = framework.memory();
    const auto text = [&] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    key("btnCurrentPC").click();
    key("btnStart").click();
    ASSERT_TRUE(closes() && memory.isOnline());
    memory.setValue("kMultiPartParam8/kVolume", 33, 2);
    ASSERT_EQ(onlyInEditor(memory, SyncRows::Sound), "");
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    dialog = new SyncDialog(nullptr);
    dialog->Attach(&memory);
    dialog->show();
    ASSERT_EQ(text(), "");
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kChangeMulti, 0, MessageBytes{0}); });
    EXPECT_TRUE(waitUntil([&] { return text() == "Start replaces: Current Mix"; })) << text().toStdString();
}

TEST_F(SyncDialogTest, CountsTheSettingsOfTheModeThatTheDeviceGets)
{
    EditorMemory& memory = framework.memory();
    const auto text = [&] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    setEditorMode(memory.core(), VoiceMode);
    ASSERT_TRUE(waitUntil([&] { return !memory.core().chosenMode.isUnconfirmed(); }));
    framework.chooseModeAtUnit(SimulatedUnit::MultiMode);
    memory.setValue("kMultiMasterEqParam8/kEqFrequency1", 33); // a setting in voice mode only
    key("btnMaster").click();
    key("btnMasterPC").click();
    EXPECT_EQ(text(), "Start replaces: Global");
    key("btnCurrent").click();
    EXPECT_EQ(text(), "");
}

TEST_F(SyncDialogTest, EndsTheErrorWhenPeopleChooseAgain)
{
    EditorMemory& memory = framework.memory();
    const auto text = [&] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    memory.renameVoice(8, 0, "Mine");
    key("btnVoice").click();
    const QString notice = text();
    ASSERT_NE(notice, "");
    framework.toUnit = [](auto) {};
    key("btnStart").click();
    emit memory.autoSyncManager()->syncError(Bulk::TimeOut);
    memory.setValue("kEditorState/kOnline", Offline);
    key("btnMaster").click();
    EXPECT_EQ(text(), "") << "the device doesn't answer yet";
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    letPass(20);
    EXPECT_EQ(text(), "") << "people still see why it has ended";
    key("btnMaster").click();
    EXPECT_EQ(text(), notice);
}

// It hides what Start replaces.
TEST_F(SyncDialogTest, EndsTheErrorThatTheDeviceIsNotConnectedWhenItIsThereAgain)
{
    EditorMemory& memory = framework.memory();
    const auto text = [&] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    memory.setValue("kMultiPartParam8/kVolume", 33, 2);
    key("btnCurrentPC").click();
    const QString notice = text();
    ASSERT_NE(notice, "");
    bool hasBegun = false;
    const QObject cable;
    QObject::connect(memory.autoSyncManager(), &CSyncManager::syncNext, &cable, [&] {
        framework.toUnit = [](auto) {};
        hasBegun = true;
    });
    DialogScript dialogs;
    dialogs.press(question("Current Mix", isKept + canSendMix), QMessageBox::Yes);
    key("btnStart").click();
    ASSERT_TRUE(waitUntil([&] { return hasBegun; }));
    memory.applicationObject()->devicePortsLost();
    letPass(20);
    EXPECT_EQ(text(), "");
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    EXPECT_TRUE(waitUntil([&] { return text() == notice; }));
}

// The device's own may be nowhere else.
TEST_F(SyncDialogTest, SendsTheUsersVoicesOnlyWhenPeopleClick)
{
    EditorMemory& memory = framework.memory();
    memory.renameVoice(8, 0, "Mine");
    key("btnVoice").click();
    const auto before = framework.unit.storedVoice(8, 0);
    memory.applicationObject()->emitSyncDialogStart();
    ASSERT_TRUE(closes() && memory.isOnline());
    EXPECT_EQ(framework.unit.storedVoice(8, 0), before);

    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    dialog = new SyncDialog(nullptr);
    dialog->Attach(&memory);
    dialog->show();
    key("btnStart").click();
    ASSERT_TRUE(closes() && memory.isOnline());
    EXPECT_NE(framework.unit.storedVoice(8, 0), before);
}

// The device has got other voices somewhere else, and the window can't say so before it has looked there.
TEST_F(SyncDialogTest, AsksBeforeTheDeviceReplacesVoicesWithOthers)
{
    EditorMemory& memory = framework.memory();
    const auto text = [this] { return controlOf<CLabelDisplay>(*dialog, "lblText").text(); };
    memory.renameVoice(8, 0, "Mine");
    memory.core().device.voices.setState(VoicesInDevice::InDevice);
    key("btnVoice").click();
    key("btnVoicePC").click();
    ASSERT_EQ(text(), "");
    Witness witness(memory);
    for (const bool isClicked : {false, true}) {
        if (isClicked)
            key("btnStart").click();
        else
            memory.applicationObject()->emitSyncDialogStart();
        EXPECT_TRUE(waitUntil([&] { return text() == "Start replaces: Voice"; }));
        memory.core().device.voices.setState(VoicesInDevice::InDevice);
    }
    EXPECT_EQ(witness.changesBut({"preferences", "settings/system/*"}), "");
    QTest::keyClick(dialog, Qt::Key_Return);
    EXPECT_TRUE(key("btnStart").isVisible()) << "that was meant for something else";
}

// They do so each evening, and read no display any more.
TEST_F(SyncDialogTest, AsksPeopleWhoClickBeforeTheDeviceReplacesWhatOnlyTheEditorHas)
{
    EditorMemory& memory = framework.memory();
    ZebQObject& application = *memory.applicationObject();
    KnownDevice& device = memory.core().device;
    const QString folder = NS_Utilities::documentsFolder() + "/Before Start";
    memory.setValue("kMultiPartParam8/kVolume", 33, 2);
    memory.renameVoice(8, 0, "Mine");
    for (const char* name : {"btnCurrentPC", "btnVoice", "btnVoicePC", "btnMaster", "btnMasterPC"})
        key(name).click();
    const struct {
        const char* what;
        std::function<void()> make;
        const char* replaced;
        QString advice;
    } rows[] = {
        {"nothing is saved", [] {}, "Current Mix, Voice", isKept + canSendMix},
        {"the document is saved", [&] { application.DSL_eraseCurrentDocument(0); }, "Current Mix, Voice",
         isKept + canSendMix},
        {"there are settings, too", [&] { memory.setValue("kSystemMicroTuningParam8/kKeyD", 77); },
         "Global, Current Mix, Voice", isKept + canSendBoth},
        {"the voices are those of a document", [&] { device.voices.noteDocument(); }, "Global, Current Mix",
         isKept + canSendBoth},
        {"the device was reset", [&] { device.voices.setState(VoicesInDevice::GoneFromDevice); },
         "Global, Current Mix, Voice", isKept + canSendBoth},
        {"it was reset, and plays a voice",
         [&] {
             framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
             setEditorMode(memory.core(), VoiceMode);
             device.voices.setState(VoicesInDevice::GoneFromDevice);
         },
         "Global, Voice", isKept + canSend("Global, Current Voice")},
        {"no copy can be saved",
         [&] {
             device.voices.setState(VoicesInDevice::OnlyInEditor);
             QDir(folder).removeRecursively();
             EXPECT_TRUE(QFile(folder).open(QIODevice::WriteOnly));
             key("btnMaster").click();
             key("btnCurrent").click();
         },
         "Voice", "The copy in \"Before Start\" could not be saved: Not a directory."},
    };
    for (const auto& [what, make, replaced, advice] : rows) {
        make();
        Witness witness(memory);
        DialogScript dialogs;
        dialogs.pressReturn(question(replaced, advice));
        key("btnStart").click();
        EXPECT_TRUE(key("btnStart").isVisible()) << what;
        EXPECT_EQ(witness.changes(), "") << what;
    }
    EXPECT_TRUE(QFile::remove(folder));
    for (const char* name : {"btnCurrent", "btnCurrentKV"})
        key(name).click();
    DialogScript dialogs;
    dialogs.press(question("Voice", isKept + canSend("Current Voice")), QMessageBox::Yes);
    key("btnStart").click();
    EXPECT_TRUE(closes());
    EXPECT_TRUE(memory.isUnused({8, 0}));
}

// Voices that only one side has stay there, and no arrow is turned for the next start.
TEST_F(SyncDialogTest, SendsWhatItWouldReplace)
{
    EditorMemory& memory = framework.memory();
    const auto storeInMixing = [&](int program) {
        ASSERT_EQ(memory.storePartVoice(2, CMA::mixingVoiceBank, program), S_OK);
    };
    storeInMixing(5);
    memory.sendQueuedContent();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    memory.renameVoice(8, 0, "Mine");
    memory.setValue("kVoiceElementParam8/kFilterCutoffFrequency", 44, 2);
    storeInMixing(4);
    storeInMixing(5);
    framework.storeAtUnit(2, {0x3C, 4});
    framework.storeAtUnit(2, {0x08, 0});
    for (const char* name : {"btnCurrentPC", "btnVoice", "btnMaster", "btnMasterPC"})
        key(name).click();
    Witness witness(memory, &framework.unit);
    DialogScript dialogs;
    const struct {
        const char* arrowOfVoices;
        const char* replaced;
        int value;
        const char* sent;
    } starts[] = {{"btnVoiceKV", "Global, Current Mix", 33, "unit/user voices/15:5\n"},
                  {"btnVoicePC", "Global, Current Mix, Voice", 34, ""}};
    for (const auto& [arrowOfVoices, replaced, value, sent] : starts) {
        memory.setValue("kMultiPartParam8/kVolume", value, 2);
        memory.setValue("kSystemMicroTuningParam8/kKeyD", value);
        key(arrowOfVoices).click();
        witness.changes();
        dialogs.press(question(replaced, isKept + canSendBoth), Questions::sendMine);
        key("btnStart").click();
        ASSERT_TRUE(closes() && memory.isOnline());
        EXPECT_EQ(witness.changesBut({"preferences", "settings/system/*", "unit/voices/2"}),
                  std::string("unit/multi/37 02\nunit/settings/00 30\n") + sent);
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        dialog = new SyncDialog(nullptr);
        dialog->Attach(&memory);
        dialog->show();
    }
    for (const int row : {SyncRows::Global, SyncRows::Sound, SyncRows::Voices})
        EXPECT_TRUE(SyncRows::ofPreferences(memory)[row].isFetched()) << row;

    framework.chooseAtUnit(2, {0x3F, 0x0A, 0x7F});
    framework.storeAtUnit(2, {0x08, 0}); // makes it blank
    witness.changes();
    dialogs.press(question("Current Mix, Voice", isKept + canSendMix), Questions::sendMine);
    key("btnStart").click();
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    EXPECT_EQ(witness.changes(), "");
    dialogs.press(question("Global, Current Mix, Voice", isKept + canSendBoth), Questions::sendMine);
    key("btnStart").click();
    ASSERT_TRUE(closes() && memory.isOnline());
    EXPECT_EQ(witness.changesBut({"preferences", "settings/system/*", "unit/voices/2", "unit/multi/37 02"}),
              "unit/user voices/8:0\n");
}

// Otherwise, the device would play another mix than the editor shows. It keeps its newer voice for the next start.
TEST_F(SyncDialogTest, SendsTheMixWithTheSettings)
{
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    ASSERT_EQ(memory.changePartProgram(2, 0x3F, 0x02, 0x07, true, false), S_OK);
    ASSERT_EQ(memory.storePartVoice(2, CMA::mixingVoiceBank, 5), S_OK);
    ASSERT_EQ(memory.storeMixing(), S_OK);
    ASSERT_EQ(memory.renameVoice(8, 0, "Mine"), S_OK); // shows that the device was not reset
    memory.sendQueuedContent();
    memory.applicationObject()->devicePortsLost();
    const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue({0x40, 0x00, 0x40}, 2, MessageBytes{44}); });
    framework.storeAtUnit(2, {0x3C, 5});
    framework.toEditor = toEditor;
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    memory.setValue("kSystemMicroTuningParam8/kKeyD", 33);
    for (const char* name : {"btnCurrentPC", "btnVoice", "btnVoicePC", "btnMaster", "btnMasterPC"})
        key(name).click();
    Witness witness(memory, &framework.unit);
    DialogScript dialogs;
    dialogs.press(question("Global", isKept + canSendBoth), Questions::sendMine);
    for (const char* replaced : {"unit/settings/00 30\nunit/voices/2\n", "edited/voices/2\nuser voices/15:5\n"}) {
        key("btnStart").click();
        ASSERT_TRUE(closes() && memory.isOnline());
        EXPECT_EQ(witness.changesBut({"preferences", "settings/system/*"}), replaced);
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        dialog = new SyncDialog(nullptr);
        dialog->Attach(&memory);
        dialog->show();
    }
}

// The user has not read what that would replace now, and has not agreed to a fetch.
TEST_F(SyncDialogTest, SendsNothingToADeviceThatWasUsedMeanwhile)
{
    EditorMemory& memory = framework.memory();
    KnownDevice& device = memory.core().device;
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    memory.setValue("kMultiPartParam8/kVolume", 33, 2);
    key("btnCurrentPC").click();
    const QString text = question("Current Mix", isKept + canSendMix);
    DialogScript dialogs;
    dialogs
        .meanwhile([&] {
            framework.atUnit([](SimulatedUnit& unit) { unit.setValue({0x37, 2, 0x0E}, 2, MessageBytes{44}); });
            memory.flushReceiveQueue();
        })
        .press(text, Questions::sendMine)
        .meanwhile([&] {
            memory.applicationObject()->devicePortsLost();
            memory.setValue("kEditorState/kOnline", DeviceAnswers);
        })
        .press(text, Questions::sendMine)
        .meanwhile([&] { device.notePlaysEditorSound(KnownDevice::sound(false)); })
        .press(text, Questions::sendMine);
    key("btnStart").click();
    EXPECT_TRUE(key("btnStart").isVisible());
    EXPECT_EQ(memory.value("kMultiPartParam8/kVolume", 2), 33);
    EXPECT_EQ(framework.unit.memory().read({0x37, 2, 0x0E}, 2, 1)[0], 44);
}

TEST_F(SyncDialogTest, AsksTheNextDayAboutWhatItHasSentUnlessThatWasStored)
{
    EditorMemory& memory = framework.memory();
    key("btnCurrentPC").click();
    DialogScript dialogs;
    for (const bool isStored : {false, true}) {
        memory.setValue("kMultiPartParam8/kVolume", 33 + isStored, 2);
        dialogs.press(question("Current Mix", isKept + canSendMix), Questions::sendMine);
        key("btnStart").click();
        ASSERT_TRUE(closes() && memory.isOnline());
        ASSERT_EQ(isStored ? memory.storeMixing() : S_OK, S_OK);
        memory.applicationObject()->devicePortsLost();
        framework.atUnit([](SimulatedUnit& unit) {
            unit.switchOff();
            unit.switchOn();
        });
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), isStored ? "" : "Current Mix");
        dialog = new SyncDialog(nullptr);
        dialog->Attach(&memory);
        dialog->show();
    }
    key("btnStart").click();
    ASSERT_TRUE(closes() && memory.isOnline());
    EXPECT_EQ(memory.value("kMultiPartParam8/kVolume", 2), 34);
}

TEST_F(SyncDialogTest, DoesNotOfferToSendASoundWhenTheDeviceIsInTheOtherMode)
{
    EditorMemory& memory = framework.memory();
    key("btnCurrentPC").click();
    ASSERT_TRUE(setEditorMode(memory.core(), VoiceMode));
    memory.setValue("kVoiceCommonParam8/kVolume", 33);
    ASSERT_TRUE(setEditorMode(memory.core(), MultiMode));
    ASSERT_TRUE(waitUntil([&] { return !memory.core().chosenMode.isUnconfirmed(); }));
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
    DialogScript dialogs;
    dialogs.press(question("Current Voice", isKept), QMessageBox::No);
    key("btnStart").click();
}

TEST_F(SyncDialogTest, AsksAgainWhereTheDeviceForgetsItsSoundMeanwhile)
{
    EditorMemory& memory = framework.memory();
    key("btnCurrentPC").click();
    key("btnStart").click();
    ASSERT_TRUE(closes() && memory.isOnline());
    memory.setValue("kMultiPartParam8/kVolume", 33, 2); // both have it
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    memory.setValue("kSystemMicroTuningParam8/kKeyD", 77);
    dialog = new SyncDialog(nullptr);
    dialog->Attach(&memory);
    dialog->show();
    key("btnMaster").click();
    key("btnMasterPC").click();
    DialogScript dialogs;
    dialogs
        .meanwhile([&] {
            memory.applicationObject()->devicePortsLost();
            memory.setValue("kEditorState/kOnline", DeviceAnswers);
        })
        .press(question("Global", isKept + canSendBoth), QMessageBox::Yes)
        .press(question("Global, Current Mix", isKept + canSendBoth), QMessageBox::No);
    key("btnStart").click();
    EXPECT_EQ(memory.value("kMultiPartParam8/kVolume", 2), 33);
}

// The device may have been switched off and on meanwhile, or be in its other mode.
TEST_F(SyncDialogTest, ComesBackALittleLaterWhereBothWereInStep)
{
    using namespace std::chrono_literals;
    EditorMemory& memory = framework.memory();
    const struct {
        const char* key;
        std::chrono::milliseconds pause;
        bool comesBack;
    } rows[] = {{"btnClose", 1min, false}, {"btnStart", 1ms, true}, {"btnStart", 1min, false}};
    for (const auto& [name, pause, comesBack] : rows) {
        QSignalSpy offers(memory.applicationObject(), &ZebQObject::syncOffered);
        dialog->setReopenPause(pause);
        key(name).click();
        ASSERT_TRUE(closes());
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        memory.startSync(false, false);
        letPass(300);                           // starts that wait have tried again
        memory.setPreventOpenSyncDialog(false); // as at the end of the pause after a click on "Close"
        EXPECT_EQ(waitUntil([&] { return offers.count() > 0; }, comesBack ? longestWait : 300), comesBack) << name;
        dialog = new SyncDialog(nullptr);
        dialog->Attach(&memory);
        dialog->show();
    }
}

// Another synchronisation must not close the dialog.
TEST_F(SyncDialogTest, FollowsOnlyWhatItStarted)
{
    ASSERT_TRUE(framework.memory().tryAcquireTransfer(TransferHolder::Window));
    key("btnStart").click();
    framework.memory().releaseTransfer(TransferHolder::Window);
    framework.memory().autoSyncManager()->start();
    ASSERT_TRUE(waitUntil([this] { return framework.memory().isOnline(); }));
    letPass(600);
    EXPECT_TRUE(dialog);
}
