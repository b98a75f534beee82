#include <gtest/gtest.h>

#include "cma/models/voice_banks.h"
#include "console/device/awaited_replies.h"
#include "console/device/known_device.h"
#include "console/device/synchronous_bulk_sender.h"
#include "console/library/voice_change.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/confirmed_messages.h"
#include "support/witness.h"

// The device has voices of its own where the editor has none, and both sides have kept theirs.

namespace {

using namespace DeviceAddress;

constexpr ValueAddress volume{"kVoiceCommonParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ValueAddress reverbReturn{"kMultiReverbParam8/kReturn"};

constexpr VoiceSlot normals[] = {{8, 3}, {9, 4}, {10, 5}};
constexpr VoiceSlot drums[] = {{14, 3}, {14, 4}};
constexpr VoiceSlot drumOfMixing{int(CMA::mixingVoiceBank), 3};

std::array<unsigned char, 3> programOf(const VoiceSlot& place)
{
    return {0x3F, CMA::voiceBankSelTable[place.bank].lsb, static_cast<unsigned char>(place.program)};
}

struct MissingVoices : testing::Test {
    MissingVoices()
    {
        for (const VoiceSlot& place : normals)
            storeAtUnit(place, {0x3F, 0x02, 7}, 0x40);
        for (const VoiceSlot& place : {drums[0], drums[1], drumOfMixing})
            storeAtUnit(place, {0x3F, 0x20, 7}, 0x46);
        EXPECT_TRUE(framework.goOnline());
        memory.setValue("kEditFlag/kAll", 0);
    }

    // Somebody has made it of a preset, and the editor has not heard of it.
    void storeAtUnit(const VoiceSlot& place, const std::array<unsigned char, 3>& preset, unsigned char high)
    {
        framework.chooseAtUnit(0, preset);
        framework.atUnit([&](SimulatedUnit& unit) {
            for (const auto& [mid, low, value] : {std::tuple(0x00, 0x40, 33), {0x01, 0x23, 11}}) {
                const auto byte = [](int value) { return static_cast<unsigned char>(value); };
                unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, high, byte(mid), byte(low), byte(value), 0xF7});
            }
        });
        framework.storeAtUnit(0, {programOf(place)[1], programOf(place)[2]});
    }
    void goToVoiceMode()
    {
        framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
        ASSERT_TRUE(memory.isOnline() || framework.goOnline());
    }
    void choose(int part, const VoiceSlot& place)
    {
        const auto [msb, lsb, program] = programOf(place);
        EXPECT_EQ(memory.changePartProgram(part, msb, lsb, program, true, false), S_OK);
        memory.flushReceiveQueue();
    }
    void chooseAtUnit(int part, const VoiceSlot& place)
    {
        const auto program = programOf(place);
        const auto address = memory.isVoiceMode() ? kVoiceBankSelectMsb : kPartBankSelectMsb.plusMid(part);
        framework.atUnit([&](SimulatedUnit& unit) {
            for (unsigned char low = 0; low < program.size(); ++low)
                unit.setValue(address.plusLow(low), part, {&program[low], 1});
        });
        memory.flushReceiveQueue();
    }
    StoredVoice storedAtUnit(const VoiceSlot& place)
    {
        StoredVoice voice = memory.core().sender.readVoices({place}).value().at(0);
        voice.name.erase(voice.name.find_last_not_of(' ') + 1); // the unit fills names up
        return voice;
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ConfirmedMessages messages;
};

} // namespace

TEST_F(MissingVoices, AreFetchedWhenTheyAreChosen)
{
    const auto expectFetched = [this](int part, const VoiceSlot& place) {
        EXPECT_TRUE(memory.core().banks.voice(place) == storedAtUnit(place)) << place.bank << ":" << place.program;
        EXPECT_EQ(memory.value(volume, part), 33);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), 0);
        EXPECT_EQ(memory.value("kEditFlag/kAll"), 1) << "a document has them, too";
        EXPECT_FALSE(memory.core().device.mayPlayAnother(KnownDevice::voice(part, memory.isVoiceMode())));
    };
    choose(2, normals[0]);
    expectFetched(2, normals[0]);
    choose(2, drums[0]);
    expectFetched(2, drums[0]);
    choose(2, drumOfMixing);
    expectFetched(2, drumOfMixing);
    chooseAtUnit(3, normals[1]);
    expectFetched(3, normals[1]);
    goToVoiceMode();
    choose(0, normals[2]);
    expectFetched(0, normals[2]);
    EXPECT_EQ(memory.value(reverbReturn), 11);
    chooseAtUnit(0, drums[1]);
    expectFetched(0, drums[1]);
}

TEST_F(MissingVoices, AreWhatPeopleStoreAndRenameThen)
{
    messages.answer = QMessageBox::Yes;
    choose(2, normals[0]);
    memory.setValue(cutoff, 44, 2);
    ASSERT_EQ(memory.mayReplaceVoices({{normals[0], {"Another", "another"}}}), S_OK);
    ASSERT_EQ(memory.storePartVoice(2, normals[0].bank, normals[0].program), S_OK);
    EXPECT_EQ(memory.value(volume, 2), 33);
    EXPECT_EQ(memory.value(cutoff, 2), 44);
    EXPECT_TRUE(memory.core().banks.voice(normals[0]) == storedAtUnit(normals[0]));

    ASSERT_EQ(memory.renameVoice(normals[1].bank, normals[1].program, "Mine"), S_OK);
    memory.sendQueuedContent();
    EXPECT_TRUE(storedAtUnit(normals[1]).name.ends_with(":Mine"));
    chooseAtUnit(3, normals[1]);
    EXPECT_EQ(memory.value(volume, 3), 33);
}

// The window sends the part's own sound back.
TEST_F(MissingVoices, StayInTheirPlacesWhenAChoiceIsGivenUp)
{
    ASSERT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 2);
    memory.setValue(cutoff, 44, 2);
    Witness witness(memory, &framework.unit);
    for (const VoiceSlot& place : {normals[0], drums[0]}) {
        const auto [msb, lsb, program] = programOf(place);
        ASSERT_EQ(memory.chooseVoice(2, msb, lsb, program), S_OK);
    }
    ASSERT_EQ(memory.giveUpChoice(), S_OK);
    memory.flushReceiveQueue();
    EXPECT_EQ(witness.changesBut({"user voices/8:3", "user voices/14:3", "document", "unit/voices/2"}), "");
}

TEST_F(MissingVoices, ArriveOnABadLineToo)
{
    const auto deliver = framework.toEditor;
    std::vector<MessageBytes> late;
    enum { Damage, HoldBack, Repeat } way = Damage;
    std::vector<DumpsOfVoice> voices;
    for (const VoiceSlot& place : normals)
        voices.emplace_back(kUserVoiceHeaders[place.bank - 8].plusLow(place.program));
    const auto badLine = [&](auto message) {
        MessageBytes bytes(message.begin(), message.end());
        const bool isStored = std::ranges::count_if(voices, [&](auto& voice) { return voice.include(message); }) > 0;
        const bool hasAll = !late.empty() && ZebEditorMidi::addressOfDump(late.back().data()).high == kFooterHigh;
        if (isStored && way == HoldBack && !hasAll)
            return late.push_back(bytes);
        if (isStored && way == Damage && late.empty() && bytes.size() > 30) {
            late.push_back(bytes);
            bytes[20] ^= 1;
        }
        deliver(bytes);
        if (way == Repeat)
            deliver(bytes);
    };
    framework.atUnit([&](SimulatedUnit&) { framework.toEditor = badLine; });
    choose(2, normals[0]);
    memory.flushReceiveQueue(); // the second answer
    EXPECT_EQ(late.size(), 1) << "the first one was damaged";
    EXPECT_FALSE(memory.isUnused(normals[0]));

    late.clear();
    way = Repeat;
    choose(2, normals[1]);
    chooseAtUnit(3, normals[1]);
    EXPECT_FALSE(memory.isUnused(normals[1]));
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 2), 0);
    EXPECT_EQ(memory.value(volume, 3), 33);

    way = HoldBack;
    choose(2, normals[2]);
    memory.setValue(cutoff, 44, 2);
    ASSERT_EQ(memory.storePartVoice(2, normals[2].bank, normals[2].program), S_OK);
    const StoredVoice own = memory.core().banks.voice(normals[2]);
    framework.atUnit([&](SimulatedUnit&) { std::ranges::for_each(late, deliver); });
    memory.flushReceiveQueue();
    EXPECT_FALSE(late.empty());
    EXPECT_TRUE(memory.core().banks.voice(normals[2]) == own) << "people were faster";
}

TEST_F(MissingVoices, ThatGetLostLeaveTheNextTransferItsOwnAnswers)
{
    const auto deliver = framework.toEditor;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = [&, voice = DumpsOfVoice(kUserVoiceHeaders[0].plusLow(3))](auto message) mutable {
            if (!voice.include(message))
                deliver(message);
        };
    });
    choose(2, normals[0]);
    framework.atUnit([&](SimulatedUnit&) { framework.toEditor = deliver; });
    ASSERT_TRUE(memory.isUnused(normals[0]));
    EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_TRUE(memory.core().banks.voice(normals[0]) == storedAtUnit(normals[0]));

    constexpr auto use = AwaitedReplies::Use::MissingVoice;
    AwaitedReplies replies;
    const AwaitedReplies::Time start;
    replies.expectSingle(kUserVoiceFiles[0], use, start);
    replies.expect(1, start + std::chrono::seconds(1));
    EXPECT_TRUE(replies.isSingleExpected(kUserVoiceFiles[0])) << "it may still be on its way";
    replies.expect(1, start + std::chrono::seconds(9));
    EXPECT_FALSE(replies.isSingleExpected(kUserVoiceFiles[0]));
}

// The editor looks into a place whose voice is still on its way, so that it comes twice.
TEST_F(MissingVoices, ReplaceNoneThatPeopleHaveStoredAfterALook)
{
    std::vector<MessageBytes> answers[2];
    const auto deliver = framework.toEditor;
    const ZebEditorMidi::Address header = kUserVoiceHeaders[0].plusLow(3);
    const auto slowLine = [&, voice = DumpsOfVoice(header), answer = 0](auto message) mutable {
        if (answer < 2 && voice.include(message)) {
            answers[answer].emplace_back(message.begin(), message.end());
            answer += ZebEditorMidi::addressOfDump(message.data()) == footerOf(header);
            if (answer == 2)
                std::ranges::for_each(std::exchange(answers[0], {}), deliver);
            return;
        }
        if (ZebEditorMidi::isBulkAcknowledge(static_cast<int>(message.size()), message.data()))
            std::ranges::for_each(std::exchange(answers[1], {}), deliver);
        deliver(message);
    };
    framework.atUnit([&](SimulatedUnit&) { framework.toEditor = slowLine; });
    messages.answer = QMessageBox::Yes;
    choose(2, normals[0]);
    memory.setValue(cutoff, 44, 2);
    ASSERT_EQ(memory.mayReplaceVoices({{normals[0], {"Another", "another"}}}), S_OK);
    ASSERT_FALSE(answers[1].empty());
    ASSERT_EQ(memory.storePartVoice(2, normals[0].bank, normals[0].program), S_OK);
    EXPECT_TRUE(answers[1].empty());
    choose(2, normals[1]);
    choose(2, normals[0]);
    EXPECT_EQ(memory.value(cutoff, 2), 44);
    EXPECT_TRUE(memory.core().banks.voice(normals[0]) == storedAtUnit(normals[0]));
}
