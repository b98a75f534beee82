#include "model_service/model_service_factory.h"

#include "model_service/model_service_memory.h"

HRESULT ModelServiceFactory::QueryInterface(const GUID& interfaceId, void** out)
{
    if (!out)
        return E_POINTER;
    *out = nullptr;
    if (interfaceId == IID_IUnknown) {
        AddRef();
        *out = static_cast<IUnknown*>(this);
        return S_OK;
    }
    if (interfaceId != IID_IMemAPI)
        return E_NOINTERFACE;
    *out = static_cast<IMemAPI*>(createModelServiceIMemAPI()); // with its first reference
    return S_OK;
}

ULONG ModelServiceFactory::AddRef()
{
    return ++m_references;
}

ULONG ModelServiceFactory::Release()
{
    const ULONG left = --m_references;
    if (left == 0)
        delete this;
    return left;
}
