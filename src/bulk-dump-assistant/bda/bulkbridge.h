#pragma once

#include "com/api.h"

namespace BDA {

class BulkDumpAssistant;

// The MIDI port that a message came from or goes to.
enum DevicePortNum : int {
    DevicePort_Editor = 0,
    DevicePort_Job = 1,     // its dumps are passed on to the device
    DevicePort_Through = 5, // its dumps are passed on to the device, and its requests are not answered
    DevicePort_Device = 4,  // it gets an acknowledgement of each dump
};

// Sends the assistant's messages. A bridge registers itself with the assistant, which must not be used any more when
// the bridge is deleted.
class KV_API BulkDumpBridge {
public:
    explicit BulkDumpBridge(BulkDumpAssistant& assistant);
    BulkDumpBridge(const BulkDumpBridge&) = delete;
    BulkDumpBridge& operator=(const BulkDumpBridge&) = delete;
    virtual ~BulkDumpBridge() = default;

    virtual void sendBulkMessage(const unsigned char* message, unsigned length, DevicePortNum port) = 0;
};

} // namespace BDA
