#include "console/frame/editor_memory.h"

void EditorMemory::callNoteOnCallback(int, int, int) {}

void EditorMemory::callNoteOffCallback(int, int, int) {}

HRESULT EditorMemory::cancelCompare()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::cancelLibrary()
{
    return E_NOTIMPL;
}

void EditorMemory::resetMenuBar() {}

void EditorMemory::setMenuBarDisabled(bool) {}

bool EditorMemory::isMenuBarDisabled()
{
    return false;
}

void EditorMemory::setDialogOpen(bool) {}

HRESULT EditorMemory::setNoteOnCallback(TNoteCallback, QObject*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setNoteOffCallback(TNoteCallback, QObject*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::clearNoteOnCallback()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::clearNoteOffCallback()
{
    return E_NOTIMPL;
}
