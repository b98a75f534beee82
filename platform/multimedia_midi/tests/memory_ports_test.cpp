/*
 * Checks the ports that live in memory, as a device and as the program see them. addInput() and
 * addOutput() play the device, and the connections they return keep its ports present: a reset
 * unplugs them. The first test goes through the global back end and a MidiOutput with its thread,
 * the second calls the ports directly.
 */
#include "multimedia_midi/memory_ports.h"

#include <future>

#include <gtest/gtest.h>

using Bytes = std::vector<unsigned char>;

TEST(MemoryPorts, JoinTheProgramAndADevice)
{
    const auto ports = std::make_shared<MemoryPorts>();
    setMidiBackEnd(ports);
    std::promise<Bytes> arrived;
    const MidiConnection in = ports->addInput("Unit");
    // A promise can be set only once, so the 5000 bytes, which leave in pieces of at most 256,
    // must arrive as one message.
    const MidiConnection out = ports->addOutput("Unit", [&](MidiBytes m) { arrived.set_value({m.begin(), m.end()}); });
    EXPECT_EQ(midiBackEnd()->ports(false), QStringList("Unit"));
    EXPECT_EQ(openMidiOutput("Other"), nullptr);

    Bytes dump(5000, 1);
    dump.front() = 0xF0;
    dump.back() = 0xF7;
    const auto output = openMidiOutput("Unit");
    output->send(dump);
    EXPECT_EQ(arrived.get_future().get(), dump);

    int received = 0;
    MidiConnection input = midiBackEnd()->openInput("Unit", [&](MidiBytes message) { received += message.size(); });
    ports->receive("Unit", dump);
    EXPECT_EQ(received, 5000);
    input.reset();
    ports->receive("Unit", dump);
    EXPECT_EQ(received, 5000);
    setMidiBackEnd(nullptr);
}

TEST(MemoryPorts, ConnectAgainWhenTheDeviceReturns)
{
    MemoryPorts ports;
    int changes = 0, received = 0;
    const MidiConnection watch = ports.watchPorts([&] { ++changes; });
    MidiConnection in = ports.addInput("Unit"), out = ports.addOutput("Unit", [&](MidiBytes) { ++received; });
    const MidiConnection input = ports.openInput("Unit", [&](MidiBytes) { ++received; });
    const auto line = ports.openLine("Unit");
    const Bytes note{0x90, 60, 1};

    in.reset();
    out.reset();
    ports.receive("Unit", note);
    EXPECT_FALSE(line->write(note));
    EXPECT_TRUE(ports.ports(true).isEmpty());
    EXPECT_EQ(received, 0);

    in = ports.addInput("Unit");
    out = ports.addOutput("Unit", [&](MidiBytes) { ++received; });
    ports.receive("Unit", note);
    EXPECT_TRUE(line->write(note));
    EXPECT_EQ(received, 2);
    // Each port counts by itself: two added, two removed, two added again.
    EXPECT_EQ(changes, 6);
}
