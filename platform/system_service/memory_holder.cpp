#include "system_service/memory_holder.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <limits>
#include <stdexcept>

namespace EvtSrv {

MemoryHolder::MemoryHolder(unsigned size) : m_bytes(std::max(size, HeaderSize)) {}

void MemoryHolder::setUsedSize(unsigned size)
{
    size = std::max(size, HeaderSize);
    if (size > m_bytes.size())
        m_bytes.resize(size);
    if (size > m_used)
        std::fill(m_bytes.begin() + m_used, m_bytes.begin() + size, 0);
    m_used = size;
    m_offset = std::min(m_offset, m_used);
}

void MemoryHolder::clear()
{
    std::fill(m_bytes.begin(), m_bytes.end(), 0);
    m_offset = m_used = HeaderSize;
}

int MemoryHolder::seek(int offset, int origin)
{
    const std::int64_t bases[] = {0, m_offset, m_used};
    if (origin < 0 || origin > 2)
        return -1;
    const std::int64_t target = bases[origin] + offset;
    if (target < HeaderSize || target > m_used)
        return -1;
    m_offset = static_cast<unsigned>(target);
    return 0;
}

unsigned MemoryHolder::currentOffset(unsigned size)
{
    if (size > std::numeric_limits<unsigned>::max() - m_offset)
        throw std::length_error("MemoryHolder: payload too large");
    const unsigned start = m_offset;
    m_offset += size;
    if (m_offset > m_bytes.size())
        m_bytes.resize(std::max<std::size_t>(m_offset, m_bytes.size() * 2));
    m_used = std::max(m_used, m_offset);
    return start;
}

bool MemoryHolder::readBytes(void* bytes, unsigned size)
{
    if (size > m_used - m_offset)
        return false;
    if (size > 0)
        std::memcpy(bytes, m_bytes.data() + m_offset, size);
    m_offset += size;
    return true;
}

bool MemoryHolder::writeBytes(const void* bytes, unsigned size)
{
    if (size > std::numeric_limits<unsigned>::max() - m_offset)
        return false;
    const unsigned start = currentOffset(size);
    if (size > 0)
        std::memcpy(m_bytes.data() + start, bytes, size);
    return true;
}

template <typename Number> bool MemoryHolder::readNumber(Number& value)
{
    std::array<unsigned char, sizeof(Number)> bytes;
    if (!readBytes(bytes.data(), sizeof(Number)))
        return false;
    if (m_bytes[0] != 1)
        std::reverse(bytes.begin(), bytes.end());
    std::uint32_t number = 0;
    for (const auto byte : bytes)
        number = number << 8 | byte;
    value = static_cast<Number>(number);
    return true;
}

template <typename Number> bool MemoryHolder::writeNumber(Number value)
{
    std::array<unsigned char, sizeof(Number)> bytes;
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = static_cast<unsigned char>(std::uint32_t{value} >> 8 * i);
    if (m_bytes[0] == 1)
        std::reverse(bytes.begin(), bytes.end());
    return writeBytes(bytes.data(), sizeof(Number));
}

bool MemoryHolder::read8(std::uint8_t& value)
{
    return readBytes(&value, 1);
}

bool MemoryHolder::read16(std::uint16_t& value)
{
    return readNumber(value);
}

bool MemoryHolder::read32(std::uint32_t& value)
{
    return readNumber(value);
}

bool MemoryHolder::write8(std::uint8_t value)
{
    return writeBytes(&value, 1);
}

bool MemoryHolder::write16(std::uint16_t value)
{
    return writeNumber(value);
}

bool MemoryHolder::write32(std::uint32_t value)
{
    return writeNumber(value);
}

} // namespace EvtSrv
