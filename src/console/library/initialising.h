#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

class NamedValues;
struct EditorCore;

// Defaults and initial sounds. The operations are those of ZebIMemAPI.

KV_API HRESULT resetParamToDefault(NamedValues& memory, short element, short parameter, short channel);
KV_API HRESULT initializeControllerAssignments(NamedValues& memory);
KV_API HRESULT clearEffectBypass(NamedValues& memory);
KV_API void initializeAfterStart(EditorCore& core);
KV_API HRESULT initializeMixing(EditorCore& core, int all, int gm, int common, const char partFlags[16],
                                const char audioInputFlags[2], bool initOutputs, bool fromInitialTemplate,
                                int templateNumber);
KV_API HRESULT initializePartNormalVoice(EditorCore& core, int part, int all, int withWave, int common,
                                         const char elementFlags[8]);
KV_API HRESULT initializePartDrumVoice(EditorCore& core, int part, int all, int withWave, int common,
                                       const char keyFlags[73]);
KV_API HRESULT initializeNewSession(EditorCore& core);

// Sets the outputs of all parts if the device is reached over nBUS: parts 2 to 8 get outputs of their own. Over MIDI,
// does nothing.
void assignOutputsForAsyncPort(NamedValues& memory);
