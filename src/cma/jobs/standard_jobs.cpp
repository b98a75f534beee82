#include "cma/jobs/standard_jobs.h"

#include "cma/jobs/compare_jobs.h"
#include "cma/jobs/mix_init_job.h"
#include "cma/jobs/model_information.h"
#include "cma/jobs/store_jobs.h"
#include "cma/jobs/voice_init_jobs.h"

namespace CMA {

namespace {

// A job that only calls one function of the tools.
template <void (JobTools::*run)()> struct ToolJob : JobReceiver {
    using JobReceiver::JobReceiver;
    JOB::Result execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*) override
    {
        (tools()->*run)();
        return JOB::Success;
    }
};
using ExecInsEffAllOff = ToolJob<&JobTools::turnoffAllInsertionSwitch>;
using ExecArpSwAllOff = ToolJob<&JobTools::turnoffAllArpeggioSwitch>;

// Always fails: which voice a part of a stored multi plays is not known before the multi is loaded.
struct GetVceContNumberFromMltCont : JobReceiver {
    using JobReceiver::JobReceiver;
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override
    {
        if (!in || !out)
            return JOB::NoInputData;
        out->write32(ContSrv::ContentNumber_Void);
        return JOB::InvalidArgument;
    }
};

template <class Job, class... Arguments> Job* add(StandardJobs::Jobs& jobs, Arguments... arguments)
{
    auto job = std::make_unique<Job>(arguments...);
    Job* added = job.get();
    jobs.push_back(std::move(job));
    return added;
}

std::array<unsigned, 3> countMulti(JobTools& tools)
{
    auto& multi = tools.getMultiModel();
    return {multi.getPartSum(), multi.getAudioInputPartSum(), multi.getInsertionEffectSum()};
}

std::array<unsigned, 3> countVoices(JobTools& tools)
{
    auto& voices = tools.getVoiceModels();
    return {voices.getPartSum(), voices.getElementSum(), voices.getInsBlockSum()};
}

std::array<unsigned, 3> countWaveforms(JobTools& tools)
{
    auto& waveform = tools.getWaveformModel();
    return {waveform.getPartSum(), waveform.getElementSum(), waveform.getKeybankSum()};
}

std::array<unsigned, 3> countSystem(JobTools& tools)
{
    auto& system = tools.getSystemModel();
    return {system.getAudioInputPartSum(), system.getMicroTuningSum(), system.getQuickSetupSum()};
}

} // namespace

StandardJobs::StandardJobs(JobTools* tools)
{
    Jobs& jobs = m_generalJobs;
    m_waveformReflect = add<WaveformReflect>(jobs, tools);
    m_userWaveformReload = add<UserWaveformReload>(jobs, tools);
    m_voiceReflect = add<VoiceReflect>(jobs, tools);
    add<MultiReflect>(jobs, tools);
    add<MultiCommonReflect>(jobs, tools);
    add<MultiPartReflect>(jobs, tools);
    add<MultiCommonReflect>(jobs, tools, EvtTyp_ReflectOfDemoCommonBlock);
    add<MultiPartReflect>(jobs, tools, EvtTyp_ReflectOfDemoPartBlock);
    m_systemReflect = add<SystemReflect>(jobs, tools);
    add<VoiceReflectAtPreStore>(jobs, tools);
    add<VoiceRecallCompareAtPreStore>(jobs, tools);
    add<MultiReflectAtPreStore>(jobs, tools);
    add<MultiRecallCompareAtPreStore>(jobs, tools);
    add<GetVceContNumberFromMltCont>(jobs, tools, EvtTyp_GetProgramNumberForAppointPart);
    add<ExecInsEffAllOff>(jobs, tools, EvtTyp_ExecInsEffAllOff);
    add<ExecArpSwAllOff>(jobs, tools, EvtTyp_ExecArpSwAllOff);
    add<ModelInformation>(jobs, tools, EvtTyp_GetInfoFromMultiModel, countMulti);
    add<ModelInformation>(jobs, tools, EvtTyp_GetInfoFromVoiceModel, countVoices);
    add<ModelInformation>(jobs, tools, EvtTyp_GetInfoFromWaveModel, countWaveforms);
    add<ModelInformation>(jobs, tools, EvtTyp_GetInfoFromSystemModel, countSystem);
    add<VoiceRecallCompare>(jobs, tools);
    add<MixRecallCompare>(jobs, tools);
    add<JobVoiceInitNormal>(jobs, tools);
    add<JobVoiceInitDrum>(jobs, tools);
    add<JobMixInit>(jobs, tools);

    add<JobVoiceStore>(m_storeJobs, tools);
    add<JobMixStore>(m_storeJobs, tools);
    add<JobMixVoiceStore>(m_storeJobs, tools);
    add<SystemStore>(m_storeJobs, tools);
}

void StandardJobs::setPartVoiceUpdater(BulkParam8Updater* updater)
{
    for (const auto& job : m_generalJobs) {
        if (auto* multiJob = dynamic_cast<MultiReflect*>(job.get()))
            multiJob->setPartVoiceUpdater(updater);
    }
}

} // namespace CMA
