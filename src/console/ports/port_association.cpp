#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/nbus/async_manager.h"
#include "console/ports/midi_port_name_manager.h"
#include "console/ports/port_preferences.h"
#include "console/ports/port_reservations.h"
#include "console/traffic/audition.h"
#include "include/midi_ports.h"
#include "include/preferences.h"

PortReservations& portReservations()
{
    static PortReservations reservations;
    return reservations;
}

HRESULT EditorMemory::MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                                     IClientServices* services)
{
    const std::lock_guard lock(*mutex());
    if (!port)
        endAudition(*this);
    if (index == 1) {
        m_ports.devicePort = port;
        if (port)
            port->setChannelPort(false);
        return ModelServiceMemory::MAPI_associate(MAPI_ioProxy(0), preferences, 0, services);
    }
    if (index == 0 && port)
        port->setChannelPort(true);
    return ModelServiceMemory::MAPI_associate(port, preferences, index, services);
}

TMIDIProxyInOut* EditorMemory::MAPI_ioProxy(int index)
{
    return index == 1 ? m_ports.devicePort : ModelServiceMemory::MAPI_ioProxy(index);
}

unsigned int EditorMemory::MAPI_proxiesNeeded()
{
    return 2;
}

HRESULT EditorMemory::MAPI_setPortsFromPreferences()
{
    return applyPortPreferences(false);
}

HRESULT EditorMemory::applyPortPreferences(bool releaseConflicts)
{
    const std::lock_guard lock(*mutex());
    if (!MAPI_prefs())
        return E_FAIL;
    applyChannelPort(releaseConflicts);
    applyDevicePort(releaseConflicts);
    setValue("kSystemParam8/kDeviceNumber", deviceNumber());
    return S_OK;
}

// A stored port under its present identifier. One that another editor has taken is given up, when conflicts are to be
// released; an editor's own ports are no conflict.
QUuid EditorMemory::findStoredPort(const StoredPort& port, bool output, bool releaseConflicts)
{
    const QUuid stored(MAPI_prefs()->value(port.id).toString());
    QUuid found = m_portNames->findPortId(stored, MAPI_prefs()->value(port.name).toString(), output);
    if (found.isNull())
        return stored;
    {
        PortReservations& reservations = portReservations();
        const std::lock_guard lock(reservations.mutex);
        const bool isOwn = std::ranges::find(m_ports.reserved, found) != m_ports.reserved.end();
        if (releaseConflicts && !isOwn && reservations.midi.isTaken(found))
            found = {};
    }
    if (found != stored)
        MAPI_prefs()->setValue(port.id, found.toString());
    return found;
}

void EditorMemory::reservePorts(int port, const QUuid& input, const QUuid& output)
{
    PortReservations& reservations = portReservations();
    const std::lock_guard lock(reservations.mutex);
    reservations.midi.reserve(m_ports.reserved[2 * port], input);
    reservations.midi.reserve(m_ports.reserved[2 * port + 1], output);
}

void EditorMemory::reserveAsyncPort(const AsyncPort& port)
{
    PortReservations& reservations = portReservations();
    const std::lock_guard lock(reservations.mutex);
    reservations.async.reserve(m_ports.asyncPort, port);
}

HRESULT EditorMemory::applyChannelPort(bool releaseConflicts)
{
    TMIDIProxyInOut* port = MAPI_ioProxy(0);
    if (!port)
        return E_FAIL;
    const bool async = preference(Preference::outputPortKind) == Preference::asyncPortKind;
    const QUuid ids[] = {findStoredPort(StoredPorts::channelInput, false, false),
                         findStoredPort(async ? StoredPorts::channelOutputBesideAsync : StoredPorts::channelOutput,
                                        true, releaseConflicts)};
    const HRESULT result = port->assignPorts(ids, 0);
    reservePorts(0, ids[0], ids[1]);
    return result;
}

HRESULT EditorMemory::applyDevicePort(bool releaseConflicts)
{
    if (!m_ports.devicePort)
        return E_FAIL;
    if (preference(Preference::outputPortKind) == Preference::asyncPortKind)
        return applyAsyncPort(releaseConflicts);
    const QUuid ids[] = {findStoredPort(StoredPorts::deviceInput, false, releaseConflicts),
                         findStoredPort(StoredPorts::deviceOutput, true, releaseConflicts)};
    const HRESULT result = m_ports.devicePort->assignPorts(ids, 1);
    reservePorts(1, ids[0], ids[1]);
    m_asyncPorts->closePort();
    reserveAsyncPort({});
    return result;
}

HRESULT EditorMemory::applyAsyncPort(bool releaseConflicts)
{
    IPrefsQuery& preferences = *MAPI_prefs();
    const AsyncPort stored{preferences.value(StoredPorts::asyncDevice).toULongLong(),
                           preferences.value(StoredPorts::asyncPort).toInt()};
    bool isTaken = false;
    {
        PortReservations& reservations = portReservations();
        const std::lock_guard lock(reservations.mutex);
        isTaken = releaseConflicts && stored != m_ports.asyncPort && reservations.async.isTaken(stored);
    }
    AsyncPort port = isTaken ? AsyncPort() : stored;
    bool isOpen = m_asyncPorts->openPort(port);
    if (!isTaken) {
        const QList<TAsyncPortEntry> ports = m_asyncPorts->listPorts();
        auto listed = std::ranges::find(ports, port, &TAsyncPortEntry::port);
        if (!isOpen) { // a device that comes back may have another identifier
            listed =
                std::ranges::find(ports, preferences.value(StoredPorts::asyncName).toString(), &TAsyncPortEntry::name);
            isOpen = listed != ports.end() && m_asyncPorts->openPort(listed->port);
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
    m_ports.devicePort->assignPorts(none, 1);
    reservePorts(1, {}, {});
    return isOpen ? S_OK : E_FAIL;
}

bool EditorMemory::portsAssigned()
{
    if (preference(Preference::outputPortKind) == Preference::asyncPortKind)
        return m_asyncPorts->isPortOpen();
    return m_ports.devicePort && !m_ports.devicePort->portDescriptor(0).isNull()
           && !m_ports.devicePort->portDescriptor(1).isNull();
}

void EditorMemory::releaseEditorIds()
{
    reservePorts(0, {}, {});
    reservePorts(1, {}, {});
    reserveAsyncPort({});
}

HRESULT EditorMemory::asyncPortNames(QStringList* names)
{
    *names = m_asyncPorts->portNames();
    return S_OK;
}

HRESULT EditorMemory::asyncPortIndex(int* index, const std::uint64_t& device, int port)
{
    *index = m_asyncPorts->findPort({device, port});
    return S_OK;
}

HRESULT EditorMemory::asyncPortInfo(int index, std::uint64_t* device, int* port)
{
    const std::optional<AsyncPort> found = m_asyncPorts->portAt(index);
    if (!found)
        return E_FAIL;
    *device = found->device;
    *port = found->port;
    return S_OK;
}

HRESULT EditorMemory::currentAsyncPort(std::uint64_t* device, int* port)
{
    *device = m_ports.asyncPort.device;
    *port = m_ports.asyncPort.port;
    return S_OK;
}
