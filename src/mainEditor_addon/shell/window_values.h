#pragma once

#include "console/frame/editor_state.h"
#include "console/name_map/value_at.h"

inline constexpr int partCount = 16;
