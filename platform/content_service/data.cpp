#include "content_service/data.h"

#include <algorithm>
#include <cstring>

namespace ContSrv {

namespace {

template <typename Number> unsigned int readNumbers(Data& data, Number* values, unsigned int count)
{
    for (unsigned int moved = 0; moved < count; ++moved) {
        unsigned char bytes[sizeof(Number)];
        if (!data.readBytes(bytes, sizeof(Number)))
            return moved;
        unsigned int number = 0;
        for (const unsigned char byte : bytes)
            number = number << 8 | byte;
        values[moved] = static_cast<Number>(number);
    }
    return count;
}

template <typename Number> unsigned int writeNumbers(Data& data, const Number* values, unsigned int count)
{
    for (unsigned int moved = 0; moved < count; ++moved) {
        unsigned char bytes[sizeof(Number)];
        unsigned int number = values[moved];
        for (unsigned int i = sizeof(Number); i-- > 0; number >>= 8)
            bytes[i] = static_cast<unsigned char>(number);
        if (!data.writeBytes(bytes, sizeof(Number)))
            return moved;
    }
    return count;
}

} // namespace

Data::Data(unsigned int payloadSize, unsigned int spare) : MemoryHolder(HeaderSize + payloadSize + spare) {}

Data::Data(const Data& other) : MemoryHolder(other) {}

Data& Data::operator=(const Data& other)
{
    MemoryHolder::operator=(other);
    return *this;
}

unsigned int Data::read(unsigned char* values, unsigned int count)
{
    count = std::min(count, getUsedSize() - tell());
    return readBytes(values, count) ? count : 0;
}

unsigned int Data::read(unsigned short* values, unsigned int count)
{
    return readNumbers(*this, values, count);
}

unsigned int Data::read(unsigned int* values, unsigned int count)
{
    return readNumbers(*this, values, count);
}

unsigned int Data::write(const unsigned char* values, unsigned int count)
{
    return writeBytes(values, count) ? count : 0;
}

unsigned int Data::write(const unsigned short* values, unsigned int count)
{
    return writeNumbers(*this, values, count);
}

unsigned int Data::write(const unsigned int* values, unsigned int count)
{
    return writeNumbers(*this, values, count);
}

unsigned int Data::writeVarData(unsigned int value)
{
    unsigned char bytes[5];
    unsigned int first = sizeof(bytes);
    bytes[--first] = value & 0x7F;
    while (value >>= 7)
        bytes[--first] = static_cast<unsigned char>(0x80 | (value & 0x7F));
    return write(bytes + first, sizeof(bytes) - first);
}

int Data::seekPayload(unsigned int position)
{
    return position <= getSize() ? seek(static_cast<int>(HeaderSize + position), 0) : -1;
}

const char* Data::getStringPointer() const
{
    const unsigned char* text = getData() + tell();
    const bool closed = std::memchr(text, 0, getUsedSize() - tell()) != nullptr;
    return closed ? reinterpret_cast<const char*>(text) : nullptr;
}

} // namespace ContSrv
