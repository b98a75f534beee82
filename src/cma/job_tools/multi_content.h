#pragma once

#include "cma/job_tools/node_images.h"

// The stored form of a multi, with its arpeggios. The voices of its parts are contents of their own.
namespace CMA {

KV_API void writeMultiContent(ContSrv::Data& data, CoreModel& models);
// Loads it, from the start of the data. False, with nothing changed, when the content is damaged.
[[nodiscard]] KV_API bool readMultiContent(ContSrv::Data& data, CoreModel& models);
KV_API bool isMultiContent(ContSrv::Data& data, CoreModel& models);

// The settings of the device, in the same way.
KV_API void writeSystemContent(ContSrv::Data& data, SystemParameterModel& system);
[[nodiscard]] KV_API bool readSystemContent(ContSrv::Data& data, CoreModel& models);

} // namespace CMA
