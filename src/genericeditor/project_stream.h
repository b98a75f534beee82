#pragma once

#include "com/persist_stream.h"
#include "genericeditor/tear_off.h"

// Keeps the preferences and the document in the host's project: four bytes with the length, big-endian, then the data.
class CompIPersistStream : public TearOff<IPersistStream> {
public:
    using TearOff::TearOff;

    HRESULT GetClassID(GUID* classId) override;
    HRESULT IsDirty() override;
    HRESULT Load(IStream* stream) override;
    HRESULT Save(IStream* stream, bool clearDirty) override;
    HRESULT GetSizeMax(std::uint64_t* size) override;
};
