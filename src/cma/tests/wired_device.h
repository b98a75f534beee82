/*
 * Builds the complete chain from parameter models to device messages in memory. A test sets a
 * model value, the updater for that value reacts, and the outcome lands in the bridge or in one of
 * the two vectors. The members depend on each other in declaration order, so moving one can hand
 * an unbuilt object to another constructor.
 */
#pragma once

#include "cma/assistant/updater_wiring.h"
#include "cma/model_updaters/core_model_server.h"
#include "cma/tests/small_device_model.h"

// All models with their updaters. Device messages, control changes and jobs are recorded.
struct WiredDevice : CMA::AssistantRequests {
    struct ControlChange {
        unsigned char control;
        unsigned char value;
        unsigned group;
        unsigned char channel;
        bool operator==(const ControlChange&) const = default;
    };
    struct Job {
        unsigned event;
        std::vector<unsigned char> input;
        bool operator==(const Job&) const = default;
    };

    WiredDevice() { output.deviceId.attach(); }

    void play(StmcSrv::StateType state) { output.generalState.setCurrentState(state); }

    ModelSrv::_ModelResult receiveControlChange(unsigned char control, unsigned char value, unsigned group,
                                                unsigned char channel) override
    {
        controlChanges.push_back({control, value, group, channel});
        return ModelSrv::ModelResult_Success;
    }
    EvtSrv::_EventResult receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder*) override
    {
        // Copies from the read position to the end of the used bytes, because the caller's buffer
        // is gone after the call. The header is left out when the sender has moved the position
        // behind it.
        jobs.push_back({event, {in->getData() + in->tell(), in->getData() + in->getUsedSize()}});
        return EvtSrv::EventResult_Success;
    }

    EvtSrv::EventPortManager manager;
    CMA::CoreModelServer core{&manager};
    CMA::MultiParameterModel& multi = core.getMultiModel();
    CMA::ArpeggioParameterModel& arpeggio = core.getArpeggioModel();
    CMA::SystemParameterModel& system = core.getSystemModel();
    CMA::AdditionalParameterModel& editor = core.getAdditionalModel();

    small::RecordingBridge bridge;
    std::vector<ControlChange> controlChanges;
    std::vector<Job> jobs;

    CMA::OutputControl output{bridge, nullptr, system.system.param8};
    CMA::RecevedMidiCtrlManagementTool receivedControl{16};
    CMA::SendMessageTools messages{output, receivedControl};
    // Passes this object as the assistant, so what the updaters ask of it arrives in the two
    // overrides above.
    CMA::UpdaterContext context{output, core, messages, *this};
    CMA::UpdaterWiring updaters{context};
};
