#include <gtest/gtest.h>

#include <QDataStream>

#include "console/library/voice_slot.h"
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
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};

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
        storeAtUnit();
        memory.setValue("kPartSoloParam8/kCurrentSelectPart", part);
    }

    void storeAtUnit()
    {
        framework.atUnit([](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kStoreVoice, 0,
                          MessageBytes{0, userBank, static_cast<unsigned char>(taken.program)});
        });
        memory.flushReceiveQueue();
    }
    void preferVoices(ZebEditorMidi::SyncDirection direction)
    {
        framework.preferences.values[Preference::syncVoices] = 1;
        framework.preferences.values[Preference::syncVoices + 1] = direction;
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ConfirmedMessages messages;
    bool hasBegun = false; // a transfer that nobody has clicked
};

} // namespace

TEST_F(DeviceVoices, AreReplacedOnlyByPeopleWhoWantThat)
{
    memory.renameVoice(blank.bank, blank.program, "Mine", part);
    ASSERT_TRUE(framework.goOnline());
    Witness witness(memory, &framework.unit);
    for (const auto& [answer, result] : {std::pair(QMessageBox::No, S_FALSE), {QMessageBox::Yes, S_OK}}) {
        messages.answer = answer;
        EXPECT_EQ(memory.mayReplaceVoices({blank, taken}), result);
        EXPECT_EQ(messages.next(), "The device has its own voices. There, this replaces: Full Concert Grand. Do you "
                                   "want that?");
    }
    EXPECT_EQ(witness.changes(), "") << "it was only looked at";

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
             memory.setValue("kEditorState/kOnline", DeviceAnswers);
             memory.renameVoice(taken.bank, taken.program, "Mine", part);
             ASSERT_TRUE(framework.goOnline());
         },
         S_FALSE},
        {"all transferred",
         [&] {
             preferVoices(ZebEditorMidi::DeviceToPc);
             memory.setValue("kEditorState/kOnline", DeviceAnswers);
             ASSERT_TRUE(framework.goOnline());
             memory.renameVoice(taken.bank, taken.program, "Mine", part);
         },
         S_OK},
        {"offline",
         [&] {
             memory.setValue("kEditorState/kOnline", DeviceAnswers);
             memory.renameVoice(taken.bank, taken.program, "Another", part);
         },
         S_OK},
        {"online again without the voices",
         [&] {
             framework.preferences.values[Preference::syncVoices] = 0;
             ASSERT_TRUE(framework.goOnline());
         },
         S_FALSE},
    };
    for (const auto& [what, prepare, result] : rows) {
        prepare();
        EXPECT_EQ(memory.mayReplaceVoices({taken}), result) << what;
        EXPECT_EQ(messages.next().isEmpty(), result == S_OK) << what;
    }

    memory.applicationObject()->setAnswerTime(50);
    framework.toUnit = [](auto) {}; // it has been switched off
    EXPECT_LT(memory.mayReplaceVoices({taken}), S_OK);
    EXPECT_FALSE(memory.isOnline());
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
        {"a voice that the device lacks", [&] { memory.storePartVoice(part, blank.bank, blank.program); }, false},
        {"a document with others", open, false},
    };
    Witness witness(memory, &framework.unit);
    for (const auto& [what, prepare, begins] : rows) {
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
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
    EXPECT_EQ(memory.onlyInEditor(Preference::syncVoices), "");
    framework.preferences.values[Preference::hasStandInDevice] = 1;
    EXPECT_EQ(memory.onlyInEditor(Preference::syncVoices), "Voice");
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(memory.onlyInEditor(Preference::syncVoices), "Voice") << "they were not transferred";
    preferVoices(ZebEditorMidi::DeviceToPc);
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(memory.onlyInEditor(Preference::syncVoices), "");
}
