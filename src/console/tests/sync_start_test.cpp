#include <gtest/gtest.h>

#include <QBuffer>
#include <QDialog>
#include <QLineEdit>
#include <QMenu>
#include <QPointer>
#include <QPushButton>
#include <QShortcut>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QThread>

#include "cma/models/voice_banks.h"
#include "console/device/known_device.h"
#include "console/name_map/controller_values.h"
#include "console/ports/port_preferences.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/no_client_services.h"
#include "support/witness.h"

// When a transfer begins that nobody clicked, and when people are asked first.

namespace {

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ValueAddress tuning{"kSystemMicroTuningParam8/kKeyD"};

// A host with the window in which people start a synchronisation, or see how far it is.
class SyncWindow : public NoClientServices {
public:
    ~SyncWindow() { delete window; }

    HRESULT FindEditor(const GUID*, int, QWidget** found) override
    {
        *found = window;
        return window ? S_OK : E_FAIL;
    }
    HRESULT OpenEditor(const GUID*, int, QWidget** opened, const QRect*, bool) override
    {
        auto* start = new QPushButton;
        const auto count = [this] { ++starts; };
        QObject::connect(start, &QPushButton::clicked, count);
        QObject::connect(new QShortcut(Qt::Key_Return, start), &QShortcut::activated, count);
        start->show();
        *opened = window = start;
        return S_OK;
    }

    QPointer<QWidget> window;
    int starts = 0; // by people
};

struct SyncStart : testing::Test {
    SyncStart()
    {
        memory.MAPI_associate(&framework.channelPort, &framework.preferences, 0, &services);
        QObject::connect(memory.applicationObject(), &ZebQObject::syncDialogStart, [this] {
            memory.autoSyncManager()->takeSettings(true);
            hasBegun = memory.autoSyncManager()->start();
        });
        EXPECT_TRUE(waitUntil([this] { return services.window; })) << "the device has been found";
        settle();
        memory.applicationObject()->endNewSession();
        synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
    }
    ~SyncStart() override { memory.MAPI_associate(&framework.channelPort, &framework.preferences, 0, nullptr); }

    void synchronise(int setting, ZebEditorMidi::SyncDirection direction)
    {
        for (const int each : {Preference::syncSound, Preference::syncVoices, Preference::syncGlobal})
            framework.preferences.setValue(each, each == setting);
        framework.preferences.setValue(setting + 1, direction);
    }
    // Both sides have the same sounds, and nobody has made anything yet.
    void shareAll()
    {
        KnownDevice& device = memory.core().device;
        device.notePlaysAndStoredEditorSound(device.shown());
        device.voices.setState(VoicesInDevice::InDevice);
    }
    void clickStart()
    {
        memory.autoSyncManager()->takeSettings(true, memory.autoSyncManager()->rule.agreement());
        ASSERT_TRUE(memory.autoSyncManager()->start());
    }
    // Afterwards the device plays what it has stored.
    void switchOffAndOn()
    {
        memory.applicationObject()->devicePortsLost();
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
    }
    // The device is there, and the editor offline again.
    void settle()
    {
        ASSERT_TRUE(waitUntil([this] { return memory.isTransferFree(); }));
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        delete services.window;
        hasBegun = false;
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    SyncWindow services;
    bool hasBegun = false;
};

} // namespace

TEST_F(SyncStart, WaitsForPeopleWhoAreInTheMiddleOfSomething)
{
    QDialog question;
    QMenu menu;
    menu.addAction("Entry");
    QLineEdit field;
    QObject* library = nullptr;
    const struct {
        const char* what;
        std::function<void()> begin;
        std::function<void()> end;
    } rows[] = {
        {"a window to be closed first", [&] { memory.setMenuBarDisabled(true); },
         [&] { memory.setMenuBarDisabled(false); }},
        {"a question", [&] { question.open(); }, [&] { question.close(); }},
        {"a menu", [&] { menu.popup({}); }, [&] { menu.close(); }},
        {"a library", [&] { memory.holdSync(*(library = new QObject)); }, [&] { delete library; }},
        {"typing",
         [&] {
             field.show();
             field.setFocus();
             QTest::keyClicks(&field, "Pad");
         },
         [&] { field.clearFocus(); }},
    };
    bool isUnasked = false;
    for (const auto& [what, begin, end] : rows) {
        isUnasked = !isUnasked;
        begin();
        EXPECT_EQ(memory.startSync(isUnasked, false), S_OK);
        letPass(250); // it has tried again
        EXPECT_FALSE(services.window) << what;
        end();
        EXPECT_TRUE(waitUntil([&] { return services.window && hasBegun == isUnasked; })) << what;
        settle();
    }
    field.setText("Pad");
    field.setFocus(); // and nothing is typed
    memory.startSync(true, false);
    EXPECT_TRUE(hasBegun);
}

// Else the device gets the document value by value, or replaces it at once.
TEST_F(SyncStart, WaitsUntilTheDocumentIsThereThatPeopleOpen)
{
    const QTemporaryDir folder;
    QFile file(folder.filePath("Song.K1D"));
    QByteArray document;
    memory.setValue(partVolume, 33, 2);
    ASSERT_TRUE(memory.saveDocumentData(&document) && file.open(QIODevice::WriteOnly));
    file.write(document);
    file.close();
    memory.setValue(partVolume, 44, 2);
    memory.applicationObject()->DSL_noteUnchanged();
    shareAll();
    memory.setMenuBarDisabled(true);
    memory.startSync(true, false);
    memory.setMenuBarDisabled(false);
    QThread::msleep(250); // it is due when the document is read
    ASSERT_EQ(memory.applicationObject()->DSL_loadFile(nullptr, 0, file.fileName()), S_OK);
    EXPECT_TRUE(waitUntil([&] { return services.window; }));
    EXPECT_FALSE(hasBegun);
    EXPECT_EQ(memory.value(partVolume, 2), 33);
}

TEST_F(SyncStart, IsForgottenWhenPeopleWereQuicker)
{
    memory.setMenuBarDisabled(true);
    memory.startSync(false, false);
    memory.setValue("kEditorState/kOnline", Online);
    memory.setMenuBarDisabled(false);
    letPass(250);
    EXPECT_FALSE(services.window);
}

TEST_F(SyncStart, IsNoAnswerToWhatWasMeantForSomethingElse)
{
    const auto pressKeys = [&] {
        for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Space})
            QTest::keyClick(services.window, key);
        QTest::mouseClick(services.window, Qt::LeftButton);
        return std::exchange(services.starts, 0);
    };
    memory.startSync(false, false);
    ASSERT_TRUE(QTest::qWaitForWindowActive(services.window));
    EXPECT_EQ(pressKeys(), 0);
    EXPECT_TRUE(waitUntil([&] { return pressKeys() == 3; }));
    settle();

    services.starts = 0;
    framework.preferences.setValue(Preference::syncWhenFound, 0);
    memory.allowSync(EditorMemory::SyncWish::Click);
    ASSERT_TRUE(QTest::qWaitForWindowActive(services.window));
    EXPECT_EQ(pressKeys(), 3) << "here it is what they want";
}

TEST_F(SyncStart, IsLeftToPeopleWithADeviceThatTheyDidNotChoose)
{
    synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice);
    framework.preferences.setValue(Preference::hasStandInDevice, 1);
    memory.startSync(true, false);
    EXPECT_TRUE(services.window && !hasBegun);
    settle();
    ASSERT_TRUE(framework.goOnline()); // they have started it
    settle();
    memory.startSync(true, false);
    EXPECT_TRUE(hasBegun);
}

// Every fourth row, so that several run at once.
class SyncStartInParts : public SyncStart, public testing::WithParamInterface<size_t> {};

INSTANTIATE_TEST_SUITE_P(Part, SyncStartInParts, testing::Range<size_t>(0, 4));

TEST_P(SyncStartInParts, AsksBeforeItReplacesWhatOnlyTheEditorHas)
{
    QByteArray document;
    memory.setValue(partVolume, 37, 2);
    ASSERT_EQ(memory.storePartVoice(1, 8, 5), S_OK);
    ASSERT_TRUE(memory.saveDocumentData(&document));
    memory.setValue(partVolume, 38, 2);
    const auto goOnline = [&] { memory.setValue("kEditorState/kOnline", Online); };
    const auto leave = [&] { memory.setValue("kEditorState/kOnline", DeviceAnswers); };
    const auto openDocument = [&] {
        QBuffer file(&document);
        file.open(QIODevice::ReadOnly);
        QDataStream stream(&file);
        ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
    };
    const auto playPreset = [&] { ASSERT_EQ(memory.changePartProgram(4, 0x3F, 0x02, 0x07, true, false), S_OK); };
    playPreset();
    const auto storeInMixing = [&](int cutoffThere) {
        memory.setValue(cutoff, cutoffThere, 4);
        ASSERT_EQ(memory.storePartVoice(4, CMA::mixingVoiceBank, 2), S_OK);
        playPreset();
    };
    const auto fillBanks = [&] { // so that a transfer takes its time
        QByteArray voice;
        ASSERT_EQ(memory.storePartVoice(1, 8, 4), S_OK);
        ASSERT_EQ(memory.readContentData(&voice, 8, 4), S_OK);
        for (int program = 0; program < 128; ++program)
            ASSERT_EQ(memory.writeContentData("Mine", voice, 9, program), S_OK);
    };
    const auto breakOff = [&](std::initializer_list<int> settings) {
        CSyncManager& transfer = *memory.dataSyncManager();
        transfer.settings = {};
        for (const int setting : settings)
            transfer.settings[setting] = {ZebEditorMidi::PcToDevice, true};
        EXPECT_TRUE(transfer.start());
        transfer.finish(false);
    };
    const struct {
        const char* what;
        int setting;
        std::function<void()> work;
    } rows[] = {
        {"an edit", Preference::syncSound, [&] { memory.setValue(partVolume, 33, 2); }},
        {"a stored voice", Preference::syncVoices, [&] { memory.storePartVoice(1, 8, 3); }},
        {"a tuning", Preference::syncGlobal, [&] { memory.setValue(tuning, 99); }},
        {"a tuning from before voice mode was first shown", Preference::syncGlobal,
         [&] {
             memory.core().modes.forgetHidden();
             memory.setValue(tuning, 97);
             EXPECT_TRUE(setEditorMode(memory.core(), VoiceMode) && setEditorMode(memory.core(), MultiMode));
         }},
        {"an edit that the device did not get when both kept their own sounds", Preference::syncSound,
         [&] {
             memory.setValue(partVolume, 35, 2);
             goOnline();
             leave();
         }},
        {"one that it was then told to store", Preference::syncSound,
         [&] {
             memory.setValue(partVolume, 36, 2);
             goOnline();
             memory.storeMixing();
             switchOffAndOn();
         }},
        {"an edit of a voice that was only renamed there", Preference::syncSound,
         [&] {
             ASSERT_EQ(memory.storePartVoice(3, 8, 3), S_OK);
             shareAll();
             goOnline();
             memory.setValue(cutoff, 33, 3);
             memory.applicationObject()->DSL_noteUnchanged(); // the user has saved
             ASSERT_EQ(memory.renameVoice(8, 3, "Better"), S_OK);
             switchOffAndOn();
         }},
        {"a voice of the mixing that no part plays", Preference::syncSound, [&] { storeInMixing(33); }},
        {"a newer one than the device has there", Preference::syncSound,
         [&] {
             storeInMixing(34);
             EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
             shareAll();
             storeInMixing(35);
         }},
        {"a document", Preference::syncSound, openDocument},
        {"the own sound after a compare", Preference::syncSound,
         [&] {
             memory.setValue(partVolume, 34, 2);
             goOnline();
             ASSERT_EQ(memory.setCompare(true), S_OK);
             leave();
             ASSERT_EQ(memory.setCompare(false), S_OK);
         }},
        {"the own sound while a library plays another one", Preference::syncSound,
         [&] {
             goOnline();
             ASSERT_EQ(memory.chooseVoice(3, 0x3F, 0x02, 0x07), S_OK);
             leave();
         }},
        {"an edit that the device had before it was switched off", Preference::syncSound,
         [&] {
             goOnline();
             memory.setValue(partVolume, 44, 2);
             switchOffAndOn();
         }},
        {"an edit that the device had before another multi was chosen there", Preference::syncSound,
         [&] {
             goOnline();
             memory.setValue(partVolume, 46, 2);
             leave();
             framework.atUnit(
                 [](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kChangeMulti, 0, MessageBytes{0}); });
             memory.flushReceiveQueue();
         }},
        {"one that is in a document, too", Preference::syncSound,
         [&] {
             goOnline();
             memory.setValue(partVolume, 45, 2);
             QString path = "MySong.K1D";
             memory.applicationObject()->DSL_updateDocumentStatus(path);
             switchOffAndOn();
         }},
        {"a tuning that the device has not stored", Preference::syncGlobal,
         [&] {
             goOnline();
             memory.setValue(tuning, 98);
             switchOffAndOn();
         }},
        {"the voice of the last part", Preference::syncSound, [&] { memory.setValue(cutoff, 35, 15); }},
        {"what a controller does", Preference::syncGlobal,
         [&] { memory.setValue(controllerAssignments[0], memory.value(controllerAssignments[0]) + 1); }},
        {"an edit that was not sent to its end", Preference::syncSound,
         [&] {
             memory.setValue(partVolume, 47, 2);
             breakOff({CSyncManager::Sound});
         }},
        {"voices that were not sent to their end", Preference::syncVoices,
         [&] {
             fillBanks();
             breakOff({3, 4, 5, 6, 7});
         }},
        {"voices that Start did not send to their end", Preference::syncVoices,
         [&] {
             fillBanks();
             synchronise(Preference::syncVoices, ZebEditorMidi::PcToDevice);
             clickStart();
             EXPECT_TRUE(waitUntil([&] { return memory.assistant()->bulkProgressPercent() > 0; }));
             memory.autoSyncManager()->finish(false);
         }},
        {"an edit that the device got and has not stored", Preference::syncSound,
         [&] {
             memory.setValue(partVolume, 48, 2);
             EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
             switchOffAndOn();
         }},
        {"voices of which one bank was sent", Preference::syncVoices,
         [&] {
             memory.storePartVoice(1, 8, 4);
             EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::PcToDevice), 100);
         }},
        {"the voices of a document", Preference::syncVoices,
         [&] {
             memory.setValue(cutoff, 36, 1);
             memory.storePartVoice(1, 8, 5);
             shareAll();
             openDocument();
         }},
    };
    for (size_t row = GetParam(); row < std::size(rows); row += 4) {
        const auto& [what, setting, work] = rows[row];
        shareAll();
        work();
        synchronise(setting, ZebEditorMidi::DeviceToPc);
        Witness witness(memory, &framework.unit);
        memory.startSync(true, false);
        EXPECT_TRUE(services.window && !hasBegun) << what;
        settle();
        EXPECT_EQ(witness.changes(), "") << what;
        memory.keepChoice();

        for (const auto direction : {ZebEditorMidi::PcToDevice, ZebEditorMidi::DeviceToPc}) {
            synchronise(setting, direction);
            memory.startSync(true, false);
            const bool isAsked = setting == Preference::syncVoices && direction == ZebEditorMidi::PcToDevice;
            EXPECT_EQ(hasBegun, !isAsked) << what << ", direction " << direction;
            if (isAsked)
                clickStart();
            settle();
        }
    }
}

TEST_F(SyncStart, AsksNobodyWhoseWorkTheDeviceHas)
{
    const auto copyIntoMixing = [&](int program) {
        QByteArray voice;
        ASSERT_EQ(memory.readContentData(&voice, 8, 3), S_OK);
        ASSERT_EQ(memory.writeContentData("Copy", voice, CMA::mixingVoiceBank, program), S_OK);
        memory.sendQueuedContent();
    };
    const struct {
        const char* what;
        int setting;
        std::function<void()> whileOnline;
    } rows[] = {
        {"another multi of the device", Preference::syncSound,
         [&] {
             framework.atUnit([](SimulatedUnit& unit) {
                 unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x02, 0x0E, 100, 0xF7});
             });
         }},
        {"nothing", Preference::syncSound, [] {}},
        {"a multi that was stored there", Preference::syncSound,
         [&] {
             memory.setValue(partVolume, 33, 2);
             memory.storeMixing();
         }},
        {"a voice that the device stored in the mixing", Preference::syncSound,
         [&] {
             const auto playPreset = [&] { memory.changePartProgram(3, 0x3F, 0x02, 0x07, true, false); };
             playPreset();
             memory.storeMixing();
             framework.storeAtUnit(3, {0x3C, 4});
             playPreset();
         }},
        {"one that was copied there", Preference::syncSound, [&] { copyIntoMixing(2); }},
        {"one that a synchronisation took there", Preference::syncSound,
         [&] {
             memory.setValue("kEditorState/kOnline", DeviceAnswers);
             copyIntoMixing(3);
             EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
         }},
        {"a voice that was renamed in a library", Preference::syncSound,
         [&] {
             ASSERT_EQ(memory.storePartVoice(3, 8, 3), S_OK);
             memory.storeMixing();
             const auto bankSelect = [&](ValueAddress address) { return memory.value(address, 3); };
             ASSERT_EQ(memory.chooseVoice(3, bankSelect("kMultiPartVoice/kBankSelectMsb"),
                                          bankSelect("kMultiPartVoice/kBankSelectLsb"), 3),
                       S_OK);
             ASSERT_EQ(memory.renameVoice(8, 3, "Better"), S_OK);
             ASSERT_EQ(memory.giveUpChoice(), S_OK);
         }},
        {"settings that were stored there", Preference::syncGlobal,
         [&] {
             memory.setValue(tuning, 99);
             memory.storeGlobal();
         }},
        {"settings that somebody stored at its panel", Preference::syncGlobal,
         [&] {
             memory.setValue(tuning, 98);
             framework.atUnit([](SimulatedUnit& unit) { unit.storeSettings(); });
             memory.flushReceiveQueue();
         }},
        {"a volume that was turned there", Preference::syncGlobal,
         [&] { memory.setValue("kSystemParam8/kMasterVolume", 55); }},
    };
    for (const auto& [what, setting, whileOnline] : rows) {
        synchronise(setting, ZebEditorMidi::DeviceToPc);
        memory.startSync(true, true);
        ASSERT_TRUE(waitUntil([&] { return memory.isOnline(); }));
        whileOnline();
        switchOffAndOn();
        settle();
        memory.startSync(true, false);
        EXPECT_TRUE(hasBegun) << what;
        settle();
    }
}

TEST_F(SyncStart, AsksBeforeANewSessionReplacesTheSoundOfTheDevice)
{
    synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice);
    memory.applicationObject()->DSL_noteUnchanged();
    memory.applicationObject()->DSL_setDocumentDirty(false);
    ASSERT_EQ(memory.applicationObject()->DSL_newSession(), S_OK);
    for (const bool isTouched : {false, true}) {
        settle();
        if (isTouched)
            memory.setValue(partVolume, 33);
        memory.startSync(true, false);
        EXPECT_EQ(hasBegun, isTouched);
    }
}

TEST_F(SyncStart, AsksWhenAnotherVoiceWasChosenAtTheDeviceInVoiceMode)
{
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    setEditorMode(memory.core(), VoiceMode);
    ASSERT_TRUE(framework.goOnline());
    memory.setValue(cutoff, 44, 0);
    settle();
    framework.atUnit(
        [](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kVoiceProgramNumber, 0, MessageBytes{7}); });
    memory.flushReceiveQueue();
    memory.startSync(true, false);
    EXPECT_TRUE(services.window && !hasBegun);
}

TEST_F(SyncStart, WarnsOfNothingInANewSession)
{
    memory.setValue(partVolume, 33, 2);
    memory.setValue(tuning, 99);
    memory.storePartVoice(1, 8, 3);
    for (const char* expected : {"Current Mix", ""}) {
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), expected);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Global).isEmpty(), !*expected);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices).isEmpty(), !*expected);
        memory.initializeNewSession();
    }
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode); // The editor still shows the multi.
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "");
}

TEST_F(SyncStart, WarnsOfSettingsThatOnlyVoiceModeHas)
{
    setEditorMode(memory.core(), VoiceMode);
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
    for (const ValueAddress setting :
         {ValueAddress("kMultiMasterEqParam8/kEqFrequency1"), ValueAddress("kArpeggioPartParam8/kMidiOutSwitch"),
          ValueAddress("kArpeggioPartParam8/kMidiOutChannel")}) {
        shareAll();
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "");
        memory.setValue(setting, memory.value(setting) + 1);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "Global") << setting.element;
    }
    shareAll();
    memory.setValue("kEditorState/kOnline", Online);
    memory.setValue("kMultiMasterEqParam8/kEqFrequency1", 20);
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    setEditorMode(memory.core(), MultiMode);
    memory.setValue("kEditorState/kOnline", Online);
    memory.storeGlobal(); // those of both modes
    switchOffAndOn();
    setEditorMode(memory.core(), VoiceMode);
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "");
}

TEST_F(SyncStart, GoesByTheModeOfTheDevice)
{
    const auto showMode = [&](SimulatedUnit::Mode mode) {
        framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(mode); });
        return waitUntil([&] { return memory.value("kEditorState/kModeOnHardwareSide") == mode; });
    };
    ASSERT_TRUE(framework.goOnline());
    memory.setValue(partVolume, 44, 2);
    ASSERT_TRUE(showMode(SimulatedUnit::VoiceMode) && waitUntil([&] { return memory.isVoiceMode(); }));
    switchOffAndOn();
    for (const auto mode : {SimulatedUnit::VoiceMode, SimulatedUnit::MultiMode}) {
        settle();
        ASSERT_TRUE(showMode(mode));
        delete services.window;
        memory.startSync(true, false);
        EXPECT_EQ(hasBegun, mode == SimulatedUnit::VoiceMode) << "whose sound nobody has edited";
    }
}

// Where the editor's sound goes to the device, its mode does, too.
TEST_F(SyncStart, GoesByTheModeOfTheEditorThatTheDeviceGets)
{
    synchronise(Preference::syncGlobal, ZebEditorMidi::DeviceToPc);
    setEditorMode(memory.core(), VoiceMode);
    ASSERT_TRUE(waitUntil([&] { return !memory.core().chosenMode.isUnconfirmed(); }));
    framework.chooseModeAtUnit(SimulatedUnit::MultiMode);
    shareAll();
    memory.setValue("kMultiMasterEqParam8/kEqFrequency1", 33);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "") << "which voice mode keeps";
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Global, true), "Global");
    memory.applicationObject()->endNewSession();
    framework.preferences.setValue(Preference::syncSound, 1);
    for (const auto direction : {ZebEditorMidi::PcToDevice, ZebEditorMidi::DeviceToPc}) {
        framework.preferences.setValue(Preference::syncSound + 1, direction);
        memory.startSync(true, false);
        EXPECT_EQ(hasBegun, direction == ZebEditorMidi::DeviceToPc);
        settle();
    }
}

TEST_F(SyncStart, GoesByAModeThatTheDeviceHasNotToldYet)
{
    shareAll();
    framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; });
    memory.setValue("kEditorState/kMode", VoiceMode);
    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
    memory.setValue("kMultiMasterEqParam8/kEqFrequency1", 33);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "Global");
}

// The editor has the own sound again, and the device what was only listened to.
TEST_F(SyncStart, AsksWhenTheDeviceHasLeftACompareOrALibrary)
{
    for (const bool isCompare : {true, false}) {
        ASSERT_TRUE(framework.goOnline());
        memory.setValue(cutoff, 22 + isCompare, 3);
        EXPECT_EQ(isCompare ? memory.setPartCompare(3, true) : memory.chooseVoice(3, 0x3F, 0x02, 0x07), S_OK);
        for (const auto mode : {SimulatedUnit::VoiceMode, SimulatedUnit::MultiMode}) {
            framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(mode); });
            ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode() == (mode == SimulatedUnit::VoiceMode); }));
            ASSERT_TRUE(mode == SimulatedUnit::MultiMode || framework.goOnline());
        }
        EXPECT_EQ(memory.value(cutoff, 3), 22 + isCompare);
        settle();
        memory.startSync(true, false);
        EXPECT_TRUE(services.window && !hasBegun) << isCompare;
        settle();
    }
}

// The other mode is chosen at the device meanwhile, and counts as chosen at the end.
TEST_F(SyncStart, KeepsTheModeInWhichItBegan)
{
    using enum ZebEditorMidi::SyncDirection;
    using enum SimulatedUnit::Mode;
    constexpr int own = 22;
    const struct {
        const char* moment;
        SimulatedUnit::Mode mode;
        int setting;
        ZebEditorMidi::SyncDirection direction;
        int percent; // above 100: a little after the end, before the window closes
    } rows[] = {
        {"while parameters come", MultiMode, Preference::syncSound, DeviceToPc, 1},
        {"before the sound comes", VoiceMode, Preference::syncSound, DeviceToPc, 33},
        {"before the sound goes", MultiMode, Preference::syncSound, PcToDevice, 33},
        {"while the user's voices come", VoiceMode, Preference::syncVoices, DeviceToPc, 40},
        {"with the last message", MultiMode, Preference::syncSound, DeviceToPc, 99},
        {"at the end", VoiceMode, Preference::syncSound, PcToDevice, 100},
        {"after it", MultiMode, Preference::syncSound, DeviceToPc, 101},
    };
    for (const auto& [moment, mode, setting, direction, percent] : rows) {
        SCOPED_TRACE(moment);
        const auto other = mode == MultiMode ? VoiceMode : MultiMode;
        for (const auto next : {other, mode}) {
            memory.core().chosenMode.follow(next);
            setEditorMode(memory.core(), next);
            memory.setValue(cutoff, next == other ? own : own + 1);
        }
        framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(mode); });
        memory.flushReceiveQueue();

        bool isChosen = false;
        const auto chooseOther = [&](int reached) {
            if (reached >= percent && !std::exchange(isChosen, true))
                framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(other); });
        };
        QObject listener;
        QObject::connect(memory.autoSyncManager(), &CSyncManager::syncProgress, &listener, chooseOther);
        QObject::connect(memory.autoSyncManager(), &CSyncManager::syncAbort, &listener, chooseOther);
        synchronise(setting, direction);
        memory.startSync(true, true);
        ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        chooseOther(percent);

        letPass(250); // the window still says that all is done
        EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
        delete services.window;
        hasBegun = false;
        EXPECT_TRUE(waitUntil([&] { return services.window; })) << "people are asked";
        EXPECT_FALSE(hasBegun);
        EXPECT_EQ(memory.value("kEditorState/kMode"), other);
        EXPECT_EQ(memory.value(cutoff), own);
        settle();
    }
}

// Nothing is in step then, so the next one brings the new mode.
TEST_F(SyncStart, ThatIsBrokenOffLeavesTheModeToTheNextOne)
{
    synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
    auto listener = std::make_unique<QObject>();
    QObject::connect(memory.autoSyncManager(), &CSyncManager::syncNext, listener.get(), [&] {
        framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
        memory.flushReceiveQueue();
        memory.autoSyncManager()->finish(false);
    });
    memory.startSync(true, true);
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
    EXPECT_FALSE(memory.isVoiceMode());
    listener.reset();
    ASSERT_TRUE(framework.goOnline());
    EXPECT_TRUE(memory.isVoiceMode());
}

// It has forgotten what was not stored, and its sound would replace the editor's when it is back.
TEST_F(SyncStart, EndsWhenTheDeviceLeavesBeforeItHasAnswered)
{
    ZebQObject& application = *memory.applicationObject();
    const auto fallSilent = [&] {
        for (int period = 0; period < 2; ++period)
            application.heartBeatTimeOut();
    };
    const struct {
        bool isUnplugged;
        bool isBackAtOnce; // before the GUI thread has dealt with the end
    } rows[] = {{true, false}, {false, false}, {true, true}, {false, true}};
    for (const auto& [isUnplugged, isBackAtOnce] : rows) {
        SCOPED_TRACE(testing::Message() << isUnplugged << isBackAtOnce);
        ASSERT_TRUE(framework.goOnline());
        memory.setValue(partVolume, 44, 2);
        settle();
        const auto toUnit = framework.toUnit;
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; });
        memory.startSync(true, false);
        ASSERT_TRUE(hasBegun && !memory.isTransferFree());
        const QSignalSpy errors(memory.autoSyncManager(), &CSyncManager::syncError);
        isUnplugged ? application.devicePortsLost() : fallSilent();
        if (!isBackAtOnce) {
            EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
            EXPECT_EQ(errors.value(0).value(0).value<Bulk::Error>(), Bulk::PortsNotAssigned) << "no time-out";
        }

        delete services.window;
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kPartVolume.plusMid(2), 0, MessageBytes{99});
            framework.toUnit = toUnit;
        });
        for (int i = 0; isBackAtOnce && i < 200 && memory.value("kEditorState/kOnline") == Offline; ++i)
            QThread::msleep(10);
        EXPECT_TRUE(waitUntil([&] { return services.window; })) << "people are asked anew";
        EXPECT_TRUE(memory.isTransferFree());
        EXPECT_EQ(memory.value(partVolume, 2), 44);
        settle();
    }
}

TEST_F(SyncStart, IsTakenBackByNoQuestionAndGoesOnAfterAnInterruption)
{
    memory.setMenuBarDisabled(true);
    memory.startSync(true, false);
    memory.startSync(false, false);
    memory.setMenuBarDisabled(false);
    EXPECT_TRUE(waitUntil([&] { return hasBegun; }));
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));

    QSignalSpy restarts(memory.applicationObject(), &ZebQObject::syncDialogRestart);
    memory.startSync(false, false);
    EXPECT_EQ(restarts.count(), 0);
    memory.startSync(true, false);
    EXPECT_EQ(restarts.count(), 1);

    switchOffAndOn(); // it has forgotten an edit meanwhile
    memory.setValue(partVolume, 44, 2);
    memory.startSync(true, false);
    EXPECT_EQ(restarts.count(), 1);
}

// The device's sound would replace the editor's, and there is no undo.
TEST_F(SyncStart, IsOfferedWhenTheDeviceReportsAnotherSoundThanTheEditorsOwn)
{
    const struct {
        SimulatedUnit::Mode mode;
        ZebEditorMidi::Address report;
        bool isEdited;
        bool isCompared; // so that the edit waits behind it
    } rows[] = {{SimulatedUnit::MultiMode, DeviceAddress::kCopyMixingVoice, false, false},
                {SimulatedUnit::MultiMode, DeviceAddress::kCopyMixingVoice, true, false},
                {SimulatedUnit::MultiMode, DeviceAddress::kCopyMixingVoice, true, true},
                {SimulatedUnit::VoiceMode, DeviceAddress::kInitializeVoice, true, false}};
    for (const auto& [mode, report, isEdited, isCompared] : rows) {
        synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
        framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(mode); });
        ASSERT_TRUE(framework.goOnline());
        settle();
        framework.preferences.setValue(Preference::syncSound, 0);
        if (isEdited)
            memory.setValue(cutoff, 44, 0);
        ASSERT_TRUE(framework.goOnline());
        ASSERT_EQ(memory.setPartCompare(0, isCompared), S_OK);
        Witness witness(memory);
        QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(report, 0, MessageBytes{0}); });
        EXPECT_TRUE(waitUntil([&] { return isEdited ? !services.window.isNull() : !fetches.isEmpty(); }))
            << int(report.low) << isCompared;
        ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        EXPECT_EQ(fetches.isEmpty(), isEdited);
        EXPECT_EQ(memory.isOnline(), !isEdited);
        EXPECT_EQ(witness.changesBut({"edited/multi"}), "");
        settle();
    }
}

TEST_F(SyncStart, KnowsAtTheNextStartWhatTheDeviceMayNotHave)
{
    for (const int id : {StoredPorts::deviceInput.id, StoredPorts::deviceOutput.id})
        framework.preferences.setValue(id, framework.devicePort.assigned[0].toString());
    const struct {
        const char* what;
        int connection;
        std::function<void()> change;
        bool isUnasked;
    } rows[] = {
        {"nothing", DeviceAnswers, [] {}, true},
        {"an edit offline", DeviceAnswers, [&] { memory.setValue(partVolume, 31, 2); }, false},
        {"one that the device has not stored", Online, [&] { memory.setValue(partVolume, 32, 2); }, false},
        {"a better voice in its place", DeviceAnswers,
         [&] {
             memory.setValue(cutoff, 44, 2);
             ASSERT_EQ(memory.storePartVoice(2, 8, 3), S_OK);
         },
         false},
    };
    for (const auto& [what, connection, change, isUnasked] : rows) {
        ASSERT_EQ(memory.storePartVoice(2, 8, 3), S_OK);
        shareAll();
        memory.setValue("kEditorState/kOnline", connection);
        change();
        QByteArray project;
        QDataStream out(&project, QIODevice::WriteOnly);
        ASSERT_EQ(memory.MAPI_saveViaStream(out), S_OK);
        memory.setValue(partVolume, 44, 2);
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        QDataStream in(project);
        ASSERT_EQ(memory.MAPI_loadViaStream(in), S_OK);
        framework.preferences.setValue(Preference::syncWhenFound, 1);
        memory.allowSync(EditorMemory::SyncWish::DeviceOfStart);
        EXPECT_TRUE(services.window) << what;
        EXPECT_EQ(hasBegun, isUnasked) << what;
        settle();
    }
    EXPECT_EQ(memory.value(partVolume, 2), 32);
}

TEST_F(SyncStart, KnowsAtTheNextStartWhetherTheDeviceLacksVoices)
{
    for (const char* expected : {"", "Voice"}) {
        if (*expected)
            memory.renameVoice(8, 3, "Better"); // noted like one that is copied or imported
        QByteArray project;
        QDataStream out(&project, QIODevice::WriteOnly);
        ASSERT_EQ(memory.MAPI_saveViaStream(out), S_OK);
        memory.core().device.voices.setState(*expected ? VoicesInDevice::InDevice : VoicesInDevice::OnlyInEditor);
        QDataStream in(project);
        ASSERT_EQ(memory.MAPI_loadViaStream(in), S_OK);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), expected);
        settle();
    }
}

TEST_F(SyncStart, KnowsAtTheNextStartWhichVoicesTheDeviceLacks)
{
    using enum VoicesInDevice::State;
    KnownDevice& device = memory.core().device;
    for (const auto& [voices, next] : {std::pair{OnlyInEditor, OnlyInEditor},
                                       {GoneFromDevice, WereGone},
                                       {OfDocument, OfDocument},
                                       {InDevice, InDevice},
                                       {Same, InDevice}}) {
        device.voices.noteDocument();
        device.voices.setState(voices);
        device.readText(device.toText(device.stored()));
        EXPECT_EQ(device.voices.state(), next);
    }
    device.voices.noteDocument();
    memory.setValue("kEditorState/kOnline", Online);
    ASSERT_EQ(memory.renameVoice(8, 3, "Better"), S_OK);
    EXPECT_EQ(device.voices.state(), OnlyInEditor) << "the device has this one, but not all others";
}

TEST_F(SyncStart, AsksAboutNoVoicesOfSongsThatPeopleOpenOneAfterTheOther)
{
    ZebQObject& application = *memory.applicationObject();
    QByteArray songs[2];
    for (QByteArray& song : songs) {
        ASSERT_EQ(memory.storePartVoice(1, 8, int(&song - songs)), S_OK);
        ASSERT_TRUE(memory.saveDocumentData(&song));
    }
    ASSERT_EQ(memory.initializeNewSession(), S_OK);
    for (const int song : {1, 0}) {
        QDataStream stream(songs[song]);
        ASSERT_EQ(application.DSL_loadViaStream(stream, 0), S_OK);
        EXPECT_EQ(memory.core().device.voices.state(), VoicesInDevice::OfDocument) << song;
    }
}

TEST_F(SyncStart, AsksNobodyBecauseAnOlderProjectTellsLessOfTheMixingBank)
{
    shareAll();
    KnownDevice& device = memory.core().device;
    const QString text = device.toText(device.stored()).section(' ', 0, DeviceBlock::FirstMixingVoice);
    for (const char* bank : {"", " mixing:"}) {
        device.readText(text + bank);
        for (const SyncRows::Row row : {SyncRows::Sound, SyncRows::Voices, SyncRows::Global})
            EXPECT_EQ(onlyInEditor(memory, row), "") << bank;
    }
}

// A project of an older version does not tell.
TEST_F(SyncStart, AsksOnlyOnceWhenNobodyKnowsWhatTheDeviceHasStored)
{
    KnownDevice& device = memory.core().device;
    for (const int setting : {Preference::syncSound, Preference::syncGlobal}) {
        synchronise(setting, ZebEditorMidi::DeviceToPc);
        ASSERT_TRUE(framework.goOnline()); // from now on, a transfer changes nothing
        settle();
        device.readText("");
        memory.startSync(true, false);
        EXPECT_FALSE(hasBegun);
        settle();
        ASSERT_TRUE(framework.goOnline());
        settle();
        device.readText(device.toText(device.stored())); // the next start
        memory.startSync(true, false);
        EXPECT_TRUE(hasBegun) << setting;
        settle();
    }
}

// Or people would be asked for each next document whether to save this one.
TEST_F(SyncStart, MarksADocumentOnlyWhereItBringsSomethingElse)
{
    ZebQObject& application = *memory.applicationObject();
    synchronise(Preference::syncGlobal, ZebEditorMidi::DeviceToPc);
    clickStart();
    settle();
    const struct {
        const char* what;
        std::function<void()> begin;
        bool isMarked;
    } rows[] = {
        {"the same", [] {}, false},
        {"the same while people look at another part",
         [&] { memory.setValue("kPartSoloParam8/kCurrentSelectPart", 5); }, false},
        {"the same preset multi",
         [&] {
             ASSERT_EQ(memory.loadPresetMulti(0, 1), S_OK);
             ASSERT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
             framework.preferences.setValue(Preference::syncSound, 1);
             application.DSL_noteUnchanged();
         },
         false},
        {"the device's own state",
         [&] {
             framework.atUnit(
                 [](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kPowerOnMode, 0, MessageBytes{1}); });
         },
         false},
        {"an edit, which it takes back", [&] { memory.setValue(partVolume, 33); }, false},
        {"another setting",
         [&] {
             framework.atUnit(
                 [](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kFsAssign, 0, MessageBytes{20}); });
         },
         true},
    };
    for (const auto& [what, begin, isMarked] : rows) {
        application.DSL_noteUnchanged();
        begin();
        clickStart();
        settle();
        letPass(50);
        EXPECT_EQ(application.DSL_documentDirty(), isMarked) << what;
    }
}

TEST_F(SyncStart, MarksSettingsAsEditedOnlyWhenSomebodyTurnsThem)
{
    synchronise(Preference::syncGlobal, ZebEditorMidi::DeviceToPc);
    const auto turn = [&](unsigned char value) {
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kFsAssign, 0, {&value, 1}); });
    };
    const struct {
        const char* what;
        bool isEdited;
        std::function<void()> before;
        std::function<void()> meanwhile;
        bool isMarked;
    } rows[] = {
        {"the same", false, [] {}, [] {}, false},
        {"the same after an edit", true, [] {}, [] {}, true},
        {"others", true, [&] { turn(20); }, [] {}, false},
        {"the same, and one that is turned meanwhile", false, [] {}, [&] { turn(21); }, true},
        {"others, which come twice", true,
         [&] {
             turn(22);
             framework.repeatMessages();
         },
         [] {}, false},
    };
    memory.setValue(partVolume, 33); // stays edited; otherwise all marks would go when the settings come back
    for (const auto& [what, isEdited, before, meanwhile, isMarked] : rows) {
        memory.setValue("kEditFlag/kGlobal", isEdited);
        before();
        memory.flushReceiveQueue();
        bool isTurned = false;
        QObject listener;
        QObject::connect(memory.autoSyncManager(), &CSyncManager::syncNext, &listener, [&] {
            if (!std::exchange(isTurned, true))
                meanwhile();
        });
        clickStart();
        settle();
        EXPECT_EQ(memory.value("kEditFlag/kGlobal"), isMarked) << what;
    }
}

// The next session must not replace the document's file unasked.
TEST_F(SyncStart, TellsTheSessionThatItMayBeReplacingSomething)
{
    ZebQObject& application = *memory.applicationObject();
    const struct {
        ZebEditorMidi::SyncDirection direction;
        bool isAnswered;
    } rows[] = {
        {ZebEditorMidi::DeviceToPc, true}, {ZebEditorMidi::PcToDevice, true}, {ZebEditorMidi::DeviceToPc, false}};
    for (const auto& [direction, isAnswered] : rows) {
        synchronise(Preference::syncVoices, direction);
        bool isTold = false;
        QObject listener;
        QObject::connect(memory.autoSyncManager(), &CSyncManager::syncNext, &listener, [&] {
            isTold |= application.DSL_hasOtherMulti();
            if (!isAnswered)
                application.emitBulkError(Bulk::TimeOut);
        });
        clickStart();
        settle();
        EXPECT_EQ(isTold, direction == ZebEditorMidi::DeviceToPc);
        EXPECT_FALSE(application.DSL_hasOtherMulti());
    }
}
