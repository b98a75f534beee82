#pragma once

#include <span>

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace CMA {

// Says in an event record whom a message is for.
enum MessageKind : unsigned { ChannelMessage = 8, CommonMessage = 9 };

// Device messages begin with F0 43 and a status byte: the kind of message and the device number.
enum MessageStatus : unsigned char { ParameterChange = 0x10, BulkRequest = 0x20, ParameterRequest = 0x30 };

// Builds one device message after the other: setHeader, the data, setFooter. The finished message is an
// event record: its size with the kind (32 bits), the kind (32 bits), and its bytes from F0 to F7.
class KV_API SysExMessageBuffer : public EvtSrv::MemoryHolder {
public:
    // The number of bytes that messages have at most; longer ones make the buffer grow.
    explicit SysExMessageBuffer(unsigned messageSize);

    void setHeader(unsigned char status, unsigned char high, unsigned char mid, unsigned char low);
    // In 1 to 4 groups of 7 bits, the most significant first. Another size appends nothing.
    void setData(unsigned value, unsigned size);
    void setFooter(MessageKind kind);
    // Begins a bulk dump of up to 127 data bytes. Their checksum is data, too. When even F7 is written like that,
    // addMIDIDataBulk ends it.
    void setHeader(unsigned char status, unsigned char length, unsigned char high, unsigned char mid,
                   unsigned char low);
    void addMIDIDataBulk(unsigned char length, MessageKind kind) { writeRecordHead(length + 12, kind); }
    // One of another form, whole.
    void setMessage(std::span<const unsigned char> message, MessageKind kind);

    // The bytes of the message in a record, none when it holds no whole one.
    static std::span<const unsigned char> readMessage(EvtSrv::MemoryHolder& record);

private:
    void start(std::span<const unsigned char> bytes);
    void writeRecordHead(unsigned messageSize, MessageKind kind);
};

// Writes the part that a parameter change is for: 0 for a voice, FF for what belongs to no part. Answers whether it
// must go out to that part's channel, which no message of this device must.
KV_API bool cmaPartNumberFromParameterChange(std::span<const unsigned char> message, unsigned char& part);

} // namespace CMA
