#pragma once

#include <utility>

#include "cma/assistant/assistant.h"
#include "cma/client/client_interface.h"
#include "cma/job_tools/job_tools.h"
#include "cma/tests/small_device_model.h"
#include "content_service/server.h"
#include "content_service/work.h"
#include "support/memory_folder.h"

// A whole device model with an empty content server. What it sends is recorded.
struct AssistantDevice {
    using Message = std::vector<unsigned char>;

    // It plays the initial multi or voice.
    explicit AssistantDevice(StmcSrv::StateType state = StmcSrv::StateTyp_GeneralMain)
    {
        CMA::ClientInterface(&manager).jobMixInit(true, false, true, 0, 0);
        tools.clearMultiEditMark();
        assistant.getOutputControl().generalState.setCurrentState(state);
        takeSent();
    }

    // Hands over a message as the device sends it. The header, F0 43 1n 7F 03 or F0 43 3n 7F 03, and F7 are added.
    void receiveChange(const Message& addressAndData, unsigned groupId = 7) { receive(0x10, addressAndData, groupId); }
    void receiveRequest(const Message& address, unsigned groupId = 7) { receive(0x30, address, groupId); }

    // The messages since the last call.
    std::vector<Message> takeSent() { return std::exchange(bridge.messages, {}); }

    MemoryFolder folder{"/DEVICE MODEL TEST"};
    EvtSrv::EventPortManager manager;
    ContSrv::Server contents{&manager, 128, 0, 0, 1, 0, 0, 0, "/DEVICE MODEL TEST/Preset/", "/DEVICE MODEL TEST/User/",
                             true};
    small::RecordingBridge bridge;
    CMA::Assistant assistant{&manager, {}, &bridge, nullptr, false};
    CMA::JobTools& tools = *assistant.getJobTools();

private:
    void receive(unsigned char status, const Message& body, unsigned groupId)
    {
        Message message{0xF0, 0x43, status, 0x7F, 0x03};
        message.insert(message.end(), body.begin(), body.end());
        message.push_back(0xF7);
        assistant.receiveSystemExclusive(message.size(), message.data(), groupId);
    }
};
