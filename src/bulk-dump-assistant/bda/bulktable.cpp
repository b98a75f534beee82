/*
 * Maps addresses to blocks and decides which blocks may come at a given moment. A static table of
 * address ranges yields the type and index of a block, and the executer creator supplies its
 * executer. A header opens a transfer and is remembered together with the addresses that follow;
 * its type, and for mixing voices the first block, tells which content is accepted until the
 * footer closes it. Requests pass through the same state: a header address is expanded to the
 * header, its blocks and its footer, so answering one replaces a transfer that is being received.
 */
#include "bulk-dump-assistant/bda/bulktable.h"

#include <algorithm>

#include "cma/job_tools/voice_content.h"
#include "cma/models/voice_banks.h"
#include "cma/tables/parameter_indexes.h"
#include "include/device_address_names.h"

namespace BDA {

namespace {

using DeviceAddress::kFooterHigh;
using DeviceAddress::kHeaderHigh;

// Blocks of one type with consecutive addresses.
struct BlockRange {
    // Blocks with consecutive addresses but equal indexes need a row each. File_End therefore has
    // two rows, and both addresses give index 0.
    BlockType type;
    Address first;
    // The number of middle bytes and of low bytes in the range, counted from the first address.
    unsigned char midSum = 1;
    unsigned char lowSum = 1;
    unsigned char firstIndex = 0; // increases with the middle byte

    bool contains(const Address& address) const
    {
        // The sums are ints, so the upper limits can't wrap at 255. File_UserVoice starts at
        // middle byte 0x0A with a midSum of 3 and takes 0x0A, 0x0B and 0x0C, but not 0x0D.
        return address.high == first.high && address.mid >= first.mid && address.mid < first.mid + midSum
               && address.low >= first.low && address.low < first.low + lowSum;
    }
};

// clang-format off

// Voices and multis are sent in this order. A header's footer has the same address, except for the high byte, which is
// one more.
constexpr BlockRange blockRanges[] = {
    {Block_SystemCommon, {0x00, 0x00, 0x00}},
    {Block_SystemMasterEq, {0x00, 0x20, 0x00}},
    {Block_SystemMasterEffect, {0x00, 0x21, 0x00}},
    {Block_SystemSequencer, {0x00, 0x05, 0x00}},
    {Block_SystemMicroTuning, {0x00, 0x30, 0x00}, 8},
    {Block_SystemMicroTuningName, {0x00, 0x50, 0x00}, 8},
    {Block_SystemQuickSetup, {0x00, 0x60, 0x00}, 3},
    {Block_SystemAudioInputPart, {0x00, 0x41, 0x00}, 1, 1, 1},
    {Block_VoiceCommon, {0x40, 0x00, 0x00}},
    {Block_VoiceReverb, {0x40, 0x01, 0x00}},
    {Block_VoiceChorus, {0x40, 0x02, 0x00}},
    {Block_VoiceInsertionA, {0x40, 0x03, 0x00}},
    {Block_VoiceInsertionB, {0x40, 0x04, 0x00}},
    {Block_VoiceControllers, {0x40, 0x06, 0x00}},
    {Block_VoiceArpeggio, {0x40, 0x30, 0x00}},
    {Block_VoiceAudition, {0x40, 0x07, 0x00}},
    {Block_VoiceOscillator, {0x41, 0x00, 0x00}, 8},
    {Block_VoiceFilter, {0x42, 0x00, 0x00}, 8},
    {Block_DrumCommon, {0x46, 0x00, 0x00}},
    {Block_DrumReverb, {0x46, 0x01, 0x00}},
    {Block_DrumChorus, {0x46, 0x02, 0x00}},
    {Block_DrumInsertionA, {0x46, 0x03, 0x00}},
    {Block_DrumInsertionB, {0x46, 0x04, 0x00}},
    {Block_DrumControllers, {0x46, 0x08, 0x00}},
    {Block_DrumArpeggio, {0x46, 0x30, 0x00}},
    {Block_DrumAudition, {0x46, 0x07, 0x00}},
    {Block_DrumKey, {0x47, 0x00, 0x00}, 73},
    {Block_MultiCommon, {0x36, 0x00, 0x00}},
    {Block_MultiReverb, {0x36, 0x01, 0x00}},
    {Block_MultiChorus, {0x36, 0x02, 0x00}},
    {Block_MultiMasterEq, {0x36, 0x10, 0x00}},
    {Block_MultiMasterEffect, {0x36, 0x11, 0x00}},
    {Block_MultiArpeggio, {0x36, 0x30, 0x00}},
    {Block_MultiPart, {0x37, 0x00, 0x00}, 16},
    {Block_MultiPartArpeggio, {0x38, 0x00, 0x00}, 16},
    {Block_MultiAudioInputPart, {0x39, 0x41, 0x00}, 1, 1, 1},
    {File_PresetVoice, {0x0C, 0x00, 0x00}, 8, 128},
    {File_GmVoice, {0x0C, 0x09, 0x00}, 1, 128, 11},
    {File_UserVoice, {0x0C, 0x0A, 0x00}, 3, 128, 8},
    {File_PresetDrumVoice, {0x0C, 0x20, 0x00}, 1, 64, 13},
    {File_GmDrumVoice, {0x0C, 0x21, 0x00}, 1, 1, 12},
    {File_UserDrumVoice, {0x0C, 0x28, 0x00}, 1, 32, 14},
    {File_MixingVoice, {0x0C, 0x31, 0x00}, 1, 16, 15},
    {File_MultiVoice, {0x0C, 0x10, 0x00}, 16, 128},
    {File_Multi, {0x0C, 0x50, 0x00}, 1, 128},
    {File_System, {0x0C, 0x7F, 0x00}},
    {File_End, {0x11, 0x00, 0x00}},
    {File_End, {0x11, 0x01, 0x00}},
    {Header_PresetVoice, {0x0E, 0x00, 0x00}, 8, 128},
    {Header_GmVoice, {0x0E, 0x09, 0x00}, 1, 128},
    {Header_UserVoice, {0x0E, 0x0A, 0x00}, 3, 128},
    {Header_EditedVoice, {0x0E, 0x0F, 0x00}},
    {Header_PresetDrumVoice, {0x0E, 0x20, 0x00}, 1, 64},
    {Header_GmDrumVoice, {0x0E, 0x21, 0x00}},
    {Header_UserDrumVoice, {0x0E, 0x28, 0x00}, 1, 32},
    {Header_EditedDrumVoice, {0x0E, 0x2F, 0x00}},
    {Header_PartVoice, {0x0E, 0x30, 0x00}, 1, 16},
    {Header_MixingVoice, {0x0E, 0x31, 0x00}, 1, 16},
    {Header_Multi, {0x0E, 0x5F, 0x00}},
    {Block_WaveformNames, {0x70, 0x20, 0x00}, 1, 64},
    {Block_ArpeggioNames, {0x70, 0x10, 0x00}, 1, 16},
    {Block_ScreenCapture, {0x51, 0x00, 0x00}},
    {Favorites_PresetVoices, {0x71, 0x00, 0x00}, 8},
    {Favorites_GmVoices, {0x71, 0x09, 0x00}, 1, 1, 11},
    {Favorites_UserVoices, {0x71, 0x0A, 0x00}, 3, 1, 8},
    {Favorites_PresetDrumVoices, {0x71, 0x20, 0x00}, 1, 1, 13},
    {Favorites_GmDrumVoice, {0x71, 0x21, 0x00}, 1, 1, 12},
    {Favorites_UserDrumVoices, {0x71, 0x28, 0x00}, 1, 1, 14},
};

// clang-format on

constexpr BlockType footerOf(BlockType header)
{
    // Works only if the footer types stand in the same order and at the same distances as the
    // header types. A new header type needs its footer at the matching place.
    return static_cast<BlockType>(header + Footer_PresetVoice - Header_PresetVoice);
}

// Whether the block belongs to a transfer that begins with a header.
constexpr bool isPartOfTransfer(BlockType type)
{
    // Relies on the order of the values in BlockType, not on the order of the rows above.
    return type < File_PresetVoice || (type >= Block_VoiceCommon && type <= Block_MultiAudioInputPart);
}

} // namespace

std::optional<BulkBlock> BulkTable::findBulkBlock(const Address& address) const
{
    const bool isFooter = address.high == kFooterHigh;
    // Footers have no rows of their own. Their address is looked up as that of the header, and the
    // type is shifted afterwards.
    const Address registered(isFooter ? kHeaderHigh : address.high, address.mid, address.low);
    const auto* range =
        std::ranges::find_if(blockRanges, [&](const BlockRange& each) { return each.contains(registered); });
    if (range == std::end(blockRanges))
        return std::nullopt;
    UDebug::dumpDummy("found address [ %02x,%02x,%02x ]\n", address.high, address.mid, address.low);
    const auto type = isFooter ? footerOf(range->type) : range->type;
    // The low byte has no influence on the index. Address 0C 0C 05 is in the File_UserVoice range
    // and gives 8 + 0x0C - 0x0A = 10.
    const unsigned char index = range->firstIndex + address.mid - range->first.mid;
    // The block keeps the address that was asked for, so a footer is returned with its own high
    // byte.
    return BulkBlock{address, type, index, m_executers.getExecuter(type, index)};
}

std::optional<BulkBlock> BulkTable::getBulkBlockForBulkDump(const Address& address)
{
    const auto block = findBulkBlock(address);
    // Unknown addresses are noted too, so an unknown block can also count as the first one after a
    // header.
    m_arrived.push_back(address);
    const bool isFirst = m_arrived.size() == 1;
    switch (address.high) {
    case kHeaderHigh:
        // Clears the noted addresses, including that of this header, so that the next block is the
        // first one. An unknown header leaves no transfer open.
        resetHeader();
        m_header = block;
        if (block && block->type == Header_PartVoice)
            m_headerVoiceType = getPartVoiceType(address.low);
        // A first guess from the voice that is present here. A request relies on it, while a
        // received dump corrects it with its first block. It needs m_header, which is why it comes
        // after the assignment.
        m_isMixingVoiceDrum = isDrumVoiceOfMixing();
        return block;
    case kFooterHigh: {
        // Must be found out before resetHeader, which forgets the header it is compared with.
        const bool closes = block && isFooterOfHeader(address);
        resetHeader();
        return closes ? block : std::nullopt;
    }
    case 0x36:
    case 0x37:
    case 0x38:
    case 0x39:
        // Multi blocks need the header of a multi; otherwise the code after the switch ends the
        // transfer.
        if (getAnnouncedContent() == Content::Multi)
            return block;
        break;
    // An unknown block of a voice is ignored, and the transfer goes on.
    case 0x40:
    case 0x41:
    case 0x42:
        // The first block after the header sets the type to normal, and later blocks leave it as
        // it is. If a mixing voice began with a block at 0x46, one at 0x41 is therefore refused.
        m_isMixingVoiceDrum &= !isFirst;
        if (!block || getAnnouncedContent() == Content::NormalVoice)
            return block;
        break;
    case 0x46:
    case 0x47:
        // The counterpart for drum voices: a first block sets the flag, a later one can't change
        // it.
        m_isMixingVoiceDrum |= isFirst;
        if (!block || getAnnouncedContent() == Content::DrumVoice)
            return block;
        break;
    default:
        // The message is for high bytes that are in no row. A known high byte with an unknown
        // middle or low byte returns nothing without it.
        if (std::ranges::none_of(blockRanges, [&](const auto& each) { return each.first.high == address.high; }))
            here().dumpError("error : invalid hi address. [ address = 0x%02X]\n", address.high);
        // Blocks outside a voice or multi need no header, but they end a transfer that is still
        // open.
        resetHeader();
        return block;
    }
    resetHeader();
    return std::nullopt;
}

void BulkTable::resetHeader()
{
    // The two voice type members keep their old values. They say nothing about the content until a
    // new header is set, and that sets them as far as its type needs them.
    m_header.reset();
    m_arrived.clear();
}

std::vector<Address> BulkTable::getMissingBlocks(const Address& footer) const
{
    // Ask before the footer is given to getBulkBlockForBulkDump, because that call forgets the
    // header and the noted addresses.
    if (!isFooterOfHeader(footer))
        return {{kHeaderHigh, footer.mid, footer.low}};
    std::vector<Address> missing;
    for (const BulkBlock& block : getAnnouncedBlocks())
        missing.push_back(block.address);
    // The order of arrival doesn't matter here, and a block that came twice is simply found. For a
    // mixing voice the list already follows the type of the first block.
    std::erase_if(missing, [this](const Address& address) { return std::ranges::count(m_arrived, address) > 0; });
    return missing;
}

bool BulkTable::isFooterOfHeader(const Address& address) const
{
    // The high byte of the argument isn't compared. A match also means that the low byte is that
    // of a known header, so it can be used as a part number below.
    if (!m_header || m_header->address != Address(kHeaderHigh, address.mid, address.low))
        return false;
    // Another voice may have been chosen for the part since the header came.
    if (m_header->type != Header_PartVoice || m_headerVoiceType == getPartVoiceType(address.low))
        return true;
    here().dumpError("This Footer don't much Header!!! \n");
    return false;
}

BulkTable::Content BulkTable::getAnnouncedContent() const
{
    if (!m_header)
        return Content::None;
    switch (m_header->type) {
    case Header_Multi:
        return Content::Multi;
    case Header_PresetDrumVoice:
    case Header_UserDrumVoice:
    case Header_GmDrumVoice:
    case Header_EditedDrumVoice:
        return Content::DrumVoice;
    case Header_PartVoice:
        // Uses the type stored with the header and not the part's present one, so choosing another
        // voice during a transfer doesn't change which blocks are accepted.
        if (m_headerVoiceType == PartVoiceType::Mixing)
            return m_isMixingVoiceDrum ? Content::DrumVoice : Content::NormalVoice;
        return m_headerVoiceType == PartVoiceType::None   ? Content::None
               : m_headerVoiceType == PartVoiceType::Drum ? Content::DrumVoice
                                                          : Content::NormalVoice;
    case Header_MixingVoice:
        return m_isMixingVoiceDrum ? Content::DrumVoice : Content::NormalVoice;
    default:
        // Covers the headers of preset, GM, user and edited normal voices.
        return Content::NormalVoice;
    }
}

BulkTable::PartVoiceType BulkTable::getPartVoiceType(unsigned part) const
{
    // The part comes from the low byte of a Header_PartVoice address, which the table limits to 0
    // to 15.
    const auto& voice = m_tools.getMultiModel().parts[part].voice;
    const unsigned char msb = voice.getValue(CMA::PartVoice::kBankSelectMsb);
    const unsigned char lsb = voice.getValue(CMA::PartVoice::kBankSelectLsb);
    const auto bank = CMA::findVoiceBank(msb, lsb, true);
    if (!bank)
        return PartVoiceType::None;
    // The mixing bank is tested first because its voices can have either type, so the bank alone
    // doesn't tell.
    return *bank == CMA::mixingVoiceBank    ? PartVoiceType::Mixing
           : CMA::isDrumVoiceBank(msb, lsb) ? PartVoiceType::Drum
                                            : PartVoiceType::Normal;
}

// Whether the mixing voice named by the header is a drum voice here. The type of a received voice is known from its
// first block.
bool BulkTable::isDrumVoiceOfMixing() const
{
    if (!m_header)
        return false;
    const unsigned char number = m_header->address.low;
    // The part's voice is in the editing model, whatever its bank. The result matters if the bank
    // is the mixing bank.
    if (m_header->type == Header_PartVoice)
        return m_tools.getVoiceModel(number).getVoiceType() == CMA::VoiceType_Drum;
    if (m_header->type != Header_MixingVoice)
        return false;
    // This voice is read from the stored content, not from an editing model. If there is none, the
    // answer is normal.
    const auto voice =
        m_tools.loadContent(ContSrv::ContType_Voice, m_tools.getVoiceContentNumber(CMA::mixingVoiceBank, number));
    return voice && CMA::typeOfVoiceContent(*voice, m_tools) == CMA::VoiceType_Drum;
}

std::vector<BulkBlock> BulkTable::getBulkBlockHolderForBulkReq(const Address& address)
{
    // For a header this also opens the transfer, which getAnnouncedBlocks and the footer below
    // depend on. For a block of a voice or multi without its header it returns nothing.
    const auto requested = getBulkBlockForBulkDump(address);
    if (!requested) {
        here().dumpError("error : not found bulk block ! [ %02x %02x %02x ]\n", address.high, address.mid, address.low);
        return {};
    }
    if (requested->address.high != kHeaderHigh) {
        // Reached when a transfer is open: its blocks can't be requested one by one, but only
        // through the header.
        if (isPartOfTransfer(requested->type)) {
            here().dumpError("error : invalid bulk req address ! [ blockType = %d ]\n", requested->type);
            return {};
        }
        return {*requested};
    }

    std::vector<BulkBlock> blocks = getAnnouncedBlocks();
    // Happens if the bank of the requested part is unknown, since no content is announced then.
    if (blocks.empty()) {
        here().dumpError("error : invalid bank Type ! [ bank = %d ] \n", static_cast<int>(m_headerVoiceType));
        return {};
    }
    // A normal voice gives 8 common blocks and 2 for each of its 8 elements. With header and
    // footer that makes 26 blocks.
    blocks.insert(blocks.begin(), *requested);
    // Looking up the footer in this way also closes the transfer that the header opened.
    const auto footer = getBulkBlockForBulkDump({kFooterHigh, address.mid, address.low});
    if (!footer) {
        here().dumpError("error : not found footer bulk block !\n");
        return {};
    }
    blocks.push_back(*footer);
    return blocks;
}

std::vector<BulkBlock> BulkTable::getBlocksOfVoice(CMA::VoiceType type) const
{
    std::vector<BulkBlock> blocks;
    const bool isDrum = type == CMA::VoiceType_Drum;
    addBlocks(blocks, isDrum ? 0x46 : 0x40, isDrum ? 0x46 : 0x40);
    // Elements have two high bytes, for oscillator and filter, while drum keys have one.
    addBlocks(blocks, isDrum ? 0x47 : 0x41, isDrum ? 0x47 : 0x42);
    return blocks;
}

// The blocks that come between the header of a sound and its footer.
std::vector<BulkBlock> BulkTable::getAnnouncedBlocks() const
{
    std::vector<BulkBlock> blocks;
    switch (getAnnouncedContent()) {
    case Content::NormalVoice:
        return getBlocksOfVoice(CMA::VoiceType_Normal);
    case Content::DrumVoice:
        return getBlocksOfVoice(CMA::VoiceType_Drum);
    case Content::Multi:
        // One call for each high byte puts the blocks of all 16 parts at 0x37 before the arpeggio
        // blocks at 0x38, instead of alternating them.
        for (unsigned char high = 0x36; high <= 0x39; ++high)
            addBlocks(blocks, high, high);
        break;
    case Content::None:
        break;
    }
    return blocks;
}

// Appends all blocks from one high byte to the other. The blocks of one element stand together.
void BulkTable::addBlocks(std::vector<BulkBlock>& blocks, unsigned char firstHigh, unsigned char lastHigh) const
{
    // Must not be less than the largest midSum in the table, or the last blocks of that row would
    // be left out.
    constexpr unsigned char longest = 73; // the keys of a drum voice
    // The steps form the outer loop so that the rows alternate: 41 00, 42 00, 41 01, 42 01 and so
    // on up to 42 07. Rows with a midSum of 1 contribute in step 0 alone.
    for (unsigned char step = 0; step < longest; ++step) {
        for (const BlockRange& range : blockRanges) {
            const auto& [high, mid, low] = range.first;
            // The address is built from a row of the table, so findBulkBlock has a result to
            // dereference. Just the first low byte of a row is used, which suffices because the
            // voice and multi rows have a lowSum of 1.
            if (high >= firstHigh && high <= lastHigh && step < range.midSum)
                blocks.push_back(*findBulkBlock({high, static_cast<unsigned char>(mid + step), low}));
        }
    }
}

} // namespace BDA
