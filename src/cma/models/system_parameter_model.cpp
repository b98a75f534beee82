/*
 * Builds the tree of the device's settings and puts it back to defaults. The constructor takes the
 * lengths of the three node arrays from the specification. The model's initialize walks the
 * branches one after another and hands each the same notify flag, and the nodes then reset their
 * own values.
 */
#include "cma/models/system_parameter_model.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

SystemParameterModel::SystemParameterModel(EvtSrv::EventPortManager* manager, const SystemModelSpec& specification)
    : CustomModelRoot(manager), audioInputParts(this, "audioInputParts", specification.audioInputPartSum),
      microTunings(this, "microTunings", specification.microTuningSum),
      quickSetups(this, "quickSetups", specification.quickSetupSum)
{
}

void SystemParameterModel::initialize(bool notify)
{
    system.initialize(notify);
    for (AudioInputPartNode& part : audioInputParts)
        part.initialize(notify);
    master.initialize(notify);
    for (MicroTuningNode& tuning : microTunings)
        tuning.initialize(notify);
    sequencer.initialize(notify);
    for (QuickSetupNode& setup : quickSetups)
        setup.initialize(notify);
}

void SystemParameterModel::SystemNode::initialize(bool notify)
{
    param8.initialize(notify);
    param16.initialize(notify);
}

void SystemParameterModel::MasterNode::initialize(bool notify)
{
    eq.initialize(notify);
    effect.param8.initialize(notify);
    // Of the 16-bit effect values, only the type is written here, with its own default.
    effect.param16.setValue(effect.param16.getDefault(EffectParam16::kTypeIndex), EffectParam16::kTypeIndex, notify);
}

void SystemParameterModel::MicroTuningNode::initialize(bool notify)
{
    // Ids count from 0 but names from 1, so the tuning with id 0 becomes "Init Tuning 1".
    name.setString(("Init Tuning " + std::to_string(getId() + 1)).c_str(), notify);
    param8.initialize(notify);
}

void SystemParameterModel::QuickSetupNode::initialize(bool notify)
{
    name.setString("        ", notify);
    param8.initialize(notify);
}

// Looks up the default by the quick setup's id, then by index. A setup beyond the table's rows
// takes the specification's default. For the others, index must lie within the row.
unsigned char SystemParameterModel::QuickSetupNode::ExceptionalParam8::getDefault(unsigned index) const
{
    const unsigned setup = getParentNode()->getId();
    return setup < quickSetupDefaults.size() ? quickSetupDefaults[setup][index] : ModelParams::getDefault(index);
}

} // namespace CMA
