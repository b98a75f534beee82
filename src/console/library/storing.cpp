#include "console/frame/editor_memory.h"

HRESULT EditorMemory::storeGlobal()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::storeMixing()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::storePartVoice(int, int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::storeVoice(int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::loadMixingContent(const QByteArray&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::loadPresetMulti(int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::contentNames(const QByteArray&, QStringList*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::importFileEntries(const QString&, std::map<unsigned, std::string>*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::importFileEntry(const QString&, int, QByteArray*)
{
    return E_NOTIMPL;
}
