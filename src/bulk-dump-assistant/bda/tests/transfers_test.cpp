#include <gtest/gtest.h>

#include <sstream>

#include "bulk-dump-assistant/bda/tests/bulk_device.h"
#include "bulk-dump-assistant/bda/tests/edited_sounds.h"
#include "include/device_address_names.h"

using namespace BDA;
using namespace DeviceAddress;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

// The header and footer name the target.
std::vector<Frame> sendTo(std::vector<Frame> frames, const Address& header)
{
    frames.front() = BulkDevice::makeDump(header);
    frames.back() = BulkDevice::makeDump(footerOf(header));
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
    // The first transfer also sends values that the sound shares with others: the system's controllers, the multi's
    // effects.
    constexpr Address none(0xFF, 0, 0), system(0x00, 0, 0);
    const struct {
        const char* name;
        StmcSrv::StateType state;
        unsigned char voiceType;
        Address shared, source, target;
        std::size_t frameSum;
    } transfers[] = {
        {"the edited voice", Voice, 0, none, kEditedVoiceHeader, kEditedVoiceHeader, 26},
        {"the edited drum voice", Voice, 1, none, kEditedDrumVoiceHeader, kEditedDrumVoiceHeader, 83},
        {"a stored voice", Voice, 0, none, kEditedVoiceHeader, kUserVoiceHeaders[1].plusLow(127), 26},
        {"a stored drum voice", Voice, 1, none, kEditedDrumVoiceHeader, kUserDrumVoiceHeader.plusLow(31), 83},
        {"a part's voice", Multi, 0, kEditedMultiHeader, kPartVoiceHeader, kPartVoiceHeader, 26},
        {"a mixing voice", Multi, 0, none, kPartVoiceHeader, kMixingVoiceHeader.plusLow(15), 26},
        {"the edited multi", Multi, 0, system, kEditedMultiHeader, kEditedMultiHeader, 41},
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
