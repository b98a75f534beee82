#pragma once

#include <optional>
#include <vector>

#include "bulk-dump-assistant/bda/bulkblock.h"
#include "bulk-dump-assistant/bda/bulkexecutercreator.h"

namespace BDA {

// Knows the block at every address, and the header of the transfer in progress: the blocks of a voice or a multi are
// only accepted between their header and its footer.
class KV_API BulkTable {
public:
    BulkTable(const BulkExecuterCreator& executers, CMA::JobTools& tools) : m_executers(executers), m_tools(tools) {}

    std::optional<BulkBlock> findBulkBlock(const Address& address) const;
    // Notes that a dump of this address has come, and returns its block. If the dump is not allowed now, it returns
    // nothing and ends the transfer.
    std::optional<BulkBlock> getBulkBlockForBulkDump(const Address& address);
    // Returns the blocks that answer a request, in the order of their dumps. None if the request can't be answered.
    std::vector<BulkBlock> getBulkBlockHolderForBulkReq(const Address& address);
    // Returns the blocks that are missing before this footer. If its header is missing, it returns only the header.
    std::vector<Address> getMissingBlocks(const Address& footer) const;
    // Returns the blocks between the header of a voice and its footer, in this order.
    std::vector<BulkBlock> getBlocksOfVoice(CMA::VoiceType type) const;
    void resetHeader();

private:
    enum class PartVoiceType { None, Normal, Drum, Mixing };
    enum class Content { None, NormalVoice, DrumVoice, Multi };

    bool isFooterOfHeader(const Address& address) const;
    Content getAnnouncedContent() const;
    PartVoiceType getPartVoiceType(unsigned part) const;
    bool isDrumVoiceOfMixing() const;
    std::vector<BulkBlock> getAnnouncedBlocks() const;
    void addBlocks(std::vector<BulkBlock>& blocks, unsigned char firstHigh, unsigned char lastHigh) const;

    const BulkExecuterCreator& m_executers;
    CMA::JobTools& m_tools;
    std::optional<BulkBlock> m_header;
    std::vector<Address> m_arrived;                        // blocks since the header
    PartVoiceType m_headerVoiceType = PartVoiceType::None; // type of the part's voice when its header came
    // A mixing voice can have either type. The first block tells which one.
    bool m_isMixingVoiceDrum = false;
};

} // namespace BDA
