#include <gtest/gtest.h>

#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

namespace {

using namespace CMA;
using Message = AssistantDevice::Message;
constexpr auto Main = StmcSrv::StateTyp_GeneralMain;
constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;
constexpr auto Demo = StmcSrv::StateTyp_GeneralDemo;

// The client that plays, and what it was asked to do.
struct Player : EvtSrv::EventPort {
    explicit Player(EvtSrv::EventPortManager* manager) : EventPort(manager)
    {
        connect(CmaEventPortName, CmaToMmsEventPortName, nullptr);
    }
    EvtSrv::_EventResult receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*) override
    {
        events.push_back(event);
        return EvtSrv::EventResult_Success;
    }
    std::vector<unsigned> events;
};

void selectVoice(AssistantDevice& device, unsigned char msb, unsigned char lsb, unsigned char program)
{
    auto& voice = device.assistant.getMultiModel().parts[0].voice;
    voice.setValue(msb, PartVoice::kBankSelectMsb, true);
    voice.setValue(lsb, PartVoice::kBankSelectLsb, true);
    voice.setValue(program, PartVoice::kProgramNumber, true);
}

unsigned selectedVoice(AssistantDevice& device)
{
    auto& voice = device.assistant.getMultiModel().parts[0].voice;
    return JobTools::getVoiceContentNumber(voice.getValue(0), voice.getValue(1), voice.getValue(2));
}

} // namespace

TEST(StateChanges, TellTheDeviceTheFirstModeAndThePlayerToStopAtTheOthers)
{
    AssistantDevice device;
    Player player(&device.manager);
    device.assistant.changeState(Multi, Main);
    EXPECT_EQ(device.takeSent(), (std::vector<Message>{{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0A, 0, 0x01, 5, 0xF7}}));
    EXPECT_TRUE(player.events.empty());

    device.assistant.changeState(Demo, Main);
    device.assistant.changeState(Demo, Main);
    EXPECT_TRUE(device.takeSent().empty());
    EXPECT_EQ(player.events, (std::vector<unsigned>{EvtTyp_StopAll}));
    EXPECT_EQ(device.assistant.currentGroupId(), OutputGroup::Edit);
}

TEST(StateChanges, RememberTheVoiceThatWasPlayedAlone)
{
    AssistantDevice device;
    device.assistant.changeState(Voice, Main);
    selectVoice(device, 0x3F, 2, 10);
    device.assistant.changeState(Multi, Main);
    selectVoice(device, 0x3F, 0, 0);
    device.assistant.changeState(Voice, Main);
    EXPECT_EQ(selectedVoice(device), 0x3F020Au);
}

TEST(StateChanges, EndEditingAndComparing)
{
    AssistantDevice device;
    device.assistant.changeState(Multi, Main);
    auto& editor = device.assistant.getAdditionalModel();
    device.assistant.getMultiModel().common.name.setString("Mine", true);
    for (const EditMode mode : {EditMode_Edited, EditMode_Compared})
        editor.multi.param8.setValue(mode, AdditionalMultiParam8::kModeEditCompare, true);
    device.assistant.changeState(Demo, Main);
    EXPECT_EQ(editor.multi.param8.getValue(AdditionalMultiParam8::kModeEditCompare), EditMode_Stored);
    EXPECT_STREQ(device.assistant.getMultiModel().common.name.getString(), "");

    // Loading changes the values again.
    auto& volume = device.assistant.getMultiModel().parts[0].param8;
    const unsigned char loaded[4]{33};
    volume.deserialize(loaded, PartParam8::kVolume, nullptr, false);
    EXPECT_EQ(volume.getValue(PartParam8::kVolume), 33);
}

TEST(ContentsWork, ChoosesWhatTheSettingsAskForWhenTheDeviceStarts)
{
    AssistantDevice device(Multi);
    auto& settings = device.assistant.getSystemModel().system.param8;
    auto& editor = device.assistant.getAdditionalModel();
    const unsigned voices[] = {0x3F0800, 0x3F0000, 0x000000};
    for (unsigned char mode = 1; mode <= 3; ++mode) {
        settings.setValue(mode, SystemParam8::kPowerOnMode, true);
        editor.utility.param8.setValue(0, AdditionalUtilityParam8::kPowerOnModeTrigger, true);
        const auto& next = editor.voice.param8;
        EXPECT_EQ(JobTools::getVoiceContentNumber(next.getValue(0), next.getValue(1), next.getValue(2)),
                  voices[mode - 1]);
    }

    // A new start with voices: the settings without a file are the initial ones.
    device.assistant.changeState(Voice, Main);
    selectVoice(device, 0x3F, 5, 7);
    device.assistant.getWork()->reflectSystemContent("/DEVICE MODEL TEST/User/none", 1);
    EXPECT_EQ(selectedVoice(device), 0x3F0507u);
    device.assistant.getWork()->reflectSystemContent("/DEVICE MODEL TEST/User/none", 0);
    EXPECT_EQ(selectedVoice(device), 0x3F0000u);
}

TEST(EffectMeter, MeasuresWhenItIsSwitchedOnAndThenFromTimeToTime)
{
    AssistantDevice device(Multi);
    auto& monitor = device.assistant.getAdditionalModel().anx.monitor[1].param8;
    using namespace AdditionalAnxMonitorParam8;
    // The lamps of a wah show two levels. The request for them gets no answer here, so its own bytes are read as the
    // levels: 0x0100 and 0x0001.
    monitor.setValue(1, kEffect, true);
    monitor.setValue(2, kType, true);
    monitor.setValue(1, kSwitch, true);
    EXPECT_EQ(monitor.getValue(kValue1), 1);
    EXPECT_EQ(monitor.getValue(kValue2), 1);

    monitor.setValue(0, kValue1, false);
    for (int call = 1; call <= 51; ++call) {
        EXPECT_EQ(monitor.getValue(kValue1), 0);
        device.assistant.cycleAnxMonitoring();
    }
    EXPECT_EQ(monitor.getValue(kValue1), 1);
}
