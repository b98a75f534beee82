#pragma once

#include "console/name_map/value_address.h"

// The values that say what each of the device's controllers does.
inline constexpr ValueAddress controllerAssignments[] = {
    "kSystemParam8/kArp1to5SelectSwitchMode", "kSystemParam8/kArp1to5SelectControlNumber",
    "kSystemParam8/kArpSwitchControlNumber",  "kSystemParam8/kArpHoldControlNumber",
    "kSystemParam8/kRbControlNumber",         "kSystemParam8/kFsAssign",
    "kSystemParam8/kAssign1ControlNumber",    "kSystemParam8/kAssign2ControlNumber",
    "kSystemParam8/kBcControlNumber",         "kSystemParam8/kFc1ControlNumber",
    "kSystemParam8/kFc2ControlNumber",        "kSystemParam8/kAssignableSwitch1Assign",
    "kSystemParam8/kAssignableSwitch2Assign",
};

// Indexes of the arpeggio's MIDI output for voice mode in the device's settings. These values have no names, because
// the editor only shows them as those of part 1.
inline constexpr int systemMidiOutSwitch = 31;
inline constexpr int systemMidiOutChannel = 32;

// The values that say which controller or LFO changes what in a voice.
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
