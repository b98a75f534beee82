#pragma once

#include <array>

#include "cma/assistant/control_change.h"
#include "cma/foundation/job_receiver.h"

namespace CMA {

class Assistant;

// What a control change does to the models when no controller has claimed its number. NotHandled: the tone generator
// gets it. NotExecuted: the number has no meaning.
using ControlChangeHandler = JOB::Result (*)(Assistant& assistant, const ControlChange& change);

// By the number of the control change.
extern KV_API const std::array<ControlChangeHandler, 128> controlChangeHandlerTable;

} // namespace CMA
