/*
 * Assembles one device message at a time behind space kept for an 8-byte record head, and fills in
 * the head once the length is known. Each header call clears the buffer and writes the opening
 * bytes, the data are appended, and the footer closes the record. Reading goes the other way: the
 * sizes in the head are checked before the bytes are handed out.
 */
#include "cma/foundation/sysex_message_buffer.h"

namespace CMA {

namespace {

constexpr unsigned RecordHeadSize = 8;

} // namespace

SysExMessageBuffer::SysExMessageBuffer(unsigned messageSize) : MemoryHolder(HeaderSize + RecordHeadSize + messageSize)
{
}

void SysExMessageBuffer::start(std::span<const unsigned char> bytes)
{
    clear();
    currentOffset(RecordHeadSize);
    writeBytes(bytes.data(), bytes.size());
}

void SysExMessageBuffer::setHeader(unsigned char status, unsigned char high, unsigned char mid, unsigned char low)
{
    const unsigned char header[] = {0xF0, 0x43, status, 0x7F, 0x03, high, mid, low};
    start(header);
}

void SysExMessageBuffer::setHeader(unsigned char status, unsigned char length, unsigned char high, unsigned char mid,
                                   unsigned char low)
{
    const unsigned char header[] = {0xF0, 0x43, status, 0x7F, 0x03, 0x00, length, high, mid, low};
    start(header);
}

// With size 2, the value 300 becomes 02 2C: 300 >> 7 is 2, and the low 7 bits are 44. Bits above 7
// * size are dropped.
void SysExMessageBuffer::setData(unsigned value, unsigned size)
{
    if (size > 4)
        return;
    while (size > 0)
        write8(value >> 7 * --size & 0x7F);
}

void SysExMessageBuffer::setFooter(MessageKind kind)
{
    // F7 has to be written first, so that the used size below includes it.
    write8(0xF7);
    writeRecordHead(getUsedSize() - HeaderSize - RecordHeadSize, kind);
}

void SysExMessageBuffer::setMessage(std::span<const unsigned char> message, MessageKind kind)
{
    start(message);
    writeRecordHead(message.size(), kind);
}

// The stored size counts the 4 bytes of the kind, too: a message of 10 bytes gives 14. The write
// position ends up on F0, so appending afterwards would overwrite the message.
void SysExMessageBuffer::writeRecordHead(unsigned messageSize, MessageKind kind)
{
    seek(HeaderSize, 0);
    write32(messageSize + sizeof(std::uint32_t));
    write32(kind);
}

std::span<const unsigned char> SysExMessageBuffer::readMessage(EvtSrv::MemoryHolder& record)
{
    std::uint32_t size;
    std::uint32_t kind;
    if (record.seek(HeaderSize, 0) != 0 || !record.read32(size) || !record.read32(kind))
        return {};
    const unsigned start = record.tell();
    // Sizes below 4 are ruled out first, since the subtraction would wrap round. The returned span
    // points into the record's own memory.
    if (size < sizeof kind || size - sizeof kind > record.getUsedSize() - start)
        return {};
    return {record.getData() + start, size - sizeof kind};
}

bool cmaPartNumberFromParameterChange(std::span<const unsigned char> message, unsigned char& part)
{
    part = 0xFF;
    if (message.size() < 8 || message[0] != 0xF0 || message[2] >> 4 != ParameterChange >> 4)
        return false;
    // The address starts at byte 5, as in the shorter setHeader: F0 43 10 7F 03 37 02 00 gives
    // part 2.
    const unsigned char high = message[5];
    if (high == 0x31 || high == 0x34 || high == 0x35 || (high >= 0x37 && high <= 0x39))
        part = message[6];
    else if (high >= 0x40 && high <= 0x4A && high != 0x45)
        part = 0;
    return false;
}

} // namespace CMA
