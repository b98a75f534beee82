#include "sync_addon/port_lists.h"

#include <algorithm>

#include "include/midi_port_names.h"
#include "include/preferences.h"
#include "memapi/editor_interface.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

const QString missingMark = QStringLiteral("! ");

struct ListedOrder {
    QStringList (IMidiPortNameManager::*names)(bool output);
    QUuid (IMidiPortNameManager::*id)(int position, bool output);
};
constexpr ListedOrder orders[] = {
    {&IMidiPortNameManager::portNames, &IMidiPortNameManager::portId},
    {&IMidiPortNameManager::portNamesDeviceOrder, &IMidiPortNameManager::portIdDeviceOrder},
    {&IMidiPortNameManager::portNamesNetworkOrder, &IMidiPortNameManager::portIdNetworkOrder}};

QList<TPortEntry> listPorts(IMidiPortNameManager& names, MidiPortList::Order order, bool output)
{
    const auto [portNames, portId] = orders[order];
    QList<TPortEntry> ports;
    for (const QString& name : (names.*portNames)(output))
        ports.append({name, (names.*portId)(static_cast<int>(ports.size()), output)});
    return ports;
}

void store(IPrefsQuery& preferences, const StoredPort& stored, const QList<TPortEntry>& ports, int position)
{
    if (position < 0 || position >= ports.size())
        return; // The stored port is not there now, and the user has chosen no other one.
    preferences.setValue(stored.id, ports[position].id.toString());
    preferences.setValue(stored.name, ports[position].name);
}

} // namespace

void PortList::show(QStringList names, int chosen, const QString& storedName)
{
    if (chosen < 0 && !storedName.isEmpty()) {
        const QString missing = missingMark + storedName;
        if (!names.contains(missing))
            names.append(missing);
        chosen = static_cast<int>(names.indexOf(missing));
    }
    names.replaceInStrings(";", ","); // A semicolon would end the entry.
    m_popup.setLabels(names.join(';'));
    m_popup.setValue(std::max(chosen, 0));
    setStored();
}

int PortList::chosen() const
{
    return m_popup.value();
}

bool PortList::isTouched() const
{
    return chosen() != m_storedEntry;
}

void MidiPortList::load(IMidiPortNameManager& names, IPrefsQuery& preferences)
{
    m_ports = listPorts(names, m_order, m_output);
    QStringList shown;
    for (const TPortEntry& port : m_ports)
        shown.append(names.displayName(port.name));

    const QUuid stored(preferences.value(m_stored.id).toString());
    const QString name = preferences.value(m_stored.name).toString();
    if (stored.isNull()) {
        show(shown, 0, {});
        return;
    }
    const QUuid found = names.findPortId(stored, name, m_output);
    const auto position = std::ranges::find(m_ports, found, &TPortEntry::id) - m_ports.begin();
    const bool isThere = !found.isNull() && position < m_ports.size();
    show(shown, isThere ? static_cast<int>(position) : -1, names.displayName(name));
}

void MidiPortList::save(IPrefsQuery& preferences)
{
    store(preferences, m_stored, m_ports, chosen());
    setStored();
}

void DeviceList::load(IMidiPortNameManager& names, IPrefsQuery& preferences)
{
    m_inputs = listPorts(names, MidiPortList::AsTheyCome, false);
    m_outputs = listPorts(names, MidiPortList::AsTheyCome, true);
    m_devices.clear();
    const QStringList devices = names.deviceNames();
    for (int i = 0; i < devices.size(); ++i)
        m_devices.append(
            {devices[i], names.devicePort4Input(i), names.devicePort1Output(i), names.devicePort4Output(i)});
    const QString stored = preferences.value(StoredPorts::deviceName).toString();
    show(devices, static_cast<int>(devices.indexOf(stored)), stored);
}

void DeviceList::save(IPrefsQuery& preferences)
{
    setStored();
    if (chosen() >= m_devices.size() || m_devices[chosen()].name.startsWith(missingMark))
        return;
    const TDevicePortEntry& device = m_devices[chosen()];
    preferences.setValue(StoredPorts::deviceName, device.name);
    store(preferences, StoredPorts::deviceInput, m_inputs, device.port4Input);
    store(preferences, StoredPorts::channelOutput, m_outputs, device.port1Output);
    store(preferences, StoredPorts::deviceOutput, m_outputs, device.port4Output);
}

void NetworkDeviceList::load(ZebIMemAPI& memory, IPrefsQuery& preferences)
{
    if (memory.asyncPortNames(&m_names) < S_OK)
        return;
    std::uint64_t device = preferences.value(StoredPorts::asyncDevice).toULongLong();
    int port = preferences.value(StoredPorts::asyncPort).toInt();
    int position = -1;
    memory.asyncPortIndex(&position, device, port);
    if (position < 0 && memory.currentAsyncPort(&device, &port) >= S_OK)
        memory.asyncPortIndex(&position, device, port);
    show(m_names, position, preferences.value(StoredPorts::asyncName).toString());
}

// The framework keeps the positions that it gave with the names.
void NetworkDeviceList::save(ZebIMemAPI& memory, IPrefsQuery& preferences)
{
    setStored();
    std::uint64_t device = 0;
    int port = 0;
    QString name;
    const bool isThere = chosen() > 0 && chosen() < m_names.size() && !m_names[chosen()].startsWith(missingMark);
    if (isThere) {
        if (memory.asyncPortInfo(chosen(), &device, &port) < S_OK)
            return;
        name = m_names[chosen()];
    }
    preferences.setValue(StoredPorts::asyncDevice, QVariant::fromValue<qulonglong>(device));
    preferences.setValue(StoredPorts::asyncPort, port);
    preferences.setValue(StoredPorts::asyncName, name);
}
