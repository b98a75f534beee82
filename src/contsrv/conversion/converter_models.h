#pragma once

#include "cma/models/arpeggio_parameter_model.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/models/system_parameter_model.h"
#include "cma/models/voice_parameter_model.h"

namespace ContSrv {

// The models that contents are converted with. All parts and elements of a content share one part and one element here:
// each is written before the next one is converted.
struct ConverterModels {
    ConverterModels(EvtSrv::EventPortManager* manager, const CMA::SystemModelSpec& specification)
        : multi(manager, {1, 1, 2}), voice(manager, 0, {1, 2, 1}), arpeggio(manager), system(manager, specification)
    {
    }

    CMA::MultiParameterModel multi;
    CMA::VoiceParameterModel voice;
    CMA::ArpeggioParameterModel arpeggio;
    CMA::SystemParameterModel system;
};

} // namespace ContSrv
