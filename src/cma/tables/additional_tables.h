/*
 * Makes the tables of the editor's extra parameters known to other files, while their definitions
 * stay in one source file. Param8 tables have values of unsigned char and Param16 tables of
 * unsigned short, and the count in the type is the number of parameters. Where a group also has
 * address and size tables, they go with its spec table index for index.
 */
#pragma once

#include "cma/tables/parameter_rows.h"

// Parameters that the editor has besides the device's memory. Some of them have an address all the same.
namespace CMA::ADD {

extern KV_API const Specs<unsigned char, 5> voiceParam8Spec;

extern KV_API const Specs<unsigned char, 5> voicePartParam8Spec;

extern KV_API const Specs<unsigned char, 1> voiceElementParam8Spec;

extern KV_API const Specs<unsigned char, 9> multiParam8Spec;
// Some of the nine entries are none, so an entry has to be compared with that before it is used as
// an address.
extern KV_API const Addresses<9> sysExAddMultiParam8Table;
extern KV_API const Sizes<9> sysExSpecAddMultiParam8Table;

extern KV_API const Specs<unsigned char, 1> multiPartParam8Spec;
extern KV_API const Addresses<1> sysExAddMultiPartParam8Table;
extern KV_API const Sizes<1> sysExSpecAddMultiPartParam8Table;

extern KV_API const Specs<unsigned char, 1> demoParam8Spec;

extern KV_API const Specs<unsigned char, 1> auditionParam8Spec;
extern KV_API const Addresses<1> sysExAddAuditionParam8Table;
extern KV_API const Sizes<1> sysExSpecAddAuditionParam8Table;

extern KV_API const Specs<unsigned char, 6> utilityParam8Spec;

extern KV_API const Specs<unsigned char, 8> systemParam8Spec;

extern KV_API const Specs<unsigned char, 3> anxParam8Spec;

extern KV_API const Specs<unsigned char, 11> anxMonitorParam8Spec;

extern KV_API const Specs<unsigned char, 4> efBypassParam8Spec;
// Goes with efBypassParam8Spec, index for index, though the names differ.
extern KV_API const Addresses<4> sysExAddFxBypassParam8Table;
extern KV_API const Sizes<4> sysExSpecAddFxBypassParam8Table;

extern KV_API const Specs<unsigned char, 2> asgnSwParam8Spec;
extern KV_API const Addresses<2> sysExAddAsgnSwParam8Table;
extern KV_API const Sizes<2> sysExSpecAddAsgnSwParam8Table;

extern KV_API const Specs<unsigned char, 3> dialogResultParam8Spec;

extern KV_API const Specs<unsigned char, 1> tempoParam8Spec;
extern KV_API const Addresses<1> sysExAddTempoParam8Table;
extern KV_API const Sizes<1> sysExSpecAddTempoParam8Table;

extern KV_API const Specs<unsigned short, 1> tempoParam16Spec;

extern KV_API const Specs<unsigned char, 4> favoriteParam8Spec;

} // namespace CMA::ADD
