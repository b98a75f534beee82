#include <thread>

#include <gtest/gtest.h>

#include "cma/models/voice_banks.h"
#include "cma/models/voice_parameter_model.h"
#include "console/assistants/voice_slot.h"
#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/tests/simulated_device.h"
#include "support/confirmed_messages.h"
#include "support/witness.h"

// The device may have been elsewhere: brought back to its first state, or with somebody else's computer. A start that
// nobody clicked then replaces no voice that may be nowhere else, on neither side.

namespace {

constexpr VoiceSlot mine{8, 3};
constexpr VoiceSlot inMixing{int(CMA::mixingVoiceBank), 2};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr std::array<unsigned char, 3> preset{0x3F, 0x02, 0x07};
constexpr std::array<unsigned char, 3> ownProgram{0x3F, 0x08, 0x03}; // of the first one
constexpr std::array<unsigned char, 3> blank{0x3F, 0x0A, 0x7F};

// Both sides have the same sounds, with some that people have made. Then they are apart for a while.
struct OtherDevice : testing::Test {
    OtherDevice()
    {
        memory.initializeNewSession();
        memory.applicationObject()->endNewSession();
        QObject::connect(memory.applicationObject(), &ZebQObject::syncDialogStart, [this] {
            memory.autoSyncManager()->takeSettings(true);
            hasBegun = memory.autoSyncManager()->start();
        });
        EXPECT_TRUE(framework.goOnlineWithAllOfTheUnit());
        name(mine, "Mine");
        store(inMixing, 33, "Mixed");
        EXPECT_EQ(memory.storeMixing(), S_OK);
        leave();
        framework.preferences.setValues({});
    }

    void store(const VoiceSlot& place, int cutoffThere, const QString& text)
    {
        memory.setValue(cutoff, cutoffThere, 5);
        ASSERT_EQ(memory.storePartVoice(5, place.bank, place.program), S_OK);
        name(place, text);
        ASSERT_EQ(memory.changePartProgram(5, 0x3F, 0x02, 0x07, true, false), S_OK);
    }
    void name(const VoiceSlot& place, const QString& text)
    {
        ASSERT_EQ(memory.renameVoice(place.bank, place.program, text), S_OK);
        memory.sendQueuedContent();
    }
    void leave()
    {
        memory.applicationObject()->devicePortsLost();
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
    }
    void synchronise(int setting, ZebEditorMidi::SyncDirection direction)
    {
        framework.preferences.setValue(setting, 1);
        framework.preferences.setValue(setting + 1, direction);
    }
    // These answer whether both are in step afterwards.
    bool click() { return click(memory.autoSyncManager()->rule.agreement()); }
    bool click(const SyncAgreement& agreement)
    {
        memory.autoSyncManager()->takeSettings(true, agreement);
        return memory.autoSyncManager()->start() && waitUntil([this] { return memory.isTransferFree(); })
               && memory.isOnline();
    }
    void clickStart() { ASSERT_TRUE(click()); }
    bool sendMine()
    {
        CAutoSyncManager& start = *memory.autoSyncManager();
        start.takeSettings(start.rule.sendingOwn(SyncRows::ofPreferences(memory)), start.rule.agreement(true));
        return start.start() && waitUntil([this] { return memory.isTransferFree(); }) && memory.isOnline();
    }
    void fetchEachEvening()
    {
        for (const int row : {Preference::syncGlobal, Preference::syncSound, Preference::syncVoices})
            synchronise(row, ZebEditorMidi::DeviceToPc);
    }
    bool startUnasked()
    {
        hasBegun = false;
        memory.startSync(true, false);
        return hasBegun && waitUntil([this] { return memory.isTransferFree(); }) && memory.isOnline();
    }
    // At the panel.
    void chooseMulti()
    {
        framework.atUnit([this](SimulatedUnit& unit) {
            (another ? *another : unit).setValue(DeviceAddress::kCopyMixingVoice, 0, MessageBytes{0});
        });
        memory.flushReceiveQueue();
        ASSERT_TRUE(waitUntil([this] { return memory.isTransferFree(); }));
    }
    void chooseNewPorts() { framework.preferences.setValue(Preference::hasStandInDevice, 1); }
    void reset()
    {
        framework.atUnit([this](SimulatedUnit&) {
            another = std::make_unique<SimulatedUnit>([this](auto message) { framework.toEditor(message); });
            framework.toUnit = [this](auto message) { another->receive(message); };
        });
    }
    void storeThere(int bankLsb, int program) // at the panel of the other one
    {
        const auto byte = [](int value) { return static_cast<unsigned char>(value); };
        another->setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{3, byte(bankLsb), byte(program)});
    }
    // While no editor is there.
    void storeUnheard(const VoiceSlot& place, std::array<unsigned char, 3> program, unsigned char volume = 100)
    {
        const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
        constexpr unsigned char part = 3;
        framework.chooseAtUnit(part, program);
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue(ZebEditorMidi::Address(0x40, 0x00, 0x40), part, MessageBytes{volume});
        });
        framework.storeAtUnit(part, {static_cast<unsigned char>(CMA::voiceBankSelTable[place.bank].lsb),
                                     static_cast<unsigned char>(place.program)});
        framework.toEditor = toEditor;
    }

    std::unique_ptr<SimulatedUnit> another;
    ConnectedFramework framework; // ends first
    EditorMemory& memory = framework.memory();
    bool hasBegun = false;
};

} // namespace

TEST_F(OtherDevice, ReplacesOwnVoicesOnlyWhenPeopleHaveReadThat)
{
    constexpr const char* question = nullptr;
    const struct {
        const char* what;
        std::function<void()> meanwhile;
        const char* taken; // without a question
    } rows[] = {
        {"the same device", [] {}, ""},
        {"a newer version", [&] { storeUnheard(mine, ownProgram, 33); }, "user voices/8:3\n"},
        {"a voice in a free place",
         [&] {
             storeUnheard({9, 5}, preset);
         },
         "user voices/9:5\n"},
        {"another voice", [&] { storeUnheard(mine, preset); }, question},
        {"another voice of the mixing", [&] { storeUnheard(inMixing, preset); }, question},
        {"a device as new", [&] { reset(); }, question},
    };
    for (const auto& [what, meanwhile, taken] : rows) {
        SCOPED_TRACE(what);
        fetchEachEvening();
        meanwhile();
        Witness witness(memory);
        for (int start = 0; start < 2; ++start) { // a question is no answer
            EXPECT_EQ(startUnasked(), taken != question);
            leave();
        }
        if (taken) {
            EXPECT_EQ(witness.changesBut({"document", "voices/3", "multi/parts/3/*"}), taken);
            continue;
        }
        EXPECT_EQ(witness.changes(), "");
        if (another) {
            EXPECT_FALSE(click()) << "it may have stored others since";
        }
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "Voice");
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "Global");
        clickStart();
        leave();
        EXPECT_NE(witness.changes().find("user voices"), std::string::npos);
        EXPECT_TRUE(startUnasked()) << "people have clicked";
        leave();
    }
}

// Whoever opens one song after the other is not asked about the voices of each, since the device has others there.
TEST_F(OtherDevice, LeavesADocumentItsVoicesWhereItWasReset)
{
    using enum ZebEditorMidi::SyncDirection;
    using enum VoicesInDevice::State;
    KnownDevice& device = memory.core().device;
    memory.setVoiceFavorite(0, 5, true, false);
    QByteArray songs[2];
    for (QByteArray& song : songs) {
        store({8, int(&song - songs)}, 44, "Of a song");
        ASSERT_TRUE(memory.saveDocumentData(&song));
    }
    const auto open = [&](const QByteArray& song) {
        QDataStream stream(song);
        ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
    };
    const struct {
        const char* what;
        bool wasReset;
        std::function<void()> meanwhile;
    } rows[] = {
        {"the same device", false, [] {}},
        {"a reset", true, [] {}},
        {"a new song before", true, [&] { ASSERT_EQ(memory.initializeNewSession(), S_OK); }},
        {"a voice that was stored before", true,
         [&] {
             store({9, 5}, 33, "Late");
         }},
        {"another song before, and the program was closed", true,
         [&] {
             open(songs[1]);
             device.readText(device.toText(device.stored()));
         }},
        {"a project of an older version", true,
         [&] { device.readText("voices " + device.toText(device.stored()).section(' ', 1)); }},
        {"a new song that was played there afterwards", true,
         [&] {
             ASSERT_EQ(memory.initializeNewSession(), S_OK);
             clickStart(); // which replaces nothing
             leave();
         }},
    };
    for (const auto& [what, wasReset, meanwhile] : rows) {
        SCOPED_TRACE(what);
        open(songs[0]);
        synchronise(Preference::syncVoices, PcToDevice);
        clickStart();
        leave();
        synchronise(Preference::syncVoices, DeviceToPc);
        if (wasReset)
            reset();
        meanwhile();
        open(songs[1]);
        ASSERT_EQ(device.voices.state(), OfDocument) << "so people are asked about no voices";
        Witness witness(memory);
        EXPECT_EQ(click(), !wasReset);
        EXPECT_EQ(witness.changesBut({"preferences", "document"}), wasReset ? "" : "user voices/8:1\n");
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), wasReset ? "Voice" : "");
        EXPECT_EQ(device.voices.state() == GoneFromDevice, wasReset);
        if (wasReset)
            clickStart(); // they have read it
        EXPECT_EQ(memory.isUnused({8, 0}), wasReset);
        leave();
    }
    open(songs[1]);
    EXPECT_TRUE(click()) << "nobody has made a voice in this device";
}

// The editor's voices and those that were stored since may both exist only once.
TEST_F(OtherDevice, IsLookedAtAgainIfItWasResetOnAnotherDay)
{
    using enum ZebEditorMidi::SyncDirection;
    using enum VoicesInDevice::State;
    KnownDevice& device = memory.core().device;
    const auto storeThere = [&](unsigned char number) {
        another->setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{3, ownProgram[1], number});
        memory.flushReceiveQueue();
    };
    const struct {
        const char* what;
        std::function<void()> meanwhile;
        VoicesInDevice::State found;
    } rows[] = {
        {"it was left", [&] { leave(); }, GoneFromDevice},
        {"the program was closed", [&] { device.readText(device.toText(device.stored())); }, GoneFromDevice},
        {"a voice was stored in a free place", [&] { storeThere(9); }, GoneFromDevice},
        {"a voice was stored in the place of another", [&] { storeThere(3); }, OnlyInEditor},
        {"it is a friend's at other ports",
         [&] {
             chooseNewPorts();
             storeThere(3);
         },
         OnlyInEditor},
    };
    for (const auto& [what, meanwhile, found] : rows) {
        SCOPED_TRACE(what);
        store(mine, 44, "Mine");
        synchronise(Preference::syncVoices, PcToDevice);
        clickStart();
        leave();
        synchronise(Preference::syncVoices, DeviceToPc);
        reset();
        EXPECT_FALSE(click());
        EXPECT_EQ(device.voices.state(), GoneFromDevice);
        meanwhile();
        Witness witness(memory);
        EXPECT_EQ(memory.autoSyncManager()->rule.ownReplaced(SyncRows::ofPreferences(memory)), QStringList());
        EXPECT_FALSE(click());
        EXPECT_EQ(witness.changesBut({"preferences"}), "");
        EXPECT_EQ(device.voices.state(), found);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "Voice");
        clickStart();
        leave();
    }
}

// The device had stored them, so the question about the voices has not named them.
TEST_F(OtherDevice, LeavesTheEditorAMixAndSettingsThatNoQuestionHasNamedIfItWasReset)
{
    synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
    for (const auto& [row, name] :
         {std::pair{Preference::syncSound, "Current Mix"}, {Preference::syncGlobal, "Global"}}) {
        synchronise(row, ZebEditorMidi::DeviceToPc);
        reset();
        ASSERT_TRUE(click({true, true, true, true})) << "now no voice of the mixing can end a transfer";
        store(mine, 33, "Mine");
        edit(memory, {"kMultiPartParam8/kVolume"}, 44, 5);
        edit(memory, {"kSystemMicroTuningParam8/kKeyD"}, 44, 0);
        ASSERT_EQ(memory.storeMixing(), S_OK);
        ASSERT_EQ(memory.storeGlobal(), S_OK);
        leave();
        store({8, 4}, 55, "Made Offline");
        const auto named = [&] { return memory.autoSyncManager()->rule.ownReplaced(SyncRows::ofPreferences(memory)); };
        EXPECT_EQ(named(), QStringList("Voice"));
        reset();
        Witness witness(memory);
        EXPECT_FALSE(click());
        EXPECT_EQ(witness.changesBut({"preferences", "undo"}), "");
        EXPECT_EQ(named(), QStringList({name, "Voice"}));
        clickStart();
        leave();
        framework.preferences.setValue(row, 0);
    }
}

// The question names only the mix, since the device had stored the rest. But its voices show that it has lost all.
TEST_F(OtherDevice, IsSeenToHaveBeenResetBeforeItGetsTheMixOfTheEditor)
{
    fetchEachEvening();
    clickStart();
    edit(memory, {"kSystemMicroTuningParam8/kKeyD"}, 44, 0);
    ASSERT_EQ(memory.storeGlobal(), S_OK);
    leave();
    edit(memory, {"kMultiPartParam8/kVolume"}, 44, 5);
    reset();
    const auto named = [&] { return memory.autoSyncManager()->rule.ownReplaced(SyncRows::ofPreferences(memory)); };
    EXPECT_EQ(named(), QStringList("Current Mix"));
    Witness witness(memory);
    for (const char* evening : {"first", "next"}) {
        SCOPED_TRACE(evening);
        leave();
        EXPECT_FALSE(sendMine());
        EXPECT_EQ(named(), QStringList({"Global", "Current Mix", "Voice"}));
    }
    EXPECT_TRUE(sendMine());
    EXPECT_EQ(witness.changesBut({"preferences", "undo", "settings/system/*"}), "");
    for (const auto& [bank, program] : {mine, inMixing})
        EXPECT_EQ(another->storedVoice(bank, program), framework.unit.storedVoice(bank, program));
}

// The question names only the settings, and no voice can show a reset.
TEST_F(OtherDevice, GetsTheMixOfTheEditorWithItsSettingsWhereNoVoiceCanShowAReset)
{
    synchronise(Preference::syncGlobal, ZebEditorMidi::DeviceToPc);
    synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
    CAutoSyncManager& start = *memory.autoSyncManager();
    const std::pair<const char*, std::function<void()>> rows[] = {
        {"people have no voices",
         [this] {
             name(mine, CMA::initialVoiceName);
             synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
         }},
        {"voices are left out", [this] { framework.preferences.setValue(Preference::syncVoices, 0); }},
    };
    for (int volume = 44; const auto& [what, prepare] : rows) {
        SCOPED_TRACE(what);
        ASSERT_TRUE(click({true, true, true, true})) << "now no voice of the mixing can end a transfer";
        prepare();
        store(inMixing, 33, "Mixed");
        edit(memory, {"kMultiPartParam8/kVolume"}, ++volume, 5);
        ASSERT_EQ(memory.storeMixing(), S_OK);
        leave();
        edit(memory, {"kSystemMicroTuningParam8/kKeyD"}, volume, 0);
        const auto stored = (another ? *another : framework.unit).storedVoice(inMixing.bank, inMixing.program);
        reset();
        const SyncRows asked = SyncRows::ofPreferences(memory);
        EXPECT_EQ(start.rule.ownReplaced(asked), QStringList("Global"));
        EXPECT_TRUE(sendMine());
        EXPECT_EQ(memory.value("kMultiPartParam8/kVolume", 5), volume);
        EXPECT_EQ(another->memory().read({0x37, 5, 0x0E}, 5, 1)[0], volume);
        EXPECT_EQ(another->storedVoice(inMixing.bank, inMixing.program), stored);
        ASSERT_EQ(memory.storeGlobal(), S_OK);
        memory.setValue("kEditorState/kOnline", Offline);
        EXPECT_EQ(start.rule.ownReplaced(asked), QStringList("Current Mix")) << "nobody has stored it there";
        leave();
    }
}

// Through a 5-pin line, each voice takes almost a second.
TEST_F(OtherDevice, IsAskedForNoMoreVoicesIfTheFirstIsAsExpected)
{
    fetchEachEvening();
    clickStart();
    name({9, 5}, "Second");
    leave();
    framework.forgetSent();
    EXPECT_TRUE(sendMine());
    const MessageBytes requestForSecond{0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x0B, 0x05, 0xF7};
    EXPECT_EQ(std::ranges::count(framework.sent(), requestForSecond), 0);
}

// "Send Mine" brings the editor's voices where they are missing, but replaces none.
TEST_F(OtherDevice, GetsTheVoicesOfTheEditorIfItHasNoOthersInTheirPlaces)
{
    fetchEachEvening();
    clickStart();
    VoiceSlot place{9, 5};
    const auto meetFriend = [&] { reset(), storeThere(place.bank, place.program); };
    const auto startWithNewDevice = [this] {
        ASSERT_EQ(memory.initializeNewSession(), S_OK);
        reset();
        ASSERT_TRUE(click({true, true, true, true}));
        memory.core().device.voices.readText({});
        leave();
    };
    const struct {
        const char* what;
        std::function<void()> before;
        std::function<void()> after;
        bool hasOther;
    } rows[] = {
        {"its own device", [] {}, [] {}, false},
        {"its own device, which was reset", [] {}, [&] { reset(); }, false},
        {"another voice was deleted here",
         [&] {
             QByteArray unused;
             memory.readContentData(&unused, 10, 127);
             ASSERT_EQ(memory.writeContentData(CMA::initialVoiceName, unused, mine.bank, mine.program), S_OK);
             ASSERT_TRUE(memory.isUnused(mine));
         },
         [] {}, false},
        {"a friend's", [] {}, meetFriend, true},
        {"the first voice that people make", startWithNewDevice, [] {}, false},
        {"a voice that was made after a look at a friend's device",
         [&] {
             meetFriend();
             EXPECT_FALSE(click());
             EXPECT_EQ(memory.core().device.voices.state(), VoicesInDevice::GoneFromDevice);
         },
         [] {}, true},
    };
    for (const auto& [what, before, after, hasOther] : rows) {
        SCOPED_TRACE(what);
        leave();
        before();
        store(place, 44, "New");
        after();
        SimulatedUnit& unit = another ? *another : framework.unit;
        const auto stored = unit.storedVoice(place.bank, place.program);
        sendMine();
        EXPECT_TRUE(sendMine());
        EXPECT_EQ(unit.storedVoice(place.bank, place.program) == stored, hasOther);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), hasOther ? "Voice" : "");
        ++place.program;
    }
}

TEST_F(OtherDevice, GetsFavouritesThatWereMarkedOffline)
{
    fetchEachEvening();
    clickStart();
    leave();
    memory.setVoiceFavorite(0, 5, true, false);
    edit(memory, {"kMultiPartParam8/kVolume"}, 44, 5);
    EXPECT_FALSE(sendMine());
    EXPECT_TRUE(sendMine());
    EXPECT_NE(framework.unit.memory().read({0x71, 0, 5}, 0, 1)[0], 0);
}

// Otherwise, the device would count as reset each evening.
TEST_F(OtherDevice, HasAVoiceThatPeopleHaveNotNamed)
{
    fetchEachEvening();
    clickStart();
    store(mine, 44, CMA::initialVoiceName);
    ASSERT_EQ(memory.storeMixing(), S_OK);
    leave();
    ASSERT_FALSE(memory.isUnused(mine));
    edit(memory, {"kMultiPartParam8/kVolume"}, 44, 5);
    EXPECT_TRUE(sendMine());
}

// The friend has stored voices only there, so the device looks as if it had been reset.
TEST_F(OtherDevice, KeepsAFriendsVoicesInMixing)
{
    fetchEachEvening();
    clickStart();
    leave();
    reset();
    storeThere(0x3C, inMixing.program);
    const auto stored = another->storedVoice(0x3C, inMixing.program);
    EXPECT_FALSE(click());
    EXPECT_TRUE(sendMine());
    EXPECT_EQ(another->storedVoice(0x3C, inMixing.program), stored);
    EXPECT_EQ(another->storedVoice(mine.bank, mine.program), framework.unit.storedVoice(mine.bank, mine.program));
}

TEST_F(OtherDevice, KeepsAVoiceThatIsStoredWhileItGetsThoseOfTheEditor)
{
    constexpr VoiceSlot last{10, 7};
    name(last, "Last");
    fetchEachEvening();
    reset();
    EXPECT_FALSE(click());
    std::vector<MessageBytes> stored;
    framework.toUnit = [&](auto message) {
        another->receive(message);
        const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
        if (isDump && stored.empty()
            && another->storedVoice(mine.bank, mine.program) == framework.unit.storedVoice(mine.bank, mine.program)) {
            storeThere(last.bank, last.program);
            stored = another->storedVoice(last.bank, last.program);
        }
    };
    EXPECT_FALSE(sendMine());
    ASSERT_FALSE(stored.empty());
    EXPECT_EQ(another->storedVoice(last.bank, last.program), stored);
}

// The device plays the edited mix and has the edited settings, but loses both when it is switched off.
TEST_F(OtherDevice, HasNotStoredAnEditThatComesBackFromIt)
{
    fetchEachEvening();
    clickStart();
    edit(memory, {"kMultiPartParam8/kVolume"}, 44, 5);
    edit(memory, {"kSystemMicroTuningParam8/kKeyD"}, 44, 0);
    leave();
    const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
    framework.storeAtUnit(3, {ownProgram[1], ownProgram[2]}); // while no editor is there
    framework.toEditor = toEditor;
    EXPECT_FALSE(click());
    clickStart();
    memory.setValue("kEditorState/kOnline", Offline);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Global), "Global");
}

// It plays that, and sends it back unchanged. The program ends in between, so there is no mark of the edit any more.
TEST_F(OtherDevice, HasNotStoredWhatPeopleHaveSentIt)
{
    fetchEachEvening();
    clickStart();
    KnownDevice& device = memory.core().device;
    const StartRule& rule = memory.autoSyncManager()->rule;
    for (const bool wasReset : {false, true}) {
        leave();
        ASSERT_EQ(memory.changePartProgram(5, ownProgram[0], ownProgram[1], ownProgram[2], true, false), S_OK);
        edit(memory, {"kMultiPartParam8/kVolume"}, 44 + wasReset, 5);
        edit(memory, {"kSystemMicroTuningParam8/kKeyD"}, 44 + wasReset, 0);
        if (wasReset) {
            reset();
            EXPECT_FALSE(sendMine());
        }
        for (const bool isStored : {false, true}) {
            SCOPED_TRACE(testing::Message() << "reset: " << wasReset << ", stored: " << isStored);
            EXPECT_TRUE(sendMine());
            if (isStored) {
                ASSERT_EQ(memory.storeMixing(), S_OK);
                ASSERT_EQ(memory.storeGlobal(), S_OK);
            }
            leave();
            memory.setValue("kEditFlag/kMulti", 0);
            memory.setValue("kEditFlag/kGlobal", 0);
            device.readText(device.toText(device.stored()));
            clickStart();
            memory.setValue("kEditorState/kOnline", Offline);
            EXPECT_EQ(rule.ownReplaced(SyncRows::ofPreferences(memory)),
                      isStored ? QStringList() : QStringList({"Global", "Current Mix"}));
        }
    }
}

// The file of a copy is deleted some day, so its voices count as being only in the editor.
TEST_F(OtherDevice, ReplacesNoVoicesOfACopyUnasked)
{
    ZebQObject& document = *memory.applicationObject();
    synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
    clickStart();
    leave();
    reset();
    EXPECT_FALSE(click());
    leave();
    QByteArray copy;
    ASSERT_EQ(memory.renameVoice(mine.bank, mine.program, "Older"), S_OK);
    ASSERT_TRUE(memory.saveDocumentData(&copy));
    ASSERT_EQ(memory.renameVoice(mine.bank, mine.program, "Mine"), S_OK);
    QDataStream stream(copy);
    ASSERT_EQ(document.DSL_loadViaStream(stream, 0), S_OK);
    document.DSL_takeCopy();
    another->setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{3, ownProgram[1], ownProgram[2]});
    memory.flushReceiveQueue();
    EXPECT_FALSE(click());
    EXPECT_EQ(memory.autoSyncManager()->rule.ownReplaced(SyncRows::ofPreferences(memory)), QStringList("Voice"));
}

// The song's file has its voices.
TEST_F(OtherDevice, GivesADocumentItsOwnVoicesWhereItHasOneLeft)
{
    constexpr VoiceSlot deleted{8, 1};
    framework.repeatMessages(); // A line may do so.
    store(deleted, 44, "Deleted");
    QByteArray song;
    ASSERT_TRUE(memory.saveDocumentData(&song));
    const struct {
        const char* what;
        std::function<void()> meanwhile;
    } rows[] = {
        {"the first one was deleted at the panel", [&] { storeUnheard(deleted, blank); }},
        {"another one was stored after a reset",
         [&] {
             reset();
             another->setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{3, ownProgram[1], ownProgram[2]});
         }},
    };
    for (const auto& [what, meanwhile] : rows) {
        SCOPED_TRACE(what);
        store(deleted, 44, "Deleted");
        store(mine, 55, "Mine"); // a newer version
        synchronise(Preference::syncVoices, ZebEditorMidi::PcToDevice);
        clickStart();
        leave();
        synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
        meanwhile();
        QDataStream stream(song);
        ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
        Witness witness(memory);
        clickStart();
        leave();
        EXPECT_EQ(witness.changesBut({"preferences", "document"}), "user voices/8:1\nuser voices/8:3\n");
    }
}

// The project is kept every two seconds.
TEST_F(OtherDevice, MayStoreVoicesWhileTheProjectIsKept)
{
    KnownDevice& device = memory.core().device;
    std::jthread receiving([&](const std::stop_token& end) {
        while (!end.stop_requested()) {
            device.noteOtherDevice(DeviceBlocks().set());
            device.noteBankHasVoice(mine);
            device.readText({});
        }
    });
    for (int time = 0; time < 5000; ++time)
        EXPECT_FALSE(device.toText(SoundHashes()).isEmpty());
}

TEST_F(OtherDevice, WasNotResetWhereAFriendHasMoreVoices)
{
    synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
    reset(); // From now on, the device is the friend's.
    for (const unsigned char number : {3, 7})
        another->setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{3, 0x08, number});
    EXPECT_FALSE(click());
    clickStart();
    leave();
    framework.toUnit = [this](auto message) { framework.unit.receive(message); };
    EXPECT_FALSE(click());
    EXPECT_EQ(memory.core().device.voices.state(), VoicesInDevice::OnlyInEditor);
    clickStart();
}

TEST_F(OtherDevice, WasNotResetWhereItHasAVoiceOfPeople)
{
    using enum VoicesInDevice::State;
    for (const int each : {Preference::syncSound, Preference::syncVoices})
        synchronise(each, ZebEditorMidi::DeviceToPc);
    storeUnheard(inMixing, blank); // by another multi
    EXPECT_FALSE(click());
    EXPECT_EQ(memory.core().device.voices.state(), OnlyInEditor);
    clickStart();
    leave();
    reset();
    EXPECT_FALSE(click());
    EXPECT_EQ(memory.core().device.voices.state(), GoneFromDevice);
}

// Saved unasked, the document would lose its own in its file, too.
TEST_F(OtherDevice, MayBringOtherVoicesThanTheDocumentHas)
{
    using ZebEditorMidi::DeviceToPc;
    const auto transferBank = [&](int bank, ZebEditorMidi::SyncDirection direction) {
        EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank + bank}, direction), 100);
    };
    const auto fetchAll = [&] {
        synchronise(Preference::syncVoices, DeviceToPc);
        clickStart();
    };
    const struct {
        const char* what;
        bool isOther;
        bool isNoted;
        std::function<void()> transfer;
    } rows[] = {
        {"the same device", false, false, fetchAll},
        {"another one with the same voices", true, false, fetchAll},
        {"it gets the editor's", true, false, [&] { transferBank(0, ZebEditorMidi::PcToDevice); }},
        {"where the editor has none", true, false, [&] { transferBank(1, DeviceToPc); }},
        {"a single bank", true, true, [&] { transferBank(0, DeviceToPc); }},
        {"all voices", true, true, fetchAll},
        {"all voices in voice mode", true, true,
         [&] {
             framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
             setEditorMode(memory.core(), VoiceMode);
             fetchAll();
             EXPECT_TRUE(memory.isVoiceMode());
         }},
    };
    for (const auto& [what, isOther, isNoted, transfer] : rows) {
        leave();
        if (isOther)
            chooseNewPorts();
        if (isNoted) {
            ASSERT_EQ(memory.renameVoice(8, 3, "Better"), S_OK);
        }
        memory.applicationObject()->DSL_setFileHash("hash");
        transfer();
        EXPECT_EQ(memory.applicationObject()->DSL_hasOtherMulti(), isNoted) << what;
    }
}

TEST_F(OtherDevice, MayHaveAllNamesThatPeopleGive)
{
    const char* const names[] = {"Pad:", "", " ", "12:Bells", "  Wide", "Größe"};
    const auto place = [](int number) { return VoiceSlot{9, number}; };
    synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(startUnasked());
    for (int number = 0; number < int(std::size(names)); ++number)
        name(place(number), names[number]);
    leave();
    for (unsigned char number = 0; number < std::size(names); ++number)
        storeUnheard(place(number), {0x3F, 0x09, number}, 44);
    Witness witness(memory);
    EXPECT_TRUE(startUnasked()) << "newer versions";
    leave();
    EXPECT_EQ(witness.changesBut({"user voices/9:*", "document"}), "");

    for (const int number : {0, 1}) {
        storeUnheard(place(number), preset);
        EXPECT_FALSE(startUnasked()) << names[number];
        clickStart();
        leave();
    }
}

// The device gets the multi, and of its bank only what it lacks.
TEST_F(OtherDevice, KeepsItsMixingVoicesUntilPeopleClick)
{
    constexpr VoiceSlot other{int(CMA::mixingVoiceBank), 7};
    const struct {
        const char* what;
        std::function<void()> meanwhile;
        const char* sent;
    } rows[] = {
        {"nothing", [] {}, ""},
        {"one stored there", [&] { storeUnheard(inMixing, preset); }, ""},
        {"one stored here", [&] { store(other, 35, "Late"); }, "unit/user voices/15:7\n"},
        {"one stored here, another one there",
         [&] {
             storeUnheard(inMixing, preset, 55);
             store(other, 36, "Later");
         },
         "unit/user voices/15:7\n"},
        {"both in one place",
         [&] {
             storeUnheard(other, preset, 56);
             store(other, 37, "Latest");
         },
         ""},
    };
    framework.toEditor = [deliver = framework.toEditor](auto message) {
        deliver(message);
        if (ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data()))
            deliver(message); // a line may repeat it
    };
    synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice);
    for (const auto& [what, meanwhile, sent] : rows) {
        meanwhile();
        Witness witness(memory, &framework.unit);
        ASSERT_TRUE(startUnasked()) << what;
        leave();
        EXPECT_EQ(witness.changesBut({"unit/multi/*", "unit/voices/*"}), sent) << what;
    }
    Witness witness(memory, &framework.unit);
    clickStart();
    EXPECT_EQ(witness.changesBut({"unit/multi/*", "unit/voices/*"}), "unit/user voices/15:2\nunit/user voices/15:7\n");
}

// Under its old name, it comes unasked only from the device that had the editor's one.
TEST_F(OtherDevice, MayHaveAnotherVersionOfASong)
{
    synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
    storeUnheard(inMixing, {0x3F, 0x3C, 0x02}, 33);
    ASSERT_EQ(onlyInEditor(memory, SyncRows::Sound), "") << "so people have read nothing";
    const SyncAgreement agreement = memory.autoSyncManager()->rule.agreement();
    chooseNewPorts(); // after the user has agreed
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
    Witness witness(memory);
    EXPECT_FALSE(click(agreement));
    EXPECT_EQ(witness.changesBut({"preferences"}), "");
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
    EXPECT_TRUE(click());
    EXPECT_EQ(witness.changesBut({"document", "voices/3", "multi/*"}), "user voices/15:2\n");
}

// Its parts play them without the computer, too.
TEST_F(OtherDevice, GetsTheMixingVoicesOfEachSongThatPeopleOpen)
{
    QByteArray song;
    const auto play = [&] {
        QDataStream stream(song);
        ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
        EXPECT_TRUE(startUnasked());
        leave();
    };
    const auto startNewSong = [&] {
        ASSERT_EQ(memory.initializeNewSession(), S_OK);
        clickStart();
        leave();
    };
    const auto startNewSongWithNewPorts = [&] {
        chooseNewPorts();
        startNewSong();
        KnownDevice& device = memory.core().device;
        device.readText(device.toText(device.stored())); // the next start
    };
    const auto startNewSongAfterQuestion = [&] {
        synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
        clickStart();
        leave();
        storeUnheard(mine, preset);
        EXPECT_FALSE(startUnasked());
        EXPECT_TRUE(hasBegun) << "a voice has brought the question";
        startNewSong();
        framework.preferences.setValue(Preference::syncVoices, 0);
    };
    const auto startNewSongWithNewDevice = [&] {
        play(); // so both have had its voices
        reset();
        startNewSongWithNewPorts();
    };
    const auto takeSoundOfNewDevice = [&] {
        play();
        ASSERT_EQ(memory.initializeNewSession(), S_OK); // what is blank in both comes from the device, too
        reset();
        ASSERT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
    };
    const struct {
        const char* what;
        std::function<void()> meanwhile;
        bool isSent;
    } rows[] = {
        {"nothing", [] {}, true},
        {"a new song without voices of its own", startNewSong, true},
        {"the same with ports that are chosen anew", startNewSongWithNewPorts, true},
        {"the same after a question about voices", startNewSongAfterQuestion, true},
        {"a voice that somebody stored there", [&] { storeUnheard(inMixing, preset); }, false},
        {"a reset", takeSoundOfNewDevice, true},
        {"a reset and ports that are chosen anew", startNewSongWithNewDevice, true},
    };
    const auto stored = [&] { return (another ? *another : framework.unit).storedVoice(0x3C, inMixing.program); };
    synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice);
    framework.toEditor = [this, deliver = framework.toEditor](auto message) {
        deliver(message);
        memory.core().device.countPanelAction(); // somebody turns knobs during all transfers
    };
    ASSERT_TRUE(memory.saveDocumentData(&song));
    const std::vector<MessageBytes> ofSong = stored();
    for (int cutoffThere = 44; const auto& [what, meanwhile, isSent] : rows) {
        store(inMixing, cutoffThere++, "Of another song");
        ASSERT_TRUE(startUnasked()) << what;
        leave();
        ASSERT_FALSE(stored() == ofSong) << what;
        meanwhile();
        play();
        EXPECT_EQ(stored() == ofSong, isSent) << what;
        clickStart();
        leave();
        EXPECT_TRUE(stored() == ofSong) << what;
    }
}

// A host's recall asks nobody, and the device has older versions.
TEST_F(OtherDevice, ReplacesNoNewerVoiceByARecall)
{
    for (const VoiceSlot& place : {mine, inMixing}) {
        synchronise(place == mine ? Preference::syncVoices : Preference::syncSound, ZebEditorMidi::DeviceToPc);
        store(place, 44, place == mine ? "Mine" : "Mixed");
        Witness witness(memory);
        memory.MAPI_totalRecall(nullptr, false, 0, nullptr, nullptr);
        EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        EXPECT_FALSE(memory.isOnline());
        EXPECT_EQ(witness.changes(), "");
        framework.preferences.setValues({});
    }
}

TEST_F(OtherDevice, KeepsAMixingVoiceThatIsStoredDuringTheTransfer)
{
    constexpr std::array<unsigned char, 2> place{0x3C, 7};
    store({int(CMA::mixingVoiceBank), place[1]}, 35, "Late");
    synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice);
    std::vector<MessageBytes> storedThere;
    framework.toUnit = [&](auto message) {
        if (ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data())
            && ZebEditorMidi::addressOfDump(message.data()) == DeviceAddress::kEditedMultiHeader) {
            framework.unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{3, place[0], place[1]});
            storedThere = framework.unit.storedVoice(place[0], place[1]);
        }
        framework.unit.receive(message);
    };
    ASSERT_TRUE(startUnasked());
    leave();
    ASSERT_FALSE(storedThere.empty());
    EXPECT_EQ(framework.unit.storedVoice(place[0], place[1]), storedThere);
}

// The editor fetches the multi with all voices of its mixing when somebody chooses another one at the panel.
TEST_F(OtherDevice, ReplacesTheMixingOfTheEditorOnlineOnlyWhereBothHadTheSame)
{
    const struct {
        const char* what;
        std::function<void()> begin;
        const char* taken;
    } rows[] = {
        {"nothing is brought into step", [] {}, ""},
        {"the editor's one was changed under its first name",
         [&] {
             EXPECT_TRUE(framework.goOnline());
             ConfirmedMessages people; // the device has another one there
             people.answer = QMessageBox::Yes;
             name(inMixing, CMA::initialVoiceName);
             leave();
             storeUnheard(inMixing, preset);
         },
         ""},
        {"the device gets the sound", [&] { synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice); }, ""},
        {"the editor gets it",
         [&] {
             synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
             EXPECT_FALSE(startUnasked());
             clickStart();
         },
         "user voices/15:2\n"},
    };
    for (unsigned char program = 20; const auto& [what, begin, taken] : rows) {
        storeUnheard(inMixing, {0x3F, 0x02, program++});
        begin();
        ASSERT_TRUE(memory.isOnline() || framework.goOnline()) << what;
        if (*taken != '\0')
            storeUnheard(inMixing, {0x3F, 0x02, program++});
        Witness witness(memory);
        for (int multi = 0; multi < 2; ++multi)
            chooseMulti();
        EXPECT_EQ(witness.changesBut({"document", "voices/3", "multi/*", "edited/*", "undo"}), taken) << what;
        leave();
    }
}

// No device sends that, but a line may.
TEST_F(OtherDevice, MaySendAVoiceForNoPlaceOfTheMixing)
{
    ASSERT_TRUE(framework.goOnline());
    framework.toEditor = [deliver = framework.toEditor](auto message) {
        const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
        MessageBytes changed(message.begin(), message.end());
        if (isDump && ZebEditorMidi::addressOfDump(message.data()) == DeviceAddress::kMixingVoiceFile) {
            changed[9] += 96;
            changed.end()[-2] = (changed.end()[-2] - 96) & 0x7F;
            deliver(changed);
        }
        deliver(message);
    };
    Witness witness(memory);
    chooseMulti();
    EXPECT_EQ(witness.changesBut({"document", "multi/*", "edited/*", "undo"}), "");
}

// After a reset, the editor's sound may be the last copy.
TEST_F(OtherDevice, SendsItsMultisUnaskedAfterAQuestionAboutVoicesUnlessItWasReset)
{
    synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
    for (const bool wasReset : {false, true}) {
        wasReset ? reset() : storeUnheard(mine, preset);
        EXPECT_FALSE(startUnasked());
        clickStart();
        chooseMulti();
        EXPECT_EQ(memory.isOnline(), !wasReset);
        leave();
    }
}

TEST_F(OtherDevice, LeavesTheEditorTheMixingVoicesThatItLacks)
{
    synchronise(Preference::syncVoices, ZebEditorMidi::DeviceToPc);
    store(inMixing, 44, "Newer");
    EXPECT_TRUE(startUnasked()) << "no voice of the user's banks is at risk";
    ASSERT_EQ(memory.changePartProgram(3, preset[0], preset[1], preset[2], true, false), S_OK);
    Witness witness(memory);
    for (const unsigned char program : {2, 5})
        framework.storeAtUnit(3, {0x3C, program});
    EXPECT_EQ(witness.changesBut({"multi/*", "document"}), "user voices/15:5\n");
}

// The device takes such a voice only while it plays a multi.
TEST_F(OtherDevice, LacksWhatWasCopiedIntoTheMixingInVoiceMode)
{
    synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    setEditorMode(memory.core(), VoiceMode);
    ASSERT_TRUE(framework.goOnline());
    QByteArray voice;
    ASSERT_EQ(memory.readContentData(&voice, mine.bank, mine.program), S_OK);
    ASSERT_EQ(memory.writeContentData("Copy", voice, CMA::mixingVoiceBank, 4), S_OK);
    memory.sendQueuedContent();
    leave();
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::MultiMode); });
    setEditorMode(memory.core(), MultiMode);
    memory.flushReceiveQueue();
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
}

// The user has only looked at the editor on another day, and now chooses the device in Setup.
TEST(ChosenDevice, AsksNothingOfPeopleWhoHaveMadeNothing)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    QByteArray project;
    QDataStream output(&project, QIODevice::WriteOnly);
    QDataStream input(&project, QIODevice::ReadOnly);
    ASSERT_EQ(memory.MAPI_saveViaStream(output), S_OK);
    ASSERT_EQ(memory.MAPI_loadViaStream(input), S_OK);
    framework.preferences.setValue(Preference::hasStandInDevice, 1);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "");
    memory.setValue("kMultiPartParam8/kVolume", 44, 5);
    memory.applicationObject()->updateEditFlags();
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
}
