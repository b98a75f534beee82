#include <gtest/gtest.h>

#include "cma/models/voice_banks.h"
#include "console/assistants/voice_slot.h"
#include "console/device/known_device.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/witness.h"

// Both sides have people's voices, but the device may have newer ones, which no transfer brings.

namespace {

using namespace DeviceAddress;
using Program = std::array<unsigned char, 3>;

constexpr int part = 2;
constexpr int userBank = 8;
constexpr VoiceSlot kit{14, 3};
constexpr VoiceSlot ofMixing{int(CMA::mixingVoiceBank), 3};
constexpr Program preset{0x3F, 0x02, 7};
constexpr Program presetKit{0x3F, 0x20, 7};
constexpr ValueAddress volume{"kVoiceCommonParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr unsigned char older = 55;
constexpr unsigned char newer = 33;

Program programOf(const VoiceSlot& place)
{
    return {0x3F, CMA::voiceBankSelTable[place.bank].lsb, static_cast<unsigned char>(place.program)};
}

ZebEditorMidi::Address volumeAtUnit(const VoiceSlot& place)
{
    return {static_cast<unsigned char>(place.bank == kit.bank ? 0x46 : 0x40), 0x00, 0x40};
}

struct NewerVoices : testing::Test {
    NewerVoices()
    {
        for (int program = 0; program < 8; ++program)
            storeUnheard({userBank, program}, older);
        storeUnheard(kit, older);
        storeUnheard(ofMixing, older);
        EXPECT_TRUE(framework.goOnlineWithAllOfTheUnit());
        for (int program = 0; program < 8; ++program)
            EXPECT_EQ(memory.renameVoice(userBank, program, "Mara Lead"), S_OK);
        memory.sendQueuedContent();
        framework.preferences.setValues({});
        comeBack();
        memory.setValue("kPartSoloParam8/kCurrentSelectPart", part);
    }

    void comeBack(const std::function<void()>& meanwhile = [] {})
    {
        memory.applicationObject()->devicePortsLost();
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        meanwhile();
        EXPECT_TRUE(framework.goOnline());
    }
    int playingPart() { return memory.isVoiceMode() ? 0 : part; }
    void choose(const Program& program)
    {
        EXPECT_EQ(memory.changePartProgram(playingPart(), program[0], program[1], program[2], true, false), S_OK);
        memory.flushReceiveQueue();
    }
    void chooseAtUnit(const Program& program)
    {
        framework.atUnit([&](SimulatedUnit& unit) {
            const bool isAlone = unit.mode() == SimulatedUnit::VoiceMode;
            const auto address = isAlone ? kVoiceBankSelectMsb : kPartBankSelectMsb.plusMid(part);
            for (unsigned char low = 0; low < program.size(); ++low)
                unit.setValue(address.plusLow(low), 0, {&program[low], 1});
        });
        memory.flushReceiveQueue();
    }
    void turnAndStoreAtUnit(const VoiceSlot& place, unsigned char value)
    {
        const auto number = static_cast<unsigned char>(playingPart());
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(volumeAtUnit(place), number, {&value, 1}); });
        framework.storeAtUnit(number, {programOf(place)[1], programOf(place)[2]});
    }
    void storeUnheard(const VoiceSlot& place, unsigned char value)
    {
        const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
        chooseAtUnit(place.bank == kit.bank ? presetKit : preset);
        turnAndStoreAtUnit(place, value);
        framework.toEditor = toEditor;
    }
    int heard(const VoiceSlot& place)
    {
        int value = 0;
        framework.atUnit([&](SimulatedUnit& unit) {
            value =
                unit.memory().read(volumeAtUnit(place), memory.isVoiceMode() ? UnitMemory::voiceModePlace : part, 1)[0];
        });
        return value;
    }
    void goToVoiceMode()
    {
        framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
        ASSERT_TRUE(memory.isOnline() || framework.goOnline());
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

TEST_F(NewerVoices, AreSeenAsTheyAreHeardAndEditedThen)
{
    const auto turnAndStoreChosen = [this](const VoiceSlot& place) {
        choose(programOf(place));
        turnAndStoreAtUnit(place, newer);
        choose(preset);
        choose(programOf(place));
    };
    const struct {
        const char* what;
        VoiceSlot place;
        std::function<void(const VoiceSlot&)> course; // at whose end the part plays it
    } rows[] = {
        {"chosen, turned and stored at the device, and chosen again", {userBank, 0}, turnAndStoreChosen},
        {"the same with a kit", kit, turnAndStoreChosen},
        {"the same with a voice of the mixing", ofMixing, turnAndStoreChosen},
        {"all of it at the device",
         {userBank, 1},
         [this](const VoiceSlot& place) {
             chooseAtUnit(programOf(place));
             turnAndStoreAtUnit(place, newer);
             chooseAtUnit(preset);
             chooseAtUnit(programOf(place));
         }},
        {"stored while the editor was away",
         {userBank, 2},
         [this](const VoiceSlot& place) {
             comeBack([&] { storeUnheard(place, newer); });
             choose(programOf(place));
         }},
        {"made of a preset",
         {userBank, 3},
         [this](const VoiceSlot& place) {
             choose(preset);
             turnAndStoreAtUnit(place, newer);
             choose(preset);
             choose(programOf(place));
         }},
        {"in voice mode",
         {userBank, 4},
         [&](const VoiceSlot& place) {
             goToVoiceMode();
             turnAndStoreChosen(place);
         }},
    };
    for (const auto& [what, place, course] : rows) {
        course(place);
        EXPECT_EQ(heard(place), newer) << what;
        EXPECT_EQ(memory.value(volume, playingPart()), newer) << what;
        EXPECT_EQ(memory.value("kEditFlag/kVoice", playingPart()), 0) << what;

        memory.setValue(cutoff, 44, playingPart());
        ASSERT_EQ(memory.isVoiceMode() ? memory.storeVoice(place.bank, place.program)
                                       : memory.storePartVoice(part, place.bank, place.program),
                  S_OK);
        chooseAtUnit(preset);
        chooseAtUnit(programOf(place));
        EXPECT_EQ(heard(place), newer) << what << ", and stored here";
        EXPECT_EQ(memory.value(cutoff, playingPart()), 44) << what;
    }
}

// A voice of the same name may be older, at another device. Where both had the same, the editor follows.
TEST_F(NewerVoices, LeaveTheEditorItsOwn)
{
    const struct {
        VoiceSlot place;
        bool isNewer;
        std::string stored;
    } rows[] = {{{userBank, 0}, true, ""}, {ofMixing, true, ""}, {{userBank, 1}, false, "user voices/8:1\n"}};
    for (const auto& [place, isNewer, stored] : rows) {
        comeBack([&] {
            if (isNewer)
                storeUnheard(place, newer);
        });
        Witness witness(memory, &framework.unit);
        choose(programOf(place));
        EXPECT_EQ(memory.value(volume, part), isNewer ? newer : older);
        turnAndStoreAtUnit(place, 44);
        EXPECT_EQ(witness.changesBut({"multi/parts/2/*", "voices/2", "document", "edited/*", "unit/*"}), stored);
        choose(preset);
        choose(programOf(place));
        EXPECT_EQ(memory.value(volume, part), 44);
    }
}

// The song has come without the voices of the banks. Where the editor has a voice of its own, that one stays.
TEST_F(NewerVoices, StoredInASongAreAskedAboutByNobody)
{
    using enum VoicesInDevice::State;
    const struct {
        VoiceSlot place;
        VoicesInDevice::State known;
        int inEditor; // afterwards
    } rows[] = {{{userBank, 0}, InDevice, older}, {{userBank, 99}, InDevice, 44}, {{userBank, 1}, OnlyInEditor, older}};
    framework.preferences.setValue(Preference::syncSound, 1);
    framework.preferences.setValue(Preference::syncSound + 1, ZebEditorMidi::DeviceToPc);
    for (const auto& [place, known, inEditor] : rows) {
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        storeUnheard(place, newer);
        const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
        chooseAtUnit(programOf(place));
        framework.toEditor = toEditor;
        memory.autoSyncManager()->takeSettings(true, {true, true, true, true});
        ASSERT_TRUE(memory.autoSyncManager()->start() && waitUntil([&] { return memory.isOnline(); }));
        ASSERT_EQ(memory.value(volume, playingPart()), newer);

        memory.core().device.voices.setState(known);
        turnAndStoreAtUnit(place, 44);
        memory.setValue("kEditorState/kOnline", Offline);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "") << place.program;
        memory.changePartProgram(playingPart(), 0x3F, 0x02, 7, false, false);
        choose(programOf(place));
        EXPECT_EQ(memory.value(volume, playingPart()), inEditor) << place.program;
    }
}

TEST_F(NewerVoices, AreNotPlayedByWhoeverHasStoredVoicesOffline)
{
    comeBack([&] {
        storeUnheard({userBank, 0}, newer);
        ASSERT_EQ(memory.storePartVoice(part, userBank, 9), S_OK);
    });
    choose(programOf({userBank, 0}));
    EXPECT_EQ(memory.value(volume, part), older);
}

// Else a store at its panel would replace the last copy of a voice.
TEST_F(NewerVoices, AreNoneInADeviceThatWasReset)
{
    const auto storeUnnamed = [&] {
        const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
        chooseAtUnit(programOf({userBank, 99}));
        turnAndStoreAtUnit({userBank, 0}, newer);
        framework.toEditor = toEditor;
    };
    comeBack(storeUnnamed);
    choose(programOf({userBank, 0}));
    EXPECT_EQ(memory.value(volume, part), newer);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "") << "somebody has made it, but not named it";

    SimulatedUnit another([this](auto message) { framework.toEditor(message); });
    comeBack([&] { framework.toUnit = [&](auto message) { another.receive(message); }; });
    for (const VoiceSlot& place : {ofMixing, VoiceSlot{userBank, 1}, kit}) {
        memory.core().device.voices.setState(VoicesInDevice::InDevice);
        choose(programOf(place));
        EXPECT_NE(memory.value(volume, part), older) << "it is what people hear";
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices).isEmpty(), place.bank == ofMixing.bank)
            << place.bank << ": in the mixing, it may be another multi";
        Witness witness(memory);
        framework.atUnit([&](SimulatedUnit&) {
            another.setValue(kStoreVoice, 0, MessageBytes{part, programOf(place)[1], programOf(place)[2]});
        });
        memory.flushReceiveQueue();
        EXPECT_EQ(witness.changes(), "") << place.bank;
    }
    memory.core().device.voices.setState(VoicesInDevice::InDevice);
    EXPECT_TRUE(memory.core().device.mayBeMissing(ofMixing)) << "as all others of the mixing";
    framework.toUnit = [](auto) {}; // the second unit goes before the editor
}
