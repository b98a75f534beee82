#pragma once

#include "console/name_map/value_address.h"

namespace kSystemParam8 {
inline constexpr short element = 1;
inline constexpr ValueAddress kMasterVolume{1, 1};
inline constexpr ValueAddress kLayer1to4PartsSwitch{1, 7};
inline constexpr ValueAddress kArp1to5SelectSwitchMode{1, 11}; // the first of the controller assignments
inline constexpr ValueAddress kAssignableSwitch2Assign{1, 23}; // the last one
inline constexpr ValueAddress kDeviceNumber{1, 24};
} // namespace kSystemParam8

namespace kSystemVoicePartParam8 {
inline constexpr ValueAddress kChangeExecute{4, 1};
inline constexpr ValueAddress kChangeTrigger{4, 2};
} // namespace kSystemVoicePartParam8

namespace kEfBypassSwitchParam8 {
inline constexpr ValueAddress kReverb{13, 1};
inline constexpr ValueAddress kChorus{13, 2};
inline constexpr ValueAddress kInsertion{13, 3};
} // namespace kEfBypassSwitchParam8

namespace kPartSoloParam8 {
inline constexpr ValueAddress kCurrentSelectPart{15, 1};
inline constexpr ValueAddress kSoloSwitch{15, 2};
} // namespace kPartSoloParam8

namespace kPartMuteParam8 {
inline constexpr ValueAddress kMuteSwitch{16, 1};
}

namespace kMultiMasterEffectParam16 {
inline constexpr ValueAddress kTypeIndex{44, 3};
}

namespace kMultiPartVoice {
inline constexpr ValueAddress kBankSelectMsb{45, 1};
inline constexpr ValueAddress kBankSelectLsb{45, 2};
inline constexpr ValueAddress kProgramNumber{45, 3};
} // namespace kMultiPartVoice

namespace kMultiPartParam8 {
inline constexpr short element = 47;
inline constexpr ValueAddress kArpTypeToVoiceSwitch{47, 20};
inline constexpr ValueAddress kOutputSelect{47, 24};
inline constexpr ValueAddress kInsertionSwitch{47, 55};
} // namespace kMultiPartParam8

namespace kMultiAudioInputPartParam8 {
inline constexpr ValueAddress kOutputSelect{48, 7};
}

namespace kArpeggioCommonParam8 {
inline constexpr ValueAddress kIndex{51, 7};
}

namespace kArpeggioPartParam8 {
inline constexpr ValueAddress kSwitch{53, 1};
}

namespace kArpeggioPartParam16 {
inline constexpr ValueAddress kAssignTypeSf1{54, 1}; // the first of five
}

namespace kArpeggioCommonFlagParam8 {
inline constexpr ValueAddress kReflect{55, 1};
}

namespace kVoiceCommon {
inline constexpr ValueAddress kName{58, 1};
inline constexpr ValueAddress kType{58, 2};
} // namespace kVoiceCommon

namespace kEditFlag {
inline constexpr ValueAddress kAll{215, 1};
inline constexpr ValueAddress kGlobal{215, 2};
inline constexpr ValueAddress kMulti{215, 3};
inline constexpr ValueAddress kVoice{215, 4}; // of each part
} // namespace kEditFlag

namespace kEditorState {
inline constexpr ValueAddress kMode{216, 1};
inline constexpr ValueAddress kModeOnHardwareSide{216, 2};
inline constexpr ValueAddress kOnline{216, 3};
inline constexpr ValueAddress kTempoInternalExternal{216, 4};
inline constexpr ValueAddress kSelectQuickSetup{216, 12};
inline constexpr ValueAddress kSelectAudioSetup{216, 13};
inline constexpr ValueAddress kVoiceChange{216, 15}; // of each part
} // namespace kEditorState

enum EditorMode { VoiceMode = 0, MultiMode = 5 };
enum OnlineState { Offline = 0, DeviceAnswers = 1, Online = 2 };

// Numbers of preferences.
namespace Preference {
inline constexpr int deviceNumber = 0;
// What a synchronisation brings into step. Each is followed by its direction, not 0 for device to editor.
inline constexpr int syncSound = 512; // the multi or the single voice
inline constexpr int syncVoices = 514;
inline constexpr int syncGlobal = 538;
inline constexpr int syncWhenFound = 516; // without being asked
inline constexpr int outputPortKind = 521;
inline constexpr int asyncPortKind = 2; // of the kinds
inline constexpr int informationPane = 519;
inline constexpr int usesFixedVelocity = 530; // for the keys on the screen
inline constexpr int fixedVelocity = 531;
} // namespace Preference
