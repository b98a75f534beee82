#include "cma/assistant/assistant.h"
#include "cma/tables/part_and_voice_settings.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"
#include "console/name_map/registration.h"

// The multi, whose common values stand for those of the single voice in voice mode.

namespace {

using namespace CMA;

// Settings of the voice that the multi's common block has, not its parts.
constexpr SharedSetting commonSettings[] = {
    {MultiCommonParam8::kKnobFunctionSelect, VoiceCommonParam8::kKnobFunctionSelect},
    {MultiCommonParam8::kAssignableKnob1Value, VoiceCommonParam8::kAssignableKnob1Value},
    {MultiCommonParam8::kAssignableKnob2Value, VoiceCommonParam8::kAssignableKnob2Value},
};

void standForVoice(NamedValues& memory, std::span<const SharedSetting> settings, ModelSrv::ModelPart& multiBlock,
                   ModelSrv::ModelPart& voiceBlock)
{
    for (const auto& [multi, voice] : settings)
        addVoiceModeParamMap(memory, {&multiBlock, static_cast<int>(multi)}, {&voiceBlock, static_cast<int>(voice)});
}

void standForWholeBlock(NamedValues& memory, ModelSrv::ModelPart& multiBlock, ModelSrv::ModelPart& otherBlock)
{
    for (int leaf = 0; leaf < static_cast<int>(multiBlock.getElementSum()); ++leaf)
        addVoiceModeParamMap(memory, {&multiBlock, leaf}, {&otherBlock, leaf});
}

void bindCommonBlocks(NamedValues& memory, MultiParameterModel& multi)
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

void bindParts(NamedValues& memory, MultiParameterModel& multi)
{
    bindBlocks(memory, "kMultiPartVoice", partSum, [&](int part, int) { return &multi.parts[part].voice; });
    addForcedUpdates(memory, "kMultiPartVoice/kBankSelectMsb", partSum);
    addForcedUpdates(memory, "kMultiPartVoice/kBankSelectLsb", partSum);
    addForcedUpdates(memory, "kMultiPartVoice/kProgramNumber", partSum);
    bindBlocks(memory, "kMultiPartEqParam8", partSum, [&](int part, int) { return &multi.parts[part].eq.param8; });
    bindBlocks(memory, "kMultiPartParam8", partSum, [&](int part, int) { return &multi.parts[part].param8; });
    addGaps(memory, "kMultiPartParam8/kReceiveChannel", partSum);
    addGaps(memory, "kMultiPartParam8/kOutputSelect", partSum);

    const auto inputs = static_cast<int>(multi.getAudioInputPartSum());
    bindBlocks(memory, "kMultiAudioInputPartParam8", inputs,
               [&](int input, int) { return &multi.audioInputParts[input].param8; });
    addGaps(memory, "kMultiAudioInputPartParam8/kOutputSelect", inputs);
}

} // namespace

void bindMultiParameters(NamedValues& memory, Assistant& device)
{
    auto& multi = device.getMultiModel();
    auto& system = device.getSystemModel();
    auto& voice = device.getVoiceModel(0).common.param8;
    bindCommonBlocks(memory, multi);
    bindParts(memory, multi);

    standForVoice(memory, commonSettings, multi.common.param8, voice);
    standForVoice(memory, mixerSettings, multi.parts[0].param8, voice);
    standForVoice(memory, playSettings, multi.parts[0].param8, voice);
    standForVoice(memory, soundSettings, multi.parts[0].param8, voice);
    standForVoice(memory, normalVoiceSettings, multi.parts[0].param8, voice);
    standForWholeBlock(memory, multi.masterEq.param8, system.master.eq.param8);
    standForWholeBlock(memory, multi.masterEffect.param8, system.master.effect.param8);
    standForWholeBlock(memory, multi.masterEffect.param16, system.master.effect.param16);
    for (unsigned input = 0; input < multi.getAudioInputPartSum(); ++input)
        standForWholeBlock(memory, multi.audioInputParts[input].param8, system.audioInputParts[input].param8);
}
