/*
 * Connects each block of the multi model with an updater and the edit mark it sets. Common
 * parameters take a further step: a change of an assignable knob is also passed to the assistant
 * as a control change, using the control number from the system model. The effects and part
 * equalisers mark whatever is being played, while the other blocks mark the multi only.
 */
#include "cma/updaters/multi_parameter_updater.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

using namespace messageBlocks;

// Several members are named like their blocks. The messageBlocks prefix is needed there, because
// the plain name would find the member being initialised instead of the block.
MultiParameterUpdater::MultiParameterUpdater(const UpdaterContext& context)
    : commonName(context, multiName, EditMark::Multi), commonParam8(context),
      reverbParam16(context, messageBlocks::reverbParam16, EditMark::PlayedSound),
      reverbParam8(context, messageBlocks::reverbParam8, EditMark::PlayedSound),
      chorusParam16(context, messageBlocks::chorusParam16, EditMark::PlayedSound),
      chorusParam8(context, messageBlocks::chorusParam8, EditMark::PlayedSound),
      audioInputInsertionA(context, audioInputInsertionAParam16, EditMark::Multi),
      audioInputInsertionB(context, audioInputInsertionBParam16, EditMark::Multi),
      masterEqParam8(context, multiMasterEqParam8, EditMark::Multi),
      masterEffectParam8(context, multiMasterEffectParam8, EditMark::Multi),
      masterEffectParam16(context, multiMasterEffectParam16, EditMark::Multi),
      partVoice(context, messageBlocks::partVoice, EditMark::Multi),
      partEqParam8(context, messageBlocks::partEqParam8, EditMark::PlayedSound), partParam8(context),
      audioInputPartParam8(context, audioPartParam8, EditMark::Multi)
{
}

MultiCommonParam8ConvertUpdater::MultiCommonParam8ConvertUpdater(const UpdaterContext& context)
    : BlockUpdater(context, multiCommonParam8, EditMark::Multi)
{
}

void MultiCommonParam8ConvertUpdater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    // The parameter itself goes through the normal path first. The control change for a knob comes
    // on top of it and doesn't replace it.
    BlockUpdater::execUpdate(part, value, index);
    if (index == MultiCommonParam8::kAssignableKnob1Value)
        updateToAssignableKnobValue(value, SystemParam8::kAssign1ControlNumber);
    else if (index == MultiCommonParam8::kAssignableKnob2Value)
        updateToAssignableKnobValue(value, SystemParam8::kAssign2ControlNumber);
}

// Sends the control change of the knob to every part that receives the channel of the current part.
void MultiCommonParam8ConvertUpdater::updateToAssignableKnobValue(unsigned char value, unsigned controlNumberIndex)
{
    CoreModel& models = context().models;
    const unsigned char control = models.getSystemModel().system.param8.getValue(controlNumberIndex);
    // Control number 0 means that the knob controls nothing here. In voice state, or while knob
    // values are only to be stored, the value stays in the model without a control change.
    if (control == 0 || output().generalState.isVoiceState()
        || output().actionState.isActionActive(Action::KnobValuesOnlyStored))
        return;
    auto& parts = models.getMultiModel().parts;
    const auto channelOf = [&](unsigned part) { return parts[part].param8.getValue(PartParam8::kReceiveChannel); };
    // The current part supplies the channel to look for, but each call carries a part number. If
    // current part 0 and part 4 both receive channel 2, two calls go out, with 0 and 4 as their
    // last argument.
    const unsigned channel =
        channelOf(models.getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kCurrentSelectPart));
    for (unsigned part = 0; part < parts.size(); ++part) {
        if (channelOf(part) == channel)
            context().assistant.receiveControlChange(control, value, OutputGroup::Edit, part);
    }
}

} // namespace CMA
