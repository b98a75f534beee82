#include <gtest/gtest.h>

#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

void compare(ModelSrv::ModelParameters<unsigned char>& editor, unsigned modeIndex)
{
    editor.setValue(EditMode_Edited, modeIndex, false);
    editor.setValue(EditMode_Compared, modeIndex, false);
}

} // namespace

TEST(ReceivedBulk, TakesATargetOnlyWhereItBelongs)
{
    struct Case {
        unsigned char mid, low;
        StmcSrv::StateType state;
        JOB::Result result;
    };
    const Case cases[] = {
        {0x00, 127, Voice, JOB::Success},         {0x09, 128, Voice, JOB::TargetOutOfRange},
        {0x0C, 0, Multi, JOB::Success},           {0x0F, 0, Voice, JOB::Success},
        {0x0F, 1, Voice, JOB::TargetOutOfRange},  {0x0F, 0, Multi, JOB::ModeError},
        {0x21, 1, Voice, JOB::TargetOutOfRange},  {0x2F, 0, Voice, JOB::VoiceTypeError},
        {0x30, 15, Multi, JOB::Success},          {0x30, 3, Multi, JOB::EditCompareError},
        {0x30, 16, Multi, JOB::TargetOutOfRange}, {0x31, 15, Multi, JOB::Success},
        {0x31, 16, Multi, JOB::TargetOutOfRange}, {0x31, 16, Voice, JOB::ModeError},
        {0x40, 0, Multi, JOB::Failure},           {0x5F, 0, Multi, JOB::EditCompareError},
        {0x7F, 0, Multi, JOB::Failure},
    };
    for (const Case& each : cases) {
        AssistantDevice device(each.state);
        auto& editor = device.assistant.getAdditionalModel();
        compare(editor.voice.parts[3].param8, AdditionalVoicePartParam8::kModeEditCompare);
        compare(editor.multi.param8, AdditionalMultiParam8::kModeEditCompare);
        EXPECT_EQ(device.tools.checkBulkCtrlTarget(each.mid, each.low), each.result)
            << "target " << int(each.mid) << " " << int(each.low) << " in state " << each.state;
    }
}

TEST(ReceivedBulk, TakesBlocksOnlyBetweenTheirHeaderAndFooter)
{
    AssistantDevice device(Multi);
    const auto check = [&](unsigned char high, unsigned char mid, unsigned char low) {
        return device.tools.checkModeForReceivedSysExBulk(nullptr, high, mid, low);
    };
    EXPECT_EQ(check(0x36, 0, 0), JOB::Failure);
    EXPECT_EQ(check(0x0E, 0x5F, 0), JOB::Success);
    EXPECT_EQ(check(0x36, 0, 0), JOB::Success);
    EXPECT_EQ(check(0x0F, 0x30, 0), JOB::InvalidArgument);
    EXPECT_EQ(check(0x0F, 0x5F, 0), JOB::InvalidArgument);
    EXPECT_EQ(check(0x00, 0, 0), JOB::Success);
    EXPECT_EQ(check(0x61, 0, 0), JOB::NotHandled);

    EXPECT_EQ(check(0x0E, 0x30, 2), JOB::Success);
    device.assistant.getAdditionalModel().voice.parts[2].param8.setValue(
        1, AdditionalVoicePartParam8::kStoreCompareFlag, false);
    EXPECT_EQ(check(0x40, 0, 0), JOB::EditCompareError);
}

TEST(ReceivedBulk, InitialisesAllVoicesOfItsModel)
{
    AssistantDevice device;
    const std::unique_ptr<TemporaryCoreModel> model(device.tools.createTemporaryModel());
    device.tools.initTemporaryVoiceModel(model.get(), 2, false);
    VoiceParameterModelMap* voices = device.tools.initTemporaryVoiceModels(model.get());
    EXPECT_EQ(voices->parts(2).getVoiceType(), VoiceType_Normal);
    EXPECT_STREQ(voices->parts(7).common.name.getString(), voices->parts(2).common.name.getString());
    EXPECT_EQ(device.tools.initTemporaryVoiceModels(nullptr), nullptr);
}

TEST(ReceivedBulk, ReachesTheUsersVoicesAndTheEditedSound)
{
    AssistantDevice device(Voice);
    JobTools& tools = device.tools;
    const std::unique_ptr<TemporaryCoreModel> model(tools.createTemporaryModel());
    ASSERT_EQ(tools.loadForReceivedSysExBulk(model.get(), 0x0A, 5), JOB::Success)
        << "a missing voice is an initial one";
    auto& voice = *tools.getTemporaryVoiceModel(model.get(), 0);
    voice.common.name.setString("From Afar", false);
    voice.common.param8.setValue(2, VoiceCommonParam8::kVoiceCategory1Main, false);
    voice.common.param8.setValue(33, VoiceCommonParam8::kVolume, false);

    ASSERT_EQ(tools.storeForReceivedSysExBulk(model.get(), 0x0A, 5), JOB::Success);
    std::string name;
    EXPECT_EQ(tools.getVoiceContentName(0x3F0805, name), JOB::Success);
    EXPECT_TRUE(name.ends_with(":From Afar")) << name;
    const std::unique_ptr<TemporaryCoreModel> other(tools.createTemporaryModel());
    ASSERT_EQ(tools.loadForReceivedSysExBulk(other.get(), 0x0A, 5), JOB::Success);
    EXPECT_EQ(other->getVoiceModel(0).common.param8.getValue(VoiceCommonParam8::kVolume), 33);

    ASSERT_EQ(tools.storeForReceivedSysExBulk(model.get(), 0x0F, 0), JOB::Success);
    auto& played = device.assistant.getVoiceModel(0);
    EXPECT_STREQ(played.common.name.getString(), "From Afar");
    EXPECT_EQ(played.common.param8.getValue(VoiceCommonParam8::kVolume), 33);
    EXPECT_EQ(device.assistant.getAdditionalModel().voice.parts[0].param8.getValue(
                  AdditionalVoicePartParam8::kModeEditCompare),
              EditMode_Edited);
    EXPECT_EQ(tools.storeForReceivedSysExBulk(model.get(), 0x00, 0), JOB::NotHandled) << "the factory's voices stay";
}

TEST(ReceivedBulk, ReachesThePartItIsFor)
{
    AssistantDevice device(Multi);
    const std::unique_ptr<TemporaryCoreModel> model(device.tools.createTemporaryModel());
    device.tools.initTemporaryVoiceModel(model.get(), 5, true)->common.name.setString("For Part Six", false);
    ASSERT_EQ(device.tools.storeForReceivedSysExBulk(model.get(), 0x30, 5), JOB::Success);
    EXPECT_STREQ(device.assistant.getVoiceModel(5).common.name.getString(), "For Part Six");
    EXPECT_STRNE(device.assistant.getVoiceModel(0).common.name.getString(), "For Part Six");
}

TEST(ReceivedBulk, ReplacesTheEditedMultiAndLeavesTheDeviceAlone)
{
    AssistantDevice device(Multi);
    JobTools& tools = device.tools;
    auto& editor = device.assistant.getAdditionalModel();
    auto& mute = editor.voice.parts[3].elements[1].param8;
    mute.setValue(1, AdditionalMuteParam8::kMuteSwitch, true);
    auto& switches = editor.asgnSw.parts[3].param8;
    switches.setValue(1, AdditionalAsgnSwParam8::kSw1, true);
    device.takeSent();

    const std::unique_ptr<TemporaryCoreModel> model(tools.createTemporaryModel());
    auto& multi = *tools.initTemporaryMultiModel(model.get());
    tools.initTemporaryArpeggioModel(model.get());
    multi.common.name.setString("From Afar", false);
    multi.parts[3].param8.setValue(12, PartParam8::kPan, false);
    multi.parts[3].voice.setValue(0x7F, PartVoice::kBankSelectMsb, false);
    multi.parts[3].voice.setValue(0, PartVoice::kBankSelectLsb, false);
    ASSERT_EQ(tools.storeForReceivedSysExBulk(model.get(), 0x5F, 0), JOB::Success);

    auto& played = device.assistant.getMultiModel();
    EXPECT_STREQ(played.common.name.getString(), "From Afar");
    EXPECT_EQ(played.parts[3].param8.getValue(PartParam8::kPan), 12);
    EXPECT_EQ(device.assistant.getVoiceModel(3).getVoiceType(), VoiceType_Drum) << "its voices are loaded, too";
    EXPECT_EQ(editor.multi.param8.getValue(AdditionalMultiParam8::kModeEditCompare), EditMode_Edited);
    EXPECT_EQ(mute.getValue(AdditionalMuteParam8::kMuteSwitch), 1) << "the device still mutes it";
    EXPECT_EQ(switches.getValue(AdditionalAsgnSwParam8::kSw1), 1);
    EXPECT_TRUE(device.takeSent().empty());
}
