#include "console/frame/editor_memory.h"

bool EditorMemory::tryAcquireTransfer()
{
    return false;
}

void EditorMemory::releaseTransfer() {}

HRESULT EditorMemory::startSync(bool, bool)
{
    return E_NOTIMPL;
}

void EditorMemory::setPreventOpenSyncDialog(bool) {}

HRESULT EditorMemory::startBulkRequest(int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::startBulk(int)
{
    return E_NOTIMPL;
}

int EditorMemory::continueBulkSend()
{
    return E_FAIL;
}

int EditorMemory::continueBulkReceive()
{
    return E_FAIL;
}

HRESULT EditorMemory::finishBulk()
{
    return E_NOTIMPL;
}

void EditorMemory::flushReceiveQueue() {}

void EditorMemory::sendQueuedContent() {}

CAutoSyncManager* EditorMemory::autoSyncManager()
{
    return nullptr;
}

CDataSyncManager* EditorMemory::dataSyncManager()
{
    return nullptr;
}

CIdentityRequest* EditorMemory::identityRequest()
{
    return nullptr;
}

HRESULT EditorMemory::MAPI_totalRecall(void* reserved, bool flag, unsigned int number,
                                       IMPClientProgressHandler* progress, LONG* result)
{
    return ModelServiceMemory::MAPI_totalRecall(reserved, flag, number, progress, result);
}

HRESULT EditorMemory::MAPI_recallFeatureSet(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d)
{
    return ModelServiceMemory::MAPI_recallFeatureSet(a, name, b, c, d);
}

void EditorMemory::MAPI_cancelRecall()
{
    ModelServiceMemory::MAPI_cancelRecall();
}
