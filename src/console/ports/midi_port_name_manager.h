#pragma once

#include "include/midi_port_names.h"

class EditorMemory;

// The lists from which ports are chosen, made from the host's ports. Not for two threads at a time.
class CMidiPortNameManager : public IMidiPortNameManager {
public:
    explicit CMidiPortNameManager(EditorMemory& memory) : m_memory(memory) {}

    void refresh() override {}
    QStringList deviceNames() override { return {}; }
    QStringList portDisplayNames(bool) override { return {}; }
    QStringList portNames(bool) override { return {}; }
    QStringList portDisplayNamesDeviceOrder(bool) override { return {}; }
    QStringList portNamesDeviceOrder(bool) override { return {}; }
    QStringList portDisplayNamesNetworkOrder(bool) override { return {}; }
    QStringList portNamesNetworkOrder(bool) override { return {}; }
    int devicePort4Input(int) override { return 0; }
    int devicePort1Output(int) override { return 0; }
    int devicePort4Output(int) override { return 0; }
    QString displayName(const QString& name) override { return name; }
    QUuid findPortId(const QUuid&, const QString&, bool) override { return {}; }
    QUuid portId(int, bool) override { return {}; }
    QUuid portIdDeviceOrder(int, bool) override { return {}; }
    QUuid portIdNetworkOrder(int, bool) override { return {}; }
    int portIndex(const QUuid&, bool) override { return -1; }
    int portIndexDeviceOrder(const QUuid&, bool) override { return -1; }
    int portIndexNetworkOrder(const QUuid&, bool) override { return -1; }

private:
    [[maybe_unused]] EditorMemory& m_memory;
};
