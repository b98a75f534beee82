#pragma once

#include "cma/foundation/output_control.h"
#include "cma/jobs/job_receiver.h"

namespace CMA {

class Assistant;

// What a control change does to the models when no controller has claimed its number. NotHandled: the tone generator
// gets it. Numbers beyond 127 don't exist.
JOB::Result handleControlChange(Assistant& assistant, unsigned char control, unsigned char value, unsigned groupId,
                                unsigned char part);

} // namespace CMA
