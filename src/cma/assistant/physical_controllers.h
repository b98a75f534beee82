#pragma once

#include "cma/foundation/output_control.h"
#include "cma/models/core_model.h"

namespace CMA {

// The device's controllers, each with the control change that it sends.
class KV_API PhysicalControllers {
public:
    PhysicalControllers(CoreModel& models, OutputControl& output);
    ~PhysicalControllers();
};

} // namespace CMA
