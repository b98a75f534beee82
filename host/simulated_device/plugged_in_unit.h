#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "host/simulated_device/simulated_unit.h"
#include "multimedia_midi/memory_ports.h"

// A unit behind four MIDI ports that a program finds. It answers at the last one. Notes go to the first one, and are
// ignored.
class KV_API PluggedInUnit {
public:
    PluggedInUnit();
    ~PluggedInUnit();
    Q_DISABLE_COPY_MOVE(PluggedInUnit)

    void plugIn();
    void unplug();
    bool isPluggedIn() const { return !m_connections.empty(); }
    void switchOff(); // takes its ports away, too
    void switchOn();
    std::shared_ptr<MemoryPorts> ports() const { return m_ports; }

    // Does something at the unit, as a musician would. It never happens in the middle of a message from the program.
    template <class Action> void atUnit(Action action)
    {
        const std::lock_guard lock(m_mutex);
        action(m_unit);
    }

private:
    struct Ports;

    const std::shared_ptr<MemoryPorts> m_ports;
    std::mutex m_mutex;
    SimulatedUnit m_unit;
    std::vector<MidiConnection> m_connections;
};
