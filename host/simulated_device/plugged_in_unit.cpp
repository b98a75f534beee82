#include "host/simulated_device/plugged_in_unit.h"

namespace {

const QString portName = QStringLiteral("DREVAN CORDA-U KV Port%1");
constexpr int portCount = 4;

} // namespace

struct PluggedInUnit::Ports : MemoryPorts {
    explicit Ports(PluggedInUnit& unit) : unit(unit) {}

    bool forgetsStoredSounds() const override
    {
        const std::lock_guard lock(unit.m_mutex);
        return unit.m_unit.hasStoredOthers();
    }

    PluggedInUnit& unit;
};

PluggedInUnit::PluggedInUnit()
    : m_ports(std::make_shared<Ports>(*this)),
      m_unit([this](MidiBytes message) { m_ports->receive(portName.arg(portCount), message); })
{
    plugIn();
}

PluggedInUnit::~PluggedInUnit()
{
    unplug();
}

void PluggedInUnit::plugIn()
{
    if (!m_connections.empty())
        return;
    for (int port = 1; port <= portCount; ++port) {
        m_connections.push_back(m_ports->addInput(portName.arg(port)));
        m_connections.push_back(m_ports->addOutput(portName.arg(port), [this, port](MidiBytes message) {
            const std::lock_guard lock(m_mutex);
            if (port == portCount)
                m_unit.receive(message);
        }));
    }
}

void PluggedInUnit::unplug()
{
    m_connections.clear();
}

void PluggedInUnit::switchOff()
{
    unplug();
    atUnit([](SimulatedUnit& unit) { unit.switchOff(); });
}

void PluggedInUnit::switchOn()
{
    atUnit([](SimulatedUnit& unit) { unit.switchOn(); });
    plugIn();
}

// For programs that find this library by its name: a unit stands behind the MIDI ports until the program ends.
extern "C" KV_API void plugInSimulatedUnit()
{
    static PluggedInUnit unit;
    setMidiBackEnd(unit.ports());
}
