#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

namespace NS_Utilities {

// True on the GUI thread, while there is an application.
KV_API bool mainThreadRunning();

KV_API void milisecondDelay(LONG milliseconds);

} // namespace NS_Utilities
