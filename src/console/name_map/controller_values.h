#pragma once

#include "console/name_map/value_address.h"

// Which of the device's controllers does what.
inline constexpr ValueAddress controllerAssignments[] = {
    "kSystemParam8/kArp1to5SelectSwitchMode", "kSystemParam8/kArp1to5SelectControlNumber",
    "kSystemParam8/kArpSwitchControlNumber",  "kSystemParam8/kArpHoldControlNumber",
    "kSystemParam8/kRbControlNumber",         "kSystemParam8/kFsAssign",
    "kSystemParam8/kAssign1ControlNumber",    "kSystemParam8/kAssign2ControlNumber",
    "kSystemParam8/kBcControlNumber",         "kSystemParam8/kFc1ControlNumber",
    "kSystemParam8/kFc2ControlNumber",        "kSystemParam8/kAssignableSwitch1Assign",
    "kSystemParam8/kAssignableSwitch2Assign",
};

// The arpeggio's MIDI output in voice mode, by its places in the device's settings. It has no name there, because
// people only see it as that of part 1.
inline constexpr int systemMidiOutSwitch = 31;
inline constexpr int systemMidiOutChannel = 32;

// What moves what in a voice.
inline constexpr ValueAddress controllerSetSources[] = {
    "kVoiceCommonParam8/kControllerSet1Source", "kVoiceCommonParam8/kControllerSet2Source",
    "kVoiceCommonParam8/kControllerSet3Source", "kVoiceCommonParam8/kControllerSet4Source",
    "kVoiceCommonParam8/kControllerSet5Source", "kVoiceCommonParam8/kControllerSet6Source",
};
inline constexpr ValueAddress controllerSetDestinations[] = {
    "kVoiceCommonParam8/kControllerSet1Destination", "kVoiceCommonParam8/kControllerSet2Destination",
    "kVoiceCommonParam8/kControllerSet3Destination", "kVoiceCommonParam8/kControllerSet4Destination",
    "kVoiceCommonParam8/kControllerSet5Destination", "kVoiceCommonParam8/kControllerSet6Destination",
};
inline constexpr ValueAddress lfoDestinations[] = {
    "kVoiceCommonParam8/kLfoBox1Destination",
    "kVoiceCommonParam8/kLfoBox2Destination",
    "kVoiceCommonParam8/kLfoBox3Destination",
};
