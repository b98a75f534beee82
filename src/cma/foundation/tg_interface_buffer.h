#pragma once

#include <array>

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace CMA {

// Records for the tone generator: four bytes that name a parameter and four bytes of data.
class KV_API TGInterfaceBuffer : public EvtSrv::MemoryHolder {
public:
    using MemoryHolder::MemoryHolder;

    // The most significant byte of the value goes first.
    void addParameInterface(const std::array<unsigned char, 4>& code, unsigned value);

    const unsigned char* getRecords() const { return getData() + HeaderSize; }
    unsigned getBulkSize() const { return (getUsedSize() - HeaderSize) / RecordSize; }
    void resetUsed() { setUsedSize(HeaderSize); }

private:
    static constexpr unsigned RecordSize = 8;
};

} // namespace CMA
