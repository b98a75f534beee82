#pragma once

#include "system_service/model_tree/model_part.h"

// What updaters and message specifications ask of the part that has changed.
namespace CMA {

template <class T> T getValueFromIndx(const ModelSrv::ModelPart* part, unsigned index)
{
    return *static_cast<const T*>(part->getMemory(index));
}

// For the parameters of a multi's part this is the part's number, for those of an element the element's.
inline unsigned getParentNodeId(const ModelSrv::ModelPart* part)
{
    return part->getParentNode()->getId();
}

} // namespace CMA
