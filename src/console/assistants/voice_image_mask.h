#pragma once

#include "cma/models/voice_parameter_model.h"

// Sets all bytes of a voice's image to 0 that its type doesn't use: the keys of a drum voice in a normal one, and
// parameters that only the other type has. They may hold anything, and equal voices must have equal images.
void clearUnusedValues(CMA::VoiceParameterModel& voice, unsigned char* image);

// The same for the image of any part of a model: sets the parameters to 0 that its present effects don't have.
void clearUnusedEffectValues(const ModelSrv::ModelPart& part, unsigned char* image);
