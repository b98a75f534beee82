#include <gtest/gtest.h>

#include <csignal>
#include <deque>
#include <thread>

#include <QApplication>
#include <QMessageBox>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTimer>

#include "cma/models/voice_banks.h"
#include "com/task_memory.h"
#include "console/assistants/voice_slot.h"
#include "console/device/synchronous_bulk_sender.h"
#include "console/frame/meter_notifier.h"
#include "console/sync/sync_managers.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "include/progress_handler.h"

// Transfers of many messages, and what the device does by itself.

namespace {

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress voiceName{"kVoiceCommon/kName"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"}; // of a voice's first element

MessageBytes bytes(std::initializer_list<int> values)
{
    return MessageBytes(values.begin(), values.end());
}

// How often the editor has asked for the first sound of this kind.
int requestsOf(ConnectedFramework& framework, int kind)
{
    const MessageBytes request = bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, kind, 0x00, 0xF7});
    return static_cast<int>(std::ranges::count(framework.sent(), request));
}

// The host's side of a recall, which runs on a thread of the host's.
class Recall : public IMPClientProgressHandler {
public:
    explicit Recall(EditorMemory& memory, bool cancelled = false)
        : m_memory(memory), m_cancelled(cancelled), m_thread([this, &memory] {
              memory.MAPI_totalRecall(nullptr, false, 0, this, nullptr);
              ended = true;
          })
    {
    }
    ~Recall() { m_thread.join(); }

    HRESULT Progress(int, int value, int, const Q_UINT16* text) override
    {
        lastPercent = value;
        lastText = QString::fromUtf16(reinterpret_cast<const char16_t*>(text)).toStdString();
        if (std::exchange(m_cancelled, false))
            m_memory.MAPI_cancelRecall();
        return S_OK;
    }
    HRESULT Failed(int, HRESULT) override
    {
        failed = true;
        return S_OK;
    }

    std::atomic<int> lastPercent = -1;
    std::string lastText;
    std::atomic<bool> failed = false;
    std::atomic<bool> ended = false;

private:
    EditorMemory& m_memory;
    bool m_cancelled; // as soon as something is reported
    std::thread m_thread;
};

} // namespace

TEST(Transfers, RequestsGoOutOneReplyAtATime)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    std::vector<MessageBytes> requests;
    framework.toUnit = [&](auto message) {
        if ((message[2] & 0xF0) == 0x20)
            requests.emplace_back(message.begin() + 5, message.begin() + 8);
    };
    QSignalSpy progress(memory.applicationObject(), &ZebQObject::bulkProgress);
    QSignalSpy types(memory.applicationObject(), &ZebQObject::bulkTypeChange);
    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::Window));
    EXPECT_EQ(memory.startBulk(11), E_FAIL);
    ASSERT_EQ(memory.startBulk(Bulk::CurrentMulti), S_OK);

    EXPECT_EQ(memory.continueBulkReceive(), 0);
    EXPECT_EQ(requests, std::vector({bytes({0x0E, 0x5F, 0x00})}));
    EXPECT_EQ(memory.continueBulkReceive(), 0);
    ASSERT_EQ(requests.size(), 18u) << "the parts' voices are asked for together";
    EXPECT_EQ(requests[1], bytes({0x0E, 0x30, 0x00}));
    EXPECT_EQ(requests[17], bytes({0x0C, 0x31, 0x00}));
    for (int i = 0; i < 15; ++i)
        EXPECT_EQ(memory.continueBulkReceive(), 0);
    EXPECT_EQ(memory.continueBulkReceive(), 1);
    EXPECT_EQ(progress[0][0].toInt(), 5);
    EXPECT_EQ(progress.last()[0].toInt(), 100);
    EXPECT_EQ(types.count(), 1);
    memory.finishBulk();
    memory.releaseTransfer(TransferHolder::Window);
}

TEST(Transfers, WhatCannotBeSentEndsAsFailed)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    QSignalSpy errors(memory.applicationObject(), &ZebQObject::bulkError);
    QSignalSpy ends(memory.applicationObject(), &ZebQObject::bulkEnd);
    framework.devicePort.send = [](auto) { return false; };
    memory.startBulk(Bulk::CurrentVoice);
    EXPECT_EQ(memory.continueBulkSend(), 1);
    ASSERT_EQ(errors.count(), 1);
    EXPECT_EQ(errors[0][0].value<Bulk::Error>(), Bulk::SyncFailed);
    ASSERT_EQ(ends.count(), 1);
    EXPECT_FALSE(ends[0][0].toBool());
}

TEST(Transfers, EndOnlyOnceWhenTheLastMessageComesAfterAFailure)
{
    ConnectedFramework framework;
    ZebQObject& application = *framework.memory().applicationObject();
    QStringList heard;
    QObject::connect(&application, &ZebQObject::bulkError, [&](Bulk::Error error) { heard += QString::number(error); });
    QObject::connect(&application, &ZebQObject::bulkEnd, [&](bool done) { heard += done ? "done" : "failed"; });
    std::thread([&] { application.emitBulkError(Bulk::TimeOut); }).join();
    std::thread([&] { application.emitBulkEnd(true); }).join();
    QCoreApplication::processEvents();
    EXPECT_EQ(heard, QStringList({QString::number(Bulk::TimeOut), "failed"}));
}

TEST(Transfers, ADamagedLastDumpIsNoSuccess)
{
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    const auto deliver = framework.toEditor;
    framework.toEditor = [&](auto message) {
        MessageBytes damaged(message.begin(), message.end());
        if (damaged.size() > 12 && std::ranges::equal(std::span(damaged).subspan(7, 3), bytes({0x0C, 0x31, 0x0F})))
            damaged[damaged.size() - 2] ^= 1;
        deliver(damaged);
    };
    QSignalSpy errors(framework.memory().dataSyncManager(), &CSyncManager::syncError);
    EXPECT_LT(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
    ASSERT_EQ(errors.count(), 1);
    EXPECT_EQ(errors[0][0].value<Bulk::Error>(), Bulk::ChecksumError);
    EXPECT_TRUE(framework.memory().isTransferFree());
}

TEST(Transfers, ASoundThatLostADumpIsAskedForOnceMore)
{
    constexpr int firstVoice = 0x30;
    constexpr int multi = 0x5F;
    const struct {
        const char* name;
        std::vector<MessageBytes> lost; // one after the other
        int sound;
        bool succeeds;
    } rows[] = {
        {"a voice's element", {bytes({0x42, 0x00, 0x00})}, firstVoice, true},
        {"a voice's header", {bytes({0x0E, 0x30, 0x00})}, firstVoice, true},
        {"a voice's footer", {bytes({0x0F, 0x30, 0x00})}, firstVoice, true},
        {"a part of the multi", {bytes({0x37, 0x00, 0x00})}, multi, true},
        {"another part the second time", {bytes({0x37, 0x01, 0x00}), bytes({0x37, 0x00, 0x00})}, multi, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        framework.forgetSent();
        const auto deliver = framework.toEditor;
        std::size_t losses = 0;
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0D, 0x00, 0x00, 0x00, 0xF7}));
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x42, 0x00, 0x01, 0x00, 0x0B, 0xF7}));
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x00, 0x0E, 0x0C, 0xF7}));
            framework.toEditor = [&](auto message) {
                const bool isDump = message.size() >= 12 && message[2] == 0;
                if (isDump && losses < row.lost.size() && std::ranges::equal(message.subspan(7, 3), row.lost[losses]))
                    ++losses;
                else
                    deliver(message);
            };
        });
        EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc) == 100, row.succeeds);
        EXPECT_EQ(losses, row.lost.size());
        EXPECT_EQ(requestsOf(framework, row.sound), 2);
        EXPECT_EQ(memory.value(partVolume) == 12 && memory.value(cutoff) == 11, row.succeeds);
    }
}

TEST(Transfers, AVoiceThatLostItsEndBeforeSpoilsNone)
{
    ConnectedFramework framework;
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    ASSERT_TRUE(framework.goOnline());
    const auto deliver = framework.toEditor;
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toEditor = [&](auto message) {
            if (message[7] != DeviceAddress::kFooterHigh)
                deliver(message);
        };
        unit.receive(bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x2F, 0x00, 0xF7})); // a drum voice
        framework.toEditor = deliver;
    });
    framework.memory().flushReceiveQueue();
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
}

TEST(Transfers, ADumpThatTheDeviceNeverSendsIsSoonNotMissed)
{
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    const auto deliver = framework.toEditor;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = [&](auto message) {
            if (message.size() < 12 || !std::ranges::equal(message.subspan(7, 3), bytes({0x40, 0x07, 0x00})))
                deliver(message);
        };
    });
    for (const int requests : {2, 1}) {
        framework.forgetSent();
        EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
        EXPECT_EQ(requestsOf(framework, 0x30), requests);
    }
}

TEST(Transfers, WhatTheEditorDoesNotTakeIsNoSuccess)
{
    constexpr int firstUserBank = 3;
    const struct {
        const char* name;
        int deviceNumberOfModel;
        bool isUnreadable;
        Bulk::Error error;
    } rows[] = {{"dumps of another device", 5, false, Bulk::SyncFailed},
                {"voices that can't be stored", 0, true, Bulk::ChecksumError}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        ConnectedFramework framework;
        ASSERT_TRUE(framework.goOnline());
        framework.memory().setValue("kSystemParam8/kDeviceNumber", row.deviceNumberOfModel);
        const auto deliver = framework.toEditor;
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor = [&](auto message) {
                if (row.isUnreadable && message.size() > 12 && message[7] == 0x40 && message[8] == 0) // it is too short
                    deliver(bytes({0xF0, 0x43, 0x00, 0x7F, 0x03, 0x00, 0x02, 0x40, 0x00, 0x00, 0x41, 0x41,
                                   (0 - (0x02 + 0x40 + 0x41 + 0x41)) & 0x7F, 0xF7}));
                else
                    deliver(message);
            };
        });
        QSignalSpy errors(framework.memory().dataSyncManager(), &CSyncManager::syncError);
        EXPECT_LT(framework.synchronise({firstUserBank}, ZebEditorMidi::DeviceToPc), 100);
        ASSERT_EQ(errors.count(), 1);
        EXPECT_EQ(errors[0][0].value<Bulk::Error>(), row.error);
    }
}

TEST(Transfers, ASilentDeviceIsAnError)
{
    constexpr int firstUserBank = 3;
    for (const auto direction : {ZebEditorMidi::DeviceToPc, ZebEditorMidi::PcToDevice}) {
        ConnectedFramework framework;
        ASSERT_TRUE(framework.goOnline());
        framework.memory().core().transfer.setAnswerTime(100);
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; });
        QSignalSpy errors(framework.memory().dataSyncManager(), &CSyncManager::syncError);
        EXPECT_LT(framework.synchronise({firstUserBank}, direction), 100);
        ASSERT_EQ(errors.count(), 1) << "direction " << direction;
        EXPECT_EQ(errors[0][0].value<Bulk::Error>(), Bulk::TimeOut);
    }
}

TEST(Transfers, ASlowLineHasItsTimeForEachAnswer)
{
    constexpr int answerTime = 1000;
    constexpr int timeOnLine = 130; // the sixteen voices that are asked for together need much longer
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    framework.memory().core().transfer.setAnswerTime(answerTime);
    const auto deliver = framework.toEditor;
    std::deque<MessageBytes> line;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = [&line](auto message) { line.emplace_back(message.begin(), message.end()); };
    });
    QTimer clock;
    QObject::connect(&clock, &QTimer::timeout, [&] {
        framework.atUnit([&](SimulatedUnit&) {
            for (bool isOver = line.empty(); !isOver; line.pop_front()) {
                deliver(line.front());
                isOver = line.size() == 1 || line.front()[7] == DeviceAddress::kFooterHigh;
            }
        });
    });
    clock.start(timeOnLine);
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
}

TEST(Transfers, ADumpThatNobodyAskedForDoesNotTurnSendingIntoReceiving)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    framework.toUnit = [](auto) {}; // it takes its time
    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::Window));
    ASSERT_EQ(memory.startBulk(Bulk::CurrentMulti), S_OK);
    ASSERT_EQ(memory.continueBulkSend(), 0);
    framework.forgetSent();
    framework.atUnit([&](SimulatedUnit& unit) {
        unit.receive(bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x30, 0x02, 0xF7}));
    });
    memory.flushReceiveQueue();
    EXPECT_FALSE(std::ranges::any_of(framework.sent(), [](const auto& message) { return message[2] == 0x20; }));
    memory.finishBulk();
    memory.releaseTransfer(TransferHolder::Window);
}

TEST(Transfers, ASoundThatTheDeviceReplacedIsFetched)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    for (const int volume : {0x11, 0x12}) {
        const bool isBusy = volume == 0x12; // with another transfer, whose end the fetch awaits
        ASSERT_TRUE(!isBusy || memory.tryAcquireTransfer(TransferHolder::Window));
        QSignalSpy waits(memory.applicationObject(), &ZebQObject::waitBulk);
        framework.atUnit([&](SimulatedUnit& unit) {
            const auto say = [&unit](std::initializer_list<int> message) { unit.receive(bytes(message)); };
            say({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x02, 0x0E, volume, 0xF7}); // without telling the editor
            unit.setValue(DeviceAddress::kCopyMixingVoice, 0, bytes({0}));
        });
        if (isBusy) {
            memory.flushReceiveQueue();
            EXPECT_EQ(waits.count(), 0);
            memory.releaseTransfer(TransferHolder::Window);
        }
        EXPECT_TRUE(waitUntil([&] { return waits.count() > 0 && memory.isTransferFree(); }));
        EXPECT_TRUE(memory.MAPI_isUpdatesEnabled());
        EXPECT_TRUE(waitUntil([&] { return memory.value(partVolume, 2) == volume; })) << "dumps may still wait";
    }
}

TEST(Transfers, EachUserBankIsSynchronisedByItself)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    constexpr int settingOfFirstBank = 3;
    constexpr int firstUserBank = 8;
    const auto storeAtUnit = [&](int bank, int name) {
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0D, 0x00, 0x00, 0x02, 0xF7}));
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x40, 0x00, 0x00, name, 0xF7}));
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x00, 0x02, 0x08 + bank, 0x07, 0xF7}));
        });
    };
    const auto firstLetters = [&] {
        std::string letters;
        for (int bank = 0; bank < 3; ++bank) {
            QString name;
            memory.voiceName(firstUserBank + bank, 7, &name);
            letters += name.section(':', -1).left(1).toStdString(); // behind the categories
        }
        return letters;
    };
    for (int bank = 0; bank < 3; ++bank)
        storeAtUnit(bank, 'X' + bank);
    std::string expected = firstLetters();
    for (const int bank : {1, 0, 2}) {
        EXPECT_EQ(framework.synchronise({settingOfFirstBank + bank}, ZebEditorMidi::DeviceToPc), 100);
        expected[bank] = static_cast<char>('X' + bank);
        EXPECT_EQ(firstLetters(), expected);
    }
}

TEST(Transfers, AVoiceThatIsSentIsNotReplacedByTheOneBefore)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    ASSERT_TRUE(framework.goOnline());
    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
    memory.changePartProgram(0, 63, 8, 3, true, false);
    const auto reportVoice = [&](int program) {
        for (const auto& [low, value] : {std::pair(0, 63), {1, 8}, {2, program}})
            framework.toEditor(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x65, 0x00, low, value, 0xF7}));
    };
    const auto toUnit = framework.toUnit;
    bool hasReported = false;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&](auto message) {
            toUnit(message);
            const bool choosesVoice = message[2] == 0x40 && message[5] == 0x65;
            if (choosesVoice && !std::exchange(hasReported, true))
                reportVoice(5);
        };
    });
    EXPECT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
    EXPECT_TRUE(hasReported);
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber"), 3);
    framework.atUnit([&](SimulatedUnit&) { reportVoice(6); });
    EXPECT_TRUE(waitUntil([&] { return memory.value("kMultiPartVoice/kProgramNumber") == 6; }));
}

TEST(Transfers, AMultiThatHasJustBeenSynchronisedIsNotFetched)
{
    for (const bool synchronised : {false, true}) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        memory.receiver()->fetches().setSettlingTime(std::chrono::minutes(1));
        ASSERT_TRUE(!synchronised || framework.goOnline());
        memory.setValue("kEditorState/kOnline", Online);
        QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
        framework.atUnit([](SimulatedUnit& unit) { unit.storeMulti(); });
        memory.flushReceiveQueue();
        EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        EXPECT_EQ(fetches.isEmpty(), synchronised);
    }
}

TEST(Transfers, ASynchronisationWaitsForTheTransferBeforeIt)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    framework.preferences.setValue(Preference::syncWhenFound, 1);
    memory.setValue("kMultiPartParam8/kVolume", 33); // an edit; in an untouched session, the window asks first
    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::Window));
    ASSERT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") == DeviceAnswers; }));
    EXPECT_FALSE(waitUntil([&] { return memory.isOnline(); }, 100));
    memory.releaseTransfer(TransferHolder::Window);
    EXPECT_TRUE(waitUntil([&] { return memory.isOnline(); }));
}

TEST(Transfers, StoredContentsReachTheDevice)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    QByteArray voice;
    memory.setValue(cutoff, 44, 1);
    ASSERT_EQ(memory.storePartVoice(1, 8, 3), S_OK);
    ASSERT_EQ(memory.readContentData(&voice, 8, 3), S_OK);
    ASSERT_EQ(memory.writeContentData("Copy", voice, 9, 7), S_OK);
    const int before = framework.unit.acknowledgements();
    memory.sendQueuedContent();
    EXPECT_TRUE(memory.isTransferFree());
    EXPECT_TRUE(memory.isOnline());
    EXPECT_GE(framework.unit.acknowledgements(), before + 2);

    EXPECT_EQ(memory.changePartProgram(3, 63, 9, 7, true, false), S_OK);
    EXPECT_EQ(memory.value(cutoff, 3), 44);
    framework.atUnit([](SimulatedUnit& unit) {
        EXPECT_EQ(unit.memory().read({0x42, 0x00, 0x01}, 3, 2), unit.memory().read({0x42, 0x00, 0x01}, 1, 2));
    });

    memory.writeContentData("Copy", voice, 9, 8);
    memory.setValue("kEditorState/kOnline", Offline);
    memory.sendQueuedContent();
    memory.setValue("kEditorState/kOnline", Online);
    const int later = framework.unit.acknowledgements();
    memory.sendQueuedContent();
    EXPECT_EQ(framework.unit.acknowledgements(), later) << "what was dropped offline stays dropped";
}

TEST(Transfers, StoredContentsThatDoNotArriveAreOnlyInTheEditor)
{
    for (const bool hasGone : {true, false}) { // before they are sent, or meanwhile
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        QByteArray voice;
        ASSERT_EQ(memory.readContentData(&voice, 8, 3), S_OK);
        for (const int bank : {9, int(CMA::mixingVoiceBank)})
            ASSERT_EQ(memory.writeContentData("Copy", voice, bank, 7), S_OK);
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "");
        memory.core().transfer.setAnswerTime(100);
        framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; });
        if (hasGone)
            memory.setValue("kEditorState/kOnline", Offline);
        memory.sendQueuedContent();
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "Voice") << hasGone;
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound), "Current Mix") << hasGone;
    }
}

// A line carries a whole bank in two minutes, and the project is kept meanwhile.
TEST(Transfers, StoredContentsAreOnlyInTheEditorWhenTheProgramEndsBeforeTheyHaveArrived)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // in a program of its own, which finds the project by the variable
    const QTemporaryDir folder;
    if (qEnvironmentVariableIsEmpty("KEPT_PROJECT"))
        qputenv("KEPT_PROJECT", folder.filePath("project").toLocal8Bit());
    QFile project(qEnvironmentVariable("KEPT_PROJECT"));

    const auto importAndLosePower = [&project](bool haveArrived) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        QByteArray voice;
        if (!framework.goOnline() || memory.readContentData(&voice, 8, 3) != S_OK)
            std::_Exit(EXIT_FAILURE);
        for (const int program : {7, 8, 9})
            memory.writeContentData("New", voice, 9, program);
        std::atomic<int> sent = 0;
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = [&](auto message) {
                if (haveArrived || ++sent < 3)
                    framework.unit.receive(message);
            };
        });
        const auto losePower = [&] {
            QDataStream out(&project);
            if (project.open(QIODevice::WriteOnly) && memory.MAPI_saveViaStream(out) == S_OK && project.flush())
                std::raise(SIGKILL);
        };
        QTimer clock;
        QObject::connect(&clock, &QTimer::timeout, [&] { return sent >= 3 ? losePower() : void(); });
        clock.start(1);
        memory.sendQueuedContent();
        if (haveArrived)
            losePower();
    };
    for (const bool haveArrived : {false, true}) {
        EXPECT_EXIT(importAndLosePower(haveArrived), testing::KilledBySignal(SIGKILL), "");
        ConnectedFramework nextStart;
        QDataStream in(&project);
        ASSERT_TRUE(project.open(QIODevice::ReadOnly));
        ASSERT_EQ(nextStart.memory().MAPI_loadViaStream(in), S_OK);
        project.close();
        EXPECT_EQ(onlyInEditor(nextStart.memory(), SyncRows::Voices), haveArrived ? "" : "Voice");
    }
    qunsetenv("KEPT_PROJECT");
}

TEST(Transfers, ContentsThatAreStoredDuringATransferReachTheDeviceAfterIt)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    QByteArray voice;
    ASSERT_EQ(memory.readContentData(&voice, 8, 3), S_OK);
    ASSERT_EQ(memory.writeContentData("First", voice, 9, 7), S_OK);
    framework.forgetSent();
    std::vector<MessageBytes> late; // the line is slow
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&](auto message) { late.emplace_back(message.begin(), message.end()); };
    });
    std::thread first([&memory] { memory.sendQueuedContent(); });
    EXPECT_TRUE(waitUntil([&] {
        const auto isDump = [](const MessageBytes& message) { return message[2] == 0; };
        return std::ranges::any_of(framework.sent(), isDump);
    }));

    ASSERT_EQ(memory.writeContentData("Second", voice, 9, 8), S_OK);
    QTimer::singleShot(50, memory.applicationObject(), [&] {
        framework.atUnit([&](SimulatedUnit& unit) {
            framework.toUnit = [&unit](auto message) { unit.receive(message); };
            for (const MessageBytes& message : late)
                unit.receive(message);
        });
    });
    memory.sendQueuedContent();
    first.join();
    const auto stored = memory.core().sender.readVoices({{9, 8}});
    ASSERT_TRUE(stored);
    EXPECT_NE(stored->front().name.find("Second"), std::string::npos) << stored->front().name;
}

// Somebody else's note tears the second voice, while the last answer to the first transfer may still be on its way.
TEST(Transfers, AContentThatGetsLostRightBehindAnotherIsOnlyInTheEditor)
{
    ConnectedFramework framework(usualQuietTime);
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    memory.core().transfer.setAnswerTime(500);
    int voices = 0;
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toEditor = [&memory, deliver = framework.toEditor](auto message) {
            QTimer::singleShot(20, memory.applicationObject(),
                               [deliver, late = MessageBytes(message.begin(), message.end())] { deliver(late); });
        };
        framework.toUnit = [&](auto message) {
            const bool isEnd = message.size() == 12 && message[7] == DeviceAddress::kFooterHigh;
            if (isEnd && ++voices == 1)
                memory.core().sender.enqueue(9, 8);
            if (!isEnd || voices == 1)
                unit.receive(message);
        };
    });
    memory.core().sender.enqueue(9, 7);
    memory.sendQueuedContent();
    EXPECT_EQ(voices, 2);
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices), "Voice");
}

// Told to play its place, the device would play what was there before.
TEST(Transfers, AStoredVoiceIsPlayedFromItsPlaceOnlyWhenTheDeviceHasIt)
{
    for (const bool hasArrived : {true, false}) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        memory.setValue(cutoff, 44, 1);
        if (!hasArrived)
            memory.core().sender.stop(); // as if people had waited for another transfer as long as they do
        EXPECT_EQ(memory.storePartVoice(1, 9, 7), hasArrived ? S_OK : ZebIMemAPI::storedOnlyInEditor);
        framework.atUnit([](SimulatedUnit& unit) {
            EXPECT_EQ(unit.memory().read({0x42, 0x00, 0x01}, 1, 2), bytes({0, 44}));
        });
    }
}

TEST(Transfers, StoredContentsWaitForASynchronisationThatGoesOn)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    QByteArray voice;
    ASSERT_EQ(memory.readContentData(&voice, 8, 3), S_OK);
    ASSERT_EQ(memory.writeContentData("Copy", voice, 9, 7), S_OK);
    ASSERT_TRUE(memory.autoSyncManager()->start());
    QElapsedTimer time;
    time.start();
    memory.sendQueuedContent();
    EXPECT_LT(time.elapsed(), 60000) << "its steps were put off until here";
    EXPECT_GE(framework.unit.acknowledgements(), 1);
}

TEST(Transfers, TheDevicesModeIsTheEditors)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    QSignalSpy cancelled(memory.applicationObject(), &ZebQObject::cancelCompare);
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kPanelMode, 0, bytes({3})); }); // a menu
    EXPECT_TRUE(waitUntil([&] { return cancelled.count() == 1; }));
    EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);

    memory.setValue("kEditorState/kOnline", Online);
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    EXPECT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
}

// What the device plays there meanwhile doesn't belong to the sound that is being brought into step.
TEST(Transfers, TheDevicesNewModeWaitsForTheEndOfADataSynchronisation)
{
    constexpr ValueAddress volume{"kVoiceCommonParam8/kVolume"};
    for (const bool isStopped : {false, true}) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        const int before = memory.value(volume);
        CDataSyncManager& manager = *memory.dataSyncManager();
        QObject::connect(&manager, &CSyncManager::syncNext, [&] {
            framework.atUnit([&](SimulatedUnit& unit) {
                unit.chooseMode(SimulatedUnit::VoiceMode);
                unit.setValue({0x40, 0x00, 0x40}, 0, bytes({before - 1}));
            });
            memory.flushReceiveQueue();
            EXPECT_FALSE(memory.isVoiceMode());
            EXPECT_EQ(memory.value("kEditorState/kMode"), MultiMode);
            if (isStopped)
                manager.finish(false);
        });
        EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice) == 100, !isStopped);
        EXPECT_EQ(memory.value("kEditorState/kOnline"), DeviceAnswers);
        EXPECT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
        setEditorMode(memory.core(), MultiMode);
        EXPECT_EQ(memory.value(volume), before);
    }
}

TEST(Transfers, APresetIsFetchedFromTheDeviceThatPlaysIt)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    memory.renameVoice(8, 5, "Mine");
    ASSERT_TRUE(framework.goOnline());
    framework.toUnit = [&](auto message) {
        framework.unit.receive(message);
        if (message[2] == 0x40
            && message[7] == 0x03) { // the program has been chosen: here is what this device has there
            framework.unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0D, 0x00, 0x00, 0x02, 0xF7}));
            framework.unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x40, 0x00, 0x00, 'Z', 0xF7}));
        }
    };
    framework.forgetSent();
    memory.changePartProgram(2, 63, 0, 5, true, false);
    const MessageBytes request = bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x30, 0x02, 0xF7});
    EXPECT_TRUE(waitUntil([&] { return std::ranges::count(framework.sent(), request) == 1; }));
    QString name;
    EXPECT_TRUE(waitUntil([&] {
        memory.MAPI_getStringParam(voiceName.element, voiceName.parameter, 2, name);
        return name.startsWith('Z');
    }));
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber", 2), 5);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 2), 0);

    memory.changePartProgram(3, 63, 8, 5, true, false); // the editor plays its own
    QCoreApplication::processEvents();
    EXPECT_EQ(std::ranges::count_if(framework.sent(), [](const auto& message) { return message[2] == 0x20; }), 1);
}

TEST(Transfers, AVoiceThatIsChosenAfterAnArpeggioTypeIsTaken)
{
    constexpr ValueAddress type{"kArpeggioPartParam16/kAssignTypeSf1"};
    const struct {
        const char* name;
        bool isReported;
        bool isTypeSwitchedOff;
        int bank;
    } rows[] = {
        {"the unit has not told yet which voice the type has brought", false, false, 8},
        {"it has", true, false, 8},
        {"the same voice, after a type that brings none", true, true, 1},
        {"the same voice, of which the unit has told nothing", false, false, 1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1);
        memory.setValue(type, 1001);
        framework.atUnit([&](SimulatedUnit&) {
            for (const auto& [low, value] : {std::pair(1, 63), {2, 1}, {3, 91}})
                if (row.isReported)
                    framework.toEditor(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x00, low, value, 0xF7}));
        });
        memory.flushReceiveQueue();
        EXPECT_EQ(requestsOf(framework, 0x30), 0) << "both sides play it already";
        if (row.isTypeSwitchedOff)
            memory.setValue(type, 0);
        EXPECT_EQ(memory.changePartProgram(0, 63, row.bank, 91, true, false), S_OK);
        EXPECT_EQ(memory.value("kMultiPartVoice/kBankSelectLsb"), row.bank);
    }
}

TEST(Transfers, AnEditRightAfterChoosingAVoiceStays)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    // The unit dumps the voice at once, but the dump takes a moment.
    const auto toEditor = framework.toEditor;
    std::vector<MessageBytes> dump;
    std::atomic<bool> requested = false;
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toUnit = [&](auto message) {
            if (message[2] != 0x20) {
                unit.receive(message);
                return;
            }
            framework.toEditor = [&dump](auto block) { dump.emplace_back(block.begin(), block.end()); };
            unit.receive(message);
            framework.toEditor = toEditor;
            requested = true;
        };
    });
    std::thread slowLine([&] {
        while (!requested)
            std::this_thread::yield();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        std::ranges::for_each(dump, toEditor);
    });
    const auto passAMoment = [] { std::this_thread::sleep_for(std::chrono::milliseconds(50)); };
    QObject::connect(memory.applicationObject(), &ZebQObject::voiceChanged, passAMoment); // on the receive thread
    memory.changePartProgram(2, 63, 0, 5, true, false);
    ASSERT_TRUE(waitUntil([&] { return requested.load(); }));
    memory.setValue(cutoff, 99, 2);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 2), 1);
    slowLine.join();
    memory.flushReceiveQueue();
    EXPECT_EQ(memory.value(cutoff, 2), 99);
}

TEST(Transfers, APresetThatIsPlayedAloneIsFetchedAsWhatItIs)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
    ASSERT_TRUE(memory.isOnline() || framework.goOnline());
    for (const auto& [lsb, address] : {std::pair<int, unsigned char>{0x20, 0x2F}, {0x00, 0x0F}}) {
        framework.forgetSent();
        memory.changePartProgram(0, 0x3F, lsb, 3, true, false);
        const MessageBytes request = bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, address, 0x00, 0xF7});
        EXPECT_TRUE(waitUntil([&] { return std::ranges::count(framework.sent(), request) == 1; })) << lsb;
    }
}

TEST(Transfers, AVoiceThatArrivesDamagedIsAskedForAgain)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const MessageBytes request = bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x30, 0x02, 0xF7});
    const auto toEditor = framework.toEditor;
    int damages = 0;
    framework.toEditor = [&](auto message) {
        MessageBytes damaged(message.begin(), message.end());
        const bool isFirstElement = damaged.size() > 12 && damaged[7] == 0x42 && damaged[8] == 0x00;
        if (isFirstElement && damages-- > 0)
            damaged[20] ^= 1;
        toEditor(damaged);
    };
    const auto dumpVoice = [&](int cutoffOfUnit, int damagedTimes) {
        framework.forgetSent();
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x0D, 0x00, 0x00, 0x02, 0xF7}));
            unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x42, 0x00, 0x01, 0x00, cutoffOfUnit, 0xF7}));
            damages = damagedTimes;
            unit.receive(request);
        });
        memory.flushReceiveQueue();
    };
    const auto messageBoxes = [] {
        QCoreApplication::processEvents();
        return std::ranges::count_if(QApplication::topLevelWidgets(),
                                     [](QWidget* widget) { return qobject_cast<QMessageBox*>(widget); });
    };
    ASSERT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::Window)); // whose transfer goes on
    QSignalSpy errors(memory.applicationObject(), &ZebQObject::bulkError);
    dumpVoice(11, 1);
    EXPECT_EQ(memory.value(cutoff, 2), 11);
    EXPECT_EQ(std::ranges::count(framework.sent(), request), 1);
    EXPECT_EQ(messageBoxes(), 0);
    EXPECT_EQ(errors.count(), 0);
    memory.releaseTransfer(TransferHolder::Window);

    dumpVoice(22, 2);
    EXPECT_EQ(std::ranges::count(framework.sent(), request), 1);
    EXPECT_EQ(messageBoxes(), 1) << "the user is told";
    qDeleteAll(QApplication::topLevelWidgets());

    dumpVoice(33, 0);
    EXPECT_EQ(memory.value(cutoff, 2), 33);
    EXPECT_EQ(std::ranges::count(framework.sent(), request), 0);
}

TEST(Transfers, BringAllKeysOfAKitOfTheMixing)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    constexpr int part = 3;
    constexpr ValueAddress pan = ValueAddress("kVoiceElementParam8/kPan").ofElement(70);
    ASSERT_EQ(memory.changePartProgram(part, 0x3F, 0x20, 1, true, false), S_OK);
    ASSERT_EQ(memory.storePartVoice(part, 15, 2), S_OK);
    memory.setValue(pan, 33, part);
    ASSERT_EQ(framework.synchronise({1}, ZebEditorMidi::PcToDevice), 100);
    for (const bool isKitHere : {true, false}) { // another voice can be there in the editor
        if (!isKitHere) {
            ASSERT_EQ(memory.changePartProgram(part, 0x3F, 0x00, 1, true, false), S_OK);
        }
        memory.setValue(pan, 44, part);
        ASSERT_EQ(framework.synchronise({1}, ZebEditorMidi::DeviceToPc), 100);
        EXPECT_NE(memory.value("kVoiceCommon/kType", part), 0);
        EXPECT_EQ(memory.value(pan, part), 33);
    }
}

TEST(Transfers, AMixingVoiceOutlivesADamagedDump)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    int bank = -1;
    ASSERT_EQ(memory.bankIndexFromBankSelect(0x3F, 0x3C, &bank), S_OK);
    const auto isStored = [&] {
        QByteArray voice;
        return memory.readContentData(&voice, bank, 0) == S_OK && !voice.isEmpty();
    };
    const MessageBytes wholeMemoryEnd = bytes({0xF0, 0x43, 0x00, 0x7F, 0x03, 0x00, 0x00, 0x11, 0x01, 0x00, 0x6E, 0xF7});
    const auto sendMemory = [&] {
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.receive(bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0C, 0x31, 0x00, 0xF7}));
            framework.toEditor(wholeMemoryEnd);
        });
        memory.flushReceiveQueue();
    };
    framework.atUnit([](SimulatedUnit& unit) {
        unit.receive(bytes({0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x00, 0x00, 0x3C, 0x00, 0xF7}));
    });
    EXPECT_FALSE(isStored());
    sendMemory();
    EXPECT_TRUE(isStored());

    const auto toEditor = framework.toEditor;
    framework.toEditor = [&](auto message) {
        MessageBytes damaged(message.begin(), message.end());
        if (message.size() > 100)
            damaged[50] ^= 1;
        toEditor(damaged);
    };
    sendMemory();
    EXPECT_TRUE(isStored());

    // An older damage spoils no memory that arrives whole, from the user's first voice on.
    framework.atUnit([](SimulatedUnit& unit) {
        unit.receive(bytes({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0C, 0x31, 0x00, 0xF7}));
    });
    memory.flushReceiveQueue();
    framework.atUnit([&](SimulatedUnit&) {
        framework.toEditor = toEditor;
        toEditor(bytes({0xF0, 0x43, 0x00, 0x7F, 0x03, 0, 4, 0x0C, 0x0A, 0x00, 0, 0, 0, 0, 0x66, 0xF7})); // none there
        framework.toEditor(wholeMemoryEnd);
    });
    memory.flushReceiveQueue();
    EXPECT_FALSE(isStored());
}

// The end of a whole memory removes the mixing voices that have not come with it.
TEST(Transfers, AMixingVoiceOutlivesAMemoryThatArrivesDamaged)
{
    const MessageBytes firstVoice = bytes({0xF0, 0x43, 0, 0x7F, 3, 0, 4, 0x0C, 0x0A, 0, 0, 0, 0, 0, 0x66, 0xF7});
    const MessageBytes damagedVoice = bytes({0xF0, 0x43, 0, 0x7F, 3, 0, 4, 0x0C, 0x0A, 1, 0, 0, 0, 0, 0x11, 0xF7});
    const MessageBytes end = bytes({0xF0, 0x43, 0, 0x7F, 3, 0, 0, 0x11, 1, 0, 0x6E, 0xF7});
    for (const bool isDamaged : {false, true}) {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        ASSERT_EQ(memory.storePartVoice(0, int(CMA::mixingVoiceBank), 1), S_OK);
        memory.sendQueuedContent();
        framework.atUnit([&](SimulatedUnit&) {
            framework.toEditor(firstVoice);
            if (isDamaged)
                framework.toEditor(damagedVoice);
            framework.toEditor(end);
        });
        memory.flushReceiveQueue();
        EXPECT_EQ(memory.isUnused({int(CMA::mixingVoiceBank), 1}), !isDamaged);
    }
}

TEST(Transfers, AHostsRecallReportsItsEnd)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    framework.preferences.setValue(Preference::syncSound, 1);
    memory.setValue(partVolume, 21, 6);
    {
        Recall recall(memory);
        EXPECT_TRUE(waitUntil([&] { return recall.ended.load(); }));
        EXPECT_EQ(recall.lastPercent, 100);
        EXPECT_EQ(recall.lastText, "Complete");
        EXPECT_FALSE(recall.failed);
    }
    EXPECT_TRUE(memory.isOnline());
    EXPECT_EQ(framework.unit.memory().read(DeviceAddress::kPartVolume.plusMid(6), 0, 1)[0], 21);

    {
        Recall cancelled(memory, true);
        EXPECT_TRUE(waitUntil([&] { return cancelled.ended.load(); }));
        EXPECT_EQ(cancelled.lastText, "Canceled");
        EXPECT_TRUE(cancelled.failed);
    }
    EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));

    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::Window));
    Recall busy(memory);
    EXPECT_TRUE(waitUntil([&] { return busy.ended.load(); }));
    EXPECT_EQ(busy.lastText, "Sync Error - Busy");
    EXPECT_TRUE(busy.failed);
    memory.releaseTransfer(TransferHolder::Window);
}

TEST(Transfers, MetersAskAndShow)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    framework.forgetSent();
    QTimer owner;
    CMeterNotifier meter(&memory, &owner, "FEkVoiceInsertionBlockMeter/kLevelMeter", 5, SLOT(stop()));
    EXPECT_TRUE(std::ranges::count(framework.sent(), bytes({0xF0, 0x43, 0x30, 0x7F, 0x03, 0x62, 0x05, 0x00, 0xF7})));
    framework.atUnit([](SimulatedUnit& unit) {
        unit.setValue(DeviceAddress::kInsertionAMeter.plusMid(5), 0, bytes({0x10, 0x01}));
    });
    EXPECT_TRUE(waitUntil([&] { return meter.getValue() == 272; }));
    memory.setValue("kEditorState/kOnline", Offline);
    EXPECT_TRUE(waitUntil([&] { return meter.getValue() == 0; }));
}
