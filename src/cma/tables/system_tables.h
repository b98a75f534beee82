/*
 * Declares the tables by groups of specs, addresses and sizes, in which one index means the same
 * parameter. They are const rather than constexpr because a constexpr variable would need its
 * value here; including code thus knows the types and counts while compiling, but not the
 * contents.
 */
#pragma once

#include "cma/tables/parameter_rows.h"

// The device's system settings.
namespace CMA {

extern KV_API const Specs<unsigned char, 48> systemParam8Spec;
extern KV_API const Addresses<48> sysExSystemParam8Table;
extern KV_API const Sizes<48> sysExSpecSystemParam8Table;

extern KV_API const Specs<unsigned short, 1> systemParam16Spec;
extern KV_API const Addresses<1> sysExSystemParam16Table;
extern KV_API const Sizes<1> sysExSpecSystemParam16Table;

extern KV_API const Specs<unsigned char, 7> systemAudioInputPartParam8Spec;

extern KV_API const Specs<unsigned char, 12> systemMicroTuningParam8Spec;
extern KV_API const Addresses<12> sysExSystemMicroTuningParam8Table;
extern KV_API const Sizes<12> sysExSpecMicroTuningParam8Table;

extern KV_API const Specs<unsigned char, 2> systemSeqParam8Spec;
extern KV_API const Addresses<2> sysExSystemSeqSetupParam8Table;
extern KV_API const Sizes<2> sysExSpecSeqSetupParam8Table;

extern KV_API const Specs<unsigned char, 4> systemQuickSetupParam8Spec;
// The defaults of the three quick setups.
extern KV_API const std::array<std::array<unsigned char, 4>, 3> quickSetupDefaults;
// One table for all three quick setups, so the mid byte of the chosen one has to be added before
// use.
extern KV_API const Addresses<4> sysExSystemQuickSetupParam8Table;
extern KV_API const Sizes<4> sysExSpecQuickSetupParam8Table;

// Names; their mid bytes are 50 and 60 plus the index.
extern KV_API const Addresses<20> sysExMicroTuningNameTable;
extern KV_API const Addresses<8> sysExQuickSetupNameTable;

} // namespace CMA
