/*
 * Sets the defaults of the arpeggio settings, switches their loading and limits how many parts
 * play arpeggios. The number of parts that are on is a counter in commonFlag, which correct raises
 * or lowers when a part's switch changes. So initialize and deserialize see to the counter or the
 * old switches before new switch values arrive.
 */
#include "cma/models/arpeggio_parameter_model.h"

namespace CMA {

namespace {

constexpr unsigned Switch = 0;  // of a part
constexpr unsigned Counter = 1; // of the common flags
constexpr unsigned DrumPart = 9;
constexpr unsigned char DrumType = 1;

} // namespace

void ArpeggioParameterModel::CommonNode::initialize(bool notify)
{
    param8.initialize(notify);
    param16.initialize(notify);
}

void ArpeggioParameterModel::PartNode::initialize(unsigned char type, bool notify)
{
    param8.initialize(notify);
    // param16 is bound to the normal specification, so the defaults for drums have to be written
    // one by one from their own table.
    const auto& patterns = type == DrumType ? drumArpeggioPartParam16Spec : normalArpeggioPartParam16Spec;
    for (unsigned index = 0; index < patterns.size(); ++index)
        param16.setValue(patterns[index].initial, index, notify);
}

bool ArpeggioParameterModel::PartNode::ExceptionalParam8::correct(unsigned char& value, unsigned index)
{
    if (!ModelParams::correct(value, index))
        return false;
    auto* model = static_cast<ArpeggioParameterModel*>(getRoot()); // null for a part that does not exist
    // Only a real change of the switch moves the counter: setting 1 on a part that is already on
    // counts nothing.
    if (index != Switch || value == getValue(Switch) || !model)
        return true;
    // With a maximum of 4 and four parts on, 4 < 4 fails, so the fifth part's 1 becomes 0 and the
    // counter stays at 4.
    auto& flags = model->commonFlag.param8;
    if (value == 0)
        flags.decrease(Counter, false);
    else if (flags.getValue(Counter) < flags.getSpecification().getMax(Counter))
        flags.increase(Counter, false);
    else
        value = 0;
    return true;
}

void ArpeggioParameterModel::initialize(bool drumPart, bool notify, bool resetFlags)
{
    if (resetFlags) {
        commonFlag.initialize(notify);
        for (auto& part : partsFlag)
            part.initialize(notify);
    } else {
        commonFlag.param8.setValue(0, Counter, notify);
    }
    common.initialize(notify);
    for (PartNode& part : parts)
        part.initialize(drumPart && part.getId() == DrumPart ? DrumType : 0, notify);
}

unsigned ArpeggioParameterModel::deserialize(const unsigned char* memory, unsigned index, ModelRoot* root, bool notify)
{
    for (PartNode& part : parts) {
        // A part whose loading is off keeps its switch and its place in the counter. If parts 5 to
        // 8 play and part 1 is loaded first as on, it would otherwise meet a full counter and stay
        // off.
        if (part.param8.isLoadEnabled() && part.param8.getValue(Switch))
            part.param8.setValue(0, Switch, notify);
    }
    return CustomModelRoot::deserialize(memory, index, root, notify);
}

void ArpeggioParameterModel::enableUpdate(bool enable)
{
    common.param8.enableLoad(enable);
    common.param16.enableLoad(enable);
    for (PartNode& part : parts) {
        part.param16.enableLoad(enable);
        part.param8.enableLoad(enable);
    }
    commonFlag.param8.enableLoad(enable);
    for (auto& part : partsFlag)
        part.param8.enableLoad(enable);
}

} // namespace CMA
