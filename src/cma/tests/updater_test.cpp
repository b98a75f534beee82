#include <gtest/gtest.h>

#include "small_device_model.h"

using Message = std::vector<unsigned char>;
using Messages = std::vector<Message>;

namespace {

struct Updaters : testing::Test {
    Updaters()
    {
        output.generalState.setCurrentState(StmcSrv::StateTyp_GeneralMulti);
        output.deviceId.attach();
        param8.addUpdater(&updater);
    }

    EvtSrv::EventPortManager manager;
    small::Model model{&manager};
    CMA::ModelParams<unsigned char>& param8 = model.parts[2].param8;
    small::RecordingBridge bridge;
    CMA::OutputControl output{bridge, nullptr, model.system};
    small::PartAddresses<unsigned char> addresses{small::Internal, 1};
    small::MarkingUpdater<CMA::UpdaterToSendBulkMeassage<unsigned char>> updater{addresses, output,
                                                                                 CMA::Action::BulkTransmission};
};

} // namespace

TEST_F(Updaters, AChangeBecomesAParameterChange)
{
    small::PartAddresses<unsigned short> wideAddresses(1, 2);
    CMA::UpdaterToSendMeassage<unsigned short> wideUpdater(wideAddresses, output, 0);
    auto& param16 = model.parts[1].param16;
    param16.addUpdater(&wideUpdater);

    param8.setValue(5, small::Volume, true);
    param16.setValue(200, 0, true);
    param8.setValue(9, small::Internal, true);
    param8.setValue(6, small::Volume, false);

    EXPECT_EQ(bridge.messages, (Messages{{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x02, 0x00, 0x05, 0xF7},
                                         {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x01, 0x00, 0x01, 0x48, 0xF7}}));
    EXPECT_EQ(updater.marks, 2);
}

TEST_F(Updaters, WhoCausesTheChangeDecidesWhatItDoes)
{
    const struct {
        unsigned group;
        unsigned actions;
        bool sends;
        bool marks;
    } cases[] = {
        {5, 0, false, true},
        {36, 0, true, true},
        {CMA::OutputGroup::Edit, 0, true, true},
        {CMA::OutputGroup::Silent, 0, false, true},
        {CMA::OutputGroup::FollowUp, 0, false, false},
        {CMA::OutputGroup::Answer, 0, true, false},
        {CMA::OutputGroup::Edit, CMA::Action::MultiReflect, false, false},
        {CMA::OutputGroup::Edit, CMA::Action::BulkTransmission, false, false},
        {CMA::OutputGroup::Edit, CMA::Action::WaveformBulkTransmission, true, true},
    };
    for (const auto& [group, actions, sends, marks] : cases) {
        bridge.messages.clear();
        updater.marks = 0;
        const CMA::OutputGroupScope scope(output.groupId, group);
        output.actionState.setAction(actions);
        param8.setValue(5, small::Volume, true);
        output.actionState.toggleAction(actions);
        EXPECT_EQ(bridge.messages.size(), sends) << group << " " << actions;
        EXPECT_EQ(updater.marks, marks) << group << " " << actions;
    }
}

TEST_F(Updaters, TheDeviceNumberStandsInTheStatusByte)
{
    for (const auto& [number, status] : {std::pair(0, 0x10), {15, 0x1F}, {16, 0x10}, {17, 0}}) {
        bridge.messages.clear();
        model.system.setValue(number, small::deviceNumber, true);
        param8.setValue(5, small::Volume, true);
        ASSERT_EQ(bridge.messages.size(), status != 0) << number;
        if (status != 0) {
            EXPECT_EQ(bridge.messages[0][2], status);
        }
    }
}

TEST_F(Updaters, SwitchesAndForeignStatesSilenceAnUpdater)
{
    updater.enableSendMidi(false);
    param8.setValue(5, small::Volume, true);
    EXPECT_EQ(updater.marks, 1);
    updater.enableSendMidi(true);
    updater.enableExec(false);
    param8.setValue(5, small::Volume, true);
    EXPECT_EQ(updater.marks, 1);
    updater.enableExec(true);
    output.generalState.setCurrentState(StmcSrv::StateTyp_GeneralVoice);
    param8.setValue(5, small::Volume, true);
    EXPECT_EQ(updater.marks, 2);
    EXPECT_TRUE(bridge.messages.empty());
}

TEST_F(Updaters, ANameIsSentWhole)
{
    small::PartAddresses<unsigned char> nameAddresses(20, 1);
    small::MarkingUpdater<CMA::StringUpdaterToSendMIDIMeassage> nameUpdater(nameAddresses, output,
                                                                            CMA::Action::BulkTransmission);
    model.name.addUpdater(&nameUpdater);
    model.name.setString("Piano", true);
    ASSERT_EQ(bridge.messages.size(), 20u);
    std::string sent;
    for (unsigned i = 0; i < 20; ++i) {
        EXPECT_EQ(bridge.messages[i][7], i);
        sent += static_cast<char>(bridge.messages[i][8]);
    }
    EXPECT_EQ(sent, std::string("Piano") + std::string(15, '\0'));
    EXPECT_EQ(nameUpdater.marks, 1);

    output.actionState.setAction(CMA::Action::BulkTransmission);
    model.name.setString("Organ", true);
    EXPECT_EQ(bridge.messages.size(), 20u);
}

TEST_F(Updaters, AnEffectTypeIsSentOnce)
{
    static constexpr std::array<CMA::ParamSpec<unsigned short>, 6> rows = [] {
        std::array<CMA::ParamSpec<unsigned short>, 6> parameters;
        parameters.fill({"", 128, 127, 0, 0, 0});
        return parameters;
    }();
    CMA::ParamSpecInterface<unsigned short> spec(rows);
    CMA::ModelParams<unsigned short> effect(spec, &model, "param16");
    small::PartAddresses<unsigned short> effectAddresses(6, 2);
    CMA::EffectUpdaterToSendMeassage effectUpdater(effectAddresses, output, 0);
    effect.addUpdater(&effectUpdater);
    for (unsigned index = 0; index < 6; ++index)
        effect.setValue(1, index, true);
    std::vector<unsigned> sent;
    for (const Message& message : bridge.messages)
        sent.push_back(message[7]);
    EXPECT_EQ(sent, (std::vector<unsigned>{1, 4, 5}));
}
