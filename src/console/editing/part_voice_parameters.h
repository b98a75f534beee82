#pragma once

#include "console/name_map/value_address.h"

// The part's settings that belong to its voice.
inline constexpr ValueAddress partVoiceParameters[] = {
    "kMultiPartParam8/kPartMode",
    "kMultiPartParam8/kPitchBendRangeUpper",
    "kMultiPartParam8/kPitchBendRangeLower",
    "kMultiPartParam8/kNoteShift",
    "kMultiPartParam8/kPortamentoSwitch",
    "kMultiPartParam8/kPortamentoTime",
    "kMultiPartParam8/kPortamentoMode",
    "kMultiPartParam8/kAegAttackTime",
    "kMultiPartParam8/kAegDecayTime",
    "kMultiPartParam8/kAegSustainLevel",
    "kMultiPartParam8/kAegReleaseTime",
    "kMultiPartParam8/kFegAttackTime",
    "kMultiPartParam8/kFegDecayTime",
    "kMultiPartParam8/kFegSustainLevel",
    "kMultiPartParam8/kFegReleaseTime",
    "kMultiPartParam8/kFegDepth",
    "kMultiPartParam8/kFilterCutoffFrequency",
    "kMultiPartParam8/kFilterResonanceWidth",
};
