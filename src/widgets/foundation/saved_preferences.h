#pragma once

#include "com/api.h"

class IPrefsQuery;

// Writes the preferences into the user's settings. Those that belong to the computer, not to the project, are there
// after the next start only if this was called.
KV_API void savePreferences(IPrefsQuery& preferences);
