#include "cma/job_tools/job_tools.h"
#include "cma/tables/part_and_voice_settings.h"

namespace CMA {

namespace {

void copyToVoice(std::span<const SharedSetting> settings, const ModelParams<unsigned char>& part,
                 ModelParams<unsigned char>& voice)
{
    for (const SharedSetting& setting : settings)
        voice.setValue(part.getValue(setting.part), setting.voice, true);
}

// A setting that the voice doesn't have gets its default: in the voice's block, the value of an earlier voice may be
// left.
void copyToPart(std::span<const SharedSetting> settings, const ModelParams<unsigned char>& voice,
                ModelParams<unsigned char>& part)
{
    for (const SharedSetting& setting : settings) {
        const bool hasSetting = voice.getSpecification().isParamEnabled(setting.voice);
        part.setValue(hasSetting ? voice.getValue(setting.voice) : part.getDefault(setting.part), setting.part, true);
    }
}

void sendAgain(ModelParams<unsigned char>& parameters, std::initializer_list<unsigned> indexes)
{
    for (const unsigned index : indexes)
        parameters.notifyUpdaters(index, false);
}

} // namespace

void JobTools::copyPartParametersToVoice(unsigned part)
{
    const auto& settings = getMultiModel().parts[part].param8;
    auto& voice = getVoiceModel(part);
    copyToVoice(playSettings, settings, voice.common.param8);
    copyToVoice(soundSettings, settings, voice.common.param8);
    if (voice.getVoiceType() == VoiceType_Normal)
        copyToVoice(normalVoiceSettings, settings, voice.common.param8);
}

void JobTools::sendPartVoiceSetup(unsigned part)
{
    auto& voice = getVoiceModel(part);
    if (!m_messages.sendTgBulkSwitch(part, voice.getVoiceType() == VoiceType_Drum))
        return;
    // A multi that is being loaded brings its own settings.
    if (!isVoiceState() && !isActionActive(Action::MultiReflect))
        applyVoiceToPart(part);

    // The new voice may assign other parameters to the knobs.
    const ActionScope sentAgain(m_output.actionState, Action::KnobValuesSentAgain);
    if (isVoiceState())
        sendAgain(voice.common.param8,
                  {VoiceCommonParam8::kAssignableKnob1Value, VoiceCommonParam8::kAssignableKnob2Value});
    else
        sendAgain(getMultiModel().common.param8,
                  {MultiCommonParam8::kAssignableKnob1Value, MultiCommonParam8::kAssignableKnob2Value});
}

void JobTools::applyVoiceToPart(unsigned part)
{
    using namespace PartParam8;
    auto& settings = getMultiModel().parts[part].param8;
    const bool takesSound =
        settings.getValue(kVoiceToArpTypeSwitch) == 1
        || (currentGroupId() == OutputGroup::ProgramChange && settings.getValue(kArpTypeToVoiceSwitch) == 1);
    applyVoice(getVoiceModel(part), settings, takesSound);
}

void JobTools::applyVoice(const VoiceParameterModel& voice, ModelParams<unsigned char>& settings, bool takesSound)
{
    copyToPart(playSettings, voice.common.param8, settings);
    if (!takesSound)
        return;
    copyToPart(soundSettings, voice.common.param8, settings);
    copyToPart(normalVoiceSettings, voice.common.param8, settings);
    settings.setValue(settings.getDefault(PartParam8::kFegSustainLevel), PartParam8::kFegSustainLevel, true);
}

} // namespace CMA
