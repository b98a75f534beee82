#pragma once

#include "cma/jobs/system_jobs.h"
#include "cma/jobs/waveform_reflect.h"
#include "content_service/work.h"

namespace CMA {

// The stored contents, as the device model works with them.
class KV_API ContentsWork : public ContSrv::Work {
public:
    using Work::Work;

    // Begins to follow the current multi and the power-on mode, and to answer the content service.
    void attach(SystemReflect& systemReflect, UserWaveformReload& waveformReload, OutputControl& output,
                CoreModelServer& models);
};

} // namespace CMA
