#pragma once

#include "cma/job_tools/node_images.h"

// The stored form of a multi, with its arpeggios. The voices of its parts are contents of their own.
namespace CMA {

KV_API void writeMultiContent(ContSrv::Data& data, CoreModel& models);
// False if the content is damaged. Afterwards, the data stand at their start.
[[nodiscard]] KV_API bool isMultiContent(ContSrv::Data& data, CoreModel& models);
// Loads what isMultiContent has accepted.
KV_API void readMultiContent(ContSrv::Data& data, CoreModel& models);

// The settings of the device. Reading returns false and changes nothing if the content is damaged.
KV_API void writeSystemContent(ContSrv::Data& data, SystemParameterModel& system);
[[nodiscard]] KV_API bool readSystemContent(ContSrv::Data& data, CoreModel& models);

} // namespace CMA
