#include "cma/assistant/assistant.h"
#include "console/name_map/effect_parameters.h"
#include "console/name_map/model_parameters.h"

// The voices of all parts. A drum voice has an element for each of its keys.

namespace {

constexpr NamedLeaf name[] = {{"kName", 1, 0}};
constexpr NamedLeaf type[] = {{"kType", 2, 0}};
// clang-format off
constexpr auto voiceCommonParam8 = parameters({
    "kVoiceCategory1Main", "kVoiceCategory1Sub", "kVoiceCategory2Main", "kVoiceCategory2Sub", "kKnobFunctionSelect",
    "kPan", "kAegAttackTime", "kAegDecayTime", "kAegSustainLevel", "kAegReleaseTime", "kFegAttackTime", "kFegDecayTime",
    "kFegReleaseTime", "kFegDepth", "kCutoffFrequency", "kResonance", "kAssignableKnob1Value", "kAssignableKnob2Value",
    "kNumberOfElement", "kVolume", "kKeyAssignMode", "kMonoPolyMode", "kMicroTuningScale", "kMicroTuningRoot",
    "kPitchBendRangeUpper", "kPitchBendRangeLower", "kPortamentoMode", "kPortamentoSwitch", "kPortamentoTime",
    "kPortamentoTimeMode", "kLegatoSlope", "kReverbSend", "kChorusSend", "kInsEfReverbSendLevel",
    "kInsEfChorusSendLevel", "kControllerSet1Source", "kControllerSet1Destination", "kControllerSet1Depth",
    "kControllerSet2Source", "kControllerSet2Destination", "kControllerSet2Depth", "kControllerSet3Source",
    "kControllerSet3Destination", "kControllerSet3Depth", "kControllerSet4Source", "kControllerSet4Destination",
    "kControllerSet4Depth", "kControllerSet5Source", "kControllerSet5Destination", "kControllerSet5Depth",
    "kControllerSet6Source", "kControllerSet6Destination", "kControllerSet6Depth", "kLfoPhase", "kLfoWave", "kLfoSpeed",
    "kLfoTempoSpeed", "kLfoTempoSync", "kLfoDelayTime", "kLfoFadeInTime", "kLfoHoldTime", "kLfoFadeOutTime",
    "kLfoKeyOnReset", "kLfoPlayMode", "kLfoBox1Destination", "kLfoBox1Depth", "kLfoBox2Destination", "kLfoBox2Depth",
    "kLfoBox3Destination", "kLfoBox3Depth", "kUserWaveTotalStep", "kUserWaveSlope", "kUserWaveStepValue1",
    "kUserWaveStepValue2", "kUserWaveStepValue3", "kUserWaveStepValue4", "kUserWaveStepValue5", "kUserWaveStepValue6",
    "kUserWaveStepValue7", "kUserWaveStepValue8", "kUserWaveStepValue9", "kUserWaveStepValue10", "kUserWaveStepValue11",
    "kUserWaveStepValue12", "kUserWaveStepValue13", "kUserWaveStepValue14", "kUserWaveStepValue15",
    "kUserWaveStepValue16", "kLfoRandomSpeedDepth"
}, {{7, 7}, {19, 22}});
constexpr auto voiceInsertionParam8 = parameters({"kConnectType"});
constexpr auto voiceElementParam8 = parameters({
    "kElementAssign", "kWaveSelect", "kElementGroupNumber", "kReciveNoteOff", "kKeyAssignMode", "kAlternateGroup",
    "kPan", "kRandomPanDepth", "kAlternatePanDepth", "kScalingPanDepth", "kSaMode", "kNoteLimitLow", "kNoteLimitHigh",
    "kVelocityLimitLow", "kVelocityLimitHigh", "kVelocityCrossFade", "kKeyOnDelay", "kKeyOnDelayTempoSync",
    "kReverbSendLevel", "kChorusSendLevel", "kInsertionEffectSwitch", "kOutputSelect", "kControlBox1Sw",
    "kControlBox2Sw", "kControlBox3Sw", "kControlBox4Sw", "kControlBox5Sw", "kControlBox6Sw", "kLfoBox1Sw",
    "kLfoBox2Sw", "kLfoBox3Sw", "kKeyOnDelayTempo", "kHalfDamperSwitch", "kElementLevel", "kLevelVelocitySnesitivity",
    "kLevelVelocityOffset", "kLevelSensKeyCurve", "kAegAttackTime", "kAegDecay1Time", "kAegDecay2Time",
    "kAegSustainTime", "kAegReleaseTime", "kAegInitLevel", "kAegAttackLevel", "kAegDecay1Level", "kAegDecay2Level",
    "kAegTimeVelocitySegment", "kAegTimeVelocitySensitivity", "kAegTimeKeyFollowSensitivity",
    "kAegTimeKeyFollowCenterNote", "kLevelScalingBreakPoint1", "kLevelScalingBreakPoint2", "kLevelScalingBreakPoint3",
    "kLevelScalingBreakPoint4", "kLevelScalingOffset1", "kLevelScalingOffset2", "kLevelScalingOffset3",
    "kLevelScalingOffset4", "kLevelKeyFollowSensitivity", "kCoarseTune", "kFineTune", "kPitchVelocitySensitivity",
    "kRandomPitchDepth", "kPitchKeyFollowSensitivity", "kPitchKeyFollowCenterNote", "kPitchFineScalingSensitivity",
    "kPegHoldTime", "kPegAttackTime", "kPegDecay1Time", "kPegDecay2Time", "kPegReleaseTime", "kPegHoldLevel",
    "kPegAttackLevel", "kPegDecay1Level", "kPegDecay2Level", "kPegReleaseLevel", "kPegDepth", "kPegTimeVelocitySegment",
    "kPegTimeVelocitySensitivity", "kPegLevelVelocitySensitivity", "kPegLevelSensVelocityCurve",
    "kPegTimeKeyFollowSensitivity", "kPegTimeKeyFollowCenterNote", "kFilterType", "kFilterCutoffFrequency",
    "kFilterCutoffVelocitySensitivity", "kFilterResonance", "kFilterResonanceVelocitySensitivity",
    "kHpfCutoffFrequency", "kDistance", "kFilterGain", "kFegHoldTime", "kFegAttackTime", "kFegDecay1Time",
    "kFegDecay2Time", "kFegReleaseTime", "kFegHoldLevel", "kFegAttackLevel", "kFegDecay1Level", "kFegDecay2Level",
    "kFegReleaseLevel", "kFegDepth", "kFegTimeVelocitySegment", "kFegTimeVelocitySensitivity",
    "kFegLevelVelocitySensitivity", "kFegLevelVelocityCurbe", "kFegTimeKeyFollowSensitivity",
    "kFegTimeKeyFollowCenterNote", "kFilterCutoffScalingBreakPoint1", "kFilterCutoffScalingBreakPoint2",
    "kFilterCutoffScalingBreakPoint3", "kFilterCutoffScalingBreakPoint4", "kFilterCutoffScalingOffset1",
    "kFilterCutoffScalingOffset2", "kFilterCutoffScalingOffset3", "kFilterCutoffScalingOffset4",
    "kFilterCutoffKeyFollowSensitivity", "kHpfCutoffKeyFollowSensitivity", "kEqType", "kEqResonance", "kEq1Frequency",
    "kEq1Gain", "kEq2Frequency", "kEq2Gain", "kLfoWave", "kLfoKeyOnSync", "kLfoKeyOnDelayTime", "kLfoSpeed",
    "kLfoAmodDepth", "kLfoPmodDepth", "kLfoFmodDepth", "kLfoFadeInTime", "kCommonLfoPhaseOffset",
    "kCommonLfoBox1DepthRatio", "kCommonLfoBox2DepthRatio", "kCommonLfoBox3DepthRatio"
});
// clang-format on
constexpr auto voiceElementParam16 = parameters({"kWaveNumber"});
constexpr auto voiceAuditionParam8 = parameters({"kNoteShift", "kVelocityShift"});
constexpr auto voiceAuditionParam16 = parameters({"kPhraseNumber"});

// Sources and destinations of the six controller sets, and destinations of the three low-frequency oscillators.
constexpr short commonWithGaps[] = {36, 37, 39, 40, 42, 43, 45, 46, 48, 49, 51, 52, 65, 67, 69};

} // namespace

void nameVoiceParameters(EditorMemory& memory, CMA::Assistant& device)
{
    const auto voice = [&](int part) -> auto&
    {
        return device.getVoiceModel(part);
    };
    const auto effects = static_cast<short>(voice(0).insertion.blocks.size());
    const auto elements = static_cast<short>(voice(0).getElementSum());

    nameBlocks(
        memory, {"kVoiceCommon", 58, PartSum}, name, [&](int part, int) -> auto& { return voice(part).common.name; });
    nameBlocks(
        memory, {"kVoiceCommon", 58, PartSum}, type, [&](int part, int) -> auto& { return voice(part).common.type; });
    nameBlocks(
        memory, {"kVoiceCommonParam8", 59, PartSum},
        voiceCommonParam8, [&](int part, int) -> auto& { return voice(part).common.param8; });
    nameBlocks(
        memory, {"kVoiceInsertionParam8", 60, PartSum},
        voiceInsertionParam8, [&](int part, int) -> auto& { return voice(part).insertion.param8; });
    nameBlocks(
        memory, {"kVoiceInsertionBlockParam16", 61, PartSum, effects},
        effectParam16, [&](int part, int effect) -> auto& { return voice(part).insertion.blocks[effect].param16; });
    nameBlocks(
        memory, {"kVoiceElementParam8", 63, PartSum, elements},
        voiceElementParam8, [&](int part, int element) -> auto& { return voice(part).elements[element].param8; });
    nameBlocks(
        memory, {"kVoiceElementParam16", 136, PartSum, elements},
        voiceElementParam16, [&](int part, int element) -> auto& { return voice(part).elements[element].param16; });
    nameBlocks(
        memory, {"kVoiceAuditionParam8", 209, PartSum},
        voiceAuditionParam8, [&](int part, int) -> auto& { return voice(part).audition.param8; });
    nameBlocks(
        memory, {"kVoiceAuditionParam16", 210, PartSum},
        voiceAuditionParam16, [&](int part, int) -> auto& { return voice(part).audition.param16; });

    for (short part = 0; part < PartSum; ++part) {
        for (const short parameter : commonWithGaps)
            memory.addIndexUsedMap(59, parameter, part);
        for (short effect = 0; effect < effects; ++effect)
            addAssistantTypeMapEx(memory, "kVoiceInsertionBlockParam16", "kTypeIndex", 61, EffectTypeParameter, effect,
                                  part, &voice(part).insertion.blocks[effect].param16, EffectTypeLeaf);
        for (short element = 0; element < elements; ++element) {
            memory.addIndexUsedMap(63 + element, 22, part); // output
            memory.addIndexUsedMap(63 + element, 84, part); // filter type
            // The bank and the number of the waveform; both are sent again when either is chosen anew.
            memory.addForceUpdateMap(63 + element, 2, part);
            memory.addForceUpdateMap(136 + element, 1, part);
        }
    }
}
