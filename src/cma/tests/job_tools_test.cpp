/*
 * Runs single job tools on an AssistantDevice and checks what they change in the models and which
 * messages they send. One test resets controllers and looks at the switches of two parts, the
 * other writes a voice image and reads it back. Each builds its own device in the state it needs.
 */
#include <gtest/gtest.h>

#include "cma/jobs/voice_reflect.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

TEST(JobTools, AControllerResetLeavesItsSetting)
{
    AssistantDevice device(StmcSrv::StateTyp_GeneralMulti);
    auto& setting = device.assistant.getSystemModel().system.param8;
    auto& parts = device.assistant.getAdditionalModel().asgnSw.parts;
    setting.setValue(0, SystemParam8::kControllerReset, false);
    const auto switchesAfter = [&](auto reset) {
        // Both switches are turned on quietly before each reset, so the returned pair shows what
        // this reset alone has cleared.
        for (const unsigned part : {1, 3})
            parts[part].param8.setValue(1, AdditionalAsgnSwParam8::kSw1, false);
        // Discards what was sent so far; the takeSent() after the call then begins with the first
        // message of the reset.
        device.takeSent();
        reset();
        return std::pair<int, int>(parts[1].param8.getValue(AdditionalAsgnSwParam8::kSw1),
                                   parts[3].param8.getValue(AdditionalAsgnSwParam8::kSw1));
    };
    const auto resetMessage = [](unsigned char value) {
        return AssistantDevice::Message{0xF0, 0x43, 0x10, 0x7F, 0x03, 0, 0, 6, value, 0xF7};
    };
    // With a part number the reset reaches that part alone: part 3 is cleared and part 1 keeps its
    // 1.
    EXPECT_EQ(switchesAfter([&] { device.tools.changeoverControllerReset(3, false); }), std::pair(1, 0));
    EXPECT_EQ(switchesAfter([&] { device.tools.changeoverControllerReset(false); }), std::pair(0, 0));
    EXPECT_EQ(device.takeSent().at(0), resetMessage(1));
    EXPECT_EQ(switchesAfter([&] { device.tools.changeoverControllerReset(true); }), std::pair(1, 1));
    // The sent byte is the opposite of the argument: false sends 1 and clears the switches, true
    // sends 0 and leaves them on.
    EXPECT_EQ(device.takeSent().at(0), resetMessage(0));
}

TEST(JobTools, AKnobThatSwitchesTheArpeggioLeavesALoadedOneAsItWasStored)
{
    AssistantDevice device(StmcSrv::StateTyp_GeneralVoice);
    auto& system = device.assistant.getSystemModel().system.param8;
    // Gives knob 1 the control number of the arpeggio switch, so that turning the knob to 127
    // switches the arpeggio on.
    system.setValue(system.getValue(SystemParam8::kArpSwitchControlNumber), SystemParam8::kAssign1ControlNumber, true);
    auto& knobs = device.assistant.getVoiceModel(0).common.param8;
    auto& arpeggio = device.assistant.getArpeggioModel().parts[0].param8;
    knobs.setValue(127, VoiceCommonParam8::kAssignableKnob1Value, true);
    ASSERT_EQ(arpeggio.getValue(ArpeggioPartParam8::kSwitch), 1);
    // The image is now written with the knob at 127 but the arpeggio off, a pair that turning the
    // knob would not produce.
    arpeggio.setValue(0, ArpeggioPartParam8::kSwitch, true);

    VoiceReflect reflect(&device.tools);
    ContSrv::Data voice;
    reflect.writeLiveMixingVoiceImage(voice, 0);
    // The live switch differs from the image again. A 0 after reading must therefore come from the
    // image; applying the loaded knob value of 127 last would leave a 1.
    arpeggio.setValue(1, ArpeggioPartParam8::kSwitch, true);
    ASSERT_EQ(reflect.readLiveMixingVoiceImage(voice, 0), JOB::Success);
    EXPECT_EQ(arpeggio.getValue(ArpeggioPartParam8::kSwitch), 0);
}
