#include "cma/models/additional_parameter_model.h"

namespace CMA {

template <unsigned mode>
bool AdditionalParameterModel::CompareParam8<mode>::correct(unsigned char& value, unsigned index)
{
    if (!ModelParams::correct(value, index))
        return false;
    return index != mode || value == getValue(mode) || value == EditMode_Edited || getValue(mode) == EditMode_Edited;
}

template <unsigned mode> void AdditionalParameterModel::CompareParam8<mode>::initialize(bool notify)
{
    changeMode(EditMode_Stored, notify);
    ModelParams::initialize(notify);
}

template <unsigned mode> void AdditionalParameterModel::CompareParam8<mode>::changeMode(EditMode newMode, bool notify)
{
    if (getValue(mode) == EditMode_Compared || newMode == EditMode_Compared)
        setValue(EditMode_Edited, mode, notify);
    setValue(newMode, mode, notify);
}

template struct AdditionalParameterModel::CompareParam8<0>;
template struct AdditionalParameterModel::CompareParam8<5>;

void AdditionalParameterModel::initialize(bool notify)
{
    voice.param8.initialize(notify);
    for (auto& part : voice.parts) {
        part.param8.initialize(notify);
        for (auto& element : part.elements)
            element.initialize(notify);
    }
    multi.param8.initialize(notify);
    for (auto& part : multi.parts)
        part.initialize(notify);
    demo.initialize(notify);
    audition.initialize(notify);
    utility.initialize(notify);
    system.initialize(notify);
    anx.param8.initialize(notify);
    for (auto& monitor : anx.monitor)
        monitor.initialize(notify);
    efSwitch.initialize(notify);
    for (auto& part : asgnSw.parts)
        part.initialize(notify);
    dialogResult.initialize(notify);
    tempo.param8.initialize(notify);
    tempo.param16.initialize(notify);
    favorite.initialize(notify);
}

} // namespace CMA
