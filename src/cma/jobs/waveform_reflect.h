#pragma once

#include "cma/job_tools/job_tools.h"

namespace CMA {

// Makes the device play the waveforms that a voice's elements name.
class KV_API WaveformReflect : public JobReceiver {
public:
    explicit WaveformReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfWaveform) : JobReceiver(tools, event) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    void reflectPartWaveforms(unsigned part);
    // Check the user waveforms of all parts that play, of one part, or of one element.
    void checkAllUserWaveforms();
    void checkPartUserWaveforms(unsigned part);
    void checkElementUserWaveform(unsigned part, unsigned element);

private:
    void reflectWaveform(unsigned part, unsigned element, unsigned short number, unsigned char select);
    void checkUserWaveform(unsigned part, unsigned element, unsigned short number);
};

// Run this job after user waveforms were loaded.
class KV_API UserWaveformReload : public WaveformReflect {
public:
    explicit UserWaveformReload(JobTools* tools) : WaveformReflect(tools, EvtTyp_UserWaveformReload) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

} // namespace CMA
