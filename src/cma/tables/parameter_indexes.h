/*
 * Gives the parameter tables their indexes by name, each set in a namespace of its own.
 * KV_PARAMETERS uses one list twice, for the enum and for its text, so the two hold the same names
 * in the same order. The namespaces are required, as each use defines Index and names anew and
 * places the enumerators beside them. Nothing here ties a list to its table: the order alone does,
 * so a list and its rows must be changed together.
 */
#pragma once

#include <string_view>

// Lists the parameters of a set by their names in named addresses. Makes an enum of their indexes, and one text with
// all names, in which a name can be looked up.
#define KV_PARAMETERS(...)                                                                                             \
    enum Index : unsigned { __VA_ARGS__ };                                                                             \
    inline constexpr std::string_view names = #__VA_ARGS__

namespace CMA {

// clang-format off

namespace MultiCommonParam8 {
// The gaps skip the table's reserved entries, and the last name continues at 27. The text keeps
// the "= 2" and "= 26", so a lookup that only counted commas would give 1 for
// kAssignableKnob1Value.
KV_PARAMETERS(
    kKnobFunctionSelect = 2, kAssignableKnob1Value = 26, kAssignableKnob2Value
);
}

namespace PartVoice {
// Numbered from 0 without gaps, in the order of the three part voice rows.
KV_PARAMETERS(
    kBankSelectMsb, kBankSelectLsb, kProgramNumber
);
}

namespace PartParam8 {
// Fills the part table completely, from 0 to kInsertionSwitch at 54. A name inserted in the middle
// would shift all those after it against the rows. Some names differ from the rows' titles:
// kVoiceToArpTypeSwitch is entry 18, "Param. with Voice", and kReceiveAssignableSwitch1 is entry
// 40, "Receive A.Function 1".
KV_PARAMETERS(
    kPartSwitch, kReceiveChannel, kPartMode, kVelocityLimitLow, kVelocityLimitHigh, kNoteLimitLow, kNoteLimitHigh,
    kPitchBendRangeUpper, kPitchBendRangeLower, kVelocitySenseDepth, kVelocitySenseOffset, kVolume, kPan, kDetune,
    kReverbSend, kChorusSend, kDryLevel, kNoteShift, kVoiceToArpTypeSwitch, kArpTypeToVoiceSwitch, kPortamentoSwitch,
    kPortamentoTime, kPortamentoMode, kOutputSelect, kReceiveControlChange, kReceiveBankSelect, kReceiveProgramChange,
    kReceiveAt, kReceivePb, kReceiveVolumeExpression, kReceivePan, kReceiveSustainSostenute, kReceiveMw, kReceiveFc1,
    kReceiveFc2, kReceiveFs, kReceiveBc, kReceiveRb, kReceiveAssignableKnob1, kReceiveAssignableKnob2,
    kReceiveAssignableSwitch1, kReceiveAssignableSwitch2, kVoicePanOnOff, kAegAttackTime, kAegDecayTime,
    kAegSustainLevel, kAegReleaseTime, kFegAttackTime, kFegDecayTime, kFegSustainLevel, kFegReleaseTime, kFegDepth,
    kFilterCutoffFrequency, kFilterResonanceWidth, kInsertionSwitch
);
}

namespace PartEqParam8 {
// kEqMidResonance is index 4, the row titled "EQ Mid Q".
KV_PARAMETERS(
    kEqLowFrequency, kEqLowGain, kEqMidFrequency, kEqMidGain, kEqMidResonance, kEqHighFrequency, kEqHighGain
);
}

namespace AudioInputPartParam8 {
// Ends at 6, while the table goes on to index 7 with the reserved insertion switch. Use the
// table's length, not the last name, to size a buffer for it.
KV_PARAMETERS(
    kMode, kVolume, kPan, kReverbSend, kChorusSend, kDryLevel, kOutputSelect
);
}

namespace ReverbParam8 {
// kReturn and kPan have the same numbers in the chorus set.
KV_PARAMETERS(
    kReturn, kPan
);
}

namespace ChorusParam8 {
// Extends the reverb's pair by kSendToReverb at 2, which is out of range for the reverb tables.
KV_PARAMETERS(
    kReturn, kPan, kSendToReverb
);
}

namespace MasterEqParam8 {
// Bands 3 and 4 have no shape, so the distance between bands is not constant: kEqGain3 is 8,
// kEqGain4 is 11 and kEqGain5 is 14. Use the names instead of computing an index from the band.
KV_PARAMETERS(
    kEqGain1, kEqFrequency1, kEqQ1, kEqShape1, kEqGain2, kEqFrequency2, kEqQ2, kEqShape2, kEqGain3, kEqFrequency3,
    kEqQ3, kEqGain4, kEqFrequency4, kEqQ4, kEqGain5, kEqFrequency5, kEqQ5, kEqShape5
);
}

// Indexes for every effect block. The type of the effect decides what the numbered parameters mean.
namespace EffectParam16 {
// Parameter n is at index 4 + n, so kParameter1 is 5 and kParameter16 is 20, the last entry of the
// address tables. In the text, "kParameter1" is also the start of "kParameter10", so a lookup has
// to compare whole names.
KV_PARAMETERS(
    kTypeMsb, kTypeLsb, kTypeIndex, kCategoryIndex, kTemplateNumber, kParameter1, kParameter2, kParameter3,
    kParameter4, kParameter5, kParameter6, kParameter7, kParameter8, kParameter9, kParameter10, kParameter11,
    kParameter12, kParameter13, kParameter14, kParameter15, kParameter16
);
}

namespace SystemParam8 {
// The explicit values leave gaps at 7 to 15, 18 to 22, 24 to 25 and 30 to 32. Names without a
// value continue from the one before: kFsAssign is 34 and kDeviceNumber is 43.
KV_PARAMETERS(
    kMasterVolume, kMasterNoteShift, kControllerReset, kLocalSwitch, kBasicReceiveChannel, kBasicTransmitChannel,
    kLayer1to4PartsSwitch, kReceiveTransmitBankSelect = 16, kReceiveTransmitProgramChange, kPowerOnMode = 23,
    kArp1to5SelectSwitchMode = 26, kArp1to5SelectControlNumber, kArpSwitchControlNumber, kArpHoldControlNumber,
    kRbControlNumber = 33, kFsAssign, kAssign1ControlNumber, kAssign2ControlNumber, kBcControlNumber, kFc1ControlNumber,
    kFc2ControlNumber, kAssignableSwitch1Assign, kAssignableSwitch2Assign, kReceiveBulk, kDeviceNumber
);
}

namespace SequencerParam8 {
// The same two names have other numbers in QuickSetupParam8, so the namespace matters: kMidiSync
// is 0 here and 1 there.
KV_PARAMETERS(
    kMidiSync, kMidiClockOut
);
}

namespace QuickSetupParam8 {
// Gathers settings that other sets also name, under its own numbering. kLocalSwitch is 0 here but
// 3 in SystemParam8.
KV_PARAMETERS(
    kLocalSwitch, kMidiSync, kMidiClockOut, kArpMidiOutSwitch
);
}

namespace ArpeggioCommonParam8 {
// kSwitch is 0 here and in ArpeggioPartParam8, but the sets part ways right after it, so an index
// of one must not be used with the other.
KV_PARAMETERS(
    kSwitch, kSynchroQuantizeValue, kQuantizeStrengthOffset, kGateTimeRateOffset, kVelocityRateOffset, kSwingOffset,
    kIndex
);
}

namespace ArpeggioPartParam8 {
// The last ten entries come in pairs of velocity and gate time. For Sf n the velocity offset is at
// 24 + 2n and the gate time offset one later: Sf3 has 30 and 31. The spelling of a name is also
// its text for lookups, so renaming an entry changes what a search can find.
KV_PARAMETERS(
    kSwitch, kMidiOutSwitch, kMidiOutChannel, kLoop, kHold, kUnitMultiply, kNoteLimitLow, kNoteLimitHigh,
    kVelocityLimitLow, kVelocityLimitHigh, kKeyMode, kVelocityMode, kChangeTiming, kQuantizeValue, kQuantizeStrength,
    kVelocityRate, kGateTimeRate, kSwing, kOctaveRange, kOutputOctaveShift, kAccentVelocityThreashold,
    kAccentStartQuantize, kTriggerMode, kRandomSfx, kRandomSfxKeyonControl, kRandomSfxVelocityOffset,
    kAssignVelocityRateOffsetSf1, kAssignGateTimeRateOffsetSf1, kAssignVelocityRateOffsetSf2,
    kAssignGateTimeRateOffsetSf2, kAssignVelocityRateOffsetSf3, kAssignGateTimeRateOffsetSf3,
    kAssignVelocityRateOffsetSf4, kAssignGateTimeRateOffsetSf4, kAssignVelocityRateOffsetSf5,
    kAssignGateTimeRateOffsetSf5
);
}

namespace ArpeggioCommonFlagParam8 {
// Numbered apart from ArpeggioCommonParam8, so kReflect shares the value 0 with kSwitch there.
KV_PARAMETERS(
    kReflect, kCounter
);
}

namespace ArpeggioPartFlagParam8 {
// Belongs beside ArpeggioPartParam8 in the same way, with its own count from 0.
KV_PARAMETERS(
    kNext, kHoldOffMode
);
}

namespace VoiceCommonParam8 {
// Indexes 19 to 21 are skipped. The controller sets follow in threes, with the source of set n at
// 36 + 3n: set 1 starts at 39 and set 6 at 54. The wave steps run singly, step n at 75 + n, so
// step 16 is 91, just before kLfoRandomSpeedDepth at 92.
KV_PARAMETERS(
    kVoiceCategory1Main, kVoiceCategory1Sub, kVoiceCategory2Main, kVoiceCategory2Sub, kKnobFunctionSelect, kPan,
    kNoteShift, kAegAttackTime, kAegDecayTime, kAegSustainLevel, kAegReleaseTime, kFegAttackTime, kFegDecayTime,
    kFegReleaseTime, kFegDepth, kCutoffFrequency, kResonance, kAssignableKnob1Value, kAssignableKnob2Value,
    kNumberOfElement = 22, kVolume, kKeyAssignMode, kMonoPolyMode, kMicroTuningScale, kMicroTuningRoot,
    kPitchBendRangeUpper, kPitchBendRangeLower, kPortamentoMode, kPortamentoSwitch, kPortamentoTime,
    kPortamentoTimeMode, kLegatoSlope, kReverbSend, kChorusSend, kInsEfReverbSendLevel, kInsEfChorusSendLevel,
    kControllerSet1Source, kControllerSet1Destination, kControllerSet1Depth, kControllerSet2Source,
    kControllerSet2Destination, kControllerSet2Depth, kControllerSet3Source, kControllerSet3Destination,
    kControllerSet3Depth, kControllerSet4Source, kControllerSet4Destination, kControllerSet4Depth,
    kControllerSet5Source, kControllerSet5Destination, kControllerSet5Depth, kControllerSet6Source,
    kControllerSet6Destination, kControllerSet6Depth, kLfoPhase, kLfoWave, kLfoSpeed, kLfoTempoSpeed, kLfoTempoSync,
    kLfoDelayTime, kLfoFadeInTime, kLfoHoldTime, kLfoFadeOutTime, kLfoKeyOnReset, kLfoPlayMode, kLfoBox1Destination,
    kLfoBox1Depth, kLfoBox2Destination, kLfoBox2Depth, kLfoBox3Destination, kLfoBox3Depth, kUserWaveTotalStep,
    kUserWaveSlope, kUserWaveStepValue1, kUserWaveStepValue2, kUserWaveStepValue3, kUserWaveStepValue4,
    kUserWaveStepValue5, kUserWaveStepValue6, kUserWaveStepValue7, kUserWaveStepValue8, kUserWaveStepValue9,
    kUserWaveStepValue10, kUserWaveStepValue11, kUserWaveStepValue12, kUserWaveStepValue13, kUserWaveStepValue14,
    kUserWaveStepValue15, kUserWaveStepValue16, kLfoRandomSpeedDepth
);
}

namespace VoiceElementParam8 {
// Has no explicit values, so an added or removed name moves all later ones. Related entries are
// not always neighbours: kKeyOnDelayTempoSync is 17, but kKeyOnDelayTempo is 31. Level scaling
// lists four break points and then four offsets, so the offset of a point is four further on:
// point 2 is 51 and its offset 55. The filter cutoff scaling is ordered in the same way.
KV_PARAMETERS(
    kElementAssign, kWaveSelect, kElementGroupNumber, kReciveNoteOff, kKeyAssignMode, kAlternateGroup, kPan,
    kRandomPanDepth, kAlternatePanDepth, kScalingPanDepth, kSaMode, kNoteLimitLow, kNoteLimitHigh, kVelocityLimitLow,
    kVelocityLimitHigh, kVelocityCrossFade, kKeyOnDelay, kKeyOnDelayTempoSync, kReverbSendLevel, kChorusSendLevel,
    kInsertionEffectSwitch, kOutputSelect, kControlBox1Sw, kControlBox2Sw, kControlBox3Sw, kControlBox4Sw,
    kControlBox5Sw, kControlBox6Sw, kLfoBox1Sw, kLfoBox2Sw, kLfoBox3Sw, kKeyOnDelayTempo, kHalfDamperSwitch,
    kElementLevel, kLevelVelocitySnesitivity, kLevelVelocityOffset, kLevelSensKeyCurve, kAegAttackTime,
    kAegDecay1Time, kAegDecay2Time, kAegSustainTime, kAegReleaseTime, kAegInitLevel, kAegAttackLevel, kAegDecay1Level,
    kAegDecay2Level, kAegTimeVelocitySegment, kAegTimeVelocitySensitivity, kAegTimeKeyFollowSensitivity,
    kAegTimeKeyFollowCenterNote, kLevelScalingBreakPoint1, kLevelScalingBreakPoint2, kLevelScalingBreakPoint3,
    kLevelScalingBreakPoint4, kLevelScalingOffset1, kLevelScalingOffset2, kLevelScalingOffset3, kLevelScalingOffset4,
    kLevelKeyFollowSensitivity, kCoarseTune, kFineTune, kPitchVelocitySensitivity, kRandomPitchDepth,
    kPitchKeyFollowSensitivity, kPitchKeyFollowCenterNote, kPitchFineScalingSensitivity, kPegHoldTime, kPegAttackTime,
    kPegDecay1Time, kPegDecay2Time, kPegReleaseTime, kPegHoldLevel, kPegAttackLevel, kPegDecay1Level, kPegDecay2Level,
    kPegReleaseLevel, kPegDepth, kPegTimeVelocitySegment, kPegTimeVelocitySensitivity, kPegLevelVelocitySensitivity,
    kPegLevelSensVelocityCurve, kPegTimeKeyFollowSensitivity, kPegTimeKeyFollowCenterNote, kFilterType,
    kFilterCutoffFrequency, kFilterCutoffVelocitySensitivity, kFilterResonance, kFilterResonanceVelocitySensitivity,
    kHpfCutoffFrequency, kDistance, kFilterGain, kFegHoldTime, kFegAttackTime, kFegDecay1Time, kFegDecay2Time,
    kFegReleaseTime, kFegHoldLevel, kFegAttackLevel, kFegDecay1Level, kFegDecay2Level, kFegReleaseLevel, kFegDepth,
    kFegTimeVelocitySegment, kFegTimeVelocitySensitivity, kFegLevelVelocitySensitivity, kFegLevelVelocityCurbe,
    kFegTimeKeyFollowSensitivity, kFegTimeKeyFollowCenterNote, kFilterCutoffScalingBreakPoint1,
    kFilterCutoffScalingBreakPoint2, kFilterCutoffScalingBreakPoint3, kFilterCutoffScalingBreakPoint4,
    kFilterCutoffScalingOffset1, kFilterCutoffScalingOffset2, kFilterCutoffScalingOffset3,
    kFilterCutoffScalingOffset4, kFilterCutoffKeyFollowSensitivity, kHpfCutoffKeyFollowSensitivity, kEqType,
    kEqResonance, kEq1Frequency, kEq1Gain, kEq2Frequency, kEq2Gain, kLfoWave, kLfoKeyOnSync, kLfoKeyOnDelayTime,
    kLfoSpeed, kLfoAmodDepth, kLfoPmodDepth, kLfoFmodDepth, kLfoFadeInTime, kCommonLfoPhaseOffset,
    kCommonLfoBox1DepthRatio, kCommonLfoBox2DepthRatio, kCommonLfoBox3DepthRatio
);
}

namespace VoiceAuditionParam8 {
// Both entries are shifts, and kNoteShift is 0 here but 6 in VoiceCommonParam8.
KV_PARAMETERS(
    kNoteShift, kVelocityShift
);
}

// The editor's own parameters.
namespace AdditionalVoiceParam8 {
// The first three match PartVoice in name and number; the selected element follows at 3.
KV_PARAMETERS(
    kBankSelectMsb, kBankSelectLsb, kProgramNumber, kCurrentSelectElement
);
}

namespace AdditionalVoicePartParam8 {
// Shares several names with AdditionalMultiParam8 at other indexes: kSoloSwitch is 2 here and 7
// there.
KV_PARAMETERS(
    kModeEditCompare, kStoreCompareFlag, kSoloSwitch, kChangeTrigger, kChangeExecute
);
}

// Used for the multi's parts and for a voice's elements.
namespace AdditionalMuteParam8 {
// A set of one, so what distinguishes two mute switches is the part or element, not this index.
KV_PARAMETERS(
    kMuteSwitch
);
}

namespace AdditionalMultiParam8 {
// kProgramNumber is 0, unlike in AdditionalVoiceParam8, where the bank select comes first and it
// is 2.
KV_PARAMETERS(
    kProgramNumber, kCurrentNumber, kMidiOutNumber, kCurrentSelectPart, kCurrentSelectAudioInputPart,
    kModeEditCompare, kStoreCompareFlag, kSoloSwitch, kChangeDisturb
);
}

namespace AdditionalUtilityParam8 {
// Values 1 and 3 are left out, and kAllBulkTransmission continues at 5.
KV_PARAMETERS(
    kQuickSetup, kModeEdit = 2, kPowerOnModeTrigger = 4, kAllBulkTransmission
);
}

namespace AdditionalAnxMonitorParam8 {
// The output and Gr entries alternate: both adjustments at 7 and 8, then both offsets at 9 and 10.
KV_PARAMETERS(
    kEffect, kPart, kBlock, kType, kSwitch, kValue1, kValue2, kOutAdjustment, kGrAdjustment, kOutOffset, kGrOffset
);
}

namespace AdditionalEfBypassParam8 {
// Insertion is a single entry, without a split into A and B as in the Param16 tables.
KV_PARAMETERS(
    kReverb, kChorus, kInsertion, kMaster
);
}

namespace AdditionalAsgnSwParam8 {
// The names count from 1 and the indexes from 0, so kSw1 is 0.
KV_PARAMETERS(
    kSw1, kSw2
);
}

namespace AdditionalDialogResultParam8 {
KV_PARAMETERS(
    kExecute, kProgress
);
}

namespace AdditionalFavoriteParam8 {
// Starts like AdditionalVoiceParam8, but index 3 is the favorite flag here and the selected
// element there.
KV_PARAMETERS(
    kBankSelectMsb, kBankSelectLsb, kProgramNumber, kFavoriteFlag
);
}

// "Mode Edit/Compare": the sound is as stored, it is edited, or the user hears the stored sound in its place.
enum EditMode : unsigned char { EditMode_Stored, EditMode_Edited, EditMode_Compared };

// clang-format on

} // namespace CMA
