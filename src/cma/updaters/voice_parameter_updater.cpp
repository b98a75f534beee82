#include "cma/updaters/voice_parameter_updater.h"

#include "cma/tables/parameter_indexes.h"
#include "cma/updaters/switch_packing.h"

namespace CMA {

using namespace messageBlocks;
using namespace VoiceElementParam8;

VoiceParameterUpdater::VoiceParameterUpdater(const UpdaterContext& context)
    : commonName(context, voiceName, EditMark::Voice), commonParam8(context),
      insertionParam8(context, voiceInsertionParam8, EditMark::Voice),
      insertionL(context, voiceInsertionLParam16, EditMark::Voice),
      insertionA(context, voiceInsertionAParam16, EditMark::Voice),
      insertionB(context, voiceInsertionBParam16, EditMark::Voice),
      auditionParam8(context, voiceAuditionParam8, EditMark::Voice),
      auditionParam16(context, voiceAuditionParam16, EditMark::Voice), elementParam8(context),
      elementParam16(context, voiceElementParam16, EditMark::Voice)
{
}

VoiceCommonParam8ConvertUpdater::VoiceCommonParam8ConvertUpdater(const UpdaterContext& context)
    : BlockUpdater(context, voiceCommonParam8, EditMark::Voice)
{
}

void VoiceCommonParam8ConvertUpdater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    BlockUpdater::execUpdate(part, value, index);
    if (index == VoiceCommonParam8::kAssignableKnob1Value)
        updateToAssignableKnobValue(part, value, SystemParam8::kAssign1ControlNumber);
    else if (index == VoiceCommonParam8::kAssignableKnob2Value)
        updateToAssignableKnobValue(part, value, SystemParam8::kAssign2ControlNumber);
}

void VoiceCommonParam8ConvertUpdater::updateToAssignableKnobValue(ModelSrv::ModelPart* part, unsigned char value,
                                                                  unsigned controlNumberIndex)
{
    const unsigned char control = context().models.getSystemModel().system.param8.getValue(controlNumberIndex);
    if (control != 0 && output().generalState.isVoiceState()
        && !output().actionState.isActionActive(Action::KnobValuesOnlyStored))
        context().assistant.receiveControlChange(control, value, OutputGroup::Edit,
                                                 static_cast<VoiceParameterModel*>(part->getRoot())->getPart());
}

VoiceElementParam8ConvertUpdater::VoiceElementParam8ConvertUpdater(const UpdaterContext& context)
    : BlockUpdater(context, messageBlocks::voiceElementParam8, EditMark::Voice)
{
}

void VoiceElementParam8ConvertUpdater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    if (index == kElementAssign && isSilenced(part))
        value = 0;
    else if (index >= kControlBox1Sw && index <= kControlBox6Sw)
        value = packSwitches(part, kControlBox1Sw, kControlBox6Sw);
    else if (index >= kLfoBox1Sw && index <= kLfoBox3Sw)
        value = packSwitches(part, kLfoBox1Sw, kLfoBox3Sw);
    BlockUpdater::execUpdate(part, value, index);
}

// During a solo, all elements but the current one are silent, and their mutes don't count.
bool VoiceElementParam8ConvertUpdater::isSilenced(ModelSrv::ModelPart* part) const
{
    const auto& voice = *static_cast<VoiceParameterModel*>(part->getRoot());
    const unsigned element = getParentNodeId(part);
    if (voice.getVoiceType() != VoiceType_Normal || element >= AdditionalParameterModel::ElementSum)
        return false;
    auto& editor = context().models.getAdditionalModel().voice;
    auto& editedPart = editor.parts[voice.getPart()];
    return editedPart.param8.getValue(AdditionalVoicePartParam8::kSoloSwitch) == 1
               ? element != editor.param8.getValue(AdditionalVoiceParam8::kCurrentSelectElement)
               : editedPart.elements[element].param8.getValue(0) == 1;
}

} // namespace CMA
