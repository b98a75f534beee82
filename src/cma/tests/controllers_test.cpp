/*
 * Follows controllers and pitch bends from the assistant to the tone generator. The fixture starts
 * in the multi state, and tgCommandsOf clears the recorded commands, hands over one message and
 * returns what the bridge recorded. Switches set through multi act on the next message, since it
 * refers to the live model of the device.
 */
#include <gtest/gtest.h>

#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

namespace {

struct Controllers : testing::Test {
    using Command = std::pair<unsigned, std::vector<unsigned char>>;

    // What the tone generator gets for a message.
    template <class Receive> std::vector<Command> tgCommandsOf(Receive receive)
    {
        device.bridge.tgCommands.clear();
        receive(device.assistant);
        return device.bridge.tgCommands;
    }
    std::vector<Command> tgCommandsOf(unsigned char control, unsigned char value, unsigned char part)
    {
        return tgCommandsOf([=](Assistant& assistant) { assistant.receiveControlChange(control, value, 7, part); });
    }

    AssistantDevice device{StmcSrv::StateTyp_GeneralMulti};
    // Has to follow device, because members are initialized in the order of their declaration.
    MultiParameterModel& multi = device.assistant.getMultiModel();
};

constexpr unsigned fromController = 0x01000007;
constexpr unsigned fromMidi = 0x01000008;

} // namespace

TEST_F(Controllers, PlayTheToneGeneratorUnlessThePartRefusesThem)
{
    constexpr struct {
        unsigned char control;
        unsigned receiveSwitch;
        unsigned char tgController;
    } controllers[] = {
        {22, PartParam8::kReceiveRb, 6},
        {88, PartParam8::kReceiveFs, 5},
        {16, PartParam8::kReceiveAssignableKnob1, 8},
        {17, PartParam8::kReceiveAssignableKnob2, 9},
        {2, PartParam8::kReceiveBc, 7},
        {4, PartParam8::kReceiveFc2, 12},
        {86, PartParam8::kReceiveAssignableSwitch1, 13},
        {87, PartParam8::kReceiveAssignableSwitch2, 14},
    };
    for (const auto& [control, receiveSwitch, tgController] : controllers) {
        // B3 is a control change for part 3. The number is translated, 22 to 6 for instance, while
        // the value 70 passes unchanged.
        const std::vector<Command> played{{fromController, {0xB3, tgController, 70}}};
        EXPECT_EQ(tgCommandsOf(control, 70, 3), played) << int{control};
        // The first command got through, so the switch was on. It stays off afterwards, which is
        // no matter to later rows with their own switches.
        multi.parts[3].param8.setValue(0, receiveSwitch, false);
        EXPECT_TRUE(tgCommandsOf(control, 70, 3).empty()) << int{control};
    }
}

TEST_F(Controllers, AFootControllerOnVolumeDoesBoth)
{
    // Number 7 is also volume, so a single message must both move the foot controller and set the
    // volume of the part.
    device.assistant.getSystemModel().system.param8.setValue(7, SystemParam8::kFc1ControlNumber, false);
    EXPECT_EQ(tgCommandsOf(7, 33, 2), (std::vector<Command>{{fromController, {0xB2, 4, 33}}}));
    EXPECT_EQ(multi.parts[2].param8.getValue(PartParam8::kVolume), 33);
    // Control change 11 is assigned to no controller now.
    EXPECT_EQ(tgCommandsOf(11, 33, 2), (std::vector<Command>{{fromMidi, {0xB2, 11, 33}}}));
}

TEST_F(Controllers, NothingIsSentForPartsThatDoNotExist)
{
    EXPECT_EQ(tgCommandsOf([](Assistant& assistant) { assistant.receivePitchBend(3, 0, 0x40, 7); }),
              (std::vector<Command>{{fromController, {0xB3, 0, 0x40}}}));
    // Parts run from 0 to 15, so 16 is the first that must be ignored.
    EXPECT_TRUE(tgCommandsOf([](Assistant& assistant) { assistant.receivePitchBend(16, 0, 0x40, 7); }).empty());
    EXPECT_TRUE(tgCommandsOf(64, 127, 16).empty());
    // Here the part exists, but 192 is beyond the control numbers of MIDI, which end at 127.
    EXPECT_TRUE(tgCommandsOf(192, 127, 0).empty());
}
