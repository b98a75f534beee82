#pragma once

#include "cma/tables/parameter_rows.h"

// What a voice has once: common settings, insertion effects and the audition phrase.
namespace CMA {

extern KV_API const Specs<unsigned char, 93> normalVoiceCommonParam8Spec;
extern KV_API const Addresses<93> sysExNormalVoiceCommonParam8Table;

extern KV_API const Specs<unsigned char, 93> drumVoiceCommonParam8Spec;
extern KV_API const Addresses<93> sysExDrumVoiceCommonParam8Table;
extern KV_API const Sizes<93> sysExSpecVoiceCommonParam8Table;

extern KV_API const Specs<unsigned char, 1> normalVoiceInsertionParam8Spec;
extern KV_API const Addresses<1> sysExNormalVoiceInsParam8Table;
extern KV_API const Sizes<1> sysExSpecInsParam8Table;

extern KV_API const Specs<unsigned char, 1> drumVoiceInsertionParam8Spec;
extern KV_API const Addresses<1> sysExDrumVoiceInsParam8Table;

extern KV_API const Specs<unsigned char, 2> voiceAuditionParam8Spec;
extern KV_API const Addresses<2> sysExNormalVoiceAuditionParam8Table;
extern KV_API const Addresses<2> sysExDrumVoiceAuditionParam8Table;
extern KV_API const Sizes<2> sysExSpecVoiceAuditionParam8Table;

extern KV_API const Specs<unsigned short, 1> voiceAuditionParam16Spec;
extern KV_API const Addresses<1> sysExNormalVoiceAuditionParam16Table;
extern KV_API const Addresses<1> sysExDrumVoiceAuditionParam16Table;
extern KV_API const Sizes<1> sysExSpecVoiceAuditionParam16Table;

// The voice's name.
extern KV_API const Addresses<20> sysExNormalVoiceNameTable;
extern KV_API const Addresses<20> sysExDrumVoiceNameTable;

// Insertion effects A, B and L.
extern KV_API const Addresses<21> sysExNormalVoiceInsAParam16Table;
extern KV_API const Addresses<21> sysExDrumVoiceInsAParam16Table;
extern KV_API const Addresses<21> sysExNormalVoiceInsBParam16Table;
extern KV_API const Addresses<21> sysExDrumVoiceInsBParam16Table;
extern KV_API const Addresses<37> sysExNormalVoiceInsLParam16Table;
extern KV_API const Addresses<37> sysExDrumVoiceInsLParam16Table;

// For normal voices and for drum voices.
extern KV_API const ParamSpecTable<unsigned char> voiceCommonParam8SpecTable;
extern KV_API const ParamSpecTable<unsigned char> effectInsertionParam8ParameterSpec;
extern KV_API const ParamSpecTable<unsigned char> voiceAuditionParam8SpecTable;
extern KV_API const ParamSpecTable<unsigned short> voiceAuditionParam16SpecTable;

} // namespace CMA
