#pragma once

#include <cstdint>

#include "com/api.h"

namespace ModelSrv {

// Grows with each change of a value, in any model of this process. So whoever has made something of a model's values
// knows whether they are still the same.
KV_API std::uint64_t changesOfValues();

} // namespace ModelSrv
