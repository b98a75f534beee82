#pragma once

#include "cma/tables/parameter_rows.h"

// The elements of a normal voice and the keys of a drum voice.
namespace CMA {

extern KV_API const Specs<unsigned char, 136> normalVoiceElementParam8Spec;
extern KV_API const Addresses<136> sysExNormalVoiceElementParam8Table;

extern KV_API const Specs<unsigned char, 136> drumVoiceElementParam8Spec;
extern KV_API const Addresses<136> sysExDrumVoiceElementParam8Table;
extern KV_API const Sizes<136> sysExSpecVoiceElementParam8Table;

extern KV_API const Specs<unsigned short, 1> normalVoiceElementParam16Spec;
extern KV_API const Addresses<1> sysExNormalVoiceElementParam16Table;
extern KV_API const Sizes<1> sysExSpecVoiceElementParam16Table;

extern KV_API const Specs<unsigned short, 1> drumVoiceElementParam16Spec;
extern KV_API const Addresses<1> sysExDrumVoiceElementParam16Table;

// For normal voices and for drum voices.
extern KV_API const ParamSpecTable<unsigned char> voiceElementParam8SpecTable;
extern KV_API const ParamSpecTable<unsigned short> voiceElementParam16SpecTable;

} // namespace CMA
