#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

struct EditorCore;

KV_API bool setEditorMode(EditorCore& core, int mode); // 0: voice mode, any other: multi mode
KV_API HRESULT applyStartupMode(EditorCore& core);     // operation of ZebIMemAPI
bool loadModeInitialProgram(EditorCore& core);
void repairPartBankSelects(EditorCore& core); // Replaces bank numbers that the device doesn't have.
