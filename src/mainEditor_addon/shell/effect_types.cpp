/*
 * Defines a function with an empty body, so calling it changes nothing.
 */
#include "mainEditor_addon/shell/effect_types.h"

void fillEffectTypeLabels(CVPopup*, IMemAPI*, int) {}
