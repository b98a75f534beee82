#include "cma/receiving/system_exclusive_holder.h"

namespace CMA {

void addOperationHandlers(SystemExclusiveHolder&, GeneralStateManagementTool&) {}

} // namespace CMA
