#include "cma/job_tools/job_tools.h"

namespace CMA {

void JobTools::copyPartParametersToVoice(unsigned) {}

void JobTools::copyPartParametersToDrumVoice(unsigned) {}

void JobTools::sendPartVoiceSetup(unsigned) {}

} // namespace CMA
