#pragma once

#include "com/api.h"

class CVPopup;
class IMemAPI;

// Gives a list of effect types their names, with the category before each.
KV_API void fillEffectTypeLabels(CVPopup* types, IMemAPI* memory, int channel);
