#pragma once

#include "memapi/mem_proxy.h"

// Binds a widget that another one makes for its own use, such as the arrows of a list, to the owner's value.
// Undo steps and resets then work on it as on the owner.
KV_API void bindToOwner(TMemProxy& child, const TMemProxy& owner);
