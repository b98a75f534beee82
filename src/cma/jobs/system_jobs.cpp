/*
 * Gives SystemReflect::reflectSystem an empty body that ignores its path.
 */
#include "cma/jobs/system_jobs.h"

namespace CMA {

void SystemReflect::reflectSystem(const char*) {}

} // namespace CMA
