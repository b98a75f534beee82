#pragma once

#include "cma/foundation/output_control.h"
#include "cma/models/core_model.h"
#include "cma/updaters/send_message_tools.h"

namespace CMA {

// What the updaters ask the assistant to do.
class AssistantRequests {
public:
    virtual ~AssistantRequests() = default;

    // As if the device had sent the control change.
    virtual ModelSrv::_ModelResult receiveControlChange(unsigned char control, unsigned char value, unsigned groupId,
                                                        unsigned char channel) = 0;
    // Runs the job of the event before it returns.
    virtual EvtSrv::_EventResult receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                             EvtSrv::MemoryHolder* out) = 0;
};

// What the updaters work with beside the changed values. Everything here outlives them.
struct UpdaterContext {
    OutputControl& output;
    CoreModel& models;
    SendMessageTools& messages;
    AssistantRequests& assistant;
};

} // namespace CMA
