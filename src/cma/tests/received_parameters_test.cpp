/*
 * Checks that parameter messages are read the way they are written. One test changes nearly every
 * kind of parameter on a sending device, passes the messages to a receiving one and compares their
 * memory. The others use a single device and look at special cases: corrected values, linked
 * knobs, limits, packed switches, bank selection, names, the current part, requests and refusals.
 * They send bytes with receiveChange or receiveRequest, read the models and take what the device
 * has sent, where silence often is the expected result.
 */
#include <set>

#include <gtest/gtest.h>

#include "cma/receiving/system_exclusive_holder.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

using Message = AssistantDevice::Message;
using Messages = std::vector<Message>;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

// Changes parameters of one device, whose messages go to another one, and expects them there.
struct Follower {
    // Walks both model trees together by child id, so that each part is compared with its
    // counterpart. Named children are followed, and of the unnamed ones 0, 1 and 7. The path just
    // serves to name a parameter in a failure.
    void follow(ModelSrv::ModelPart& sent, ModelSrv::ModelPart& received, const std::string& path)
    {
        // Parts are recognised by their address in the sender's tree, so skipped must hold
        // pointers into the sender's models.
        if (skipped.contains(&sent))
            return;
        std::vector<unsigned> children;
        sent.getChildIds(children);
        for (const unsigned id : children) {
            ModelSrv::ModelPart& child = *sent.getChildPart(id);
            // Of parts, elements and their like, a few are enough.
            if (child.getName() || id < 2 || id == 7)
                follow(child, *received.getChildPart(id),
                       path + "/" + (child.getName() ? child.getName() : std::to_string(id)));
        }
        followValues<unsigned char>(sent, received, path);
        followValues<unsigned short>(sent, received, path);
    }

    template <class T>
    void followValues(ModelSrv::ModelPart& sent, ModelSrv::ModelPart& received, const std::string& path)
    {
        // A part holds values of one type or the other, or none. The cast gives null for the wrong
        // type, and the loop then ends before its first step. That is why follow can call this for
        // both types without asking.
        auto* parameters = dynamic_cast<ModelParams<T>*>(&sent);
        for (unsigned index = 0; parameters && index < parameters->getElementSum(); ++index) {
            const auto& specification = parameters->getSpecification();
            if (std::string_view(specification.getName(index)).starts_with("reserved"))
                continue;
            // Trying both limits makes sure that the value changes at least once, whatever it was
            // before, unless the two are equal.
            for (const T value : {specification.getMax(index), specification.getMin(index)}) {
                parameters->setValue(value, index, true);
                // Setting the value that is already there may send nothing, and then there is
                // nothing to compare. The forwarding must come first in this condition, since it
                // is what brings the value to the receiver.
                const bool arrives = !forward() || received.isEqualMemory(sent.getMemory(index), index);
                EXPECT_TRUE(arrives) << path << " " << index;
            }
        }
    }

    bool forward()
    {
        constexpr unsigned char currentPart = 0x0D;
        const Messages messages = sender.takeSent();
        for (const Message& message : messages)
            receiver.assistant.receiveSystemExclusive(message.size(), message.data(), 7);
        // The receiver must not echo what it was told. Byte 5 is the first one after the header,
        // the start of the address.
        for (const Message& message : receiver.takeSent())
            EXPECT_EQ(message[5], currentPart) << "only that is confirmed";
        followed += messages.size();
        return !messages.empty();
    }

    AssistantDevice& sender;
    AssistantDevice& receiver;
    std::set<const ModelSrv::ModelPart*> skipped = {};
    // Counts the forwarded messages. A parameter that sends nothing passes, so the test needs this
    // number to show that enough was really compared.
    unsigned followed = 0;
};

struct ReceivedParameters : testing::Test {
    void play(StmcSrv::StateType state) { device.assistant.getOutputControl().generalState.setCurrentState(state); }
    // Addresses and data of the answers.
    Messages request(const Message& address)
    {
        // Drops earlier messages, so that the answers below belong to this request.
        device.takeSent();
        device.receiveRequest(address);
        Messages answers;
        for (const Message& message : device.takeSent())
            answers.emplace_back(message.begin() + 5, message.end() - 1);
        return answers;
    }
    // One character for each part, with part 0 on the left.
    std::string insertionSwitches()
    {
        std::string switches;
        for (const auto& part : multi.parts)
            switches += part.param8.getValue(PartParam8::kInsertionSwitch) ? '1' : '0';
        return switches;
    }

    AssistantDevice device{Multi};
    MultiParameterModel& multi = device.assistant.getMultiModel();
};

} // namespace

TEST(ReceivedBlocks, LieWhereTheyAreSentTo)
{
    // Runs the comparison for each state with a normal and with a drum voice, on new devices each
    // time, so that no round depends on the one before.
    for (const auto state : {Voice, Multi}) {
        for (const unsigned char voiceType : {VoiceType_Normal, VoiceType_Drum}) {
            AssistantDevice sender(state);
            AssistantDevice receiver(state);
            // The single voice lives in part 0. In the multi another part is taken, which also
            // shows that the receiver follows the part and does not fall back to the first.
            const unsigned part = state == Multi ? 3 : 0;
            // Both sides need the same start and above all the same voice type, because a message
            // for the other type is refused. What this sends is dropped, or it would count as the
            // first change.
            for (AssistantDevice* device : {&sender, &receiver}) {
                device->assistant.getMultiModel().initialize(false);
                device->assistant.getVoiceModel(part).initialize(voiceType);
                device->takeSent();
            }

            auto& multi = sender.assistant.getMultiModel();
            auto& arpeggio = sender.assistant.getArpeggioModel();
            auto& voice = sender.assistant.getVoiceModel(part);
            Follower follower{sender, receiver};
            // The device never reports these insertion effects, and a voice is chosen in several steps.
            follower.skipped = {&voice.insertion.param16, &multi.insertion};
            for (auto& multiPart : multi.parts)
                follower.skipped.insert(&multiPart.voice);
            // The follower visits parts 0, 1 and 7. With the last two and the audio inputs
            // skipped, part 0 is left, the one the single voice uses.
            if (state == Voice) {
                follower.skipped.insert(&multi.audioInputParts);
                for (const unsigned other : {1, 7})
                    follower.skipped.insert({&multi.parts[other], &arpeggio.parts[other]});
            }
            follower.follow(voice, receiver.assistant.getVoiceModel(part), "voice");
            follower.follow(arpeggio, receiver.assistant.getArpeggioModel(), "arpeggio");
            follower.follow(sender.assistant.getSystemModel(), receiver.assistant.getSystemModel(), "system");
            follower.follow(multi, receiver.assistant.getMultiModel(), "multi");
            EXPECT_GT(follower.followed, 500u);
        }
    }
}

TEST_F(ReceivedParameters, WhatAChangeCorrectsIsSentOnlyWhenTheDeviceHasNotCorrectedIt)
{
    auto& voice = device.assistant.getVoiceModel(0).common.param8;
    // Each row names a parameter whose change corrects another: category 4 moves the sub category
    // from 5 to 4, and EQ shape 1 moves the frequency from 4 to 10.
    const struct {
        StmcSrv::StateType state;
        ModelParams<unsigned char>& parameters;
        unsigned changed;
        unsigned char value;
        unsigned corrected;
        unsigned char before, after;
    } cases[] = {
        {Voice, voice, VoiceCommonParam8::kVoiceCategory1Main, 4, VoiceCommonParam8::kVoiceCategory1Sub, 5, 4},
        {Multi, multi.masterEq.param8, MasterEqParam8::kEqShape1, 1, MasterEqParam8::kEqFrequency1, 4, 10},
    };
    for (const auto& [state, parameters, changed, value, corrected, before, after] : cases) {
        play(state);
        // Restores the starting values without notice, so that both halves of the test begin
        // alike.
        const auto begin = [&] {
            parameters.setValue(0, changed, false);
            parameters.setValue(before, corrected, false);
            device.takeSent();
        };
        begin();
        // A change made here sends two messages, the change itself and then the correction. The
        // byte before the closing 0xF7 is the corrected value.
        parameters.setValue(value, changed, true);
        const Messages sent = device.takeSent();
        ASSERT_EQ(sent.size(), 2u);
        EXPECT_EQ(sent[1][sent[1].size() - 2], after);

        begin();
        // The first message now comes back as if the device had sent it. The model is corrected
        // just the same, but nothing goes out.
        device.receiveChange({sent[0].begin() + 5, sent[0].end() - 1});
        EXPECT_EQ(parameters.getValue(corrected), after);
        EXPECT_EQ(device.takeSent(), Messages{});
    }
}

TEST_F(ReceivedParameters, AKnobThatStandsForOthersSetsThemOnBothSides)
{
    using namespace SystemParam8;
    auto& knob = device.assistant.getSystemModel().system.param8;
    for (const auto state : {Voice, Multi}) {
        for (const unsigned controlled : {kArpSwitchControlNumber, kArpHoldControlNumber, kArp1to5SelectControlNumber,
                                          kAssignableSwitch1Assign, kAssign2ControlNumber}) {
            play(state);
            // Gives the knob the controller number of the other parameter, so that moving the knob
            // also moves what that number controls.
            knob.setValue(knob.getValue(controlled), kAssign1ControlNumber, false);
            device.takeSent();
            for (const unsigned char value : {0, 127})
                device.receiveChange(state == Voice ? Message{0x40, 0, 0x39, value} : Message{0x36, 0, 0x3D, value});
            EXPECT_EQ(device.takeSent(), Messages{}) << "state " << state << ", parameter " << controlled;
        }
    }
}

TEST_F(ReceivedParameters, TooLargeValuesAreLimited)
{
    auto& element = device.assistant.getVoiceModel(0).elements[2].param8;
    // The value arrives in two bytes of seven bits. 1 and 0 make 128, or 0x80; 2 and 0x10 make
    // 272, which is limited to 0xFF.
    for (const auto& [high, low, expected] : {std::tuple{1, 0, 0x80}, {2, 0x10, 0xFF}}) {
        device.receiveChange({0x41, 2, 0x54, static_cast<unsigned char>(high), static_cast<unsigned char>(low)});
        EXPECT_EQ(element.getValue(VoiceElementParam8::kPegDecay2Level), expected);
    }
}

TEST_F(ReceivedParameters, InsertionSwitchesMoveFromAllPartsToOthers)
{
    multi.initialize(false);
    // Four bytes of seven bits hold one bit for each part, part 0 being the lowest. 0x03, 0x7E, 0
    // make 0xFF00, the parts 8 to 15. The next message makes 0x00FF, so the whole set changes over
    // and no part of the old one stays on.
    device.receiveChange({0x36, 0, 0x4D, 0, 0x03, 0x7E, 0});
    EXPECT_EQ(insertionSwitches(), "0000000011111111");
    device.receiveChange({0x36, 0, 0x4D, 0, 0, 0x01, 0x7F});
    EXPECT_EQ(insertionSwitches(), "1111111100000000");
    device.takeSent();
    // If a program on this computer changes the switches, the device is told once.
    device.receiveChange({0x36, 0, 0x4D, 0, 0x02, 0, 0x01}, 12);
    EXPECT_EQ(insertionSwitches(), "1000000000000001");
    EXPECT_EQ(device.takeSent().size(), 1u);
}

TEST_F(ReceivedParameters, ABankSelectWaitsForItsProgram)
{
    auto& voice = multi.parts[3].voice;
    // Sends the pairs in order and returns the selection after the last. An empty list just reads
    // it.
    const auto select = [&](std::initializer_list<std::pair<unsigned char, unsigned char>> values) {
        for (const auto& [low, value] : values)
            device.receiveChange({0x37, 3, low, value});
        return std::array{voice.getValue(0), voice.getValue(1), voice.getValue(2)};
    };
    using Selection = std::array<unsigned char, 3>;
    const Selection before = select({});
    // Addresses 1 and 2 hold the bank and 3 the program. The bank alone is remembered and changes
    // nothing yet.
    EXPECT_EQ(select({{1, 0x3F}, {2, 0x28}}), before);
    // Program 0x40 is too large for this bank and becomes 0x1F, its last one.
    EXPECT_EQ(select({{3, 0x40}}), (Selection{0x3F, 0x28, 0x1F})) << "the bank's last voice";
    EXPECT_EQ(select({{3, 5}}), (Selection{0x3F, 0x28, 5}));
    EXPECT_EQ(select({{1, 0x11}, {2, 0x11}, {3, 6}}), (Selection{0x3F, 0x28, 6})) << "no such bank";
    // A program arrives between the two halves of the bank, so they never form a pair. The old
    // bank stays, and programs 7 and 8 are looked up in it.
    EXPECT_EQ(select({{1, 0x3F}, {3, 7}, {2, 0}, {3, 8}}), (Selection{0x3F, 0x28, 8})) << "never complete";
    // With this flag set even a plain program is ignored, and 8 remains.
    device.assistant.getAdditionalModel().multi.param8.setValue(1, AdditionalMultiParam8::kChangeDisturb, false);
    EXPECT_EQ(select({{3, 9}}), (Selection{0x3F, 0x28, 8}));
}

TEST_F(ReceivedParameters, NamesComeCharacterByCharacter)
{
    auto& system = device.assistant.getSystemModel();
    multi.common.name.setString("", false);
    system.microTunings[7].name.setString("1:2", false);
    // The address is a copy whose last byte moves on with each character, so the text fills places
    // next to each other.
    const auto receive = [&](Message address, std::string_view text) {
        for (const unsigned char character : text)
            device.receiveChange({address[0], address[1], address[2]++, character});
    };
    // The multi's name turns the colon into a space, while the tuning's name below keeps it. The X
    // lies beyond the end of the text and does not show in it. A message with two characters is
    // refused as a whole.
    receive({0x36, 0, 0}, "A:C");
    receive({0x36, 0, 5}, "X");
    device.receiveChange({0x36, 0, 0, 'Y', 'Z'});
    EXPECT_STREQ(multi.common.name.getString(), "A C");
    // Place 2 replaces the last character, and place 3 is directly behind the text, which grows by
    // one.
    receive({0, 0x57, 2}, "3:");
    EXPECT_STREQ(system.microTunings[7].name.getString(), "1:3:");
    system.quickSetups[1].name.setString("12345678", false);
    receive({0, 0x61, 7}, "9");
    EXPECT_STREQ(system.quickSetups[1].name.getString(), "12345679");

    // A place behind the text is answered with 0.
    EXPECT_EQ(request({0x36, 0, 2}), (Messages{{0x36, 0, 2, 'C'}}));
    EXPECT_EQ(request({0x36, 0, 0x13}), (Messages{{0x36, 0, 0x13, 0}}));
    EXPECT_EQ(request({0, 0x61, 7}), (Messages{{0, 0x61, 7, '9'}}));
}

TEST_F(ReceivedParameters, VoicesAreThoseOfTheCurrentPart)
{
    constexpr unsigned volume = VoiceCommonParam8::kVolume;
    // The explicit reference type matters: with plain auto the lambda would return a copy, and
    // setting values would miss the model.
    const auto voice = [&](unsigned part) -> auto&
    {
        return device.assistant.getVoiceModel(part).common.param8;
    };
    voice(0).setValue(20, volume, false);
    // A change goes to the voice of the received part, here 4. A request does not follow it: the
    // answer first names part 0 and then gives that part's volume of 20.
    device.assistant.setReceivedPart(4);
    device.receiveChange({0x40, 0, 0x40, 33});
    EXPECT_EQ(voice(4).getValue(volume), 33);
    EXPECT_EQ(request({0x40, 0, 0x40}), (Messages{{0x0D, 0, 0, 0}, {0x40, 0, 0x40, 20}})) << "the first part answers";
    // In the voice state the received part no longer counts, and the change reaches part 0.
    play(Voice);
    device.receiveChange({0x40, 0, 0x40, 34});
    EXPECT_EQ(voice(0).getValue(volume), 34);
}

TEST_F(ReceivedParameters, AnEditOfAVoiceMakesItsPartTheCurrentOneInBothDirections)
{
    constexpr unsigned volume = VoiceCommonParam8::kVolume;
    const auto voice = [&](unsigned part) -> auto&
    {
        return device.assistant.getVoiceModel(part).common.param8;
    };
    device.receiveChange({0x0D, 0, 0, 4});
    // An edit made here and sent to the device makes part 7 current there as well, so the next
    // voice change from the device belongs to part 7 and no longer to part 4.
    voice(7).setValue(50, volume, true);
    device.receiveChange({0x40, 0, 0x40, 33});
    EXPECT_EQ(voice(7).getValue(volume), 33);
    EXPECT_NE(voice(4).getValue(volume), 33);

    device.bridge.isHeard = false; // offline
    // This edit does not reach the device, which still means part 7. If the assistant moved to
    // part 2 on its own, the value 34 would overwrite the 51 there.
    voice(2).setValue(51, volume, true);
    device.bridge.isHeard = true;
    device.receiveChange({0x40, 0, 0x40, 34});
    EXPECT_EQ(voice(2).getValue(volume), 51) << "the device never heard of that part";
    EXPECT_EQ(voice(7).getValue(volume), 34);
}

TEST_F(ReceivedParameters, RequestsAreAnswered)
{
    multi.initialize(false);
    multi.reverb.param8.setValue(40, ReverbParam8::kReturn, false);
    auto& editMode = device.assistant.getAdditionalModel().multi.param8;
    editMode.setValue(EditMode_Stored, AdditionalMultiParam8::kModeEditCompare, false);
    const auto& reverb = multi.reverb.param16;
    // The expected type is read from the model, so the test does not depend on the reverb that
    // initialising chooses. Both bytes come in one answer.
    const Message reverbType{0x36, 1, 0, static_cast<unsigned char>(reverb.getValue(EffectParam16::kTypeMsb)),
                             static_cast<unsigned char>(reverb.getValue(EffectParam16::kTypeLsb))};
    // The same reverb value of 40 is found under 0x36 in the multi and under 0x40 in the voice
    // state, and each address is silent in the other state. Part 16 does not exist, and a byte
    // after the address makes a request invalid.
    const struct {
        StmcSrv::StateType state;
        Message address;
        Messages answers;
    } cases[] = {
        {Multi, {0x36, 1, 0x23}, {{0x36, 1, 0x23, 40}}},
        {Voice, {0x36, 1, 0x23}, {}},
        {Voice, {0x40, 1, 0x23}, {{0x40, 1, 0x23, 40}}},
        {Multi, {0x40, 1, 0x23}, {}},
        {Multi, {0x36, 1, 0}, {reverbType}},
        {Multi, {0x36, 0, 0x4D}, {{0x36, 0, 0x4D, 0, 0, 1, 0x7F}}},
        {Multi, {0x37, 15, 0x04}, {{0x37, 15, 0x04, 15}}},
        {Multi, {0x37, 15, 0x20}, {{0x37, 15, 0x20, 0x7C}}},
        {Multi, {0x37, 16, 0x04}, {}},
        {Multi, {0x36, 1, 0x23, 0}, {}},
    };
    for (const auto& test : cases) {
        play(test.state);
        EXPECT_EQ(request(test.address), test.answers) << "case " << &test - cases;
    }
    // Answering must not count as an edit.
    EXPECT_EQ(editMode.getValue(AdditionalMultiParam8::kModeEditCompare), EditMode_Stored);
}

TEST_F(ReceivedParameters, WhatDoesNotFitChangesNothing)
{
    // Uses the device's own state, so play decides which addresses the holder accepts.
    SystemExclusiveHolder holder(device.assistant.getOutputControl().generalState);
    // NotHandled stands for an address that leads nowhere or data of the wrong length; ModeError
    // for one that exists but does not fit the present state or voice. The first three rows share
    // an address and differ in length: one byte succeeds, none or two fail. The reverb at 0x40
    // succeeds in the voice state and is a ModeError in the multi.
    const struct {
        StmcSrv::StateType state;
        Address address;
        Message data;
        JOB::Result result;
    } cases[] = {
        {Multi, {0x37, 0, 0x0E}, {1}, JOB::Success},
        {Multi, {0x37, 0, 0x0E}, {}, JOB::NotHandled},
        {Multi, {0x37, 0, 0x0E}, {1, 2}, JOB::NotHandled},
        {Multi, {0x37, 0x10, 0x0E}, {1}, JOB::NotHandled},
        {Multi, {0x37, 0, 0x7F}, {1}, JOB::NotHandled},
        {Multi, {0x12, 0, 0}, {1}, JOB::NotHandled},
        {Voice, {0x37, 0, 0x0E}, {1}, JOB::ModeError},
        {Multi, {0x46, 0, 0x40}, {1}, JOB::ModeError}, // the voice is no drum voice
        {Multi, {0x40, 1, 0x23}, {1}, JOB::ModeError}, // the multi has its own reverb
        {Voice, {0x40, 1, 0x23}, {1}, JOB::Success},
        {Voice, {0x41, 8, 0}, {1}, JOB::NotHandled},
    };
    for (const auto& test : cases) {
        play(test.state);
        EXPECT_EQ(holder.receivedParameterChange(device.assistant, test.address, test.data), test.result)
            << "case " << &test - cases;
    }
}
