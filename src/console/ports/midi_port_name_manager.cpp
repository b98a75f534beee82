#include "console/ports/midi_port_name_manager.h"

#include <algorithm>

#include "com/task_memory.h"
#include "console/name_map/named_values.h"
#include "include/midi_ports.h"
#include "transport/midi_transport.h"

namespace {

const QString notAssigned = QStringLiteral("Not Assigned");

QList<TPortEntry> listPorts(IMIDIPortAccessor* accessor, bool output)
{
    TMIDIPortInfoList list;
    TMIDITransport::MIDIPorts(accessor, output, &list);
    QList<TPortEntry> ports{{notAssigned, {}}};
    bool ended = false;
    for (int i = 0; i < list.count; ++i) {
        TMIDIPortInfo& port = list.ports[i];
        const QString name = QString::fromUtf16(reinterpret_cast<const char16_t*>(port.name))
                                 .remove(output ? QStringLiteral("<[Out]>") : QStringLiteral("<[Inp]>"));
        CoTaskMemFree(port.name);
        ended = ended || name.isEmpty();
        if (!ended)
            ports.append({name, uuidFromGuid(port.id)});
    }
    CoTaskMemFree(list.ports);
    return ports;
}

// The first entry stays where it is. The order of two others is that of the first strategy that decides between them.
template <class Entry>
QList<Entry> sorted(QList<Entry> entries, const QList<CPortNameStrategy>& strategies,
                    int (CPortNameStrategy::*compare)(const QString&, const QString&) const)
{
    if (entries.size() <= 2)
        return entries;
    std::stable_sort(entries.begin() + 1, entries.end(), [&](const Entry& a, const Entry& b) {
        for (const CPortNameStrategy& strategy : strategies) {
            const int order = (strategy.*compare)(a.name, b.name);
            if (order != 0)
                return order < 0;
        }
        return false;
    });
    return entries;
}

template <class Entry> QStringList namesOf(const QList<Entry>& entries)
{
    QStringList names;
    for (const Entry& entry : entries)
        names.append(entry.name);
    return names;
}

int indexOf(const QList<TPortEntry>& ports, const QUuid& id)
{
    const auto port = std::ranges::find(ports, id, &TPortEntry::id);
    return port == ports.end() ? -1 : static_cast<int>(port - ports.begin());
}

} // namespace

void CMidiPortNameManager::refresh()
{
    auto* accessor = dynamic_cast<IMIDIPortAccessor*>(m_memory.MAPI_ioProxy(0));
    if (!accessor)
        return;
    for (const bool output : {false, true}) {
        const auto compare = output ? &CPortNameStrategy::compareOutputNames : &CPortNameStrategy::compareInputNames;
        m_ports[output] = listPorts(accessor, output);
        m_deviceOrder[output] = sorted(m_ports[output], deviceStrategies(), compare);
        m_networkOrder[output] = sorted(m_ports[output], networkStrategies(), compare);
    }
    m_devices = {{notAssigned, 0, 0, 0}};
    for (const CPortNameStrategy& strategy : deviceStrategies()) {
        if (strategy.recognizes(m_ports[0], m_ports[1]))
            m_devices += strategy.devicePorts(m_ports[0], m_ports[1]);
    }
    m_devices = sorted(m_devices, deviceStrategies(), &CPortNameStrategy::compareDeviceNames);
}

QStringList CMidiPortNameManager::displayNames(const QStringList& names)
{
    QStringList shown;
    for (const QString& name : names)
        shown.append(displayName(name));
    return shown;
}

QStringList CMidiPortNameManager::deviceNames()
{
    return namesOf(m_devices);
}

QStringList CMidiPortNameManager::portNames(bool output)
{
    return namesOf(m_ports[output]);
}

QStringList CMidiPortNameManager::portDisplayNames(bool output)
{
    return displayNames(portNames(output));
}

QStringList CMidiPortNameManager::portNamesDeviceOrder(bool output)
{
    return namesOf(m_deviceOrder[output]);
}

QStringList CMidiPortNameManager::portDisplayNamesDeviceOrder(bool output)
{
    return displayNames(portNamesDeviceOrder(output));
}

QStringList CMidiPortNameManager::portNamesNetworkOrder(bool output)
{
    return namesOf(m_networkOrder[output]);
}

QStringList CMidiPortNameManager::portDisplayNamesNetworkOrder(bool output)
{
    return displayNames(portNamesNetworkOrder(output));
}

QString CMidiPortNameManager::displayName(const QString& name)
{
    static const QRegularExpression doubled(
        "^([0-9]+- )?D[Rr][Ee][Vv][Aa][Nn] (.+) ([0-9]+- )?D[Rr][Ee][Vv][Aa][Nn] (.+)$");
    static const QRegularExpression usbPort("^DREVAN USB ((IN)|(OUT)) [0-9]+-[1-4]$");
    static const QRegularExpression ofMaker("^([0-9]+- )?D[Rr][Ee][Vv][Aa][Nn] (.+)$");

    QString shown = name;
    const QRegularExpressionMatch twice = doubled.match(name);
    if (twice.hasMatch() && twice.captured(1) == twice.captured(3) && twice.captured(4).startsWith(twice.captured(2)))
        shown = twice.captured(1) + twice.captured(4);
    const QRegularExpressionMatch once = ofMaker.match(shown);
    if (once.hasMatch() && !usbPort.match(shown).hasMatch())
        shown = once.captured(1) + once.captured(2);
    return shown;
}

// Looks for the name if the identifier is gone: the host may have given the port another one since it was stored. The
// name may have been stored as it is shown.
QUuid CMidiPortNameManager::findPortId(const QUuid& storedId, const QString& storedName, bool output)
{
    const Ports& ports = m_ports[output];
    if (indexOf(ports, storedId) >= 0)
        return storedId;
    const auto named = std::ranges::find(ports, storedName, &TPortEntry::name);
    if (named != ports.end())
        return named->id;
    const auto shown =
        std::ranges::find_if(ports, [&](const TPortEntry& port) { return displayName(port.name) == storedName; });
    return shown == ports.end() ? QUuid() : shown->id;
}

int CMidiPortNameManager::portIndex(const QUuid& id, bool output)
{
    return indexOf(m_ports[output], id);
}

int CMidiPortNameManager::portIndexDeviceOrder(const QUuid& id, bool output)
{
    return indexOf(m_deviceOrder[output], id);
}

int CMidiPortNameManager::portIndexNetworkOrder(const QUuid& id, bool output)
{
    return indexOf(m_networkOrder[output], id);
}
