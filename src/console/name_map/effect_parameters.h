#pragma once

#include "console/name_map/block_groups.h"
#include "console/name_map/registration.h"

// Every effect block has the same names. What its parameters mean is up to the type.
// clang-format off
inline constexpr auto effectParam16 = parameters({
    "kTypeMsb", "kTypeLsb", "kTypeIndex", "kCategoryIndex", "kTemplateNumber", "kParameter1", "kParameter2",
    "kParameter3", "kParameter4", "kParameter5", "kParameter6", "kParameter7", "kParameter8", "kParameter9",
    "kParameter10", "kParameter11", "kParameter12", "kParameter13", "kParameter14", "kParameter15", "kParameter16"
});
// clang-format on

inline constexpr short EffectTypeParameter = 3;
inline constexpr int EffectTypeLeaf = 2;
