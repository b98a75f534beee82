/*
 * Checks messages that ask for an action or a state instead of setting one sound parameter: mode,
 * mute and solo, current part, voice selection, effect and assignable switches, storing and
 * favourites. A change or request goes into the simulated device; the tests then compare the
 * models, the stored contents and the messages sent. An empty list of messages is a result too,
 * since a change that the device itself reports must not be echoed. Many cases repeat a message in
 * another play state, because the state decides whether it applies.
 */
#include <gtest/gtest.h>

#include "cma/receiving/system_exclusive_holder.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;
using namespace StmcSrv;

using Message = AssistantDevice::Message;
using Messages = std::vector<Message>;

namespace {

constexpr auto Voice = StateTyp_GeneralVoice;
constexpr auto Multi = StateTyp_GeneralMulti;
constexpr auto Demo = StateTyp_GeneralDemo;

struct ReceivedOperations : testing::Test {
    // Drops what the setup has sent, so that the first call of sent sees the messages of the test
    // alone.
    ReceivedOperations() { device.takeSent(); }

    void play(StateType state) { device.assistant.getOutputControl().generalState.setCurrentState(state); }
    // Addresses and data of what has been sent since the last time.
    Messages sent()
    {
        Messages contents;
        // Cuts off the five header bytes and the closing 0xF7. A message of ten bytes leaves four:
        // three of address and one of data.
        for (const Message& message : device.takeSent())
            contents.emplace_back(message.begin() + 5, message.end() - 1);
        return contents;
    }
    unsigned char multiValue(unsigned index) { return editor.multi.param8.getValue(index); }

    AssistantDevice device{Multi};
    MultiParameterModel& multi = device.assistant.getMultiModel();
    AdditionalParameterModel& editor = device.assistant.getAdditionalModel();
};

} // namespace

TEST_F(ReceivedOperations, ModesAreAskedForOrConfirmed)
{
    // The holder works on a state of its own here, not on that of the device. A wish for another
    // mode ends up in this machine, where the test can read it.
    StateMachine machine;
    GeneralStateManagementTool state(&machine);
    SystemExclusiveHolder holder(state);
    // Mode 5 while the multi is played asks for nothing and is confirmed. The same mode while the
    // voice is played asks for the multi and sends no confirmation. An unknown mode 3 or missing
    // data does neither.
    const struct {
        StateType played;
        Message mode;
        StateType asked;
        Messages answer;
    } cases[] = {
        {Multi, {5}, StateTyp_Void, {{0x70, 6, 0, 5}}},
        {Multi, {3}, StateTyp_Void, {}},
        {Multi, {}, StateTyp_Void, {}},
        {Voice, {5}, Multi, {}},
        {Multi, {0}, Voice, {}},
        {Multi, {6}, Demo, {}},
        {Demo, {6}, Demo, {{0x70, 6, 0, 6}}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        state.setCurrentState(test.played);
        holder.receivedParameterChange(device.assistant, {0x0A, 0, 1}, test.mode);
        EXPECT_EQ(machine.getCurrentState(), test.asked);
        EXPECT_EQ(sent(), test.answer);
    }
}

TEST_F(ReceivedOperations, RequestsAreAnswered)
{
    // These values are set without notice to the device and come back in the table: the chorus
    // that is off gives the bits 0x05, switch 2 gives the value 2, and the received part gives 9.
    editor.multi.parts[2].param8.setValue(1, 0, false);
    editor.multi.param8.setValue(1, AdditionalMultiParam8::kSoloSwitch, false);
    editor.multi.param8.setValue(2, AdditionalMultiParam8::kCurrentSelectPart, false);
    editor.audition.param8.setValue(1, 0, false);
    editor.efSwitch.param8.setValue(0, AdditionalEfBypassParam8::kChorus, false);
    editor.asgnSw.parts[0].param8.setValue(1, AdditionalAsgnSwParam8::kSw2, false);
    multi.parts[0].voice.setValue(7, PartVoice::kProgramNumber, false);
    device.assistant.setReceivedPart(9);
    // An empty answer means silence in that state: solo is reported for the multi but not for the
    // voice. Address 0x64, 3, 0 is answered by two messages, the current part and then solo. The
    // current part is 9 in the multi, yet 0 in the voice state.
    const struct {
        StateType state;
        Message address;
        Messages answer;
    } cases[] = {
        {Multi, {0x0A, 0, 1}, {{0x0A, 0, 1, 5}}},
        {Voice, {0x0A, 0, 1}, {{0x0A, 0, 1, 0}}},
        {StateTyp_GeneralMain, {0x0A, 0, 1}, {}},
        {Multi, {0x0A, 0, 2}, {{0x0A, 0, 2, 0}}},
        {Multi, {0x0D, 0, 0}, {{0x0D, 0, 0, 9}}},
        {Voice, {0x0D, 0, 0}, {{0x0D, 0, 0, 0}}},
        {Multi, {0x64, 1, 0}, {{0x64, 1, 0, 1, 2}}},
        {Voice, {0x64, 1, 0}, {}},
        {Multi, {0x64, 3, 0}, {{0x64, 3, 0, 2}, {0x64, 1, 0, 1, 2}}},
        {Voice, {0x65, 0, 2}, {{0x65, 0, 2, 7}}},
        {Multi, {0x70, 2, 0}, {{0x70, 2, 0, 0}}},
        {Multi, {0x70, 2, 1}, {{0, 0, 0x27, 0}}},
        {Multi, {0x70, 3, 0}, {{0x70, 3, 0, 0x05}}},
        {Multi, {0x70, 4, 0}, {{0x70, 4, 0, 1}}},
        {Voice, {0x70, 5, 0}, {{0x70, 5, 0, 2, 0}}},
        {Demo, {0x70, 5, 0}, {}},
        {Multi, {0x70, 7, 0}, {{0x70, 7, 0, 0}}},
        {Multi, {0x71, 0, 0}, {}},
    };
    for (const auto& test : cases) {
        play(test.state);
        device.receiveRequest(test.address);
        EXPECT_EQ(sent(), test.answer) << "case " << &test - cases;
    }

    play(Multi);
    // One request for the mutes brings a message for each of the 16 parts, in their order. The
    // data are the switch and then the part; just part 2 was muted above.
    device.receiveRequest({0x64, 0, 0});
    const Messages mutes = sent();
    ASSERT_EQ(mutes.size(), 16u);
    for (unsigned char part = 0; part < 16; ++part)
        EXPECT_EQ(mutes[part], (Message{0x64, 0, 0, part == 2, part}));

    // The flag is on as long as the stored sound is heard.
    editor.multi.param8.setValue(EditMode_Edited, AdditionalMultiParam8::kModeEditCompare, false);
    // The table got 0 for this address. Comparing has to follow an edit, and the same request then
    // gives 1.
    editor.multi.param8.setValue(EditMode_Compared, AdditionalMultiParam8::kModeEditCompare, false);
    device.receiveRequest({0x0A, 0, 2});
    EXPECT_EQ(sent(), (Messages{{0x0A, 0, 2, 1}}));
}

TEST_F(ReceivedOperations, MuteAndSoloFollowThePanel)
{
    using namespace AdditionalMultiParam8;
    // Data are the switch and the part. A second solo moves the selection from part 2 to part 4
    // and leaves solo on.
    device.receiveChange({0x64, 1, 0, 1, 2});
    EXPECT_EQ(multiValue(kSoloSwitch), 1);
    device.receiveChange({0x64, 1, 0, 1, 4});
    EXPECT_EQ(multiValue(kSoloSwitch), 1);
    EXPECT_EQ(multiValue(kCurrentSelectPart), 4);
    // 0x10 is one past the last part, and the fourth message lacks its part. None of them may
    // touch solo or the selection.
    device.receiveChange({0x64, 0, 0, 1, 0x10});
    device.receiveChange({0x64, 1, 0, 0, 0x10});
    device.receiveChange({0x64, 3, 0, 0x10});
    device.receiveChange({0x64, 0, 0, 1});
    EXPECT_EQ(multiValue(kSoloSwitch), 1) << "there is no such part";
    EXPECT_EQ(multiValue(kCurrentSelectPart), 4);

    // A mute is ignored while the voice is played. In the multi it mutes part 5 and ends the solo.
    play(Voice);
    device.receiveChange({0x64, 0, 0, 1, 5});
    EXPECT_EQ(editor.multi.parts[5].param8.getValue(0), 0);
    play(Multi);
    device.receiveChange({0x64, 0, 0, 1, 5});
    EXPECT_EQ(editor.multi.parts[5].param8.getValue(0), 1);
    EXPECT_EQ(multiValue(kSoloSwitch), 0);
    device.receiveChange({0x64, 3, 0, 7});
    EXPECT_EQ(multiValue(kCurrentSelectPart), 7);
    EXPECT_EQ(sent(), Messages{});
}

TEST_F(ReceivedOperations, TheCurrentPartIsConfirmed)
{
    // Four messages, two confirmations, and both name part 6. Neither the part 0x10 nor the value
    // at the unknown address becomes current.
    device.receiveChange({0x0D, 0, 0, 6});
    device.receiveChange({0x0D, 0, 0, 0x10});
    device.receiveChange({0x0D, 0, 1, 3});
    device.receiveChange({0x0D, 0, 0});
    EXPECT_EQ(sent(), (Messages{{0x0D, 0, 0, 6}, {0x0D, 0, 0, 6}}));
}

TEST_F(ReceivedOperations, TheSingleVoiceIsChosenByBankAndProgram)
{
    play(Voice);
    // Sends the given pairs of address and value one after the other and returns the selection as
    // it stands after the last one.
    const auto select = [&](std::initializer_list<std::pair<unsigned char, unsigned char>> values) {
        for (const auto& [low, value] : values)
            device.receiveChange({0x65, 0, low, value});
        const auto& voice = multi.parts[0].voice;
        return std::array{voice.getValue(0), voice.getValue(1), voice.getValue(2)};
    };
    using Selection = std::array<unsigned char, 3>;
    // Program 100 is limited to 63, the last of the bank. In the third call the bank 0x3C is
    // refused, so program 6 is looked up in bank 0x20 again.
    EXPECT_EQ(select({{0, 0x3F}, {1, 0x20}, {2, 100}}), (Selection{0x3F, 0x20, 63}));
    EXPECT_EQ(select({{2, 5}}), (Selection{0x3F, 0x20, 5}));
    EXPECT_EQ(select({{0, 0x3F}, {1, 0x3C}, {2, 6}}), (Selection{0x3F, 0x20, 6})) << "mixing voices need a multi";
    EXPECT_EQ(sent(), Messages{});
}

TEST_F(ReceivedOperations, SwitchesComeTogether)
{
    using namespace AdditionalEfBypassParam8;
    const auto effects = [&](unsigned char bits) {
        device.receiveChange({0x70, 3, 0, bits});
        const auto& switches = editor.efSwitch.param8;
        return std::array{switches.getValue(kInsertion), switches.getValue(kReverb), switches.getValue(kChorus)};
    };
    using Switches = std::array<unsigned char, 3>;
    // Bits 0 and 2 together turn on insertion and reverb, and bit 3 is the chorus. Bit 1 belongs
    // to none of the three, so 0x02 turns them off.
    EXPECT_EQ(effects(0x02), (Switches{0, 0, 0}));
    EXPECT_EQ(effects(0x05), (Switches{1, 1, 0}));
    EXPECT_EQ(effects(0x08), (Switches{0, 0, 1}));

    // Packs the two switches of a part as the message does: the first is bit 0, the second bit 1,
    // and 3 means both.
    const auto assignable = [&](unsigned part) {
        const auto& switches = editor.asgnSw.parts[part].param8;
        return switches.getValue(0) | switches.getValue(1) << 1;
    };
    device.receiveChange({0x70, 5, 0, 3, 2});
    EXPECT_EQ(assignable(2), 3);
    play(Voice);
    // The single voice uses part 0, so a message for part 2 is ignored in this state and its
    // switches stay at 3.
    device.receiveChange({0x70, 5, 0, 0, 2});
    EXPECT_EQ(assignable(2), 3);
    device.receiveChange({0x70, 5, 0, 2, 0});
    EXPECT_EQ(assignable(0), 2);
    EXPECT_EQ(sent(), Messages{});

    // If a program on this computer changes the values, the device is told once.
    device.receiveChange({0x70, 3, 0, 0x0D}, 12);
    device.receiveChange({0x70, 5, 0, 1, 0}, 12);
    EXPECT_EQ(sent(), (Messages{{0x70, 3, 0, 0x0D}, {0x70, 5, 0, 1, 0}}));
}

TEST_F(ReceivedOperations, StoresWhereTheSoundCanGo)
{
    // Loading gives null as long as nothing has been stored under the number, which makes it a
    // test for storing.
    const auto isStored = [&](unsigned number) {
        return device.tools.loadContent(ContSrv::ContType_Voice, number) != nullptr;
    };
    // Contents stay from row to row, so a refused row needs a number that no earlier row has
    // stored. That is why 0x3F3C05 is refused in the voice state first and stored from the multi
    // later. A drum voice fits bank 0x28 but not 0x09, and a place of two bytes is incomplete.
    const struct {
        StateType state;
        unsigned char voiceType;
        Message place;
        unsigned number;
        bool stores;
    } cases[] = {
        {Voice, VoiceType_Normal, {0, 0x08, 5}, 0x3F0805, true},
        {Voice, VoiceType_Normal, {1, 0x08, 6}, 0x3F0806, false},
        {Voice, VoiceType_Normal, {0, 0x08}, 0x3F0800, false},
        {Voice, VoiceType_Normal, {0, 0x3C, 5}, 0x3F3C05, false},
        {Voice, VoiceType_Drum, {0, 0x09, 5}, 0x3F0905, false},
        {Voice, VoiceType_Drum, {0, 0x28, 5}, 0x3F2805, true},
        {Multi, VoiceType_Normal, {0, 0x3C, 5}, 0x3F3C05, true},
        {Multi, VoiceType_Normal, {0x10, 0x0A, 5}, 0x3F0A05, false},
        {Demo, VoiceType_Normal, {0, 0x0A, 6}, 0x3F0A06, false},
    };
    for (const auto& test : cases) {
        play(test.state);
        // Initialising gives the voice the type of the row. What this sends is dropped, as the
        // check below expects no messages.
        device.assistant.getVoiceModel(0).initialize(test.voiceType);
        device.takeSent();
        Message change{0x70, 0, 0};
        change.insert(change.end(), test.place.begin(), test.place.end());
        device.receiveChange(change);
        EXPECT_EQ(isStored(test.number), test.stores) << "case " << &test - cases;
        EXPECT_EQ(sent(), Messages{}) << "the device has stored it already";
    }

    play(Voice);
    // This address stores the multi, and does so just when a multi is played. The first attempt
    // must leave no content behind, or the second would prove nothing.
    device.receiveChange({0x70, 0, 8});
    EXPECT_EQ(device.tools.loadContent(ContSrv::ContType_Multi, 0), nullptr);
    play(Multi);
    device.receiveChange({0x70, 0, 8});
    EXPECT_NE(device.tools.loadContent(ContSrv::ContType_Multi, 0), nullptr);
    EXPECT_EQ(device.bridge.bdaMessages, (std::vector<unsigned short>{1, 2}));
    device.receiveChange({0x70, 0, 7});
    EXPECT_NE(device.tools.loadContent(ContSrv::ContType_System, 0), nullptr);
}

TEST_F(ReceivedOperations, FavouritesAreMarkedInTheirBanks)
{
    // The bank index and the first byte of the change must mean the same bank, since one is used
    // to read back what the other has marked. The number is computed before 0x71 is put in front,
    // because that moves the program from index 1 to 2.
    const auto mark = [&](unsigned bank, Message change) {
        const unsigned number = JobTools::getVoiceContentNumber(bank, change[1]);
        change.insert(change.begin(), 0x71);
        device.receiveChange(change);
        ContSrv::_ContentInfo information;
        device.assistant.getWork()->getContentInformation(ContSrv::ContType_Voice, number, information);
        return static_cast<int>(information.favoriteFlag);
    };
    constexpr unsigned firstUser = 8, lastUser = 10, userDrum = 14;
    // Mark 4 and a message without a mark both leave the earlier 2 in place.
    EXPECT_EQ(mark(firstUser, {0x0A, 5, 2}), 2);
    EXPECT_EQ(mark(firstUser, {0x0A, 5, 4}), 2) << "no such mark";
    EXPECT_EQ(mark(firstUser, {0x0A, 5}), 2);
    EXPECT_EQ(mark(lastUser, {0x0C, 0x7F, 3}), 3);
    // A user drum bank ends at program 0x1F. The one after it gets no mark and reads as 0.
    EXPECT_EQ(mark(userDrum, {0x28, 0x1F, 1}), 1);
    EXPECT_EQ(mark(userDrum, {0x28, 0x20, 1}), 0) << "no such voice";
}
