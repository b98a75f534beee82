/*
 * Sets the defaults of the multi, switches its loading and limits how many parts use the insertion
 * effects. There is no counter for this limit: correct counts the parts that are on whenever
 * another one is to be switched on. Because a switch can be refused, the order in which parts are
 * switched off and on matters.
 */
#include "cma/models/multi_parameter_model.h"

#include <algorithm>

#include "cma/tables/parameter_indexes.h"

namespace CMA {

using namespace PartParam8;

namespace {

// At most this many parts can use the insertion effects at a time.
constexpr unsigned InsertionUnits = 8;

} // namespace

MultiParameterModel::MultiParameterModel(EvtSrv::EventPortManager* manager, const MultiModelSpec& specification)
    : CustomModelRoot(manager), insertion(this, "insertion", specification.insertionSum),
      parts(this, "parts", specification.partSum),
      audioInputParts(this, "audioInputParts", specification.audioInputPartSum)
{
}

void MultiParameterModel::initialize(bool notify)
{
    common.initialize(notify);
    reverb.initialize(notify);
    chorus.initialize(notify);
    insertion.initialize(notify);
    masterEq.initialize(notify);
    masterEffect.initialize(notify);
    // The old switches have to go first. If parts 9 to 16 were on, part 1's default of on would
    // find eight users and be refused.
    insertionSwitchAllOff();
    for (PartNode& part : parts)
        part.initialize(notify);
    for (AudioInputPartNode& part : audioInputParts)
        part.initialize(notify);
}

void MultiParameterModel::insertionSwitchAllOff()
{
    for (PartNode& part : parts) {
        // Only parts that are on are written, and these notify even when initialize was called
        // without notify.
        if (part.param8.getValue(kInsertionSwitch))
            part.param8.setValue(0, kInsertionSwitch, true);
    }
}

void MultiParameterModel::enableUpdate(bool enable)
{
    common.name.enableLoad(enable);
    common.param8.enableLoad(enable);
    reverb.param16.enableLoad(enable);
    reverb.param8.enableLoad(enable);
    chorus.param16.enableLoad(enable);
    chorus.param8.enableLoad(enable);
    masterEffect.param16.enableLoad(enable);
    masterEffect.param8.enableLoad(enable);
    masterEq.param8.enableLoad(enable);
    for (PartNode& part : parts) {
        part.voice.enableLoad(enable);
        part.eq.param8.enableLoad(enable);
        part.param8.enableLoad(enable);
    }
    for (AudioInputPartNode& part : audioInputParts)
        part.param8.enableLoad(enable);
}

void MultiParameterModel::CommonNode::initialize(bool notify)
{
    name.setString(initialMultiName, notify);
    param8.initialize(notify);
}

void MultiParameterModel::InsertionNode::initialize(bool notify)
{
    for (BlockNode& block : blocks)
        block.initialize(notify);
}

void MultiParameterModel::PartNode::initialize(bool notify)
{
    // The voice comes before param8, because the specification of param8 reads the bank select to
    // choose the outputs.
    voice.initialize(notify);
    eq.initialize(notify);
    param8.initialize(notify);
}

unsigned char MultiParameterModel::PartNode::ExceptionalParam8::getDefault(unsigned index) const
{
    // Ids count from 0, so the id is also the channel's value. The comparison gives 1 for ids 0 to
    // 7 and 0 from id 8 on.
    const unsigned part = getParentNode()->getId();
    return index == kReceiveChannel    ? part
           : index == kInsertionSwitch ? part < InsertionUnits
                                       : ModelParams::getDefault(index);
}

bool MultiParameterModel::PartNode::ExceptionalParam8::correct(unsigned char& value, unsigned index)
{
    if (index != kInsertionSwitch)
        return ModelParams::correct(value, index);
    const auto isOn = [](const PartNode& part) { return part.param8.getValue(kInsertionSwitch) == 1; };
    auto* model = static_cast<MultiParameterModel*>(getRoot()); // null for a part that does not exist
    // A value other than 1 means off. The limit applies only to a part that is still off: with
    // eight parts on, setting 1 again on one of them is kept, while a ninth part gets 0. Without a
    // model there is nothing to count, so 1 is kept.
    if (value != 1 || (!getValue(index) && model && std::ranges::count_if(model->parts, isOn) >= InsertionUnits))
        value = 0;
    return true;
}

} // namespace CMA
