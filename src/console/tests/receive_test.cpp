#include <atomic>
#include <thread>

#include <gtest/gtest.h>

#include <QSignalSpy>

#include "console/device/identity_request.h"
#include "console/tests/simulated_device.h"
#include "console/traffic/midi_receive.h"

// What the device sends, and what it leaves out.

namespace {

using Change = std::array<int, 4>; // an address and its new value
using Changes = std::vector<Change>;

constexpr Change lastOne{0x70, 0x07, 0x00, 0x01};

void say(ConnectedFramework& framework, const Change& change, int deviceNumber = 0)
{
    const auto byte = [](int value) { return static_cast<unsigned char>(value); };
    framework.toEditor(MessageBytes{0xF0, 0x43, byte(0x10 | deviceNumber), 0x7F, 0x03, byte(change[0]), byte(change[1]),
                                    byte(change[2]), byte(change[3]), 0xF7});
}

int identityRequests(ConnectedFramework& framework)
{
    return static_cast<int>(std::ranges::count(framework.sent(), MessageBytes{0xF0, 0x7E, 0x00, 0x06, 0x01, 0xF7}));
}

} // namespace

TEST(ReceiveQueue, OldValuesGiveWayToNewOnes)
{
    ConnectedFramework framework;
    framework.toUnit = [](auto) {};
    const struct {
        Changes sent;
        Changes processed;
    } rows[] = {
        {{{0x37, 3, 0x0E, 1}, {0x37, 4, 0x0E, 2}, {0x37, 3, 0x0E, 3}, {0x37, 3, 0x0E, 4}},
         {{0x37, 4, 0x0E, 2}, {0x37, 3, 0x0E, 4}}},
        {{{0x37, 3, 0x0E, 1}, {0x37, 3, 0x0F, 2}, {0x37, 3, 0x0E, 3}},
         {{0x37, 3, 0x0E, 1}, {0x37, 3, 0x0F, 2}, {0x37, 3, 0x0E, 3}}},
        {{{0x37, 5, 0x03, 1}, {0x37, 6, 0x03, 2}, {0x65, 0, 0x02, 3}, {0x37, 5, 0x02, 4}, {0x37, 5, 0x03, 5}},
         {{0x37, 6, 0x03, 2}, {0x65, 0, 0x02, 3}, {0x37, 5, 0x02, 4}, {0x37, 5, 0x03, 5}}},
        {{{0x37, 5, 0x03, 1}, {0x70, 0, 0x00, 5}, {0x37, 5, 0x03, 2}, {0x37, 5, 0x03, 3}}, // the first one was stored
         {{0x37, 5, 0x03, 1}, {0x70, 0, 0x00, 5}, {0x37, 5, 0x03, 3}}},
    };
    Changes processed;
    QObject here;
    QObject::connect(framework.memory().receiver(), &CMidiReceive::parameterChangeReceive, &here,
                     [&](const ZebEditorMidi::Address& address, int value) {
                         processed.push_back({address.high, address.mid, address.low, value});
                     });
    for (const auto& row : rows) {
        processed.clear();
        framework.atUnit([&](SimulatedUnit&) { // the receive thread waits for the lock
            say(framework, lastOne);
            std::ranges::for_each(row.sent, [&](const Change& change) { say(framework, change); });
            say(framework, lastOne);
        });
        ASSERT_TRUE(waitUntil([&] { return std::ranges::count(processed, lastOne) == 2; }));
        EXPECT_EQ(Changes(processed.begin() + 1, processed.end() - 1), row.processed);
    }
}

TEST(ReceiveQueue, AFlushFromAnyThreadEndsWhenItIsQuiet)
{
    ConnectedFramework framework;
    framework.toUnit = [](auto) {};
    std::atomic isFlushed = false;
    std::thread flushing;
    framework.atUnit([&](SimulatedUnit&) { // the receive thread waits for the lock
        say(framework, lastOne);
        flushing = std::thread([&] {
            framework.memory().flushReceiveQueue();
            isFlushed = true;
        });
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    });
    EXPECT_TRUE(waitUntil([&] { return isFlushed.load(); }, 9000));
    flushing.join();
}

TEST(Receive, MessagesOfAnotherDeviceAreRefused)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    framework.toUnit = [](auto) {};
    constexpr Change presence{0x70, 0x00, 0x06, 0x05};
    constexpr Change volume{0x37, 3, 0x0E, 11};
    const auto volumeAfter = [&](int deviceNumber) {
        say(framework, volume, deviceNumber);
        memory.flushReceiveQueue();
        return memory.value("kMultiPartParam8/kVolume", 3);
    };
    framework.preferences.setValue(Preference::deviceNumber, 2);
    say(framework, presence, 3);
    EXPECT_FALSE(waitUntil([&] { return memory.value("kEditorState/kOnline") != Offline; }, 100));
    say(framework, presence, 2);
    EXPECT_TRUE(waitUntil([&] { return memory.value("kEditorState/kOnline") != Offline; }));

    memory.setValue("kEditorState/kOnline", Online);
    EXPECT_NE(volumeAfter(3), 11);
    EXPECT_EQ(volumeAfter(2), 11);
}

TEST(IdentityRequest, SilenceIsAnErrorAfterTheSecondPeriod)
{
    ConnectedFramework framework;
    framework.toUnit = [](auto) {};
    CIdentityRequest& identity = *framework.memory().identityRequest();
    QSignalSpy errors(&identity, &CIdentityRequest::emitTimeOutErr);
    identity.startPresenceCheck();
    QMetaObject::invokeMethod(&identity, "activeSenseTimeOut");
    EXPECT_EQ(errors.count(), 0);
    QMetaObject::invokeMethod(&identity, "activeSenseTimeOut");
    EXPECT_EQ(errors.count(), 1);
    EXPECT_EQ(identityRequests(framework), 0);

    identity.startPresenceCheck();
    identity.presenceAnswered();
    QMetaObject::invokeMethod(&identity, "timeOutErr");
    EXPECT_EQ(errors.count(), 1);
    EXPECT_EQ(identityRequests(framework), 2);
    QMetaObject::invokeMethod(&identity, "timeOutErr");
    EXPECT_EQ(errors.count(), 2);
    EXPECT_EQ(identityRequests(framework), 2);
}

TEST(IdentityRequest, OnlyTheRightDeviceIsSynchronised)
{
    const struct {
        int position; // in the reply
        unsigned char value;
        Bulk::Error error;
    } rows[] = {{9, 0x07, Bulk::IncorrectHardware}, {10, 0x01, Bulk::FirmwareVersionError}};
    for (const auto& row : rows) {
        ConnectedFramework framework;
        const auto deliver = framework.toEditor;
        framework.toEditor = [&](auto message) {
            MessageBytes changed(message.begin(), message.end());
            if (changed[1] == 0x7E)
                changed[row.position] = row.value;
            deliver(changed);
        };
        CAutoSyncManager& manager = *framework.memory().autoSyncManager();
        QSignalSpy errors(&manager, &CSyncManager::syncError);
        ASSERT_TRUE(manager.start());
        ASSERT_TRUE(waitUntil([&] { return errors.count() == 1; }));
        EXPECT_EQ(errors[0][0].value<Bulk::Error>(), row.error);
        EXPECT_TRUE(framework.memory().isTransferFree());
        EXPECT_FALSE(framework.memory().isOnline());
    }
}
