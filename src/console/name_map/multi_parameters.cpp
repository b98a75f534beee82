#include "cma/assistant/assistant.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"
#include "console/name_map/registration.h"

// The multi, whose common values stand for those of the single voice in voice mode.

namespace {

using namespace CMA;

struct SameInVoiceMode {
    unsigned multi;
    unsigned voice;
};

constexpr SameInVoiceMode commonOfVoice[] = {
    {MultiCommonParam8::kKnobFunctionSelect, VoiceCommonParam8::kKnobFunctionSelect},
    {MultiCommonParam8::kAssignableKnob1Value, VoiceCommonParam8::kAssignableKnob1Value},
    {MultiCommonParam8::kAssignableKnob2Value, VoiceCommonParam8::kAssignableKnob2Value},
};

// Of part 1.
constexpr SameInVoiceMode partOfVoice[] = {
    {PartParam8::kPartMode, VoiceCommonParam8::kMonoPolyMode},
    {PartParam8::kPitchBendRangeUpper, VoiceCommonParam8::kPitchBendRangeUpper},
    {PartParam8::kPitchBendRangeLower, VoiceCommonParam8::kPitchBendRangeLower},
    {PartParam8::kVolume, VoiceCommonParam8::kVolume},
    {PartParam8::kPan, VoiceCommonParam8::kPan},
    {PartParam8::kReverbSend, VoiceCommonParam8::kReverbSend},
    {PartParam8::kChorusSend, VoiceCommonParam8::kChorusSend},
    {PartParam8::kNoteShift, VoiceCommonParam8::kNoteShift},
    {PartParam8::kPortamentoSwitch, VoiceCommonParam8::kPortamentoSwitch},
    {PartParam8::kPortamentoTime, VoiceCommonParam8::kPortamentoTime},
    {PartParam8::kPortamentoMode, VoiceCommonParam8::kPortamentoMode},
    {PartParam8::kAegAttackTime, VoiceCommonParam8::kAegAttackTime},
    {PartParam8::kAegDecayTime, VoiceCommonParam8::kAegDecayTime},
    {PartParam8::kAegSustainLevel, VoiceCommonParam8::kAegSustainLevel},
    {PartParam8::kAegReleaseTime, VoiceCommonParam8::kAegReleaseTime},
    {PartParam8::kFegAttackTime, VoiceCommonParam8::kFegAttackTime},
    {PartParam8::kFegDecayTime, VoiceCommonParam8::kFegDecayTime},
    {PartParam8::kFegReleaseTime, VoiceCommonParam8::kFegReleaseTime},
    {PartParam8::kFegDepth, VoiceCommonParam8::kFegDepth},
    {PartParam8::kFilterCutoffFrequency, VoiceCommonParam8::kCutoffFrequency},
    {PartParam8::kFilterResonanceWidth, VoiceCommonParam8::kResonance},
};

void standForVoice(EditorMemory& memory, std::span<const SameInVoiceMode> leaves, ModelSrv::ModelPart& multiBlock,
                   ModelSrv::ModelPart& voiceBlock)
{
    for (const auto& [multi, voice] : leaves)
        addVoiceModeParamMap(memory, {&multiBlock, static_cast<int>(multi)}, {&voiceBlock, static_cast<int>(voice)});
}

void standForWholeBlock(EditorMemory& memory, ModelSrv::ModelPart& multiBlock, ModelSrv::ModelPart& otherBlock)
{
    for (int leaf = 0; leaf < static_cast<int>(multiBlock.getElementSum()); ++leaf)
        addVoiceModeParamMap(memory, {&multiBlock, leaf}, {&otherBlock, leaf});
}

void bindCommonBlocks(EditorMemory& memory, MultiParameterModel& multi)
{
    bindBlock(memory, "kMultiCommonName", multi.common.name);
    bindBlock(memory, "kMultiCommonParam8", multi.common.param8);
    bindBlock(memory, "kMultiReverbParam8", multi.reverb.param8);
    bindBlock(memory, "kMultiReverbParam16", multi.reverb.param16);
    bindBlock(memory, "kMultiChorusParam8", multi.chorus.param8);
    bindBlock(memory, "kMultiChorusParam16", multi.chorus.param16);
    bindBlock(memory, "kMultiMasterEqParam8", multi.masterEq.param8);
    bindBlock(memory, "kMultiMasterEffectParam8", multi.masterEffect.param8);
    bindBlock(memory, "kMultiMasterEffectParam16", multi.masterEffect.param16);

    addEffectType(memory, "kMultiReverbParam16/kTypeIndex", 0, &multi.reverb.param16, EffectParam16::kTypeIndex);
    addEffectType(memory, "kMultiChorusParam16/kTypeIndex", 0, &multi.chorus.param16, EffectParam16::kTypeIndex);
    addEffectType(memory, "kMultiMasterEffectParam16/kTypeIndex", 0, &multi.masterEffect.param16,
                  EffectParam16::kTypeIndex);
}

void bindParts(EditorMemory& memory, MultiParameterModel& multi)
{
    bindBlocks(memory, "kMultiPartVoice", PartSum, [&](int part, int) { return &multi.parts[part].voice; });
    addForcedUpdates(memory, "kMultiPartVoice/kBankSelectMsb", PartSum);
    addForcedUpdates(memory, "kMultiPartVoice/kBankSelectLsb", PartSum);
    addForcedUpdates(memory, "kMultiPartVoice/kProgramNumber", PartSum);
    bindBlocks(memory, "kMultiPartEqParam8", PartSum, [&](int part, int) { return &multi.parts[part].eq.param8; });
    bindBlocks(memory, "kMultiPartParam8", PartSum, [&](int part, int) { return &multi.parts[part].param8; });
    addGaps(memory, "kMultiPartParam8/kReceiveChannel", PartSum);
    addGaps(memory, "kMultiPartParam8/kOutputSelect", PartSum);

    const auto inputs = static_cast<int>(multi.getAudioInputPartSum());
    bindBlocks(memory, "kMultiAudioInputPartParam8", inputs,
               [&](int input, int) { return &multi.audioInputParts[input].param8; });
    addGaps(memory, "kMultiAudioInputPartParam8/kOutputSelect", inputs);
}

} // namespace

void bindMultiParameters(EditorMemory& memory, Assistant& device)
{
    auto& multi = device.getMultiModel();
    auto& system = device.getSystemModel();
    auto& voice = device.getVoiceModel(0).common.param8;
    bindCommonBlocks(memory, multi);
    bindParts(memory, multi);

    standForVoice(memory, commonOfVoice, multi.common.param8, voice);
    standForVoice(memory, partOfVoice, multi.parts[0].param8, voice);
    standForWholeBlock(memory, multi.masterEq.param8, system.master.eq.param8);
    standForWholeBlock(memory, multi.masterEffect.param8, system.master.effect.param8);
    standForWholeBlock(memory, multi.masterEffect.param16, system.master.effect.param16);
    for (unsigned input = 0; input < multi.getAudioInputPartSum(); ++input)
        standForWholeBlock(memory, multi.audioInputParts[input].param8, system.audioInputParts[input].param8);
}
