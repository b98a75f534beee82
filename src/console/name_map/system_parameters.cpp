#include "cma/assistant/assistant.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"

// The device's settings, and what its panel shares with the editor.
void bindSystemParameters(NamedValues& memory, CMA::Assistant& device)
{
    auto& system = device.getSystemModel();
    auto& editor = device.getAdditionalModel();

    bindBlock(memory, "kSystemParam8", system.system.param8);
    addGaps(memory, "kSystemParam8/kBasicReceiveChannel");
    addGaps(memory, "kSystemParam8/kBasicTransmitChannel");
    bindBlock(memory, "kSystemParam16", system.system.param16);
    bindBlock(memory, "kSystemSeqParam8", system.sequencer.param8);
    bindBlocks(memory, "kSystemVoicePartParam8", partSum,
               [&](int part, int) { return &editor.voice.parts[part].param8; });
    bindBlocks(memory, "kSystemQuickSetup", 1, [&](int, int number) { return &system.quickSetups[number].name; });
    bindBlocks(memory, "kSystemQuickSetupParam8", 1,
               [&](int, int number) { return &system.quickSetups[number].param8; });

    bindBlock(memory, "kAuditionParam8", editor.audition.param8);
    bindBlock(memory, "kEfBypassSwitchParam8", editor.efSwitch.param8);
    bindBlocks(memory, "kAssignableSwitchParam8", partSum,
               [&](int part, int) { return &editor.asgnSw.parts[part].param8; });
    bindBlock(memory, "kPartSoloParam8", editor.multi.param8);
    bindBlocks(memory, "kPartMuteParam8", partSum, [&](int part, int) { return &editor.multi.parts[part].param8; });

    bindBlocks(memory, "kSystemMicroTuning", 1, [&](int, int number) { return &system.microTunings[number].name; });
    bindBlocks(memory, "kSystemMicroTuningParam8", 1,
               [&](int, int number) { return &system.microTunings[number].param8; });
}
