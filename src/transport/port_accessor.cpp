#include "transport/port_accessor.h"

#include <QSettings>

#include "multimedia_midi/multimedia_midi.h"

namespace {

// Two lists, position by position: entry texts and port ids.
struct StoredPorts {
    StoredPorts(const QSettings& settings, bool output)
        : group(output ? QStringLiteral("preferences/SystemPorts/Output/")
                       : QStringLiteral("preferences/SystemPorts/Input/")),
          names(settings.value(group + "portNames").toStringList()),
          ids(settings.value(group + "portIds").toStringList())
    {
    }

    QUuid idOf(const QString& entry) const
    {
        const int position = names.indexOf(entry);
        return position >= 0 && position < ids.size() ? QUuid(ids[position]) : QUuid::createUuid();
    }

    const QString group;
    QStringList names;
    QStringList ids;
};

void storeNewPorts(QSettings& settings, const TSystemMIDIMap& ports, bool output)
{
    StoredPorts stored(settings, output);
    for (auto port = ports.begin(); port != ports.end(); ++port) {
        const QString id = port.key().toString();
        if (stored.ids.contains(id))
            continue;
        stored.names += *port;
        stored.ids += id;
    }
    settings.setValue(stored.group + "portNames", stored.names);
    settings.setValue(stored.group + "portIds", stored.ids);
}

} // namespace

UniIMIDIPortAccessor::UniIMIDIPortAccessor(const QString& organisation, const QString& application)
    : m_organisation(organisation), m_application(application)
{
}

void UniIMIDIPortAccessor::init()
{
    const QSettings settings(QSettings::UserScope, m_organisation, m_application);
    for (const bool output : {false, true}) {
        const StoredPorts stored(settings, output);
        TSystemMIDIMap& ports = output ? m_outputs : m_inputs;
        for (int i = 0; i < numberOfDevices(output); ++i) {
            const QString entry = QString::number(i + 1) + ';' + deviceName(i, output);
            ports[stored.idOf(entry)] = entry;
        }
    }
}

void UniIMIDIPortAccessor::Release()
{
    QSettings settings(QSettings::UserScope, m_organisation, m_application);
    storeNewPorts(settings, m_inputs, false);
    storeNewPorts(settings, m_outputs, true);
    delete this;
}

QUuid UniIMIDIPortAccessor::portIdentity(const QString& name, bool) const
{
    for (const TSystemMIDIMap* ports : {&m_inputs, &m_outputs})
        for (auto port = ports->begin(); port != ports->end(); ++port) {
            const QStringList entry = port->split(';', Qt::SkipEmptyParts);
            if (entry.size() >= 2 && entry[1] == name)
                return port.key();
        }
    return {};
}

QString UniIMIDIPortAccessor::portName(const QUuid& port) const
{
    return m_inputs.value(port, m_outputs.value(port, QStringLiteral("<unknown port name>")));
}

int UniIMIDIPortAccessor::numberOfPlugs(bool output) const
{
    return plugs(output).size();
}

const TSystemMIDIMap& UniIMIDIPortAccessor::plugs(bool output) const
{
    return output ? m_outputs : m_inputs;
}

QString WinIMIDIPortAccessor::deviceName(int index, bool output) const
{
    MIDIINCAPSW device;
    (output ? midiOutGetDevCapsW : midiInGetDevCapsW)(index, &device, sizeof device);
    return device.szPname; // Empty: the device is gone.
}

int WinIMIDIPortAccessor::numberOfDevices(bool output) const
{
    return output ? midiOutGetNumDevs() : midiInGetNumDevs();
}

IMIDIPortAccessor* MIDIPortAccessor(const QString& organisation, const QString& application)
{
    auto* const accessor = new WinIMIDIPortAccessor(organisation, application);
    accessor->init();
    return accessor;
}
