#pragma once

#include "com/unknown.h"

inline constexpr HRESULT CLASS_E_CLASSNOTAVAILABLE = static_cast<HRESULT>(0x80040111);
inline constexpr HRESULT REGDB_E_CLASSNOTREG = static_cast<HRESULT>(0x80040154);

class KV_API IClassFactory : public IUnknown {
public:
    virtual HRESULT CreateInstance(IUnknown* outer, const GUID& interfaceId, void** out) = 0;
    virtual HRESULT LockServer(bool lock) = 0;

protected:
    ~IClassFactory() = default;
};

inline constexpr GUID IID_IClassFactory{0x00000001, 0x0000, 0x0000, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};

// The classes of this process, by identifier. A class is offered until it is revoked.
KV_API void CoRegisterClassObject(const GUID& classId, IClassFactory* factory);
KV_API void CoRevokeClassObject(const GUID& classId);

// Makes an object of a registered class. REGDB_E_CLASSNOTREG: the class is unknown.
KV_API HRESULT CoCreateInstance(const GUID& classId, const GUID& interfaceId, void** out);
