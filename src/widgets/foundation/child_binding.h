#pragma once

#include "memapi/mem_proxy.h"

// Binds a helper widget, such as the arrows of a list, to the value of the widget that owns it.
// Undo steps and resets then treat the helper like the owner.
KV_API void bindToOwner(TMemProxy& child, const TMemProxy& owner);
