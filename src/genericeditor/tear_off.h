#pragma once

#include "genericeditor/main_object.h"

// A further interface of the main object, as an object of its own. Its references are the main object's.
template <class Interface> class TearOff : public Interface {
public:
    explicit TearOff(CompIMPInitialise& owner) : m_owner(owner) {}

    HRESULT QueryInterface(const GUID& interfaceId, void** out) override
    {
        return m_owner.QueryInterface(interfaceId, out);
    }
    ULONG AddRef() override { return m_owner.AddRef(); }
    ULONG Release() override { return m_owner.Release(); }

protected:
    CompIMPInitialise& m_owner;
};
