#pragma once

#include <atomic>

#include "com/unknown.h"

class ModelServiceMemory;

// Makes memory interfaces: every QueryInterface for IMemAPI answers a new one. Deletes itself with its last reference.
class KV_API ModelServiceFactory : public IUnknown {
public:
    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    ULONG AddRef() override;
    ULONG Release() override;

protected:
    virtual ~ModelServiceFactory() = default;
    virtual ModelServiceMemory* createModelServiceIMemAPI() = 0;

private:
    std::atomic<ULONG> m_references = 1;
};
