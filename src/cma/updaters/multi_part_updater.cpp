#include "cma/updaters/multi_part_updater.h"

#include "cma/tables/parameter_indexes.h"
#include "cma/updaters/switch_packing.h"

namespace CMA {

using namespace PartParam8;

namespace {

constexpr unsigned FirstPart = 0;
constexpr unsigned FirstUnit = 0;

// The device keeps the receive switches in three bytes, which have unused bits.
unsigned char packReceiveSwitches(const ModelSrv::ModelPart* part, unsigned index)
{
    if (index <= kReceivePb)
        return packSwitches(part, kReceiveControlChange, kReceivePb) << 2;
    if (index <= kReceiveFc2)
        return packSwitches(part, kReceiveVolumeExpression, kReceiveMw)
               | packSwitches(part, kReceiveFc1, kReceiveFc2) << 5;
    return packSwitches(part, kReceiveFs, kReceiveAssignableSwitch2);
}

} // namespace

MultiPartParam8ConvertUpdater::MultiPartParam8ConvertUpdater(const UpdaterContext& context)
    : BlockUpdater(context, messageBlocks::multiPartParam8, EditMark::Multi)
{
}

void MultiPartParam8ConvertUpdater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    if (index >= kReceiveControlChange && index <= kReceiveAssignableSwitch2) {
        value = packReceiveSwitches(part, index);
    } else if (index == kInsertionSwitch) {
        updateToInsSwitch(getParentNodeId(part), value == 1);
        if (isTgiBulkExecut())
            return;
    }
    BlockUpdater::execUpdate(part, value, index);
}

// Gives an insertion unit to the part, or takes it back. The first part always gets the first unit: a part that has it
// moves on to the free one.
void MultiPartParam8ConvertUpdater::updateToInsSwitch(unsigned part, bool on)
{
    InsertionUnitManagementTool& units = context().models.getInsertionUnitTool();
    const auto held = units.findUnitOfPart(part);
    if (on == held.has_value())
        return;
    if (held)
        return units.assignUnit(*held, InsertionUnitManagementTool::Free);
    const auto free = units.findFreeUnit();
    if (!free)
        return;
    if (part == FirstPart) {
        units.assignUnit(*free, units.getPartOfUnit(FirstUnit));
        units.assignUnit(FirstUnit, FirstPart);
    } else {
        units.assignUnit(*free, part);
    }
}

} // namespace CMA
