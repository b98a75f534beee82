/*
 * Checks the place of each value in the bulk blocks and what becomes of it on the way back. The
 * first test builds a picture of the memory from the single parameter messages that the edits
 * cause, and compares the requested dumps with it. The others change or keep dumped data, send it
 * to the device and request it again, so both directions have to agree. The helpers cut the data
 * out of a frame; makeDump() makes a valid frame of it again.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "bulk-dump-assistant/bda/tests/bulk_device.h"
#include "bulk-dump-assistant/bda/tests/edited_sounds.h"
#include "include/device_address_names.h"

using namespace BDA;
using namespace DeviceAddress;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

// The ranges include both ends and make 24 blocks, the number of frames that the first test
// expects for the system.
const std::vector<Address> systemBlocks = [] {
    std::vector<Address> blocks;
    for (const auto& [first, last] :
         {std::pair{0x00, 0x00}, {0x05, 0x05}, {0x20, 0x21}, {0x30, 0x37}, {0x41, 0x41}, {0x50, 0x57}, {0x60, 0x62}})
        for (int mid = first; mid <= last; ++mid)
            blocks.emplace_back(0x00, mid, 0x00);
    return blocks;
}();

std::vector<Frame> requestAll(BulkDevice& device, const std::vector<Address>& addresses)
{
    std::vector<Frame> frames;
    for (const Address& address : addresses)
        std::ranges::move(device.request(address), std::back_inserter(frames));
    return frames;
}

// The data of a frame. After a change, BulkDevice::makeDump adds the checksum.
Frame dataOf(const Frame& frame)
{
    return {frame.begin() + DumpHeaderSize, frame.end() - 2};
}

// Tells which blocks hold an effect, where a new type at offset 0 makes the values from offset 3
// on start anew.
constexpr bool isEffect(unsigned char high, unsigned char mid)
{
    const bool isCommon = high == 0x36 || high == 0x40 || high == 0x46;
    return (isCommon && ((mid >= 1 && mid <= 4) || mid == 0x11)) || (high == 0x00 && mid == 0x21);
}

} // namespace

// The device has one memory, whichever way a value gets there.
TEST(BlockLayouts, HoldEveryValueWhereItsSingleMessagePutsIt)
{
    const struct {
        const char* name;
        StmcSrv::StateType state;
        unsigned char voiceType;
        std::vector<Address> requests;
        std::size_t frameSum;
    } memories[] = {
        {"the system", Voice, 0, systemBlocks, 24},
        {"a normal voice", Voice, 0, {kEditedVoiceHeader}, 26},
        {"a drum voice", Voice, 1, {kEditedDrumVoiceHeader}, 83},
        {"a multi", Multi, 0, {kEditedMultiHeader}, 41},
    };
    // These values are not taken from messages but entered by hand, each in the block with mid 0
    // of its high address.
    constexpr struct {
        unsigned char high, offset, value;
    } constants[] = {
        {0x00, 7, 64}, {0x00, 8, 64}, {0x00, 18, 64}, {0x00, 25, 3}, {0x00, 35, 1},
        {0x00, 36, 1}, {0x36, 63, 1}, {0x36, 64, 1},  {0x36, 65, 1}, {0x40, 59, 1},
        {0x40, 60, 1}, {0x40, 61, 1}, {0x46, 59, 1},  {0x46, 60, 1}, {0x46, 61, 1},
    };
    for (const auto& memory : memories) {
        BulkDevice device(memory.state);
        editEverything(device.assistant, memory.voiceType);
        // A new entry of the map starts with zeros, so a value that no message tells is expected
        // to be 0.
        std::map<std::pair<unsigned char, unsigned char>, std::array<unsigned char, 160>> told;
        for (const auto& message : device.takeSent()) {
            // Only parameter changes for device 0 count; other messages say nothing about this
            // memory.
            if (message[0] != 0xF0 || message[2] != 0x10)
                continue;
            auto& block = told[{message[5], message[6]}];
            if (isEffect(message[5], message[6]) && message[7] == 0)
                std::fill_n(&block[3], 32, 0); // nothing is left of the old type's values
            // Byte 7 is the offset of the first value, and further values follow it: two values at
            // offset 5 fill 5 and 6.
            std::copy(message.begin() + 8, message.end() - 1, &block[message[7]]);
        }
        for (const auto& each : constants)
            told[{each.high, 0}][each.offset] = each.value;
        // Offsets 42 to 50 go to 67 to 75. This comes after the loops, when the system's numbers
        // are final. Both pointers stay valid, as a map doesn't move its entries when it gets a
        // new one.
        std::copy_n(&told[{0x00, 0}][42], 9, &told[{0x36, 0}][67]); // a multi repeats the controllers' numbers

        const auto frames = requestAll(device, memory.requests);
        EXPECT_EQ(frames.size(), memory.frameSum) << memory.name;
        for (const Frame& frame : frames) {
            const Frame data = dataOf(frame);
            const auto& block = told[{frame[7], frame[8]}];
            // The dump gives the length to compare, so no block may have more than the 160 bytes
            // of the array.
            EXPECT_EQ(data, Frame(block.begin(), block.begin() + data.size()))
                << memory.name << ", block " << int(frame[7]) << " " << int(frame[8]);
        }
    }
}

// Only the system: voices and multis have tests of their transfers.
TEST(BlockLayouts, BringBackTheSystemAsItWentOut)
{
    BulkDevice device(Voice);
    editEverything(device.assistant, 0);
    const auto sent = requestAll(device, systemBlocks);
    auto& system = device.assistant.getSystemModel();
    system.initialize(false);
    // A dump is taken only if it is for this device, so the number is set before the frames come
    // back.
    system.system.param8.setValue(0, CMA::SystemParam8::kDeviceNumber, false);
    system.sequencer.param8.setValue(0, 0, false); // the edits have met its initial values
    system.sequencer.param8.setValue(0, 1, false);
    const auto initial = requestAll(device, systemBlocks);
    for (const Frame& frame : sent)
        device.receive(frame);
    const auto received = requestAll(device, systemBlocks);
    for (std::size_t i = 0; i < sent.size(); ++i) {
        // Each block must differ from its initial state, or the next check would pass even if
        // nothing had been received.
        EXPECT_NE(initial[i], sent[i]) << "block " << i;
        EXPECT_EQ(received[i], sent[i]) << "block " << i;
    }
}

TEST(BlockLayouts, MendWhatTheModelsCannotTake)
{
    BulkDevice device(Multi);
    auto frames = device.request(kEditedMultiHeader);
    // The block must be among the frames, as the result of the search is used without a check.
    const auto find = [](std::vector<Frame>& in, const Address& address) -> Frame& {
        return *std::ranges::find_if(
            in, [&](const Frame& frame) { return Address(frame[7], frame[8], frame[9]) == address; });
    };
    constexpr Address common(0x36, 0, 0), part(0x37, 3, 0);
    Frame data = dataOf(find(frames, common));
    // The three bytes have 2 + 7 + 7 = 16 bits set, one for each part. Of these the lowest eight
    // stay, 1 + 7, which gives {0, 1, 0x7F}.
    data[78] = 0x03; // all parts have insertion effects
    data[79] = data[80] = 0x7F;
    find(frames, common) = BulkDevice::makeDump(common, data);
    data = dataOf(find(frames, part));
    // The bank is kept before it is overwritten, because a part that is sent an unknown bank has
    // to stay with its old one.
    const Frame bank(data.begin() + 1, data.begin() + 3);
    data[1] = 0x11; // a bank that does not exist
    data[2] = 0x22;
    find(frames, part) = BulkDevice::makeDump(part, data);
    // The whole multi goes back, since its blocks are taken only between their header and footer.
    for (const Frame& frame : frames)
        device.receive(frame);
    frames = device.request(kEditedMultiHeader);
    data = dataOf(find(frames, common));
    EXPECT_EQ(Frame(data.begin() + 78, data.end()), (Frame{0, 1, 0x7F})) << "there are effects for eight parts";
    data = dataOf(find(frames, part));
    EXPECT_EQ(Frame(data.begin() + 1, data.begin() + 3), bank);
}

TEST(BlockLayouts, LetALowShelfTakeThePlaceOfAHigherPeak)
{
    BulkDevice device(Voice);
    Frame data = dataOf(device.request(kMasterEq).at(0));
    // The order matters: the second pair arrives while frequency 30 and shape 1 are in force, and
    // both values have to change with one dump.
    for (const auto& [frequency, shape] : {std::pair{30, 1}, {4, 0}}) {
        data[1] = frequency;
        data[3] = shape;
        device.receive(BulkDevice::makeDump(kMasterEq, data));
        EXPECT_EQ(dataOf(device.request(kMasterEq).at(0)), data);
    }
}

TEST(ScreenCapture, TellsTheSizeOfTheScreenAndThatNoPictureFollows)
{
    BulkDevice device(Voice);
    // Comparing the whole list also makes sure that no second frame comes after this one.
    EXPECT_EQ(device.request(kScreenCapture),
              std::vector<Frame>{BulkDevice::makeDump(kScreenCapture, {0, 0, 1, 0x20, 0, 0x40, 0})});
}
