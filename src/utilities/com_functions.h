#pragma once

#include "com/unknown.h"

class QString;

// A copy in task memory, zero-terminated. Whoever receives it frees it with CoTaskMemFree. A null text
// gives an empty one; the result is null only when there is no memory.
KV_API unsigned short* CreateOLEString(const unsigned short* text);
KV_API unsigned short* CreateOLEString(const QString& text);

// An object of a registered class, or null.
KV_API IUnknown* CreateIUnknown(const GUID& interfaceId, const GUID& classId);
