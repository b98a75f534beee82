#include <gtest/gtest.h>

#include <QSignalSpy>

#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/output_pause.h"
#include "console/tests/held_requests.h"
#include "console/tests/simulated_device.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"
#include "support/witness.h"

// Sounds that a musician chooses, initialises or stores at the device while the editor is online.

namespace {

using namespace DeviceAddress;

constexpr ValueAddress multiName{"kMultiCommonName/kName"};
constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ValueAddress voiceVolume{"kVoiceCommonParam8/kVolume"};
constexpr ZebEditorMidi::Address voiceVolumeAtUnit{0x40, 0x00, 0x40};

constexpr int allParts = -1;

struct DeviceSounds : testing::Test {
    DeviceSounds() { EXPECT_TRUE(framework.goOnline()); }

    // The device has another value, which the editor has not heard of.
    void changeSilently(const ZebEditorMidi::Address& address, unsigned char value)
    {
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.receive(
                MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, address.high, address.mid, address.low, value, 0xF7});
        });
    }
    void fetchAfter(const ZebEditorMidi::Address& report)
    {
        QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(report, 0, MessageBytes{0}); });
        EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree() && !fetches.isEmpty(); }));
        memory.flushReceiveQueue();
    }
    // Its presets are not quite the editor's.
    void chooseThere(int part, unsigned char program)
    {
        const auto bankSelect = memory.isVoiceMode() ? kVoiceBankSelectMsb : kPartBankSelectMsb.plusMid(part);
        framework.atUnit([&](SimulatedUnit& unit) {
            const unsigned char voice[] = {0x3F, 0x02, program};
            for (int low = 0; low < 3; ++low)
                unit.setValue(bankSelect.plusLow(low), 0, MessageBytes{voice[low]});
            changeSilently(kCurrentPart, static_cast<unsigned char>(part));
            changeSilently(voiceVolumeAtUnit, 33);
        });
        EXPECT_TRUE(waitUntil([&] { return memory.value("kMultiPartVoice/kProgramNumber", part) == program; }));
    }
    void goToVoiceMode()
    {
        framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
        ASSERT_TRUE(memory.isOnline() || framework.goOnline());
    }
    // As the window does, which then sends the device the whole sound.
    void compare(bool isOn, int part = allParts)
    {
        const OutputPause quietDevice(memory);
        EXPECT_EQ(part == allParts ? memory.setCompare(isOn) : memory.setPartCompare(part, isOn), S_OK);
    }
    bool isCompared() { return !memory.core().comparison.unheardSound().multi.isEmpty(); }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

// A multi names its voices, so what was edited in them is not stored.
TEST_F(DeviceSounds, ACompareGoesBackToTheMultiThatWasStoredLast)
{
    const int voiceBefore = memory.value(cutoff, 3);
    memory.setValue(volume, 33, 5);
    memory.setValue(cutoff, 22, 3);
    ASSERT_EQ(memory.storeMixing(), S_OK);
    memory.setValue(volume, 44, 5);
    compare(true);
    EXPECT_EQ(memory.value(volume, 5), 33);
    EXPECT_EQ(memory.value(cutoff, 3), voiceBefore);
    compare(false);
    EXPECT_EQ(memory.value(volume, 5), 44);
    EXPECT_EQ(memory.value(cutoff, 3), 22);
}

TEST_F(DeviceSounds, AnotherMultiTakesThePlaceOfTheEditedOne)
{
    for (const bool isCompareOn : {false, true}) {
        edit(memory, "kSystemParam8/kMasterVolume", 99, 0);
        edit(memory, "kMultiReverbParam8/kReturn", 11, 0);
        edit(memory, cutoff, 22, 3);
        if (isCompareOn) {
            compare(true);
            EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
        }
        const int chosen = 33 + isCompareOn;
        changeSilently(kPartVolume.plusMid(5), static_cast<unsigned char>(chosen));
        memory.setValue("kEditFlag/kAll", 0); // the user has saved
        Witness witness(memory, &framework.unit);
        fetchAfter(kCopyMixingVoice);
        EXPECT_EQ(witness.changesBut({"multi/parts/5/param8", "undo", "edited/*"}), "");
        EXPECT_EQ(memory.value(volume, 5), chosen);
        EXPECT_FALSE(isCompared());
        EXPECT_EQ(memory.value("kEditFlag/kMulti"), 0);
        for (int part = 0; part < 16; ++part)
            EXPECT_EQ(memory.value("kEditFlag/kVoice", part), 0) << part;
        EXPECT_EQ(memory.value("kEditFlag/kAll"), 1);

        EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK) << "of the settings";
        EXPECT_EQ(memory.MAPI_performUndoRedo(true), E_FAIL);
        witness.changes();
        compare(true);
        EXPECT_EQ(witness.changes(), "") << "it is what is compared with now";
        compare(false);
    }
}

// Saved there, it would take the place of the song in the file.
TEST_F(DeviceSounds, AreNotedWhenTheyAreAnotherMultiThanTheDocumentHas)
{
    constexpr ZebEditorMidi::Address name{0x36, 0x00, 0x00};
    constexpr char noInputs[2] = {};
    char parts[16] = {1};
    const auto initialise = [&](bool fromTemplate) {
        EXPECT_EQ(memory.initializeMixing(0, 0, 1, parts, noInputs, false, fromTemplate, 0), S_OK);
    };
    const auto synchronise = [&] {
        EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
    };
    const struct {
        const char* what;
        bool isOther;
        std::function<void()> take;
    } rows[] = {
        {"the same one is chosen there", false,
         [&] {
             changeSilently(kPartVolume, 33);
             fetchAfter(kChangeMulti);
         }},
        {"another one is chosen there", true,
         [&] {
             changeSilently(name, 'A');
             fetchAfter(kChangeMulti);
         }},
        {"a synchronisation brings other values", false,
         [&] {
             changeSilently(kPartVolume, 44);
             synchronise();
         }},
        {"a synchronisation brings another one", true,
         [&] {
             changeSilently(name, 'B');
             synchronise();
         }},
        {"a synchronisation replaces an edit that only the editor had", true,
         [&] {
             memory.core().device.notePlaysUnknownSound(KnownDevice::sound(false));
             changeSilently(kPartVolume, 45);
             synchronise();
         }},
        {"a synchronisation replaces a setting that only the editor had", true,
         [&] {
             memory.setValue("kSystemMicroTuningParam8/kKeyD", 99);
             memory.core().device.notePlaysUnknownSound(KnownDevice::settings(false));
             framework.atUnit([](SimulatedUnit& unit) {
                 unit.switchOff();
                 unit.switchOn();
             });
             EXPECT_EQ(framework.synchronise({CSyncManager::Global}, ZebEditorMidi::DeviceToPc), 100);
         }},
        {"none has a name, and the same one is chosen there", false,
         [&] {
             memory.MAPI_setStringParam(multiName.element, multiName.parameter, 0, "Initialized Multi");
             changeSilently(kPartVolume, 55);
             fetchAfter(kChangeMulti);
         }},
        {"none has a name, and a synchronisation brings another one", false,
         [&] {
             changeSilently(kPartProgramNumber, 55);
             synchronise();
         }},
        {"none has a name, and another one is chosen there", true,
         [&] {
             changeSilently(kPartProgramNumber.plusMid(5), 55);
             fetchAfter(kChangeMulti);
         }},
        {"it gets another name and is stored", false,
         [&] {
             memory.MAPI_setStringParam(multiName.element, multiName.parameter, 0, "Song");
             EXPECT_EQ(memory.storeMixing(), S_OK);
         }},
        {"a part is initialised", false, [&] { initialise(false); }},
        {"a template is chosen", true, [&] { initialise(true); }},
        {"all parts are initialised", true,
         [&] {
             std::ranges::fill(parts, 1);
             initialise(false);
         }},
        {"a preset is chosen", true, [&] { EXPECT_EQ(memory.loadPresetMulti(0, 5), S_OK); }},
    };
    for (const auto& [what, isOther, take] : rows) {
        memory.applicationObject()->DSL_setFileHash("hash");
        take();
        EXPECT_EQ(memory.applicationObject()->DSL_hasOtherMulti(), isOther) << what;
    }
}

TEST_F(DeviceSounds, AreShownWithoutAQuestionWhereNobodyHasMadeAnything)
{
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    memory.applicationObject()->DSL_noteUnchanged();
    memory.applicationObject()->DSL_setDocumentDirty(false);
    ASSERT_EQ(memory.applicationObject()->DSL_newSession(), S_OK);
    framework.preferences.setValue(Preference::hasStandInDevice, 1); // it has just been chosen
    ASSERT_TRUE(framework.goOnline());
    for (const unsigned char chosen : {33, 44}) {
        changeSilently(kPartVolume.plusMid(5), chosen);
        fetchAfter(kChangeMulti);
        EXPECT_EQ(memory.value(volume, 5), chosen);
        EXPECT_TRUE(memory.isOnline());
    }
}

// A knob may stand for Hold (89) or the arpeggio's switch (90).
TEST_F(DeviceSounds, BringTheirArpeggiosWhateverAKnobStandsFor)
{
    constexpr ValueAddress arpeggioSwitch{"kArpeggioCommonParam8/kSwitch"};
    constexpr ValueAddress hold{"kArpeggioPartParam8/kHold"};
    for (const int knob : {0, 127}) {
        memory.setValue("kSystemParam8/kAssign1ControlNumber", 0);
        memory.setValue("kMultiCommonParam8/kAssignableKnob1Value", knob);
        memory.setValue(arpeggioSwitch, knob == 0);
        memory.setValue(hold, knob == 0 ? 2 : 1);
        ASSERT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
        for (const int control : {89, 90}) {
            memory.setValue("kSystemParam8/kAssign1ControlNumber", control);
            fetchAfter(kChangeMulti);
            EXPECT_EQ(memory.value(arpeggioSwitch), knob == 0) << control;
            EXPECT_EQ(memory.value(hold), knob == 0 ? 2 : 1) << control;
        }
    }
}

// A voice that is chosen switches them off. This one has only been brought into step.
TEST_F(DeviceSounds, KeepTheirAssignableSwitches)
{
    goToVoiceMode();
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(kAssignableSwitches, 0, MessageBytes{3, 0}); });
    EXPECT_EQ(framework.synchronise({CSyncManager::Global, CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(memory.value("kAssignableSwitchParam8/kSw1"), 1);
    EXPECT_EQ(memory.value("kAssignableSwitchParam8/kSw2"), 1);
}

TEST_F(DeviceSounds, WhatASynchronisationHasReplacedCountsAsUnedited)
{
    memory.applicationObject()->DSL_noteUnchanged();
    edit(memory, cutoff, 22, 3); // both have it now, and neither has stored it
    memory.setValue("kEditFlag/kAll", 0);
    changeSilently(kPartVolume.plusMid(5), 33);
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(memory.value(volume, 5), 33);
    EXPECT_EQ(memory.value("kEditFlag/kMulti"), 0);
    EXPECT_EQ(memory.value("kEditFlag/kAll"), 1);
    for (int part = 0; part < 16; ++part)
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), part == 3) << part;
    compare(true);
    EXPECT_EQ(memory.value(volume, 5), 33);
    EXPECT_NE(memory.value(cutoff, 3), 22);
    compare(false);
}

TEST_F(DeviceSounds, SettingsThatASynchronisationHasReplacedStayWhenPeopleUndoTheirEdits)
{
    constexpr ValueAddress tuning{"kSystemMicroTuningParam8/kKeyC"};
    edit(memory, volume, 11, 2);
    edit(memory, tuning, 22, 0);
    changeSilently(kMicroTunings[0], 1);
    EXPECT_EQ(framework.synchronise({CSyncManager::Global}, ZebEditorMidi::DeviceToPc), 100);
    const int arrived = memory.value(tuning);
    EXPECT_NE(arrived, 22);
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK) << "of the multi";
    EXPECT_NE(memory.value(volume, 2), 11);
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), E_FAIL);
    EXPECT_EQ(memory.value(tuning), arrived);
}

TEST_F(DeviceSounds, AVoiceThatASynchronisationHasReplacedIsComparedWithAsAllOthers)
{
    changeSilently(kCurrentPart, 4);
    changeSilently(voiceVolumeAtUnit, 33);
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
    compare(true);
    EXPECT_EQ(memory.value(voiceVolume, 4), 33);
    compare(false);
}

TEST_F(DeviceSounds, AreNotAskedForAgainWhereTheLineRepeatsThem)
{
    framework.repeatMessages();
    framework.forgetSent();
    memory.changePartProgram(2, 63, 0, 9, true, false);
    EXPECT_TRUE(waitUntil([&] { return !memory.core().voiceChanges.isPending(2); }));
    letPass(300);
    EXPECT_LT(framework.sent().size(), 50);
}

// It looks like that of the voice before, repeated on its way.
TEST_F(DeviceSounds, AreAskedForAgainWhenOnlyTheirEndHasArrived)
{
    chooseThere(2, 7);
    EXPECT_TRUE(waitUntil([&] { return !memory.core().voiceChanges.isPending(2); }));
    const auto toEditor = framework.toEditor;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = [&toEditor, hasEnded = false](auto message) mutable {
            const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
            const bool isEnd = isDump && message[7] == kFooterHigh;
            if (!isDump || isEnd || hasEnded)
                toEditor(message);
            hasEnded |= isEnd;
        };
    });
    chooseThere(2, 8);
    EXPECT_TRUE(waitUntil([&] { return memory.value(voiceVolume, 2) == 33; }));
    framework.atUnit([&](SimulatedUnit&) { framework.toEditor = toEditor; });
}

TEST_F(DeviceSounds, AMultiThatIsOnlyStoredThereStaysAsItIs)
{
    edit(memory, volume, 11, 2);
    edit(memory, cutoff, 22, 3);
    Witness witness(memory, &framework.unit);
    fetchAfter(kCopyMixingVoice);
    EXPECT_EQ(witness.changesBut({"edited/multi"}), "");
    EXPECT_EQ(memory.value("kEditFlag/kMulti"), 0);

    memory.setValue(volume, 12, 2);
    witness.changes();
    compare(true);
    EXPECT_EQ(memory.value(volume, 2), 11);
    EXPECT_NE(memory.value(cutoff, 3), 22) << "the voice was not stored";
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
    fetchAfter(kCopyMixingVoice);
    EXPECT_TRUE(isCompared());
    compare(false);
    EXPECT_EQ(witness.changesBut({"unit/*"}), "");
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK);
}

// The device lacks the voices of the song that is played there. So the editor does not follow when one is stored at the
// panel, and the multi comes with another place for it.
TEST_F(DeviceSounds, AMultiThatIsStoredThereWithAVoiceLeavesWhatIsEdited)
{
    constexpr int edited = 3;
    constexpr int stored = 5;
    constexpr int nothing = -2;
    for (const int compared : {nothing, allParts, edited}) {
        SCOPED_TRACE(compared);
        memory.core().device.voices.noteMissing();
        memory.setValue("kEditFlag/kVoice", 0, stored);
        edit(memory, cutoff, 22 + compared, edited);
        if (compared != nothing) {
            compare(true, compared);
            EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
        }
        framework.storeAtUnit(stored, {0x08, static_cast<unsigned char>(10 + compared)});
        fetchAfter(kChangeMulti);
        if (isCompared())
            compare(false, compared);
        EXPECT_EQ(memory.value(cutoff, edited), 22 + compared);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", edited), 1);
        EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK);
        EXPECT_NE(memory.value(cutoff, edited), 22 + compared);
        EXPECT_EQ(memory.MAPI_performUndoRedo(false), S_OK);
        memory.setValue("kEditorState/kOnline", Offline); // it may have been switched off
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
        ASSERT_TRUE(framework.goOnline());
    }
}

TEST_F(DeviceSounds, AVoiceThatIsChosenThereOutlivesTheEndOfACompare)
{
    for (const auto& [compared, part] : {std::pair(allParts, 3), {4, 4}, {6, 5}}) {
        memory.setValue(volume, 10 + part, 2);
        memory.setValue(cutoff, 20 + part, 6);
        memory.setValue(cutoff, 30 + part, part);
        compare(true, compared);
        EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
        chooseThere(part, 0x07);
        EXPECT_TRUE(waitUntil([&] { return !memory.core().voiceChanges.isPending(part); }));
        compare(false, compared);
        EXPECT_EQ(memory.value("kMultiPartVoice/kBankSelectLsb", part), 0x02);
        EXPECT_NE(memory.value(cutoff, part), 30 + part);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), 0);
        EXPECT_EQ(memory.value(volume, 2), 10 + part) << "the rest is the user's own again";
        EXPECT_EQ(memory.value(cutoff, 6), 20 + part);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", 6), 1);

        memory.setValue(voiceVolume, 44, part);
        compare(true, part);
        EXPECT_EQ(memory.value(voiceVolume, part), 33) << "it is what is compared with now";
        compare(false, part);
    }
}

TEST_F(DeviceSounds, WhatIsEditedBeforeAChosenVoiceHasArrivedStays)
{
    const auto toEditor = framework.toEditor;
    const auto toUnit = framework.toUnit;
    std::vector<MessageBytes> onTheWay; // the request for the voice, and all that follows
    const auto slowLine = [&](auto message) {
        if (onTheWay.empty() && message[2] != 0x20)
            toUnit(message);
        else
            onTheWay.emplace_back(message.begin(), message.end());
    };
    const auto letUnitAnswer = [&](bool isDamaged) {
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = [&](auto message) {
                MessageBytes bytes(message.begin(), message.end());
                if (isDamaged && bytes.size() > 12)
                    bytes[10] ^= 1;
                toEditor(bytes);
            };
            std::ranges::for_each(std::exchange(onTheWay, {}), toUnit);
            framework.toEditor = toEditor;
        });
        memory.flushReceiveQueue();
    };
    enum Way { Once, Twice, DamagedFirst, AfterTheEditorGaveUp };
    constexpr std::pair<Way, bool> rows[] = {
        {Once, true}, {Twice, true}, {Twice, false}, {DamagedFirst, true}, {AfterTheEditorGaveUp, true}};
    std::vector<ValueAddress> values{cutoff};
    unsigned char program = 7;
    for (const int part : {3, 0}) {
        const bool voiceMode = part == 0;
        if (voiceMode) {
            goToVoiceMode();
            values.push_back("kMultiReverbParam8/kReturn"); // a voice brings its effects along
        }
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = slowLine; });
        for (const auto& [way, isEdited] : rows) {
            SCOPED_TRACE(testing::Message() << part << " " << way << " " << isEdited);
            if (way == AfterTheEditorGaveUp) {
                memory.core().voiceChanges.setLongestTime(std::chrono::milliseconds(100));
                EXPECT_EQ(memory.changePartProgram(part, 0x3F, 0x02, ++program, true, false), E_FAIL);
                memory.core().voiceChanges.setLongestTime(std::chrono::seconds(5));
                changeSilently(voiceVolumeAtUnit, 33);
            } else {
                chooseThere(part, ++program);
            }
            if (way == Twice)
                chooseThere(part, ++program);
            for (const ValueAddress value : isEdited ? values : std::vector<ValueAddress>())
                memory.setValue(value, 22, part);
            letUnitAnswer(way == DamagedFirst);
            if (way == DamagedFirst)
                letUnitAnswer(false);

            KnownDevice& device = memory.core().device;
            const DeviceBlocks onlyPlayed = device.changedSince(device.stored()) & KnownDevice::voice(part, voiceMode);
            EXPECT_EQ(onlyPlayed.any(), isEdited);
            EXPECT_EQ(memory.value("kEditFlag/kVoice", part), isEdited);
            for (const bool isCompared : {false, true}) {
                compare(isCompared, part);
                EXPECT_EQ(memory.value(voiceVolume, part), 33);
                for (const ValueAddress value : values)
                    EXPECT_EQ(memory.value(value, part) == 22, isEdited && !isCompared);
            }
            compare(false, part);
        }
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = toUnit; });
    }
}

// Its own version of a preset brings other settings along than the editor's.
TEST_F(DeviceSounds, APartTakesTheSettingsOfTheVoiceThatHasArrivedUnlessSomebodyHasChangedThem)
{
    constexpr int part = 3;
    constexpr ValueAddress portamentoTime{"kMultiPartParam8/kPortamentoTime"};
    constexpr ValueAddress noteShift{"kMultiPartParam8/kNoteShift"};
    constexpr ZebEditorMidi::Address ofVoice{0x40, 0x00, 0x49};
    constexpr ZebEditorMidi::Address ofPart{0x37, part, 0x1C};
    enum Meanwhile { Nothing, AnotherVoice, AnEdit, AnEditBeside, AnotherMulti, AnotherMultiAfterALostReply };
    constexpr std::pair<Meanwhile, int> rows[] = {{Nothing, 99},      {AnotherVoice, 99},
                                                  {AnEdit, 22},       {AnEditBeside, 99},
                                                  {AnotherMulti, 33}, {AnotherMultiAfterALostReply, 33}};
    const auto toUnit = framework.toUnit;
    unsigned char program = 7;
    for (const auto& [meanwhile, expected] : rows) {
        SCOPED_TRACE(meanwhile);
        std::vector<MessageBytes> requests;
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = [&](auto message) { requests.emplace_back(message.begin(), message.end()); };
        });
        for (int voice = 0; voice <= (meanwhile == AnotherVoice); ++voice)
            chooseThere(part, ++program);
        if (meanwhile == AnotherVoice) {
            framework.atUnit([&](SimulatedUnit&) { // whose first answer still has other settings
                toUnit(requests.front());
                requests.erase(requests.begin());
            });
        }
        changeSilently(ofVoice, 99);
        if (meanwhile == AnEdit)
            memory.setValue(portamentoTime, 22, part);
        if (meanwhile == AnEditBeside)
            memory.setValue(noteShift, 44, part);
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = toUnit;
            if (meanwhile != AnotherMultiAfterALostReply)
                std::ranges::for_each(requests, toUnit);
        });
        if (expected == 33) {
            changeSilently(ofPart, 33);
            fetchAfter(kChangeMulti);
        }
        memory.flushReceiveQueue();
        EXPECT_EQ(memory.value(portamentoTime, part), expected);
        if (meanwhile == AnEditBeside) {
            EXPECT_EQ(memory.value(noteShift, part), 44);
        }
    }
}

// Its own version of a preset brings another arpeggio along than the editor's, to a part that wants one.
TEST_F(DeviceSounds, APartTakesTheArpeggioOfTheVoiceThatHasArrivedUnlessSomebodyHasChangedIt)
{
    constexpr int part = 3;
    constexpr ValueAddress takesArpeggio{"kMultiPartParam8/kVoiceToArpTypeSwitch"};
    constexpr ValueAddress hold{"kArpeggioPartParam8/kHold"};
    constexpr ValueAddress loop{"kArpeggioPartParam8/kLoop"};
    constexpr ValueAddress midiOutput{"kArpeggioPartParam8/kMidiOutSwitch"};
    constexpr ZebEditorMidi::Address holdOfVoice{0x40, 0x30, 0x14};
    unsigned char program = 7;
    const auto choose = [&] {
        chooseThere(part, ++program);
        memory.flushReceiveQueue();
        memory.setValue(midiOutput, 1, part);
    };
    const struct {
        const char* meanwhile;
        bool takesBefore;
        std::function<void()> happens;
        int hold;
        int loop;
    } rows[] = {
        {"nothing", true, [] {}, 2, 1},
        {"another voice", true, [&] { choose(); }, 2, 1},
        {"an edit", true, [&] { memory.setValue(hold, 0, part); }, 0, 1},
        {"an edit beside", true, [&] { memory.setValue(loop, 0, part); }, 2, 0},
        {"the part wants none any more", true, [&] { memory.setValue(takesArpeggio, 0, part); }, 2, 1},
        {"the part wants one from now on", false, [&] { memory.setValue(takesArpeggio, 1, part); }, 0, 0},
    };
    const auto toUnit = framework.toUnit;
    for (const auto& [meanwhile, takesBefore, happens, holdNow, loopNow] : rows) {
        SCOPED_TRACE(meanwhile);
        memory.setValue(takesArpeggio, takesBefore, part);
        memory.setValue(hold, 0, part);
        memory.setValue(loop, 0, part);
        std::vector<MessageBytes> requests;
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = [&](auto message) {
                message[2] == 0x20 ? requests.emplace_back(message.begin(), message.end()), void() : toUnit(message);
            };
        });
        choose();
        happens();
        changeSilently(holdOfVoice, 2);
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = toUnit;
            std::ranges::for_each(requests, toUnit);
        });
        memory.flushReceiveQueue();
        EXPECT_EQ(memory.value(hold, part), holdNow);
        EXPECT_EQ(memory.value(loop, part), loopNow);
        EXPECT_EQ(memory.value(midiOutput, part), 1) << "which a voice has not";
    }
}

// Not every device sends all blocks.
TEST_F(DeviceSounds, AVoiceThatComesWithoutItsArpeggioLeavesThePartItsOwn)
{
    constexpr int part = 3;
    memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", 1, part);
    const auto arpeggioOf = [&](unsigned char program) {
        chooseThere(part, program);
        EXPECT_TRUE(waitUntil([&] { return memory.value(voiceVolume, part) == 33; }));
        QByteArray arpeggio;
        memory.getArpeggioPartData(&arpeggio, part);
        return arpeggio;
    };
    const QByteArray whole = arpeggioOf(8);
    ASSERT_FALSE(whole == arpeggioOf(7));
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = [deliver = framework.toEditor](auto message) {
            const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
            if (!isDump || ZebEditorMidi::addressOfDump(message.data()) != ZebEditorMidi::Address(0x40, 0x30, 0x00))
                deliver(message);
        };
    });
    EXPECT_TRUE(arpeggioOf(8) == whole);
}

TEST_F(DeviceSounds, AVoiceThatIsReplacedThereLeavesTheRestOfTheMulti)
{
    edit(memory, volume, 11, 2);
    edit(memory, cutoff, 22, 6);
    compare(true);
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
    changeSilently(kCurrentPart, 4);
    changeSilently(voiceVolumeAtUnit, 55);
    Witness witness(memory);
    fetchAfter(kCopyMixingVoice);
    EXPECT_FALSE(isCompared());
    EXPECT_EQ(memory.value(voiceVolume, 4), 55);
    EXPECT_EQ(memory.value(volume, 2), 11);
    EXPECT_EQ(memory.value(cutoff, 6), 22);
    EXPECT_EQ(witness.changesBut({"multi/parts/2/param8", "voices/4", "voices/6", "edited/voices/6"}), "");
}

TEST_F(DeviceSounds, AVoiceThatIsInitialisedThereBringsItsEffectsAlong)
{
    goToVoiceMode();
    constexpr ValueAddress reverbReturn{"kMultiReverbParam8/kReturn"};
    const std::pair<ZebEditorMidi::Address, ValueAddress> differences[] = {{voiceVolumeAtUnit, voiceVolume},
                                                                           {{0x40, 0x01, 0x23}, reverbReturn}};
    for (const auto& [atUnit, difference] : differences) {
        edit(memory, reverbReturn, 11, 0);
        edit(memory, cutoff, 22, 0);
        compare(true, 0);
        EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
        changeSilently(atUnit, 33);
        fetchAfter(kInitializeVoice);
        EXPECT_FALSE(isCompared());
        EXPECT_EQ(memory.value(difference), 33);
        EXPECT_NE(memory.value(reverbReturn), 11);
        EXPECT_EQ(memory.value("kEditFlag/kVoice"), 0);
        EXPECT_EQ(memory.MAPI_performUndoRedo(true), E_FAIL);
    }
}

TEST_F(DeviceSounds, WhatALibraryReplacedOutlivesThatTheMultiIsStoredThere)
{
    constexpr int part = 3;
    edit(memory, cutoff, 22, part);
    Witness witness(memory, &framework.unit);
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
    fetchAfter(kCopyMixingVoice);
    EXPECT_TRUE(memory.hasChoice());
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x08), S_OK);
    EXPECT_TRUE(memory.hasChoice());
    EXPECT_EQ(memory.playOwnProgram(), S_OK);
    EXPECT_EQ(memory.giveUpChoice(), S_OK);
    EXPECT_EQ(witness.changesBut({"undo", "unit/voices/3"}), "") << "which the window sends";
}

TEST_F(DeviceSounds, WhatALibraryReplacedOutlivesAnotherChoiceWhileTheDeviceSends)
{
    constexpr int part = 3;
    edit(memory, cutoff, 22, part);
    Witness witness(memory, &framework.unit);
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
    HeldRequests requests(framework, kEditedMultiHeader);
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(kCopyMixingVoice, 0, MessageBytes{0}); });
    ASSERT_TRUE(waitUntil([&] { return !requests.isEmpty(); }));
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x08), S_OK);
    EXPECT_TRUE(memory.hasChoice());
    requests.release();
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    EXPECT_TRUE(memory.hasChoice());
    EXPECT_EQ(memory.playOwnProgram(), S_OK);
    EXPECT_EQ(memory.giveUpChoice(), S_OK);
    EXPECT_EQ(witness.changesBut({"undo", "unit/voices/3"}), "") << "which the window sends";
}

TEST_F(DeviceSounds, WhatALibraryReplacedOutlivesThatTheDeviceGoesToTheOtherModeWhileItSends)
{
    constexpr int part = 3;
    edit(memory, cutoff, 22, part);
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
    fetchAfter(kCopyMixingVoice); // from now on, each report leads to a fetch
    const auto deliver = framework.toEditor;
    std::vector<MessageBytes> onTheWay;
    framework.atUnit([&](SimulatedUnit& unit) {
        unit.setValue(kCopyMixingVoice, 0, MessageBytes{0});
        framework.toEditor = [&](auto message) { onTheWay.emplace_back(message.begin(), message.end()); };
    });
    memory.flushReceiveQueue();
    EXPECT_FALSE(memory.isTransferFree());
    framework.atUnit([&](SimulatedUnit& unit) {
        unit.chooseMode(SimulatedUnit::VoiceMode);
        framework.toEditor = deliver;
        std::ranges::for_each(onTheWay, deliver);
    });
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree() && memory.isVoiceMode(); }));
    memory.setValue("kEditorState/kMode", MultiMode);
    ASSERT_TRUE(waitUntil([&] { return !memory.isVoiceMode(); }));
    EXPECT_EQ(memory.value(cutoff, part), 22);
}

// The window begins the next choice before it has followed the device.
TEST_F(DeviceSounds, WhatALibraryReplacedOutlivesThatTheDeviceGoesToTheOtherModeWhilePeopleListen)
{
    constexpr int part = 3;
    edit(memory, cutoff, 22, part);
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
    framework.atUnit([&](SimulatedUnit& unit) {
        const auto deliver = std::exchange(framework.toEditor, [&](auto message) {
            memory.receiver()->receive(static_cast<int>(message.size()), message.data(), false);
        });
        unit.chooseMode(SimulatedUnit::VoiceMode);
        framework.toEditor = deliver;
    });
    ASSERT_TRUE(!memory.isVoiceMode() && memory.value("kEditorState/kMode") == VoiceMode);
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x08), S_OK);
    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
    memory.setValue("kEditorState/kMode", MultiMode);
    ASSERT_TRUE(waitUntil([&] { return !memory.isVoiceMode(); }));
    EXPECT_EQ(memory.value(cutoff, part), 22);
}
