#pragma once

#include "cma/jobs/job_receiver.h"
#include "cma/models/additional_parameter_model.h"
#include "cma/models/owned_model.h"

namespace CMA {

// Asks the device model from outside to run its jobs. A job has run when its operation returns. With wait, the answer
// is the job's own result, otherwise that of the delivery. Banks count as in voiceBankSelTable.
class KV_API ClientInterface : public EvtSrv::EventPort {
public:
    // Connects to the device model, under a name if there is one.
    explicit ClientInterface(EvtSrv::EventPortManager* manager, const char* name = nullptr);

    // Load a multi of the user's, one of the factory's, or a template.
    JOB::Result reflectMulti(unsigned char number, bool wait);
    JOB::Result reflectPresetMulti(unsigned short number, bool wait);
    JOB::Result reflectInitialMulti(unsigned short number, bool wait);
    // Load what all parts share, or one part with its voice. With compare, although the models are held fast.
    JOB::Result reflectMultiCommon(unsigned char number, bool compare, bool wait);
    JOB::Result reflectMultiPart(unsigned char part, bool compare, bool wait);
    JOB::Result reflectDemoCommon(unsigned char number, bool wait);
    JOB::Result reflectDemoPart(unsigned char part, bool wait);
    JOB::Result reloadUserWaveform();

    JOB::Result storeUtility();
    JOB::Result storeMix(unsigned char number, bool copyMixingVoices, bool wait);
    JOB::Result storeVoice(unsigned char bank, unsigned char number);
    JOB::Result storeMixVoice(unsigned part, unsigned char bank, unsigned char number);

    // Parts, audio inputs and elements are bits.
    JOB::Result jobMixInit(bool all, bool gm, bool common, unsigned short parts, unsigned char audioInputs);
    JOB::Result jobVoiceInitNormal(bool all, bool withWave, bool common, unsigned char elements);
    JOB::Result jobVoiceInitDrum(bool all, bool withWave, bool common, bool oneKey, unsigned char key);

    // Send a bulk dump.
    JOB::Result jobMixBulk() { return sendJob(EvtTyp_JobMixBulk, false); }
    JOB::Result jobNormalVoiceBulk() { return sendJob(EvtTyp_JobNormalVoiceBulk, false); }
    JOB::Result jobDrumVoiceBulk() { return sendJob(EvtTyp_JobDrumVoiceBulk, false); }
    JOB::Result jobAllBulk() { return sendJob(EvtTyp_JobAllBulk, false); }

    // Let the user hear what a store would replace: begin, load one or the other, finish.
    void beginComparisonOfMulti();
    void reflectMultiForComparison(unsigned char number);
    void finishComparisonOfMulti();
    // Hold the edited multi fast while that goes on, or bring it back.
    JOB::Result changeComparisonOfMulti(bool on, bool wait);
    JOB::Result beginComparisonOfVoice(unsigned part, bool wait);
    JOB::Result reflectVoiceForComparison(unsigned char msb, unsigned char lsb, unsigned char program, unsigned part,
                                          bool wait);
    JOB::Result finishComparisonOfVoice(unsigned part, bool wait);

    // The editor's own state, in the live model.
    AdditionalParameterModel& getAddModel();

private:
    // The fields make up the job's input, each with its size.
    template <class... Fields> JOB::Result sendJob(JobEvent event, bool wait, Fields... fields);

    OwnedModel<AdditionalParameterModel> m_additional;
};

// The name under which the editor's framework knows it.
using ModelInterface = ClientInterface;

} // namespace CMA
