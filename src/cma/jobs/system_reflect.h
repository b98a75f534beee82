#pragma once

#include "cma/job_tools/job_tools.h"

namespace CMA {

// Loads stored settings of the device. As a job it does nothing: it is called with the file.
class KV_API SystemReflect : public JobReceiver {
public:
    explicit SystemReflect(JobTools* tools) : JobReceiver(tools, EvtTyp_ReflectOfSystem) {}

    // A missing or damaged file sets the defaults.
    void reflectSystem(const char* path);
};

} // namespace CMA
