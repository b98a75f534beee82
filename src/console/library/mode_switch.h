#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

struct EditorCore;

// Voice mode and multi mode.

KV_API bool setEditorMode(EditorCore& core, int mode); // 0 voice, any other multi
KV_API HRESULT applyStartupMode(EditorCore& core);     // as ZebIMemAPI has it
bool loadModeInitialProgram(EditorCore& core);
void repairPartBankSelects(EditorCore& core); // of a sound from elsewhere, which the device may not have
