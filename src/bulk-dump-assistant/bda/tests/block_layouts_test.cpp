#include <gtest/gtest.h>

#include <map>

#include "bulk-dump-assistant/bda/bulkexecutercreator.h"
#include "bulk-dump-assistant/bda/tests/edited_sounds.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace BDA;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

struct BlockKind {
    BlockType type;
    unsigned char high;
    unsigned char mid;
    unsigned char sum = 1;
    unsigned char firstIndex = 0;
};

constexpr BlockKind systemBlocks[] = {
    {Block_SystemCommon, 0x00, 0x00},         {Block_SystemMasterEq, 0x00, 0x20},
    {Block_SystemMasterEffect, 0x00, 0x21},   {Block_SystemSequencer, 0x00, 0x05},
    {Block_SystemMicroTuning, 0x00, 0x30, 8}, {Block_SystemMicroTuningName, 0x00, 0x50, 8},
    {Block_SystemQuickSetup, 0x00, 0x60, 3},  {Block_SystemAudioInputPart, 0x00, 0x41, 1, 1},
};
constexpr BlockKind normalVoiceBlocks[] = {
    {Block_VoiceCommon, 0x40, 0x00},     {Block_VoiceReverb, 0x40, 0x01},     {Block_VoiceChorus, 0x40, 0x02},
    {Block_VoiceInsertionA, 0x40, 0x03}, {Block_VoiceInsertionB, 0x40, 0x04}, {Block_VoiceControllers, 0x40, 0x06},
    {Block_VoiceArpeggio, 0x40, 0x30},   {Block_VoiceAudition, 0x40, 0x07},   {Block_VoiceOscillator, 0x41, 0x00, 8},
    {Block_VoiceFilter, 0x42, 0x00, 8},
};
constexpr BlockKind drumVoiceBlocks[] = {
    {Block_DrumCommon, 0x46, 0x00},     {Block_DrumReverb, 0x46, 0x01},     {Block_DrumChorus, 0x46, 0x02},
    {Block_DrumInsertionA, 0x46, 0x03}, {Block_DrumInsertionB, 0x46, 0x04}, {Block_DrumControllers, 0x46, 0x08},
    {Block_DrumArpeggio, 0x46, 0x30},   {Block_DrumAudition, 0x46, 0x07},   {Block_DrumKey, 0x47, 0x00, 73},
};
constexpr BlockKind multiBlocks[] = {
    {Block_MultiCommon, 0x36, 0x00},
    {Block_MultiReverb, 0x36, 0x01},
    {Block_MultiChorus, 0x36, 0x02},
    {Block_MultiMasterEq, 0x36, 0x10},
    {Block_MultiMasterEffect, 0x36, 0x11},
    {Block_MultiArpeggio, 0x36, 0x30},
    {Block_MultiPart, 0x37, 0x00, 16},
    {Block_MultiPartArpeggio, 0x38, 0x00, 16},
    {Block_MultiAudioInputPart, 0x39, 0x41, 1, 1},
};

using Part = std::pair<unsigned char, unsigned char>; // an address without its low byte
using Blocks = std::map<Part, Frame>;

// Its blocks are those of the live models until a transfer begins.
struct Device : AssistantDevice {
    Device(StmcSrv::StateType state, unsigned char voiceType) : AssistantDevice(state), voiceType(voiceType) {}

    void editEverything() { ::editEverything(assistant, voiceType); }

    void beginReceiving()
    {
        state.isServerModelTarget = false;
        state.temporaryModel.reset(tools.createTemporaryModel());
        CMA::TemporaryCoreModel* model = state.temporaryModel.get();
        tools.initTemporaryVoiceModel(model, 0, voiceType == 0);
        tools.initTemporaryMultiModel(model);
        tools.initTemporaryArpeggioModel(model, false, 0, true);
    }

    BulkExecuter& select(const BlockKind& kind, unsigned char number = 0)
    {
        BulkExecuter& executer = *executers.getExecuter(kind.type);
        executer.setBlock({kind.high, static_cast<unsigned char>(kind.mid + number), 0}, kind.type,
                          kind.firstIndex + number);
        return executer;
    }
    Frame build(BulkExecuter& executer)
    {
        std::vector<Frame> frames;
        EXPECT_EQ(executer.getBulkDumpMessage(frames), BDAErr_OK);
        return {frames.at(0).begin() + DumpHeaderSize, frames.at(0).end() - 2};
    }
    Blocks build(std::span<const BlockKind> kinds)
    {
        Blocks blocks;
        for (const BlockKind& kind : kinds)
            for (unsigned char number = 0; number < kind.sum; ++number)
                blocks[{kind.high, kind.mid + number}] = build(select(kind, number));
        return blocks;
    }

    unsigned char voiceType;
    ExecuterState state{tools, nullptr, 0, true};
    BulkExecuterCreator executers{state, *assistant.getWork()};
};

struct Memory {
    const char* name;
    StmcSrv::StateType state;
    unsigned char voiceType;
    std::span<const BlockKind> blocks;
};
const Memory memories[] = {
    {"the system", Voice, 0, systemBlocks},
    {"a normal voice", Voice, 0, normalVoiceBlocks},
    {"a drum voice", Voice, 1, drumVoiceBlocks},
    {"a multi", Multi, 0, multiBlocks},
};

bool isSystem(const Memory& memory)
{
    return memory.blocks.data() == systemBlocks;
}

constexpr bool isEffect(unsigned char high, unsigned char mid)
{
    const bool isCommon = high == 0x36 || high == 0x40 || high == 0x46;
    return (isCommon && ((mid >= 1 && mid <= 4) || mid == 0x11)) || (high == 0x00 && mid == 0x21);
}

} // namespace

// The device has one memory, whichever way a value gets there.
TEST(BlockLayouts, HoldEveryValueWhereItsSingleMessagePutsIt)
{
    constexpr struct {
        unsigned char high, offset, value;
    } constants[] = {
        {0x00, 7, 64}, {0x00, 8, 64}, {0x00, 18, 64}, {0x00, 25, 3}, {0x00, 35, 1},
        {0x00, 36, 1}, {0x36, 63, 1}, {0x36, 64, 1},  {0x36, 65, 1}, {0x40, 59, 1},
        {0x40, 60, 1}, {0x40, 61, 1}, {0x46, 59, 1},  {0x46, 60, 1}, {0x46, 61, 1},
    };
    for (const Memory& memory : memories) {
        Device device(memory.state, memory.voiceType);
        device.editEverything();
        std::map<Part, std::array<unsigned char, 160>> told;
        for (const auto& message : device.takeSent()) {
            if (message[0] != 0xF0 || message[2] != 0x10)
                continue;
            auto& block = told[{message[5], message[6]}];
            if (isEffect(message[5], message[6]) && message[7] == 0)
                std::fill_n(&block[3], 32, 0); // nothing is left of the old type's values
            std::copy(message.begin() + 8, message.end() - 1, &block[message[7]]);
        }
        for (const auto& each : constants)
            told[{each.high, 0}][each.offset] = each.value;
        std::copy_n(&told[{0x00, 0}][42], 9, &told[{0x36, 0}][67]); // a multi repeats the controllers' numbers
        for (const auto& [part, block] : device.build(memory.blocks))
            EXPECT_EQ(block, Frame(told[part].begin(), told[part].begin() + block.size()))
                << memory.name << ", block " << int(part.first) << " " << int(part.second);
    }
}

TEST(BlockLayouts, BringBackEveryByteThatWentOut)
{
    for (const Memory& memory : memories) {
        Device device(memory.state, memory.voiceType);
        device.editEverything();
        const Blocks sent = device.build(memory.blocks);
        device.beginReceiving();
        if (isSystem(memory))
            device.assistant.getSystemModel().initialize(false);
        EXPECT_NE(device.build(memory.blocks), sent);
        for (const BlockKind& kind : memory.blocks) {
            for (unsigned char number = 0; number < kind.sum; ++number) {
                const Frame& data = sent.at({kind.high, kind.mid + number});
                EXPECT_EQ(device.select(kind, number).setBulkDumpMessage(data),
                          isSystem(memory) ? BDAErr_SystemBlockDone : BDAErr_OK);
            }
        }
        const Blocks received = device.build(memory.blocks);
        for (const auto& [part, data] : sent)
            EXPECT_EQ(received.at(part), data)
                << memory.name << ", block " << int(part.first) << " " << int(part.second);
    }
}

TEST(BlockLayouts, TakeOnlyWholeBlocksAndOnlyDuringATransfer)
{
    for (const Memory& memory : memories) {
        Device device(memory.state, memory.voiceType);
        const Blocks before = device.build(memory.blocks);
        for (const BlockKind& kind : memory.blocks) {
            BulkExecuter& executer = device.select(kind);
            for (const int difference : {-1, 1})
                EXPECT_EQ(executer.setBulkDumpMessage(Frame(executer.getDataSize() + difference, 1)),
                          BDAErr_InvalidLength);
            device.state.isServerModelTarget = false;
            EXPECT_EQ(executer.setBulkDumpMessage(Frame(executer.getDataSize())),
                      isSystem(memory) ? BDAErr_SystemBlockDone : BDAErr_Error);
            device.state.isServerModelTarget = true;
        }
        if (!isSystem(memory)) {
            EXPECT_EQ(device.build(memory.blocks), before);
        }
    }
}

TEST(BlockLayouts, MendWhatTheModelCannotTake)
{
    Device device(Multi, 0);
    device.beginReceiving();
    BulkExecuter& part = device.select({Block_MultiPart, 0x37, 3});
    Frame data = device.build(part);
    const Frame voice(data.begin() + 1, data.begin() + 3);
    data[1] = 0x11; // a bank that does not exist
    data[2] = 0x22;
    data[3] = 0x7F;
    part.setBulkDumpMessage(data);
    data = device.build(part);
    EXPECT_EQ(Frame(data.begin() + 1, data.begin() + 3), voice);

    // A shelf may lie lower than the peak that was there.
    BulkExecuter& masterEq = device.select({Block_MultiMasterEq, 0x36, 0x10});
    Frame peak = device.build(masterEq);
    peak[1] = 30;
    peak[3] = 1;
    Frame shelf = peak;
    shelf[1] = 4;
    shelf[3] = 0;
    masterEq.setBulkDumpMessage(peak);
    masterEq.setBulkDumpMessage(shelf);
    EXPECT_EQ(device.build(masterEq), shelf);

    // As many parts as there are units have insertion effects.
    BulkExecuter& common = device.select({Block_MultiCommon, 0x36, 0x00});
    Frame allOn = device.build(common);
    allOn[78] = 0x03;
    allOn[79] = allOn[80] = 0x7F;
    common.setBulkDumpMessage(allOn);
    allOn[78] = 0;
    allOn[79] = 1;
    EXPECT_EQ(device.build(common), allOn);
}

TEST(ScreenCapture, TellsTheSizeOfTheScreenAndThatNoPictureFollows)
{
    Device device(Voice, 0);
    BulkExecuter& screen = device.select({Block_ScreenCapture, 0x51, 0x00});
    std::vector<Frame> frames;
    EXPECT_EQ(screen.getBulkDumpMessage(frames), BDAErr_OK);
    const Frame information{0xF0, 0x43, 0x00, 0x7F, 0x03, 0x00, 0x07, 0x51, 0x00, 0x00,
                            0x00, 0x00, 0x01, 0x20, 0x00, 0x40, 0x00, 0x47, 0xF7};
    ASSERT_EQ(frames.size(), 1u);
    EXPECT_EQ(frames[0], information);
    EXPECT_EQ(screen.setBulkDumpMessage(Frame(7)), BDAErr_Error);
}
