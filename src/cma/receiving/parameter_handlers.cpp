#include "cma/receiving/system_exclusive_holder.h"

namespace CMA {

void addParameterHandlers(SystemExclusiveHolder&) {}

} // namespace CMA
