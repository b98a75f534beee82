#pragma once

#include "com/unknown.h"

class IStream;

// A component with a state that a host loads and saves.
class KV_API IPersistStream : public IUnknown {
public:
    virtual HRESULT GetClassID(GUID* classId) = 0;
    virtual HRESULT IsDirty() = 0;
    virtual HRESULT Load(IStream* stream) = 0;
    virtual HRESULT Save(IStream* stream, bool clearDirty) = 0;
    virtual HRESULT GetSizeMax(std::uint64_t* size) = 0;

protected:
    ~IPersistStream() = default;
};

inline constexpr GUID IID_IPersistStream{0x00000109, 0x0000, 0x0000, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};
