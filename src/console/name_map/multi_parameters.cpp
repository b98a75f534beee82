#include "cma/assistant/assistant.h"
#include "console/name_map/effect_parameters.h"
#include "console/name_map/model_parameters.h"

// The multi, whose common values stand for those of the single voice in voice mode.

namespace {

constexpr auto name = parameters({"kName"});
constexpr NamedLeaf multiCommonParam8[] = {
    {"kKnobFunctionSelect", 3, 2}, {"kAssignableKnob1Value", 27, 26}, {"kAssignableKnob2Value", 28, 27}};
constexpr auto multiReverbParam8 = parameters({"kReturn", "kPan"});
constexpr auto multiChorusParam8 = parameters({"kReturn", "kPan", "kSendToReverb"});
// clang-format off
constexpr auto multiMasterEqParam8 = parameters({
    "kEqGain1", "kEqFrequency1", "kEqQ1", "kEqShape1", "kEqGain2", "kEqFrequency2", "kEqQ2", "kEqShape2", "kEqGain3",
    "kEqFrequency3", "kEqQ3", "kEqGain4", "kEqFrequency4", "kEqQ4", "kEqGain5", "kEqFrequency5", "kEqQ5", "kEqShape5"
});
constexpr auto multiMasterEffectParam8 = parameters({"kOnOff"});
constexpr auto multiPartVoice = parameters({"kBankSelectMsb", "kBankSelectLsb", "kProgramNumber"});
constexpr auto multiPartEqParam8 = parameters({
    "kEqLowFrequency", "kEqLowGain", "kEqMidFrequency", "kEqMidGain", "kEqMidResonance", "kEqHighFrequency",
    "kEqHighGain"
});
constexpr auto multiPartParam8 = parameters({
    "kPartSwitch", "kReceiveChannel", "kPartMode", "kVelocityLimitLow", "kVelocityLimitHigh", "kNoteLimitLow",
    "kNoteLimitHigh", "kPitchBendRangeUpper", "kPitchBendRangeLower", "kVelocitySenseDepth", "kVelocitySenseOffset",
    "kVolume", "kPan", "kDetune", "kReverbSend", "kChorusSend", "kDryLevel", "kNoteShift", "kVoiceToArpTypeSwitch",
    "kArpTypeToVoiceSwitch", "kPortamentoSwitch", "kPortamentoTime", "kPortamentoMode", "kOutputSelect",
    "kReceiveControlChange", "kReceiveBankSelect", "kReceiveProgramChange", "kReceiveAt", "kReceivePb",
    "kReceiveVolumeExpression", "kReceivePan", "kReceiveSustainSostenute", "kReceiveMw", "kReceiveFc1", "kReceiveFc2",
    "kReceiveFs", "kReceiveBc", "kReceiveRb", "kReceiveAssignableKnob1", "kReceiveAssignableKnob2",
    "kReceiveAssignableSwitch1", "kReceiveAssignableSwitch2", "kVoicePanOnOff", "kAegAttackTime", "kAegDecayTime",
    "kAegSustainLevel", "kAegReleaseTime", "kFegAttackTime", "kFegDecayTime", "kFegSustainLevel", "kFegReleaseTime",
    "kFegDepth", "kFilterCutoffFrequency", "kFilterResonanceWidth", "kInsertionSwitch"
});
constexpr auto multiAudioInputPartParam8 = parameters({
    "kMode", "kVolume", "kPan", "kReverbSend", "kChorusSend", "kDryLevel", "kOutputSelect"
});
// clang-format on

// Leaves that follow each other on both sides.
struct VoiceModeRun {
    int multiLeaf;
    int voiceLeaf;
    int sum = 1;
};

// Knob function and assignable knobs.
constexpr VoiceModeRun commonOfVoice[] = {{2, 4}, {26, 17, 2}};
// Of part 1, in the order of the voice's common values.
constexpr VoiceModeRun partOfVoice[] = {{12, 5}, {17, 6},    {43, 7, 6}, {50, 13, 4}, {11, 23},
                                        {2, 25}, {7, 28, 2}, {22, 30},   {20, 31, 2}, {14, 35, 2}};

void standForVoice(EditorMemory& memory, std::span<const VoiceModeRun> runs, ModelSrv::ModelPart& multiBlock,
                   ModelSrv::ModelPart& voiceBlock)
{
    for (const VoiceModeRun& run : runs)
        for (int i = 0; i < run.sum; ++i)
            addVoiceModeParamMap(memory, {&multiBlock, run.multiLeaf + i}, {&voiceBlock, run.voiceLeaf + i});
}

void standForWholeBlock(EditorMemory& memory, ModelSrv::ModelPart& multiBlock, ModelSrv::ModelPart& voiceBlock)
{
    const VoiceModeRun all[] = {{0, 0, static_cast<int>(multiBlock.getElementSum())}};
    standForVoice(memory, all, multiBlock, voiceBlock);
}

void nameCommonBlocks(EditorMemory& memory, CMA::MultiParameterModel& multi)
{
    nameBlock(memory, {"kMultiCommonName", 36}, name, multi.common.name);
    nameBlock(memory, {"kMultiCommonParam8", 37}, multiCommonParam8, multi.common.param8);
    nameBlock(memory, {"kMultiReverbParam8", 38}, multiReverbParam8, multi.reverb.param8);
    nameBlock(memory, {"kMultiReverbParam16", 39}, effectParam16, multi.reverb.param16);
    nameBlock(memory, {"kMultiChorusParam8", 40}, multiChorusParam8, multi.chorus.param8);
    nameBlock(memory, {"kMultiChorusParam16", 41}, effectParam16, multi.chorus.param16);
    nameBlock(memory, {"kMultiMasterEqParam8", 42}, multiMasterEqParam8, multi.masterEq.param8);
    nameBlock(memory, {"kMultiMasterEffectParam8", 43}, multiMasterEffectParam8, multi.masterEffect.param8);
    nameBlock(memory, {"kMultiMasterEffectParam16", 44}, effectParam16, multi.masterEffect.param16);

    const auto addType = [&](const char* group, short element, ModelSrv::ModelPart& block) {
        addAssistantTypeMap(memory, group, "kTypeIndex", element, EffectTypeParameter, 0, &block, EffectTypeLeaf);
    };
    addType("kMultiReverbParam16", 39, multi.reverb.param16);
    addType("kMultiChorusParam16", 41, multi.chorus.param16);
    addType("kMultiMasterEffectParam16", 44, multi.masterEffect.param16);
}

void nameParts(EditorMemory& memory, CMA::MultiParameterModel& multi)
{
    nameBlocks(
        memory, {"kMultiPartVoice", 45, PartSum},
        multiPartVoice, [&](int part, int) -> auto& { return multi.parts[part].voice; });
    nameBlocks(
        memory, {"kMultiPartEqParam8", 46, PartSum},
        multiPartEqParam8, [&](int part, int) -> auto& { return multi.parts[part].eq.param8; });
    nameBlocks(
        memory, {"kMultiPartParam8", 47, PartSum},
        multiPartParam8, [&](int part, int) -> auto& { return multi.parts[part].param8; });
    for (short part = 0; part < PartSum; ++part) {
        for (const short bankOrProgram : {1, 2, 3})
            memory.addForceUpdateMap(45, bankOrProgram, part);
        memory.addIndexUsedMap(47, 2, part);  // receive channel
        memory.addIndexUsedMap(47, 24, part); // output
    }

    const auto inputs = static_cast<short>(multi.getAudioInputPartSum());
    nameBlocks(
        memory, {"kMultiAudioInputPartParam8", 48, inputs},
        multiAudioInputPartParam8, [&](int input, int) -> auto& { return multi.audioInputParts[input].param8; });
    for (short input = 0; input < inputs; ++input)
        memory.addIndexUsedMap(48, 7, input); // output
}

} // namespace

void nameMultiParameters(EditorMemory& memory, CMA::Assistant& device)
{
    auto& multi = device.getMultiModel();
    auto& system = device.getSystemModel();
    auto& voice = device.getVoiceModel(0).common.param8;
    nameCommonBlocks(memory, multi);
    nameParts(memory, multi);

    standForVoice(memory, commonOfVoice, multi.common.param8, voice);
    standForVoice(memory, partOfVoice, multi.parts[0].param8, voice);
    standForWholeBlock(memory, multi.masterEq.param8, system.master.eq.param8);
    standForWholeBlock(memory, multi.masterEffect.param8, system.master.effect.param8);
    standForWholeBlock(memory, multi.masterEffect.param16, system.master.effect.param16);
    for (unsigned input = 0; input < multi.getAudioInputPartSum(); ++input)
        standForWholeBlock(memory, multi.audioInputParts[input].param8, system.audioInputParts[input].param8);
}
