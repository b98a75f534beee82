#include <gtest/gtest.h>

#include "console/tests/simulated_device.h"
#include "host/editor_component.h"
#include "include/device_address_names.h"
#include "support/witness.h"
#include "usb_unit.h"

using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

namespace {

constexpr int patience = 300'000; // milliseconds: the computer is slow, and a line needs 40 seconds for the voices
constexpr auto everything = {0, 1, 3, 4, 5, 6, 7};

// Fills the unit so that no two voices or parts are the same. A test then notices each one that is lost.
void fill(SimulatedUnit& unit)
{
    unit.setValue(DeviceAddress::kMasterVolume, 0, MessageBytes{100});
    for (unsigned char part = 0; part < 16; ++part)
        unit.setValue(DeviceAddress::kPartVolume.plusMid(part), 0, MessageBytes{part});
    for (unsigned char bank = 8; bank < 11; ++bank) {
        for (unsigned char program = 0; program < 128; ++program) {
            unit.setValue({0x40, 0x00, 0x00}, 0, MessageBytes{bank, program}); // letters of its name
            unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{0, bank, program});
        }
    }
}

} // namespace

TEST(UsbDevice, GivesAndTakesEverythingAlsoAfterItsCableWasPulled)
{
    UsbUnit device;
    fill(*device.unit);
    EditorComponent editor(EDITOR_FOLDER);
    QString error;
    ASSERT_TRUE(editor.start(error)) << error.toStdString();
    EditorMemory& memory = dynamic_cast<ZebQObject&>(*editor.document()).memory();
    for (const int setting : {Preference::syncGlobal, Preference::syncSound, Preference::syncVoices})
        memory.MAPI_prefs()->setValue(setting, 0); // going online synchronises nothing

    const auto plugIn = [&] {
        device.plugIn();
        if (!waitUntil([&memory] { return memory.value("kEditorState/kOnline") == DeviceAnswers; }, patience))
            return false;
        memory.setPreventOpenSyncDialog(false);
        memory.startSync(true, true);
        memory.setPreventOpenSyncDialog(true);
        return waitUntil([&memory] { return memory.isOnline(); }, patience);
    };
    ASSERT_TRUE(plugIn());
    const auto pull = QObject::connect(memory.dataSyncManager(), &CSyncManager::syncProgress, [&](int percent) {
        if (percent >= 50)
            device.unplug();
    });
    EXPECT_LT(synchronise(memory, everything, DeviceToPc, patience), 100);
    QObject::disconnect(pull);

    ASSERT_TRUE(plugIn());
    ASSERT_EQ(synchronise(memory, everything, DeviceToPc, patience), 100);

    device.unplug(); // the line must be quiet while the witness reads the unit
    Witness witness(memory, &*device.unit);
    device.reset();
    ASSERT_TRUE(plugIn());
    EXPECT_EQ(synchronise(memory, everything, PcToDevice, patience), 100);
    device.unplug();
    // The voices of a multi's parts have the multi's effects now.
    EXPECT_EQ(witness.changesBut({"unit/multi/36 00", "unit/voices/*"}), "");
}
