#include <gtest/gtest.h>

#include <QDataStream>
#include <QSignalSpy>
#include <QTimer>

#include "cma/models/voice_banks.h"
#include "console/device/synchronous_bulk_sender.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/voice_change.h"
#include "console/sync/sync_steps.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/confirmed_messages.h"
#include "support/witness.h"

// The device keeps voices that exist nowhere else.

namespace {

constexpr int part = 2;
constexpr int userBank = 8;
constexpr VoiceSlot taken{userBank, 3};
constexpr VoiceSlot blank{userBank, 4};
constexpr VoiceSlot mixing{int(CMA::mixingVoiceBank), 2};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ValueAddress bendRange{"kVoiceCommonParam8/kPitchBendRangeUpper"};
constexpr ValueAddress playedProgram{"kMultiPartVoice/kProgramNumber"};

// Does something as soon as the first question is shown.
class DuringQuestion : public QObject {
public:
    explicit DuringQuestion(std::function<void()> action) : m_action(std::move(action))
    {
        qApp->installEventFilter(this);
    }

    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (event->type() == QEvent::Show && qobject_cast<QMessageBox*>(watched) && m_action)
            std::exchange(m_action, {})();
        return false;
    }

private:
    std::function<void()> m_action;
};

// The unit has a voice where the editor has none.
struct DeviceVoices : testing::Test {
    DeviceVoices()
    {
        memory.initializeNewSession();
        memory.applicationObject()->endNewSession();
        QObject::connect(memory.applicationObject(), &ZebQObject::syncDialogStart, [this] {
            memory.autoSyncManager()->takeSettings(true);
            hasBegun = memory.autoSyncManager()->start();
        });
        storeAtUnit(taken);
        memory.setValue("kPartSoloParam8/kCurrentSelectPart", part);
    }

    void storeAtUnit(const VoiceSlot& place)
    {
        framework.storeAtUnit(0, {static_cast<unsigned char>(CMA::voiceBankSelTable[place.bank].lsb),
                                  static_cast<unsigned char>(place.program)});
    }
    // Somebody turns the first part's volume there, which the editor does not hear.
    void editAtUnit(unsigned char volume)
    {
        framework.atUnit([volume](SimulatedUnit& unit) {
            unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0D, 0x00, 0x00, 0x00, 0xF7});
            unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x40, 0x00, 0x40, volume, 0xF7});
        });
    }
    // In voice mode or for the first part, as the address says.
    static void chooseTaken(SimulatedUnit& unit, const ZebEditorMidi::Address& bankSelect)
    {
        for (const auto& [low, value] : {std::pair(0, 0x3F), {1, userBank}, {2, taken.program}})
            unit.setValue(bankSelect.plusLow(low), 0, MessageBytes{static_cast<unsigned char>(value)});
    }
    static void choosePreset(SimulatedUnit& unit) // for another part
    {
        unit.setValue(DeviceAddress::kPartProgramNumber.plusMid(part), 0, MessageBytes{7});
    }
    // Somebody does it once, after the sound and the first user bank have arrived, or after another dump.
    void
    duringTransfer(std::function<void(SimulatedUnit&)> action,
                   const ZebEditorMidi::Address& dump = DeviceAddress::footerOf(DeviceAddress::kUserVoiceHeaders[1]))
    {
        framework.toEditor = [this, action, dump, deliver = framework.toEditor](auto message) {
            deliver(message);
            const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
            if (isDump && ZebEditorMidi::addressOfDump(message.data()) == dump && !std::exchange(hasHappened, true))
                action(framework.unit);
        };
    }
    void chooseMultiAtUnit(std::function<void(SimulatedUnit&)> thenReport = [](SimulatedUnit&) {})
    {
        QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.storeMulti();
            thenReport(unit);
        });
        EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree() && !fetches.isEmpty(); }));
        memory.flushReceiveQueue();
    }
    void goOffline() { memory.setValue("kEditorState/kOnline", DeviceAnswers); }
    // Asks as an import does that brings the editor's own voices for `places`, and other ones for `lost`.
    HRESULT mayReplace(const QList<VoiceSlot>& places, const QList<VoiceSlot>& lost = {})
    {
        QList<VoiceChange> changes;
        for (const VoiceSlot& place : places)
            memory.readContentData(&changes.emplace_back(place).content.data, place.bank, place.program);
        for (const VoiceSlot& place : lost)
            changes.append({place, {"Another", "another"}});
        return memory.mayReplaceVoices(changes);
    }
    void preferSound(ZebEditorMidi::SyncDirection direction)
    {
        framework.preferences.setValue(Preference::syncSound, 1);
        framework.preferences.setValue(Preference::syncSound + 1, direction);
    }
    // As the device would send it.
    std::vector<MessageBytes> storedAtUnit(const VoiceSlot& place)
    {
        std::vector<MessageBytes> voice;
        framework.atUnit([&](SimulatedUnit& unit) {
            voice = unit.storedVoice(static_cast<unsigned char>(CMA::voiceBankSelTable[place.bank].lsb),
                                     static_cast<unsigned char>(place.program));
        });
        return voice;
    }
    void preferVoices(ZebEditorMidi::SyncDirection direction)
    {
        framework.preferences.setValue(Preference::syncVoices, 1);
        framework.preferences.setValue(Preference::syncVoices + 1, direction);
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ConfirmedMessages messages;
    bool hasHappened = false; // what duringTransfer() was told
    bool hasBegun = false;    // a transfer that nobody has clicked
};

} // namespace

TEST_F(DeviceVoices, AreReplacedOnlyByPeopleWhoWantThat)
{
    memory.renameVoice(blank.bank, blank.program, "Mine");
    ASSERT_TRUE(framework.goOnline());
    Witness witness(memory, &framework.unit);
    const auto deliver = framework.toEditor;
    framework.toEditor = [&](auto message) {
        deliver(message);
        if (ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data()))
            deliver(message); // a bad line repeats it
    };
    for (const auto& [answer, result] : {std::pair(QMessageBox::No, S_FALSE), {QMessageBox::Yes, S_OK}}) {
        messages.answer = answer;
        EXPECT_EQ(mayReplace({blank, taken}), result);
        EXPECT_EQ(messages.next(), "The device has its own voices. There, this replaces: Full Concert Grand. Do you "
                                   "want that?");
    }
    EXPECT_EQ(witness.changes(), "") << "it was only looked at";
    framework.toEditor = deliver;

    messages.answer = QMessageBox::No;
    const struct {
        const char* what;
        std::function<void()> prepare;
        HRESULT result;
    } rows[] = {
        {"the same voice on both sides",
         [&] { EXPECT_EQ(synchronise(memory, {CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100); }, S_OK},
        {"one that was renamed here while the device did not listen",
         [&] {
             goOffline();
             memory.renameVoice(taken.bank, taken.program, "Mine");
             ASSERT_TRUE(framework.goOnline());
         },
         S_FALSE},
        {"all transferred",
         [&] {
             goOffline();
             ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
             memory.renameVoice(taken.bank, taken.program, "Mine");
         },
         S_OK},
        {"offline",
         [&] {
             goOffline();
             memory.renameVoice(taken.bank, taken.program, "Another");
         },
         S_OK},
        {"online again without the voices",
         [&] {
             framework.preferences.setValue(Preference::syncVoices, 0);
             ASSERT_TRUE(framework.goOnline());
         },
         S_FALSE},
    };
    for (const auto& [what, prepare, result] : rows) {
        prepare();
        EXPECT_EQ(mayReplace({taken}), result) << what;
        EXPECT_EQ(messages.next().isEmpty(), result == S_OK) << what;
    }

    memory.core().transfer.setAnswerTime(50);
    framework.toUnit = [](auto) {}; // it has been switched off
    EXPECT_LT(mayReplace({taken}), S_OK);
    EXPECT_FALSE(memory.isOnline());
}

// Both sides' voices stand in one question, since a double click would answer two.
TEST_F(DeviceVoices, AreNamedBesideTheEditorsOwn)
{
    constexpr VoiceSlot mine{userBank, 5};
    constexpr VoiceSlot nameless{userBank, 6};
    memory.renameVoice(mine.bank, mine.program, "Mine");
    memory.renameVoice(nameless.bank, nameless.program, "");
    const QString grand = "The device has its own voices. There, this replaces: Full Concert Grand.";
    const struct {
        bool isOnline;
        QList<VoiceSlot> own;
        QString replaced; // nobody is asked about nothing
    } rows[] = {
        {false, {}, ""},
        {false, {blank, mixing}, ""},
        {false, {mine, blank, nameless}, "This replaces your own: Mine, ---."},
        {true, {blank}, grand},
        {true, {mine}, "This replaces your own: Mine. " + grand},
    };
    for (const auto& [isOnline, own, replaced] : rows) {
        ASSERT_TRUE(isOnline == memory.isOnline() || framework.goOnline());
        for (const auto answer : {QMessageBox::No, QMessageBox::Yes}) {
            messages.answer = answer;
            const bool isAllowed = replaced.isEmpty() || answer == QMessageBox::Yes;
            EXPECT_EQ(mayReplace({taken}, own), isAllowed ? S_OK : S_FALSE);
            EXPECT_EQ(messages.next(), replaced.isEmpty() ? QString() : replaced + " Do you want that?");
        }
    }
}

// People have agreed to lose others.
TEST_F(DeviceVoices, OfTheEditorStayWhenTheyChangeDuringTheQuestion)
{
    messages.answer = QMessageBox::Yes;
    memory.renameVoice(taken.bank, taken.program, "Mine");
    const auto rename = [&](const VoiceSlot& place) {
        return [=, this] { memory.renameVoice(place.bank, place.program, "Another"); };
    };
    const auto turnAtUnit = [this] {
        framework.atUnit([](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kPartProgramNumber.plusMid(part), 0, MessageBytes{7});
        });
        memory.flushReceiveQueue();
    };
    const struct {
        const char* what;
        std::function<void()> change;
        HRESULT result;
    } rows[] = {
        {"it gets another name", rename(taken), S_FALSE},
        {"one beside it does", rename(blank), S_OK},
        {"the device plays another, which stays as it is offline", turnAtUnit, S_OK},
    };
    for (const auto& [what, change, result] : rows) {
        const DuringQuestion people(change);
        EXPECT_EQ(mayReplace({}, {taken}), result) << what;
    }
}

// A lit mark alone says nothing: a paste lights it, too. But what is played alone has its effects.
TEST_F(DeviceVoices, ThatAPartPlaysAreEditedUntilTheyAreStored)
{
    constexpr ValueAddress reverb{"kMultiReverbParam8/kReturn"};
    const auto edit = [&] { memory.setValue(cutoff, 44, part); };
    const struct {
        const char* what;
        std::function<void()> change;
        bool isEdited;
    } rows[] = {
        {"chosen", [] {}, false},
        {"edited", edit, true},
        {"as it was again", [&, before = memory.value(cutoff, part)] { memory.setValue(cutoff, before, part); }, false},
        {"pasted",
         [&] {
             QByteArray other;
             memory.getPartVoiceData(&other, 0);
             memory.setPartVoiceData(other, part);
             memory.resetPartCompareData(part);
         },
         false},
        {"edited after that", edit, true},
        {"stored", [&] { memory.storePartVoice(part, blank.bank, blank.program); }, false},
    };
    for (const auto& [what, change, isEdited] : rows) {
        change();
        EXPECT_EQ(memory.isVoiceEdited(part), isEdited) << what;
    }
    memory.setValue(reverb, memory.value(reverb) + 1);
    EXPECT_FALSE(memory.isVoiceEdited(0)) << "they belong to the multi";
    setEditorMode(memory.core(), VoiceMode);
    memory.setValue(reverb, memory.value(reverb) + 1);
    EXPECT_TRUE(memory.isVoiceEdited(0));
}

TEST_F(DeviceVoices, ThatAPartPlaysAreReplacedOnlyByPeopleWhoWantThat)
{
    EXPECT_EQ(memory.mayReplacePartVoice(part), S_OK);
    EXPECT_EQ(messages.next(), "");
    memory.setValue(cutoff, 44, part);
    for (const auto& [answer, result] : {std::pair(QMessageBox::No, S_FALSE), {QMessageBox::Yes, S_OK}}) {
        messages.answer = answer;
        EXPECT_EQ(memory.mayReplacePartVoice(part), result);
        EXPECT_EQ(messages.next(),
                  "This replaces the voice of part 3, which was edited and not stored. Do you want that?");
    }
    const DuringQuestion somebody([this] { memory.setValue(cutoff, 45, part); });
    EXPECT_EQ(memory.mayReplacePartVoice(part), S_FALSE) << "it is another one now";
}

// The names are the same, but somebody has worked on the device's voice.
TEST_F(DeviceVoices, AreNotReplacedByOlderOnesOfTheSameName)
{
    messages.answer = QMessageBox::No;
    preferVoices(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    framework.preferences.setValue(Preference::syncVoices, 0);
    for (const bool isEdited : {false, true}) {
        goOffline();
        if (isEdited)
            editAtUnit(33);
        storeAtUnit(taken);
        ASSERT_TRUE(framework.goOnline());
        EXPECT_EQ(mayReplace({taken}), isEdited ? S_FALSE : S_OK);
    }
}

// Somebody turns to a preset at the panel, an answer to an earlier request is still on its way, and the last voice
// needs its time.
TEST_F(DeviceVoices, AreAwaitedWhateverElseTheDeviceSends)
{
    ASSERT_TRUE(framework.goOnline());
    messages.answer = QMessageBox::Yes;
    const ZebEditorMidi::Address header = DeviceAddress::kUserVoiceHeaders[0].plusLow(taken.program);
    std::vector<MessageBytes> voice;
    framework.toEditor = [&, dumps = DumpsOfVoice(header), deliver = framework.toEditor](auto message) mutable {
        if (!dumps.include(message))
            return deliver(message);
        voice.emplace_back(message.begin(), message.end());
        if (ZebEditorMidi::addressOfDump(message.data()) != DeviceAddress::footerOf(header))
            return;
        QTimer::singleShot(800, memory.applicationObject(),
                           [&voice, deliver] { std::ranges::for_each(voice, deliver); });
        framework.unit.setValue(DeviceAddress::kPartProgramNumber.plusMid(5), 0, MessageBytes{7});
        framework.unit.receive(MessageBytes{0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x0A, 9, 0xF7});
    };
    EXPECT_EQ(mayReplace({blank, taken}), S_OK);
    EXPECT_NE(messages.next(), "");
}

TEST_F(DeviceVoices, AreNotReplacedAfterADamagedAnswer)
{
    ASSERT_TRUE(framework.goOnline());
    framework.toEditor = [deliver = framework.toEditor](auto message) {
        MessageBytes damaged(message.begin(), message.end());
        if (ZebEditorMidi::isBulkDump(static_cast<int>(damaged.size()), damaged.data()))
            damaged.end()[-2] ^= 1;
        deliver(damaged);
    };
    EXPECT_LT(mayReplace({taken}), S_OK);
}

// It was busy for longer than anybody waits.
TEST_F(DeviceVoices, LeaveTheEditorItsOwnWhenTheyComeTooLate)
{
    ASSERT_TRUE(framework.goOnline());
    memory.core().transfer.setAnswerTime(50);
    std::vector<MessageBytes> late;
    const auto deliver =
        std::exchange(framework.toEditor, [&](auto message) { late.emplace_back(message.begin(), message.end()); });
    Witness witness(memory);
    EXPECT_LT(mayReplace({taken}), S_OK);
    deliver(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x06, 0x05, 0xF7}); // it has not gone
    ASSERT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") != Offline; }));
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = deliver;
        std::ranges::for_each(late, deliver);
    });
    memory.flushReceiveQueue();
    EXPECT_EQ(witness.changes(), "");
}

// Whoever wanted to look has given up, since another transfer went on for too long.
TEST_F(DeviceVoices, ThatNobodyWantsToSeeAnyMoreAreNoFailure)
{
    ASSERT_TRUE(framework.goOnline());
    memory.core().sender.readVoices({});
    EXPECT_FALSE(waitUntil([&] { return !memory.isOnline(); }, 500));
    EXPECT_TRUE(memory.isTransferFree());
}

// It has not named that one.
TEST_F(DeviceVoices, StayWhenOneWasStoredDuringTheQuestion)
{
    ASSERT_TRUE(framework.goOnline());
    messages.answer = QMessageBox::Yes;
    const DuringQuestion people([this] { storeAtUnit(blank); });
    EXPECT_EQ(mayReplace({blank, taken}), S_FALSE);
    EXPECT_EQ(mayReplace({blank, taken}), S_OK);
}

// The editor listens only while it is online and nothing is transferred.
TEST_F(DeviceVoices, AreUnknownWhenTheyWereStoredUnheard)
{
    messages.answer = QMessageBox::No;
    preferVoices(ZebEditorMidi::DeviceToPc);
    const auto deliver = framework.toEditor;
    duringTransfer([](SimulatedUnit& unit) {
        unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{0, userBank, blank.program});
    });
    ASSERT_TRUE(framework.goOnline());
    ASSERT_TRUE(hasHappened);
    EXPECT_EQ(mayReplace({blank}), S_FALSE) << "during the transfer";

    goOffline();
    ASSERT_EQ(synchronise(memory, {3, 4, 5, 6, 7}, ZebEditorMidi::DeviceToPc), 100);
    constexpr VoiceSlot next{userBank, 5};
    storeAtUnit(next);
    framework.preferences.setValue(Preference::syncVoices, 0);
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(mayReplace({next}), S_FALSE) << "after a data synchronisation";

    framework.preferences.setValue(Preference::syncVoices, 1);
    goOffline();
    ASSERT_TRUE(framework.goOnline());
    goOffline();
    constexpr VoiceSlot unheard{userBank, 6};
    framework.toEditor = [](auto) {};
    storeAtUnit(unheard);
    framework.toEditor = deliver;
    framework.preferences.setValue(Preference::syncVoices, 0);
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(mayReplace({unheard}), S_FALSE) << "offline";
}

TEST_F(DeviceVoices, StayWhenTheEditorStoresOneOnItsWayOnline)
{
    Witness witness(memory, &framework.unit);
    memory.startSync(true, true);
    ASSERT_TRUE(waitUntil([&] { return memory.applicationObject()->isBulkTransmitting(); }));
    ASSERT_FALSE(memory.isOnline());
    EXPECT_EQ(memory.storePartVoice(part, blank.bank, blank.program), S_OK);
    ASSERT_TRUE(waitUntil([&] { return memory.isOnline(); }));
    const std::string changes = witness.changes();
    EXPECT_EQ(changes.find("unit/user voices"), std::string::npos) << changes;
}

// They come with the multi, which the editor knows although it did not listen.
TEST_F(DeviceVoices, OfTheMixingAreLookedAtEachTime)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    preferVoices(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    messages.answer = QMessageBox::No;
    EXPECT_EQ(mayReplace({mixing}), S_OK);
    goOffline();
    storeAtUnit(mixing);
    framework.preferences.setValue(Preference::syncSound, 0);
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(mayReplace({mixing}), S_FALSE);
}

TEST_F(DeviceVoices, OfTheMixingOutliveAMultiThatHasNoneThere)
{
    storeAtUnit(mixing);
    const auto before = storedAtUnit(mixing);
    preferSound(ZebEditorMidi::PcToDevice);
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(storedAtUnit(mixing), before);
}

// The device gets what the editor plays, but nobody has stored a voice there.
TEST_F(DeviceVoices, OfTheMixingOutliveAnInitialisation)
{
    storeAtUnit(mixing);
    const auto before = storedAtUnit(mixing);
    ASSERT_EQ(memory.storePartVoice(part, mixing.bank, mixing.program), S_OK);
    ASSERT_TRUE(framework.goOnline());
    QSignalSpy ends(memory.applicationObject(), &ZebQObject::bulkEnd);
    constexpr char noElements[8] = {};
    ASSERT_EQ(memory.initializePartNormalVoice(part, 1, 0, 0, noElements), S_OK);
    ASSERT_TRUE(waitUntil([&] { return !ends.isEmpty(); }));
    EXPECT_EQ(storedAtUnit(mixing), before);
}

// Both sides play their own sounds.
TEST_F(DeviceVoices, AreStoredAsTheEditorShowsThem)
{
    memory.setValue(cutoff, 44, part);
    ASSERT_TRUE(framework.goOnline());
    for (const int cutoffNow : {44, 55}) { // edited since they were in step, too
        memory.setValue(cutoff, cutoffNow, part);
        ASSERT_EQ(memory.storePartVoice(part, blank.bank, blank.program), S_OK);
        const Witness::Known before = Witness(memory).known();
        ASSERT_EQ(synchronise(memory, {CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
        EXPECT_EQ(Witness(memory).known().at("user voices/8:4"), before.at("user voices/8:4")) << cutoffNow;
        EXPECT_EQ(memory.value(cutoff, part), cutoffNow);
    }
}

// In the place of the mixing from which the part plays, the device has a voice of its own.
TEST_F(DeviceVoices, OfTheMixingAreStoredAsTheEditorShowsThem)
{
    memory.setValue(cutoff, 44, part);
    ASSERT_EQ(memory.storePartVoice(part, mixing.bank, mixing.program), S_OK);
    storeAtUnit(mixing);
    ASSERT_TRUE(framework.goOnline());
    const int lsb = CMA::voiceBankSelTable[mixing.bank].lsb;
    ASSERT_EQ(memory.changePartProgram(part, 0x3F, lsb, mixing.program, true, false), S_OK);
    for (const VoiceSlot& place : {blank, VoiceSlot{mixing.bank, 5}}) {
        ASSERT_EQ(memory.storePartVoice(part, place.bank, place.program), S_OK);
        EXPECT_EQ(memory.value(cutoff, part), 44);
        const auto stored = memory.core().sender.readVoices({place});
        QByteArray own;
        ASSERT_EQ(memory.readContentData(&own, place.bank, place.program), S_OK);
        ASSERT_TRUE(stored);
        EXPECT_EQ(stored->front().data, ByteImage(own.begin(), own.end())) << place.bank;
    }
}

TEST_F(DeviceVoices, AreStoredFromVoiceModeToo)
{
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    ASSERT_TRUE(memory.isVoiceMode());
    memory.setValue(cutoff, 44);
    memory.setValue(bendRange, 70); // the first part of the multi has another one
    ASSERT_EQ(memory.storeVoice(blank.bank, blank.program), S_OK);
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber"), blank.program);
    const Witness::Known before = Witness(memory).known();
    ASSERT_EQ(synchronise(memory, {CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(Witness(memory).known().at("user voices/8:4"), before.at("user voices/8:4"));
    EXPECT_EQ(memory.value(cutoff), 44);
    EXPECT_EQ(memory.value(bendRange), 70);
}

// The editor has all voices of the device, but nobody has told it of a knob that was turned there.
TEST_F(DeviceVoices, AreThoseOfTheSideThatStoresThem)
{
    messages.answer = QMessageBox::No;
    preferVoices(ZebEditorMidi::DeviceToPc);
    editAtUnit(33);
    ASSERT_TRUE(framework.goOnline());
    ASSERT_EQ(memory.storePartVoice(0, blank.bank, blank.program), S_OK);
    const Witness::Known before = Witness(memory).known();
    ASSERT_EQ(synchronise(memory, {CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(Witness(memory).known().at("user voices/8:4"), before.at("user voices/8:4"));

    goOffline();
    editAtUnit(44);
    ASSERT_TRUE(framework.goOnline());
    Witness witness(memory, &framework.unit);
    storeAtUnit({userBank, 5});
    EXPECT_EQ(witness.changesBut({"unit/*"}), "");
    EXPECT_EQ(mayReplace({{userBank, 5}}), S_FALSE);
}

// The editor does not hear of it, although it has just got the device's sound.
TEST_F(DeviceVoices, AreThoseOfTheDeviceWhenAKnobWasTurnedDuringATransfer)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    preferVoices(ZebEditorMidi::DeviceToPc);
    duringTransfer([](SimulatedUnit& unit) { unit.setValue({0x40, 0x00, 0x40}, 0, MessageBytes{33}); });
    ASSERT_TRUE(framework.goOnline());
    ASSERT_TRUE(hasHappened);
    Witness witness(memory);
    storeAtUnit(blank);
    EXPECT_EQ(witness.changes(), "");
}

// The device plays its own voice of that place, and the editor still had an older one there or did not listen.
TEST_F(DeviceVoices, AreThoseOfTheDeviceWhenAnotherWasChosenDuringATransfer)
{
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    preferVoices(ZebEditorMidi::DeviceToPc);
    for (const auto direction : {ZebEditorMidi::DeviceToPc, ZebEditorMidi::PcToDevice}) {
        goOffline();
        preferSound(direction);
        hasHappened = false;
        duringTransfer([](SimulatedUnit& unit) { chooseTaken(unit, DeviceAddress::kVoiceBankSelectMsb); });
        ASSERT_TRUE(framework.goOnline());
        ASSERT_TRUE(hasHappened);
        Witness witness(memory);
        storeAtUnit(blank);
        EXPECT_EQ(witness.changes(), "") << direction;
    }
}

// The editor is online and plays its own older voice of that place. It has all voices of the device afterwards.
TEST_F(DeviceVoices, AreThoseOfTheDeviceWhenAPartGotAnotherDuringATransfer)
{
    ASSERT_TRUE(framework.goOnline());
    std::array<unsigned char, 3> chosen;
    QObject::connect(memory.dataSyncManager(), &CSyncManager::syncNext, [&](int feature) {
        if (feature == syncSteps::FirstUserBank)
            framework.chooseAtUnit(0, chosen);
    });
    for (const auto& [direction, bank] :
         {std::pair(ZebEditorMidi::DeviceToPc, userBank), {ZebEditorMidi::PcToDevice, 2}}) {
        chosen = {0x3F, static_cast<unsigned char>(bank), taken.program};
        ASSERT_EQ(synchronise(memory, {CSyncManager::Sound, 3, 4, 5, 6, 7}, direction), 100);
        EXPECT_FALSE(memory.core().device.mayDiffer(taken)) << direction << ", nobody has stored one";
        Witness witness(memory);
        storeAtUnit({userBank, 5});
        EXPECT_EQ(witness.changes(), "") << direction;
    }
}

// The part's voice had arrived before, and the multi that somebody sends by hand comes without voices.
TEST_F(DeviceVoices, AreThoseOfTheDeviceWhenAPartGotAnotherWhileAMultiArrives)
{
    memory.renameVoice(taken.bank, taken.program, "Mine");
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    const auto chooseAndSend = [](SimulatedUnit& unit) {
        chooseTaken(unit, DeviceAddress::kPartBankSelectMsb);
        ZebEditorMidi::CBulkDumpRequest multi;
        multi.setAddress(DeviceAddress::kEditedMultiHeader);
        unit.receive({multi.msg(), static_cast<std::size_t>(multi.size())});
    };
    duringTransfer(chooseAndSend, DeviceAddress::footerOf(DeviceAddress::kPartVoiceHeader.plusLow(1)));
    chooseMultiAtUnit();
    ASSERT_TRUE(hasHappened);
    Witness witness(memory);
    storeAtUnit(blank);
    EXPECT_EQ(witness.changes(), "");
}

// The other parts play the same on both sides, so their edits are no reason to ask.
TEST_F(DeviceVoices, AreFetchedUnaskedWhenAnotherPartGotAPresetWhileAMultiArrived)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([](SimulatedUnit& unit) { chooseTaken(unit, DeviceAddress::kPartBankSelectMsb); });
    duringTransfer(choosePreset, DeviceAddress::kPartVoiceHeader.plusLow(part + 1));
    chooseMultiAtUnit();
    ASSERT_TRUE(hasHappened);
    memory.setValue(cutoff, 44, 0);
    chooseMultiAtUnit();
    EXPECT_TRUE(memory.isOnline());
}

TEST_F(DeviceVoices, AreStoredInTheEditorTooWhenAnotherPartGotAPresetDuringATransfer)
{
    ASSERT_TRUE(framework.goOnline());
    duringTransfer(choosePreset);
    ASSERT_EQ(synchronise(memory, {CSyncManager::Sound, 3, 4, 5, 6, 7}, ZebEditorMidi::DeviceToPc), 100);
    ASSERT_TRUE(hasHappened);
    storeAtUnit(blank);
    EXPECT_EQ(memory.value(playedProgram), blank.program);
    EXPECT_FALSE(memory.core().device.mayDiffer(blank));
}

// They come with the multi.
TEST_F(DeviceVoices, AreStoredInTheEditorTooWhenTheyWereReportedBeforeAMultiArrived)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    chooseMultiAtUnit([](SimulatedUnit& unit) { chooseTaken(unit, DeviceAddress::kPartBankSelectMsb); });
    storeAtUnit(blank);
    EXPECT_EQ(memory.value(playedProgram), blank.program);
}

// Nobody has asked the device for its version of the preset.
TEST_F(DeviceVoices, AreThoseOfTheDeviceWhenAPresetWasChosenDuringALook)
{
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    framework.toEditor = [this, deliver = framework.toEditor](auto message) {
        if (ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data())
            && !std::exchange(hasHappened, true))
            framework.unit.setValue(DeviceAddress::kVoiceProgramNumber, 0, MessageBytes{7});
        deliver(message);
    };
    EXPECT_EQ(mayReplace({blank}), S_OK);
    ASSERT_TRUE(hasHappened);
    Witness witness(memory);
    storeAtUnit(blank);
    EXPECT_EQ(witness.changes(), "");
}

// In all these cases, both sides surely play the same before the device stores its voice.
TEST_F(DeviceVoices, AreStoredInTheEditorToo)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    const struct {
        const char* what;
        std::function<void()> choose;
    } rows[] = {
        {"after a synchronisation", [] {}},
        {"after the one that was stored before", [] {}},
        {"a preset that was chosen here",
         [&] { ASSERT_EQ(memory.changePartProgram(0, 0x3F, 2, 7, true, false), S_OK); }},
        {"a voice that was stored here", [&] { ASSERT_EQ(memory.storePartVoice(0, userBank, 9), S_OK); }},
        {"another multi of the device", [&] { chooseMultiAtUnit(); }},
        {"a voice of the user's that was chosen here",
         [&] { ASSERT_EQ(memory.changePartProgram(0, 0x3F, userBank, 20, true, false), S_OK); }},
    };
    int program = 20;
    for (const auto& [what, choose] : rows) {
        choose();
        memory.flushReceiveQueue();
        memory.setValue(cutoff, program, 0); // which both hear
        const VoiceSlot place{userBank, program++};
        storeAtUnit(place);
        EXPECT_EQ(memory.value(playedProgram), place.program) << what;
    }

    memory.core().voiceChanges.setLongestTime(std::chrono::milliseconds(100));
    framework.atUnit([this](SimulatedUnit&) {
        framework.toEditor = [deliver = framework.toEditor](auto message) {
            const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
            if (!isDump || ZebEditorMidi::addressOfDump(message.data()) != DeviceAddress::kPartVoiceFooter)
                deliver(message);
        };
    });
    ASSERT_EQ(memory.changePartProgram(0, 0x3F, userBank, 20, true, false),
              E_FAIL); // the device may have another there
    ASSERT_EQ(memory.storePartVoice(part, userBank, 41), S_OK);
    Witness witness(memory);
    storeAtUnit({userBank, 42});
    EXPECT_EQ(witness.changes(), "");
}

// Both sides have stored the same voice, and nothing that happens beside a transfer has changed one.
TEST_F(DeviceVoices, AreReplacedWithoutAQuestionWhereTheEditorHasFollowed)
{
    messages.answer = QMessageBox::No;
    preferSound(ZebEditorMidi::DeviceToPc);
    preferVoices(ZebEditorMidi::DeviceToPc);
    duringTransfer([](SimulatedUnit& unit) {
        unit.setValue(DeviceAddress::kInsertionAMeter, 0, MessageBytes{1, 2});
        unit.setValue(DeviceAddress::kSelectPart, 0, MessageBytes{3});
    });
    ASSERT_TRUE(framework.goOnline());
    ASSERT_TRUE(hasHappened);
    storeAtUnit(blank);
    EXPECT_EQ(memory.value(playedProgram), blank.program);
    EXPECT_EQ(mayReplace({blank}), S_OK);
    EXPECT_EQ(messages.next(), "");
}

// It may have got only a part of the sound.
TEST_F(DeviceVoices, AreLeftToTheDeviceAfterATransferThatHasFailed)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    memory.applicationObject()->emitBulkError(Bulk::TimeOut);
    Witness witness(memory);
    storeAtUnit(blank);
    EXPECT_EQ(witness.changes(), "");
}

// Whoever stops a transfer wants nothing of it, but what is sent later has another reason.
TEST_F(DeviceVoices, ComeAgainAfterALateAnswerWasRefused)
{
    std::vector<MessageBytes> late;
    std::atomic<bool> hasAll = false;
    DumpsOfVoice voice(DeviceAddress::kUserVoiceHeaders[0].plusLow(taken.program));
    framework.toEditor = [&, deliver = framework.toEditor](auto message) {
        if (!voice.include(message) || hasAll)
            return deliver(message);
        late.emplace_back(message.begin(), message.end());
        hasAll = ZebEditorMidi::addressOfDump(message.data()).high == DeviceAddress::kFooterHigh;
    };
    CDataSyncManager& manager = *memory.dataSyncManager();
    manager.settings = {};
    manager.settings[CSyncManager::FirstUserBank] = {ZebEditorMidi::DeviceToPc, true};
    ASSERT_TRUE(manager.start());
    ASSERT_TRUE(waitUntil([&] { return hasAll.load(); }));
    manager.finish(false);
    const auto receive = [&] {
        for (const MessageBytes& dump : late)
            memory.MAPI_readMIDIFromPort(1, dump.data(), static_cast<int>(dump.size()), false, false);
        memory.flushReceiveQueue();
    };
    Witness witness(memory);
    receive();
    EXPECT_EQ(witness.changes(), "");
    receive();
    EXPECT_EQ(witness.changesBut({"document"}), "user voices/8:3\n");
}

// Else the windows would hear of another voice and end the compare, and what waits behind it would be gone.
TEST_F(DeviceVoices, AreLeftToTheDeviceDuringACompare)
{
    preferSound(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    for (const bool isOfMixing : {false, true}) {
        memory.setValue(cutoff, 44, 0);
        ASSERT_EQ(isOfMixing ? memory.setCompare(true) : memory.setPartCompare(0, true), S_OK);
        Witness witness(memory);
        storeAtUnit(blank);
        EXPECT_EQ(witness.changes(), "") << isOfMixing;
        ASSERT_EQ(isOfMixing ? memory.setCompare(false) : memory.setPartCompare(0, false), S_OK);
    }
}

// The editor can't follow when it has other sounds, or a voice there that the device lacks.
TEST_F(DeviceVoices, LeaveTheEditorItsOwn)
{
    messages.answer = QMessageBox::No;
    const auto storesAtUnit = [&](const char* what) {
        Witness witness(memory, &framework.unit);
        storeAtUnit(blank);
        EXPECT_EQ(witness.changesBut({"unit/*"}), "") << what;
    };
    memory.setValue(cutoff, 44, 0);
    preferVoices(ZebEditorMidi::DeviceToPc);
    ASSERT_TRUE(framework.goOnline());
    storesAtUnit("another sound");
    EXPECT_EQ(mayReplace({blank}), S_FALSE);

    goOffline();
    ASSERT_EQ(memory.storePartVoice(part, blank.bank, blank.program), S_OK);
    framework.preferences.setValue(Preference::syncVoices, 0);
    framework.preferences.setValue(Preference::syncSound, 1);
    ASSERT_TRUE(framework.goOnline());
    storesAtUnit("a voice that the device lacks");
}

TEST_F(DeviceVoices, AreNeverReplacedUnasked)
{
    preferVoices(ZebEditorMidi::PcToDevice);
    QByteArray document;
    ASSERT_TRUE(memory.saveDocumentData(&document));
    const auto open = [&] {
        QDataStream stream(document);
        ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
    };
    const struct {
        const char* what;
        std::function<void()> prepare;
        bool begins; // with the rest
    } rows[] = {
        {"the device has all voices of the editor's", [] {}, true},
        {"a new session and an edit",
         [&] {
             memory.initializeNewSession();
             memory.setValue(cutoff, 44, part);
         },
         true},
        {"a document with the same voices", open, true},
        {"one from before a voice that both have",
         [&] {
             memory.storePartVoice(part, blank.bank, blank.program);
             memory.core().device.voices.setState(VoicesInDevice::InDevice);
             open();
         },
         true},
        {"a voice that the device lacks", [&] { memory.storePartVoice(part, blank.bank, blank.program); }, false},
        {"a document with others", open, false},
    };
    Witness witness(memory, &framework.unit);
    for (const auto& [what, prepare, begins] : rows) {
        goOffline();
        prepare();
        memory.startSync(true, false);
        EXPECT_EQ(std::exchange(hasBegun, false), begins) << what;
        ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        const std::string changes = witness.changes();
        EXPECT_EQ(changes.find("unit/user voices"), std::string::npos) << what << ":\n" << changes;
    }
}

TEST_F(DeviceVoices, OfAnotherUnitAreUnknown)
{
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "");
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "");
    framework.preferences.setValue(Preference::hasStandInDevice, 1);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "Voice");
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "Voice") << "they were not transferred";
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix") << "which the unit before had stored";
    preferVoices(ZebEditorMidi::DeviceToPc);
    goOffline();
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "");
}
