#pragma once

#include "console/name_map/named_values.h"

// Stops the phrase that the device plays. Call it before the editor goes offline: afterwards it sends nothing.
inline void endAudition(NamedValues& memory)
{
    constexpr ValueAddress audition{"kAuditionParam8/kSwitch"};
    if (memory.isOnline() && memory.value(audition) != 0)
        memory.setValue(audition, 0);
}
