/*
 * Tests how the editor finds its ports in the host's list and how MIDI passes through them in both
 * directions. Of the two ports used here, index 0 is for notes and takes the host's port 1, and
 * index 1 talks to the device over port 4. Unplugging is played by changing the host's port count
 * and calling portsChanged. What arrives from the device is seen in the memory's online state.
 */
#include <gtest/gtest.h>

#include <QThread>

#include "console/frame/editor_memory.h"
#include "console/ports/port_preferences.h"
#include "genericeditor/preferences.h"
#include "genericeditor/tests/host.h"
#include "host/host_services.h"

namespace {

TInputOutput& port(Editor& editor, int index)
{
    return *editor.object->ports().all.at(index);
}

// The record of events is emptied first, so that a test sees only what this message caused;
// sentData keeps its old bytes.
bool send(Editor& editor, int index, std::initializer_list<unsigned char> bytes)
{
    editor.host.sent.clear();
    return port(editor, index).sendMidiToHost(static_cast<int>(bytes.size()), bytes.begin());
}

} // namespace

TEST(Ports, OfTheDeviceAreFoundByTheirNamesAndKeptOverChanges)
{
    Editor editor;
    // Of the 0xFF that was offered, only this bit is left.
    EXPECT_EQ(editor.offeredFlags, 0x40U);
    EXPECT_EQ(port(editor, 0).portDescriptor(1), portId(1, true));
    EXPECT_EQ(port(editor, 1).portDescriptor(0), portId(4, false));
    EXPECT_EQ(port(editor, 1).portDescriptor(1), portId(4, true));
    // A name carries the port's number before the semicolon. The way back needs the direction as
    // well, since input and output share the name.
    EXPECT_EQ(port(editor, 0).portName(portId(2, false)), "2;DREVAN CORDA-U KV Port2");
    EXPECT_EQ(port(editor, 0).portIdentity("2;DREVAN CORDA-U KV Port2", true), portId(2, true));
    EXPECT_EQ(port(editor, 0).portName(QUuid::createUuid()), "<unknown port name>");

    editor.host.registrations.clear();
    EXPECT_EQ(editor.object->portsChanged(), S_OK);
    EXPECT_TRUE(editor.host.registrations.isEmpty()) << "nothing has changed";

    editor.host.portCount = 0; // unplugged
    editor.object->portsChanged();
    // The note port is withdrawn with position -1; the device's input and output follow as two
    // equal entries.
    EXPECT_EQ(editor.host.registrations, QStringList({"0 1 -1", "0 4 0", "0 4 0"}));
    EXPECT_TRUE(port(editor, 1).portDescriptor(0).isNull());
    EXPECT_FALSE(send(editor, 1, {0xF0, 0x43, 0xF7}));

    editor.host.portCount = 4;
    editor.object->portsChanged();
    // The same port is found again without a new choice.
    EXPECT_EQ(port(editor, 1).portDescriptor(0), portId(4, false));
}

TEST(Ports, OfAnotherDeviceAreNotTakenForThoseOfTheChosenOne)
{
    Editor editor;
    EditorIPrefsQuery& preferences = editor.object->preferences();
    const auto choose = [&](const QUuid& input, const QUuid& output, const QString& name) {
        preferences.setValue(StoredPorts::deviceInput.id, input.toString());
        preferences.setValue(StoredPorts::deviceOutput.id, output.toString());
        preferences.setValue(StoredPorts::deviceInput.name, name);
        preferences.setValue(StoredPorts::deviceOutput.name, name);
        editor.object->memory()->MAPI_setPortsFromPreferences();
    };
    const auto outputWith = [&](int ports) {
        editor.host.portCount = ports;
        editor.object->portsChanged();
        return port(editor, 1).portDescriptor(1);
    };
    // The second unit has to be there before its ports can be chosen.
    outputWith(8);
    choose(portId(8, false), portId(8, true), "CORDA-U KV 2 Port4");
    EXPECT_EQ(outputWith(8), portId(8, true));
    // The first unit also has a Port4, but the chosen one belongs to the second, so nothing is
    // assigned. The choice itself is kept, as the next line shows.
    EXPECT_EQ(outputWith(4), QUuid());
    EXPECT_EQ(outputWith(8), portId(8, true));

    choose({}, {}, "Not Assigned");
    // A choice of no port holds too, even when fitting ports are there.
    for (const int ports : {4, 8})
        EXPECT_EQ(outputWith(ports), QUuid());
}

TEST(Ports, ServeTheNextHostTheSame)
{
    Editor editor;
    DWORD flags = 0x40;
    Host next;
    // The second host takes over without a Terminate in between, and from then on the messages go
    // to it alone.
    editor.object->Initialise(static_cast<IMPPortList*>(&next), &next, nullptr, nullptr, &flags);
    EXPECT_EQ(port(editor, 1).portDescriptor(0), portId(4, false));
    EXPECT_TRUE(send(editor, 1, {0xF0, 0x43, 0xF7}));
    EXPECT_TRUE(editor.host.sent.empty());
    EXPECT_EQ(next.sentData, QByteArray("\x43\xF7"));
    // The next host is destroyed before the editor, so the object has to let go of it here.
    editor.object->Terminate();
}

TEST(Midi, GoesToTheHostAsRecords)
{
    Editor editor;
    // The status 0x95 is split: its lower half gives channel 5, while the data bytes 3C and 64
    // open the record's four bytes and zeros fill the rest.
    EXPECT_TRUE(send(editor, 0, {0x95, 0x3C, 0x64}));
    ASSERT_EQ(editor.host.sent.size(), 1U);
    const THostMidiEvent note = editor.host.sent[0];
    EXPECT_EQ(note.kind, 0x40U);
    EXPECT_EQ(note.port, 1);
    EXPECT_EQ(note.channel, 5);
    EXPECT_EQ(QByteArray(reinterpret_cast<const char*>(note.bytes), 4), QByteArray("\x3C\x64\0\0", 4));

    EXPECT_TRUE(send(editor, 1, {0xF0, 0x43, 0x10, 0xF7}));
    ASSERT_EQ(editor.host.sent.size(), 1U);
    EXPECT_EQ(editor.host.sent[0].kind, 0x10000U);
    EXPECT_EQ(editor.host.sent[0].port, 4);
    // The leading F0 is not among the data, but the closing F7 is.
    EXPECT_EQ(editor.host.sentData, QByteArray("\x43\x10\xF7"));
    EXPECT_GT(editor.host.sent[0].sequence, note.sequence);

    // Six bytes that don't start with F0 produce no record, yet the call reports success.
    EXPECT_TRUE(send(editor, 0, {0x90, 1, 2, 3, 4, 5}));
    EXPECT_TRUE(editor.host.sent.empty());
}

TEST(Midi, FromTheDeviceReachesTheFramework)
{
    Editor editor;
    auto& memory = dynamic_cast<EditorMemory&>(*editor.object->memory());
    const auto filter = queryInterface<IMPEventFilter>(editor.object.get(), IID_IMPEventFilter);
    const unsigned char presence[] = {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x06, 0x05, 0xF7};
    // The state may change a little after the message is delivered, so it is polled for up to 20
    // times 5 ms. A test that expects silence waits the full 100 ms.
    const auto isHeard = [&] {
        for (int i = 0; i < 20 && memory.value("kEditorState/kOnline") == Offline; ++i)
            QThread::msleep(5);
        return memory.value("kEditorState/kOnline") != Offline;
    };
    // The same bytes go to both ports, so only the port can make the difference.
    deliver(*filter, 1, presence);
    EXPECT_FALSE(isHeard()) << "this port is for notes";
    deliver(*filter, 4, presence);
    EXPECT_TRUE(isHeard());
}

TEST(Midi, EndsWithTheCable)
{
    Editor editor;
    auto& memory = dynamic_cast<EditorMemory&>(*editor.object->memory());
    const auto isFound = [&] {
        const unsigned char presence[] = {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x06, 0x05, 0xF7};
        // The message goes straight into the memory, past the event filter, so it can still be
        // sent when the host has no ports.
        memory.MAPI_readMIDIFromPort(1, presence, sizeof(presence), false, false);
        for (int i = 0; i < 20 && memory.value("kEditorState/kOnline") == Offline; ++i)
            QThread::msleep(5);
        return memory.value("kEditorState/kOnline") != Offline;
    };
    EXPECT_TRUE(isFound());
    // The state is set by hand, so that the change to Offline below can come only from the lost
    // ports.
    memory.setValue("kEditorState/kOnline", Online);
    editor.host.portCount = 0;
    editor.object->portsChanged();
    EXPECT_EQ(memory.value("kEditorState/kOnline"), Offline);
    // While the port is missing, even a valid message must not bring the device back.
    EXPECT_FALSE(isFound()) << "it had said this before";

    editor.host.portCount = 4;
    editor.object->portsChanged();
    // The same message counts again once the ports have returned.
    EXPECT_TRUE(isFound());
}
