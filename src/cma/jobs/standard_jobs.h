#pragma once

#include <memory>
#include <vector>

#include "cma/jobs/multi_reflect.h"
#include "cma/jobs/system_reflect.h"

namespace CMA {

// All jobs of the device model. An event goes to the first job of its type.
class KV_API StandardJobs {
public:
    using Jobs = std::vector<std::unique_ptr<JobReceiver>>;

    explicit StandardJobs(JobTools* tools);
    StandardJobs(const StandardJobs&) = delete;
    StandardJobs& operator=(const StandardJobs&) = delete;

    // The jobs of the first list return their result. Those of the second list store something: the editor also shows
    // how they ended.
    const Jobs& getGeneralJobs() const { return m_generalJobs; }
    const Jobs& getStoreJobs() const { return m_storeJobs; }

    WaveformReflect& getWaveformReflect() { return *m_waveformReflect; }
    UserWaveformReload& getUserWaveformReload() { return *m_userWaveformReload; }
    VoiceReflect& getVoiceReflect() { return *m_voiceReflect; }
    SystemReflect& getSystemReflect() { return *m_systemReflect; }
    // Sets the updater for all jobs that load a multi.
    void setPartVoiceUpdater(BulkParam8Updater* updater);

private:
    Jobs m_generalJobs;
    Jobs m_storeJobs;
    WaveformReflect* m_waveformReflect;
    UserWaveformReload* m_userWaveformReload;
    VoiceReflect* m_voiceReflect;
    SystemReflect* m_systemReflect;
};

} // namespace CMA
