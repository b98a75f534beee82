#pragma once

#include <memory>

#include "system_service/model_tree/model_root.h"

namespace CMA {

// Lets go of a model, which lives on while clients use it.
struct ReleaseModel {
    void operator()(ModelSrv::ModelRoot* model) const { model->releaseModel(); }
};
template <class Model> using OwnedModel = std::unique_ptr<Model, ReleaseModel>;

} // namespace CMA
