#pragma once

#include "com/api.h"

namespace NS_Utilities {

// The Shift, Control and Alt keys held down at this moment, as Qt::KeyboardModifiers.
KV_API int modifierState();

} // namespace NS_Utilities
