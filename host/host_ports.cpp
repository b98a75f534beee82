#include "host/host_ports.h"

#include <algorithm>

#include "com/task_memory.h"
#include "utilities/com_functions.h"

namespace {

QUuid identifierOf(const QString& name, bool output)
{
    static const QUuid allPorts(QStringLiteral("{5E2F6B0D-7C1A-4B7E-9D3C-1F8E40A92C65}"));
    return QUuid::createUuidV5(allPorts, (output ? "output " : "input ") + name);
}

// Whether the device may get this message of the keyboard. A program change would replace the voice that is being
// edited. A bank select would wait in the device for the next program change, wherever that comes from.
bool isPlaying(MidiBytes message)
{
    const int kind = message[0] & 0xF0;
    const bool selectsBank = kind == 0xB0 && (message[1] == 0 || message[1] == 32);
    return kind != 0xC0 && kind != 0xF0 && !selectsBank;
}

} // namespace

// Closes the inputs first, since a keyboard that is played at this moment uses all other members.
HostPorts::~HostPorts()
{
    for (Port& port : m_ports[0])
        port.connection.input.reset();
    releaseKeys();
}

TMIDIPortInfoList HostPorts::list(bool output)
{
    const QStringList present = midiBackEnd()->ports(output);
    TMIDIPortInfoList list;
    list.ports = static_cast<TMIDIPortInfo*>(CoTaskMemAlloc(sizeof(TMIDIPortInfo) * (present.size() + 1)));
    if (!list.ports)
        return list;
    const std::lock_guard lock(m_mutex);
    for (const QString& name : present) {
        const QUuid id = identifierOf(name, output);
        if (numberOf(id, output) == 0)
            m_ports[output].push_back({name, id, {}});
        list.ports[list.count++] = {numberOf(id, output), guidFromUuid(id), CreateOLEString(name)};
    }
    return list;
}

int HostPorts::numberOf(const QUuid& port, bool output) const
{
    const std::vector<Port>& ports = m_ports[output];
    const auto found = std::ranges::find(ports, port, &Port::id);
    return found == ports.end() ? 0 : static_cast<int>(found - ports.begin()) + 1;
}

bool HostPorts::isOutput(const QUuid& port)
{
    const std::lock_guard lock(m_mutex);
    return numberOf(port, true) != 0;
}

bool HostPorts::use(int purpose, bool output, const QUuid& port)
{
    Connection unused; // closes its port after the lock is released, since this may take a moment
    const std::lock_guard lock(m_mutex);
    const int number = numberOf(port, output);
    if (number != m_used[{purpose, output}])
        releaseKeys(); // the releases must reach the device before its port closes
    const int before = std::exchange(m_used[{purpose, output}], number);
    const bool beforeIsUsed = std::ranges::any_of(
        m_used, [&](const auto& used) { return used.first.second == output && used.second == before; });
    if (before != 0 && !beforeIsUsed)
        unused = std::exchange(m_ports[output][before - 1].connection, {});
    if (number == 0)
        return false;
    Connection& connection = m_ports[output][number - 1].connection;
    if (!connection)
        connection = connectTo(number, output);
    return bool(connection);
}

HostPorts::Connection HostPorts::connectTo(int number, bool output)
{
    const QString& name = m_ports[output][number - 1].name;
    if (output)
        return {{}, openMidiOutput(name)};
    return {midiBackEnd()->openInput(name,
                                     [this, number](MidiBytes message) {
                                         play(number, message);
                                         m_receiver(number, message);
                                     }),
            {}};
}

MidiOutput* HostPorts::openOutput(int port) const
{
    const bool isKnown = port >= 1 && port <= std::ssize(m_ports[1]);
    return isKnown ? m_ports[1][port - 1].connection.output.get() : nullptr;
}

bool HostPorts::send(int port, MidiBytes message)
{
    const std::lock_guard lock(m_mutex);
    MidiOutput* const output = openOutput(port);
    if (output)
        output->send(message);
    return output;
}

// Sends what is played on the chosen keyboard to the device, which has no keys of its own. The device's own messages
// must not come back to it.
void HostPorts::play(int input, MidiBytes message)
{
    if (!isPlaying(message))
        return;
    const std::lock_guard lock(m_mutex);
    const bool isKeyboard = input == m_used[{Notes, false}] && input != m_used[{Device, false}]
                            && !isPortOfUnit(m_ports[0][input - 1].name);
    MidiOutput* const output = openOutput(m_used[{Notes, true}]);
    if (!isKeyboard || !output)
        return;
    m_heldKeys.follow(message);
    output->send(message);
}

void HostPorts::releaseKeys()
{
    MidiOutput* const output = openOutput(m_used[{Notes, true}]);
    for (const HeldKeys::Message& message : m_heldKeys.release())
        output->send(message); // the keys were played at this output
}
