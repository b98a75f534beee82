#include "mainEditor_addon/foundation/wait_bulk_scope.h"

#include "include/device_address_names.h"
#include "include/transfer_types.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "memapi/editor_interface.h"

CWaitBulkScope::CWaitBulkScope(ViewHost& window, bool showWaiting) : m_window(window)
{
    if (showWaiting)
        m_window.waitBulk(true);
    if (ZebIMemAPI* memory = m_window.memAPI())
        memory->setOutputSuspended(true);
}

CWaitBulkScope::~CWaitBulkScope()
{
    ZebIMemAPI* memory = m_window.memAPI();
    if (memory)
        memory->setOutputSuspended(false);
    if (!memory || !m_resync || !m_window.isOnline()) {
        m_window.waitBulk(false);
        return;
    }
    m_window.waitBulk(true);
    memory->transmitParameter(DeviceAddress::kSolo);
    memory->transmitParameter(DeviceAddress::kMute);
    memory->finishBulk();
    memory->startBulk(Bulk::CurrentEditBuffer);
    if (memory->continueBulkSend() != 0)
        m_window.waitBulk(false); // nothing went out, so no end will come
}
