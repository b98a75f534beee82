#include "console/device/stored_voice_traffic.h"

#include <algorithm>

#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/assistants/zeb_assistant.h"
#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using BDA::VoiceBlock;
using BDA::VoiceBlocks;

namespace {

bool isOfMixing(const ZebEditorMidi::Address& file)
{
    return file.mid == kMixingVoiceFile.mid;
}

} // namespace

StoredVoiceTraffic::Address StoredVoiceTraffic::soundOf(const Address& dump)
{
    if (dump.high != kHeaderHigh && dump.high != kFooterHigh)
        return dump;
    const Address file = fileOf(dump);
    return CZebBulkAssistant::placeOfVoice(file) ? file : headerOf(dump);
}

HRESULT StoredVoiceTraffic::request(const Address& sound)
{
    forgetRequest();
    ZebEditorMidi::CBulkDumpRequest message;
    message.setAddress(CZebBulkAssistant::addressToRequest(sound));
    message.setDeviceNumber(m_memory.deviceNumber());
    return m_memory.MAPI_writeMIDI(message.msg(), message.size());
}

bool StoredVoiceTraffic::requestBlocks(const Address& file)
{
    if (m_requestedBlocks == file)
        return true; // the file was repeated on its way
    const bool isSent = request(headerOf(file)) == S_OK;
    m_requestedBlocks = file;
    return isSent;
}

// The device takes voices of the mixing only while it plays a multi.
bool StoredVoiceTraffic::send(const Address& file, VoiceBlocks blocks)
{
    m_sent.reset();
    if (isOfMixing(file) && m_memory.isVoiceMode())
        return false;
    m_sent = {file, std::move(blocks), m_device.panelActionSum(), false, {}};
    return sendBlocks();
}

bool StoredVoiceTraffic::sendBlocks()
{
    const auto send = [this](const Address& address, std::span<const unsigned char> data) {
        ZebEditorMidi::CBulkDump dump;
        dump.setAddress(address);
        dump.setDeviceNumber(m_memory.deviceNumber());
        dump.setData(data);
        dump.setCheckSum();
        return m_memory.MAPI_writeMIDI(dump.msg(), dump.size()) >= S_OK;
    };
    m_sent->isAcknowledged = false;
    const Address header = headerOf(m_sent->file);
    return send(header, {})
           && std::ranges::all_of(m_sent->blocks,
                                  [&](const VoiceBlock& block) { return send(block.address, block.data); })
           && send(footerOf(header), {});
}

void StoredVoiceTraffic::acknowledged()
{
    if (!std::exchange(m_sent->isAcknowledged, true))
        request(headerOf(m_sent->file));
}

// If the answer differs from the voice, the voice is sent once more. If it then differs in the same way, this device
// keeps the voice like that, since no line loses the same bytes twice. After an action at the panel, nothing is sent
// again: it could replace a voice that was stored there.
StoredVoiceTraffic::Check StoredVoiceTraffic::check(const VoiceBlocks& answer, bool isWhole)
{
    const auto wasSent = [this](const VoiceBlock& block) { return std::ranges::count(m_sent->blocks, block) > 0; };
    if (isWhole && (std::ranges::all_of(answer, wasSent) || m_sent->otherAnswer == answer)) {
        m_sent.reset();
        return Check::Taken;
    }
    const bool isFirst = !m_sent->otherAnswer;
    m_sent->otherAnswer = isWhole ? answer : VoiceBlocks();
    if (isFirst && m_sent->panelActionSum == m_device.panelActionSum() && sendBlocks())
        return Check::SentAgain;
    m_sent.reset();
    return Check::NotTaken;
}

bool StoredVoiceTraffic::forgetSent()
{
    const std::optional<Sent> sent = std::exchange(m_sent, std::nullopt);
    return sent && sent->isAcknowledged;
}

// A damaged dump counts as a part of the voice that is arriving, since its address may be wrong.
bool StoredVoiceTraffic::take(std::span<const unsigned char> dump, bool isDamaged)
{
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const bool isEnd = address.high != kFileHigh && soundOf(address).high == kFileHigh;
    if (address.high == kHeaderHigh) {
        m_arriving = isEnd ? std::optional(fileOf(address)) : std::nullopt;
        m_requestedBlocks.reset();
        m_blocks.clear();
    }
    if (!m_arriving || !(isOfVoice(address) || isDamaged))
        return isEnd;
    if (!isDamaged) {
        const auto data = dump.subspan(BDA::DumpHeaderSize, dump.size() - BDA::DumpFrameSize);
        std::erase_if(m_blocks, [&](const VoiceBlock& block) { return block.address == address; }); // repeated
        m_blocks.push_back({address, {data.begin(), data.end()}});
    }
    return true;
}

// The mixing bank has normal voices and drum voices, so there the blocks tell the type.
std::vector<StoredVoiceTraffic::Address> StoredVoiceTraffic::expectedBlocks() const
{
    const bool isDrum =
        isOfMixing(*m_arriving) ? BDA::isOfDrumVoice(m_blocks) : m_arriving->mid == kUserDrumVoiceFile.mid;
    return m_memory.assistant()->bulk().voiceBlockConverter().getAddresses(isDrum ? CMA::VoiceType_Drum
                                                                                  : CMA::VoiceType_Normal);
}

std::vector<StoredVoiceTraffic::Address> StoredVoiceTraffic::missingBlocks(const Address& footer) const
{
    if (m_arriving != fileOf(footer))
        return {headerOf(footer)};
    std::vector<Address> missing = expectedBlocks();
    std::erase_if(missing, [this](const Address& address) {
        return std::ranges::count(m_blocks, address, &VoiceBlock::address) > 0;
    });
    return missing;
}

VoiceBlocks StoredVoiceTraffic::takeBlocks(const Address& footer)
{
    VoiceBlocks blocks;
    for (const Address& address : m_arriving == fileOf(footer) ? expectedBlocks() : std::vector<Address>()) {
        const auto block = std::ranges::find(m_blocks, address, &VoiceBlock::address);
        if (block != m_blocks.end())
            blocks.push_back(std::move(*block));
    }
    m_arriving.reset();
    return blocks;
}
