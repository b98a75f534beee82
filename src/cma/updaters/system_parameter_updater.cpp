#include "cma/updaters/system_parameter_updater.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

using namespace messageBlocks;
using namespace SystemParam8;

namespace {

constexpr unsigned char Damper = 64;

bool isControllerAssignment(unsigned index)
{
    switch (index) {
    case kRbControlNumber:
    case kAssign1ControlNumber:
    case kAssign2ControlNumber:
    case kBcControlNumber:
    case kAssignableSwitch1Assign:
    case kAssignableSwitch2Assign:
        return true;
    default:
        return false;
    }
}

} // namespace

SystemParameterUpdater::SystemParameterUpdater(const UpdaterContext& context)
    : systemParam8(context), systemParam16(context, messageBlocks::systemParam16, EditMark::Settings),
      audioInputPartParam8(context, systemAudioPartParam8, EditMark::Settings),
      masterEqParam8(context, systemMasterEqParam8, EditMark::Settings),
      masterEffectParam16(context, systemMasterEffectParam16, EditMark::Settings),
      masterEffectParam8(context, systemMasterEffectParam8, EditMark::Settings),
      microTuningName(context, messageBlocks::microTuningName, EditMark::Settings),
      microTuningParam8(context, systemMicroTuningParam8, EditMark::Settings),
      quickSetupName(context, messageBlocks::quickSetupName, EditMark::Settings),
      quickSetupParam8(context, systemQuickSetupParam8, EditMark::Settings),
      sequencerParam8(context, systemSeqSetupParam8, EditMark::Settings)
{
}

SystemParam8ConvertUpdater::SystemParam8ConvertUpdater(const UpdaterContext& context)
    : BlockUpdater(context, messageBlocks::systemParam8, EditMark::Settings)
{
}

void SystemParam8ConvertUpdater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    // A controller that is assigned to the damper starts with the damper released.
    if (value == Damper && isControllerAssignment(index) && output().generalState.isVoiceState())
        context().messages.sendTgDamperOff(0);
    BlockUpdater::execUpdate(part, value, index);
}

} // namespace CMA
