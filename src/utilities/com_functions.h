#pragma once

#include "com/unknown.h"

class QString;

// Returns a zero-terminated copy, which the caller frees with CoTaskMemFree. A null text gives an empty one. Null:
// there is no memory left.
KV_API unsigned short* CreateOLEString(const unsigned short* text);
KV_API unsigned short* CreateOLEString(const QString& text);

// Makes an object of a registered class. Null: the class is unknown, or lacks the interface.
KV_API IUnknown* CreateIUnknown(const GUID& interfaceId, const GUID& classId);
