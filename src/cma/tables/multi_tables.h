/*
 * Declares the tables that describe a multi's parameters, so that other code can look up a range,
 * an address or a byte count by index. The initialisers live in the source file: the counts in the
 * types are known at compile time here, but the entries cannot be used in constant expressions. A
 * caller picks the address table by mode, multi, normal voice or drum voice, and reads the specs
 * and sizes from the one table that the modes share.
 */
#pragma once

#include "cma/tables/parameter_rows.h"

// The parameters of a multi: common settings, effects, parts and audio inputs.
namespace CMA {

// Index these with MultiCommonParam8, which names just the entries that have an address.
extern KV_API const Specs<unsigned char, 41> multiCommonParam8Spec;
extern KV_API const Addresses<41> sysExMultiCommonParam8Table;
extern KV_API const Sizes<41> sysExSpecMultiCommonParam8Table;

extern KV_API const Specs<unsigned char, 3> multiPartVoiceSpec;
extern KV_API const Addresses<3> sysExMultiPartVoiceTable;
// Has its own low bytes, so do not derive it from the multi's table.
extern KV_API const Addresses<3> sysExVoicePartVoiceTable;
extern KV_API const Sizes<3> sysExSpecMultiPartVoiceTable;

extern KV_API const Specs<unsigned char, 55> multiPartParam8Spec;
// Several receive switches have equal addresses, so a search by address can match more than one
// entry.
extern KV_API const Addresses<55> sysExMultiPartParam8Table;
extern KV_API const Sizes<55> sysExSpecMultiPartParam8Table;

extern KV_API const Specs<unsigned char, 7> multiPartEqParam8Spec;
extern KV_API const Addresses<7> sysExMultiPartEqParam8Table;
extern KV_API const Addresses<7> sysExNormalVoicePartEqParam8Table;
extern KV_API const Addresses<7> sysExDrumVoicePartEqParam8Table;
extern KV_API const Sizes<7> sysExSpecMultiPartEqParam8Table;

extern KV_API const Specs<unsigned char, 8> multiAudioInputPartParam8Spec;
extern KV_API const Addresses<8> sysExMultiAudioPartParam8Table;
extern KV_API const Addresses<8> sysExVoiceAudioPartParam8Table;
// Eight entries, one more than AudioInputPartParam8 names.
extern KV_API const Sizes<8> sysExSpecMultiAudioPartParam8Table;

extern KV_API const Specs<unsigned char, 2> effectReverbParam8Spec;
extern KV_API const Addresses<2> sysExMultiReverbParam8Table;
extern KV_API const Addresses<2> sysExNormalVoiceReverbParam8Table;
extern KV_API const Addresses<2> sysExDrumVoiceReverbParam8Table;
extern KV_API const Sizes<2> sysExSpecMultiReverbParam8Table;

extern KV_API const Specs<unsigned char, 3> effectChorusParam8Spec;
extern KV_API const Addresses<3> sysExMultiChorusParam8Table;
extern KV_API const Addresses<3> sysExNormalVoiceChorusParam8Table;
extern KV_API const Addresses<3> sysExDrumVoiceChorusParam8Table;
extern KV_API const Sizes<3> sysExSpecMultiChorusParam8Table;

extern KV_API const Specs<unsigned char, 1> effectMasterParam8Spec;
extern KV_API const Addresses<1> sysExMultiMasterEffectParam8Table;
extern KV_API const Addresses<1> sysExVoiceMasterEffectParam8Table;
extern KV_API const Sizes<1> sysExSpecMasterEffectParam8Table;

// Indexed by MasterEqParam8, with entry 7 fixed and without an address.
extern KV_API const Specs<unsigned char, 18> masterEqParam8Spec;
extern KV_API const Addresses<18> sysExMultiMasterEqParam8Table;
extern KV_API const Addresses<18> sysExVoiceMasterEqParam8Table;
extern KV_API const Sizes<18> sysExSpecMasterEqParam8Table;

// The multi's name.
extern KV_API const Addresses<20> sysExMultiNameTable;

// Effects: bank select, type, category, preset and the parameters of the type.
extern KV_API const Addresses<21> sysExMultiReverbParam16Table;
// A normal and a drum voice hold their effects at different addresses, so the voice's kind must be
// known before a table is chosen.
extern KV_API const Addresses<21> sysExNormalVoiceReverbParam16Table;
extern KV_API const Addresses<21> sysExDrumVoiceReverbParam16Table;
extern KV_API const Addresses<21> sysExMultiChorusParam16Table;
extern KV_API const Addresses<21> sysExNormalVoiceChorusParam16Table;
extern KV_API const Addresses<21> sysExDrumVoiceChorusParam16Table;
extern KV_API const Addresses<21> sysExMultiInsAParam16Table;
// Stands outside the multi's 0x36 range, with high byte 00.
extern KV_API const Addresses<21> sysExADInsAParam16Table;
extern KV_API const Addresses<21> sysExMultiInsBParam16Table;
extern KV_API const Addresses<21> sysExADInsBParam16Table;
extern KV_API const Addresses<21> sysExMultiMasterEffectParam16Table;
extern KV_API const Addresses<21> sysExVoiceMasterEffectParam16Table;

// The data bytes of every effect's entries.
extern KV_API const Sizes<37> sysExSpecEffectParam16Table;

} // namespace CMA
