#pragma once

#include <memory>

#include "cma/jobs/multi_reflect.h"
#include "cma/jobs/system_jobs.h"

namespace CMA {

// All jobs of the device model, in the order in which an event looks for its own.
class KV_API StandardJobs {
public:
    explicit StandardJobs(JobTools* tools);
    ~StandardJobs();

    // Jobs of the first list answer by themselves. Those of the second are stores: the editor shows how they ended.
    std::span<const std::unique_ptr<JobReceiver>> getGeneralJobs() const { return m_generalJobs; }
    std::span<const std::unique_ptr<JobReceiver>> getStoreJobs() const { return m_storeJobs; }

    WaveformReflect& getWaveformReflect() { return *m_waveformReflect; }
    UserWaveformReload& getUserWaveformReload() { return *m_userWaveformReload; }
    VoiceReflect& getVoiceReflect() { return *m_voiceReflect; }
    SystemReflect& getSystemReflect() { return *m_systemReflect; }
    // For all jobs that load a multi.
    void setPartVoiceUpdater(BulkParam8Updater& updater);

private:
    std::vector<std::unique_ptr<JobReceiver>> m_generalJobs;
    std::vector<std::unique_ptr<JobReceiver>> m_storeJobs;
    WaveformReflect* m_waveformReflect = nullptr;
    UserWaveformReload* m_userWaveformReload = nullptr;
    VoiceReflect* m_voiceReflect = nullptr;
    SystemReflect* m_systemReflect = nullptr;
};

} // namespace CMA
