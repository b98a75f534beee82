#pragma once

#include <cstdint>

#include "com/api.h"

namespace ModelSrv {

// Returns a number that grows with each change of a value, in any model of this process. As long as it stays the same,
// all values do.
KV_API std::uint64_t changesOfValues();

} // namespace ModelSrv
