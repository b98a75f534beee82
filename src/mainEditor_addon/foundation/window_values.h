#pragma once

#include "console/name_map/editor_state.h"
#include "console/name_map/value_at.h"

inline constexpr int partCount = 16;
