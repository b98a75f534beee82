#include "console/frame/editor_memory.h"

bool EditorMemory::setEditorMode(int)
{
    return false;
}

void EditorMemory::clearCompareReferenceStore() {}

void EditorMemory::clearStoredEditFlags() {}

HRESULT EditorMemory::applyStartupMode()
{
    return E_NOTIMPL;
}
