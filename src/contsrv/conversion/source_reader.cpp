#include "contsrv/conversion/source_reader.h"

#include <algorithm>

#include "contsrv/conversion/names.h"

namespace ContSrv {

void SourceReader::fail(_ContSrvResult result)
{
    if (m_result == ContSrvResult_Success)
        m_result = result;
}

void SourceReader::seek(std::size_t position)
{
    if (position > m_bytes.size())
        fail(ContSrvResult_SeekError);
    else
        m_position = position;
}

SourceReader SourceReader::getBlock(std::size_t position, std::size_t size) const
{
    position = std::min(position, m_bytes.size());
    return SourceReader(m_bytes.subspan(position, std::min(size, m_bytes.size() - position)));
}

const unsigned char* SourceReader::read(std::size_t size)
{
    if (size > m_bytes.size() - m_position)
        fail(ContSrvResult_ReadError);
    if (m_result != ContSrvResult_Success)
        return nullptr;
    const unsigned char* bytes = m_bytes.data() + m_position;
    m_position += size;
    return bytes;
}

unsigned int SourceReader::readNumber(std::size_t size)
{
    unsigned int number = 0;
    if (const unsigned char* bytes = read(size)) {
        for (std::size_t i = 0; i < size; ++i)
            number = number << 8 | bytes[i];
    }
    return number;
}

std::string SourceReader::readName(unsigned int length)
{
    const unsigned char* bytes = read(length);
    return bytes ? nameOf(bytes, length) : std::string();
}

std::span<const unsigned char> SourceReader::readThrough(unsigned char last)
{
    const auto rest = m_bytes.subspan(m_position);
    const auto size = static_cast<std::size_t>(std::find(rest.begin(), rest.end(), last) - rest.begin()) + 1;
    return read(size) ? rest.first(size) : std::span<const unsigned char>();
}

} // namespace ContSrv
