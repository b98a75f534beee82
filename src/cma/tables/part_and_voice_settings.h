/*
 * Links each part parameter to the voice parameter that carries the same setting, so that code can
 * go from one index to the other by walking a table. The pairs are split by kind into four
 * constant tables. The one for normal voices stands apart because a drum voice lacks its settings.
 */
#pragma once

#include "cma/tables/parameter_indexes.h"

// Settings that a part and its voice share. In voice mode, only the voice has them.
namespace CMA {

// Both indexes are plain unsigned numbers, so a pair written the wrong way round still compiles.
// The part's index must come first.
struct SharedSetting {
    unsigned part;
    unsigned voice;
};

inline constexpr SharedSetting playSettings[] = {
    {PartParam8::kPartMode, VoiceCommonParam8::kMonoPolyMode},
    {PartParam8::kPortamentoSwitch, VoiceCommonParam8::kPortamentoSwitch},
    {PartParam8::kPortamentoTime, VoiceCommonParam8::kPortamentoTime},
    {PartParam8::kPortamentoMode, VoiceCommonParam8::kPortamentoMode},
};

// Only the attack and decay of the AEG are here. Its sustain and release are in
// normalVoiceSettings, so a loop over this table alone misses them.
inline constexpr SharedSetting soundSettings[] = {
    {PartParam8::kPitchBendRangeUpper, VoiceCommonParam8::kPitchBendRangeUpper},
    {PartParam8::kPitchBendRangeLower, VoiceCommonParam8::kPitchBendRangeLower},
    {PartParam8::kAegAttackTime, VoiceCommonParam8::kAegAttackTime},
    {PartParam8::kAegDecayTime, VoiceCommonParam8::kAegDecayTime},
    {PartParam8::kFilterCutoffFrequency, VoiceCommonParam8::kCutoffFrequency},
    {PartParam8::kFilterResonanceWidth, VoiceCommonParam8::kResonance},
};

// A drum voice has none of these.
inline constexpr SharedSetting normalVoiceSettings[] = {
    {PartParam8::kAegSustainLevel, VoiceCommonParam8::kAegSustainLevel},
    {PartParam8::kAegReleaseTime, VoiceCommonParam8::kAegReleaseTime},
    {PartParam8::kFegAttackTime, VoiceCommonParam8::kFegAttackTime},
    {PartParam8::kFegDecayTime, VoiceCommonParam8::kFegDecayTime},
    {PartParam8::kFegReleaseTime, VoiceCommonParam8::kFegReleaseTime},
    {PartParam8::kFegDepth, VoiceCommonParam8::kFegDepth},
    {PartParam8::kNoteShift, VoiceCommonParam8::kNoteShift},
};

inline constexpr SharedSetting mixerSettings[] = {
    {PartParam8::kVolume, VoiceCommonParam8::kVolume},
    {PartParam8::kPan, VoiceCommonParam8::kPan},
    {PartParam8::kReverbSend, VoiceCommonParam8::kReverbSend},
    {PartParam8::kChorusSend, VoiceCommonParam8::kChorusSend},
};

} // namespace CMA
