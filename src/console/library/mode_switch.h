#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

struct EditorCore;

// Voice mode and multi mode.

KV_API bool setEditorMode(EditorCore& core, int mode); // 0 voice, any other multi
KV_API HRESULT applyStartupMode(EditorCore& core);     // as ZebIMemAPI has it
bool loadModeInitialProgram(EditorCore& core);
// A sound from elsewhere may name a bank that the device doesn't have.
void repairPartBankSelects(EditorCore& core);
