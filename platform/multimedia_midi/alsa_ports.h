#pragma once

#include <map>
#include <set>
#include <thread>

#include <alsa/asoundlib.h>

#include "multimedia_midi/alsa_port_names.h"
#include "multimedia_midi/back_end.h"
#include "multimedia_midi/callbacks.h"
#include "multimedia_midi/message_joiner.h"

// The ports of this machine's sequencer: those of devices and of other programs.
class AlsaPorts : public MidiBackEnd, public std::enable_shared_from_this<AlsaPorts> {
public:
    static std::shared_ptr<AlsaPorts> open(); // Null: there is no sequencer.

    explicit AlsaPorts(snd_seq_t* sequencer);
    ~AlsaPorts() override;

    QStringList ports(bool output) const override;
    MidiConnection openInput(const QString& port, Receiver receiver) override;
    std::unique_ptr<MidiLine> openLine(const QString& port) override;
    MidiConnection watchPorts(std::function<void()> changed) override { return m_changed.add(std::move(changed)); }

private:
    class Line;

    void listen();
    void takeEvents();
    void receive(const snd_seq_event_t& event);
    void refresh();

    const AlsaPort* find(const QString& name, bool output) const;
    bool openPort(const QString& name, bool output);
    void closePort(const QString& name, bool output);
    bool connect(const AlsaPort& port, bool output);
    bool send(const QString& port, MidiBytes piece);

    snd_seq_t* const m_sequencer;
    const int m_ownPort;
    const int m_stop; // a file descriptor that becomes readable to end the thread
    Callbacks<> m_changed;

    mutable std::mutex m_mutex;
    std::vector<AlsaPort> m_ports;    // only the listening thread changes it
    std::multiset<QString> m_open[2]; // inputs, outputs; a port stays open while its device is away
    std::map<QString, Callbacks<MidiBytes>> m_readers;

    std::mutex m_sending;
    snd_midi_event_t* m_encoder = nullptr;

    // The listening thread, and what only this thread uses.
    snd_midi_event_t* m_decoder = nullptr;
    std::map<AlsaAddress, MessageJoiner> m_joiners;
    std::thread m_thread;
};
