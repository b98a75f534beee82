#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/editor_midi_messages.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

// Whole sounds that the editor fetches because the device has new ones.

// Sounds that have just been brought into step need no transfer, although the device reports them as new.
bool CMidiReceive::hasJustSynchronised() const
{
    return std::chrono::steady_clock::now() - m_parameterSyncEnd.load() < std::chrono::seconds(3);
}

void CMidiReceive::requestBulk(Bulk::BulkType type)
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        bool& pending = type == Bulk::CurrentMulti ? m_multiBulkPending : m_voiceBulkPending;
        pending = m_receivesBulk || !m_memory.tryAcquireTransfer();
        if (pending)
            return;
        m_receivesBulk = true;
        m_memory.beginFetch();
        connect(&m_application, &ZebQObject::bulkEnd, this, &CMidiReceive::bulkEnded, Qt::UniqueConnection);
        m_memory.MAPI_setUpdatesEnabled(false);
    }
    m_application.emitWaitBulk(true);
    if (m_memory.startBulk(type) >= S_OK)
        m_memory.continueBulkReceive();
    else
        m_application.emitBulkError(Bulk::SyncFailed);
}

void CMidiReceive::bulkEnded()
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        if (!m_receivesBulk)
            return;
        m_receivesBulk = false;
        disconnect(&m_application, &ZebQObject::bulkEnd, this, &CMidiReceive::bulkEnded);
        m_memory.MAPI_setUpdatesEnabled(true);
        m_memory.finishBulk();
    }
    m_memory.releaseTransfer();
    if (m_multiBulkPending)
        requestBulk(Bulk::CurrentMulti);
    if (m_voiceBulkPending)
        requestBulk(Bulk::CurrentVoice);
}

// File dumps are stored when their end comes. The device sends none behind those that were asked for one by one.
void CMidiReceive::endReceivedFileDumps()
{
    if (!std::exchange(m_fileDumpReceived, false) || !m_memory.MAPI_prefs())
        return;
    ZebEditorMidi::CBulkDump end;
    end.setAddress(DeviceAddress::kBulkEnd);
    end.setDeviceNumber(m_memory.deviceNumber());
    end.setCheckSum();
    const std::lock_guard lock(*m_memory.mutex());
    m_memory.assistant()->feedBulkDump(end.size(), end.msg());
}
