#include "cma/assistant/assistant.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"
#include "console/name_map/registration.h"

namespace {

// clang-format off
constexpr auto arpeggioCommonParam8 = parameters({
    "kSwitch", "kSynchroQuantizeValue", "kQuantizeStrengthOffset", "kGateTimeRateOffset", "kVelocityRateOffset",
    "kSwingOffset", "kIndex"
});
constexpr auto arpeggioCommonParam16 = parameters({"kTempo"});
constexpr auto arpeggioPartParam8 = parameters({
    "kSwitch", "kMidiOutSwitch", "kMidiOutChannel", "kLoop", "kHold", "kUnitMultiply", "kNoteLimitLow",
    "kNoteLimitHigh", "kVelocityLimitLow", "kVelocityLimitHigh", "kKeyMode", "kVelocityMode", "kChangeTiming",
    "kQuantizeValue", "kQuantizeStrength", "kVelocityRate", "kGateTimeRate", "kSwing", "kOctaveRange",
    "kOutputOctaveShift", "kAccentVelocityThreashold", "kAccentStartQuantize", "kTriggerMode", "kRandomSfx",
    "kRandomSfxKeyonControl", "kRandomSfxVelocityOffset", "kAssignVelocityRateOffsetSf1",
    "kAssignGateTimeRateOffsetSf1", "kAssignVelocityRateOffsetSf2", "kAssignGateTimeRateOffsetSf2",
    "kAssignVelocityRateOffsetSf3", "kAssignGateTimeRateOffsetSf3", "kAssignVelocityRateOffsetSf4",
    "kAssignGateTimeRateOffsetSf4", "kAssignVelocityRateOffsetSf5", "kAssignGateTimeRateOffsetSf5"
});
constexpr auto arpeggioPartParam16 = parameters({
    "kAssignTypeSf1", "kAssignTypeSf2", "kAssignTypeSf3", "kAssignTypeSf4", "kAssignTypeSf5"
});
// clang-format on
constexpr auto arpeggioCommonFlagParam8 = parameters({"kReflect", "kCounter"});
constexpr auto arpeggioPartFlagParam8 = parameters({"kNext", "kHoldOffMode"});

} // namespace

void nameArpeggioParameters(EditorMemory& memory, CMA::Assistant& device)
{
    auto& arpeggio = device.getArpeggioModel();
    auto& firstPart = arpeggio.parts[0].param8;
    auto& system = device.getSystemModel().system.param8;

    nameBlock(memory, {"kArpeggioCommonParam8", 51}, arpeggioCommonParam8, arpeggio.common.param8);
    nameBlock(memory, {"kArpeggioCommonParam16", 52}, arpeggioCommonParam16, arpeggio.common.param16);
    nameBlocks(
        memory, {"kArpeggioPartParam8", 53, PartSum},
        arpeggioPartParam8, [&](int part, int) -> auto& { return arpeggio.parts[part].param8; });
    nameBlocks(
        memory, {"kArpeggioPartParam16", 54, PartSum},
        arpeggioPartParam16, [&](int part, int) -> auto& { return arpeggio.parts[part].param16; });
    for (short part = 0; part < PartSum; ++part)
        for (short type = 1; type <= static_cast<short>(arpeggioPartParam16.size()); ++type)
            memory.addForceUpdateMap(54, type, part);
    nameBlock(memory, {"kArpeggioCommonFlagParam8", 55}, arpeggioCommonFlagParam8, arpeggio.commonFlag.param8);
    nameBlocks(
        memory, {"kArpeggioPartFlagParam8", 56, PartSum},
        arpeggioPartFlagParam8, [&](int part, int) -> auto& { return arpeggio.partsFlag[part].param8; });

    // The voice has one arpeggio: its switch is that of part 1, its MIDI output a setting of the device.
    addVoiceModeParamMap(memory, {&arpeggio.common.param8, 0}, {&firstPart, 0});
    addVoiceModeParamMap(memory, {&firstPart, 1}, {&system, 31});
    addVoiceModeParamMap(memory, {&firstPart, 2}, {&system, 32});
}
