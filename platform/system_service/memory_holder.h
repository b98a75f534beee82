#pragma once

#include <cstdint>
#include <vector>

#include "com/api.h"

namespace EvtSrv {

// The bytes that are sent with an event: a header of 28 bytes, then the payload. Offsets count from the start of the
// header. Keep offsets and no pointers, since the bytes move when the holder grows.
//
// Numbers have the least significant byte first, or last if the header's first byte is 1. This class never sets that
// byte.
class KV_API MemoryHolder {
public:
    static constexpr unsigned HeaderSize = 28;

    // size: the capacity at first, with the header. It grows by itself.
    explicit MemoryHolder(unsigned size);
    MemoryHolder(const MemoryHolder&) = default;
    MemoryHolder& operator=(const MemoryHolder&) = default;
    virtual ~MemoryHolder() = default;

    unsigned char* getData() { return m_bytes.data(); }
    const unsigned char* getData() const { return m_bytes.data(); }
    unsigned getUsedSize() const { return m_used; } // With the header.
    // Shortens the contents, or lengthens them with zeros.
    void setUsedSize(unsigned size);
    void clear();

    unsigned tell() const { return m_offset; }
    // Sets the current offset. origin: 0 is the start, 1 the current offset, 2 the end. Returns 0 after success. An
    // offset outside the payload changes nothing, so seek(n, 1) skips n bytes and never makes the holder grow.
    int seek(int offset, int origin);
    // Advance the current offset by "size", and return the offset from before. The holder grows if needed, and the
    // bytes in between can be filled through getData(). Both functions do the same. Don't use them with a size that
    // came from outside: use readBytes() or seek().
    unsigned getCurrentOffset(unsigned size) { return currentOffset(size); }
    unsigned currentOffset(unsigned size);

    // Read at the current offset and advance it. If too few bytes are left, they return false and change nothing.
    [[nodiscard]] bool read8(std::uint8_t& value);
    [[nodiscard]] bool read16(std::uint16_t& value);
    [[nodiscard]] bool read32(std::uint32_t& value);
    [[nodiscard]] bool readBytes(void* bytes, unsigned size);

    // Write at the current offset and advance it. False: the data would become too long for an offset.
    bool write8(std::uint8_t value);
    bool write16(std::uint16_t value);
    bool write32(std::uint32_t value);
    bool writeBytes(const void* bytes, unsigned size);

private:
    template <typename Number> bool readNumber(Number& value);
    template <typename Number> bool writeNumber(Number value);

    std::vector<unsigned char> m_bytes; // always has the length of the capacity
    unsigned m_offset = HeaderSize;
    unsigned m_used = HeaderSize;
};

} // namespace EvtSrv
