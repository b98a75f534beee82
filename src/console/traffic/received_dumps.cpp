#include <algorithm>

#include <QCoreApplication>
#include <QMessageBox>

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/assistants/voice_slot.h"
#include "console/device/synchronous_bulk_sender.h"
#include "console/documents/editor_document.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/name_map/update_pause.h"
#include "console/sync/sync_managers.h"
#include "console/traffic/midi_receive.h"
#include "include/client_services.h"
#include "include/device_address_names.h"

// Sounds come as many dumps between a header and a footer, stored contents as files, which are one dump each. Any of
// them may get damaged or lost on its way.

using namespace DeviceAddress;
using ZebEditorMidi::Address;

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

} // namespace

bool CMidiReceive::receiveBulkDump(int length, const unsigned char* message)
{
    const Address address = ZebEditorMidi::addressOfDump(message);
    const int dataLength = message[5] * 128 + message[6];
    // The checksum alone misses lost bytes that add up to zero.
    const bool isDamaged =
        length != dataLength + int(BDA::DumpFrameSize) || !ZebEditorMidi::isCheckSumValid(length, message);
    if (address.high == kBulkEnd.high && !isDamaged)
        requestUnreadVoice();
    if (dropEndOfDamagedMemory(address, isDamaged))
        return true;

    const std::lock_guard lock(*m_memory.mutex());
    if (std::exchange(m_lastDump, address) == address && address.high == kFooterHigh)
        return true; // Repeated on its way: it would look like a sound without blocks, and be requested for ever.
    const std::span dump(message, static_cast<std::size_t>(length));
    const bool isAwaited = isSoundAwaited() || m_replies.isSingleExpected(StoredVoiceTraffic::soundOf(address));
    if (m_afterSleep.takeDump(dump, isDamaged, isAwaited))
        return true; // first, since this dump is none of the replies that are counted
    if (m_replies.skipUnwanted(endsReply(address), std::chrono::steady_clock::now())) {
        if (const std::optional<int> part = partThatGets(address))
            m_core.voiceChanges.end(*part, true); // nothing more comes
        return true;
    }
    if (m_voiceTraffic.take(dump, isDamaged))
        return receiveVoiceBlock(dump, isDamaged);
    if (address.high == kFileHigh && !isDamaged && requestInsteadOfFile(dump))
        return true;
    return takeDump({dump, isDamaged, {}});
}

bool CMidiReceive::takeDump(const ReceivedDump& dump)
{
    const Address address = dump.address();
    if (isMissingVoice(address)) {
        receiveMissingVoice(dump);
        return true;
    }
    const bool isDamaged = dump.isDamaged;
    const bool isRequested = m_memory.assistant()->bulk().hasLastRequested(address);
    if (address.high == kFileHigh && takeOtherContent(dump.bytes, isDamaged, isRequested))
        return true;
    const bool isForSync = isAwaitedBySync();
    if (isForSync && address.high == kFileHigh)
        endReceivedFileDumps(); // stores the files before this one, even if the transfer fails now
    const auto arrival = isDamaged && isForSync ? ArrivingSounds::Lost : checkArrival(dump);
    if (arrival == ArrivingSounds::Lost && isForSync) {
        m_core.transfer.fail(Bulk::ChecksumError);
        return true;
    }
    if (!isDamaged && withholdVoice(address, dump.bytes))
        return true;
    if (arrival == ArrivingSounds::Lost)
        tellOfDamagedSound(StoredVoiceTraffic::soundOf(address));

    bool accepted = true;
    bool isTaken = true;
    if (arrival == ArrivingSounds::ComesAgain) { // without its end, the sound changes nothing
        if (const std::optional<int> part = partThatGets(address))
            m_core.voiceChanges.begin(*part);
    } else if (!isDamaged) {
        if (isRequested && address == kEditedMultiHeader && isFetching())
            m_core.device.noteTransferBegun(); // Sounds that were chosen before come with this multi.
        accepted = feedDump(static_cast<int>(dump.bytes.size()), dump.bytes.data());
        isTaken = accepted && m_memory.assistant()->bulk().dumps().hasTakenDump();
    }
    if (endsReply(address))
        replyEnded(address, arrival, isTaken);
    return accepted;
}

// Takes a file that is not for the editor's memory: a voice that is only read, or an answer that comes too late.
bool CMidiReceive::takeOtherContent(std::span<const unsigned char> dump, bool isDamaged, bool isRequested)
{
    if (isReadingStoredVoices()) {
        if (isDamaged || (isRequested && !m_core.sender.receiveVoice(dump)))
            m_core.transfer.fail(Bulk::ChecksumError);
        else if (isRequested) // Otherwise it is repeated on its way, or an earlier answer.
            m_core.transfer.countReply(true);
        return true;
    }
    if (isRequested && !m_core.transfer.isReplyAwaited(true) && !m_memory.isOnline()) {
        // The answer is late: the user has read already that nothing has changed. The next such file is no answer.
        m_memory.assistant()->bulk().forgetLastRequest();
        m_isMemoryDamaged = true; // if a memory comes, its end must not remove what is kept here
        return true;
    }
    return false;
}

void CMidiReceive::replyEnded(const Address& end, ArrivingSounds::Arrival arrival, bool isTaken)
{
    const Address sound = StoredVoiceTraffic::soundOf(end);
    if (!isSoundAwaited()) {
        m_replies.singleReplied(sound);
        return;
    }
    if (arrival == ArrivingSounds::ComesAgain) {
        m_core.transfer.startTimer();
        return;
    }
    if (!m_memory.assistant()->bulk().takeAwaited(sound))
        return; // repeated on its way, late from the transfer before, or of a voice that was chosen at the panel
    if (isTaken)
        m_core.transfer.countReply(true);
    else
        m_core.transfer.fail(Bulk::SyncFailed);
}

// Keeps a voice of the device out of the editor if a transfer without a click must not replace the editor's own, even
// if the voice arrives twice.
bool CMidiReceive::withholdVoice(const Address& address, std::span<const unsigned char> dump)
{
    const std::optional<VoiceSlot> place = CZebBulkAssistant::placeOfVoice(address);
    const std::optional<StoredVoice> voice = place ? voiceInDump(dump) : std::nullopt;
    if (!voice)
        return false;
    using enum CAutoSyncManager::Arrival;
    auto arrival = Taken;
    if (m_memory.transferHolder() == TransferHolder::AutoSync) {
        arrival = m_memory.autoSyncManager()->judge(*place, *voice, dump);
        if (arrival == Taken)
            feedWaitingVoices();
    } else if (isFetching() && place->bank == int(CMA::mixingVoiceBank)
               && !m_rule.mayFollowPanel(place->program, *voice)) {
        m_core.device.noteOtherChosen(KnownDevice::mixingVoice(place->program));
        arrival = Seen;
    }
    if (arrival == Seen || arrival == Waits)
        replyEnded(address, ArrivingSounds::Whole, true);
    if (arrival == Refused)
        m_core.transfer.fail(Bulk::OtherVoices);
    return arrival != Taken;
}

void CMidiReceive::feedWaitingVoices()
{
    for (const CAutoSyncManager::Dump& dump : m_memory.autoSyncManager()->takeWaiting()) {
        if (!feedDump(static_cast<int>(dump.size()), dump.data())
            || !m_memory.assistant()->bulk().dumps().hasTakenDump())
            m_core.transfer.fail(Bulk::SyncFailed);
    }
}

bool CMidiReceive::feedDump(int length, const unsigned char* message)
{
    const Address address = ZebEditorMidi::addressOfDump(message);
    const std::optional<int> part = partThatGets(address);
    const bool isAskedFor = m_replies.isSingleExpected(StoredVoiceTraffic::soundOf(address));
    const ModeImages heard = part && isAskedFor ? m_core.modes.soundOf(m_memory.isVoiceMode()) : ModeImages();
    const QByteArray arpeggio = part && isAskedFor ? m_memory.assistant()->arrivingArpeggioData(address) : QByteArray();
    const int settingsEdited = m_memory.value("kEditFlag/kGlobal");
    bool accepted = false;
    {
        const UpdatePause pause(m_memory);
        accepted = address.high == kBulkEnd.high ? storeReceivedFiles(length, message)
                                                 : m_memory.assistant()->feedBulkDump(length, message);
        if (part)
            m_core.soundOfDevice.takeVoice(*part, heard, arpeggio);
        if (isAwaitedBySync())
            m_memory.setValue("kEditFlag/kGlobal", settingsEdited); // A synchronisation is no edit.
    }
    if (part && isAskedFor && m_core.modes.soundOf(m_memory.isVoiceMode()) != heard)
        requestMissingVoice(*part); // first: callers that wait for the change look into that place then
    if (part)
        m_core.voiceChanges.end(*part, true);
    if (accepted && address.high == kFavoritesHigh) {
        m_memory.setValue("kEditFlag/kAll", 1);
        m_windows.emitVoicesReceived();
    }
    if (address.high == kFileHigh)
        m_receivedFiles.push_back(address);
    return accepted;
}

// File dumps are stored when their end comes.
bool CMidiReceive::storeReceivedFiles(int length, const unsigned char* end)
{
    std::vector<ProgramOfPart> voices;
    for (const Address& file : m_receivedFiles) {
        const std::optional<VoiceSlot> place = CZebBulkAssistant::placeOfVoice(file);
        if (!place)
            continue;
        const CMA::BankSelect& bank = CMA::voiceBankSelTable[place->bank];
        voices.push_back({bank.msb, bank.lsb, place->program});
    }
    return m_core.played.replace(voices, true, [&] { return m_memory.assistant()->feedBulkDump(length, end); });
}

// The part whose voice ends with this dump. In voice mode, a voice that was only synchronised doesn't count.
std::optional<int> CMidiReceive::partThatGets(const Address& voiceEnd)
{
    if (voiceEnd == kPartVoiceFooter.plusLow(voiceEnd.low))
        return voiceEnd.low & 0x0F;
    const bool isPlayedAlone = voiceEnd == footerOf(kEditedVoiceHeader) || voiceEnd == footerOf(kEditedDrumVoiceHeader);
    const bool isNew =
        m_core.voiceChanges.isPending(0) || m_replies.isSingleExpected(StoredVoiceTraffic::soundOf(voiceEnd));
    return isPlayedAlone && isNew ? std::optional(0) : std::nullopt;
}

// Fetches the voice that the part plays into the editor's bank, if its place is blank there. Without it, the blank
// voice would be stored or renamed.
void CMidiReceive::requestMissingVoice(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
    const std::optional<Address> file = place ? CZebBulkAssistant::fileOfVoice(*place) : std::nullopt;
    if (file && m_memory.isUnused(*place) && !isSoundAwaited())
        requestDump(*file, AwaitedReplies::Use::MissingVoice);
}

// A transfer that asks for the same voice takes the first answer, since the second one may have got lost.
bool CMidiReceive::isMissingVoice(const Address& file) const
{
    const bool isOfTransfer =
        m_core.transfer.isReplyAwaited(true) && m_memory.assistant()->bulk().hasLastRequested(file);
    return !isOfTransfer && m_replies.useOf(file) == AwaitedReplies::Use::MissingVoice;
}

void CMidiReceive::receiveMissingVoice(const ReceivedDump& dump)
{
    const Address file = dump.address();
    const ArrivingSounds::Arrival arrival = checkArrival(dump);
    m_replies.singleReplied(file);
    if (arrival == ArrivingSounds::ComesAgain)
        return;
    const std::optional<StoredVoice> voice = dump.isDamaged ? std::nullopt : voiceInDump(dump.bytes);
    if (voice)
        m_core.store.takeMissingVoice(*CZebBulkAssistant::placeOfVoice(file), *voice);
    else
        tellOfDamagedSound(file);
}

// The end of a whole memory removes all mixing voices that have not come. So it is dropped if a file was damaged on its
// way. A memory begins with the user's first voice. Files that a transfer has requested belong to no memory.
bool CMidiReceive::dropEndOfDamagedMemory(const Address& address, bool isDamaged)
{
    if (address == kMemoryEnd && !isDamaged)
        return std::exchange(m_isMemoryDamaged, std::nullopt).value_or(false);
    const bool isOfMemory = address.high == kFileHigh && m_memory.isTransferFree();
    if (isDamaged && (isOfMemory || m_isMemoryDamaged))
        m_isMemoryDamaged = true;
    else if (isOfMemory && (address == kUserVoiceFiles[0] || !m_isMemoryDamaged))
        m_isMemoryDamaged = false;
    return false;
}

bool CMidiReceive::isSoundAwaited() const
{
    return m_core.transfer.isReplyAwaited(true) && !isReadingStoredVoices();
}

// True while the editor only reads the voices that the device has stored. All answers are such voices then.
bool CMidiReceive::isReadingStoredVoices() const
{
    return m_memory.transferHolder() == TransferHolder::Contents && m_memory.assistant()->isBulkReceiving();
}

bool CMidiReceive::isAwaitedBySync()
{
    const std::lock_guard lock(*m_memory.mutex());
    const TransferHolder holder = m_memory.transferHolder();
    const bool isSync = holder == TransferHolder::AutoSync || holder == TransferHolder::DataSync;
    return isSync && m_memory.assistant()->isBulkReceiving();
}

// A sound that is not whole is asked for once more.
ArrivingSounds::Arrival CMidiReceive::checkArrival(const ReceivedDump& dump)
{
    if (dump.arrival)
        return *dump.arrival;
    const Address address = dump.address();
    std::vector<Address> missing;
    if (address.high == kFooterHigh)
        missing = StoredVoiceTraffic::soundOf(address).high == kFileHigh
                      ? m_voiceTraffic.missingBlocks(address)
                      : m_memory.assistant()->bulk().dumps().getMissingBlocks(address);
    const auto [arrival, toRequest] = m_sounds.judge(address, dump.isDamaged, missing);
    if (!toRequest || requestDump(*toRequest, m_replies.useOf(StoredVoiceTraffic::soundOf(*toRequest))))
        return arrival;
    m_sounds.requestFailed(*toRequest);
    return arrival == ArrivingSounds::ComesAgain ? ArrivingSounds::Lost : arrival;
}

bool CMidiReceive::requestDump(const Address& address, AwaitedReplies::Use use)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (m_core.transfer.storedVoices().request(address) != S_OK)
        return false;
    if (!isSoundAwaited())
        m_replies.expectSingle(StoredVoiceTraffic::soundOf(address), use, std::chrono::steady_clock::now());
    return true;
}

// Shows a message that doesn't disturb the user's playing, and never two at a time.
void CMidiReceive::tellOfDamagedSound(const ZebEditorMidi::Address& sound)
{
    const auto tr = [](const char* text) { return QCoreApplication::translate("ZebQObject", text); };
    const bool isOfPart = sound == kPartVoiceHeader.plusLow(sound.low);
    const QString name = isOfPart ? tr("The voice of part %1").arg(sound.low + 1) : tr("A sound");
    const QString text = tr("%1 arrived damaged from the device, and so it did when it was asked for again. What you "
                            "see may differ from what you hear.\n\nPlease check the cable and choose the sound again.");
    const auto tell = [this, message = text.arg(name)] {
        if (m_damageMessage)
            return;
        QWidget* parent = nullptr;
        if (m_memory.MAPI_cs())
            m_memory.MAPI_cs()->GetMainWidget(&parent);
        m_damageMessage =
            new QMessageBox(QMessageBox::Warning, m_document.DSL_moduleName(), message, QMessageBox::Ok, parent);
        m_damageMessage->setAttribute(Qt::WA_DeleteOnClose);
        m_damageMessage->setModal(false);
        m_damageMessage->show();
    };
    QMetaObject::invokeMethod(this, tell, Qt::QueuedConnection);
}
