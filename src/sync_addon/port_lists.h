#pragma once

#include <QStringList>

#include "console/ports/port_name_strategies.h"
#include "console/ports/port_preferences.h"

class CVPopup;
class IMidiPortNameManager;
class IPrefsQuery;
class ZebIMemAPI;

// A list from which the user chooses a port. It keeps its entries while it is shown, although ports come and go.
class PortList {
public:
    explicit PortList(CVPopup& popup) : m_popup(popup) {}

    bool isTouched() const; // another entry is chosen than the stored one

protected:
    void show(QStringList names, int chosen, const QString& storedName); // -1: the stored port is not there now
    int chosen() const;
    void setStored() { m_storedEntry = chosen(); }

private:
    CVPopup& m_popup;
    int m_storedEntry = 0;
};

class MidiPortList : public PortList {
public:
    enum Order { AsTheyCome, ByDevice, ByNetwork };

    MidiPortList(CVPopup& popup, const StoredPort& stored, bool output, Order order)
        : PortList(popup), m_stored(stored), m_output(output), m_order(order)
    {
    }

    void load(IMidiPortNameManager& names, IPrefsQuery& preferences);
    void save(IPrefsQuery& preferences);

private:
    const StoredPort m_stored;
    const bool m_output;
    const Order m_order;
    QList<TPortEntry> m_ports;
};

// A list of whole units. Notes go to the first port of a unit, everything else uses its fourth one.
class DeviceList : public PortList {
public:
    using PortList::PortList;

    void load(IMidiPortNameManager& names, IPrefsQuery& preferences);
    void save(IPrefsQuery& preferences);

private:
    QList<TDevicePortEntry> m_devices;
    QList<TPortEntry> m_inputs;
    QList<TPortEntry> m_outputs;
};

class NetworkDeviceList : public PortList {
public:
    using PortList::PortList;

    void load(ZebIMemAPI& memory, IPrefsQuery& preferences);
    void save(ZebIMemAPI& memory, IPrefsQuery& preferences);

private:
    QStringList m_names;
};
