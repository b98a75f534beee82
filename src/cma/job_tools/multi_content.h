#pragma once

#include "cma/job_tools/node_images.h"

// The stored form of a multi, with its arpeggios. The voices of its parts are contents of their own.
namespace CMA {

KV_API void writeMultiContent(ContSrv::Data& data, CoreModel& models);
// False when the content is damaged. The data stand at their start afterwards.
[[nodiscard]] KV_API bool isMultiContent(ContSrv::Data& data, CoreModel& models);
// Loads what isMultiContent has accepted.
KV_API void readMultiContent(ContSrv::Data& data, CoreModel& models);

// The settings of the device. Reading answers false, with nothing changed, when the content is damaged.
KV_API void writeSystemContent(ContSrv::Data& data, SystemParameterModel& system);
[[nodiscard]] KV_API bool readSystemContent(ContSrv::Data& data, CoreModel& models);

} // namespace CMA
