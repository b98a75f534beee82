/*
 * Plays through the voice and multi jobs as a client would: a test edits the models, calls a job,
 * then looks at the models, the edit mode and the messages sent to the device. Tests that work on
 * sounds first call play(), because jobs depend on whether a voice or a multi is being played. An
 * edit turns the mode to Edited, a successful store turns it to Stored, and a comparison puts the
 * edit aside until it ends. To prove that something was stored, the tests load something else
 * before they load it back.
 */
#include <gtest/gtest.h>

#include "cma/client/client_interface.h"
#include "cma/jobs/voice_init_jobs.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

// GoogleTest builds a new fixture for each test, so model edits don't carry over. The members are
// initialised in the order of their declaration: the device must stay first, since the references
// point into it and the client takes its manager.
struct Jobs : testing::Test {
    // Changes the state and throws away the messages this caused, so that a test sees just those
    // of its own steps.
    void play(StmcSrv::StateType state)
    {
        device.assistant.changeState(state, StmcSrv::StateTyp_GeneralMain);
        device.takeSent();
    }
    // Sets both bank bytes before the program number, as in MIDI, where a bank select takes effect
    // with the next program change. Each value is set with notification, which is what makes the
    // assistant load the voice.
    void selectVoice(unsigned part, unsigned char msb, unsigned char lsb, unsigned char program)
    {
        auto& voice = multi.parts[part].voice;
        voice.setValue(msb, PartVoice::kBankSelectMsb, true);
        voice.setValue(lsb, PartVoice::kBankSelectLsb, true);
        voice.setValue(program, PartVoice::kProgramNumber, true);
    }
    unsigned char volume(unsigned part)
    {
        return device.assistant.getVoiceModel(part).common.param8.getValue(VoiceCommonParam8::kVolume);
    }
    // Sets the volume with notification, so that it counts as an edit and moves the part's mode to
    // Edited.
    void setVolume(unsigned part, unsigned char value)
    {
        device.assistant.getVoiceModel(part).common.param8.setValue(value, VoiceCommonParam8::kVolume, true);
    }
    unsigned char mode(unsigned part)
    {
        return editor.voice.parts[part].param8.getValue(AdditionalVoicePartParam8::kModeEditCompare);
    }
    unsigned char multiMode() { return editor.multi.param8.getValue(AdditionalMultiParam8::kModeEditCompare); }

    AssistantDevice device;
    MultiParameterModel& multi = device.assistant.getMultiModel();
    AdditionalParameterModel& editor = device.assistant.getAdditionalModel();
    ClientInterface client{&device.manager};
};

} // namespace

TEST_F(Jobs, AStoredVoiceComesBackWithItsProgram)
{
    play(Voice);
    // Bank 0x3F, 8 with program 0 is the place that storeVoice(8, 0) writes to, so selecting it
    // again later loads the stored voice.
    selectVoice(0, 0x3F, 8, 0);
    setVolume(0, 33);
    EXPECT_EQ(mode(0), EditMode_Edited);
    device.takeSent();
    ASSERT_EQ(client.storeVoice(8, 0), JOB::Success);
    EXPECT_EQ(mode(0), EditMode_Stored);
    EXPECT_EQ(device.takeSent().back(),
              (AssistantDevice::Message{0xF0, 0x43, 0x10, 0x7F, 3, 0x70, 0, 0, 0, 8, 0, 0xF7}))
        << "the device stores it, too";

    // Another voice has to replace the live one first; otherwise the volume of 33 could simply be
    // left over from the edit.
    selectVoice(0, 0x7F, 0, 0);
    EXPECT_EQ(device.assistant.getVoiceModel(0).getVoiceType(), VoiceType_Drum)
        << "a missing drum voice is an initial one";
    selectVoice(0, 0x3F, 8, 0);
    EXPECT_EQ(volume(0), 33);
    EXPECT_EQ(device.assistant.getVoiceModel(0).getVoiceType(), VoiceType_Normal);
}

TEST_F(Jobs, AStoredMultiComesBackWithItsVoices)
{
    play(Multi);
    selectVoice(5, 0x3F, 8, 3);
    setVolume(5, 44);
    // The volume belongs to the voice while pan and name belong to the multi, so both are stored.
    // Loading multi 7 further down must bring back all three.
    ASSERT_EQ(client.storeMixVoice(5, 8, 3), JOB::Success);
    multi.parts[5].param8.setValue(12, PartParam8::kPan, true);
    multi.common.name.setString("Mine", true);
    ASSERT_EQ(client.storeMix(7, false, true), JOB::Success);
    EXPECT_EQ(multiMode(), EditMode_Stored);
    std::string name;
    EXPECT_EQ(device.assistant.getWork()->getContentName(ContSrv::ContType_Multi, 7, name), 1);
    EXPECT_EQ(name, "Mine");

    // Nothing was stored as multi 8, so loading it gives an initial multi and clears the live
    // name, pan and volume before multi 7 is loaded.
    ASSERT_EQ(client.reflectMulti(8, true), JOB::Success);
    EXPECT_STREQ(multi.common.name.getString(), "Initialized Multi");
    EXPECT_NE(volume(5), 44);
    device.takeSent();
    ASSERT_EQ(client.reflectMulti(7, true), JOB::Success);
    EXPECT_STREQ(multi.common.name.getString(), "Mine");
    EXPECT_EQ(multi.parts[5].param8.getValue(PartParam8::kPan), 12);
    EXPECT_EQ(volume(5), 44);
    // Byte 5 is the first address byte, after F0 43, the device byte, 7F and 03. The check also
    // holds if no message was sent.
    for (const auto& message : device.takeSent())
        EXPECT_EQ(message[5], 0x64) << "only mute and solo change in the device by this";
}

TEST_F(Jobs, ComparingLosesNoEdit)
{
    play(Multi);
    ASSERT_EQ(client.reflectMulti(1, true), JOB::Success);
    // The volume is read rather than written down as a number, so the test doesn't depend on what
    // an initial voice contains. It need only differ from 55.
    const unsigned char storedVolume = volume(2);
    setVolume(2, 55);
    multi.parts[2].param8.setValue(12, PartParam8::kPan, true);
    multi.common.param8.setValue(99, MultiCommonParam8::kAssignableKnob1Value, true);

    auto& mode = editor.multi.param8;
    // Setting the mode with notification is what starts the comparison: Compared brings the stored
    // sound back, and Edited, set further down, restores the edit.
    mode.setValue(EditMode_Compared, AdditionalMultiParam8::kModeEditCompare, true);
    EXPECT_EQ(volume(2), storedVolume);
    EXPECT_NE(multi.parts[2].param8.getValue(PartParam8::kPan), 12);
    EXPECT_EQ(multiMode(), EditMode_Compared);

    mode.setValue(EditMode_Edited, AdditionalMultiParam8::kModeEditCompare, true);
    EXPECT_EQ(volume(2), 55);
    EXPECT_EQ(multi.parts[2].param8.getValue(PartParam8::kPan), 12);
    EXPECT_EQ(multi.common.param8.getValue(MultiCommonParam8::kAssignableKnob1Value), 99);
    // The local reference named mode hides the fixture's method, hence the explicit this.
    EXPECT_EQ(this->mode(2), EditMode_Edited);

    // Other multis may be heard before this one is stored.
    ASSERT_EQ(client.changeComparisonOfMulti(true, true), JOB::Success);
    // Loads the common data and one part of another multi while the edit is put aside. Neither
    // multi 1 nor multi 3 was stored in this test, so part 2 has the same volume in both.
    client.reflectMultiCommon(3, true, true);
    client.reflectMultiPart(2, true, true);
    EXPECT_EQ(volume(2), storedVolume);
    ASSERT_EQ(client.changeComparisonOfMulti(false, true), JOB::Success);
    EXPECT_EQ(volume(2), 55);
    EXPECT_EQ(multi.parts[2].param8.getValue(PartParam8::kPan), 12);
}

TEST_F(Jobs, ComparingOneVoiceLosesNoEdit)
{
    play(Voice);
    selectVoice(0, 0x3F, 8, 1);
    const unsigned char storedVolume = volume(0);
    setVolume(0, 55);
    auto& mode = editor.voice.parts[0].param8;
    // The same comparison can be made in two ways: by the mode parameter here, and by the client's
    // begin and finish calls below, between which another voice may be loaded.
    mode.setValue(EditMode_Compared, AdditionalVoicePartParam8::kModeEditCompare, true);
    EXPECT_EQ(volume(0), storedVolume);
    mode.setValue(EditMode_Edited, AdditionalVoicePartParam8::kModeEditCompare, true);
    EXPECT_EQ(volume(0), 55);

    ASSERT_EQ(client.beginComparisonOfVoice(0, true), JOB::Success);
    ASSERT_EQ(client.reflectVoiceForComparison(0x3F, 8, 2, 0, true), JOB::Success);
    EXPECT_EQ(volume(0), storedVolume);
    ASSERT_EQ(client.finishComparisonOfVoice(0, true), JOB::Success);
    EXPECT_EQ(volume(0), 55);
}

TEST_F(Jobs, ComparingAVoiceInAMultiLeavesItsPartAsItWas)
{
    play(Multi);
    auto& part = multi.parts[2].param8;
    // The portamento switch lives in the part and not in the voice, yet comparing sets it from the
    // stored voice. Ending the comparison must thus restore the part as well as the voice.
    part.setValue(1, PartParam8::kPortamentoSwitch, true);
    setVolume(2, 55);
    auto& mode = editor.voice.parts[2].param8;
    mode.setValue(EditMode_Compared, AdditionalVoicePartParam8::kModeEditCompare, true);
    EXPECT_EQ(part.getValue(PartParam8::kPortamentoSwitch), 0) << "as the stored voice has it";
    mode.setValue(EditMode_Edited, AdditionalVoicePartParam8::kModeEditCompare, true);
    EXPECT_EQ(part.getValue(PartParam8::kPortamentoSwitch), 1);
    EXPECT_EQ(volume(2), 55);
}

TEST_F(Jobs, AMultiTakesItsOwnMixingVoicesAlong)
{
    play(Multi);
    ASSERT_EQ(client.reflectMulti(5, true), JOB::Success);
    // Part 3 selects the multi's own mixing voices by bank 0x3F, 0x3C; storeMixVoice names the
    // same bank as 15.
    selectVoice(3, 0x3F, 0x3C, 0);
    setVolume(3, 44);
    ASSERT_EQ(client.storeMixVoice(3, 15, 0), JOB::Success);
    ASSERT_EQ(client.storeMix(5, true, true), JOB::Success);
    // Copies multi 5 with its mixing voices to 7, but multi 5 stays the current one. The next
    // storeMixVoice therefore changes the voice of multi 5 to 55, while the copy in multi 7 keeps
    // 44.
    ASSERT_EQ(client.storeMix(7, true, true), JOB::Success);
    setVolume(3, 55);
    ASSERT_EQ(client.storeMixVoice(3, 15, 0), JOB::Success);

    ASSERT_EQ(client.reflectMulti(7, true), JOB::Success);
    EXPECT_EQ(volume(3), 44);
    ASSERT_EQ(client.reflectMulti(5, true), JOB::Success);
    EXPECT_EQ(volume(3), 55);
}

TEST_F(Jobs, InitialiseOnlyWhatWasChosen)
{
    play(Multi);
    for (const unsigned part : {0, 1, 2})
        multi.parts[part].param8.setValue(12, PartParam8::kPan, true);
    // The fourth argument is a bit mask of parts: 0x0005 has bits 0 and 2 set, so parts 0 and 2
    // are initialised and part 1 keeps its pan of 12.
    ASSERT_EQ(client.jobMixInit(false, false, false, 0x0005, 0), JOB::Success);
    EXPECT_NE(multi.parts[0].param8.getValue(PartParam8::kPan), 12);
    EXPECT_EQ(multi.parts[1].param8.getValue(PartParam8::kPan), 12);
    EXPECT_NE(multi.parts[2].param8.getValue(PartParam8::kPan), 12);
    EXPECT_EQ(multiMode(), EditMode_Edited);

    client.jobMixInit(true, true, true, 0, 0);
    EXPECT_STREQ(multi.common.name.getString(), "GM");
    // Index 9 is the tenth part, and General MIDI reserves channel 10 for drums.
    EXPECT_EQ(multi.parts[9].voice.getValue(PartVoice::kBankSelectMsb), 0x7F);
    EXPECT_EQ(device.assistant.getVoiceModel(9).getVoiceType(), VoiceType_Drum);

    // A voice can't be initialised by this job while a multi is played; it is refused with
    // ModeError until play(Voice) changes the state.
    EXPECT_EQ(client.jobVoiceInitNormal(true, true, true, 0), JOB::ModeError);
    play(Voice);
    auto& voice = device.assistant.getVoiceModel(0);
    for (const unsigned element : {0, 1}) {
        voice.elements[element].param8.setValue(12, VoiceElementParam8::kPan, true);
        voice.elements[element].param16.setValue(77, 0, true);
    }
    // The last argument is a mask of elements: 0x02 has bit 1 set, so element 1 is reset and
    // element 0 is left alone.
    ASSERT_EQ(client.jobVoiceInitNormal(false, false, false, 0x02), JOB::Success);
    EXPECT_EQ(voice.elements[0].param8.getValue(VoiceElementParam8::kPan), 12);
    EXPECT_NE(voice.elements[1].param8.getValue(VoiceElementParam8::kPan), 12);
    EXPECT_EQ(voice.elements[1].param16.getValue(0), 77) << "it keeps its waveform";
    // With the first flag set the mask may be 0: element 0, which the mask passed over before, is
    // reset now, and its waveform stays 77 as well.
    ASSERT_EQ(client.jobVoiceInitNormal(true, false, false, 0), JOB::Success);
    EXPECT_NE(voice.elements[0].param8.getValue(VoiceElementParam8::kPan), 12);
    EXPECT_EQ(voice.elements[0].param16.getValue(0), 77);
}

TEST_F(Jobs, AFailedStoreIsToldAndStaysAnEdit)
{
    play(Voice);
    setVolume(0, 55);
    EXPECT_NE(client.storeVoice(0, 5), JOB::Success) << "the factory's voices can't be replaced";
    EXPECT_EQ(mode(0), EditMode_Edited);
    // The failure is told twice, by the job's result and by a 2 in the dialog result for the
    // editor. The mode must not become Stored, or the edit would look saved.
    EXPECT_EQ(editor.dialogResult.param8.getValue(AdditionalDialogResultParam8::kExecute), 2);
}

TEST_F(Jobs, AProgramChangeTakesThePartsSettingsFromItsVoice)
{
    play(Multi);
    selectVoice(4, 0x3F, 8, 6);
    // Mode and cutoff exist both in the voice and in the part. Both get the same numbers, so the
    // stored voice has 0 and 70 whichever of them it takes.
    device.assistant.getVoiceModel(4).common.param8.setValue(0, VoiceCommonParam8::kMonoPolyMode, true);
    device.assistant.getVoiceModel(4).common.param8.setValue(70, VoiceCommonParam8::kCutoffFrequency, true);
    multi.parts[4].param8.setValue(0, PartParam8::kPartMode, true);
    multi.parts[4].param8.setValue(70, PartParam8::kFilterCutoffFrequency, true);
    ASSERT_EQ(client.storeMixVoice(4, 8, 6), JOB::Success);

    auto& other = multi.parts[7].param8;
    // Starts from 1, so that the 0 expected after the program change can only have come from the
    // voice.
    other.setValue(1, PartParam8::kPartMode, true);
    selectVoice(7, 0x3F, 8, 6);
    EXPECT_EQ(other.getValue(PartParam8::kPartMode), 0);
    EXPECT_NE(other.getValue(PartParam8::kFilterCutoffFrequency), 70);
    // The part mode follows a program change without this switch, the cutoff only with it.
    // Selecting the same voice again still counts as a program change, so the second call brings
    // the 70.
    other.setValue(1, PartParam8::kVoiceToArpTypeSwitch, true);
    selectVoice(7, 0x3F, 8, 6);
    EXPECT_EQ(other.getValue(PartParam8::kFilterCutoffFrequency), 70);
}

TEST_F(Jobs, AnswerHowLargeTheModelsAre)
{
    // Pairs each event with the three numbers expected in its answer, in the order in which they
    // are read.
    constexpr std::pair<JobEvent, std::array<unsigned, 3>> answers[] = {
        {EvtTyp_GetInfoFromSystemModel, {2, 8, 3}},
        {EvtTyp_GetInfoFromMultiModel, {16, 2, 2}},
        {EvtTyp_GetInfoFromVoiceModel, {16, 73, 2}},
        {EvtTyp_GetInfoFromWaveModel, {1, 1, 1}},
    };
    for (const auto& [event, numbers] : answers) {
        EvtSrv::MemoryHolder answer(996);
        EXPECT_EQ(device.assistant.receiveMain("", event, nullptr, &answer), EvtSrv::EventResult_Success);
        EXPECT_EQ(answer.getData()[EvtSrv::MemoryHolder::HeaderSize], JOB::Success);
        // The answer begins with the job's result, whose first byte was checked above. The numbers
        // follow four bytes after it as 32-bit words, so the position is set there before reading.
        answer.seek(EvtSrv::MemoryHolder::HeaderSize + 4, 0);
        for (const unsigned expected : numbers) {
            std::uint32_t number = 0;
            EXPECT_TRUE(answer.read32(number));
            EXPECT_EQ(number, expected) << event;
        }
    }
}
