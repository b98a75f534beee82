#pragma once

#include <cstdint>
#include <vector>

#include "com/api.h"

namespace EvtSrv {

// The bytes that travel with an event: a header of 28 bytes and the payload behind it. Offsets count
// from the start of the header. The holder grows as it is written, which moves its bytes, so keep
// offsets and no pointers.
//
// Numbers stand least significant byte first, or the other way round when the header's first byte is
// 1. A holder made here never sets it.
class KV_API MemoryHolder {
public:
    static constexpr unsigned HeaderSize = 28;

    // size: the first capacity, header included; more comes by itself.
    explicit MemoryHolder(unsigned size);
    MemoryHolder(const MemoryHolder&) = default;
    MemoryHolder& operator=(const MemoryHolder&) = default;
    virtual ~MemoryHolder() = default;

    unsigned char* getData() { return m_bytes.data(); }
    const unsigned char* getData() const { return m_bytes.data(); }
    unsigned getUsedSize() const { return m_used; } // header included
    // Shortens the contents, or lengthens them with zeros.
    void setUsedSize(unsigned size);
    void clear();

    unsigned tell() const { return m_offset; }
    // Origin 0 is the start, 1 the current offset, 2 the end. Gives 0 when done; an offset outside the
    // payload changes nothing. seek(n, 1) skips n bytes without ever growing the holder.
    int seek(int offset, int origin);
    // Answers the current offset and advances it by size: room to fill through getData(). The two are one.
    // They grow the holder, so read a size that came from outside with readBytes, or skip it with seek.
    unsigned getCurrentOffset(unsigned size) { return currentOffset(size); }
    unsigned currentOffset(unsigned size);

    // Read at the current offset and advance it. Past the end they answer false and change nothing.
    [[nodiscard]] bool read8(std::uint8_t& value);
    [[nodiscard]] bool read16(std::uint16_t& value);
    [[nodiscard]] bool read32(std::uint32_t& value);
    [[nodiscard]] bool readBytes(void* bytes, unsigned size);

    // Write at the current offset and advance it. False only when offsets cannot count that far.
    bool write8(std::uint8_t value);
    bool write16(std::uint16_t value);
    bool write32(std::uint32_t value);
    bool writeBytes(const void* bytes, unsigned size);

private:
    template <typename Number> bool readNumber(Number& value);
    template <typename Number> bool writeNumber(Number value);

    std::vector<unsigned char> m_bytes; // as long as the capacity, so that every byte may be touched
    unsigned m_offset = HeaderSize;
    unsigned m_used = HeaderSize;
};

} // namespace EvtSrv
