#include <gtest/gtest.h>

#include <QTimer>

#include "console/assistants/voice_slot.h"
#include "console/sync/sync_managers.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"

// A song comes as many answers, with other ones among them. It has arrived when all that were asked for are there.

namespace {

using Message = std::span<const unsigned char>;

bool isOfSound(Message message, const ZebEditorMidi::Address& header)
{
    return message.size() >= 12 && message[2] == 0 && ZebEditorMidi::addressOfDump(message.data()) == header;
}

bool isRequestFor(Message message, const ZebEditorMidi::Address& sound)
{
    return message.size() == 9 && message[2] == 0x20 && message[5] == sound.high && message[6] == sound.mid
           && message[7] == sound.low;
}

// The device has other voices in its mixing than the editor.
struct SongOfDevice : testing::Test {
    SongOfDevice()
    {
        storeInMixing();
        EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
        for (const int program : places)
            ofDevice.push_back(memory.core().banks.voice({15, program}));
        memory.changePartProgram(1, 0x3F, 0x00, 9, true, false);
        storeInMixing();
        EXPECT_TRUE(framework.goOnline());
    }
    void storeInMixing()
    {
        for (const int program : places)
            EXPECT_EQ(memory.storePartVoice(1, 15, program), S_OK);
    }
    void onLine(std::function<void(Message)> toEditor)
    {
        framework.atUnit([&](SimulatedUnit&) { framework.toEditor = std::move(toEditor); });
    }
    void expectToArrive()
    {
        EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
        for (std::size_t i = 0; i < places.size(); ++i)
            EXPECT_EQ(memory.core().banks.voice({15, places[i]}), ofDevice[i]) << places[i];
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = toEditor;
            framework.toUnit = toUnit;
        });
    }

    static constexpr std::array places{0, 3, 15};
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    std::vector<StoredVoice> ofDevice;
    const std::function<void(Message)> toEditor = framework.toEditor;
    const std::function<void(Message)> toUnit = framework.toUnit;
    const ZebEditorMidi::Address lastPart = DeviceAddress::kPartVoiceHeader.plusLow(15);
};

} // namespace

TEST_F(SongOfDevice, ArrivesWhereTwoRoutesLeadThere)
{
    framework.repeatMessages();
    expectToArrive();
}

// The second answer comes behind that for the first place of the mixing.
TEST_F(SongOfDevice, ArrivesWhereTheLastPartIsAskedForOnceMore)
{
    onLine([&, isLost = false](Message message) mutable {
        if (!isOfSound(message, lastPart) || std::exchange(isLost, true))
            toEditor(message);
    });
    expectToArrive();
}

// Nothing more waits for a moment then.
TEST_F(SongOfDevice, ArrivesWhereASoundPauses)
{
    std::vector<MessageBytes> late;
    int answers = 0;
    QTimer line;
    line.callOnTimeout([&] {
        const std::lock_guard lock(*memory.mutex());
        std::ranges::for_each(std::exchange(late, {}), toEditor);
    });
    line.start(50);
    onLine([&, isLost = false](Message message) mutable {
        const bool isHeader = isOfSound(message, lastPart);
        answers += isHeader;
        if (answers == 1 && !isHeader && !std::exchange(isLost, true))
            return;
        if (answers == 2 && !isHeader)
            late.emplace_back(message.begin(), message.end());
        else
            toEditor(message);
    });
    expectToArrive();
    EXPECT_EQ(answers, 2);
}

// Stopped, and started again at once.
TEST_F(SongOfDevice, ArrivesBehindLateAnswers)
{
    std::vector<MessageBytes> late;
    onLine([&](Message message) {
        if (!late.empty() || isOfSound(message, DeviceAddress::kPartVoiceHeader))
            late.emplace_back(message.begin(), message.end());
        else
            toEditor(message);
    });
    CDataSyncManager& manager = *memory.dataSyncManager();
    manager.settings = {};
    manager.settings[CSyncManager::Sound] = {ZebEditorMidi::DeviceToPc, true};
    ASSERT_TRUE(manager.start());
    ASSERT_TRUE(waitUntil([&] {
        const std::lock_guard lock(*memory.mutex());
        return !late.empty();
    }));
    manager.stop();
    manager.finish(false);
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&](Message message) {
            if (isRequestFor(message, DeviceAddress::kEditedMultiHeader)) {
                std::ranges::for_each(std::exchange(late, {}), toEditor);
                framework.toEditor = toEditor;
            }
            toUnit(message);
        };
    });
    expectToArrive();
}

TEST_F(SongOfDevice, ArrivesWhileSomebodyChoosesAVoiceAtThePanel)
{
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toUnit = [&, isChosen = false](Message message) mutable {
            if (isRequestFor(message, DeviceAddress::kMixingVoiceFile.plusLow(1)) && !std::exchange(isChosen, true))
                for (unsigned char low = 0; const unsigned char value : {0x3F, 0x00, 12})
                    unit.setValue(DeviceAddress::kPartBankSelectMsb.plusMid(5).plusLow(low++), 0, {&value, 1});
            toUnit(message);
        };
    });
    expectToArrive();
}
