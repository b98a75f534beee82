#pragma once

#include "com/api.h"
#include "com/fixed_types.h"
#include "com/guid.h"

// The base of every interface between components. It counts references, and gives the component's other interfaces by
// their identifiers.
class KV_API IUnknown {
public:
    virtual HRESULT QueryInterface(const GUID& interfaceId, void** out) = 0;
    virtual ULONG AddRef() = 0;
    virtual ULONG Release() = 0;

protected:
    ~IUnknown() = default;
};

inline constexpr GUID IID_IUnknown{0x00000000, 0x0000, 0x0000, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};
