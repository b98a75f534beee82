#include "bulk-dump-assistant/bda/assistant.h"
#include "console/assistants/bulk_assistant.h"
#include "console/documents/editor_document.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

// Whole sounds that the editor fetches because the device has new ones.

// Sounds that have just been brought into step need no transfer, although the device reports them as new.
bool CMidiReceive::hasJustSynchronised() const
{
    return std::chrono::steady_clock::now() - m_parameterSyncEnd.load() < std::chrono::seconds(3);
}

bool CMidiReceive::isFetching() const
{
    return m_memory.transferHolder() == TransferHolder::Fetch;
}

// If the editor has a sound that the device lacks, a fetch would replace it for good. So the user chooses in the sync
// window, as after a change of the mode.
bool CMidiReceive::offerSyncInstead()
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        if (!m_memory.isTransferFree() || m_rule.mayFollowPanel())
            return false;
        m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    }
    m_memory.startSync(false, false);
    return true;
}

void CMidiReceive::requestBulk(Bulk::BulkType type)
{
    if (offerSyncInstead())
        return;
    {
        const std::lock_guard lock(*m_memory.mutex());
        bool& pending = type == Bulk::CurrentMulti ? m_multiBulkPending : m_voiceBulkPending;
        pending = !m_memory.tryAcquireTransfer(TransferHolder::Fetch);
        if (pending)
            return;
        connect(&m_windows, &EditorSignals::bulkEnd, this, &CMidiReceive::bulkEnded, Qt::UniqueConnection);
        m_memory.MAPI_setUpdatesEnabled(false);
        m_core.soundOfDevice.expect();
    }
    fetch(type);
}

void CMidiReceive::fetch(Bulk::BulkType type)
{
    m_core.device.noteTransferBegun();
    m_windows.emitWaitBulk(true);
    if (m_memory.startBulk(type) >= S_OK)
        m_memory.continueBulkReceive();
    else
        m_core.transfer.fail(Bulk::SyncFailed);
}

std::optional<Bulk::BulkType> CMidiReceive::takePending()
{
    if (std::exchange(m_multiBulkPending, false))
        return Bulk::CurrentMulti;
    if (std::exchange(m_voiceBulkPending, false))
        return Bulk::CurrentVoice;
    return std::nullopt;
}

// Begins the next fetch a little later, since the caller that has ended a transfer may have more to do.
void CMidiReceive::fetchPending()
{
    const auto fetchNext = [this] {
        std::unique_lock lock(*m_memory.mutex());
        if (!m_memory.isOnline())
            m_multiBulkPending = m_voiceBulkPending = false; // A synchronisation will bring these sounds.
        const std::optional<Bulk::BulkType> next = takePending();
        lock.unlock();
        if (next)
            requestBulk(*next);
    };
    QMetaObject::invokeMethod(this, fetchNext, Qt::QueuedConnection);
}

void CMidiReceive::bulkEnded(bool completed)
{
    m_memory.flushReceiveQueue(); // the last dumps
    std::unique_lock lock(*m_memory.mutex());
    if (!isFetching())
        return;
    m_memory.finishBulk();
    if (const std::optional<Bulk::BulkType> next = takePending()) {
        lock.unlock();
        fetch(*next);
        return;
    }
    disconnect(&m_windows, &EditorSignals::bulkEnd, this, &CMidiReceive::bulkEnded);
    const bool endsCompare = m_core.soundOfDevice.take(completed);
    m_memory.MAPI_setUpdatesEnabled(true);
    m_memory.releaseTransfer(TransferHolder::Fetch);
    lock.unlock();
    if (endsCompare)
        m_memory.cancelCompare(); // The windows show its end and send the device the sound that has come back.
}

// Drops what was to be fetched, since the editor is about to get other sounds.
void CMidiReceive::abandonBulks()
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        m_multiBulkPending = m_voiceBulkPending = false;
        m_replies.abandon(isFetching(), std::chrono::steady_clock::now());
        if (!isFetching())
            return;
    }
    m_core.transfer.reportEnd(false);
}

// Stores the received files. The device sends no end after files that were requested one by one, so this makes one.
void CMidiReceive::endReceivedFileDumps()
{
    if (m_receivedFiles.empty() || !m_memory.MAPI_prefs())
        return;
    const std::lock_guard lock(*m_memory.mutex());
    if (m_sounds.isSoundOpen())
        return; // The open sound would be lost with this end.
    ZebEditorMidi::CBulkDump end;
    end.setAddress(DeviceAddress::kBulkEnd);
    end.setDeviceNumber(m_memory.deviceNumber());
    end.setCheckSum();
    storeReceivedFiles(end.size(), end.msg());
    m_receivedFiles.clear();
    if (!m_memory.assistant()->bulk().dumps().hasTakenDump() && isAwaitedBySync())
        m_core.transfer.fail(Bulk::SyncFailed); // the received voices can't be stored
    m_windows.emitVoicesReceived();
}
