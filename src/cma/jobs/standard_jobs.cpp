#include "cma/jobs/standard_jobs.h"

namespace CMA {

StandardJobs::StandardJobs(JobTools* tools)
{
    const auto add = [tools]<class Job>(std::vector<std::unique_ptr<JobReceiver>>& jobs, Job*& job) {
        job = new Job(tools);
        jobs.emplace_back(job);
    };
    add(m_generalJobs, m_waveformReflect);
    add(m_generalJobs, m_userWaveformReload);
    add(m_generalJobs, m_voiceReflect);
    add(m_generalJobs, m_systemReflect);
}

StandardJobs::~StandardJobs() = default;

void StandardJobs::setPartVoiceUpdater(BulkParam8Updater&) {}

} // namespace CMA
