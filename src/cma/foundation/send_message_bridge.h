#pragma once

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace CMA {

// The way out of the device model. A bridge only has to deliver common messages; the other functions are optional.
class KV_API SendMessageBridge {
public:
    virtual ~SendMessageBridge() = default;

    // Sends a command with its records. The command's number says how many there are.
    virtual void sendTgCommand(unsigned, const unsigned char*) {}
    // The record holds the message, see SysExMessageBuffer::readMessage. sendMIDICommonMessage returns whether the
    // message went out.
    virtual void sendMIDIChannelMessage(EvtSrv::MemoryHolder&, unsigned) {}
    virtual bool sendMIDICommonMessage(EvtSrv::MemoryHolder&) { return false; }
    // If this is false, common messages are not even built.
    virtual bool hearsCommonMessages() { return true; }
    virtual void sendBdaMessage(unsigned short) {}
    virtual void sendSmpMessage(unsigned short) {}
};

} // namespace CMA
