#include "bulk-dump-assistant/bda/voiceblockconverter.h"

#include <algorithm>

#include "cma/job_tools/voice_content.h"
#include "include/device_address_names.h"

namespace BDA {

bool isOfDrumVoice(const VoiceBlocks& blocks)
{
    return !blocks.empty() && blocks.front().address.high >= DeviceAddress::kDrumVoiceArpeggioType.high;
}

bool VoiceBlockConverter::readContent(ConstBytes content)
{
    m_state.temporaryModel.reset(m_tools.createTemporaryModel());
    ContSrv::Data data(content.size());
    data.write(content.data(), content.size());
    return CMA::readVoiceContent(data, *m_state.temporaryModel, 0);
}

std::vector<Address> VoiceBlockConverter::getAddresses(CMA::VoiceType type) const
{
    std::vector<Address> addresses;
    std::ranges::transform(m_table.getBlocksOfVoice(type), std::back_inserter(addresses), &BulkBlock::address);
    return addresses;
}

VoiceBlocks VoiceBlockConverter::getBlocks(ConstBytes content)
{
    if (!readContent(content))
        return {};
    VoiceBlocks blocks;
    const auto type = CMA::VoiceType(m_state.temporaryModel->getVoiceModel(0).getVoiceType());
    for (const BulkBlock& block : m_table.getBlocksOfVoice(type)) {
        blocks.push_back({block.address, {}});
        if (isFailure(block.getData(blocks.back().data)))
            return {};
    }
    return blocks;
}

std::optional<ContentOfFileDump> VoiceBlockConverter::getContent(const VoiceBlocks& blocks, ConstBytes other)
{
    if (!readContent(other))
        return std::nullopt;
    for (const auto& [address, data] : blocks) {
        const auto block = m_table.findBulkBlock(address);
        if (!block || isFailure(block->setBulkDumpMessage(data)))
            return std::nullopt;
    }
    // The models may contain values of the other voice that this one doesn't use. Reading the new content removes them.
    if (!readContent(writeContent()))
        return std::nullopt;
    std::string name = m_tools.getContentName(m_state.temporaryModel->getVoiceModel(0));
    name.erase(name.find_last_not_of(' ') + 1); // devices fill names up with blanks
    return ContentOfFileDump{name, writeContent()};
}

Frame VoiceBlockConverter::writeContent()
{
    ContSrv::Data content;
    CMA::writeVoiceContent(content, *m_state.temporaryModel, 0);
    return {content.getPayload(), content.getPayload() + content.getSize()};
}

} // namespace BDA
