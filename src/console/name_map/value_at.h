#pragma once

#include "console/name_map/value_address.h"
#include "include/memory_interface.h"

// Returns a value of the device or the editor. If each part has its own, the channel is the part.
inline int valueAt(IMemAPI& memory, ValueAddress address, int channel = 0)
{
    return memory.MAPI_getIndParam(address.element, address.parameter, static_cast<short>(channel), false, nullptr);
}

inline void setValueAt(IMemAPI& memory, ValueAddress address, int value, int channel = 0)
{
    memory.MAPI_setIndParam(address.element, address.parameter, static_cast<short>(channel), value,
                            memory.MAPI_dirtyAllFlags(nullptr), IMemAPI::DefaultPostAction);
}
