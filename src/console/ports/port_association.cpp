#include "console/frame/editor_memory.h"

HRESULT EditorMemory::MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                                     IClientServices* services)
{
    return ModelServiceMemory::MAPI_associate(port, preferences, index, services);
}

TMIDIProxyInOut* EditorMemory::MAPI_ioProxy(int index)
{
    return ModelServiceMemory::MAPI_ioProxy(index);
}

unsigned int EditorMemory::MAPI_proxiesNeeded()
{
    return ModelServiceMemory::MAPI_proxiesNeeded();
}

HRESULT EditorMemory::MAPI_setPortsFromPreferences()
{
    return ModelServiceMemory::MAPI_setPortsFromPreferences();
}

HRESULT EditorMemory::applyPortPreferences(bool)
{
    return E_NOTIMPL;
}

bool EditorMemory::portsNeedSetup()
{
    return false;
}

bool EditorMemory::portsAssigned()
{
    return false;
}

void EditorMemory::releaseEditorIds() {}

HRESULT EditorMemory::asyncPortNames(QStringList*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::asyncPortIndex(int*, const std::uint64_t&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::asyncPortInfo(int, std::uint64_t*, int*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::currentAsyncPort(std::uint64_t*, int*)
{
    return E_NOTIMPL;
}
