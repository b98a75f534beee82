#pragma once

#include "com/api.h"

class IPrefsQuery;

// Writes the preferences into the user's settings. Call it after a change of those that belong to the computer, not to
// the project: they are kept nowhere else.
KV_API void savePreferences(IPrefsQuery& preferences);
