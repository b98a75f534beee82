#pragma once

#include <span>

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace CMA {

// Whether a message is for one channel or for the whole device, as in event records.
enum MessageKind : unsigned { ChannelMessage = 8, CommonMessage = 9 };

// Device messages begin with F0 43 and a status byte: the kind of message and the device number.
enum MessageStatus : unsigned char { ParameterChange = 0x10, BulkRequest = 0x20, ParameterRequest = 0x30 };

// Builds one device message after the other: setHeader, the data, setFooter. The finished message is an
// event record: its size with the kind (32 bits), the kind (32 bits), and its bytes from F0 to F7.
class KV_API SysExMessageBuffer : public EvtSrv::MemoryHolder {
public:
    // Makes room for messages of this many bytes. A longer message makes the buffer grow.
    explicit SysExMessageBuffer(unsigned messageSize);

    void setHeader(unsigned char status, unsigned char high, unsigned char mid, unsigned char low);
    // Appends the value in 1 to 4 groups of 7 bits, the most significant first. With another size, it appends nothing.
    void setData(unsigned value, unsigned size);
    void setFooter(MessageKind kind);
    // Begins a bulk dump of up to 127 data bytes. Write the data and the checksum, and then call setFooter, or write F7
    // and call addMIDIDataBulk.
    void setHeader(unsigned char status, unsigned char length, unsigned char high, unsigned char mid,
                   unsigned char low);
    void addMIDIDataBulk(unsigned char length, MessageKind kind) { writeRecordHead(length + 12, kind); }
    // Sets a whole message of any other form.
    void setMessage(std::span<const unsigned char> message, MessageKind kind);

    // Returns the bytes of the message in a record, or none if the message is cut off.
    static std::span<const unsigned char> readMessage(EvtSrv::MemoryHolder& record);

private:
    void start(std::span<const unsigned char> bytes);
    void writeRecordHead(unsigned messageSize, MessageKind kind);
};

// Sets part to the part that a parameter change is for: 0 for a voice, FF if it belongs to no part. Always returns
// false: no message of this device has to go out to the part's channel.
KV_API bool cmaPartNumberFromParameterChange(std::span<const unsigned char> message, unsigned char& part);

} // namespace CMA
