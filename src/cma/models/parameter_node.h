#pragma once

#include "cma/foundation/loaded_leaves.h"
#include "cma/foundation/parameter_spec.h"

namespace CMA {

// The specification that answers from a table of parameters. All blocks of one kind share it.
template <const auto& table> auto& specificationOf()
{
    using T = decltype(table[0].max);
    static ParamSpecInterface<std::remove_const_t<T>> specification(table);
    return specification;
}

// A node with one set of parameters, as most of the editor's own settings are.
template <const auto& table> struct KV_API ParameterNode : ModelSrv::ModelNode {
    using ModelNode::ModelNode;

    void initialize(bool notify) { param8.initialize(notify); }

    ModelParams<unsigned char> param8{specificationOf<table>(), this, "param8"};
};

} // namespace CMA
