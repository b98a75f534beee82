#include "console/traffic/received_voices.h"

#include <algorithm>

#include "console/assistants/bulk_assistant.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/traffic/received_files.h"

using namespace DeviceAddress;

namespace {

std::vector<unsigned char> fileDump(const ZebEditorMidi::Address& file, int deviceNumber, const StoredVoice& voice)
{
    ZebEditorMidi::CBulkDump dump;
    dump.setAddress(file);
    dump.setDeviceNumber(deviceNumber);
    dump.setData(BDA::getDataOfFileDump(voice));
    dump.setCheckSum();
    return {dump.msg(), dump.msg() + dump.size()};
}

} // namespace

ReceivedVoices::ReceivedVoices(EditorCore& core, ReceivedFiles& files)
    : m_core(core), m_memory(core.memory), m_files(files)
{
}

std::optional<ReceivedVoices::File> ReceivedVoices::takeBlock(std::span<const unsigned char> dump, bool isDamaged)
{
    BulkTransfer& transfer = m_core.transfer;
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const ArrivingSounds::Arrival arrival = transfer.judge(address, isDamaged);
    const Address file = StoredVoiceTraffic::soundOf(address);
    if (address.high != kFooterHigh || file.high != kFileHigh)
        return std::nullopt;
    if (arrival == ArrivingSounds::ComesAgain) {
        if (!transfer.isSoundAwaited())
            transfer.replies().singleReplied(file);
        if (transfer.replies().isExpected())
            transfer.startTimer();
        return std::nullopt;
    }
    const BDA::VoiceBlocks blocks = transfer.storedVoices().takeBlocks(address);
    const bool isWhole = arrival == ArrivingSounds::Whole;
    if (transfer.storedVoices().isAnswer(file)) {
        checkSentVoice(blocks, isWhole);
        return std::nullopt;
    }
    const VoiceSlot place = *CZebBulkAssistant::placeOfVoice(file);
    const std::optional<StoredVoice> voice = isWhole ? m_core.banks.voiceOfBlocks(place, blocks) : std::nullopt;
    return File{fileDump(file, dump[2], voice.value_or(StoredVoice())), !voice};
}

void ReceivedVoices::checkSentVoice(const BDA::VoiceBlocks& answer, bool isWhole)
{
    switch (m_core.transfer.storedVoices().check(answer, isWhole)) {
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

// Other contents than voices have no blocks, so the editor keeps its own.
bool ReceivedVoices::requestInsteadOf(std::span<const unsigned char> dump)
{
    const Address file = ZebEditorMidi::addressOfDump(dump.data());
    const std::optional<StoredVoice> content = voiceInDump(dump);
    if (content && content->data.empty())
        return false;
    BulkTransfer& transfer = m_core.transfer;
    const bool isRequested = m_memory.assistant()->bulk().hasLastRequested(file) && transfer.isReplyAwaited(true);
    const bool isVoice = CZebBulkAssistant::placeOfVoice(file).has_value();
    if (isVoice && (isRequested || transfer.replies().isSingleExpected(file))) {
        if (!transfer.storedVoices().requestBlocks(file) && isRequested)
            transfer.fail(Bulk::SyncFailed);
        return true;
    }
    if (content && m_memory.assistant()->isReadableFile(file, content->data))
        return false;
    if (isVoice && std::ranges::count(m_unread, file) == 0)
        m_unread.push_back(file);
    m_files.noteMissing();
    return true;
}

// Requests the voices one by one, since the device has no room for many requests. A transfer requests what it needs.
void ReceivedVoices::requestUnread()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.isTransferFree())
        m_unread.clear();
    if (!m_unread.empty())
        m_core.transfer.requestSound(m_unread.front());
}

void ReceivedVoices::requestNextUnread(const Address& file)
{
    if (m_unread.empty() || m_unread.front() != file)
        return;
    m_unread.pop_front();
    requestUnread();
}
