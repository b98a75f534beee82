#include "console/ports/device_ports.h"

#include "console/name_map/named_values.h"
#include "console/ports/port_preferences.h"
#include "console/ports/port_reservations.h"
#include "include/midi_ports.h"
#include "include/preferences.h"

PortReservations& portReservations()
{
    static PortReservations reservations;
    return reservations;
}

DevicePorts::DevicePorts(NamedValues& memory) : m_memory(memory), m_names(memory), m_async(memory) {}

void DevicePorts::setHostPort(TMIDIProxyInOut* port)
{
    m_hostPort = port;
    if (port)
        port->setChannelPort(false);
}

bool DevicePorts::usesAsyncPort()
{
    return m_memory.preference(Preference::outputPortKind) == Preference::asyncPortKind;
}

HRESULT DevicePorts::write(const unsigned char* bytes, int length)
{
    const std::lock_guard lock(*m_memory.mutex()); // first, so that other threads wait for the end of a pause
    if (m_memory.isOutputSuspended())
        return S_FALSE;
    if (bytes[0] == 0xF0)
        return send(bytes, length) ? S_OK : E_FAIL;
    TMIDIProxyInOut* port = m_memory.MAPI_ioProxy(0);
    return port && port->sendMidiToHost(length, bytes) ? S_OK : E_FAIL;
}

bool DevicePorts::send(const unsigned char* systemExclusive, int length)
{
    if (!m_memory.MAPI_prefs())
        return false;
    if (usesAsyncPort())
        return m_async.write(systemExclusive, length);
    return m_hostPort && m_hostPort->sendMidiToHost(length, systemExclusive);
}

HRESULT DevicePorts::applyPreferences(bool releaseConflicts)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    applyChannelPort(releaseConflicts);
    applyDevicePort(releaseConflicts);
    m_memory.setValue("kSystemParam8/kDeviceNumber", m_memory.deviceNumber());
    return S_OK;
}

// Returns the present identifier of a stored port. With releaseConflicts, gives the port up if another editor uses it.
QUuid DevicePorts::findStoredPort(const StoredPort& port, bool output, bool releaseConflicts)
{
    const QUuid stored(m_memory.MAPI_prefs()->value(port.id).toString());
    QUuid found = m_names.findPortId(stored, m_memory.MAPI_prefs()->value(port.name).toString(), output);
    if (found.isNull())
        return stored;
    {
        PortReservations& reservations = portReservations();
        const std::lock_guard lock(reservations.mutex);
        const bool isOwn = std::ranges::find(m_reserved, found) != m_reserved.end();
        if (releaseConflicts && !isOwn && reservations.midi.isTaken(found))
            found = {};
    }
    if (found != stored)
        m_memory.MAPI_prefs()->setValue(port.id, found.toString());
    return found;
}

void DevicePorts::reservePorts(int port, const QUuid& input, const QUuid& output)
{
    PortReservations& reservations = portReservations();
    const std::lock_guard lock(reservations.mutex);
    reservations.midi.reserve(m_reserved[2 * port], input);
    reservations.midi.reserve(m_reserved[2 * port + 1], output);
}

void DevicePorts::reserveAsyncPort(const AsyncPort& port)
{
    PortReservations& reservations = portReservations();
    const std::lock_guard lock(reservations.mutex);
    reservations.async.reserve(m_asyncPort, port);
}

void DevicePorts::applyChannelPort(bool releaseConflicts)
{
    TMIDIProxyInOut* port = m_memory.MAPI_ioProxy(0);
    if (!port)
        return;
    const StoredPort& output = usesAsyncPort() ? StoredPorts::channelOutputBesideAsync : StoredPorts::channelOutput;
    const QUuid ids[] = {findStoredPort(StoredPorts::channelInput, false, false),
                         findStoredPort(output, true, releaseConflicts)};
    port->assignPorts(ids, 0);
    reservePorts(0, ids[0], ids[1]);
}

void DevicePorts::applyDevicePort(bool releaseConflicts)
{
    if (!m_hostPort)
        return;
    if (usesAsyncPort()) {
        applyAsyncPort(releaseConflicts);
        return;
    }
    const QUuid ids[] = {findStoredPort(StoredPorts::deviceInput, false, releaseConflicts),
                         findStoredPort(StoredPorts::deviceOutput, true, releaseConflicts)};
    m_hostPort->assignPorts(ids, 1);
    reservePorts(1, ids[0], ids[1]);
    m_async.closePort();
    reserveAsyncPort({});
}

void DevicePorts::applyAsyncPort(bool releaseConflicts)
{
    IPrefsQuery& preferences = *m_memory.MAPI_prefs();
    const AsyncPort stored{preferences.value(StoredPorts::asyncDevice).toULongLong(),
                           preferences.value(StoredPorts::asyncPort).toInt()};
    bool isTaken = false;
    {
        PortReservations& reservations = portReservations();
        const std::lock_guard lock(reservations.mutex);
        isTaken = releaseConflicts && stored != m_asyncPort && reservations.async.isTaken(stored);
    }
    AsyncPort port = isTaken ? AsyncPort() : stored;
    bool isOpen = m_async.openPort(port);
    if (!isTaken) {
        const QList<TAsyncPortEntry> ports = m_async.listPorts();
        auto listed = std::ranges::find(ports, port, &TAsyncPortEntry::port);
        if (!isOpen) { // a device that comes back may have another identifier
            listed =
                std::ranges::find(ports, preferences.value(StoredPorts::asyncName).toString(), &TAsyncPortEntry::name);
            isOpen = listed != ports.end() && m_async.openPort(listed->port);
        }
        if (isOpen && listed != ports.end()) {
            port = listed->port;
            preferences.setValue(StoredPorts::asyncName, listed->name);
        }
    }
    if (port != stored) {
        preferences.setValue(StoredPorts::asyncDevice, QVariant::fromValue<qulonglong>(port.device));
        preferences.setValue(StoredPorts::asyncPort, port.port);
    }
    reserveAsyncPort(port);
    const QUuid none[2];
    m_hostPort->assignPorts(none, 1);
    reservePorts(1, {}, {});
}

bool DevicePorts::areAssigned()
{
    if (usesAsyncPort())
        return m_async.isPortOpen();
    return m_hostPort && !m_hostPort->portDescriptor(0).isNull() && !m_hostPort->portDescriptor(1).isNull();
}

void DevicePorts::release()
{
    reservePorts(0, {}, {});
    reservePorts(1, {}, {});
    reserveAsyncPort({});
}

HRESULT DevicePorts::asyncPortNames(QStringList* names)
{
    *names = m_async.portNames();
    return S_OK;
}

HRESULT DevicePorts::asyncPortIndex(int* index, const std::uint64_t& device, int port)
{
    *index = m_async.findPort({device, port});
    return S_OK;
}

HRESULT DevicePorts::asyncPortInfo(int index, std::uint64_t* device, int* port)
{
    const std::optional<AsyncPort> found = m_async.portAt(index);
    if (!found)
        return E_FAIL;
    *device = found->device;
    *port = found->port;
    return S_OK;
}

HRESULT DevicePorts::currentAsyncPort(std::uint64_t* device, int* port)
{
    *device = m_asyncPort.device;
    *port = m_asyncPort.port;
    return S_OK;
}
