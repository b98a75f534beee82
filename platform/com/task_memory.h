#pragma once

#include <cstddef>

#include "com/api.h"

// Allocates memory that another component may free. Null: there is none left.
KV_API void* CoTaskMemAlloc(std::size_t size);
KV_API void CoTaskMemFree(void* memory);
