/*
 * Checks what a wired device model sends when its parameters change: the bytes of the messages,
 * the jobs it starts and the control changes it makes. A test puts the device into a state with
 * play, changes a parameter with notification on and then takes what has been recorded; taking it
 * also empties the record, so the next check starts fresh. The same change can lead to another
 * address, to more messages or to silence, depending on whether a multi, a single voice or a demo
 * is played. Later tests cover edit marks, insertion units, knobs and the compare mode, which
 * depend on what was changed before them.
 */
#include <algorithm>
#include <utility>

#include <gtest/gtest.h>

#include "cma/foundation/job_receiver.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/wired_device.h"

using namespace CMA;
using namespace StmcSrv;

using Message = std::vector<unsigned char>;
using Messages = std::vector<Message>;

namespace {

constexpr StateType Voice = StateTyp_GeneralVoice;
constexpr StateType Multi = StateTyp_GeneralMulti;
constexpr StateType Demo = StateTyp_GeneralDemo;

// Takes a plain number for 8 and 16 bit parameters alike and notifies, which is what makes the
// updaters send. Setting a value directly with false prepares a model silently.
template <class T> void set(ModelSrv::ModelLeavesBase<T>& parameters, unsigned index, unsigned value)
{
    parameters.setValue(static_cast<T>(value), index, true);
}

struct ParameterMessages : testing::Test {
    ParameterMessages()
    {
        // Initializing notifies thousands of values at most as follow-ups, which are not sent. The
        // scope ends with the constructor, so later changes count as edits again.
        const OutputGroupScope silence(device.output.groupId, OutputGroup::FollowUp);
        multi.initialize(true);
        device.core.getVoiceModels().initialize();
        // The group does not keep the recorder of control changes empty, so it is cleared by hand.
        device.controlChanges.clear();
    }

    // What has been sent since the last time, without what all messages share.
    Messages sent()
    {
        Messages contents;
        // The exchange hands over the recorded messages and leaves an empty list behind. A test
        // that wants to ignore earlier messages calls sent() and drops the result.
        for (const Message& message : std::exchange(device.bridge.messages, {})) {
            EXPECT_EQ(Message(message.begin(), message.begin() + 5), (Message{0xF0, 0x43, 0x10, 0x7F, 0x03}));
            EXPECT_EQ(message.back(), 0xF7);
            // Leaves the address and the data. F0 43 10 7F 03 37 0F 0E 63 F7 becomes 37 0F 0E 63,
            // which is volume 99 of part 15.
            contents.emplace_back(message.begin() + 5, message.end() - 1);
        }
        return contents;
    }

    // Must stay ahead of the two references below, which are bound to its members.
    WiredDevice device;
    MultiParameterModel& multi = device.multi;
    AdditionalParameterModel& editor = device.editor;
};

} // namespace

TEST_F(ParameterMessages, EveryBlockIsSentWhereTheDeviceExpectsIt)
{
    // The rows run in order on one device and build on each other. Part 2's insertion switch goes
    // off first, giving 01 7B, that is 1 * 128 + 123 = 0xFB or parts 0 to 7 without 2. Part 11
    // then adds bit 11 for 0x8FB, sent as 11 7B. In the same way the solo message names part 5
    // because the row before selected it, and selecting part 7 later repeats the solo message with
    // 7.
    const struct {
        StateType state;
        // A plain function pointer is enough since the lambdas capture nothing; they get the
        // device as their argument.
        void (*change)(WiredDevice&);
        // Three address bytes come first, then the data in bytes below 128. A frequency of 200 is
        // 1 * 128 + 72 and goes out as 01 48, a wave number of 300 as 02 2C. Some parameters are
        // split into four-bit pieces instead: detune 0x8A becomes 08 0A, and 0x0123 becomes 0, 1,
        // 2, 3. An empty list means that the change must stay silent in that state.
        Messages expected;
    } cases[] = {
        // The multi.
        {Multi,
         [](auto& d) { set(d.multi.common.param8, MultiCommonParam8::kKnobFunctionSelect, 1); },
         {{0x36, 0, 0x1E, 1}}},
        {Voice, [](auto& d) { set(d.multi.common.param8, MultiCommonParam8::kKnobFunctionSelect, 2); }, {}},
        {Multi, [](auto& d) { set(d.multi.parts[15].param8, PartParam8::kVolume, 99); }, {{0x37, 0x0F, 0x0E, 99}}},
        {Voice, [](auto& d) { set(d.multi.parts[0].param8, PartParam8::kVolume, 98); }, {}},
        {Multi, [](auto& d) { set(d.multi.parts[1].param8, PartParam8::kPartSwitch, 0); }, {}},
        {Multi,
         [](auto& d) { set(d.multi.parts[4].param8, PartParam8::kDetune, 0x8A); },
         {{0x37, 0x04, 0x11, 0x08, 0x0A}}},
        {Multi, [](auto& d) { set(d.multi.parts[2].param8, PartParam8::kReceivePan, 0); }, {{0x37, 0x02, 0x21, 0x6D}}},
        {Multi, [](auto& d) { set(d.multi.parts[2].param8, PartParam8::kReceivePb, 0); }, {{0x37, 0x02, 0x20, 0x3C}}},
        {Multi,
         [](auto& d) { set(d.multi.parts[2].param8, PartParam8::kReceiveAssignableSwitch2, 0); },
         {{0x37, 0x02, 0x22, 0x3F}}},
        {Multi,
         [](auto& d) { set(d.multi.parts[2].param8, PartParam8::kInsertionSwitch, 0); },
         {{0x36, 0, 0x4D, 0, 0, 0x01, 0x7B}}},
        {Multi,
         [](auto& d) { set(d.multi.parts[11].param8, PartParam8::kInsertionSwitch, 1); },
         {{0x36, 0, 0x4D, 0, 0, 0x11, 0x7B}}},
        {Multi, [](auto& d) { set(d.multi.parts[3].voice, PartVoice::kProgramNumber, 7); }, {{0x37, 0x03, 0x03, 7}}},
        {Voice, [](auto& d) { set(d.multi.parts[0].voice, PartVoice::kProgramNumber, 8); }, {{0x65, 0, 0x02, 8}}},
        {Multi,
         [](auto& d) { set(d.multi.parts[5].eq.param8, PartEqParam8::kEqMidFrequency, 200); },
         {{0x37, 0x05, 0x35, 0x01, 0x48}}},
        {Voice, [](auto& d) { set(d.multi.parts[0].eq.param8, PartEqParam8::kEqLowGain, 70); }, {{0x40, 0, 0x2F, 70}}},
        {Multi,
         [](auto& d) { set(d.multi.audioInputParts[1].param8, AudioInputPartParam8::kVolume, 50); },
         {{0x39, 0x41, 0x01, 50}}},
        {Voice,
         [](auto& d) { set(d.multi.audioInputParts[1].param8, AudioInputPartParam8::kVolume, 51); },
         {{0, 0x41, 0x01, 51}}},

        // Effects. A type goes out as its bank select.
        {Multi, [](auto& d) { set(d.multi.reverb.param8, ReverbParam8::kReturn, 40); }, {{0x36, 0x01, 0x23, 40}}},
        {Voice, [](auto& d) { set(d.multi.reverb.param8, ReverbParam8::kReturn, 41); }, {{0x40, 0x01, 0x23, 41}}},
        {Demo, [](auto& d) { set(d.multi.reverb.param8, ReverbParam8::kReturn, 42); }, {}},
        {Multi, [](auto& d) { set(d.multi.reverb.param16, EffectParam16::kTypeMsb, 1); }, {}},
        {Multi,
         [](auto& d) { set(d.multi.chorus.param16, EffectParam16::kParameter1, 3); },
         {{0x36, 0x02, 0x03, 0, 3}}},
        {Multi, [](auto& d) { set(d.multi.masterEq.param8, MasterEqParam8::kEqGain1, 60); }, {{0x36, 0x10, 0, 60}}},
        {Voice, [](auto& d) { set(d.multi.masterEq.param8, MasterEqParam8::kEqGain1, 61); }, {}},
        {Voice, [](auto& d) { set(d.system.master.eq.param8, MasterEqParam8::kEqGain1, 62); }, {{0, 0x20, 0, 62}}},
        {Multi, [](auto& d) { set(d.system.master.effect.param8, 0, 1); }, {}},

        // Voices. In a multi the device must know first which part's voice is meant.
        {Multi,
         [](auto& d) { set(d.core.getVoiceModel(3).common.param8, VoiceCommonParam8::kVolume, 90); },
         {{0x0D, 0, 0, 3}, {0x40, 0, 0x40, 90}}},
        {Voice,
         [](auto& d) { set(d.core.getVoiceModel(0).common.param8, VoiceCommonParam8::kVolume, 91); },
         {{0x40, 0, 0x40, 91}}},
        {Voice,
         [](auto& d) { set(d.core.getVoiceModel(0).common.param8, VoiceCommonParam8::kNumberOfElement, 5); },
         {}},
        {Voice, [](auto& d) { set(d.core.getVoiceModel(0).common.type, 0, 0); }, {}},
        {Voice,
         [](auto& d) {
             set(d.core.getVoiceModel(0).elements[2].param8, VoiceElementParam8::kFilterCutoffFrequency, 200);
         },
         {{0x42, 0x02, 0x01, 0x01, 0x48}}},
        {Voice,
         [](auto& d) { set(d.core.getVoiceModel(0).elements[7].param16, 0, 300); },
         {{0x41, 0x07, 0x03, 0x02, 0x2C}}},
        {Voice,
         [](auto& d) { set(d.core.getVoiceModel(0).elements[1].param8, VoiceElementParam8::kControlBox2Sw, 0); },
         {{0x41, 0x01, 0x19, 0, 0x3D}}},
        {Voice,
         [](auto& d) { set(d.core.getVoiceModel(0).elements[1].param8, VoiceElementParam8::kLfoBox3Sw, 0); },
         {{0x41, 0x01, 0x1B, 0, 0x03}}},
        {Voice,
         [](auto& d) { set(d.core.getVoiceModel(0).audition.param8, VoiceAuditionParam8::kNoteShift, 70); },
         {{0x40, 0x07, 0x02, 70}}},

        // Arpeggios.
        {Multi, [](auto& d) { set(d.arpeggio.common.param16, 0, 129); }, {{0x36, 0x30, 0x01, 0x01, 0x01}}},
        {Voice, [](auto& d) { set(d.arpeggio.common.param16, 0, 130); }, {{0x40, 0x30, 0x01, 0x01, 0x02}}},
        {Multi,
         [](auto& d) { set(d.arpeggio.parts[2].param8, ArpeggioPartParam8::kLoop, 1); },
         {{0x38, 0x02, 0x06, 1}}},
        {Voice,
         [](auto& d) { set(d.arpeggio.parts[0].param8, ArpeggioPartParam8::kLoop, 0); },
         {{0x40, 0x30, 0x13, 0}}},
        {Voice, [](auto& d) { set(d.arpeggio.parts[0].param8, ArpeggioPartParam8::kMidiOutSwitch, 1); }, {}},

        // The device's settings.
        {Demo, [](auto& d) { set(d.system.system.param8, SystemParam8::kMasterVolume, 100); }, {{0, 0, 0, 100}}},
        {Voice, [](auto& d) { set(d.system.system.param8, 9, 1); }, {{0, 0, 0x0F, 0x01}}},
        {Voice, [](auto& d) { set(d.system.system.param8, 15, 1); }, {{0, 0, 0x0F, 0x41}}},
        {Voice, [](auto& d) { set(d.system.system.param16, 0, 0x0123); }, {{0, 0, 0x02, 0, 1, 2, 3}}},
        {Multi,
         [](auto& d) { set(d.system.audioInputParts[1].param8, AudioInputPartParam8::kPan, 65); },
         {{0, 0x41, 0x02, 65}}},
        {Multi, [](auto& d) { set(d.system.microTunings[7].param8, 1, 64); }, {{0, 0x37, 0x02, 0, 64}}},
        {Multi,
         [](auto& d) { set(d.system.quickSetups[2].param8, QuickSetupParam8::kMidiSync, 1); },
         {{0, 0x62, 0x09, 1}}},
        {Multi, [](auto& d) { set(d.system.sequencer.param8, SequencerParam8::kMidiSync, 1); }, {{0, 0x05, 0x0B, 1}}},
        {Multi, [](auto& d) { set(d.system.system.param8, SystemParam8::kDeviceNumber, 0); }, {}},

        // The panel.
        {Multi, [](auto& d) { set(d.editor.multi.parts[11].param8, 0, 1); }, {{0x64, 0, 0, 1, 0x0B}}},
        {Multi,
         [](auto& d) { set(d.editor.multi.param8, AdditionalMultiParam8::kCurrentSelectPart, 5); },
         {{0x64, 0x03, 0, 5}}},
        {Multi,
         [](auto& d) { set(d.editor.multi.param8, AdditionalMultiParam8::kSoloSwitch, 1); },
         {{0x64, 0x01, 0, 1, 5}}},
        {Multi,
         [](auto& d) { set(d.editor.multi.param8, AdditionalMultiParam8::kCurrentSelectPart, 7); },
         {{0x64, 0x03, 0, 7}, {0x64, 0x01, 0, 1, 7}}},
        {Multi, [](auto& d) { set(d.editor.audition.param8, 0, 1); }, {{0x70, 0x04, 0, 1}}},
        {Multi,
         [](auto& d) { set(d.editor.efSwitch.param8, AdditionalEfBypassParam8::kChorus, 0); },
         {{0x70, 0x03, 0, 0x05}}},
        {Multi,
         [](auto& d) { set(d.editor.efSwitch.param8, AdditionalEfBypassParam8::kMaster, 0); },
         {{0x70, 0x03, 0, 0x05}}},
        {Multi, [](auto& d) { set(d.editor.asgnSw.parts[9].param8, 1, 1); }, {{0x70, 0x05, 0, 0x02, 0x09}}},
        {Multi, [](auto& d) { set(d.editor.tempo.param8, 0, 1); }, {{0x70, 0x07, 0, 1}}},
        {Multi, [](auto& d) { set(d.editor.tempo.param16, 0, 120); }, {}},
        {Multi,
         [](auto& d) { set(d.editor.utility.param8, AdditionalUtilityParam8::kQuickSetup, 2); },
         {{0x70, 0x02, 0, 2}}},
        {Multi,
         [](auto& d) {
             set(d.editor.favorite.param8, AdditionalFavoriteParam8::kBankSelectMsb, 0x3F);
             set(d.editor.favorite.param8, AdditionalFavoriteParam8::kBankSelectLsb, 0x20);
             set(d.editor.favorite.param8, AdditionalFavoriteParam8::kProgramNumber, 17);
             set(d.editor.favorite.param8, AdditionalFavoriteParam8::kFavoriteFlag, 1);
         },
         {{0x71, 0x20, 17, 1}}},
    };
    for (unsigned i = 0; i < std::size(cases); ++i) {
        // The state is set before the change because it decides the address and whether something
        // is sent: a part's volume goes out in a multi but not with a single voice.
        device.play(cases[i].state);
        cases[i].change(device);
        // Taking the messages here also keeps them out of the next row.
        EXPECT_EQ(sent(), cases[i].expected) << "case " << i;
    }
}

TEST_F(ParameterMessages, DrumVoicesHaveTheirOwnAddresses)
{
    // Set without notification, so that the change of type itself leaves no messages behind. Voice
    // 0 is the one played alone, voice 1 belongs to a part of the multi.
    device.core.getVoiceModel(0).common.type.setValue(VoiceType_Drum, false);
    device.core.getVoiceModel(1).common.type.setValue(VoiceType_Drum, false);

    // What the single voice shares with the multi follows the type, too, but only while it is played.
    device.play(Voice);
    set(multi.reverb.param8, ReverbParam8::kReturn, 40);
    set(device.core.getVoiceModel(0).elements[72].param8, VoiceElementParam8::kFilterCutoffFrequency, 200);
    // For a normal voice the first byte would be 40 for the reverb. Element 72, the last of a drum
    // voice's 73, appears as 48 in the second byte, and 200 is again split into 01 48.
    EXPECT_EQ(sent(), (Messages{{0x46, 0x01, 0x23, 40}, {0x47, 0x48, 0x20, 0x01, 0x48}}));

    device.play(Multi);
    set(multi.reverb.param8, ReverbParam8::kReturn, 41);
    auto& insertionB = device.core.getVoiceModel(1).insertion.blocks[1].param16;
    set(insertionB, EffectParam16::kTypeIndex, 1);
    // Drops the messages of the reverb and of the new effect type; what counts is the single
    // parameter below.
    sent();
    // The new type decides the parameter's value, so it is read back instead of being assumed.
    // Setting the same value again still sends it.
    const unsigned value = insertionB.getValue(EffectParam16::kParameter1);
    set(insertionB, EffectParam16::kParameter1, value);
    // The value is split into its upper bits and its lower seven bits, as with the other values
    // above 127.
    const Message change{0x46, 0x04, 0x03, static_cast<unsigned char>(value >> 7),
                         static_cast<unsigned char>(value & 0x7F)};
    // In a multi the voice's part is named first, here part 1, and the drum address follows.
    EXPECT_EQ(sent(), (Messages{{0x0D, 0, 0, 1}, change}));
}

TEST_F(ParameterMessages, ANewEffectTypeGoesOutBeforeItsParameters)
{
    device.play(Multi);
    auto& reverb = multi.reverb.param16;
    set(reverb, EffectParam16::kTypeIndex, 2);
    const Messages messages = sent();
    // Only the index was set; the MSB and LSB that belong to it are read from the model after the
    // change.
    const auto lsb = static_cast<unsigned char>(reverb.getValue(EffectParam16::kTypeLsb));
    const auto msb = static_cast<unsigned char>(reverb.getValue(EffectParam16::kTypeMsb));
    // Guards the indexing below and demands that something follows the first two messages.
    ASSERT_GT(messages.size(), 2u);
    EXPECT_EQ(messages[0], (Message{0x36, 0x01, 0, msb, lsb}));
    EXPECT_EQ(messages[1], (Message{0x36, 0x01, 0x02, 0}));
    // The type's index, MSB and LSB all change, yet the device must get the type just once.
    EXPECT_EQ(std::ranges::count(messages, messages[0]), 1);
}

TEST_F(ParameterMessages, NamesAreSentWhole)
{
    // The length is the full size of the name, not that of the new text. In a multi each character
    // of a voice name takes two messages, since the part is named before it.
    const struct {
        StateType state;
        void (*rename)(WiredDevice&);
        std::vector<unsigned char> address;
        unsigned length;
        unsigned messagesEach;
    } cases[] = {
        {Multi, [](auto& d) { d.multi.common.name.setString("Duo", true); }, {0x36, 0, 0}, 20, 1},
        {Voice, [](auto& d) { d.multi.common.name.setString("Duo", true); }, {}, 0, 1},
        {Voice, [](auto& d) { d.core.getVoiceModel(0).common.name.setString("Duo", true); }, {0x40, 0, 0}, 20, 1},
        {Multi, [](auto& d) { d.core.getVoiceModel(5).common.name.setString("Duo", true); }, {0x40, 0, 0}, 20, 2},
        {Multi, [](auto& d) { d.system.microTunings[1].name.setString("Duo", true); }, {0, 0x51, 0}, 20, 1},
        {Voice, [](auto& d) { d.system.quickSetups[2].name.setString("Duo", true); }, {0, 0x62, 0}, 8, 1},
    };
    for (const auto& [state, rename, address, length, messagesEach] : cases) {
        device.play(state);
        rename(device);
        const Messages messages = sent();
        // The row without messages has length 0, so the loop below does not run and its empty
        // address is never read.
        ASSERT_EQ(messages.size(), length * messagesEach);
        for (unsigned i = 0; i < length; ++i) {
            // The places after the three letters must be sent as zeros, so that nothing of a
            // longer old name stays in the device.
            const unsigned char character = i < 3 ? "Duo"[i] : 0;
            const auto low = static_cast<unsigned char>(i);
            // Picks the last message of each group. With two messages per character, character 2
            // is at (2 + 1) * 2 - 1 = 5, right behind the one that names the part.
            EXPECT_EQ(messages[(i + 1) * messagesEach - 1], (Message{address[0], address[1], low, character}));
        }
    }
}

TEST_F(ParameterMessages, MutedElementsAreSilentInTheDeviceOnly)
{
    device.play(Voice);
    auto& elements = device.core.getVoiceModel(0).elements;
    // Returns the switch as the device gets it, the last data byte, after checking that the model
    // itself still says 1. at(0) throws if nothing was sent at all.
    const auto switchOn = [&](unsigned char element) {
        set(elements[element].param8, VoiceElementParam8::kElementAssign, 1);
        EXPECT_EQ(elements[element].param8.getValue(VoiceElementParam8::kElementAssign), 1);
        return sent().at(0).back();
    };
    // Mutes element 2 in the editor; the voice's own switch is not touched by this.
    editor.voice.parts[0].elements[2].param8.setValue(1, 0, true);
    EXPECT_EQ(switchOn(2), 0);
    EXPECT_EQ(switchOn(5), 1);
    editor.voice.param8.setValue(2, AdditionalVoiceParam8::kCurrentSelectElement, true);
    editor.voice.parts[0].param8.setValue(1, AdditionalVoicePartParam8::kSoloSwitch, true);
    // Solo goes before mute: the selected element 2 is heard although it is still muted, while
    // element 5, which was not muted, falls silent.
    EXPECT_EQ(switchOn(2), 1);
    EXPECT_EQ(switchOn(5), 0);
}

TEST_F(ParameterMessages, ChangesMarkWhatTheyBelongTo)
{
    // The order matches the marks array below, moved up by one to make room for Nothing.
    enum Marked { Nothing, TheMulti, FirstVoice, FourthVoice, TheSettings };
    // Blocks that the single voice shares with the multi mark the multi in one state and the first
    // voice in the other, even where part 3 was changed. A voice's own parameter marks that voice
    // in both.
    const struct {
        void (*change)(WiredDevice&);
        Marked inMulti;
        Marked inVoice;
    } cases[] = {
        {[](auto& d) { set(d.multi.parts[3].param8, PartParam8::kVolume, 1); }, TheMulti, Nothing},
        {[](auto& d) { set(d.multi.parts[3].eq.param8, PartEqParam8::kEqLowGain, 70); }, TheMulti, FirstVoice},
        {[](auto& d) { set(d.multi.chorus.param8, ChorusParam8::kPan, 64); }, TheMulti, FirstVoice},
        {[](auto& d) { set(d.multi.masterEq.param8, MasterEqParam8::kEqGain1, 64); }, TheMulti, Nothing},
        {[](auto& d) { set(d.arpeggio.parts[0].param8, ArpeggioPartParam8::kLoop, 1); }, TheMulti, FirstVoice},
        {[](auto& d) { set(d.core.getVoiceModel(3).common.param8, VoiceCommonParam8::kVolume, 1); }, FourthVoice,
         FourthVoice},
        {[](auto& d) { set(d.system.system.param8, SystemParam8::kMasterVolume, 1); }, TheSettings, TheSettings},
        {[](auto& d) { set(d.editor.audition.param8, 0, 1); }, Nothing, Nothing},
    };
    const auto takeMark = [&] {
        // The pairs hold references, so resetting a mark through them changes the model itself.
        const std::pair<ModelSrv::ModelLeavesBase<unsigned char>&, unsigned> marks[] = {
            {editor.multi.param8, AdditionalMultiParam8::kModeEditCompare},
            {editor.voice.parts[0].param8, AdditionalVoicePartParam8::kModeEditCompare},
            {editor.voice.parts[3].param8, AdditionalVoicePartParam8::kModeEditCompare},
            {editor.utility.param8, AdditionalUtilityParam8::kModeEdit},
        };
        unsigned marked = Nothing;
        for (unsigned i = 0; i < std::size(marks); ++i) {
            if (marks[i].first.getValue(marks[i].second)) {
                // One change may set one mark at most; finding a second one fails here.
                EXPECT_EQ(marked, Nothing);
                // For example, a mark at index 2 gives 3, which is FourthVoice.
                marked = i + 1;
            }
            // Reset silently, whether set or not, so that the next change is judged by its own
            // mark.
            marks[i].first.setValue(0, marks[i].second, false);
        }
        return marked;
    };
    for (unsigned i = 0; i < std::size(cases); ++i) {
        // The same change is made once in each state, with the expected mark next to it.
        for (const auto& [state, expected] : {std::pair(Multi, cases[i].inMulti), {Voice, cases[i].inVoice}}) {
            device.play(state);
            cases[i].change(device);
            EXPECT_EQ(takeMark(), expected) << "case " << i << " in state " << state;
        }
    }
}

TEST_F(ParameterMessages, AnInitializedVoiceDoesNotFloodTheDeviceDuringABulkDump)
{
    device.play(Voice);
    // During a bulk dump the changes are still made in the model, but must not go out one by one.
    device.output.actionState.setAction(Action::BulkTransmission);
    // The true asks for notification, so the silence must come from the action and not from a
    // quiet initialize.
    device.core.getVoiceModel(0).initialize(VoiceType_Drum, true);
    EXPECT_TRUE(sent().empty());
}

TEST_F(ParameterMessages, TheFirstPartAlwaysHasTheFirstInsertionUnit)
{
    device.play(Multi);
    InsertionUnitManagementTool& units = device.core.getInsertionUnitTool();
    const auto switchInsertion = [&](unsigned part, unsigned on) {
        set(multi.parts[part].param8, PartParam8::kInsertionSwitch, on);
    };
    // Parts 0 to 7 hold the eight units after initialize, so this frees units 0, 4 and 6.
    for (const unsigned part : {0, 4, 6})
        switchInsertion(part, 0);
    switchInsertion(12, 1);
    // The first free unit is taken, whatever the number of the part.
    EXPECT_EQ(units.findUnitOfPart(12), 0u);
    sent();

    switchInsertion(0, 1);
    EXPECT_EQ(units.findUnitOfPart(0), 0u);
    // Part 0 takes its unit back, and part 12 moves to 4, the lowest one free, without losing its
    // switch. Unit 6 is now the last one left.
    EXPECT_EQ(units.findUnitOfPart(12), 4u);
    EXPECT_EQ(multi.parts[12].param8.getValue(PartParam8::kInsertionSwitch), 1);
    // Moving part 12 costs no message of its own; the device hears of one change.
    EXPECT_EQ(sent().size(), 1u);

    // Without a free unit nothing moves.
    units.assignUnit(6, 15);
    switchInsertion(4, 1);
    // Seven switches are on before this one, so the limit of eight parts is not what stops it;
    // there is simply no unit.
    EXPECT_EQ(units.findUnitOfPart(4), std::nullopt);
    EXPECT_EQ(units.findUnitOfPart(0), 0u);
}

TEST_F(ParameterMessages, AssignableKnobsControlThePartsOfTheirChannel)
{
    using Changes = std::vector<WiredDevice::ControlChange>;
    set(device.system.system.param8, SystemParam8::kAssign1ControlNumber, 16);
    set(device.system.system.param8, SystemParam8::kAssign2ControlNumber, 0);
    set(multi.parts[9].param8, PartParam8::kReceiveChannel, 5);
    // Part 5 listens on the channel with its own number and part 9 has just been moved there, so
    // the knobs of the multi reach both.
    editor.multi.param8.setValue(5, AdditionalMultiParam8::kCurrentSelectPart, false);
    auto& multiKnobs = multi.common.param8;
    auto& voiceKnobs = device.core.getVoiceModel(0).common.param8;
    // Turns the knobs of the multi and of the voice in every state, so the result shows which of
    // them count in it.
    const auto turnAll = [&] {
        set(multiKnobs, MultiCommonParam8::kAssignableKnob1Value, 77);
        set(multiKnobs, MultiCommonParam8::kAssignableKnob2Value, 78);
        set(voiceKnobs, VoiceCommonParam8::kAssignableKnob1Value, 79);
        return std::exchange(device.controlChanges, {});
    };
    device.play(Multi);
    // The second knob is missing because its control number is 0, and the voice's knob is ignored
    // in a multi.
    EXPECT_EQ(turnAll(), (Changes{{16, 77, 37, 5}, {16, 77, 37, 9}}));
    device.play(Voice);
    // With a single voice, the voice's own knob counts and reaches part 0 alone.
    EXPECT_EQ(turnAll(), (Changes{{16, 79, 37, 0}}));
    // The knobs have caused these values themselves.
    device.output.actionState.setAction(Action::KnobValuesOnlyStored);
    EXPECT_EQ(turnAll(), Changes{});
}

TEST_F(ParameterMessages, ComparingExchangesTheSoundAndHoldsItFast)
{
    using Jobs = std::vector<WiredDevice::Job>;
    // Tries to load a value that surely differs, since ^ 1 flips the lowest bit: 100 becomes 101.
    // If the parameter keeps its old value, it is being held. A successful try leaves the new
    // value in the model.
    const auto isLoaded = [](auto& parameters, unsigned index) {
        const unsigned char other[4]{static_cast<unsigned char>(parameters.getValue(index) ^ 1)};
        parameters.deserialize(other, index, nullptr, false);
        return parameters.getValue(index) == other[0];
    };
    // Like sent(), this empties the record, so each check sees the jobs since the one before.
    const auto takeJobs = [&] { return std::exchange(device.jobs, {}); };
    auto& partVolume = multi.parts[3].param8;
    auto& voiceVolume = device.core.getVoiceModel(3).common.param8;

    // The first edit marks the multi without a notification. Even so, the next press starts the compare.
    device.play(Multi);
    set(partVolume, PartParam8::kVolume, 1);
    // Drops the message of the edit, leaving the compare message alone for the check below.
    sent();
    constexpr unsigned multiMode = AdditionalMultiParam8::kModeEditCompare;
    set(editor.multi.param8, multiMode, EditMode_Compared);
    // The job's input is 1 to start comparing and 0 to return to the edit. The device gets the
    // same flag as the last byte of its message.
    EXPECT_EQ(takeJobs(), (Jobs{{EvtTyp_RecallCompareOfMulti, {1}}}));
    EXPECT_EQ(sent(), (Messages{{0x0A, 0, 0x02, 1}}));
    EXPECT_FALSE(isLoaded(partVolume, PartParam8::kVolume));
    // Comparing the multi also holds the voices of its parts.
    EXPECT_FALSE(isLoaded(voiceVolume, VoiceCommonParam8::kVolume));

    set(editor.multi.param8, multiMode, EditMode_Edited);
    EXPECT_EQ(takeJobs(), (Jobs{{EvtTyp_RecallCompareOfMulti, {0}}}));
    EXPECT_EQ(sent(), (Messages{{0x0A, 0, 0x02, 0}}));
    EXPECT_TRUE(isLoaded(partVolume, PartParam8::kVolume));
    // Both must be free again; a hold that stayed behind would make later loads disappear.
    EXPECT_TRUE(isLoaded(voiceVolume, VoiceCommonParam8::kVolume));

    // One part's voice: the others can still be loaded.
    auto& voiceState = editor.voice.parts[3].param8;
    set(voiceVolume, VoiceCommonParam8::kVolume, 1);
    sent();
    set(voiceState, AdditionalVoicePartParam8::kModeEditCompare, EditMode_Compared);
    // The flag comes first, then part 3 in four bytes with the low byte first.
    EXPECT_EQ(takeJobs(), (Jobs{{EvtTyp_RecallCompareOfVoice, {1, 3, 0, 0, 0}}}));
    EXPECT_FALSE(isLoaded(voiceVolume, VoiceCommonParam8::kVolume));
    // The part's program is held with the voice, as loading another one would replace the sound
    // being compared.
    EXPECT_FALSE(isLoaded(multi.parts[3].voice, PartVoice::kProgramNumber));
    EXPECT_TRUE(isLoaded(multi.parts[4].voice, PartVoice::kProgramNumber));
    EXPECT_TRUE(isLoaded(device.core.getVoiceModel(4).common.param8, VoiceCommonParam8::kVolume));

    // A change of the device's state ends the compare without a notification, and the next press starts a new one.
    voiceState.setValue(EditMode_Edited, AdditionalVoicePartParam8::kModeEditCompare, false);
    // Makes the updaters forget the running compare. The model's value alone, set silently above,
    // does not tell them.
    device.updaters.resetCompare();
    // Jobs that the reset may have started are dropped, so that the count below belongs to the new
    // press.
    takeJobs();
    set(voiceState, AdditionalVoicePartParam8::kModeEditCompare, EditMode_Compared);
    EXPECT_EQ(takeJobs().size(), 1u);
}
