#include <gtest/gtest.h>

#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"

namespace {

using DeviceAddress::kPartVolume;
using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};

} // namespace

TEST(Device, IsFoundAndLost)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") == DeviceAnswers; }));
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(memory.value("kEditorState/kModeOnHardwareSide"), SimulatedUnit::MultiMode);

    framework.toUnit = [](auto) {}; // the cable is pulled out
    memory.applicationObject()->heartBeatTimeOut();
    EXPECT_TRUE(memory.isOnline()) << "it has a second period";
    memory.applicationObject()->heartBeatTimeOut();
    EXPECT_EQ(memory.value("kEditorState/kOnline"), Offline);
}

TEST(Device, ValuesTravelBothWaysWhileOnline)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(partVolume, 11, 3);
    EXPECT_NE(framework.unit.memory().read(kPartVolume.plusMid(3), 0, 1)[0], 11) << "offline nothing is sent";

    ASSERT_TRUE(framework.goOnline());
    memory.setValue(partVolume, 12, 3);
    EXPECT_EQ(framework.unit.memory().read(kPartVolume.plusMid(3), 0, 1)[0], 12);

    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(kPartVolume.plusMid(3), 0, MessageBytes{13}); });
    EXPECT_TRUE(waitUntil([&] { return memory.value(partVolume, 3) == 13; }));
}

TEST(Device, EditsOfVoicesBelongToThePartThatWasEditedLast)
{
    constexpr ValueAddress volume{"kVoiceCommonParam8/kVolume"};
    constexpr ZebEditorMidi::Address volumeAtUnit{0x40, 0x00, 0x40};
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const auto editAtUnit = [&](int part, unsigned char value) {
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(volumeAtUnit, part, MessageBytes{value}); });
        EXPECT_TRUE(waitUntil([&] { return memory.value(volume, part) == value; }, 2000)) << part;
    };
    editAtUnit(3, 21);
    memory.setValue(volume, 22, 5);
    editAtUnit(5, 23);
    EXPECT_EQ(memory.value(volume, 3), 21);
}

TEST(Device, TheMultiComesAndGoesAsAWhole)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([](SimulatedUnit& unit) {
        unit.setValue({0x36, 0, 0}, 0, MessageBytes{'N', 'e', 'w'});
        unit.setValue(kPartVolume.plusMid(15), 0, MessageBytes{99});
    });
    memory.setValue(partVolume, 5, 15);

    EXPECT_EQ(framework.synchronise({0, 1}, DeviceToPc), 100);
    EXPECT_EQ(memory.value(partVolume, 15), framework.unit.memory().read(kPartVolume.plusMid(15), 0, 1)[0]);

    memory.setValue(partVolume, 6, 15);
    EXPECT_EQ(framework.synchronise({0, 1}, PcToDevice), 100);
    EXPECT_EQ(framework.unit.memory().read(kPartVolume.plusMid(15), 0, 1)[0], 6);
    EXPECT_TRUE(memory.isTransferFree());
}
