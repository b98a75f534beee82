#pragma once

#include <array>

#include "console/ports/port_name_strategies.h"
#include "include/midi_port_names.h"

class NamedValues;

// Makes the lists out of the ports that the host has. Callers hold the interface's lock.
class CMidiPortNameManager : public IMidiPortNameManager {
public:
    explicit CMidiPortNameManager(NamedValues& memory) : m_memory(memory) {}

    void refresh() override;

    QStringList deviceNames() override;
    QStringList portDisplayNames(bool output) override;
    QStringList portNames(bool output) override;
    QStringList portDisplayNamesDeviceOrder(bool output) override;
    QStringList portNamesDeviceOrder(bool output) override;
    QStringList portDisplayNamesNetworkOrder(bool output) override;
    QStringList portNamesNetworkOrder(bool output) override;

    int devicePort4Input(int device) override { return m_devices[device].port4Input; }
    int devicePort1Output(int device) override { return m_devices[device].port1Output; }
    int devicePort4Output(int device) override { return m_devices[device].port4Output; }

    QString displayName(const QString& name) override;
    QUuid findPortId(const QUuid& storedId, const QString& storedName, bool output) override;
    QUuid portId(int index, bool output) override { return m_ports[output][index].id; }
    QUuid portIdDeviceOrder(int index, bool output) override { return m_deviceOrder[output][index].id; }
    QUuid portIdNetworkOrder(int index, bool output) override { return m_networkOrder[output][index].id; }
    int portIndex(const QUuid& id, bool output) override;
    int portIndexDeviceOrder(const QUuid& id, bool output) override;
    int portIndexNetworkOrder(const QUuid& id, bool output) override;

private:
    using Ports = QList<TPortEntry>;

    QStringList displayNames(const QStringList& names);

    NamedValues& m_memory;
    // Inputs, then outputs.
    std::array<Ports, 2> m_ports;
    std::array<Ports, 2> m_deviceOrder;
    std::array<Ports, 2> m_networkOrder;
    QList<TDevicePortEntry> m_devices;
};
