#include "console/traffic/received_dumps.h"

#include <algorithm>
#include <utility>

#include "console/assistants/bulk_assistant.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/name_map/update_pause.h"
#include "console/sync/after_sleep.h"
#include "console/sync/sync_managers.h"

using namespace DeviceAddress;

namespace {

bool contains(const auto& addresses, const Address& address)
{
    return std::ranges::find(addresses, address) != addresses.end();
}

// True for a dump that answers a request alone, or is the last one of an answer.
bool endsReply(const Address& address)
{
    return address.high == kFooterHigh || address.high == kFileHigh || address.high == kFavoritesHigh
           || address == kMasterEq || address == kMasterEffect || address == kAudioInputPart
           || contains(kMicroTunings, address) || contains(kMicroTuningNames, address)
           || contains(kQuickSetups, address);
}

// The checksum alone misses lost bytes that add up to zero.
bool isDumpDamaged(std::span<const unsigned char> dump)
{
    const std::size_t dataLength = dump[5] * 128 + dump[6];
    return dump.size() != dataLength + BDA::DumpFrameSize
           || !ZebEditorMidi::isCheckSumValid(static_cast<int>(dump.size()), dump.data());
}

} // namespace

ReceivedDumps::ReceivedDumps(EditorCore& core, EditorDocument& document, AfterSleep& afterSleep)
    : m_core(core), m_memory(core.memory), m_transfer(core.transfer), m_afterSleep(afterSleep), m_rule(core, document),
      m_files(core), m_voices(core, m_files), m_damageMessage(core.memory, document)
{
}

Address ReceivedDumps::Dump::address() const
{
    return ZebEditorMidi::addressOfDump(bytes.data());
}

void ReceivedDumps::receive(std::span<const unsigned char> dump)
{
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const bool isDamaged = isDumpDamaged(dump);
    if (address.high == kBulkEnd.high && !isDamaged)
        m_voices.requestUnread();
    if (address != kMemoryEnd || isDamaged)
        m_files.noteOfMemory(address, isDamaged);
    else if (!m_files.takeEndOfMemory())
        return;

    const std::lock_guard lock(*m_memory.mutex());
    if (std::exchange(m_last, address) == address && address.high == kFooterHigh)
        return; // Repeated on its way: it would look like a sound without blocks, and be requested for ever.
    AwaitedReplies& replies = m_transfer.replies();
    const Address sound = StoredVoiceTraffic::soundOf(address);
    const bool isAwaited = m_transfer.isSoundAwaited() || replies.isSingleExpected(sound);
    if (m_afterSleep.takeDump(dump, isDamaged, isAwaited))
        return; // first, since this dump is none of the replies that are counted
    if (address.high == kHeaderHigh) {
        m_isUnasked = !isAwaited && address == sound; // Of a stored voice, `sound` is its place.
        if (m_isUnasked)
            m_core.edited.copyBefore();
    }
    if (replies.skipUnwanted(endsReply(address), std::chrono::steady_clock::now())) {
        if (const std::optional<int> part = partThatGets(address))
            m_core.voiceChanges.end(*part, true); // nothing more comes
    } else if (m_transfer.storedVoices().take(dump, isDamaged)) {
        const std::optional<ReceivedVoices::File> voice = m_voices.takeBlock(dump, isDamaged);
        if (!voice)
            return;
        take({voice->dump, voice->isDamaged, voice->isDamaged ? ArrivingSounds::Lost : ArrivingSounds::Whole});
        m_voices.requestNextUnread(StoredVoiceTraffic::soundOf(address));
    } else if (address.high != kFileHigh || isDamaged || !m_voices.requestInsteadOf(dump)) {
        take({dump, isDamaged, {}});
    }
    if (address.high == kFooterHigh && std::exchange(m_isUnasked, false))
        m_core.edited.saveNeededCopies(); // at once, since later edits would look like another sound
}

void ReceivedDumps::take(const Dump& dump)
{
    const Address address = dump.address();
    if (isMissingVoice(address)) {
        takeMissingVoice(dump);
        return;
    }
    const bool isRequested = m_memory.assistant()->bulk().hasLastRequested(address);
    if (address.high == kFileHigh && takeOtherContent(dump, isRequested))
        return;
    const bool isForSync = m_transfer.isSyncReceiving();
    if (isForSync && address.high == kFileHigh)
        storeFiles(); // those before this one, even if the transfer fails now
    const auto arrival = dump.isDamaged && isForSync ? ArrivingSounds::Lost : judge(dump);
    if (arrival == ArrivingSounds::Lost && isForSync) {
        m_transfer.fail(Bulk::ChecksumError);
        return;
    }
    if (!dump.isDamaged && withhold(dump.bytes))
        return;
    if (arrival == ArrivingSounds::Lost)
        m_damageMessage.show(StoredVoiceTraffic::soundOf(address));

    bool isTaken = true;
    if (arrival == ArrivingSounds::ComesAgain) { // without its end, the sound changes nothing
        if (const std::optional<int> part = partThatGets(address))
            m_core.voiceChanges.begin(*part);
    } else if (!dump.isDamaged) {
        if (isRequested && address == kEditedMultiHeader && m_memory.transferHolder() == TransferHolder::Fetch)
            m_core.device.noteTransferBegun(); // Sounds that were chosen before come with this multi.
        isTaken = feed(dump.bytes);
    }
    if (endsReply(address))
        endReply(address, arrival, isTaken);
}

ArrivingSounds::Arrival ReceivedDumps::judge(const Dump& dump)
{
    return dump.arrival ? *dump.arrival : m_transfer.judge(dump.address(), dump.isDamaged);
}

// Takes a file that is not for the editor's memory: a voice that is only read, or an answer that comes too late.
bool ReceivedDumps::takeOtherContent(const Dump& dump, bool isRequested)
{
    if (m_transfer.isReadingStoredVoices()) {
        if (dump.isDamaged || (isRequested && !m_core.sender.receiveVoice(dump.bytes)))
            m_transfer.fail(Bulk::ChecksumError);
        else if (isRequested) // Otherwise it is repeated on its way, or an earlier answer.
            m_transfer.countReply(true);
        return true;
    }
    if (isRequested && !m_transfer.isReplyAwaited(true) && !m_memory.isOnline()) {
        // The answer is late: the user has read already that nothing has changed. The next such file is no answer.
        m_memory.assistant()->bulk().forgetLastRequest();
        m_files.noteMissing();
        return true;
    }
    return false;
}

void ReceivedDumps::endReply(const Address& end, ArrivingSounds::Arrival arrival, bool isTaken)
{
    const Address sound = StoredVoiceTraffic::soundOf(end);
    if (!m_transfer.isSoundAwaited()) {
        m_transfer.replies().singleReplied(sound);
        return;
    }
    if (arrival == ArrivingSounds::ComesAgain) {
        m_transfer.startTimer();
        return;
    }
    if (!m_memory.assistant()->bulk().takeAwaited(sound))
        return; // repeated on its way, late from the transfer before, or of a voice that was chosen at the panel
    if (isTaken)
        m_transfer.countReply(true);
    else
        m_transfer.fail(Bulk::SyncFailed);
}

// Keeps a voice of the device out of the editor if a transfer without a click must not replace the editor's own, even
// if the voice arrives twice.
bool ReceivedDumps::withhold(std::span<const unsigned char> file)
{
    const Address address = ZebEditorMidi::addressOfDump(file.data());
    const std::optional<VoiceSlot> place = CZebBulkAssistant::placeOfVoice(address);
    const std::optional<StoredVoice> voice = place ? voiceInDump(file) : std::nullopt;
    if (!voice)
        return false;
    using enum CAutoSyncManager::Arrival;
    auto arrival = Taken;
    const TransferHolder holder = m_memory.transferHolder();
    if (holder == TransferHolder::AutoSync) {
        arrival = m_memory.autoSyncManager()->judge(*place, *voice, file);
        if (arrival == Taken)
            feedWaitingVoices();
    } else if (holder == TransferHolder::Fetch && place->bank == int(CMA::mixingVoiceBank)
               && !m_rule.mayFollowPanel(place->program, *voice)) {
        m_core.device.noteOtherChosen(KnownDevice::mixingVoice(place->program));
        arrival = Seen;
    }
    if (arrival == Seen || arrival == Waits)
        endReply(address, ArrivingSounds::Whole, true);
    if (arrival == Refused)
        m_transfer.fail(Bulk::OtherVoices);
    return arrival != Taken;
}

void ReceivedDumps::feedWaitingVoices()
{
    for (const CAutoSyncManager::Dump& dump : m_memory.autoSyncManager()->takeWaiting()) {
        if (!feed(dump))
            m_transfer.fail(Bulk::SyncFailed);
    }
}

// Gives the dump to the bulk dump assistant. Returns whether it could take it.
bool ReceivedDumps::feed(std::span<const unsigned char> dump)
{
    const int length = static_cast<int>(dump.size());
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const std::optional<int> part = partThatGets(address);
    const bool isAskedFor = part && m_transfer.replies().isSingleExpected(StoredVoiceTraffic::soundOf(address));
    const ModeImages heard = isAskedFor ? m_core.modes.soundOf(m_memory.isVoiceMode()) : ModeImages();
    const QByteArray arpeggio = isAskedFor ? m_memory.assistant()->arrivingArpeggioData(address) : QByteArray();
    const int settingsEdited = m_memory.value("kEditFlag/kGlobal");
    bool isAccepted = false;
    {
        const UpdatePause pause(m_memory);
        std::optional<SwitchedOff> notesNothing;
        if (!m_isUnasked)
            notesNothing.emplace(m_memory.afterChange().notesEdits);
        isAccepted = address.high == kBulkEnd.high ? m_files.store(length, dump.data())
                                                   : m_memory.assistant()->feedBulkDump(length, dump.data());
        if (part)
            m_core.soundOfDevice.takeVoice(*part, heard, arpeggio);
        if (m_transfer.isSyncReceiving())
            m_memory.setValue("kEditFlag/kGlobal", settingsEdited); // A synchronisation is no edit.
    }
    if (isAskedFor && m_core.modes.soundOf(m_memory.isVoiceMode()) != heard)
        requestMissingVoice(*part); // first: callers that wait for the change look into that place then
    if (part)
        m_core.voiceChanges.end(*part, true);
    if (isAccepted && address.high == kFavoritesHigh) {
        m_memory.setValue("kEditFlag/kAll", 1);
        m_memory.editorSignals()->emitVoicesReceived();
    }
    if (address.high == kFileHigh)
        m_files.add(address);
    return isAccepted && m_memory.assistant()->bulk().dumps().hasTakenDump();
}

// The part whose voice ends with this dump. In voice mode, a voice that was only synchronised doesn't count.
std::optional<int> ReceivedDumps::partThatGets(const Address& voiceEnd) const
{
    if (voiceEnd == kPartVoiceFooter.plusLow(voiceEnd.low))
        return voiceEnd.low & 0x0F;
    const bool isPlayedAlone = voiceEnd == footerOf(kEditedVoiceHeader) || voiceEnd == footerOf(kEditedDrumVoiceHeader);
    const bool isNew = m_core.voiceChanges.isPending(0)
                       || m_transfer.replies().isSingleExpected(StoredVoiceTraffic::soundOf(voiceEnd));
    return isPlayedAlone && isNew ? std::optional(0) : std::nullopt;
}

// Fetches the voice that the part plays into the editor's bank, if its place is blank there. Without it, the blank
// voice would be stored or renamed.
void ReceivedDumps::requestMissingVoice(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
    const std::optional<Address> file = place ? CZebBulkAssistant::fileOfVoice(*place) : std::nullopt;
    if (file && m_memory.isUnused(*place) && !m_transfer.isSoundAwaited())
        m_transfer.requestSound(*file, AwaitedReplies::Use::MissingVoice);
}

// A transfer that asks for the same voice takes the first answer, since the second one may have got lost.
bool ReceivedDumps::isMissingVoice(const Address& file) const
{
    const bool isOfTransfer = m_transfer.isReplyAwaited(true) && m_memory.assistant()->bulk().hasLastRequested(file);
    return !isOfTransfer && m_transfer.replies().useOf(file) == AwaitedReplies::Use::MissingVoice;
}

void ReceivedDumps::takeMissingVoice(const Dump& dump)
{
    const Address file = dump.address();
    const ArrivingSounds::Arrival arrival = judge(dump);
    m_transfer.replies().singleReplied(file);
    if (arrival == ArrivingSounds::ComesAgain)
        return;
    const std::optional<StoredVoice> voice = dump.isDamaged ? std::nullopt : voiceInDump(dump.bytes);
    if (voice)
        m_core.store.takeMissingVoice(*CZebBulkAssistant::placeOfVoice(file), *voice);
    else
        m_damageMessage.show(file);
}
