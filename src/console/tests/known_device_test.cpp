#include <gtest/gtest.h>

#include "cma/models/voice_banks.h"
#include "console/device/known_device.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"

// What each operation makes of the records: "p" the device plays the editor's sound, "s" surely, "S" it has stored it.
TEST(KnownDevice, WritesTheseRecords)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    KnownDevice& device = memory.core().device;
    constexpr VoiceSlot place{int(CMA::mixingVoiceBank), 3};
    ASSERT_EQ(memory.storePartVoice(3, place.bank, place.program), S_OK);
    const DeviceBlocks voice = KnownDevice::voice(3, false);
    const DeviceBlocks mixing = KnownDevice::mixingVoice(place.program);
    const struct {
        const char* what;
        DeviceBlocks block;
        std::function<void()> happens;
        const char* afterNothing; // the records if nothing was known before
        const char* afterAll;     // and if all was known
    } rows[] = {
        {"noteSurelyPlaysEditorSound", voice, [&] { device.noteSurelyPlaysEditorSound(voice); }, "ps-", "psS"},
        {"notePlaysEditorSound", voice, [&] { device.notePlaysEditorSound(voice); }, "p--", "p-S"},
        {"notePlaysUnknownSound", voice, [&] { device.notePlaysUnknownSound(voice); }, "---", "--S"},
        {"notePlaysStoredSound", voice, [&] { device.notePlaysStoredSound(voice); }, "---", "p-S"},
        {"noteStoredEditorSound", voice, [&] { device.noteStoredEditorSound(voice); }, "--S", "psS"},
        {"noteStoredWhatItPlays", voice, [&] { device.noteStoredWhatItPlays(voice); }, "---", "psS"},
        {"notePlaysAndStored...", voice, [&] { device.notePlaysAndStoredEditorSound(voice); }, "p-S", "p-S"},
        {"noteNothingIsSure", voice, [&] { device.noteNothingIsSure(); }, "---", "p-S"},
        {"noteOtherDevice", voice, [&] { device.noteOtherDevice(voice); }, "---", "---"},
        {"noteTransferred", voice, [&] { device.noteTransferred(voice); }, "ps-", "psS"},
        {"noteTransferred", mixing, [&] { device.noteTransferred(mixing); }, "psS", "psS"},
        {"noteBankHasVoice", mixing, [&] { device.noteBankHasVoice(place); }, "psS", "psS"},
        {"noteMayHaveOtherVoices", mixing, [&] { device.noteMayHaveOtherVoices(); }, "---", "p-S"},
        {"noteMixingMayDiffer", mixing, [&] { device.noteMixingMayDiffer(); }, "---", "---"},
        {"noteOtherDevice", mixing, [&] { device.noteOtherDevice(mixing); }, "---", "---"},
    };
    for (const auto& [what, block, happens, afterNothing, afterAll] : rows) {
        const auto records = [&] {
            const bool isPlayed = (device.blocksNotPlayed() & block).none();
            const bool isStored = (device.heard().missingIn(device.stored()) & block).none();
            return std::string(isPlayed ? "p" : "-") + (device.mayPlayAnother(block) ? "-" : "s")
                   + (isStored ? "S" : "-");
        };
        device.setStored({});
        device.notePlaysUnknownSound(block);
        happens();
        EXPECT_EQ(records(), afterNothing) << what;
        device.noteStoredEditorSound(block);
        device.noteSurelyPlaysEditorSound(block);
        happens();
        EXPECT_EQ(records(), afterAll) << what;
    }
}

// The device may have got a half of it.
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
    framework.preferences.values[Preference::syncVoices + 1] = ZebEditorMidi::PcToDevice;
    memory.autoSyncManager()->takeSettings(true, {true, true, true});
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
    framework.preferences.values[Preference::syncSound + 1] = ZebEditorMidi::PcToDevice;
    memory.autoSyncManager()->takeSettings(true, {true, true, true});
    ASSERT_TRUE(memory.autoSyncManager()->start() && waitUntil([&] { return memory.isOnline(); }));
    ASSERT_EQ(memory.storeMixing(), S_OK);
    memory.setValue("kEditorState/kOnline", Offline);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "");
}

// The device has all of it, and people would be asked about a sound that they have not made.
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
