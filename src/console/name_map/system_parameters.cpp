#include "cma/assistant/assistant.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"

// The device's settings, and what its panel shares with the editor.

namespace {

// clang-format off
constexpr auto systemParam8 = parameters({
    "kMasterVolume", "kMasterNoteShift", "kControllerReset", "kLocalSwitch", "kBasicReceiveChannel",
    "kBasicTransmitChannel", "kLayer1to4PartsSwitch", "kReceiveTransmitBankSelect", "kReceiveTransmitProgramChange",
    "kPowerOnMode", "kArp1to5SelectSwitchMode", "kArp1to5SelectControlNumber", "kArpSwitchControlNumber",
    "kArpHoldControlNumber", "kRbControlNumber", "kFsAssign", "kAssign1ControlNumber", "kAssign2ControlNumber",
    "kBcControlNumber", "kFc1ControlNumber", "kFc2ControlNumber", "kAssignableSwitch1Assign",
    "kAssignableSwitch2Assign", "kDeviceNumber"
}, {{8, 16}, {10, 23}, {11, 26}, {15, 33}, {24, 43}});
constexpr auto systemParam16 = parameters({"kMasterTune"});
constexpr auto systemSeqParam8 = parameters({"kMidiSync", "kMidiClockOut"});
constexpr NamedLeaf systemVoicePartParam8[] = {{"kChangeExecute", 1, 4}, {"kChangeTrigger", 2, 3}};
constexpr auto name = parameters({"kName"});
constexpr auto systemQuickSetupParam8 = parameters({"kLocalSwitch", "kMidiSync", "kMidiClockOut", "kArpMidiOutSwitch"});
constexpr auto auditionParam8 = parameters({"kSwitch"});
constexpr auto efBypassSwitchParam8 = parameters({"kReverb", "kChorus", "kInsertion"});
constexpr auto assignableSwitchParam8 = parameters({"kSw1", "kSw2"});
constexpr NamedLeaf partSoloParam8[] = {{"kCurrentSelectPart", 1, 3}, {"kSoloSwitch", 2, 7}};
constexpr auto partMuteParam8 = parameters({"kMuteSwitch"});
constexpr auto systemMicroTuningParam8 = parameters({
    "kKeyC", "kKeyCs", "kKeyD", "kKeyDs", "kKeyE", "kKeyF", "kKeyFs", "kKeyG", "kKeyGs", "kKeyA", "kKeyAs", "kKeyB"
});
// clang-format on

} // namespace

void nameSystemParameters(EditorMemory& memory, CMA::Assistant& device)
{
    auto& system = device.getSystemModel();
    auto& editor = device.getAdditionalModel();
    const int quickSetups = static_cast<int>(system.getQuickSetupSum());
    const int microTunings = static_cast<int>(system.getMicroTuningSum());

    nameBlock(memory, {"kSystemParam8", 1}, systemParam8, system.system.param8);
    memory.addIndexUsedMap(1, 5, 0); // basic receive channel
    memory.addIndexUsedMap(1, 6, 0); // basic transmit channel
    nameBlock(memory, {"kSystemParam16", 2}, systemParam16, system.system.param16);
    nameBlock(memory, {"kSystemSeqParam8", 3}, systemSeqParam8, system.sequencer.param8);
    nameBlocks(
        memory, {"kSystemVoicePartParam8", 4, PartSum},
        systemVoicePartParam8, [&](int part, int) -> auto& { return editor.voice.parts[part].param8; });

    nameBlocks(
        memory, {"kSystemQuickSetup", 5, 1, quickSetups},
        name, [&](int, int number) -> auto& { return system.quickSetups[number].name; });
    nameBlocks(
        memory, {"kSystemQuickSetupParam8", 8, 1, quickSetups},
        systemQuickSetupParam8, [&](int, int number) -> auto& { return system.quickSetups[number].param8; });

    nameBlock(memory, {"kAuditionParam8", 11}, auditionParam8, editor.audition.param8);
    nameBlock(memory, {"kEfBypassSwitchParam8", 13}, efBypassSwitchParam8, editor.efSwitch.param8);
    nameBlocks(
        memory, {"kAssignableSwitchParam8", 14, PartSum},
        assignableSwitchParam8, [&](int part, int) -> auto& { return editor.asgnSw.parts[part].param8; });
    nameBlock(memory, {"kPartSoloParam8", 15}, partSoloParam8, editor.multi.param8);
    nameBlocks(
        memory, {"kPartMuteParam8", 16, PartSum},
        partMuteParam8, [&](int part, int) -> auto& { return editor.multi.parts[part].param8; });

    nameBlocks(
        memory, {"kSystemMicroTuning", 18, 1, microTunings},
        name, [&](int, int number) -> auto& { return system.microTunings[number].name; });
    nameBlocks(
        memory, {"kSystemMicroTuningParam8", 26, 1, microTunings},
        systemMicroTuningParam8, [&](int, int number) -> auto& { return system.microTunings[number].param8; });
}
