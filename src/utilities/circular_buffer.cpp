#include "utilities/circular_buffer.h"

#include <algorithm>
#include <cstring>

CircularBuffer::CircularBuffer(LONG capacity) : storage(new unsigned char[capacity]), capacity(capacity) {}

LONG CircularBuffer::write(const unsigned char* data, LONG length)
{
    length = std::min(length, space());
    for (LONG left = length; left > 0;) {
        const LONG index = writeIndex;
        const LONG piece = std::min(left, capacity - index);
        std::memcpy(&storage[index], data, piece);
        data += piece;
        left -= piece;
        writeIndex = index + piece == capacity ? 0 : index + piece;
    }
    held += length;
    return length;
}

LONG CircularBuffer::read(unsigned char* data, LONG length)
{
    length = std::min(length, avail());
    for (LONG left = length; left > 0;) {
        const LONG index = readIndex;
        const LONG piece = std::min(left, capacity - index);
        if (data) {
            std::memcpy(data, &storage[index], piece);
            data += piece;
        }
        left -= piece;
        readIndex = index + piece == capacity ? 0 : index + piece;
    }
    held -= length;
    return length;
}

unsigned char* CircularBuffer::contiguous(LONG length)
{
    return length <= std::min(avail(), capacity - readIndex) ? &storage[readIndex] : nullptr;
}
