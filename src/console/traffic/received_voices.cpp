#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/library/editor_core.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

// The user's stored voices: they go over the line as blocks, and the rest of the editor gets them as files.

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

std::vector<unsigned char> fileDump(const Address& file, int deviceNumber, const StoredVoice& voice)
{
    ZebEditorMidi::CBulkDump dump;
    dump.setAddress(file);
    dump.setDeviceNumber(deviceNumber);
    dump.setData(BDA::getDataOfFileDump(voice));
    dump.setCheckSum();
    return {dump.msg(), dump.msg() + dump.size()};
}

} // namespace

void CMidiReceive::receiveAcknowledge()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_voiceTraffic.awaitsCheck()) {
        m_core.transfer.countReply(false);
        return;
    }
    m_voiceTraffic.acknowledged();
    m_core.transfer.startTimer();
}

// Collects the blocks of a stored voice. After the last one, the voice goes on as a file.
bool CMidiReceive::receiveVoiceBlock(std::span<const unsigned char> dump, bool isDamaged)
{
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const ArrivingSounds::Arrival arrival = checkArrival({dump, isDamaged, {}});
    const Address file = StoredVoiceTraffic::soundOf(address);
    if (address.high != kFooterHigh || file.high != kFileHigh)
        return true;
    if (arrival == ArrivingSounds::ComesAgain) {
        if (!isSoundAwaited())
            m_replies.singleReplied(file);
        if (m_replies.isExpected())
            m_core.transfer.startTimer();
        return true;
    }
    const BDA::VoiceBlocks blocks = m_voiceTraffic.takeBlocks(address);
    const bool isWhole = arrival == ArrivingSounds::Whole;
    if (m_voiceTraffic.isAnswer(file)) {
        checkSentVoice(blocks, isWhole);
        return true;
    }
    const VoiceSlot place = *CZebBulkAssistant::placeOfVoice(file);
    const std::optional<StoredVoice> voice = isWhole ? m_core.banks.voiceOfBlocks(place, blocks) : std::nullopt;
    const auto bytes = fileDump(file, dump[2], voice.value_or(StoredVoice()));
    takeDump({bytes, !voice, voice ? ArrivingSounds::Whole : ArrivingSounds::Lost});
    if (!m_unreadVoices.empty() && m_unreadVoices.front() == file) {
        m_unreadVoices.pop_front();
        requestUnreadVoice();
    }
    return true;
}

void CMidiReceive::checkSentVoice(const BDA::VoiceBlocks& answer, bool isWhole)
{
    switch (m_voiceTraffic.check(answer, isWhole)) {
    case StoredVoiceTraffic::Check::Taken:
        m_core.transfer.countReply(false);
        break;
    case StoredVoiceTraffic::Check::SentAgain:
        m_core.transfer.startTimer();
        break;
    case StoredVoiceTraffic::Check::NotTaken:
        m_core.transfer.fail(Bulk::ChecksumError);
    }
}

// Drops a file that the device has sent in its own layout, which the editor can't read. If it is a voice, the blocks
// are requested: at once if the editor has asked for this voice, else when all files have come. Other contents have no
// blocks, so the editor keeps its own.
bool CMidiReceive::requestInsteadOfFile(std::span<const unsigned char> dump)
{
    const Address file = ZebEditorMidi::addressOfDump(dump.data());
    const std::optional<StoredVoice> content = voiceInDump(dump);
    if (content && content->data.empty())
        return false;
    const bool isRequested =
        m_memory.assistant()->bulk().hasLastRequested(file) && m_core.transfer.isReplyAwaited(true);
    const bool isVoice = CZebBulkAssistant::placeOfVoice(file).has_value();
    if (isVoice && (isRequested || m_replies.isSingleExpected(file))) {
        if (!m_voiceTraffic.requestBlocks(file) && isRequested)
            m_core.transfer.fail(Bulk::SyncFailed);
        return true;
    }
    if (content && m_memory.assistant()->isReadableFile(file, content->data))
        return false;
    if (isVoice && std::ranges::count(m_unreadVoices, file) == 0)
        m_unreadVoices.push_back(file);
    m_isMemoryDamaged = true;
    return true;
}

// Requests the voices one by one, since the device has no room for many requests. A transfer requests what it needs.
void CMidiReceive::requestUnreadVoice()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.isTransferFree())
        m_unreadVoices.clear();
    if (!m_unreadVoices.empty())
        requestDump(m_unreadVoices.front());
}
