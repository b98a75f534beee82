#pragma once

#include "com/unknown.h"

// Registers sinks: objects with a certain interface that the component calls back.
class KV_API IConnectionPoint : public IUnknown {
public:
    virtual HRESULT Advise(IUnknown* sink, DWORD* cookie) = 0; // The cookie is never 0.
    virtual HRESULT Unadvise(DWORD cookie) = 0;

protected:
    ~IConnectionPoint() = default;
};

class KV_API IConnectionPointContainer : public IUnknown {
public:
    virtual HRESULT FindConnectionPoint(const GUID& sinkInterfaceId, IConnectionPoint** point) = 0;

protected:
    ~IConnectionPointContainer() = default;
};

inline constexpr GUID IID_IConnectionPoint{
    0xB196B286, 0xBAB4, 0x101A, {0xB6, 0x9C, 0x00, 0xAA, 0x00, 0x34, 0x1D, 0x07}};
inline constexpr GUID IID_IConnectionPointContainer{
    0xB196B284, 0xBAB4, 0x101A, {0xB6, 0x9C, 0x00, 0xAA, 0x00, 0x34, 0x1D, 0x07}};
