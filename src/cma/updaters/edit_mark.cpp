/*
 * Records in the editor's own model that a sound or the settings have been edited. The playing
 * state selects whether a change to the played sound marks the multi or the single voice.
 */
#include "cma/updaters/edit_mark.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

void markEdited(EditMark mark, const UpdaterContext& context, ModelSrv::ModelPart* changed)
{
    AdditionalParameterModel& editor = context.models.getAdditionalModel();
    const auto markVoice = [&](unsigned part) {
        editor.voice.parts[part].param8.setValue(EditMode_Edited, AdditionalVoicePartParam8::kModeEditCompare, false);
    };
    const bool isVoicePlayed = context.output.generalState.isVoiceState();
    switch (mark) {
    case EditMark::None:
        break;
    case EditMark::PlayedSound:
        // The single voice is the one of part 0. The fall-through then marks nothing more, since
        // the next case excludes voice state, so exactly one mark is set.
        if (isVoicePlayed)
            markVoice(0);
        [[fallthrough]];
    case EditMark::Multi:
        if (!isVoicePlayed)
            editor.multi.param8.setValue(EditMode_Edited, AdditionalMultiParam8::kModeEditCompare, false);
        break;
    case EditMark::Voice:
        // The cast is unchecked, so this mark may only be used for parameters whose root is a
        // voice model.
        markVoice(static_cast<VoiceParameterModel*>(changed->getRoot())->getPart());
        break;
    case EditMark::Settings:
        editor.utility.param8.setValue(1, AdditionalUtilityParam8::kModeEdit, false);
        break;
    }
}

} // namespace CMA
