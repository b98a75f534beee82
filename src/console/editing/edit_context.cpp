#include "console/frame/editor_memory.h"

HRESULT EditorMemory::assignProxyChannel(TMemProxy*, int, int, short)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::assignEditContext(QObject*, int, int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::assignElementContext(QObject*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::assignPartContext(QObject*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::assignPartElementContext(QObject*, int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::assignPartElementContext2(QObject*, int, int)
{
    return E_NOTIMPL;
}
