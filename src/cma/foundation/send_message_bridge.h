#pragma once

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace CMA {

// The way out of the device model. A bridge that delivers common messages is complete; the rest may stay
// as it is here.
class KV_API SendMessageBridge {
public:
    virtual ~SendMessageBridge() = default;

    // The records begin at the pointer; their number is part of the command.
    virtual void sendTgCommand(unsigned, const unsigned char*) {}
    // The record holds the message, see SysExMessageBuffer::readMessage. A common message may find nobody to hear it;
    // the answer is whether it went out.
    virtual void sendMIDIChannelMessage(EvtSrv::MemoryHolder&, unsigned) {}
    virtual bool sendMIDICommonMessage(EvtSrv::MemoryHolder&) { return false; }
    virtual bool hearsCommonMessages() { return true; } // false: they need not even be made
    virtual void sendBdaMessage(unsigned short) {}
    virtual void sendSmpMessage(unsigned short) {}
};

} // namespace CMA
