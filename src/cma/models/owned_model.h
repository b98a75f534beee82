#pragma once

#include <memory>

#include "system_service/model_tree/model_root.h"

namespace CMA {

// Releases a model. It is deleted when no client uses it any more.
struct ReleaseModel {
    void operator()(ModelSrv::ModelRoot* model) const { model->releaseModel(); }
};
template <class Model> using OwnedModel = std::unique_ptr<Model, ReleaseModel>;

} // namespace CMA
