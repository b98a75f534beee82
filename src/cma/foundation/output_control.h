#pragma once

#include "cma/foundation/device_id_tool.h"
#include "cma/foundation/group_id_tool.h"
#include "cma/foundation/send_message_bridge.h"
#include "cma/foundation/state_tools.h"
#include "cma/foundation/sysex_message_buffer.h"

namespace CMA {

// What decides whether and how a change of the model reaches the device. The assistant has one; updaters,
// jobs and receivers share it.
struct OutputControl {
    OutputControl(SendMessageBridge& sendMessageBridge, StmcSrv::StateMachine* stateMachine,
                  ModelSrv::ModelParameters<unsigned char>& systemParameters)
        : bridge(sendMessageBridge), generalState(stateMachine), deviceId(systemParameters)
    {
    }

    SendMessageBridge& bridge;
    GeneralStateManagementTool generalState;
    ActionStateManagementTool actionState;
    GroupIdManagementTool groupId;
    DeviceIdManagementTool deviceId;
    // The one buffer of all updaters: a message is sent before the next one begins.
    SysExMessageBuffer message{128};
};

} // namespace CMA
