#include "cma/assistant/assistant.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/controller_values.h"
#include "console/name_map/model_parameters.h"
#include "console/name_map/registration.h"

namespace {

constexpr int assignedTypeSum = 5; // of each part

} // namespace

void bindArpeggioParameters(NamedValues& memory, CMA::Assistant& device)
{
    auto& arpeggio = device.getArpeggioModel();

    bindBlock(memory, "kArpeggioCommonParam8", arpeggio.common.param8);
    bindBlock(memory, "kArpeggioCommonParam16", arpeggio.common.param16);
    bindBlocks(memory, "kArpeggioPartParam8", partSum, [&](int part, int) { return &arpeggio.parts[part].param8; });
    bindBlocks(memory, "kArpeggioPartParam16", partSum, [&](int part, int) { return &arpeggio.parts[part].param16; });
    constexpr ValueAddress firstType{"kArpeggioPartParam16/kAssignTypeSf1"};
    for (int type = 0; type < assignedTypeSum; ++type)
        addForcedUpdates(memory, firstType.next(type), partSum);
    bindBlock(memory, "kArpeggioCommonFlagParam8", arpeggio.commonFlag.param8);
    bindBlocks(memory, "kArpeggioPartFlagParam8", partSum,
               [&](int part, int) { return &arpeggio.partsFlag[part].param8; });

    // The voice has one arpeggio: its switch is that of part 1, its MIDI output a setting of the device.
    using namespace CMA;
    auto& firstPart = arpeggio.parts[0].param8;
    auto& system = device.getSystemModel().system.param8;
    addVoiceModeParamMap(memory, {&arpeggio.common.param8, ArpeggioCommonParam8::kSwitch},
                         {&firstPart, ArpeggioPartParam8::kSwitch});
    addVoiceModeParamMap(memory, {&firstPart, ArpeggioPartParam8::kMidiOutSwitch}, {&system, systemMidiOutSwitch});
    addVoiceModeParamMap(memory, {&firstPart, ArpeggioPartParam8::kMidiOutChannel}, {&system, systemMidiOutChannel});
}
