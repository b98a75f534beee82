#pragma once

#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"
#include "bulk-dump-assistant/bda/bulktable.h"

namespace BDA {

// A block with parameters of a voice. The data are those of its bulk dump.
struct VoiceBlock {
    Address address;
    Frame data;
    bool operator==(const VoiceBlock&) const = default;
};
using VoiceBlocks = std::vector<VoiceBlock>;
KV_API bool isOfDrumVoice(const VoiceBlocks& blocks);

// Converts a stored voice into blocks, and blocks into a stored voice. It has its own models and its own table, so it
// doesn't disturb a sound that the assistant is receiving.
class KV_API VoiceBlockConverter {
public:
    VoiceBlockConverter(CMA::JobTools& tools, ContSrv::Work& work) : m_tools(tools), m_work(work) {}

    // Returns the blocks between the header of a voice and its footer, in this order.
    std::vector<Address> getAddresses(CMA::VoiceType type) const;
    VoiceBlocks getBlocks(ConstBytes content); // empty if the content is damaged
    // Returns the stored voice that the blocks make. It takes the values that they don't contain from the other
    // content. Nothing if anything is damaged.
    std::optional<ContentOfFileDump> getContent(const VoiceBlocks& blocks, ConstBytes other);

private:
    bool readContent(ConstBytes content);
    Frame writeContent();

    CMA::JobTools& m_tools;
    ContSrv::Work& m_work;
    ExecuterState m_state{m_tools, nullptr};
    BulkExecuterCreator m_executers{m_state, m_work};
    BulkTable m_table{m_executers, m_tools};
};

} // namespace BDA
