/*
 * Connects the editor to MIDI ports through one ALSA sequencer client with a single port of its
 * own. A thread waits for events, joins received pieces to messages and calls the readers;
 * announcements from the system client make it list the ports again. Ports are opened by name, so
 * one that returns under another address is connected again. m_mutex guards changes to the port
 * list and the open names, while m_sending guards the encoder. Lines and input connections hold a
 * shared_ptr that keeps the object alive.
 */
#include "multimedia_midi/alsa_ports.h"

#include <algorithm>

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

namespace {

constexpr int inputPool = 2000;        // in cells; large, since a dump can arrive faster than the editor takes it
constexpr int inputBuffer = 64 * 1024; // larger than the pool, since a longer event would stop the input for ever

constexpr int unitUsbSpeed = 31250; // in bytes a second

int createOwnPort(snd_seq_t* sequencer)
{
    return snd_seq_create_simple_port(sequencer, "Ports",
                                      SND_SEQ_PORT_CAP_READ | SND_SEQ_PORT_CAP_WRITE | SND_SEQ_PORT_CAP_NO_EXPORT,
                                      SND_SEQ_PORT_TYPE_MIDI_GENERIC | SND_SEQ_PORT_TYPE_APPLICATION);
}

void sayNothing(const char*, int, const char*, int, const char*, ...) {}

} // namespace

class AlsaPorts::Line : public MidiLine {
public:
    Line(std::shared_ptr<AlsaPorts> ports, const QString& name) : m_ports(std::move(ports)), m_name(name) {}
    ~Line() override { m_ports->closePort(m_name, true); }

    bool write(MidiBytes piece) override { return m_ports->send(m_name, piece); }
    int bytesPerSecond() const override { return isPortOfUnit(m_name) ? unitUsbSpeed : serialLineSpeed; }

private:
    const std::shared_ptr<AlsaPorts> m_ports;
    const QString m_name;
};

std::shared_ptr<AlsaPorts> AlsaPorts::open()
{
    // The library prints no errors: the editor itself tells the user that there are no ports.
    snd_lib_error_set_handler(sayNothing);
    snd_seq_t* sequencer;
    // Without NONBLOCK, takeEvents() would hang in its last read instead of returning to poll(),
    // and the destructor would wait for it.
    const int result = snd_seq_open(&sequencer, "default", SND_SEQ_OPEN_DUPLEX, SND_SEQ_NONBLOCK);
    snd_lib_error_set_handler(nullptr);
    return result < 0 ? nullptr : std::make_shared<AlsaPorts>(sequencer);
}

AlsaPorts::AlsaPorts(snd_seq_t* sequencer)
    : m_sequencer(sequencer), m_ownPort(createOwnPort(sequencer)), m_stop(eventfd(0, 0))
{
    snd_seq_set_client_name(m_sequencer, "CORDA-UNIT KV Editor");
    snd_seq_set_client_pool_input(m_sequencer, inputPool);
    snd_seq_set_input_buffer_size(m_sequencer, inputBuffer);
    snd_midi_event_new(16, &m_encoder);
    snd_midi_event_new(16, &m_decoder);
    snd_midi_event_no_status(m_decoder, 1);
    // Subscribed before refresh(), so a device that appears in between is announced and not
    // missed.
    snd_seq_connect_from(m_sequencer, m_ownPort, SND_SEQ_CLIENT_SYSTEM, SND_SEQ_PORT_SYSTEM_ANNOUNCE);
    refresh();
    // Started last, because the thread uses what the lines above set up.
    m_thread = std::thread(&AlsaPorts::listen, this);
}

AlsaPorts::~AlsaPorts()
{
    // Wakes the poll() in listen(). The join must come before the sequencer is closed, since the
    // thread reads from it.
    eventfd_write(m_stop, 1);
    m_thread.join();
    close(m_stop);
    snd_seq_close(m_sequencer);
    snd_midi_event_free(m_encoder);
    snd_midi_event_free(m_decoder);
}

void AlsaPorts::listen()
{
    std::vector<pollfd> files(1 + snd_seq_poll_descriptors_count(m_sequencer, POLLIN));
    files[0] = {m_stop, POLLIN, 0};
    snd_seq_poll_descriptors(m_sequencer, &files[1], files.size() - 1, POLLIN);
    while (true) {
        poll(files.data(), files.size(), -1);
        if (files[0].revents)
            return;
        takeEvents();
    }
}

void AlsaPorts::takeEvents()
{
    while (true) {
        snd_seq_event_t* event;
        const int result = snd_seq_event_input(m_sequencer, &event);
        if (result == -ENOSPC) {
            // All waiting events are lost, also those about new ports.
            m_joiners.clear();
            // Finds the ports whose announcements were lost. Half messages were dropped above
            // because their rest may be lost too.
            refresh();
        } else if (result < 0) {
            return;
        } else {
            receive(*event);
        }
    }
}

void AlsaPorts::receive(const snd_seq_event_t& event)
{
    const AlsaAddress source{event.source.client, event.source.port};
    if (source.first == SND_SEQ_CLIENT_SYSTEM) {
        refresh();
        return;
    }
    // This read needs no lock: m_ports changes only in refresh(), which runs on this thread once
    // the constructor has started it.
    const auto port = std::ranges::find(m_ports, source, &AlsaPort::address);
    if (port == m_ports.end())
        return;

    unsigned char decoded[16];
    MidiBytes bytes;
    // A SysEx event points at its bytes, which can be longer than the decoded buffer. Other events
    // are decoded into it, and one that decodes to nothing leaves bytes empty.
    if (event.type == SND_SEQ_EVENT_SYSEX)
        bytes = {static_cast<const unsigned char*>(event.data.ext.ptr), event.data.ext.len};
    else if (const long length = snd_midi_event_decode(m_decoder, decoded, sizeof decoded, &event); length > 0)
        bytes = {decoded, static_cast<std::size_t>(length)};

    Callbacks<MidiBytes>* readers;
    {
        // The lock ends before the readers are called, as a reader may call ports() or openLine(),
        // which take it too. The entry must stay in m_readers while its pointer is used.
        std::lock_guard lock(m_mutex);
        readers = &m_readers[port->name];
    }
    // Each source has its own joiner, so pieces from two devices that arrive alternately don't
    // mix.
    m_joiners[source].add(bytes, [readers](MidiBytes message) { readers->call(message); });
}

// Lists the ports again, and connects open ports whose device has come back.
void AlsaPorts::refresh()
{
    std::vector<AlsaPort> ports = listAlsaPorts(m_sequencer, snd_seq_client_id(m_sequencer), m_ports);
    const bool changed = !std::ranges::equal(ports, m_ports, {}, &AlsaPort::name, &AlsaPort::name);
    {
        std::lock_guard lock(m_mutex);
        m_ports = std::move(ports);
        // Also tries ports that are still connected; connect() takes the resulting EBUSY as
        // success.
        for (const bool output : {false, true})
            for (const QString& name : m_open[output])
                if (const AlsaPort* port = find(name, output))
                    connect(*port, output);
    }
    // An address can be given to another device later, which must not continue an old half
    // message.
    std::erase_if(m_joiners, [this](const auto& joiner) {
        return std::ranges::find(m_ports, joiner.first, &AlsaPort::address) == m_ports.end();
    });
    if (changed)
        m_changed.call();
}

// Call it with m_mutex held: the pointer lasts until refresh() replaces m_ports.
const AlsaPort* AlsaPorts::find(const QString& name, bool output) const
{
    const auto port = std::ranges::find_if(
        m_ports, [&](const AlsaPort& port) { return port.direction[output] && port.name == name; });
    return port == m_ports.end() ? nullptr : &*port;
}

QStringList AlsaPorts::ports(bool output) const
{
    std::lock_guard lock(m_mutex);
    QStringList names;
    for (const AlsaPort& port : m_ports)
        if (port.direction[output])
            names += port.name;
    return names;
}

bool AlsaPorts::connect(const AlsaPort& port, bool output)
{
    const int result = (output ? snd_seq_connect_to : snd_seq_connect_from)(m_sequencer, m_ownPort, port.address.first,
                                                                            port.address.second);
    return result >= 0 || result == -EBUSY; // EBUSY: it was connected already.
}

bool AlsaPorts::openPort(const QString& name, bool output)
{
    std::lock_guard lock(m_mutex);
    const AlsaPort* const port = find(name, output);
    if (!port || !connect(*port, output))
        return false;
    m_open[output].insert(name);
    return true;
}

void AlsaPorts::closePort(const QString& name, bool output)
{
    std::lock_guard lock(m_mutex);
    // Removes one entry, not all equal ones. With two lines on a port, the first close leaves one
    // entry and the port stays connected. The name must have been opened before.
    m_open[output].erase(m_open[output].find(name));
    const AlsaPort* const port = find(name, output);
    if (port && !m_open[output].contains(name))
        (output ? snd_seq_disconnect_to : snd_seq_disconnect_from)(m_sequencer, m_ownPort, port->address.first,
                                                                   port->address.second);
}

MidiConnection AlsaPorts::openInput(const QString& port, Receiver receiver)
{
    if (!openPort(port, false))
        return nullptr;
    std::lock_guard lock(m_mutex);
    MidiConnection reader = m_readers[port].add(std::move(receiver));
    // The deleter keeps this object alive and gives up its reader before it closes the port.
    return {reader.get(), [self = shared_from_this(), port, reader](void*) mutable {
                reader.reset();
                self->closePort(port, false);
            }};
}

std::unique_ptr<MidiLine> AlsaPorts::openLine(const QString& port)
{
    return openPort(port, true) ? std::make_unique<Line>(shared_from_this(), port) : nullptr;
}

bool AlsaPorts::send(const QString& name, MidiBytes piece)
{
    snd_seq_event_t event;
    snd_seq_ev_clear(&event);
    {
        std::lock_guard lock(m_mutex);
        const AlsaPort* const port = find(name, true);
        if (!port)
            return false;
        snd_seq_ev_set_dest(&event, port->address.first, port->address.second);
    }
    snd_seq_ev_set_source(&event, m_ownPort);
    snd_seq_ev_set_direct(&event);

    std::lock_guard lock(m_sending);
    // The piece must not be empty. 0x90 starts a channel message and is encoded; 0xF0, or 0x41 in
    // a later piece of a long dump, goes out as SysEx bytes.
    const bool channelMessage = piece[0] >= 0x80 && piece[0] < 0xF0;
    if (channelMessage) {
        snd_midi_event_reset_encode(m_encoder);
        snd_midi_event_encode(m_encoder, piece.data(), piece.size(), &event);
    } else {
        // The event holds a pointer and not a copy, so the piece must last until the output below
        // returns.
        snd_seq_ev_set_sysex(&event, piece.size(), const_cast<unsigned char*>(piece.data()));
    }
    return snd_seq_event_output_direct(m_sequencer, &event) >= 0;
}
