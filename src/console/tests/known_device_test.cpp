#include <gtest/gtest.h>

#include "cma/models/voice_banks.h"
#include "console/device/known_device.h"
#include "console/library/mode_switch.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"

// Three signs show the records of a block: the sound in "played", "s" if it is sure, and the sound in "stored". "E" is
// the editor's sound, "A" and "B" are others, "-" is unknown, and "?" is a mixing voice that the device once had.
TEST(KnownDevice, WritesTheseRecords)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    KnownDevice& device = memory.core().device;
    for (const int mode : {VoiceMode, MultiMode}) // each gets a sound
        setEditorMode(memory.core(), mode);
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    constexpr VoiceSlot place{int(CMA::mixingVoiceBank), 3};
    ASSERT_EQ(memory.storePartVoice(3, place.bank, place.program), S_OK);
    const DeviceBlocks hidden = KnownDevice::voice(0, true); // while multi mode is shown
    const DeviceBlocks shown = KnownDevice::voice(3, false);
    const DeviceBlocks mixing = KnownDevice::mixingVoice(place.program);
    const auto allAre = [](const char* sound) {
        SoundHashes hashes;
        hashes.fill(sound);
        return hashes;
    };
    const auto chooseOther = [&] {
        device.noteTransferBegun();
        device.noteOtherChosen(mixing);
    };
    const struct {
        const char* what;
        DeviceBlocks block;
        std::function<void()> happens;
        const char* fromAB; // what becomes of "A-B"
        const char* fromEB; // what becomes of "EsB"
    } rows[] = {
        {"notePlaysEditorSound", hidden, [&] { device.notePlaysEditorSound(hidden); }, "E-B", "E-B"},
        {"noteSurelyPlaysEditorSound", hidden, [&] { device.noteSurelyPlaysEditorSound(hidden); }, "EsB", "EsB"},
        {"noteTransferred", hidden, [&] { device.noteTransferred(hidden); }, "EsB", "EsB"},
        {"noteTransferred", mixing, [&] { device.noteTransferred(mixing); }, "EsE", "EsE"},
        {"noteOtherChosen", mixing, [&] { chooseOther(), device.noteTransferred(mixing); }, "A-B", "EsB"},
        {"noteTransferBegun", mixing,
         [&] { chooseOther(), device.noteTransferBegun(), device.noteTransferred(mixing); }, "EsE", "EsE"},
        {"noteStoredEditorSound", hidden, [&] { device.noteStoredEditorSound(hidden); }, "A-E", "EsE"},
        {"noteStoredWhatItPlays", hidden, [&] { device.noteStoredWhatItPlays(hidden); }, "A-A", "EsE"},
        {"noteStoredWhatItPlays", shown, [&] { device.noteStoredWhatItPlays(shown); }, "E-E", "EsE"},
        {"noteStoredUnknownSound", hidden, [&] { device.noteStoredUnknownSound(hidden); }, "A--", "Es-"},
        {"noteBankHasVoice", mixing, [&] { device.noteBankHasVoice(place); }, "EsE", "EsE"},
        {"notePlaysAndStored...", hidden, [&] { device.notePlaysAndStoredEditorSound(hidden); }, "E-E", "E-E"},
        {"noteOnlySent", hidden, [&] { device.noteOnlySent(hidden); }, "A-B", "EsB"},
        {"notePlaysUnknownSound", hidden, [&] { device.notePlaysUnknownSound(hidden); }, "--B", "--B"},
        {"notePlaysStoredSound", hidden, [&] { device.notePlaysStoredSound(hidden); }, "B-B", "B-B"},
        {"noteNothingIsSure", hidden, [&] { device.noteNothingIsSure(); }, "A-B", "E-B"},
        {"noteOtherDevice", hidden, [&] { device.noteOtherDevice(hidden); }, "---", "---"},
        {"noteOtherDevice", mixing, [&] { device.noteOtherDevice(mixing); }, "--?", "--?"},
        {"noteMixingMayDiffer", hidden, [&] { device.noteMixingMayDiffer(); }, "A-B", "EsB"},
        {"noteMixingMayDiffer", mixing, [&] { device.noteMixingMayDiffer(); }, "--?", "--?"},
        {"noteMayHaveOtherVoices", hidden, [&] { device.noteMayHaveOtherVoices(); }, "A-B", "EsB"},
        {"noteMayHaveOtherVoices", mixing, [&] { device.noteMayHaveOtherVoices(); }, "A-B", "E-B"},
        {"noteOnlineState(Online)", hidden, [&] { device.noteOnlineState(Online); }, "A-B", "EsB"},
        {"noteOnlineState(Online)", mixing, [&] { device.noteOnlineState(Online); }, "--B", "EsB"},
        {"noteOnlineState(DeviceAnswers)", hidden, [&] { device.noteOnlineState(DeviceAnswers); }, "A-B", "EsB"},
        {"noteOnlineState(DeviceAnswers)", mixing, [&] { device.noteOnlineState(DeviceAnswers); }, "A-B", "E-B"},
        {"noteOnlineState(Offline)", hidden, [&] { device.noteOnlineState(Offline); }, "B-B", "B-B"},
        {"noteSleep", hidden, [&] { device.noteSleep(); }, "B-B", "B-B"},
        {"noteSleep", shown, [&] { device.noteSleep(); }, "--B", "--B"},
        {"noteSleep", mixing, [&] { device.noteSleep(); }, "B-B", "B-B"},
        {"noteRenamed", hidden, [&] { device.noteRenamed(allAre("A")); }, "E-B", "EsB"},
        {"noteRenamed", hidden, [&] { device.noteRenamed(allAre("B")); }, "A-E", "EsE"},
        {"noteRenamed", mixing, [&] { device.noteRenamed(allAre("B")); }, "A-B", "EsB"},
    };
    for (const auto& [what, block, happens, fromAB, fromEB] : rows) {
        const auto soundIn = [&, block = block](const SoundHashes& record) {
            for (std::size_t i = 0; i < record.size(); ++i) {
                if (block[i])
                    return record[i].isEmpty() ? '-' : record[i] == device.heard()[i] ? 'E' : record[i][0];
            }
            return ' ';
        };
        const auto records = [&, block = block] {
            const char isSure = device.mayPlayAnother(block) ? '-' : 's';
            const char stored = soundIn(device.stored());
            device.noteStoredWhatItPlays(block); // "played" can only be read from "stored"
            return std::string{soundIn(device.stored()), isSure, stored};
        };
        device.setStored(allAre("A"));
        device.notePlaysStoredSound(block);
        device.setStored(allAre("B"));
        happens();
        EXPECT_EQ(records(), fromAB) << what;
        device.noteSurelyPlaysEditorSound(block);
        device.setStored(allAre("B"));
        happens();
        EXPECT_EQ(records(), fromEB) << what;
    }
}

// The device may have received only half of it.
TEST(KnownDevice, IsUnsureOfWhatATransferHasOnlyBegunToSend)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    const KnownDevice& device = memory.core().device;
    for (const auto& [row, blocks] : {std::pair(CSyncManager::Global, KnownDevice::settings(false)),
                                      {CSyncManager::Sound, KnownDevice::voice(3, false)}}) {
        EXPECT_FALSE(device.mayPlayAnother(blocks));
        CDataSyncManager& transfer = *memory.dataSyncManager();
        transfer.settings = {};
        transfer.settings[row] = {ZebEditorMidi::PcToDevice, true};
        ASSERT_TRUE(transfer.start());
        transfer.finish(false);
        EXPECT_TRUE(device.mayPlayAnother(blocks)) << row;
    }
    EXPECT_FALSE(device.voices.areMissing());
    framework.preferences.setValue(Preference::syncVoices + 1, ZebEditorMidi::PcToDevice);
    memory.autoSyncManager()->takeSettings(true, {true, true, true, true});
    ASSERT_TRUE(memory.autoSyncManager()->start());
    ASSERT_TRUE(waitUntil([&] { return memory.autoSyncManager()->hasBegun(); }));
    memory.autoSyncManager()->finish(false);
    EXPECT_TRUE(device.voices.areMissing());
}

TEST(KnownDevice, HasTheVoicesOfAMultiThatItWasSentAndHasStored)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    memory.applicationObject()->devicePortsLost();
    memory.changePartProgram(2, 0x3F, 0x02, 7, false, false);
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    framework.preferences.setValue(Preference::syncSound + 1, ZebEditorMidi::PcToDevice);
    memory.autoSyncManager()->takeSettings(true, {true, true, true, true});
    ASSERT_TRUE(memory.autoSyncManager()->start() && waitUntil([&] { return memory.isOnline(); }));
    ASSERT_EQ(memory.storeMixing(), S_OK);
    memory.setValue("kEditorState/kOnline", Offline);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "");
}

// A question would name a sound that the user has not made.
TEST(KnownDevice, HasTheMultiThatWasChosenThere)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    framework.atUnit([](SimulatedUnit& unit) {
        constexpr ZebEditorMidi::Address volume = DeviceAddress::kPartVolume.plusMid(5);
        unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, volume.high, volume.mid, volume.low, 33, 0xF7});
        unit.setValue(DeviceAddress::kChangeMulti, 0, MessageBytes{0});
    });
    ASSERT_TRUE(
        waitUntil([&] { return memory.value("kMultiPartParam8/kVolume", 5) == 33 && memory.isTransferFree(); }));
    memory.setValue("kEditorState/kOnline", Offline);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "");
}
