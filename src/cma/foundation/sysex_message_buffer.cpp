#include "cma/foundation/sysex_message_buffer.h"

namespace CMA {

namespace {

constexpr unsigned RecordHeadSize = 8;

} // namespace

SysExMessageBuffer::SysExMessageBuffer(unsigned messageSize) : MemoryHolder(HeaderSize + RecordHeadSize + messageSize)
{
}

void SysExMessageBuffer::setHeader(unsigned char status, unsigned char high, unsigned char mid, unsigned char low)
{
    const unsigned char header[] = {0xF0, 0x43, status, 0x7F, 0x03, high, mid, low};
    clear();
    currentOffset(RecordHeadSize);
    writeBytes(header, sizeof header);
}

void SysExMessageBuffer::setData(unsigned value, unsigned size)
{
    if (size > 4)
        return;
    while (size > 0)
        write8(value >> 7 * --size & 0x7F);
}

void SysExMessageBuffer::setFooter(MessageKind kind)
{
    write8(0xF7);
    writeRecordHead(kind);
}

void SysExMessageBuffer::setMessage(std::span<const unsigned char> message, MessageKind kind)
{
    clear();
    currentOffset(RecordHeadSize);
    writeBytes(message.data(), message.size());
    writeRecordHead(kind);
}

void SysExMessageBuffer::writeRecordHead(MessageKind kind)
{
    const unsigned messageSize = getUsedSize() - HeaderSize - RecordHeadSize;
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
    if (size < sizeof kind || size - sizeof kind > record.getUsedSize() - start)
        return {};
    return {record.getData() + start, size - sizeof kind};
}

} // namespace CMA
