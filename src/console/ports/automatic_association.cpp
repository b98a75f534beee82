#include <QRegularExpression>

#include "console/name_map/named_values.h"
#include "console/ports/device_ports.h"
#include "console/ports/port_preferences.h"
#include "console/ports/port_reservations.h"
#include "include/midi_ports.h"
#include "include/preferences.h"

namespace {

const QString unknownPort = QStringLiteral("<unknown port name>");

// Devices that lack a port, and ports that can't be opened, are shown, but not chosen.
bool isNoChoice(const QString& name)
{
    return name == QLatin1String("Not Assigned") || name.startsWith("! ");
}

} // namespace

bool DevicePorts::chooseDevice()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_names.refresh();
    if (!m_memory.MAPI_prefs())
        return false;
    PortReservations& reservations = portReservations();
    const std::lock_guard portsLock(reservations.mutex);
    const bool isUntouched = m_memory.value("kEditFlag/kAll") == 0;
    if (reservations.areEmpty() && hasStoredPorts() && !(isUntouched && !areStoredPortsPresent()))
        return false;
    const QString chosen = wasDeviceChosen() ? storedDeviceName() : QString();
    if (!associateAsyncPort() && !associateDevice())
        return false;
    if (!chosen.isNull() && storedDeviceName() != chosen)
        m_memory.MAPI_prefs()->setValue(Preference::hasStandInDevice, 1);
    return true;
}

// If the chosen device is not there now, waits for it: another one has other sounds.
void DevicePorts::findChosenDevice()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.MAPI_prefs())
        return;
    m_names.refresh();
    if (!wasDeviceChosen())
        chooseDevice();
    applyPreferences(false);
}

// A device that the editor has found counts as chosen. "Not Assigned" is a choice, too.
bool DevicePorts::wasDeviceChosen()
{
    const QString port = m_memory.MAPI_prefs()->value(StoredPorts::deviceOutput.id).toString();
    return usesAsyncPort() || port == QUuid(port).toString();
}

QString DevicePorts::storedDeviceName()
{
    const bool isAsync = usesAsyncPort();
    const int name = isAsync ? StoredPorts::asyncName : StoredPorts::deviceOutput.name;
    return m_names.displayName(m_memory.MAPI_prefs()->value(name).toString());
}

bool DevicePorts::hasStoredPorts()
{
    IPrefsQuery& preferences = *m_memory.MAPI_prefs();
    const auto isStored = [&](const StoredPort& port) {
        return !QUuid(preferences.value(port.id).toString()).isNull();
    };
    if (usesAsyncPort())
        return isStored(StoredPorts::channelOutputBesideAsync)
               || preferences.value(StoredPorts::asyncDevice).toULongLong() != 0;
    return isStored(StoredPorts::channelOutput) || isStored(StoredPorts::deviceInput)
           || isStored(StoredPorts::deviceOutput);
}

bool DevicePorts::areStoredPortsPresent()
{
    IPrefsQuery& preferences = *m_memory.MAPI_prefs();
    if (usesAsyncPort()) {
        const AsyncPort port{preferences.value(StoredPorts::asyncDevice).toULongLong(),
                             preferences.value(StoredPorts::asyncPort).toInt()};
        const bool present = m_async.openPort(port);
        m_async.closePort();
        return present;
    }
    const auto* accessor = dynamic_cast<IMIDIPortAccessor*>(m_memory.MAPI_ioProxy(0));
    const auto isPresent = [&](const StoredPort& port, bool output) {
        if (accessor && accessor->portName(QUuid(preferences.value(port.id).toString())) != unknownPort)
            return true;
        const auto named = m_names.portDisplayNames(output).indexOf(preferences.value(port.name).toString());
        return named >= 0 && !m_names.portId(static_cast<int>(named), output).isNull();
    };
    return isPresent(StoredPorts::deviceInput, false) && isPresent(StoredPorts::deviceOutput, true);
}

bool DevicePorts::associateAsyncPort()
{
    static const QRegularExpression mainOutput("^CORDA-UNIT KV(( [0-9]+)?|(\\([0-9]+\\))? Main)$");
    PortReservations& reservations = portReservations();

    for (const auto& [port, name] : m_async.listPorts()) {
        if (port == AsyncPort() || isNoChoice(name) || reservations.async.isTaken(port))
            continue;

        QUuid output;
        QString outputName;
        const QStringList names = m_names.portDisplayNamesNetworkOrder(true);
        for (int position = 0; position < names.size() && output.isNull(); ++position) {
            const QUuid id = m_names.portIdNetworkOrder(position, true);
            if (mainOutput.match(names[position]).hasMatch() && !reservations.midi.isTaken(id)) {
                output = id;
                outputName = names[position];
            }
        }
        IPrefsQuery& preferences = *m_memory.MAPI_prefs();
        preferences.setValue(Preference::outputPortKind, Preference::asyncPortKind);
        preferences.setValue(StoredPorts::channelOutputBesideAsync.id, output.toString());
        preferences.setValue(StoredPorts::channelOutputBesideAsync.name, outputName);
        preferences.setValue(StoredPorts::unusedWithAsync, QString());
        preferences.setValue(StoredPorts::asyncDevice, QVariant::fromValue<qulonglong>(port.device));
        preferences.setValue(StoredPorts::asyncPort, port.port);
        preferences.setValue(StoredPorts::asyncName, name);
        if (!output.isNull())
            reservations.midi.claimed.push_back(output);
        reservations.async.claimed.push_back(port);
        return true;
    }
    return false;
}

// Chooses the first whole device that no other editor uses. Notes go to its first port, all else uses its fourth one.
bool DevicePorts::associateDevice()
{
    struct Choice {
        StoredPort stored;
        int position;
        bool output;
    };
    PortReservations& reservations = portReservations();
    const QStringList devices = m_names.deviceNames();
    for (int i = 0; i < devices.size(); ++i) {
        if (isNoChoice(devices[i]))
            continue;
        const Choice choices[] = {{StoredPorts::channelOutput, m_names.devicePort1Output(i), true},
                                  {StoredPorts::deviceInput, m_names.devicePort4Input(i), false},
                                  {StoredPorts::deviceOutput, m_names.devicePort4Output(i), true}};
        const auto idOf = [this](const Choice& choice) { return m_names.portId(choice.position, choice.output); };
        if (std::ranges::any_of(choices, [&](const Choice& choice) { return reservations.midi.isTaken(idOf(choice)); }))
            continue;

        IPrefsQuery& preferences = *m_memory.MAPI_prefs();
        preferences.setValue(Preference::outputPortKind, 0);
        preferences.setValue(StoredPorts::deviceName, devices[i]);
        for (const Choice& choice : choices) {
            preferences.setValue(choice.stored.id, idOf(choice).toString());
            preferences.setValue(choice.stored.name, m_names.portDisplayNames(choice.output).at(choice.position));
            reservations.midi.claimed.push_back(idOf(choice));
        }
        return true;
    }
    return false;
}
