#include "cma/jobs/waveform_reflect.h"

namespace CMA {

JOB::Result WaveformReflect::execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*)
{
    return JOB::NotExecuted;
}

void WaveformReflect::reflectWaveform(unsigned short, unsigned char, unsigned, unsigned) {}

void WaveformReflect::reflectPartWaveforms(unsigned) {}

void WaveformReflect::checkAllUserWaveforms() {}

JOB::Result UserWaveformReload::execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*)
{
    return JOB::NotExecuted;
}

} // namespace CMA
