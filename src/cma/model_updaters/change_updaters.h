#pragma once

#include "cma/foundation/job_receiver.h"
#include "cma/foundation/state_tools.h"
#include "cma/model_updaters/trigger_updater.h"
#include "cma/models/additional_parameter_model.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/models/voice_parameter_model_map.h"

// Load what has been chosen by its number: each starts a job, which must outlive it.
namespace CMA {

// The job gets the new number, 32 bits, and a byte 1, which ends mute and solo.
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

// Loads a part's voice. The bank select counts from the next program number on.
class KV_API ProgramChangeUpdater : public TriggerUpdater<unsigned char> {
public:
    ProgramChangeUpdater(MultiParameterModel& multi, JobReceiver& voiceReflect,
                         const GeneralStateManagementTool& generalState);

    // While a single voice plays, this client of the port is asked to stop playing and then to load the voice.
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

// An element has another kind of waveform.
class KV_API WaveSelectChangeUpdater : public TriggerUpdater<unsigned char> {
public:
    WaveSelectChangeUpdater(VoiceParameterModelMap& voices, JobReceiver& waveformReflect);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;

private:
    JobReceiver& m_waveformReflect;
};

// An element has another waveform of the same kind.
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
