#pragma once

#include <map>
#include <mutex>

#include <QUuid>

#include "host/held_keys.h"
#include "include/midi_ports.h"
#include "multimedia_midi/back_end.h"

// The system's MIDI ports by number, as the editor knows them. A port keeps its number until the program ends, and its
// identifier for ever. Only the ports that the editor uses are open, each of them once. What is played on the
// musician's keyboard goes to the device; the editor only listens.
class HostPorts {
public:
    using Receiver = std::function<void(int port, MidiBytes message)>; // on a MIDI thread
    explicit HostPorts(Receiver receiver) : m_receiver(std::move(receiver)) {}
    ~HostPorts();

    TMIDIPortInfoList list(bool output);
    bool isOutput(const QUuid& port);

    enum Purpose { Notes = -1, Device = 0 }; // what the editor uses ports for: each has an input and an output
    // Uses this port for the purpose, in place of the one before. A null identifier stands for no port. True: the port
    // is open.
    bool use(int purpose, bool output, const QUuid& port);

    bool send(int port, MidiBytes message);

private:
    struct Connection {
        MidiConnection input;
        std::unique_ptr<MidiOutput> output;
        explicit operator bool() const { return input || output; }
    };
    struct Port {
        QString name;
        QUuid id;
        Connection connection;
    };
    int numberOf(const QUuid& port, bool output) const; // 0 if the port is unknown
    Connection connectTo(int number, bool output);
    MidiOutput* openOutput(int port) const; // null if that port isn't open

    void play(int input, MidiBytes message);
    void releaseKeys();

    const Receiver m_receiver;
    std::mutex m_mutex;
    std::vector<Port> m_ports[2]; // inputs, outputs; number 1 stands first
    std::map<std::pair<int, bool>, int> m_used;
    HeldKeys m_heldKeys;
};
