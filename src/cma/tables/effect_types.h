#pragma once

#include "cma/foundation/parameter_spec.h"

// The effects of the device. Each kind of effect block has its own list of types, each type its own parameters
// and presets.
namespace CMA {

// The bank select that chooses a type on the device.
struct BankSelect {
    unsigned char msb = 0;
    unsigned char lsb = 0;
};

// A category begins with its first type and ends before the first type of the next category.
struct EffectCategory {
    const char* name = "";
    const char* shortName = "";
    unsigned short firstType = 0;
};

template <class T> struct EffectParamSpec : ParamSpec<T> {
    // The value counts tenths of a millisecond. Its text is computed and not taken from a list.
    bool isTime = false;
};

inline constexpr unsigned maxEffectParameters = 32;

// One value for each parameter of the type, 0 for those that the type does not have.
template <class T> struct EffectPreset {
    const char* name = "";
    std::array<T, maxEffectParameters> values = {};
};

template <class T> struct EffectParameterSpecTable {
    const char* name = "";
    std::span<const EffectParamSpec<T>> parameters;
    std::span<const EffectPreset<T>> presets;
};

template <std::size_t count> using EffectSpecs = std::array<EffectParameterSpecTable<unsigned short>, count>;

extern KV_API const std::array<BankSelect, 10> reverbTypeTable;
extern KV_API const std::array<EffectCategory, 2> reverbCategoryTable;
extern KV_API const EffectSpecs<10> reverbParameterSpecTable;

extern KV_API const std::array<BankSelect, 23> chorusTypeTable;
extern KV_API const std::array<EffectCategory, 7> chorusCategoryTable;
extern KV_API const EffectSpecs<23> chorusParameterSpecTable;

extern KV_API const std::array<BankSelect, 9> masterTypeTable;
extern KV_API const std::array<EffectCategory, 5> masterCategoryTable;
extern KV_API const EffectSpecs<9> masterParameterSpecTable;

// The insertion effects A and B.
extern KV_API const std::array<BankSelect, 54> insertionTypeTable;
extern KV_API const std::array<EffectCategory, 13> insertionCategoryTable;
extern KV_API const EffectSpecs<54> insertionParameterSpecTable;

// The insertion effect L of a voice, a vocoder.
extern KV_API const std::array<BankSelect, 2> insertionLTypeTable;
extern KV_API const std::array<EffectCategory, 2> insertionLCategoryTable;
extern KV_API const EffectSpecs<2> insertionLParameterSpecTable;

// The type that a block starts with.
inline constexpr unsigned short defaultReverbType = 1;
inline constexpr unsigned short defaultChorusType = 11;
inline constexpr unsigned short defaultMasterEffectType = 3;
inline constexpr unsigned short defaultInsertionType = 0;

} // namespace CMA
