#pragma once

#include <optional>
#include <vector>

#include "bulk-dump-assistant/bda/bulkblock.h"
#include "bulk-dump-assistant/bda/bulkexecutercreator.h"

namespace BDA {

// Knows the block at every address, and the header of the transfer in progress: the blocks of a voice or a multi
// count only between their header and its footer.
class KV_API BulkTable {
public:
    BulkTable(const BulkExecuterCreator& executers, CMA::JobTools& tools) : m_executers(executers), m_tools(tools) {}

    std::optional<BulkBlock> findBulkBlock(const Address& address) const;
    // The block that a received dump of this address is for. None when it may not come now, which ends the transfer.
    std::optional<BulkBlock> getBulkBlockForBulkDump(const Address& address);
    // The blocks that answer a request, in the order of their dumps; none when the request cannot be served.
    std::vector<BulkBlock> getBulkBlockHolderForBulkReq(const Address& address);
    // What has not come yet of the sound that this footer ends; the header itself when the footer has none.
    std::vector<Address> getMissingBlocks(const Address& footer) const;
    // What comes between the header of a voice and its footer, in this order.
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
    std::vector<Address> m_arrived;                        // behind the header
    PartVoiceType m_headerVoiceType = PartVoiceType::None; // of a header for a part's voice
    bool m_isMixingVoiceDrum = false; // the mixing has both kinds, so the voice itself tells which one it is
};

} // namespace BDA
