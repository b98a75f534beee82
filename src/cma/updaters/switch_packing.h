#pragma once

#include "cma/foundation/changed_part.h"

namespace CMA {

// Packs switches into one byte, as the device keeps them. The first one is bit 0.
inline unsigned char packSwitches(const ModelSrv::ModelPart* part, unsigned first, unsigned last)
{
    unsigned char bits = 0;
    for (unsigned index = first; index <= last; ++index)
        bits |= (getValueFromIndx<unsigned char>(part, index) == 1) << (index - first);
    return bits;
}

} // namespace CMA
