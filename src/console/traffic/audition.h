#pragma once

#include "console/frame/editor_memory.h"

// Stops the phrase that the device plays, before the connection ends. Nothing here could do it afterwards.
inline void endAudition(EditorMemory& memory)
{
    constexpr ValueAddress audition{"kAuditionParam8/kSwitch"};
    if (memory.isOnline() && memory.value(audition) != 0)
        memory.setValue(audition, 0);
}
