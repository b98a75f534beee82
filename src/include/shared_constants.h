#pragma once

#include <array>

#include <QColor>
#include <QRect>

#include "include/device_address_names.h"

// Constants that every library of the editor shares.
namespace SharedConstants {

inline constexpr char kModifierText[] = "Ctrl";
inline constexpr char kCommentPattern[] = "^! .*"; // names that can't be chosen: they begin with "! "

inline constexpr QColor kMixingCompareCover{255, 255, 255, 128};
inline constexpr QColor kVoiceCompareCover{125, 170, 255, 128};
inline constexpr QColor kHighlight{51, 254, 255, 255};

inline constexpr QRect kLibraryListRect{12, 31, 476, 461};

// Device addresses that the editor sends or recognises itself.
inline constexpr std::array<ZebEditorMidi::Address, 100> kAddresses = [] {
    using namespace DeviceAddress;
    // clang-format off
    return std::array{
        kMasterVolume, kAudioSetup, kBulkEnd, kPartVoiceFooter,
        kMode, kCompare, kPartBankSelectMsb, kPartBankSelectLsb, kPartProgramNumber, kPartVolume, kPartArpeggioType,
        kVoiceArpeggioType, kDrumVoiceArpeggioType,
        kMute, kSolo, kVoiceBankSelectMsb, kVoiceBankSelectLsb, kVoiceProgramNumber,
        kStoreVoice, kCopyMixingVoice, kChangeMulti, kInitializeVoice, kPresence, kPresenceReply, kSelectQuickSetup,
        kSelectAudioSetup, kEffectSwitches, kAudition, kAssignableSwitches, kPanelMode, kTempoSource,
        kArp1to5SelectSwitchMode, kArp1to5SelectControlNumber, kArpSwitchControlNumber, kArpHoldControlNumber,
        kArpMidiOutSwitch, kArpMidiOutChannel, kRbControlNumber, kFsAssign, kAssign1ControlNumber,
        kAssign2ControlNumber, kBcControlNumber, kFc1ControlNumber, kFc2ControlNumber, kAssignableSwitch1Assign,
        kAssignableSwitch2Assign,
        kMasterEq, kMasterEffect, kAudioInputPart,
        kMicroTunings[0], kMicroTunings[1], kMicroTunings[2], kMicroTunings[3], kMicroTunings[4], kMicroTunings[5],
        kMicroTunings[6], kMicroTunings[7],
        kMicroTuningNames[0], kMicroTuningNames[1], kMicroTuningNames[2], kMicroTuningNames[3], kMicroTuningNames[4],
        kMicroTuningNames[5], kMicroTuningNames[6], kMicroTuningNames[7],
        kStoreSettings, kStoreMulti,
        kMasterNoteShift, kMasterTune, kControllerReset, kLocalSwitch, kBasicReceiveChannel, kBasicTransmitChannel,
        kReceiveTransmitBankSelect, kReceiveTransmitProgramChange, kPowerOnMode, kMidiSync, kMidiClockOut,
        kLayer1to4PartsSwitch,
        kQuickSetups[0], kQuickSetups[1], kQuickSetups[2], kMasterEffectMeter, kInsertionAMeter, kInsertionBMeter,
        kPresetFavorites[0], kPresetFavorites[1], kPresetFavorites[2], kPresetFavorites[3], kPresetFavorites[4],
        kPresetFavorites[5], kPresetFavorites[6], kPresetFavorites[7],
        kGmFavorites, kUserFavorites[0], kUserFavorites[1], kUserFavorites[2], kPresetDrumFavorites, kGmDrumFavorites,
        kUserDrumFavorites
    };
    // clang-format on
}();

} // namespace SharedConstants
