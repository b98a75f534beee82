#include <gtest/gtest.h>

#include <QSignalSpy>

#include "cma/tables/message_blocks.h"
#include "cma/tables/parameter_indexes.h"
#include "console/device/device_requests.h"
#include "console/device/identity_request.h"
#include "console/tests/simulated_device.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

namespace {

using DeviceAddress::kPartVolume;
using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};

// Holds back what the unit says, from its first report of its mode on.
class SlowUnit {
public:
    explicit SlowUnit(ConnectedFramework& framework) : m_framework(framework), m_deliver(framework.toEditor)
    {
        framework.atUnit([this](SimulatedUnit&) {
            m_framework.toEditor = [this](auto message) {
                if (isSilent || (message[2] == 0x10 && message[5] == 0x0A && message[7] == 0x01)) {
                    isSilent = true;
                    m_waiting.emplace_back(message.begin(), message.end());
                } else {
                    m_deliver(message);
                }
            };
        });
    }
    ~SlowUnit()
    {
        m_framework.atUnit([this](SimulatedUnit&) {
            m_framework.toEditor = m_deliver;
            std::ranges::for_each(m_waiting, m_deliver);
        });
    }
    Q_DISABLE_COPY_MOVE(SlowUnit)

    std::atomic<bool> isSilent = false;

private:
    ConnectedFramework& m_framework;
    const std::function<void(std::span<const unsigned char>)> m_deliver;
    std::vector<MessageBytes> m_waiting;
};

} // namespace

TEST(Device, IsFoundAndLost)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") == DeviceAnswers; }));
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(memory.value("kEditorState/kModeOnHardwareSide"), SimulatedUnit::MultiMode);

    framework.atUnit([&](SimulatedUnit&) {
        sendParameterRequest(memory, DeviceAddress::kPresence); // Its answer is handled after this function.
        framework.toUnit = [](auto) {};                         // the cable is pulled out
        memory.applicationObject()->heartBeatTimeOut();
        EXPECT_TRUE(memory.isOnline()) << "it has a second period";
        memory.applicationObject()->heartBeatTimeOut();
        EXPECT_EQ(memory.value("kEditorState/kOnline"), Offline);
    });
    EXPECT_FALSE(waitUntil([&] { return memory.value("kEditorState/kOnline") != Offline; }, 50));
}

TEST(Device, IsNotLostWhileTheEditorIsBusy)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    CIdentityRequest& identity = *memory.identityRequest();
    const QSignalSpy errors(&identity, &CIdentityRequest::emitTimeOutErr);
    framework.atUnit([&](SimulatedUnit&) { // no other thread gets the lock
        identity.startPresenceCheck();
        for (int period = 0; period < 4; ++period) {
            memory.applicationObject()->heartBeatTimeOut();
            QMetaObject::invokeMethod(&identity, "activeSenseTimeOut");
        }
        identity.stop();
    });
    EXPECT_TRUE(memory.isOnline());
    EXPECT_EQ(errors.count(), 0);
}

TEST(Device, IsGoneAtOnceWithItsPorts)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; });
    CDataSyncManager& transfer = *memory.dataSyncManager();
    transfer.settings[1] = {DeviceToPc, true};
    ASSERT_TRUE(transfer.start());
    Bulk::Error error = Bulk::NoError;
    QObject::connect(&transfer, &CSyncManager::syncError, [&](Bulk::Error reported) { error = reported; });
    memory.applicationObject()->devicePortsLost();
    EXPECT_EQ(memory.value("kEditorState/kOnline"), Offline);
    EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    EXPECT_EQ(error, Bulk::PortsNotAssigned) << "no answer is waited for";
}

TEST(Device, ValuesTravelBothWaysWhileOnline)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(partVolume, 11, 3);
    EXPECT_NE(framework.unit.memory().read(kPartVolume.plusMid(3), 0, 1)[0], 11) << "offline nothing is sent";

    ASSERT_TRUE(framework.goOnline());
    memory.setValue(partVolume, 12, 3);
    EXPECT_EQ(framework.unit.memory().read(kPartVolume.plusMid(3), 0, 1)[0], 12);

    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(kPartVolume.plusMid(3), 0, MessageBytes{13}); });
    EXPECT_TRUE(waitUntil([&] { return memory.value(partVolume, 3) == 13; }));
}

TEST(Device, HasTheStarsOfTheSameCategories)
{
    constexpr int bank = 3;
    constexpr ZebEditorMidi::Address marks = DeviceAddress::kPresetFavorites[bank];
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const struct {
        bool first;
        bool second;
        unsigned char atUnit;
    } rows[] = {{true, false, 2}, {false, true, 3}, {true, true, 1}, {false, false, 0}};
    for (const auto& [first, second, atUnit] : rows) {
        memory.setVoiceFavorite(bank, 12, first, second);
        EXPECT_EQ(framework.unit.memory().read(marks, 0, 128)[12], atUnit);

        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(marks.plusLow(13), 0, MessageBytes{atUnit}); });
        memory.flushReceiveQueue();
        bool hasFirst = !first;
        bool hasSecond = !second;
        memory.voiceInformation(bank, 13, &hasFirst, &hasSecond);
        EXPECT_EQ(std::pair(hasFirst, hasSecond), std::pair(first, second));
    }
}

TEST(Device, EditsOfVoicesBelongToThePartThatWasEditedLast)
{
    constexpr ValueAddress volume{"kVoiceCommonParam8/kVolume"};
    constexpr ZebEditorMidi::Address volumeAtUnit{0x40, 0x00, 0x40};
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const auto editAtUnit = [&](int part, unsigned char value) {
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(volumeAtUnit, part, MessageBytes{value}); });
        EXPECT_TRUE(waitUntil([&] { return memory.value(volume, part) == value; })) << part;
    };
    editAtUnit(3, 21);
    memory.setValue(volume, 22, 5);
    editAtUnit(5, 23);
    EXPECT_EQ(memory.value(volume, 3), 21);
}

TEST(Device, EditsBelongToThePartThatWasSelectedAtTheDeviceBefore)
{
    constexpr ValueAddress volume{"kVoiceCommonParam8/kVolume"};
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    const int others = memory.value(volume, 0);
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 2);
    framework.atUnit([](SimulatedUnit& unit) {
        unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0D, 0x00, 0x00, 0x05, 0xF7});
    });
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([](SimulatedUnit& unit) {
        unit.receive(MessageBytes{0xF0, 0x43, 0x40, 0x7F, 0x03, 0x40, 0x00, 0x40, 0x15, 0xF7}); // of the part it has
        unit.setValue({0x40, 0x00, 0x40}, 5, MessageBytes{0x16});
    });
    EXPECT_TRUE(waitUntil([&] { return memory.value(volume, 5) == 0x16; }));
    EXPECT_EQ(memory.value(volume, 2), 0x15) << "the one that is selected here";
    EXPECT_EQ(memory.value(volume, 0), others);
}

TEST(Device, BringsTheValuesOfAnEffectThatIsChosenThere)
{
    using enum SimulatedUnit::Mode;
    constexpr ValueAddress reverb{"kMultiReverbParam16/kTemplateNumber"};
    constexpr ValueAddress chorus{"kMultiChorusParam16/kTemplateNumber"};
    constexpr ValueAddress master{"kMultiMasterEffectParam16/kTemplateNumber"};
    constexpr ValueAddress insertion{"kVoiceInsertionBlockParam16/kTemplateNumber"};
    const struct {
        SimulatedUnit::Mode mode;
        unsigned char high, mid; // of the effect's addresses
        MessageBytes type;
        ValueAddress preset;
        int part = 0;
    } effects[] = {
        {MultiMode, 0x36, 0x01, {0x01, 0x02}, reverb}, {MultiMode, 0x36, 0x02, {0x01, 0x12}, chorus},
        {MultiMode, 0x36, 0x11, {0x0B, 0x00}, master}, {MultiMode, 0x40, 0x03, {0x01, 0x30}, insertion, 5},
        {VoiceMode, 0x40, 0x01, {0x01, 0x02}, reverb}, {VoiceMode, 0x40, 0x02, {0x01, 0x12}, chorus},
        {VoiceMode, 0x00, 0x21, {0x0B, 0x00}, master}, {VoiceMode, 0x40, 0x04, {0x01, 0x30}, insertion.ofElement(1)},
    };
    for (const auto& [mode, high, mid, type, preset, part] : effects) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        framework.atUnit([mode](SimulatedUnit& unit) { unit.chooseMode(mode); });
        memory.setValue("kEditorState/kMode", mode);
        ASSERT_TRUE(framework.goOnline());
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue({high, mid, 0x00}, part, type);
            unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, high, mid, 0x02, 1, 0xF7});
            unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, high, mid, 0x03, 0, 3, 0xF7});
        });
        EXPECT_TRUE(waitUntil([&] { return memory.value(preset.next(1), part) == 3; }))
            << "effect " << std::hex << int{high} << ' ' << int{mid};
        EXPECT_EQ(memory.value(preset, part), 1);
    }
}

TEST(Device, IsAskedOnlyForTheLastEffectThatADialRunsThrough)
{
    constexpr unsigned char types = 20;
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    framework.forgetSent();
    framework.atUnit([&](SimulatedUnit& unit) {
        for (unsigned char i = 0; i < types; ++i)
            unit.setValue({0x36, 0x01, 0x00}, 0, MessageBytes{0x01, static_cast<unsigned char>(i % 3)});
    });
    const auto requests = [&](unsigned char low) {
        return std::ranges::count(framework.sent(), MessageBytes{0xF0, 0x43, 0x30, 0x7F, 0x03, 0x36, 0x01, low, 0xF7});
    };
    constexpr unsigned char lastParameter = 0x21;
    EXPECT_TRUE(waitUntil([&] { return requests(lastParameter) > 0; }));
    letPass(200);
    EXPECT_LT(requests(lastParameter), types / 2);
}

TEST(Device, PlaysNoPhraseOnWhenTheConnectionEnds)
{
    static constexpr ValueAddress mode{"kEditorState/kMode"};
    const struct {
        const char* end;
        std::function<void(ConnectedFramework&)> happen;
        bool playsOn;
    } cases[] = {
        {"offline", [](auto& all) { all.memory().setValue("kEditorState/kOnline", DeviceAnswers); }, false},
        {"a new document",
         [](auto& all) {
             all.memory().applicationObject()->DSL_noteUnchanged(); // Otherwise, the user would be asked.
             EXPECT_EQ(all.memory().applicationObject()->DSL_newSession(), S_OK);
         },
         false},
        {"the program ends", [](auto& all) { all.memory().MAPI_associate(nullptr, nullptr, 0, nullptr); }, false},
        {"another mode", [](auto& all) { all.memory().setValue(mode, VoiceMode); }, true},
        {"another mode of the device",
         [](auto& all) {
             all.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
             EXPECT_TRUE(waitUntil([&] { return all.memory().value(mode) == VoiceMode; }));
         },
         true},
    };
    for (const auto& [end, happen, playsOn] : cases) {
        ConnectedFramework framework;
        ASSERT_TRUE(framework.goOnline());
        const auto isPlaying = [&] {
            MessageBytes audition;
            framework.atUnit(
                [&](SimulatedUnit& unit) { audition = unit.memory().read(DeviceAddress::kAudition, 0, 1); });
            return audition[0] != 0;
        };
        framework.memory().setValue("kAuditionParam8/kSwitch", 1);
        EXPECT_TRUE(isPlaying());
        happen(framework);
        EXPECT_EQ(isPlaying(), playsOn) << end;
        EXPECT_EQ(framework.memory().value("kAuditionParam8/kSwitch"), playsOn) << end;
    }
}

TEST(Device, APartTakesTheSameSettingsFromItsNewVoiceAtBothSides)
{
    constexpr int part = 3;
    constexpr int userBank = 8;
    using namespace CMA::PartParam8;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    constexpr struct {
        ValueAddress address;
        int value;
    } stored[] = {{"kMultiPartParam8/kPartMode", 0},
                  {"kMultiPartParam8/kPortamentoSwitch", 1},
                  {"kMultiPartParam8/kPortamentoTime", 99},
                  {"kMultiPartParam8/kPortamentoMode", 0},
                  {"kMultiPartParam8/kFilterCutoffFrequency", 11},
                  {"kMultiPartParam8/kAegReleaseTime", 22}};
    for (const auto& [address, value] : stored)
        memory.setValue(address, value, 1);
    memory.setValue("kMultiPartParam8/kFegSustainLevel", 33, part);
    ASSERT_EQ(memory.storePartVoice(1, userBank, 3), S_OK);

    const auto differences = [&] {
        std::vector<unsigned> indexes;
        const std::lock_guard lock(*memory.mutex());
        for (unsigned index = kPartMode; index <= kFilterResonanceWidth; ++index) {
            if (index == kDetune || (index >= kReceiveControlChange && index <= kReceiveAssignableSwitch2))
                continue; // they share their bytes with others
            const auto address = CMA::messageBlocks::multiPartParam8.multi[index]->plusMid(part);
            const ValueAddress value = ValueAddress("kMultiPartParam8/kPartSwitch").next(static_cast<int>(index));
            if (framework.unit.memory().read(address, 0, 1)[0] != memory.value(value, part))
                indexes.push_back(index);
        }
        return indexes;
    };
    const auto arpeggioAtUnit = [&] {
        const std::lock_guard lock(*memory.mutex());
        const auto address = CMA::messageBlocks::arpeggioPartParam16.multi[0]->plusMid(part);
        const MessageBytes type = framework.unit.memory().read(address, 0, 2);
        return type[0] * 128 + type[1];
    };
    for (const int takesAll : {0, 1}) {
        memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", takesAll, part);
        for (const auto& [lsb, program] : {std::pair(0x08, 3), {0x20, 2}, {0x08, 3}, {0x01, 40}}) {
            for (const bool atUnit : {true, false}) {
                SCOPED_TRACE(testing::Message() << takesAll << " " << lsb << " " << atUnit);
                if (atUnit) {
                    framework.atUnit([&](SimulatedUnit& unit) {
                        const int voice[] = {0x3F, lsb, program};
                        for (int low = 0; low < 3; ++low)
                            unit.setValue(DeviceAddress::kPartBankSelectMsb.plusMid(part).plusLow(low), 0,
                                          MessageBytes{static_cast<unsigned char>(voice[low])});
                    });
                } else {
                    memory.changePartProgram(part, 0x3F, lsb, program, true, false);
                }
                EXPECT_TRUE(waitUntil([&] {
                    return memory.value("kMultiPartVoice/kBankSelectLsb", part) == lsb
                           && !memory.core().voiceChanges.isPending(part);
                }));
                EXPECT_EQ(differences(), std::vector<unsigned>());
                EXPECT_EQ(arpeggioAtUnit(), memory.value("kArpeggioPartParam16/kAssignTypeSf1", part));
            }
        }
    }
}

// The voice has not all of them: a kit has no mode.
TEST(Device, APartKeepsItsSettingsWhenItsVoiceIsStoredAtEitherSide)
{
    constexpr int part = 3;
    constexpr ValueAddress partMode{"kMultiPartParam8/kPartMode"};
    const auto partModeAtUnit = CMA::messageBlocks::multiPartParam8.multi[CMA::PartParam8::kPartMode]->plusMid(part);
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    ASSERT_EQ(memory.changePartProgram(part, 0x3F, 0x20, 2, true, false), S_OK);
    memory.setValue(partMode, 0, part);
    for (const bool atUnit : {true, false}) {
        if (atUnit)
            framework.storeAtUnit(part, {0x28, 5});
        else
            EXPECT_EQ(memory.storePartVoice(part, 14, 6), S_OK);
        EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber", part), atUnit ? 5 : 6);
        EXPECT_EQ(memory.value(partMode, part), 0) << atUnit;
        EXPECT_EQ(framework.unit.memory().read(partModeAtUnit, 0, 1)[0], 0) << atUnit;
    }
}

TEST(Device, TheMultiComesAndGoesAsAWhole)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([](SimulatedUnit& unit) {
        unit.setValue({0x36, 0, 0}, 0, MessageBytes{'N', 'e', 'w'});
        unit.setValue(kPartVolume.plusMid(15), 0, MessageBytes{99});
    });
    memory.setValue(partVolume, 5, 15);

    EXPECT_EQ(framework.synchronise({0, 1}, DeviceToPc), 100);
    EXPECT_EQ(memory.value(partVolume, 15), framework.unit.memory().read(kPartVolume.plusMid(15), 0, 1)[0]);

    memory.setValue(partVolume, 6, 15);
    EXPECT_EQ(framework.synchronise({0, 1}, PcToDevice), 100);
    EXPECT_EQ(framework.unit.memory().read(kPartVolume.plusMid(15), 0, 1)[0], 6);
    EXPECT_TRUE(memory.isTransferFree());
}

// People may just be choosing the other direction.
TEST(Device, IsNotSynchronisedByItselfWhilePeopleAnswerAWindow)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") == DeviceAnswers; }));
    memory.setValue("kMultiPartParam8/kVolume", 33); // an edit; in an untouched session, the window asks first
    memory.setMenuBarDisabled(true);
    memory.startSync(true, false);
    EXPECT_TRUE(memory.isTransferFree());
    memory.setMenuBarDisabled(false);
    EXPECT_TRUE(waitUntil([&] { return memory.isOnline(); }));
}

TEST(Device, HasTheModeThatWasChosenLastAlthoughItStillAnswersAboutAnother)
{
    const struct {
        bool startsOnline; // or has only been found
        std::vector<EditorMode> chosen;
    } rows[] = {{false, {VoiceMode}},
                {false, {VoiceMode, MultiMode}},
                {true, {VoiceMode, MultiMode}},
                {true, {VoiceMode, MultiMode, VoiceMode}}};
    for (const auto& [startsOnline, chosen] : rows) {
        std::atomic<int> jumps = 0; // counted by a thread of the framework
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(!startsOnline || framework.goOnline());
        {
            const SlowUnit unit(framework);
            if (!startsOnline) {
                memory.startSync(true, true);
                ASSERT_TRUE(waitUntil([&] { return unit.isSilent.load(); }));
            }
            for (const EditorMode mode : chosen)
                memory.setValue("kEditorState/kMode", mode);
            EXPECT_EQ(framework.unit.mode(), int(chosen.back())) << "it is told at once";
            QObject::connect(memory.receiver(), &CMidiReceive::parameterChangeReceive,
                             [&] { jumps += memory.value("kEditorState/kMode") != chosen.back(); });
        }
        ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree() && !memory.core().chosenMode.isUnconfirmed(); }));
        ASSERT_TRUE(memory.isOnline() || framework.goOnline());
        EXPECT_EQ(framework.unit.mode(), int(chosen.back()));
        EXPECT_EQ(memory.value("kEditorState/kMode"), chosen.back());
        EXPECT_EQ(jumps, 0);
        EXPECT_TRUE(waitUntil([&] { return memory.isVoiceMode() == (chosen.back() == VoiceMode); }));
    }
}

TEST(Device, IsToldByTheSynchronisationWhichModeWasChosen)
{
    for (const bool wentOffline : {false, true}) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        const auto toUnit = framework.toUnit;
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; }); // nothing arrives
        for (const EditorMode mode : {VoiceMode, MultiMode, VoiceMode})
            memory.setValue("kEditorState/kMode", mode);
        if (wentOffline)
            memory.setValue("kEditorState/kOnline", Offline);
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = toUnit; });
        ASSERT_EQ(framework.unit.mode(), SimulatedUnit::MultiMode);

        ASSERT_TRUE(framework.goOnline());
        const int expected = wentOffline ? MultiMode : VoiceMode;
        EXPECT_EQ(framework.unit.mode(), expected);
        EXPECT_EQ(memory.value("kEditorState/kMode"), expected);
        EXPECT_FALSE(memory.core().chosenMode.isUnconfirmed());
    }
}

TEST(Device, IsFollowedIntoItsModeByABusyMachine)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    framework.preferences.setValue(Preference::syncSound, 1);
    framework.preferences.setValue(Preference::syncSound + 1, ZebEditorMidi::DeviceToPc);
    memory.MAPI_setUpdatesEnabled(false); // the windows hear of the mode when it is all over
    memory.autoSyncManager()->takeSettings(true);
    ASSERT_TRUE(memory.autoSyncManager()->start());
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    EXPECT_TRUE(memory.isOnline() && memory.isVoiceMode());
    memory.MAPI_setUpdatesEnabled(true);
    letPass(100);
    EXPECT_TRUE(memory.isOnline());
}

TEST(Device, KeepsItsModeWhenADocumentOfTheOtherIsOpened)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    setEditorMode(memory.core(), VoiceMode);
    QByteArray document;
    ASSERT_TRUE(memory.saveDocumentData(&document));
    setEditorMode(memory.core(), MultiMode);

    ASSERT_TRUE(framework.goOnline());
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    ASSERT_TRUE(memory.loadDocumentData(document));
    EXPECT_EQ(memory.value("kEditorState/kMode"), VoiceMode);
    EXPECT_EQ(framework.unit.mode(), SimulatedUnit::MultiMode);
    EXPECT_FALSE(memory.core().chosenMode.isUnconfirmed());
}
