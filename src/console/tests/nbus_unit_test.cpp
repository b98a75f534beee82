#include <gtest/gtest.h>

#include "console/ports/port_preferences.h"
#include "console/tests/unit_on_network.h"

using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

namespace {

constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"}; // of a voice's first element

} // namespace

TEST(UnitOnNetwork, IsFoundAndFoundAgain)
{
    UnitOnNetwork network(5);
    EditorMemory& memory = network.framework.memory();
    auto& preferences = network.framework.preferences;
    ASSERT_TRUE(memory.portsNeedSetup());
    ASSERT_EQ(memory.MAPI_setPortsFromPreferences(), S_OK);
    ASSERT_TRUE(memory.portsAssigned());
    ASSERT_TRUE(network.framework.goOnline());

    memory.setValue("kEditorState/kOnline", DeviceAnswers); // so that the unit hears of no change
    memory.setValue(cutoff, 44, 1);
    EXPECT_EQ(network.framework.synchronise({1}, PcToDevice), 100);
    const auto cutoffAtUnit = [&] {
        MessageBytes value;
        network.atUnit([&](SimulatedUnit& unit) { value = unit.memory().read({0x42, 0x00, 0x01}, 1, 2); });
        return value;
    };
    EXPECT_EQ(cutoffAtUnit(), MessageBytes({0, 44}));
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    memory.setValue(cutoff, 45, 1);
    EXPECT_EQ(network.framework.synchronise({1}, DeviceToPc), 100);
    EXPECT_EQ(memory.value(cutoff, 1), 44);

    QStringList names;
    memory.asyncPortNames(&names);
    network.pullOut();
    network.plugIn(6);
    memory.MAPI_setPortsFromPreferences();
    EXPECT_TRUE(memory.portsAssigned());
    EXPECT_EQ(preferences.value(StoredPorts::asyncDevice), 6);
    std::uint64_t device = 0;
    int port = 0;
    memory.currentAsyncPort(&device, &port);
    EXPECT_EQ(device, 6u) << "no other editor may take it";
    memory.asyncPortInfo(static_cast<int>(names.indexOf("Stage")), &device, &port);
    EXPECT_EQ(device, 5u) << "what people were offered";
    EXPECT_TRUE(network.framework.goOnline());
}
