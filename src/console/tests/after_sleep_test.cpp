#include <atomic>
#include <ctime>
#include <memory>
#include <utility>
#include <vector>

#include <gtest/gtest.h>

#include <QSignalSpy>

#include <sys/syscall.h>
#include <unistd.h>

#include "com/api.h"
#include "console/assistants/voice_slot.h"
#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"

// The lid of the computer closes, and the device goes on without the editor.

using namespace DeviceAddress;

namespace {

std::atomic<int> hoursAsleep = 0;

}

// Of the system's clocks, only one goes on while the computer sleeps.
extern "C" KV_API int clock_gettime(clockid_t clock, timespec* time) noexcept
{
    const long result = syscall(SYS_clock_gettime, clock, time);
    if (clock == CLOCK_BOOTTIME)
        time->tv_sec += 3600 * hoursAsleep;
    return static_cast<int>(result);
}

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress voiceVolume{"kVoiceCommonParam8/kVolume"};
constexpr ValueAddress tuning{"kSystemMicroTuningParam8/kKeyD"};
constexpr ValueAddress footSwitch{"kSystemParam8/kFsAssign"};
constexpr ZebEditorMidi::Address voiceVolumeAtUnit{0x40, 0x00, 0x40};

bool isRequestFor(const ZebEditorMidi::Address& dump, std::span<const unsigned char> message)
{
    return (message[2] & 0xF0) == 0x20 && ZebEditorMidi::Address(message[5], message[6], message[7]) == dump;
}

struct AfterSleepTest : testing::Test {
    AfterSleepTest() { EXPECT_TRUE(framework.goOnlineWithAllOfTheUnit()); }

    void goToVoiceMode()
    {
        framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
        ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    }
    void switchOffAndOn()
    {
        framework.atUnit([](SimulatedUnit& unit) {
            unit.switchOff();
            unit.switchOn();
        });
    }
    void turnKnob()
    {
        const auto& [high, mid, low] = voiceVolumeAtUnit;
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, high, mid, low, 99, 0xF7});
        });
    }
    unsigned char knob() { return framework.unit.memory().read(voiceVolumeAtUnit, 0, 1)[0]; }
    void holdDumpsBack()
    {
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = [this](auto message) {
                if (ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data()))
                    late.emplace_back(message.begin(), message.end());
                else
                    toEditor(message);
            };
        });
    }
    void letDumpsCome()
    {
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = toEditor;
            std::ranges::for_each(late, toEditor);
        });
        letPass(500);
    }
    // Whatever follows has happened then: the editor has twice sent nothing for a while.
    void wakeUp()
    {
        starts.clear();
        ++hoursAsleep;
        int quietTimes = 0;
        for (int time = 0; time < 200 && quietTimes < 2; ++time) {
            framework.forgetSent();
            sendParameterRequest(memory, kPresence);
            letPass(300);
            memory.flushReceiveQueue();
            quietTimes = framework.sent().empty() ? quietTimes + 1 : 0;
        }
        EXPECT_EQ(quietTimes, 2);
    }
    bool isLost(SyncRows::Row what) { return !onlyInEditor(memory, what).isEmpty(); }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    const std::function<void(std::span<const unsigned char>)> toEditor = framework.toEditor;
    std::vector<MessageBytes> late;
    QSignalSpy starts{memory.applicationObject(), &ZebQObject::syncOffered};
};

} // namespace

TEST_F(AfterSleepTest, GoesOnWhereNobodyHasTouchedTheDevice)
{
    for (const bool voiceMode : {false, true}) {
        SCOPED_TRACE(voiceMode ? "voice mode" : "multi mode");
        if (voiceMode)
            goToVoiceMode();
        edit(memory, volume, 33, 0);
        edit(memory, voiceVolume, 44, 0);
        edit(memory, tuning, 7, 0);
        QByteArray before;
        memory.saveDocumentData(&before);
        wakeUp();
        EXPECT_TRUE(memory.isOnline());
        EXPECT_TRUE(starts.isEmpty());
        EXPECT_FALSE(isLost(SyncRows::Sound));
        EXPECT_FALSE(isLost(SyncRows::Global));
        QByteArray after;
        memory.saveDocumentData(&after);
        EXPECT_EQ(after, before);
        EXPECT_EQ(memory.canUndoRedo(true), S_OK);
        EXPECT_TRUE(memory.core().device.mayDiffer({8, 0})); // A voice was stored there at the panel meanwhile.
    }
}

TEST_F(AfterSleepTest, FindsADeviceAnewThatWasSwitchedOff)
{
    QSignalSpy gone(memory.applicationObject(), &ZebQObject::selfJob);
    edit(memory, volume, 33, 2);
    switchOffAndOn();
    wakeUp();
    EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
    EXPECT_EQ(starts.size(), 1);
    EXPECT_EQ(gone.size(), 1); // else people would be asked each morning
    EXPECT_TRUE(isLost(SyncRows::Sound));
    EXPECT_EQ(memory.value(volume, 2), 33);
}

// It comes back at its first part, and tells no part as long as somebody stays there.
TEST_F(AfterSleepTest, KnowsWhosePartIsTurnedAtADeviceThatWasSwitchedOff)
{
    const int own = memory.value(voiceVolume, 1);
    for (const int value : {own - 1, own})
        memory.setValue(voiceVolume, value, 1);
    switchOffAndOn();
    wakeUp();
    ASSERT_TRUE(memory.isOnline());
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(voiceVolumeAtUnit, 0, MessageBytes{99}); });
    EXPECT_TRUE(waitUntil([&] { return memory.value(voiceVolume, 0) == 99; }));
    EXPECT_EQ(memory.value(voiceVolume, 1), own);
}

TEST_F(AfterSleepTest, FollowsAKnobThatSomebodyTurnsBeforeTheDeviceHasAnswered)
{
    ++hoursAsleep;
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(voiceVolumeAtUnit, 0, MessageBytes{99}); });
    memory.flushReceiveQueue();
    wakeUp();
    EXPECT_EQ(memory.value(voiceVolume, 0), 99);
    EXPECT_TRUE(memory.isOnline());
    EXPECT_TRUE(starts.isEmpty());
}

// Other work that is stored nowhere is asked about, whatever would begin by itself.
TEST_F(AfterSleepTest, LeavesWhatSomebodyHasTurnedAtTheDevice)
{
    framework.preferences.setValue(Preference::syncWhenFound, 1);
    framework.preferences.setValue(Preference::syncSound + 1, ZebEditorMidi::PcToDevice);
    turnKnob();
    wakeUp();
    EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
    EXPECT_EQ(starts.size(), 1);
    EXPECT_TRUE(isLost(SyncRows::Sound));
    EXPECT_EQ(knob(), 99);
}

TEST_F(AfterSleepTest, NamesOnlyWhatDiffers)
{
    memory.setValue(footSwitch, memory.value(footSwitch) + 1);
    turnKnob();
    wakeUp();
    EXPECT_EQ(starts.size(), 1);
    EXPECT_TRUE(isLost(SyncRows::Sound));
    EXPECT_FALSE(isLost(SyncRows::Global));
}

// Also in a part where the device had a voice of its own before.
TEST_F(AfterSleepTest, LeavesWhatSomebodyHasTurnedAfterSwitchingOn)
{
    QSignalSpy unasked(memory.applicationObject(), &ZebQObject::syncDialogStart);
    framework.preferences.setValues({{Preference::syncWhenFound, 1}, {Preference::syncSound, 1}}); // to the device
    memory.core().device.notePlaysUnknownSound(KnownDevice::voice(0, false));
    edit(memory, volume, 33, 2);
    edit(memory, tuning, 7, 0);
    switchOffAndOn();
    turnKnob();
    wakeUp();
    EXPECT_EQ(starts.size(), 1);
    EXPECT_TRUE(unasked.isEmpty());
    EXPECT_TRUE(isLost(SyncRows::Global));
}

TEST_F(AfterSleepTest, TakesNoEditForAnotherSound)
{
    const auto toUnit = framework.toUnit;
    int requests = 0;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&](auto message) {
            const bool isForMulti = (message[2] & 0xF0) == 0x20 && message[6] == kEditedMultiHeader.mid;
            const int own = memory.value(volume, 2);
            if (isForMulti && requests++ == 0)
                memory.setValue(volume, own - 1, 2);
            toUnit(message);
            memory.setValue(volume, own, 2);
        };
    });
    wakeUp();
    framework.atUnit([&](SimulatedUnit&) { framework.toUnit = toUnit; });
    EXPECT_GT(requests, 0);
    EXPECT_TRUE(memory.isOnline());
}

TEST_F(AfterSleepTest, GoesOnWhereSomebodyChoosesVoicesMeanwhile)
{
    const auto toUnit = framework.toUnit;
    constexpr unsigned char lastChosen = 4;
    unsigned char chosen = 0;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&, isOfLook = true](auto message) mutable {
            if (isRequestFor(kPartVoiceHeader.plusLow(2), message) && chosen < lastChosen
                && std::exchange(isOfLook, !isOfLook)) { // else the editor asks for what was chosen
                const unsigned char program[] = {63, 0, ++chosen};
                for (unsigned char low = 0; low < std::size(program); ++low)
                    framework.unit.setValue(kPartBankSelectMsb.plusMid(2).plusLow(low), 0, {&program[low], 1});
            }
            toUnit(message);
        };
    });
    wakeUp();
    framework.atUnit([&](SimulatedUnit&) { framework.toUnit = toUnit; });
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber", 2), lastChosen);
    EXPECT_TRUE(memory.isOnline());
    EXPECT_TRUE(starts.isEmpty());
}

TEST_F(AfterSleepTest, GoesOnWhereBothHadSoundsOfTheirOwn)
{
    turnKnob();
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    framework.preferences.setValues({}); // both sides keep theirs
    ASSERT_TRUE(framework.goOnline());
    wakeUp();
    EXPECT_TRUE(memory.isOnline());
    EXPECT_TRUE(starts.isEmpty());
    EXPECT_TRUE(isLost(SyncRows::Sound));
}

TEST_F(AfterSleepTest, LooksForEditedSettingsToo)
{
    for (const bool voiceMode : {false, true}) {
        SCOPED_TRACE(voiceMode ? "voice mode" : "multi mode");
        if (voiceMode)
            goToVoiceMode();
        for (const ValueAddress setting : {tuning, footSwitch}) {
            const int own = memory.value(setting) + 1;
            memory.setValue(setting, own);
            wakeUp();
            EXPECT_TRUE(memory.isOnline());
            EXPECT_FALSE(isLost(SyncRows::Global));
            EXPECT_EQ(memory.value(setting), own);

            const SimulatedUnit::Mode mode = framework.unit.mode();
            framework.atUnit([&](SimulatedUnit& unit) {
                unit.switchOff();
                unit.switchOn();
                framework.toEditor = [](auto) {};
                unit.chooseMode(mode);
                framework.toEditor = toEditor;
            });
            wakeUp();
            EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
            EXPECT_TRUE(isLost(SyncRows::Global));
            EXPECT_EQ(memory.value(setting), own);
            ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
        }
    }
}

TEST_F(AfterSleepTest, KnowsWhatTheDeviceMayHaveForgottenWhileTheEditorWasOffline)
{
    edit(memory, volume, 33, 2);
    memory.setValue("kEditorState/kOnline", DeviceAnswers); // as after a click on "Online"
    EXPECT_FALSE(isLost(SyncRows::Sound));
    QSignalSpy news(memory.applicationObject(), &ZebQObject::deviceSoundChanged); // for a window that tells it
    wakeUp();
    EXPECT_TRUE(isLost(SyncRows::Sound));
    EXPECT_FALSE(news.isEmpty());
}

// It comes back in multi mode.
TEST_F(AfterSleepTest, KnowsWhatTheDeviceLacksInItsMode)
{
    edit(memory, volume, 33, 2);
    goToVoiceMode();
    memory.setValue("kEditorState/kOnline", DeviceAnswers); // as after a click on "Online"
    switchOffAndOn();
    wakeUp();
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix");
}

TEST_F(AfterSleepTest, FollowsTheDeviceToItsMode)
{
    edit(memory, volume, 33, 2);
    switchOffAndOn();
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toEditor = [](auto) {};
        unit.chooseMode(SimulatedUnit::VoiceMode);
        framework.toEditor = toEditor;
    });
    wakeUp();
    EXPECT_TRUE(memory.isVoiceMode());
    EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
    EXPECT_EQ(starts.size(), 1);
    memory.setValue("kEditorState/kMode", MultiMode);
    ASSERT_TRUE(waitUntil([&] { return !memory.isVoiceMode(); }));
    EXPECT_TRUE(isLost(SyncRows::Sound));
}

TEST_F(AfterSleepTest, HearsThatTheDeviceHasTheModeThatPeopleChooseMeanwhile)
{
    holdDumpsBack();
    wakeUp();
    memory.setValue("kEditorState/kMode", VoiceMode);
    EXPECT_TRUE(waitUntil([&] { return !memory.core().chosenMode.isUnconfirmed(); }));
    letDumpsCome();
}

// Also where the look has ended before it knew all.
TEST_F(AfterSleepTest, FollowsSettingsOfTheDeviceAfterwards)
{
    goToVoiceMode();
    for (const bool isSwitchedOff : {true, false}) {
        SCOPED_TRACE(isSwitchedOff ? "in its other mode" : "offline meanwhile");
        memory.setValue(footSwitch, memory.value(footSwitch) + 1);
        if (isSwitchedOff)
            switchOffAndOn();
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = [&](auto message) {
                toEditor(message);
                if (message[5] == kSettingsHigh && message[7] == kFsAssign.low && !isSwitchedOff)
                    memory.setValue("kEditorState/kOnline", DeviceAnswers); // as after a click on "Online"
            };
        });
        wakeUp();
        framework.atUnit([&](SimulatedUnit&) { framework.toEditor = toEditor; });
        EXPECT_FALSE(memory.isOnline());
        ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
        framework.atUnit([](SimulatedUnit& unit) { unit.setValue(kFsAssign, 0, MessageBytes{20}); });
        EXPECT_TRUE(waitUntil([&] { return memory.value(footSwitch) == 20; }));
    }
}

TEST_F(AfterSleepTest, FollowsSettingsThatSomebodyTurnsMeanwhile)
{
    for (const bool getsLost : {false, true}) {
        SCOPED_TRACE(getsLost ? "the answer gets lost" : "just after the answer");
        memory.setValue(footSwitch, 30);
        bool isAnswered = false;
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = [&](auto message) {
                const bool isFirst =
                    message[5] == kSettingsHigh && message[7] == kFsAssign.low && !std::exchange(isAnswered, true);
                if (!isFirst || !getsLost)
                    toEditor(message);
                if (isFirst && !getsLost)
                    framework.unit.setValue(kFsAssign, 0, MessageBytes{20});
            };
        });
        wakeUp();
        if (getsLost) {
            EXPECT_TRUE(waitUntil([&] { return !isLost(SyncRows::Global); }));
            framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(kFsAssign, 0, MessageBytes{20}); });
        }
        EXPECT_TRUE(waitUntil([&] { return memory.value(footSwitch) == 20; }));
        framework.atUnit([&](SimulatedUnit&) { framework.toEditor = toEditor; });
    }
}

// The first key has the address of the whole tuning.
TEST_F(AfterSleepTest, FollowsATuningThatSomebodyChangesMeanwhile)
{
    const auto toUnit = framework.toUnit;
    memory.setValue(tuning, memory.value(tuning) + 1);
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&, isTuned = false](auto message) mutable {
            if (isRequestFor(kMicroTunings[0], message) && !std::exchange(isTuned, true))
                framework.unit.setValue(kMicroTunings[0], 0, MessageBytes{0, 50});
            toUnit(message);
        };
    });
    wakeUp();
    EXPECT_EQ(memory.value("kSystemMicroTuningParam8/kKeyC"), 50);
}

// The window may need the device, and what has been asked for before it opened comes while it is there.
TEST_F(AfterSleepTest, WaitsForPeopleInAWindow)
{
    holdDumpsBack();
    const int own = memory.value(voiceVolume, 0);
    turnKnob();
    wakeUp();
    ASSERT_FALSE(late.empty());
    auto window = std::make_unique<QObject>();
    memory.holdSync(*window);
    letPass(500);
    letDumpsCome();
    EXPECT_TRUE(memory.isOnline());
    EXPECT_EQ(memory.value(voiceVolume, 0), own);
    window.reset();
    EXPECT_TRUE(waitUntil([&] { return !memory.isOnline(); }));
    EXPECT_EQ(memory.value(voiceVolume, 0), own);
}

TEST_F(AfterSleepTest, KnowsNothingBeforeItHasLooked)
{
    edit(memory, volume, 33, 2);
    switchOffAndOn();
    QObject window;
    memory.holdSync(window);
    wakeUp();
    EXPECT_TRUE(memory.isOnline());
    memory.setValue("kEditorState/kOnline", DeviceAnswers); // as after a click on "Online"
    EXPECT_TRUE(isLost(SyncRows::Sound));
}

TEST_F(AfterSleepTest, TakesNoAnswerThatComesWhenTheDeviceIsBack)
{
    edit(memory, volume, 33, 2);
    switchOffAndOn();
    holdDumpsBack();
    wakeUp();
    ASSERT_FALSE(late.empty());
    memory.core().presence.goOffline(); // as after a long silence
    ASSERT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") == DeviceAnswers; }));
    letDumpsCome();
    EXPECT_EQ(memory.value(volume, 2), 33);
}

// What somebody had chosen at the device before is not wanted any more.
TEST_F(AfterSleepTest, KeepsADocumentThatPeopleOpenMeanwhile)
{
    const int own = memory.value(voiceVolume, 2) - 1;
    memory.setValue(voiceVolume, own, 2);
    QByteArray document;
    QDataStream saved(&document, QIODevice::WriteOnly);
    ASSERT_EQ(memory.applicationObject()->DSL_saveViaStream(saved, 0), S_OK);
    holdDumpsBack();
    wakeUp();
    framework.chooseAtUnit(2, {63, 0, 9});
    QDataStream opened(document);
    ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(opened, 0), S_OK);
    letDumpsCome();
    EXPECT_EQ(memory.value(voiceVolume, 2), own);
}

TEST_F(AfterSleepTest, TakesNoAnswerThatIsRepeatedOnItsWay)
{
    goToVoiceMode();
    const int own = memory.value(voiceVolume, 0);
    framework.repeatMessages();
    turnKnob();
    wakeUp();
    EXPECT_EQ(starts.size(), 1);
    EXPECT_EQ(memory.value(voiceVolume, 0), own);
}

TEST_F(AfterSleepTest, GoesOnWhereAnswersAreRepeatedOnTheirWay)
{
    framework.repeatMessages();
    wakeUp();
    EXPECT_TRUE(memory.isOnline());
    EXPECT_TRUE(starts.isEmpty());
}
