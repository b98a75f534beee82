/*
 * Runs the driver's client, CPJSystemWin, against a SimulatedControl that plays the driver. A test
 * sets up the network, opens the system, and then reads values, sends commands or waits for a
 * notification; calls report failure by number. What the client tells comes from a snapshot of the
 * network, so tests edit that snapshot through change() and look at the answers. fill() gives
 * several tests the same node, and Told carries a notification from the callback back to the test.
 */
#include <gtest/gtest.h>

#include <future>

#include "console/nbus/driver_lib.h"
#include "console/nbus/snapshot.h"
#include "support/simulated_control.h"

namespace {

constexpr int keyLow = 7;
constexpr int keyHigh = 1;
// The high half goes into the upper 32 bits, giving 0x100000007. The cast has to come before the
// shift, as a 32-bit int can't be shifted by 32.
constexpr std::uint64_t node = std::uint64_t{keyHigh} << 32 | keyLow;

void put(CPJText& text, const char* value)
{
    text = {};
    // Copies no more than the field holds and adds no terminator, so a text that fills the field
    // ends without a zero.
    std::string_view(value).copy(text.data(), text.size());
}

// A node with an output plug that has two entries, and is the local one
void fill(CPJSnapshot& snapshot)
{
    snapshot.systemWord = 48;
    // The same number as the identifier of the node's plug below, which makes that node the local
    // one.
    snapshot.localPlug = 5;
    snapshot.listCount = 2;
    snapshot.list[1] = 11;
    snapshot.pair[1] = 12;
    CPJNode& node = snapshot.nodes[0];
    put(node.info.secondText, "CORDA-UNIT KV Synth#123");
    node.info.selection = 1;
    node.info.firstListCount = 2;
    put(node.info.firstList[0], "A");
    put(node.info.firstList[1], "B");
    node.info.firstListValues[1] = 13;
    node.plugCount = 1;
    node.plugs[0].type = CPJPlug::Output;
    node.plugs[0].identifier = 5;
    node.plugs[0].entryCount = 2;
    put(node.plugs[0].entries[1], "Second");
}

// What a callback was told, and a wait for it
struct Told {
    static void tell(std::intptr_t userData, std::uint32_t flags, const CPJNodeKey* changed, std::uint32_t count,
                     int value, int)
    {
        Told& told = *reinterpret_cast<Told*>(userData);
        told.flags = flags;
        told.nodes.assign(changed, changed + count);
        told.value = value;
        // Comes last, since the waiting test reads the fields once this is set. A second
        // notification would throw here, so a Told serves for one.
        told.done.set_value();
    }

    std::promise<void> done;
    std::uint32_t flags = 0;
    std::vector<CPJNodeKey> nodes;
    int value = 0;
};

} // namespace

TEST(NBusDriver, IsOpenedWhenItIsTheRightOne)
{
    CPJSystemInfo info;
    CPJSystemWin absent;
    EXPECT_EQ(absent.open(), 4800);
    EXPECT_EQ(absent.getSystemInfo(&info), 10);
    EXPECT_EQ(absent.sendCommand15ToAll(), -1);
    EXPECT_FALSE(Halvorsen::CPJDriverLib().getSystemInfo(&info));

    SimulatedControl network(2);
    network.addNode(node, "Stage");
    network.emptyDevices = 1; // the second one sees the node
    {
        Halvorsen::CPJDriverLib library;
        ASSERT_TRUE(library.getSystemInfo(&info));
        EXPECT_EQ(info.nodeCount, 1u);
        EXPECT_EQ(textOf(info.nodes[0].name), "Stage");
    }
    // A driver of another version is told apart from a missing one: 4801, not 4800.
    network.version = 36;
    CPJSystemWin other;
    EXPECT_EQ(other.open(), 4801);
}

TEST(NBusDriver, SnapshotsAreReadWhenTheNetworkChanged)
{
    SimulatedControl network;
    network.addNode(node, "Stage");
    CPJSystemWin system;
    ASSERT_EQ(system.open(), 0);
    int word = 0;
    // Counted after opening, which may read snapshots itself; as long as nothing changes, a query
    // must not read another.
    const int before = network.snapshotsRead();
    EXPECT_EQ(system.getSystemWord(&word), 0);
    EXPECT_EQ(network.snapshotsRead(), before);

    // The refusals are set inside the change, so they meet the reading of the new snapshot. Two
    // are overcome by trying again, while a million make the call give up with 87.
    const auto changeAndRefuse = [&](int times) {
        network.change(0, [&](CPJSnapshot& snapshot) {
            snapshot.systemWord = 3;
            network.refusedSnapshots = times;
        });
    };
    changeAndRefuse(2);
    EXPECT_EQ(system.getSystemWord(&word), 0);
    EXPECT_EQ(word, 3);
    changeAndRefuse(1000000);
    EXPECT_EQ(system.getSystemWord(&word), 87);
}

TEST(NBusDriver, TellsAboutNodes)
{
    SimulatedControl network;
    network.addNode(node, "Stage");
    network.change(0, fill);
    CPJSystemWin system;
    ASSERT_EQ(system.open(), 0);

    CPJSystemInfo info;
    ASSERT_EQ(system.getSystemInfo(&info), 0);
    EXPECT_EQ(textOf(info.nodes[0].secondText), "#123") << "without the model's name";
    int key[2] = {};
    EXPECT_EQ(system.getLocalNode(key), 0);
    EXPECT_EQ(key[0], keyLow);
    EXPECT_EQ(key[1], keyHigh);
    int first = 0, second = 0;
    EXPECT_EQ(system.getSnapshotPair(&first, &second), 0);
    EXPECT_EQ(second, 12);
    EXPECT_EQ(system.getNodeSelection(keyLow, keyHigh, &first), 0);
    EXPECT_EQ(first, 1);
    // The halves in the wrong order match no node.
    EXPECT_EQ(system.getNodeSelection(keyHigh, keyLow, &first), 87);
    EXPECT_EQ(system.getNodeSecondSelection(keyLow, keyHigh, &first), 87) << "its list is empty";

    // The count goes in as the room there is and comes out as the length of the list. With 0 the
    // words stay untouched; with the 2 from the first call they are filled.
    int words[2] = {};
    std::uint32_t count = 0;
    EXPECT_EQ(system.getSystemList(&count, words), 0);
    EXPECT_EQ(count, 2u);
    EXPECT_EQ(words[1], 0) << "it was only asked how many there are";
    EXPECT_EQ(system.getSystemList(&count, words), 0);
    EXPECT_EQ(words[1], 11);
    EXPECT_EQ(system.getNodeValues(keyLow, keyHigh, &count, words), 0);
    EXPECT_EQ(words[1], 13);
    // Room for 1 value when there are 2 is an error, not a shortened list.
    EXPECT_EQ(system.getNodeValues(keyLow, keyHigh, &(count = 1), words), 87);

    CPJText entries[2] = {};
    EXPECT_EQ(system.getPlugEntryCount(keyLow, keyHigh, true, &first), 0);
    EXPECT_EQ(first, 2);
    EXPECT_EQ(system.getPlugEntries(keyLow, keyHigh, true, entries, 1), 87);
    EXPECT_EQ(system.getPlugEntries(keyLow, keyHigh, true, entries, 2), 0);
    EXPECT_EQ(textOf(entries[1]), "Second");
    EXPECT_EQ(system.getPlugSecondEntryCount(keyLow, keyHigh, true, &first), 0);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(system.getPlugEntryCount(keyLow, keyHigh, false, &first), 0) << "it has no such plug";
}

TEST(NBusDriver, ABrokenSnapshotIsReadWithinItsRecord)
{
    SimulatedControl network;
    network.addNode(node, "A name that fills all of its bytes, and more");
    network.change(0, [](CPJSnapshot& snapshot) {
        fill(snapshot);
        // Far above what the record holds, and negative if taken for an int. The expectations
        // below show where counts are cut: 3 nodes, 8 list words, 64 plug entries.
        snapshot.listCount = snapshot.nodeCount = 1u << 31;
        CPJNode& node = snapshot.nodes[0];
        node.info.selection = node.info.firstListCount = node.info.secondListCount = node.plugCount = 1u << 31;
        node.plugs[0].entryCount = node.plugs[0].secondEntryCount = 1u << 31;
    });
    // Declared before the system, so it outlives the system that is given its address.
    Told told;
    CPJSystemWin system;
    ASSERT_EQ(system.open(), 0);
    CPJSystemInfo info;
    ASSERT_EQ(system.getSystemInfo(&info), 0);
    EXPECT_EQ(info.nodeCount, 3u);
    EXPECT_EQ(info.listCount, 8u);
    EXPECT_EQ(textOf(info.nodes[0].name), "A name that fills all of its byt");
    int count = 0;
    EXPECT_EQ(system.getPlugEntryCount(keyLow, keyHigh, true, &count), 0);
    EXPECT_EQ(count, 64);

    system.setNotificationCallback(Told::tell, reinterpret_cast<std::intptr_t>(&told));
    // With the low twelve flags set, the notification has to cope with the damaged counts too; the
    // wait ends only if it gets through.
    network.change(0xFFF, [](CPJSnapshot&) {});
    told.done.get_future().wait();
}

TEST(NBusDriver, CommandsCarryTheirArguments)
{
    SimulatedControl network;
    network.addNode(node, "Stage");
    network.change(0, fill);
    {
        CPJSystemWin system;
        ASSERT_EQ(system.open(), 0);
        EXPECT_EQ(system.sendCommand4(21), 0);
        EXPECT_EQ(system.sendNodeCommand14(keyLow, keyHigh), 0);
        // Finds no node and sends nothing, which is why commands[2] below is the one from
        // sendCommand5.
        EXPECT_EQ(system.sendNodeCommand14(-1, -1), 87);
        EXPECT_EQ(system.sendCommand5(1, 2, 3), 0);
        EXPECT_EQ(system.sendCommand8(1, 2, 3), 0);
        EXPECT_EQ(system.sendCommand16(4, 5), 0);
        EXPECT_EQ(system.sendCommand15ToAll(), 1) << "it waits for the result";
        network.commandResult = 0;
        EXPECT_EQ(system.sendCommand15ToAll(), 0);
        network.commandsEndAtOnce = true;
        // There are 32 places, so the 33rd command gets one only if those that ended gave theirs
        // back.
        for (int i = 0; i < 33; ++i) // more than fit at a time
            EXPECT_EQ(system.sendCommand4(21), 4810);

        int first = 0, second = 0;
        EXPECT_EQ(system.getDriverPair(&first, &second), 0);
        EXPECT_EQ(second, 2);
        EXPECT_EQ(system.queryDriverValue(9, &first), 0);
        EXPECT_EQ(first, 10);
        int block[8] = {1, 2, 3, 4, 5, 6, 7, 8};
        EXPECT_EQ(system.setDriverBlock(block), 0);
        // Cleared, so that the 8 checked below has to come from the driver.
        std::ranges::fill(block, 0);
        EXPECT_EQ(system.getDriverBlock(block), 0);
        EXPECT_EQ(block[7], 8);
    }
    const std::vector<CPJCommand> commands = network.commands();
    EXPECT_EQ(commands[0].argumentOf4, 21);
    // Command 14 carries the identifier of the node's plug, which fill() set to 5, and not the
    // node's key.
    EXPECT_EQ(commands[1].argumentOf14, 5);
    for (const int i : {2, 3}) {
        EXPECT_EQ(commands[i].hasArguments, 1);
        EXPECT_EQ(commands[i].third, 3);
    }
    EXPECT_EQ(commands[4].second, 5);
}

TEST(NBusDriver, CommandsThatStillRunKeepTheirPlace)
{
    SimulatedControl network;
    network.addNode(node, "Stage");
    {
        CPJSystemWin system;
        ASSERT_EQ(system.open(), 0);
        network.setPaused(true);
        for (int i = 0; i < 32; ++i)
            EXPECT_EQ(system.sendCommand4(i), 0);
        // The 33rd is refused with 170 and doesn't reach the driver. The system then closes while
        // the other 32 are unfinished.
        EXPECT_EQ(system.sendCommand4(32), 170);
        EXPECT_EQ(network.commands().size(), 32u);
    }
    network.setPaused(false);
    CPJSystemWin next;
    ASSERT_EQ(next.open(), 0);
    EXPECT_EQ(next.sendCommand15ToAll(), 1) << "the driver has nothing left of the others";
}

TEST(NBusDriver, TellsWhichNodesChanged)
{
    const struct {
        std::uint32_t flags;
        void (*edit)(CPJSnapshot& snapshot);
        // How many nodes are reported. Flag 0x8 reports the node without any edit, 0x10 needs a
        // change such as another selection, key or plug identifier, and 0x800 passes over a new
        // entry text but not a new entry count.
        std::size_t nodes;
        // The system word for flag 0x2. For 0x20 the lowest bit of the list value decides: 13 ^ 1
        // = 12 clears it and reports the node with -1, while 13 ^ 2 = 15 leaves it set and reports
        // no node.
        int value;
    } rows[] = {
        {0x2, [](CPJSnapshot& snapshot) { snapshot.systemWord = 9; }, 0, 9},
        {0x8, [](CPJSnapshot&) {}, 1, 0},
        {0x10, [](CPJSnapshot&) {}, 0, 0},
        {0x10, [](CPJSnapshot& snapshot) { snapshot.nodes[0].info.selection = 0; }, 1, 0},
        {0x10, [](CPJSnapshot& snapshot) { snapshot.nodes[0].info.keyLow = 99; }, 1, 0},
        {0x10, [](CPJSnapshot& snapshot) { snapshot.localPlug = snapshot.nodes[0].plugs[0].identifier = 6; }, 1, 0},
        {0x20, [](CPJSnapshot& snapshot) { snapshot.nodes[0].info.firstListValues[1] ^= 1; }, 1, -1},
        {0x20, [](CPJSnapshot& snapshot) { snapshot.nodes[0].info.firstListValues[1] ^= 2; }, 0, 0},
        {0x21, [](CPJSnapshot& snapshot) { snapshot.nodes[0].info.firstListValues[1] ^= 1; }, 0, 0},
        {0x40, [](CPJSnapshot& snapshot) { snapshot.nodes[0].info.secondSelection = 1; }, 1, 0},
        {0x200, [](CPJSnapshot& snapshot) { put(snapshot.nodes[0].plugs[0].entries[0], "New"); }, 1, 0},
        {0x800, [](CPJSnapshot& snapshot) { put(snapshot.nodes[0].plugs[0].entries[0], "New"); }, 0, 0},
        {0x800, [](CPJSnapshot& snapshot) { snapshot.nodes[0].plugs[0].entryCount = 1; }, 1, 0},
    };
    // The network is built anew for each row, so no edit is left over from the row before.
    for (const auto& row : rows) {
        SimulatedControl network;
        network.addNode(node, "Stage");
        network.change(0, fill);
        Told told;
        CPJSystemWin system;
        ASSERT_EQ(system.open(), 0);
        ASSERT_EQ(system.setNotificationCallback(Told::tell, reinterpret_cast<std::intptr_t>(&told)), 0);
        // The second callback must be turned down and not swapped in: with 0 as its user data,
        // tell() would write through a null pointer.
        EXPECT_EQ(system.setNotificationCallback(Told::tell, 0), -1) << "there is one already";
        network.change(row.flags, row.edit);
        told.done.get_future().wait();
        const auto row_ = &row - rows;
        EXPECT_EQ(told.flags, row.flags) << row_;
        EXPECT_EQ(told.nodes.size(), row.nodes) << row_;
        EXPECT_EQ(told.value, row.value) << row_;
    }
}
