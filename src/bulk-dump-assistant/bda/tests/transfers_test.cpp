#include <gtest/gtest.h>

#include <sstream>

#include "bulk-dump-assistant/bda/tests/bulk_device.h"
#include "bulk-dump-assistant/bda/tests/edited_sounds.h"

using namespace BDA;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

// The header and footer name the target.
std::vector<Frame> sendTo(std::vector<Frame> frames, const Address& target)
{
    frames.front() = BulkDevice::makeDump({0x0E, target.mid, target.low});
    frames.back() = BulkDevice::makeDump({0x0F, target.mid, target.low});
    return frames;
}

// "40 00: 12, 13" for each block whose bytes differ there.
std::string findDifferences(const std::vector<Frame>& a, const std::vector<Frame>& b)
{
    std::ostringstream text;
    text << std::hex;
    for (std::size_t i = 0; i < std::max(a.size(), b.size()); ++i) {
        if (i >= a.size() || i >= b.size() || a[i].size() != b[i].size())
            return "other frames";
        if (a[i] == b[i])
            continue;
        text << int(a[i][7]) << " " << int(a[i][8]) << std::dec << ":";
        for (std::size_t offset = 0; offset < a[i].size(); ++offset)
            if (a[i][offset] != b[i][offset])
                text << " " << int(offset) - int(DumpHeaderSize);
        text << "\n" << std::hex;
    }
    return text.str();
}

} // namespace

TEST(Transfers, BringBackEveryByteThatWentOut)
{
    // The first transfer brings what the sound shares with others: the system's controllers, the multi's effects.
    constexpr Address none(0xFF, 0, 0), system(0x00, 0, 0), multi(0x0E, 0x5F, 0);
    const struct {
        const char* name;
        StmcSrv::StateType state;
        unsigned char voiceType;
        Address shared, source, target;
        std::size_t frameSum;
    } transfers[] = {
        {"the edited voice", Voice, 0, none, {0x0E, 0x0F, 0}, {0x0E, 0x0F, 0}, 26},
        {"the edited drum voice", Voice, 1, none, {0x0E, 0x2F, 0}, {0x0E, 0x2F, 0}, 83},
        {"a stored voice", Voice, 0, none, {0x0E, 0x0F, 0}, {0x0E, 0x0B, 127}, 26},
        {"a stored drum voice", Voice, 1, none, {0x0E, 0x2F, 0}, {0x0E, 0x28, 31}, 83},
        {"a part's voice", Multi, 0, multi, {0x0E, 0x30, 0}, {0x0E, 0x30, 0}, 26},
        {"a mixing voice", Multi, 0, none, {0x0E, 0x30, 0}, {0x0E, 0x31, 15}, 26},
        {"the edited multi", Multi, 0, system, multi, multi, 41},
    };
    for (const auto& transfer : transfers) {
        SCOPED_TRACE(transfer.name);
        std::vector<Frame> shared, sent;
        {
            BulkDevice sender(transfer.state);
            editEverything(sender.assistant, transfer.voiceType);
            if (transfer.shared != none)
                shared = sender.request(transfer.shared);
            sent = sendTo(sender.request(transfer.source), transfer.target);
        }
        ASSERT_EQ(sent.size(), transfer.frameSum);
        BulkDevice receiver(transfer.state);
        receiver.assistant.getVoiceModel(0).initialize(transfer.voiceType);
        receiver.takeSent();
        for (const Frame& frame : shared)
            receiver.receive(frame);
        EXPECT_NE(findDifferences(receiver.request(transfer.target), sent), "");
        for (const Frame& frame : sent)
            EXPECT_EQ(receiver.receive(frame), BulkMsg_BulkDump);
        EXPECT_EQ(findDifferences(receiver.request(transfer.target), sent), "");
        EXPECT_TRUE(receiver.takeSent().empty()) << "the device has these values";
    }
}
