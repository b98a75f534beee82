#pragma once

#include "cma/foundation/job_receiver.h"
#include "cma/models/additional_parameter_model.h"
#include "cma/models/arpeggio_parameter_model.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/models/owned_model.h"
#include "cma/models/system_parameter_model.h"
#include "cma/models/voice_parameter_model.h"

namespace CMA {

// Makes the device model run its jobs, from outside. Each operation returns after its job has run. With wait, it
// returns the job's own result, otherwise whether the event was delivered. Banks count as in voiceBankSelTable.
class KV_API ClientInterface : public EvtSrv::EventPort {
public:
    // Connects to the device model, under a name if there is one.
    explicit ClientInterface(EvtSrv::EventPortManager* manager, const char* name = nullptr);

    // Load a user multi, a preset multi, or a template.
    JOB::Result reflectMulti(unsigned char number, bool wait);
    JOB::Result reflectPresetMulti(unsigned short number, bool wait);
    JOB::Result reflectInitialMulti(unsigned short number, bool wait);
    // reflectMultiCommon() loads all but the parts' voices, reflectMultiPart() the voice of one part. compare: loads
    // even while a compare has switched loading off.
    JOB::Result reflectMultiCommon(unsigned char number, bool compare, bool wait);
    JOB::Result reflectMultiPart(unsigned char part, bool compare, bool wait);
    JOB::Result reflectDemoCommon(unsigned char number, bool wait);
    JOB::Result reflectDemoPart(unsigned char part, bool wait);
    JOB::Result reloadUserWaveform();
    // Loads a voice. The message has the event of this job, the voice's number, its part, and whether mute and solo
    // end. Returns NotExecuted for the event of another job.
    JOB::Result reflect(EvtSrv::MemoryHolder* message);
    // Finds the number of the voice that a part of a stored multi plays.
    JOB::Result getVoiceContentsNumber(unsigned char multi, unsigned char part, unsigned& number);

    JOB::Result storeUtility();
    JOB::Result storeMix(unsigned char number, bool copyMixingVoices, bool wait);
    JOB::Result storeVoice(unsigned char bank, unsigned char number);
    JOB::Result storeMixVoice(unsigned part, unsigned char bank, unsigned char number);

    // In parts, audioInputs and elements, each bit stands for one of them.
    JOB::Result jobMixInit(bool all, bool gm, bool common, unsigned short parts, unsigned char audioInputs);
    JOB::Result jobVoiceInitNormal(bool all, bool withWave, bool common, unsigned char elements);
    JOB::Result jobVoiceInitDrum(bool all, bool withWave, bool common, bool oneKey, unsigned char key);

    // Send a bulk dump.
    JOB::Result jobMixBulk() { return sendJob(EvtTyp_JobMixBulk, false); }
    JOB::Result jobNormalVoiceBulk() { return sendJob(EvtTyp_JobNormalVoiceBulk, false); }
    JOB::Result jobDrumVoiceBulk() { return sendJob(EvtTyp_JobDrumVoiceBulk, false); }
    JOB::Result jobAllBulk() { return sendJob(EvtTyp_JobAllBulk, false); }

    // Let the user hear the multi that storing would replace. Call the three functions in this order.
    void beginComparisonOfMulti();
    void reflectMultiForComparison(unsigned char number);
    void finishComparisonOfMulti();
    // 1 saves the edited multi and switches loading off, 0 brings the multi back.
    JOB::Result changeComparisonOfMulti(unsigned char on, bool wait);
    JOB::Result beginComparisonOfVoice(unsigned part, bool wait);
    JOB::Result reflectVoiceForComparison(unsigned char msb, unsigned char lsb, unsigned char program, unsigned part,
                                          bool wait);
    JOB::Result finishComparisonOfVoice(unsigned part, bool wait);

    // The live models: the editor's own state, the settings, the multi, the arpeggios and a part's voice.
    AdditionalParameterModel& getAddModel();
    SystemParameterModel& getSysModel();
    MultiParameterModel& getMltModel();
    ArpeggioParameterModel& getArpModel();
    VoiceParameterModel& getVceModel(unsigned part);

private:
    // Sends the fields, each with its size, as the job's input.
    template <class... Fields> JOB::Result sendJob(JobEvent event, bool wait, Fields... fields);
    // Waits for the answer.
    template <class... Fields> JOB::Result sendJob(JobEvent event, EvtSrv::MemoryHolder* answer, Fields... fields);
    template <class Model> Model& getModel(OwnedModel<Model>& model, const std::string& name);

    OwnedModel<AdditionalParameterModel> m_additional;
    OwnedModel<SystemParameterModel> m_system;
    OwnedModel<MultiParameterModel> m_multi;
    OwnedModel<ArpeggioParameterModel> m_arpeggio;
    std::array<OwnedModel<VoiceParameterModel>, 16> m_voices;
};

// The editor's framework uses this name.
using ModelInterface = ClientInterface;

} // namespace CMA
