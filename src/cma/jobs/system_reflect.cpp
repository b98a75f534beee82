/*
 * Loads system settings from a file into the live models, or sets defaults if that fails. Either
 * way the edit flag is cleared last, so the result counts as unedited.
 */
#include "cma/jobs/system_reflect.h"

#include "cma/job_tools/multi_content.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

void SystemReflect::reflectSystem(const char* path)
{
    const auto stored = tools()->loadContent(path);
    if (!stored || !readSystemContent(*stored, tools()->getCoreModel())) {
        UDebug::dumpDummy("The specified system file doesn't open it. ( path=%s )\n", path);
        tools()->getSystemModel().initialize(true);
    }
    tools()->getAdditionalModel().utility.param8.setValue(0, AdditionalUtilityParam8::kModeEdit, false);
}

} // namespace CMA
