/*
 * Feeds MIDI messages to a simulated device and checks what its models then hold and what it sends
 * back. System exclusive bytes enter through receive, controllers through control, and program
 * changes by a direct call. Results are read through references into the device's models. Whatever
 * the device sends piles up until takeSent fetches it, so a test empties that store before the
 * step whose answer counts. Tests start in the multi state and call play when the single voice has
 * to be current.
 */
#include <gtest/gtest.h>

#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

namespace {

using Message = AssistantDevice::Message;
constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

struct ReceivedMessages : testing::Test {
    void play(StmcSrv::StateType state) { device.assistant.getOutputControl().generalState.setCurrentState(state); }
    // The last argument is the group the bytes come from. It stays 7 unless a test is about the
    // source itself.
    void receive(const Message& message) { device.assistant.receiveSystemExclusive(message.size(), message.data(), 7); }
    void control(unsigned char number, unsigned char value, unsigned char part = 0, unsigned group = 7)
    {
        device.assistant.receiveControlChange(number, value, group, part);
    }
    unsigned voiceOf(unsigned part)
    {
        // The three values are packed into one number, a byte each: 0x3F, 0x20 and program 63 give
        // 0x3F203F.
        const auto& voice = multi.parts[part].voice;
        return JobTools::getVoiceContentNumber(voice.getValue(0), voice.getValue(1), voice.getValue(2));
    }

    // Must stay the first data member: members are initialised in the order of their declaration,
    // and the references below are taken from the device.
    AssistantDevice device{Multi};
    MultiParameterModel& multi = device.assistant.getMultiModel();
    ArpeggioParameterModel& arpeggio = device.assistant.getArpeggioModel();
    ModelSrv::ModelParameters<unsigned char>& system = device.assistant.getSystemModel().system.param8;
    ModelSrv::ModelParameters<unsigned char>& voice = device.assistant.getVoiceModel(0).common.param8;
};

} // namespace

TEST_F(ReceivedMessages, OfOtherMakersAreUnderstoodWhenAllDevicesDo)
{
    // Universal master volume carries its device number in the third byte. 0x7F addresses every
    // device, so 100 is taken over; the message for 0x10 is ignored and the volume stays 100.
    receive({0xF0, 0x7F, 0x7F, 4, 1, 0, 100, 0xF7});
    EXPECT_EQ(system.getValue(SystemParam8::kMasterVolume), 100);
    receive({0xF0, 0x7F, 0x10, 4, 1, 0, 50, 0xF7});
    EXPECT_EQ(system.getValue(SystemParam8::kMasterVolume), 100);

    device.takeSent();
    // The identity request works the other way round: sent to every device it gets no reply, sent
    // to number 5 it gets one. Just the first ten bytes of that reply are compared, the rest may
    // vary.
    receive({0xF0, 0x7E, 0x7F, 6, 1, 0xF7});
    EXPECT_TRUE(device.takeSent().empty());
    receive({0xF0, 0x7E, 0x05, 6, 1, 0xF7});
    const auto reply = device.takeSent();
    ASSERT_EQ(reply.size(), 1u);
    EXPECT_EQ((Message{reply[0].begin(), reply[0].begin() + 10}),
              (Message{0xF0, 0x7E, 0x7F, 6, 2, 0x43, 0, 0x41, 0x39, 6}));

    // Switching General MIDI on replaces the multi. While part 3 has an edited voice in comparison
    // the message must be refused; once the edit mode is Stored it goes through, puts bank 0x7F on
    // part 9 and lifts the master volume from 100 to 127.
    auto& edited = device.assistant.getAdditionalModel().voice.parts[3].param8;
    edited.changeMode(EditMode_Compared, false);
    receive({0xF0, 0x7E, 0x7F, 9, 1, 0xF7});
    EXPECT_STRNE(multi.common.name.getString(), "GM") << "the edited voice would be lost";
    edited.changeMode(EditMode_Stored, false);
    receive({0xF0, 0x7E, 0x7F, 9, 1, 0xF7});
    EXPECT_STREQ(multi.common.name.getString(), "GM");
    EXPECT_EQ(voiceOf(9), 0x7F0000u);
    EXPECT_EQ(system.getValue(SystemParam8::kMasterVolume), 127);
}

TEST_F(ReceivedMessages, AreNeverReadBeyondTheirEnd)
{
    const Message whole{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0, 0x0E, 5, 0xF7};
    // Tries each beginning of the message, from no bytes to nine. The whole one is left out
    // because it would rightly set the volume to 5. Copying each beginning into a vector of its
    // exact size lets a memory checker notice a read past the end.
    for (std::size_t length = 0; length < whole.size(); ++length) {
        const std::vector<unsigned char> part(whole.begin(), whole.begin() + length);
        device.assistant.receiveSystemExclusive(part.size(), part.data(), 7);
    }
    EXPECT_NE(multi.parts[0].param8.getValue(PartParam8::kVolume), 5);
}

TEST_F(ReceivedMessages, ChangeTheModelWhenTheyAreForThisDevice)
{
    constexpr unsigned char off = 17;
    // The rows vary one condition at a time. Status 0x40 is refused from group 7 but taken from
    // 18. With the device number off, group 7 is refused while 27 is still taken, though no longer
    // sent on.
    constexpr struct {
        unsigned char status;
        unsigned char model;
        unsigned groupId;
        unsigned char deviceNumber;
        bool isTaken;
        bool isSentOn;
    } messages[] = {
        {0x10, 0x03, 7, 0, true, false},    {0x15, 0x0B, 7, 0, true, false},    {0x10, 0x04, 7, 0, false, false},
        {0x40, 0x03, 7, 0, false, false},   {0x40, 0x03, 18, 0, true, true},    {0x10, 0x03, 27, 0, true, true},
        {0x10, 0x03, 7, off, false, false}, {0x10, 0x03, 27, off, true, false},
    };
    for (const auto& message : messages) {
        SCOPED_TRACE(&message - messages);
        // Puts the volume back to 1, or the 99 of an earlier row would look like a success.
        // Setting the device number may itself send something, hence takeSent comes after it.
        multi.parts[4].param8.setValue(1, PartParam8::kVolume, false);
        system.setValue(message.deviceNumber, SystemParam8::kDeviceNumber, true);
        device.takeSent();
        const Message bytes{0xF0, 0x43, message.status, 0x7F, message.model, 0x37, 4, 0x0E, 99, 0xF7};
        device.assistant.receiveSystemExclusive(bytes.size(), bytes.data(), message.groupId);
        EXPECT_EQ(multi.parts[4].param8.getValue(PartParam8::kVolume), message.isTaken ? 99 : 1);
        EXPECT_EQ(!device.takeSent().empty(), message.isSentOn);
    }
}

TEST_F(ReceivedMessages, ARequestEndsAfterItsAddress)
{
    // Three address bytes make a complete request. A fourth makes it invalid and nothing is sent,
    // except for the mode, which is answered all the same.
    device.receiveRequest({0x37, 4, 0x0E});
    EXPECT_EQ(device.takeSent().size(), 1u);
    device.receiveRequest({0x37, 4, 0x0E, 0});
    EXPECT_TRUE(device.takeSent().empty());
    // A request for the mode may be longer.
    device.receiveRequest({0x0A, 0, 1, 0});
    EXPECT_EQ(device.takeSent().size(), 1u);
    EXPECT_EQ(device.assistant.currentGroupId(), OutputGroup::Edit);
}

TEST_F(ReceivedMessages, AProgramChangeBringsTheBankThatWasSelected)
{
    auto program = [&](unsigned char part, unsigned char number) {
        device.assistant.receiveProgramChange(part, number, 4);
    };
    // Controllers 0 and 32 carry the two halves of the bank, and the program change then brings it
    // into use. Program 70 is limited to 63, the last of the bank. The next program change needs
    // no new bank select.
    control(0, 0x3F);
    control(32, 0x20);
    program(0, 70);
    EXPECT_EQ(voiceOf(0), 0x3F203Fu) << "the bank has 64 programs";
    program(0, 5);
    EXPECT_EQ(voiceOf(0), 0x3F2005u);

    multi.parts[2].param8.setValue(0, PartParam8::kReceiveProgramChange, false);
    const unsigned before = voiceOf(2);
    program(2, 9);
    EXPECT_EQ(voiceOf(2), before);

    play(Voice);
    // Bank 0x3C is refused in the voice state, but the program that follows still counts: it
    // selects number 6 in the earlier bank 0x20.
    control(0, 0x3F);
    control(32, 0x3C);
    program(0, 6);
    EXPECT_EQ(voiceOf(0), 0x3F2006u) << "mixing voices are for multis";
}

TEST_F(ReceivedMessages, ControlChangesSetTheVoiceOrThePart)
{
    control(74, 90, 3);
    EXPECT_EQ(multi.parts[3].param8.getValue(PartParam8::kFilterCutoffFrequency), 90);
    multi.parts[3].param8.setValue(0, PartParam8::kReceiveControlChange, false);
    control(74, 10, 3);
    EXPECT_EQ(multi.parts[3].param8.getValue(PartParam8::kFilterCutoffFrequency), 90);

    play(Voice);
    // The switch turns on from 64 upwards, so 63 and 64 test both sides of the limit. For
    // controller 126 the limit lies between 16, which sets the mode to 0, and 17, which leaves it
    // at 1.
    control(65, 63);
    EXPECT_EQ(voice.getValue(VoiceCommonParam8::kPortamentoSwitch), 0);
    control(65, 64);
    EXPECT_EQ(voice.getValue(VoiceCommonParam8::kPortamentoSwitch), 1);
    control(126, 17);
    EXPECT_EQ(voice.getValue(VoiceCommonParam8::kMonoPolyMode), 1);
    control(126, 16);
    EXPECT_EQ(voice.getValue(VoiceCommonParam8::kMonoPolyMode), 0);
}

TEST_F(ReceivedMessages, RegisteredParametersSetThePitchBendRange)
{
    play(Voice);
    const auto range = [&] {
        return std::pair(voice.getValue(VoiceCommonParam8::kPitchBendRangeUpper),
                         voice.getValue(VoiceCommonParam8::kPitchBendRangeLower));
    };
    using Range = std::pair<unsigned char, unsigned char>;
    // Both limits are stored around a centre of 64, so a range of 12 becomes 76 and 52. Controller
    // 96 widens it by one step, to 77 and 51. The largest range is 24: 25 ends at 88 and 40, and a
    // further step changes nothing.
    const Range initial = range();
    control(6, 12);
    EXPECT_EQ(range(), initial) << "no registered parameter is chosen";
    control(101, 0);
    control(100, 0);
    control(6, 12);
    EXPECT_EQ(range(), Range(76, 52));
    control(96, 0);
    EXPECT_EQ(range(), Range(77, 51));
    control(6, 25);
    EXPECT_EQ(range(), Range(88, 40));
    control(96, 0);
    EXPECT_EQ(range(), Range(88, 40));
    // Resetting the controllers also drops the chosen registered parameter, so the data entry of 2
    // after it has nothing to act on.
    control(121, 0);
    control(6, 2);
    EXPECT_EQ(range(), Range(88, 40));
}

TEST_F(ReceivedMessages, ControllersActWhereTheyAreAssigned)
{
    auto& switches = device.assistant.getAdditionalModel().asgnSw.parts[0].param8;
    multi.parts[0].param8.setValue(0, PartParam8::kReceiveAssignableSwitch1, false);
    control(86, 64);
    EXPECT_EQ(switches.getValue(AdditionalAsgnSwParam8::kSw1), 1) << "the editor shows it all the same";

    auto& knob = multi.common.param8;
    const unsigned char before = knob.getValue(MultiCommonParam8::kAssignableKnob1Value);
    // The same controller is ignored from group 7 and sets the knob from group 25.
    control(16, 99);
    EXPECT_EQ(knob.getValue(MultiCommonParam8::kAssignableKnob1Value), before);
    control(16, 99, 0, 25);
    EXPECT_EQ(knob.getValue(MultiCommonParam8::kAssignableKnob1Value), 99);

    control(89, 0);
    EXPECT_EQ(arpeggio.parts[0].param8.getValue(ArpeggioPartParam8::kHold), 1);
    control(89, 127);
    EXPECT_EQ(arpeggio.parts[0].param8.getValue(ArpeggioPartParam8::kHold), 2);
}

TEST_F(ReceivedMessages, OneMessageChoosesTheArpeggioOnce)
{
    system.setValue(0, SystemParam8::kLayer1to4PartsSwitch, false);
    system.setValue(0, SystemParam8::kArp1to5SelectSwitchMode, false);
    // Parts 2 and 5 share channel 14, and part 14 is moved away from it. One message on that
    // channel therefore reaches the assistant once for each of the two parts.
    for (const unsigned part : {2, 5})
        multi.parts[part].param8.setValue(14, PartParam8::kReceiveChannel, false);
    multi.parts[14].param8.setValue(3, PartParam8::kReceiveChannel, false);
    const auto selected = [&] { return arpeggio.common.param8.getValue(ArpeggioCommonParam8::kIndex); };
    arpeggio.common.param8.setValue(4, ArpeggioCommonParam8::kIndex, false);
    // In this mode the switch steps on by one and wraps from 4 to 0. If both calls counted, the
    // index would end at 1.
    for (const unsigned char part : {2, 5})
        control(85, 127, part);
    EXPECT_EQ(selected(), 0);

    system.setValue(1, SystemParam8::kArp1to5SelectSwitchMode, false);
    // In the other mode the value itself picks the arpeggio. The pairs test both sides of two
    // borders: 25 and 26, 101 and 102.
    for (const auto& [value, index] : {std::pair{25, 0}, {26, 1}, {101, 3}, {102, 4}}) {
        control(85, value, 2);
        EXPECT_EQ(selected(), index);
    }
}
