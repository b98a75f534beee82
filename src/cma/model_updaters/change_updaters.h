#pragma once

#include "cma/foundation/job_receiver.h"
#include "cma/foundation/state_tools.h"
#include "cma/model_updaters/trigger_updater.h"
#include "cma/models/additional_parameter_model.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/models/voice_parameter_model_map.h"

// These updaters load a sound when its number is chosen. Each starts a job, which must outlive the updater.
namespace CMA {

// The job's input is the new number, 32 bits, and a byte 1, which ends mute and solo.
class KV_API ContentChangeUpdater : public TriggerUpdater<unsigned char> {
protected:
    ContentChangeUpdater(ModelSrv::ModelLeavesBase<unsigned char>& selection, JobReceiver& reflect);
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;

private:
    JobReceiver& m_reflect;
};

struct KV_API MultiChangeUpdater : ContentChangeUpdater {
    MultiChangeUpdater(AdditionalParameterModel& model, JobReceiver& reflect)
        : ContentChangeUpdater(model.multi.param8, reflect)
    {
    }
};

struct KV_API DemoChangeUpdater : ContentChangeUpdater {
    DemoChangeUpdater(AdditionalParameterModel& model, JobReceiver& reflect)
        : ContentChangeUpdater(model.demo.param8, reflect)
    {
    }
};

// Loads a part's voice when a program number is chosen. A new bank select alone loads nothing.
class KV_API ProgramChangeUpdater : public TriggerUpdater<unsigned char> {
public:
    ProgramChangeUpdater(MultiParameterModel& multi, JobReceiver& voiceReflect,
                         const GeneralStateManagementTool& generalState);

    // In voice mode, the voice isn't loaded here: this client of the port stops playing, and then loads it.
    void setPort(EvtSrv::EventPort* port, unsigned client);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;

private:
    bool askClient(unsigned voiceKey, unsigned part);

    JobReceiver& m_voiceReflect;
    const GeneralStateManagementTool& m_generalState;
    EvtSrv::EventPort* m_port = nullptr;
    unsigned m_client = EvtSrv::EventPort::NoClient;
};

// Loads an element's waveform when the element gets another kind of waveform.
class KV_API WaveSelectChangeUpdater : public TriggerUpdater<unsigned char> {
public:
    WaveSelectChangeUpdater(VoiceParameterModelMap& voices, JobReceiver& waveformReflect);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;

private:
    JobReceiver& m_waveformReflect;
};

// Loads an element's waveform when the element gets another one of the same kind.
class KV_API WaveNumberChangeUpdater : public TriggerUpdater<unsigned short> {
public:
    WaveNumberChangeUpdater(VoiceParameterModelMap& voices, JobReceiver& waveformReflect);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned short>& parameters, unsigned short value,
                    unsigned index) override;

private:
    JobReceiver& m_waveformReflect;
};

} // namespace CMA
