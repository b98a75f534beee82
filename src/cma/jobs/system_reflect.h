#pragma once

#include "cma/job_tools/job_tools.h"

namespace CMA {

// Loads stored settings of the device. It does nothing when an event starts it: call reflectSystem.
class KV_API SystemReflect : public JobReceiver {
public:
    explicit SystemReflect(JobTools* tools) : JobReceiver(tools, EvtTyp_ReflectOfSystem) {}

    // If the file is missing or damaged, the settings get their defaults.
    void reflectSystem(const char* path);
};

} // namespace CMA
