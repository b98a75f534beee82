#include "console/frame/editor_memory.h"

bool EditorMemory::parameterWidgetEvent(QObject*, QEvent*)
{
    return false;
}

HRESULT EditorMemory::MAPI_performUndoRedo(bool undo)
{
    return ModelServiceMemory::MAPI_performUndoRedo(undo);
}

HRESULT EditorMemory::MAPI_save4undo(TMemProxy* proxy)
{
    return ModelServiceMemory::MAPI_save4undo(proxy);
}

HRESULT EditorMemory::MAPI_pushUndoObject(QBuffer* record)
{
    return ModelServiceMemory::MAPI_pushUndoObject(record);
}

HRESULT EditorMemory::MAPI_flushUndoBuffers()
{
    return ModelServiceMemory::MAPI_flushUndoBuffers();
}

bool EditorMemory::pushUndoBuffer(QBuffer*, bool, bool, int)
{
    return false;
}

HRESULT EditorMemory::canUndoRedo(bool)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::connectPerformedUndoRedo(QObject*, const char*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::connectUpdateUndoRedoStatus(QObject*, const char*)
{
    return E_NOTIMPL;
}
