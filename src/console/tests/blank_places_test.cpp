#include <gtest/gtest.h>

#include <QDataStream>

#include "cma/models/voice_parameter_model.h"
#include "console/assistants/voice_slot.h"
#include "console/device/known_device.h"
#include "console/tests/simulated_device.h"
#include "support/witness.h"

// Where people have made nothing in the editor, the device may have the work of years.

namespace {

constexpr int part = 3;
constexpr VoiceSlot ofDevice{8, 3};
constexpr VoiceSlot own{8, 7};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr std::array<unsigned char, 3> preset{0x3F, 0x02, 0x07};
constexpr std::array<unsigned char, 3> presetKit{0x3F, 0x20, 0x07};

struct BlankPlaces : testing::Test {
    BlankPlaces()
    {
        for (const unsigned char bank : {0x08, 0x09, 0x0A, 0x3C})
            storeAtUnit(preset, {bank, 3});
        storeAtUnit(presetKit, {0x28, 3});
        framework.atUnit([](SimulatedUnit& unit) {
            for (const auto& bank : {DeviceAddress::kUserFavorites[0], DeviceAddress::kPresetFavorites[1]})
                unit.setValue(bank.plusLow(3), 0, MessageBytes{1});
        });
        memory.flushReceiveQueue();
    }

    void storeAtUnit(std::array<unsigned char, 3> program, std::array<unsigned char, 2> place)
    {
        framework.chooseAtUnit(part, program);
        framework.storeAtUnit(part, place);
    }
    void leave() { memory.setValue("kEditorState/kOnline", DeviceAnswers); }
    // Answers whether both are in step afterwards.
    bool start(ZebEditorMidi::SyncDirection direction, const SyncAgreement& agreement = {})
    {
        framework.preferences.setValue(Preference::syncVoices, 1);
        framework.preferences.setValue(Preference::syncVoices + 1, direction);
        leave();
        memory.autoSyncManager()->takeSettings(true, agreement);
        return memory.autoSyncManager()->start() && waitUntil([this] { return memory.isTransferFree(); })
               && memory.isOnline();
    }
    bool clickStart() { return start(ZebEditorMidi::PcToDevice, memory.autoSyncManager()->rule.agreement()); }
    bool sendSounds() { return framework.synchronise({1, 3, 4, 5, 6, 7}, ZebEditorMidi::PcToDevice) == 100; }
    bool isFavoriteAtUnit(const ZebEditorMidi::Address& bank, int program)
    {
        return framework.unit.memory().read(bank, 0, 128)[program] != 0;
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

TEST_F(BlankPlaces, ReplaceNothingInTheDevice)
{
    const struct {
        const char* what;
        std::function<void()> make;
        const char* sent;
    } rows[] = {
        {"nothing", [] {}, ""},
        {"a document without voices",
         [&] {
             QByteArray document;
             ASSERT_TRUE(memory.saveDocumentData(&document));
             QDataStream stream(document);
             ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
         },
         ""},
        {"a voice", [&] { ASSERT_EQ(memory.storePartVoice(part, own.bank, own.program), S_OK); },
         "unit/user voices/8:7\n"},
    };
    const QStringList allowed{"preferences", "edited/*", "settings/system/*", "unit/multi/*", "unit/voices/*"};
    for (const auto& [what, make, sent] : rows) {
        leave();
        make();
        for (const bool isClicked : {true, false}) {
            SCOPED_TRACE(std::string(what) + (isClicked ? ", by Auto Sync" : ", by Data Sync"));
            Witness witness(memory, &framework.unit);
            EXPECT_TRUE(isClicked ? clickStart() : sendSounds());
            EXPECT_EQ(witness.changesBut(allowed), isClicked ? sent : "");
        }
    }
    for (const auto& bank : {DeviceAddress::kUserFavorites[0], DeviceAddress::kPresetFavorites[1]})
        EXPECT_TRUE(isFavoriteAtUnit(bank, 3));
    memory.setVoiceFavorite(1, 5, true, false);
    EXPECT_TRUE(sendSounds());
    EXPECT_TRUE(isFavoriteAtUnit(DeviceAddress::kUserFavorites[0], 3));
    EXPECT_TRUE(isFavoriteAtUnit(DeviceAddress::kPresetFavorites[1], 5));
    EXPECT_FALSE(isFavoriteAtUnit(DeviceAddress::kPresetFavorites[1], 3)) << "the bank has stars of the editor";
}

TEST_F(BlankPlaces, MayHaveAnotherVoiceInTheDevice)
{
    const KnownDevice& device = memory.core().device;
    const auto haveOthers = [&] { return std::pair(device.mayDiffer(own), device.mayDiffer(ofDevice)); };
    ASSERT_EQ(memory.storePartVoice(part, own.bank, own.program), S_OK);
    ASSERT_TRUE(clickStart());
    EXPECT_EQ(haveOthers(), std::pair(false, true));
    ASSERT_EQ(memory.storePartVoice(part, ofDevice.bank, ofDevice.program), S_OK);
    EXPECT_EQ(haveOthers(), std::pair(false, false));
    leave();
    EXPECT_EQ(haveOthers(), std::pair(true, true)) << "nobody listens to the device";
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    EXPECT_FALSE(device.mayDiffer({8, 9})) << "both are blank there";
}

// A changed voice is work, whatever it is called.
TEST_F(BlankPlaces, AreNotThoseWithAVoiceThatKeptItsFirstName)
{
    memory.setValue(cutoff, 44, part);
    ASSERT_EQ(memory.storePartVoice(part, ofDevice.bank, ofDevice.program), S_OK);
    ASSERT_EQ(memory.renameVoice(ofDevice.bank, ofDevice.program, CMA::initialVoiceName), S_OK);
    memory.core().device.voices.setState(VoicesInDevice::InDevice);
    Witness witness(memory, &framework.unit);
    EXPECT_FALSE(start(ZebEditorMidi::DeviceToPc)) << "people are asked";
    EXPECT_EQ(witness.changesBut({"preferences", "settings/system/*"}), "");
    EXPECT_TRUE(clickStart());
    EXPECT_EQ(witness.changesBut({"preferences", "settings/system/*"}), "unit/user voices/8:3\n");
}
