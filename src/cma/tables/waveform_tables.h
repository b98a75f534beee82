#pragma once

#include "cma/tables/parameter_rows.h"

// The parameters of a user waveform. They have no addresses.
namespace CMA {

extern KV_API const Specs<unsigned short, 2> waveCommonParam16Spec;

extern KV_API const Specs<unsigned char, 19> waveKeybankParam8Spec;

extern KV_API const Specs<unsigned short, 6> waveKeybankParam16Spec;

extern KV_API const Specs<unsigned int, 9> waveKeybankParam32Spec;

} // namespace CMA
