#pragma once

#include "cma/models/voice_parameter_model.h"

// Clears what the voice's type doesn't use from an image of the voice: the keys of a drum voice in a normal one, and
// parameters that only the other type has. They may hold anything, and equal voices must have equal images.
void clearUnusedValues(CMA::VoiceParameterModel& voice, unsigned char* image);

// Clears the parameters that the current effects below the part don't have, from an image of the part.
void clearUnusedEffectValues(const ModelSrv::ModelPart& part, unsigned char* image);
