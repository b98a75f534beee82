#pragma once

#include "cma/foundation/output_control.h"
#include "cma/models/core_model.h"
#include "cma/updaters/send_message_tools.h"

namespace CMA {

// What the updaters ask the assistant to do.
class AssistantRequests {
public:
    virtual ~AssistantRequests() = default;

    // Acts on the control change as if the device had sent it.
    virtual ModelSrv::_ModelResult receiveControlChange(unsigned char control, unsigned char value, unsigned groupId,
                                                        unsigned char channel) = 0;
    // Runs the job of the event before it returns.
    virtual EvtSrv::_EventResult receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                             EvtSrv::MemoryHolder* out) = 0;
};

// What the updaters work with besides the changed values. All of it must outlive them.
struct UpdaterContext {
    OutputControl& output;
    CoreModel& models;
    SendMessageTools& messages;
    AssistantRequests& assistant;
};

} // namespace CMA
