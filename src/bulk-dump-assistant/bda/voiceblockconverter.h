#pragma once

#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"
#include "bulk-dump-assistant/bda/bulktable.h"

namespace BDA {

// Parameters of a voice, as they stand in a bulk dump.
struct VoiceBlock {
    Address address;
    Frame data;
    bool operator==(const VoiceBlock&) const = default;
};
using VoiceBlocks = std::vector<VoiceBlock>;
KV_API bool isOfDrumVoice(const VoiceBlocks& blocks);

// Makes blocks of a stored voice, and a stored voice of blocks. It has models and a table of its own, so a sound that
// the assistant is just receiving goes on.
class KV_API VoiceBlockConverter {
public:
    VoiceBlockConverter(CMA::JobTools& tools, ContSrv::Work& work) : m_tools(tools), m_work(work) {}

    // What comes between the header of a voice and its footer, in this order.
    std::vector<Address> getAddresses(CMA::VoiceType type) const;
    VoiceBlocks getBlocks(ConstBytes content); // none when it is damaged
    // Whatever the blocks don't bring stays as it is in the other content. Nothing when something is damaged.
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
