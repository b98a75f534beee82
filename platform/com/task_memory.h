#pragma once

#include <cstddef>

#include "com/api.h"

// Memory that one component allocates and another frees. Null when there is none left.
KV_API void* CoTaskMemAlloc(std::size_t size);
KV_API void CoTaskMemFree(void* memory);
