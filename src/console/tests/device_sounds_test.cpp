#include <gtest/gtest.h>

#include <QSignalSpy>

#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/witness.h"

// Sounds that a musician chooses, initialises or stores at the device while the editor is online.

namespace {

using namespace DeviceAddress;

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ValueAddress voiceVolume{"kVoiceCommonParam8/kVolume"};
constexpr ZebEditorMidi::Address voiceVolumeAtUnit{0x40, 0x00, 0x40};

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
    // Reports of what has just been synchronised lead to nothing, so it may take more than one.
    void fetchAfter(const ZebEditorMidi::Address& report)
    {
        QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
        EXPECT_TRUE(waitUntil([&] {
            if (memory.isTransferFree() && fetches.isEmpty())
                framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(report, 0, MessageBytes{0}); });
            return memory.isTransferFree() && !fetches.isEmpty();
        }));
        memory.flushReceiveQueue();
    }
    bool isCompared() { return !memory.imagesBeforeCompare().multi.isEmpty(); }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

TEST_F(DeviceSounds, AnotherMultiTakesThePlaceOfTheEditedOne)
{
    for (const bool isCompareOn : {false, true}) {
        edit(memory, "kSystemParam8/kMasterVolume", 99, 0);
        edit(memory, "kMultiReverbParam8/kReturn", 11, 0);
        edit(memory, cutoff, 22, 3);
        if (isCompareOn) {
            memory.setCompare(true);
            EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
        }
        const int chosen = 33 + isCompareOn;
        changeSilently(kPartVolume.plusMid(5), static_cast<unsigned char>(chosen));
        memory.setValue("kEditFlag/kAll", 0); // people have saved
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
        memory.setCompare(true);
        EXPECT_EQ(witness.changesBut({"unit/*"}), "") << "it is what is compared with now";
        memory.setCompare(false);
    }
}

TEST_F(DeviceSounds, WhatASynchronisationHasReplacedCountsAsUnedited)
{
    memory.applicationObject()->clearAllEditFlags();
    edit(memory, cutoff, 22, 3); // both have it now, and neither has stored it
    memory.setValue("kEditFlag/kAll", 0);
    changeSilently(kPartVolume.plusMid(5), 33);
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(memory.value(volume, 5), 33);
    EXPECT_EQ(memory.value("kEditFlag/kMulti"), 0);
    EXPECT_EQ(memory.value("kEditFlag/kAll"), 1);
    for (int part = 0; part < 16; ++part)
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), part == 3) << part;
    memory.setCompare(true);
    EXPECT_EQ(memory.value(volume, 5), 33);
    EXPECT_NE(memory.value(cutoff, 3), 22);
    memory.setCompare(false);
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
    memory.setCompare(true);
    EXPECT_EQ(memory.value(volume, 2), 11);
    EXPECT_NE(memory.value(cutoff, 3), 22) << "the voice was not stored";
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
    fetchAfter(kCopyMixingVoice);
    EXPECT_TRUE(isCompared());
    memory.setCompare(false);
    EXPECT_EQ(witness.changesBut({"unit/*"}), "");
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK);
}

TEST_F(DeviceSounds, AVoiceThatIsChosenThereOutlivesTheEndOfACompare)
{
    constexpr int all = -1;
    for (const auto& [compared, part] : {std::pair(all, 3), {4, 4}, {6, 5}}) {
        memory.setValue(volume, 10 + part, 2);
        memory.setValue(cutoff, 20 + part, 6);
        memory.setValue(cutoff, 30 + part, part);
        EXPECT_EQ(compared == all ? memory.setCompare(true) : memory.setPartCompare(compared, true), S_OK);
        EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
        framework.atUnit([&](SimulatedUnit& unit) {
            const unsigned char voice[] = {0x3F, 0x02, 0x07};
            for (int low = 0; low < 3; ++low)
                unit.setValue(kPartBankSelectMsb.plusMid(part).plusLow(low), 0, MessageBytes{voice[low]});
            changeSilently(kCurrentPart, static_cast<unsigned char>(part));
            changeSilently(voiceVolumeAtUnit, 33); // its presets are not quite the editor's
        });
        EXPECT_TRUE(waitUntil([&] { return memory.value("kMultiPartVoice/kProgramNumber", part) == 0x07; }));
        EXPECT_TRUE(waitUntil([&] { return !memory.isVoiceChangePending(part); }));
        memory.setCompare(false);
        memory.setPartCompare(compared, false);
        EXPECT_EQ(memory.value("kMultiPartVoice/kBankSelectLsb", part), 0x02);
        EXPECT_NE(memory.value(cutoff, part), 30 + part);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), 0);
        EXPECT_EQ(memory.value(volume, 2), 10 + part) << "the rest is the user's own again";
        EXPECT_EQ(memory.value(cutoff, 6), 20 + part);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", 6), 1);

        memory.setValue(voiceVolume, 44, part);
        memory.setPartCompare(part, true);
        EXPECT_EQ(memory.value(voiceVolume, part), 33) << "it is what is compared with now";
        memory.setPartCompare(part, false);
    }
}

TEST_F(DeviceSounds, AVoiceThatIsReplacedThereLeavesTheRestOfTheMulti)
{
    edit(memory, volume, 11, 2);
    edit(memory, cutoff, 22, 6);
    memory.setCompare(true);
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
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
    ASSERT_TRUE(memory.isOnline() || framework.goOnline());
    constexpr ValueAddress reverbReturn{"kMultiReverbParam8/kReturn"};
    const std::pair<ZebEditorMidi::Address, ValueAddress> differences[] = {{voiceVolumeAtUnit, voiceVolume},
                                                                           {{0x40, 0x01, 0x23}, reverbReturn}};
    for (const auto& [atUnit, difference] : differences) {
        edit(memory, reverbReturn, 11, 0);
        edit(memory, cutoff, 22, 0);
        memory.setPartCompare(0, true);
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
