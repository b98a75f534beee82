#pragma once

#include "cma/foundation/loaded_leaves.h"

namespace CMA {

// One effect slot: the specification that knows its types and presets, and its values.
template <class Specification> class EffectNodeBase : public ModelSrv::ModelNode {
public:
    using ModelNode::ModelNode;

    Specification specification;
    EffectNodelParams<unsigned short> param16{specification, this, "param16"};
};

} // namespace CMA
