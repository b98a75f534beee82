#include <algorithm>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/stored_voice.h"
#include "console/assistants/voice_slot.h"
#include "console/frame/editor_memory.h"
#include "include/device_address_names.h"

// What is stored here, and what a device tells of it in blocks, which don't say everything: the settings of a vocoder
// are in none of them.

using BDA::VoiceBlock;
using BDA::VoiceBlocks;

namespace {

// Each device has its own idea of what a new voice plays with.
bool isEffectOrArpeggio(const VoiceBlock& block)
{
    const auto& [high, mid, low] = block.address;
    const bool isCommon = high == 0x40 || high == 0x46;
    return isCommon && ((mid >= 0x01 && mid <= 0x04) || mid == DeviceAddress::kVoiceArpeggioType.mid);
}

} // namespace

// A voice that only a device can read goes there as it is.
QByteArray EditorMemory::toldOfVoice(const ByteImage& voice)
{
    QByteArray told;
    const auto append = [&](const ByteImage& data) {
        told.append(reinterpret_cast<const char*>(data.data()), std::ssize(data));
    };
    const VoiceBlocks blocks = assistant()->voiceBlockConverter().getBlocks(voice);
    std::ranges::for_each(blocks, append, &VoiceBlock::data);
    if (blocks.empty())
        append(voice);
    return told;
}

// A voice that has only gone there and back is the one that is here. Of another version of it, people haven't changed
// at the device what no block tells, either.
std::optional<StoredVoice> EditorMemory::voiceOfBlocks(const VoiceSlot& place, const VoiceBlocks& blocks)
{
    if (blocks.empty())
        return std::nullopt;
    BDA::VoiceBlockConverter& converter = assistant()->voiceBlockConverter();
    const StoredVoice own = storedVoice(place);
    const auto isIn = [&](const VoiceBlocks& others) {
        return [&](const VoiceBlock& block) { return std::ranges::count(others, block) > 0; };
    };
    if (std::ranges::all_of(blocks, isIn(converter.getBlocks(own.data))))
        return own;

    const ByteImage& unused = m_unusedVoices[BDA::isOfDrumVoice(blocks) ? CMA::drumUserBank : CMA::normalUserBanks[0]];
    const VoiceBlocks initial = converter.getBlocks(unused);
    const auto isOfBlankPlace = [&](const VoiceBlock& block) {
        return isEffectOrArpeggio(block) || isIn(initial)(block);
    };
    if (place.bank != int(CMA::mixingVoiceBank) && std::ranges::all_of(blocks, isOfBlankPlace))
        return converter.getContent(initial, unused);
    const auto voice = converter.getContent(blocks, unused);
    const bool isVersionOfOwn = voice && plainName(*voice) == plainName(own);
    const auto version = isVersionOfOwn ? converter.getContent(blocks, own.data) : std::nullopt;
    return version ? version : voice; // there may be none here, or one that can't be read
}
