#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

namespace NS_Utilities {

// Whether this is the GUI thread. False if there is no application.
KV_API bool mainThreadRunning();

KV_API void milisecondDelay(LONG milliseconds);

} // namespace NS_Utilities
