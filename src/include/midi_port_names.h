#pragma once

#include <QStringList>
#include <QUuid>

#include "com/api.h"

// The lists from which the editor's MIDI ports are chosen. Each begins with "Not Assigned"; "output"
// chooses between inputs (false) and outputs (true). Positions must lie within their list.
class KV_API IMidiPortNameManager {
public:
    virtual ~IMidiPortNameManager() = default;

    virtual void refresh() = 0;

    virtual QStringList deviceNames() = 0;
    virtual QStringList portDisplayNames(bool output) = 0;
    virtual QStringList portNames(bool output) = 0;
    virtual QStringList portDisplayNamesDeviceOrder(bool output) = 0;
    virtual QStringList portNamesDeviceOrder(bool output) = 0;
    virtual QStringList portDisplayNamesNetworkOrder(bool output) = 0;
    virtual QStringList portNamesNetworkOrder(bool output) = 0;

    // Where a device's own ports stand in portNames().
    virtual int devicePort4Input(int device) = 0;
    virtual int devicePort1Output(int device) = 0;
    virtual int devicePort4Output(int device) = 0;

    virtual QString displayName(const QString& name) = 0;
    virtual QUuid findPortId(const QUuid& storedId, const QString& storedName, bool output) = 0;
    virtual QUuid portId(int index, bool output) = 0;
    virtual QUuid portIdDeviceOrder(int index, bool output) = 0;
    virtual QUuid portIdNetworkOrder(int index, bool output) = 0;
    virtual int portIndex(const QUuid& id, bool output) = 0; // -1 when there is none
    virtual int portIndexDeviceOrder(const QUuid& id, bool output) = 0;
    virtual int portIndexNetworkOrder(const QUuid& id, bool output) = 0;
};
