#pragma once

#include "com/api.h"

namespace BDA {

class BulkDumpAssistant;

// The MIDI port that a message came from or goes to.
enum DevicePortNum : int {
    DevicePort_Editor = 0,
    DevicePort_Job = 1,     // like the next one, what comes from here also goes to the device
    DevicePort_Through = 5, // and requests are not for us
    DevicePort_Device = 4,  // wants to know when a dump has been taken
};

// Where the assistant's messages go. Making one registers it; it goes before the assistant.
class KV_API BulkDumpBridge {
public:
    explicit BulkDumpBridge(BulkDumpAssistant& assistant);
    BulkDumpBridge(const BulkDumpBridge&) = delete;
    BulkDumpBridge& operator=(const BulkDumpBridge&) = delete;
    virtual ~BulkDumpBridge() = default;

    virtual void sendBulkMessage(const unsigned char* message, unsigned length, DevicePortNum port) = 0;
};

} // namespace BDA
