#pragma once

#include <cstddef>
#include <span>
#include <string>

#include "content_service/data.h"

namespace ContSrv {

// Reads contents that may end too early. After the first failure, all numbers are 0 and nothing else can be read.
// getResult returns the failure.
class SourceReader {
public:
    explicit SourceReader(std::span<const unsigned char> bytes = {}) : m_bytes(bytes) {}
    explicit SourceReader(const Data& data) : m_bytes(data.getPayload(), data.getSize()) {}

    _ContSrvResult getResult() const { return m_result; }
    bool isEmpty() const { return m_bytes.empty(); }
    std::size_t getPosition() const { return m_position; }
    void seek(std::size_t position);
    // Returns a reader for these bytes only: a fault in them doesn't affect the bytes after them.
    SourceReader getBlock(std::size_t position, std::size_t size) const;

    // Null if fewer bytes are left.
    const unsigned char* read(std::size_t size);
    unsigned char read8() { return static_cast<unsigned char>(readNumber(1)); }
    unsigned short read16() { return static_cast<unsigned short>(readNumber(2)); }
    unsigned int read32() { return readNumber(4); }
    std::string readName(unsigned int length);
    // Returns the bytes up to and including the given one.
    std::span<const unsigned char> readThrough(unsigned char last);

private:
    unsigned int readNumber(std::size_t size);
    void fail(_ContSrvResult result);

    std::span<const unsigned char> m_bytes;
    std::size_t m_position = 0;
    _ContSrvResult m_result = ContSrvResult_Success;
};

} // namespace ContSrv
