#include <gtest/gtest.h>

#include "cma/jobs/voice_reflect.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

TEST(JobTools, AKnobThatSwitchesTheArpeggioLeavesALoadedOneAsItWasStored)
{
    AssistantDevice device(StmcSrv::StateTyp_GeneralVoice);
    auto& system = device.assistant.getSystemModel().system.param8;
    system.setValue(system.getValue(SystemParam8::kArpSwitchControlNumber), SystemParam8::kAssign1ControlNumber, true);
    auto& knobs = device.assistant.getVoiceModel(0).common.param8;
    auto& arpeggio = device.assistant.getArpeggioModel().parts[0].param8;
    knobs.setValue(127, VoiceCommonParam8::kAssignableKnob1Value, true);
    ASSERT_EQ(arpeggio.getValue(ArpeggioPartParam8::kSwitch), 1);
    arpeggio.setValue(0, ArpeggioPartParam8::kSwitch, true);

    VoiceReflect reflect(&device.tools);
    ContSrv::Data voice;
    reflect.writeLiveMixingVoiceImage(voice, 0);
    arpeggio.setValue(1, ArpeggioPartParam8::kSwitch, true);
    ASSERT_EQ(reflect.readLiveMixingVoiceImage(voice, 0), JOB::Success);
    EXPECT_EQ(arpeggio.getValue(ArpeggioPartParam8::kSwitch), 0);
}
