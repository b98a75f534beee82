/*
 * Passes the loading switch on to a part's voice and to the multi and arpeggio models, which all
 * parts share, so a call for one part affects these two for the others as well.
 */
#include "cma/models/core_model.h"

namespace CMA {

void CoreModel::enableUpdates(unsigned part, bool enable)
{
    getMultiModel().enableUpdate(enable);
    getVoiceModel(part).enableUpdate(enable);
    getArpeggioModel().enableUpdate(enable);
}

void CoreModel::enableAllUpdates(bool enable)
{
    for (unsigned part = 0; part < getVoiceModels().getPartSum(); ++part)
        enableUpdates(part, enable);
}

} // namespace CMA
