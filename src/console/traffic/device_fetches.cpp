#include "console/traffic/device_fetches.h"

#include <mutex>
#include <utility>

#include "console/library/editor_core.h"
#include "include/device_address_names.h"

DeviceFetches::DeviceFetches(EditorCore& core, const EditorDocument& document)
    : m_core(core), m_memory(core.memory), m_windows(*core.memory.editorSignals()), m_rule(core, document)
{
    moveToThread(m_windows.thread());
}

bool DeviceFetches::isFetching() const
{
    return m_memory.transferHolder() == TransferHolder::Fetch;
}

bool DeviceFetches::offerSyncInstead()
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

// Connects to the end of transfers only now: otherwise end() would be called before the windows are told.
void DeviceFetches::begin(Bulk::BulkType type)
{
    if (offerSyncInstead())
        return;
    {
        const std::lock_guard lock(*m_memory.mutex());
        bool& isWaiting = type == Bulk::CurrentMulti ? m_isMultiWaiting : m_isVoiceWaiting;
        isWaiting = !m_memory.tryAcquireTransfer(TransferHolder::Fetch);
        if (isWaiting)
            return;
        connect(&m_windows, &EditorSignals::bulkEnd, this, &DeviceFetches::end, Qt::UniqueConnection);
        m_memory.MAPI_setUpdatesEnabled(false);
        m_core.edited.copyBefore();
        m_isEdited = false;
        m_core.soundOfDevice.expect();
    }
    fetch(type);
}

void DeviceFetches::beginIfSettled(Bulk::BulkType type)
{
    if (std::chrono::steady_clock::now() - m_synchronised.load() >= m_settlingTime.load())
        begin(type);
}

void DeviceFetches::fetch(Bulk::BulkType type)
{
    m_core.device.noteTransferBegun();
    const auto coverWindows = [this] {
        if (isFetching()) // If the device has gone since, the fetch has ended.
            m_windows.emitWaitBulk(true);
    };
    QMetaObject::invokeMethod(this, coverWindows);
    if (m_memory.startBulk(type) >= S_OK)
        m_memory.continueBulkReceive();
    else
        m_core.transfer.fail(Bulk::SyncFailed);
}

void DeviceFetches::noteEdit(const ZebEditorMidi::Address& address)
{
    if (isFetching() && (DeviceAddress::isOfMulti(address) || DeviceAddress::isOfVoice(address)))
        m_isEdited = true;
}

std::optional<Bulk::BulkType> DeviceFetches::takeWaiting()
{
    if (std::exchange(m_isMultiWaiting, false))
        return Bulk::CurrentMulti;
    if (std::exchange(m_isVoiceWaiting, false))
        return Bulk::CurrentVoice;
    return std::nullopt;
}

// Begins the next fetch a little later, since the caller that has ended a transfer may have more to do.
void DeviceFetches::beginWaiting()
{
    const auto beginNext = [this] {
        std::unique_lock lock(*m_memory.mutex());
        if (!m_memory.isOnline())
            m_isMultiWaiting = m_isVoiceWaiting = false; // A synchronisation will bring these sounds.
        const std::optional<Bulk::BulkType> next = takeWaiting();
        lock.unlock();
        if (next)
            begin(*next);
    };
    QMetaObject::invokeMethod(this, beginNext, Qt::QueuedConnection);
}

void DeviceFetches::end(bool completed)
{
    m_memory.flushReceiveQueue(); // the last dumps
    std::unique_lock lock(*m_memory.mutex());
    if (!isFetching())
        return;
    m_memory.finishBulk();
    if (const std::optional<Bulk::BulkType> next = takeWaiting()) {
        lock.unlock();
        fetch(*next);
        return;
    }
    disconnect(&m_windows, &EditorSignals::bulkEnd, this, &DeviceFetches::end);
    if (!completed) // A multi comes first. Until its voices follow, stored ones stand in place of the user's.
        m_core.soundOfDevice.refuse();
    const bool endsCompare = m_core.soundOfDevice.take(completed);
    if (m_isEdited)
        m_core.edited.noteFetched(KnownDevice::sound(m_memory.isVoiceMode()));
    m_memory.MAPI_setUpdatesEnabled(true);
    m_memory.releaseTransfer(TransferHolder::Fetch);
    lock.unlock();
    m_core.edited.saveNeededCopies();
    m_windows.emitWaitBulk(false); // The windows may have been covered while the last dumps were awaited.
    if (endsCompare)
        m_memory.cancelCompare(); // The windows show its end and send the device the sound that has come back.
}

void DeviceFetches::abandon()
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        m_isMultiWaiting = m_isVoiceWaiting = false;
        m_core.transfer.replies().abandon(isFetching(), std::chrono::steady_clock::now());
        if (!isFetching())
            return;
    }
    m_core.transfer.reportEnd(false);
}
