#pragma once

#include <atomic>
#include <memory>

#include "com/unknown.h"

// Releases a component. A std::shared_ptr calls it for null, too.
struct ReleaseReference {
    void operator()(auto* object) const
    {
        if (object)
            object->Release();
    }
};
template <class Interface> using ComPtr = std::unique_ptr<Interface, ReleaseReference>;

// Asks a component for another interface. Null: it doesn't have this interface.
template <class Interface> ComPtr<Interface> queryInterface(IUnknown* object, const GUID& interfaceId)
{
    void* found = nullptr;
    if (!object || object->QueryInterface(interfaceId, &found) < 0)
        return nullptr;
    return ComPtr<Interface>(static_cast<Interface*>(found));
}

// A component with a single interface. "new" makes it with one reference; the last Release() deletes it.
template <class Interface, GUID interfaceId> class ComObject : public Interface {
public:
    HRESULT QueryInterface(const GUID& id, void** out) override
    {
        if (!out)
            return E_POINTER;
        *out = nullptr;
        if (id != IID_IUnknown && id != interfaceId)
            return E_NOINTERFACE;
        AddRef();
        *out = static_cast<Interface*>(this);
        return S_OK;
    }

    ULONG AddRef() override { return ++references; }

    ULONG Release() override
    {
        const ULONG left = --references;
        if (left == 0)
            delete this;
        return left;
    }

protected:
    virtual ~ComObject() = default;

private:
    std::atomic<ULONG> references = 1;
};
