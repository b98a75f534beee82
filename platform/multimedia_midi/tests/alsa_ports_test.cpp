#include <future>

#include <QCoreApplication>

#include <gtest/gtest.h>

#include "multimedia_midi/back_end.h"
#include "sequencer_stand_in.h"

namespace {

using Bytes = std::vector<unsigned char>;

class AlsaPorts : public testing::Test {
protected:
    AlsaPorts()
    {
        sequencer().clients = {};
        sequencer().present = true;
    }
    ~AlsaPorts() override { setMidiBackEnd(nullptr); }

    static std::pair<Bytes, std::size_t> joined(const std::vector<SequencerStandIn::Sent>& events)
    {
        Bytes bytes;
        std::size_t longest = 0;
        for (const auto& event : events) {
            bytes.insert(bytes.end(), event.bytes.begin(), event.bytes.end());
            longest = std::max(longest, event.bytes.size());
        }
        return {bytes, longest};
    }

    // The position in this list is the number of the port, from 0: "Port4" is port 3 of client 24.
    const SequencerStandIn::Client unit{
        24, "CORDA-U KV", {{"CORDA-U KV MIDI 1"}, {"CORDA-U KV MIDI 2"}, {"CORDA-U KV MIDI 3"}, {"CORDA-U KV MIDI 4"}}};
    const QString device = "DREVAN CORDA-U KV Port4";
};

} // namespace

TEST_F(AlsaPorts, AreNamedWithoutNumbersThatChange)
{
    SequencerStandIn::Client second = unit;
    second.number = 28;
    sequencer().plugIn(unit);
    sequencer().plugIn(second);
    sequencer().plugIn({20, "Box", {{"Box MIDI 1"}}});
    sequencer().plugIn({32, "Box", {{"Box MIDI 1"}}});
    sequencer().plugIn({130, "Synth", {{"in", SND_SEQ_PORT_CAP_WRITE | SND_SEQ_PORT_CAP_SUBS_WRITE}, {"private", 0}}});
    sequencer().plugIn({SequencerStandIn::ownClient, "Editor", {{"Ports"}}});

    const QStringList inputs{"Box MIDI 1",
                             "DREVAN CORDA-U KV Port1",
                             "DREVAN CORDA-U KV Port2",
                             "DREVAN CORDA-U KV Port3",
                             "DREVAN CORDA-U KV Port4",
                             "DREVAN CORDA-U KV 2 Port1",
                             "DREVAN CORDA-U KV 2 Port2",
                             "DREVAN CORDA-U KV 2 Port3",
                             "DREVAN CORDA-U KV 2 Port4",
                             "Box MIDI 1 (2)"};
    EXPECT_EQ(midiBackEnd()->ports(false), inputs);
    EXPECT_EQ(midiBackEnd()->ports(true), inputs + QStringList("Synth in"));

    sequencer().unplug(20); // the other one keeps its name
    EXPECT_EQ(midiBackEnd()->ports(false), inputs.mid(1));
}

TEST_F(AlsaPorts, SendDumpsInPieces)
{
    sequencer().plugIn(unit);
    Bytes dump(12'600, 1);
    dump.front() = 0xF0;
    dump.back() = 0xF7;
    std::promise<bool> sent;
    const auto output = openMidiOutput(device);
    // 12,600 bytes are more than the 2048 that go out whole, so the queue cuts the dump into
    // pieces of 256.
    output->send(dump);
    output->send(Bytes{0x93, 60, 100}, [&](bool carried) { sent.set_value(carried); });
    // Messages leave in the order of send(), so once the note is reported, the whole dump has gone
    // too.
    EXPECT_TRUE(sent.get_future().get());

    std::vector<SequencerStandIn::Sent> events = sequencer().takeSent();
    EXPECT_EQ(events.back().type, SND_SEQ_EVENT_NOTEON);
    EXPECT_EQ(events.back().port, std::pair(24, 3));
    EXPECT_EQ(joined(events), std::pair(dump, std::size_t(256)));
}

TEST_F(AlsaPorts, JoinWhatTheyReceive)
{
    sequencer().plugIn(unit);
    std::vector<Bytes> received;
    MidiConnection input =
        midiBackEnd()->openInput(device, [&](MidiBytes m) { received.emplace_back(m.begin(), m.end()); });
    const std::pair port(24, 3), other(24, 0);
    sequencer().bring(port, {0xF0, 1});
    sequencer().bring(other, {0xF0, 5, 0xF7});
    sequencer().bring(port, {2, 0xF7});
    sequencer().bringNote(port, 60);
    sequencer().bringNote(port, 61);
    sequencer().bring(port, {0xF0, 3});
    // After a loss of events, the begun dump {0xF0, 3} can't be completed, so its end {4, 0xF7}
    // must not arrive either.
    sequencer().overflow();
    sequencer().bring(port, {4, 0xF7});
    EXPECT_EQ(received, (std::vector<Bytes>{{0xF0, 1, 2, 0xF7}, {0x90, 60, 100}, {0x90, 61, 100}}));

    input.reset();
    EXPECT_FALSE(sequencer().readFrom.contains(port));
}

TEST_F(AlsaPorts, ConnectAgainWhenTheDeviceReturns)
{
    sequencer().plugIn(unit);
    int changes = 0, received = 0;
    const MidiConnection watch = midiBackEnd()->watchPorts([&] { ++changes; });
    const MidiConnection input = midiBackEnd()->openInput(device, [&](MidiBytes) { ++received; });
    const auto line = midiBackEnd()->openLine(device);
    const Bytes message{0xF0, 1, 0xF7};
    EXPECT_TRUE(line->write(message));

    // This also removes the connections of client 24, so the line fails until the program has
    // connected to the new client.
    sequencer().unplug(unit.number);
    EXPECT_FALSE(line->write(message));
    EXPECT_EQ(midiBackEnd()->openLine(device), nullptr);

    SequencerStandIn::Client again = unit;
    again.number = 40;
    sequencer().plugIn(again);
    EXPECT_TRUE(line->write(message));
    sequencer().bring({40, 3}, message);
    EXPECT_EQ(received, 1);
    // One change for unplugging and one for plugging in again. The first plugIn() came before the
    // watch.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(sequencer().takeSent().back().port, std::pair(40, 3));
}

// The thread of the ports uses libraries that end with the program.
TEST_F(AlsaPorts, EndWithTheApplication)
{
    const auto endApplication = [] {
        midiBackEnd();
        // Shows that there was something to close. Without this, a sequencer that never opened
        // would pass as closed.
        const bool wasOpen = sequencer().file >= 0;
        qApp->~QCoreApplication();
        // Ends the child process of the test without destructors of static objects, as the
        // application is already destroyed.
        std::_Exit(wasOpen && sequencer().file < 0 ? EXIT_SUCCESS : EXIT_FAILURE);
    };
    EXPECT_EXIT(endApplication(), testing::ExitedWithCode(EXIT_SUCCESS), "");
}

TEST_F(AlsaPorts, AreNoneWithoutASequencer)
{
    sequencer().present = false;
    testing::internal::CaptureStderr();
    EXPECT_TRUE(midiBackEnd()->ports(false).isEmpty());
    EXPECT_NE(testing::internal::GetCapturedStderr().find("no MIDI ports"), std::string::npos);
    EXPECT_EQ(openMidiOutput(device), nullptr);
}
