#include <array>
#include <mutex>

#include "host/simulated_device/simulated_unit.h"
#include "multimedia_midi/memory_ports.h"

namespace {

const QString portName = QStringLiteral("DREVAN CORDA-U KV Port%1");
constexpr int portCount = 4;

// A unit with its four ports. Notes go to the first one, everything else uses the last.
class PluggedInUnit {
public:
    PluggedInUnit()
    {
        for (int port = 1; port <= portCount; ++port) {
            m_connections.push_back(m_ports->addInput(portName.arg(port)));
            m_connections.push_back(m_ports->addOutput(portName.arg(port), [this, port](MidiBytes message) {
                const std::lock_guard lock(m_mutex);
                if (port == portCount)
                    m_unit.receive(message);
            }));
        }
    }
    ~PluggedInUnit() { m_connections.clear(); }
    Q_DISABLE_COPY_MOVE(PluggedInUnit)

    std::shared_ptr<MemoryPorts> ports() const { return m_ports; }

private:
    const std::shared_ptr<MemoryPorts> m_ports = std::make_shared<MemoryPorts>();
    std::mutex m_mutex;
    SimulatedUnit m_unit{[this](MidiBytes message) { m_ports->receive(portName.arg(portCount), message); }};
    std::vector<MidiConnection> m_connections;
};

} // namespace

// For programs that find this library by its name: a unit stands behind the MIDI ports until the program ends.
extern "C" KV_API void plugInSimulatedUnit()
{
    static PluggedInUnit unit;
    setMidiBackEnd(unit.ports());
}
