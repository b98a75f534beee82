/*
 * Checks how CAsyncManager lists, opens and closes ports and carries messages both ways, with
 * SimulatedPorts in place of the driver and SimulatedControl for the nodes' names. A typical test
 * adds ports, opens one by key and number, writes, and lets a Listener compare what the device
 * heard. Pausing the network or making it fail shows which messages wait, which are refused and
 * which are lost.
 */
#include <gtest/gtest.h>

#include <thread>

#include "console/nbus/async_manager.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/simulated_control.h"
#include "support/simulated_ports.h"

namespace {

// message(1) is F0 01 01 F7, framed as a MIDI system exclusive message, with the number as its
// second byte. It needs at least 3 bytes, or the number is overwritten.
MessageBytes message(unsigned char number, std::size_t size = 4)
{
    MessageBytes bytes(size, number);
    bytes.front() = 0xF0;
    bytes.back() = 0xF7;
    return bytes;
}

// Keeps what arrives behind a port of the network.
struct Listener {
    SimulatedPorts::Port port(std::uint32_t size = 512)
    {
        return {[this](auto message) {
                    const std::lock_guard lock(mutex);
                    heard.push_back(message[1]);
                },
                1, size};
    }
    bool hears(const MessageBytes& expected)
    {
        return waitUntil([&] {
            const std::lock_guard lock(mutex);
            // The whole list must match, so an extra, missing or misplaced message keeps this from
            // coming true.
            return heard == expected;
        });
    }

    std::mutex mutex;
    MessageBytes heard; // the second byte of each message
};

// The base is built before manager and destroyed after it, so memory() is there for as long as the
// manager.
struct Manager : Framework {
    bool write(const MessageBytes& bytes) { return manager.write(bytes.data(), static_cast<int>(bytes.size())); }

    CAsyncManager manager{memory()};
};

} // namespace

TEST(NBusPorts, WithoutADriverNothingIsAssigned)
{
    Manager framework;
    framework.manager.createOutputThread();
    EXPECT_EQ(framework.manager.portNames(), QStringList("Not Assigned"));
    EXPECT_EQ(framework.manager.findPort({}), 0);
    // An empty port stands for none: opening it succeeds, but the write below still fails.
    EXPECT_TRUE(framework.manager.openPort({}));
    EXPECT_FALSE(framework.manager.openPort({1, 1}));
    EXPECT_FALSE(framework.write(message(1)));
}

TEST(NBusPorts, NamesTellThePortsApart)
{
    SimulatedPorts network(nBUSDriverClasses[1]);
    SimulatedControl control;
    // Has the same key as the control's node Stage, whose name is listed instead of Foo.
    network.add({1ull << 32, "Foo"});
    // The ports are added in reverse, yet port 1 is listed first and port 2 gets the number in
    // brackets.
    network.add({3, "Foo", {{{}, 2}, {{}, 1}}});
    network.add({2, "", {{{}, 1, 512, true}}});
    network.add({4, "Other model", {{}}, 0x110001});
    control.addNode(1ull << 32, "Stage");
    Manager framework;
    CAsyncManager& manager = framework.manager;
    EXPECT_EQ(manager.portNames(), QStringList({"Not Assigned", "! unnamed", "Foo", "Foo (2)", "Stage"}));
    EXPECT_EQ(manager.portAt(2), AsyncPort(3, 1));
    ASSERT_TRUE(manager.openPort({3, 2}));
    EXPECT_EQ(manager.portNames()[3], "Foo (2)") << "the open port is not tried";

    network.add({5, "Broken", {{}}, 0x110009, true});
    // Lists anew but leaves the positions that findPort uses; those change with the next
    // portNames(), and then the port is no longer found.
    EXPECT_EQ(manager.listPorts().size(), 1);
    EXPECT_EQ(manager.findPort({1ull << 32, 1}), 4) << "people still see the old list";
    EXPECT_EQ(manager.portNames().size(), 1);
    EXPECT_EQ(manager.findPort({1ull << 32, 1}), -1);
    EXPECT_EQ(manager.portAt(1), std::nullopt);
}

TEST(NBusPorts, MessagesKeepTheirOrder)
{
    SimulatedPorts network;
    Listener first, second;
    network.add({1, "First", {first.port(17)}}); // 255 bytes may wait
    network.add({2, "Second", {second.port()}});
    Manager framework;
    framework.manager.createOutputThread();
    ASSERT_TRUE(framework.manager.openPort({1, 1}));
    network.setPaused(true);
    EXPECT_TRUE(framework.write(message(1)));
    EXPECT_TRUE(framework.write(message(2)));
    // Lets one message through and then fails. The device hears 3 only once, so the refused
    // attempt leaves nothing behind.
    network.failAfter(1);
    EXPECT_FALSE(framework.write(message(3, 1000))) << "it is too long to wait behind the other";
    network.recover();
    EXPECT_TRUE(framework.write(message(3, 1000)));

    EXPECT_TRUE(framework.write(message(4)));
    network.failAfter(0);
    // Message 4 survives the failed flush and is heard later. The next write reports the failure
    // and drops its own message 5, after which 6 is taken.
    framework.manager.flushFromThread();
    network.recover();
    EXPECT_FALSE(framework.write(message(5))) << "tells of the failure";
    EXPECT_TRUE(framework.write(message(6)));

    network.failAfter(0);
    framework.manager.flushFromThread();
    network.recover();
    EXPECT_TRUE(framework.manager.openPort({2, 1}));
    EXPECT_TRUE(framework.write(message(7))) << "the other port's failure is over";
    EXPECT_TRUE(framework.write(message(8)));
    // The driver fails while the port that 8 was written to is closed, so 8 is lost and doesn't go
    // to the port opened next.
    network.failAfter(0);
    EXPECT_TRUE(framework.manager.openPort({1, 1}));
    network.recover();
    EXPECT_TRUE(framework.write(message(9)));
    network.setPaused(false);
    EXPECT_TRUE(first.hears({1, 2, 3, 4, 6, 9})) << "and nothing that was for the other";
    EXPECT_TRUE(second.hears({7}));
}

TEST(NBusPorts, ASmallPortGetsEveryMessageAtOnce)
{
    SimulatedPorts network;
    Listener device;
    network.add({1, "Small", {device.port(3)}});
    Manager framework;
    framework.manager.createOutputThread();
    ASSERT_TRUE(framework.manager.openPort({1, 1}));
    network.setPaused(true);
    EXPECT_TRUE(framework.write(message(1)));
    // Nothing can wait at this port, so the failure shows in the write itself and not in a later
    // one.
    network.failAfter(0);
    EXPECT_FALSE(framework.write(message(2)));
    network.setPaused(false);
}

TEST(NBusPorts, OnlyWholeMessagesAreTaken)
{
    SimulatedPorts network;
    network.add({1, "Stage"});
    Manager framework;
    ASSERT_TRUE(framework.manager.openPort({1, 1}));
    network.receive(1, MessageBytes{0xF0, 1, 0xF7, 0xF0, 2, 0xF7});
    int unheard = 0;
    // The first isn't framed by F0 and F7, the second lacks the F7 of its last message. The two
    // whole messages sent before the loop must have left the count at 0.
    for (const MessageBytes& broken : {MessageBytes{0x90, 60, 100}, MessageBytes{0xF0, 1, 0xF7, 0xF0, 2}}) {
        network.receive(1, broken);
        EXPECT_TRUE(waitUntil([&] { return network.unheard() > unheard; }));
        EXPECT_EQ(network.unheard(), ++unheard);
    }
}

// A port that closes waits for the driver's calls, and one of them may want to wake the thread that sends.
TEST(NBusPorts, ClosesWhileTheDeviceTalks)
{
    SimulatedPorts network;
    network.add({1, "Stage", {{[&](auto message) { network.receive(1, message); }}}});
    Manager framework;
    framework.manager.createOutputThread();
    // Opening the port again closes it just after five writes, whose echoes may still be coming
    // in; many rounds vary the timing.
    for (int i = 0; i < 1000; ++i) {
        ASSERT_TRUE(framework.manager.openPort({1, 1}));
        for (unsigned char j = 0; j < 5; ++j)
            ASSERT_TRUE(framework.write(message(j)));
    }
}

TEST(NBusPorts, CloseBeforeNobodyListens)
{
    SimulatedPorts network;
    network.add({1, "Stage"});
    std::atomic<bool> ended = false;
    std::thread device([&] {
        while (!ended) {
            network.receive(1, message(1));
            std::this_thread::sleep_for(std::chrono::microseconds(20));
        }
    });
    {
        ConnectedFramework framework;
        EXPECT_TRUE(framework.memory().portsNeedSetup());
        framework.memory().MAPI_setPortsFromPreferences();
        EXPECT_TRUE(framework.memory().portsAssigned());
    }
    // Set after the framework is gone, so the device keeps talking while the port opens and
    // closes.
    ended = true;
    device.join();
    EXPECT_EQ(network.openPorts(), 0);
    EXPECT_EQ(network.unheard(), 0);
}
