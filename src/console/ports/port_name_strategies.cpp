#include "console/ports/port_name_strategies.h"

#include <algorithm>

#include <QHash>
#include <QStringList>

namespace {

using Patterns = CPortNameStrategy::Patterns;

const Patterns mac{"^DREVAN CORDA-U KV( [0-9]+)? Port[1-4]$",
                   "^DREVAN CORDA-U KV( [0-9]+)? Port[1-4]$",
                   "^DREVAN ",
                   " Port[1-4]$",
                   " Port1",
                   " Port4",
                   " ([0-9]+) Port[1-4]$",
                   "^CORDA-U KV( [0-9]+)?$",
                   " ([0-9]+)$"};

// Here maker and device are named twice.
const Patterns macDoubled{"^DREVAN CORDA-U KV( [0-9]+)? DREVAN CORDA-U KV( [0-9]+)? Port[1-4]$",
                          "^DREVAN CORDA-U KV( [0-9]+)? DREVAN CORDA-U KV( [0-9]+)? Port[1-4]$",
                          "^DREVAN CORDA-U KV( [0-9]+)? DREVAN ",
                          " Port[1-4]$",
                          " Port1",
                          " Port4",
                          " ([0-9]+) Port[1-4]$",
                          "^CORDA-U KV( [0-9]+)?$",
                          " ([0-9]+)$"};

const Patterns windows{"^([0-9]+- )?Drevan CORDA-U KV-[1-4]$",
                       "^([0-9]+- )?Drevan CORDA-U KV-[1-4]$",
                       "Drevan ",
                       "-[1-4]$",
                       "-1",
                       "-4",
                       "^([0-9]+)- ",
                       "^([0-9]+- )?CORDA-U KV$",
                       "^([0-9]+)- "};

const Patterns oldWindows{"^DREVAN USB IN [0-9]+-[1-4]$",
                          "^DREVAN USB OUT [0-9]+-[1-4]$",
                          "( IN)?( OUT)?",
                          "-[1-4]$",
                          "-1",
                          "-4",
                          " ([0-9])+-[1-4]$",
                          "^DREVAN USB [0-9]+$",
                          " ([0-9]+)$"};

// Matches no name. It stands for patterns that a strategy doesn't have.
const QString never = "$.";

const Patterns network{
    "^CORDA-UNIT KV( [0-9]+)?$", "^CORDA-UNIT KV( [0-9]+)?$", never, never, {}, {}, " ([0-9]+)$", never, never, false};

const Patterns fireWire{"^CORDA-UNIT KV(\\([0-9]+\\))? Main$",
                        "^CORDA-UNIT KV(\\([0-9]+\\))? Main$",
                        never,
                        never,
                        {},
                        {},
                        "\\(([0-9]+)\\)? Main$",
                        never,
                        never,
                        false};

bool matches(const QRegularExpression& pattern, const QString& name)
{
    const QRegularExpressionMatch match = pattern.match(name);
    return match.hasMatch() && match.capturedLength() == name.size();
}

int numberIn(const QRegularExpression& pattern, const QString& name)
{
    const QRegularExpressionMatch match = pattern.match(name);
    return match.hasMatch() ? match.captured(1).toInt() : 1;
}

} // namespace

CPortNameStrategy::CPortNameStrategy(const Patterns& patterns)
    : m_input(patterns.input), m_output(patterns.output), m_maker(patterns.maker), m_port(patterns.port),
      m_firstPort(patterns.firstPort), m_fourthPort(patterns.fourthPort), m_portNumber(patterns.portNumber),
      m_device(patterns.device), m_deviceNumber(patterns.deviceNumber), m_ordersByName(patterns.ordersByName)
{
}

bool CPortNameStrategy::recognizes(const QList<TPortEntry>& inputs, const QList<TPortEntry>& outputs) const
{
    const auto anyMatches = [](const QList<TPortEntry>& ports, const QRegularExpression& pattern) {
        return std::ranges::any_of(ports, [&](const TPortEntry& port) { return matches(pattern, port.name); });
    };
    return anyMatches(inputs, m_input) || anyMatches(outputs, m_output);
}

QList<TDevicePortEntry> CPortNameStrategy::devicePorts(const QList<TPortEntry>& inputs,
                                                       const QList<TPortEntry>& outputs) const
{
    QStringList devices;
    const auto positionsByKey = [&](const QList<TPortEntry>& ports, const QRegularExpression& pattern) {
        QHash<QString, int> positions;
        for (int i = 0; i < ports.size(); ++i) {
            if (!matches(pattern, ports[i].name))
                continue;
            const QString key = QString(ports[i].name).remove(m_maker);
            positions[key] = i;
            const QString device = QString(key).remove(m_port);
            if (!devices.contains(device))
                devices.append(device);
        }
        return positions;
    };
    const QHash<QString, int> inputPositions = positionsByKey(inputs, m_input);
    const QHash<QString, int> outputPositions = positionsByKey(outputs, m_output);

    QList<TDevicePortEntry> entries;
    for (const QString& device : devices) {
        TDevicePortEntry entry{device, inputPositions.value(device + m_fourthPort, -1),
                               outputPositions.value(device + m_firstPort, -1),
                               outputPositions.value(device + m_fourthPort, -1)};
        if (entry.port4Input < 0 || entry.port1Output < 0 || entry.port4Output < 0)
            entry.name.prepend("! ");
        entries.append(entry);
    }
    return entries;
}

int CPortNameStrategy::compare(const QString& a, const QString& b, const QRegularExpression& pattern,
                               const QRegularExpression& number, bool arePorts) const
{
    const bool knowsB = matches(pattern, b);
    if (!matches(pattern, a))
        return knowsB ? 1 : 0;
    if (!knowsB)
        return -1;
    const int difference = numberIn(number, a) - numberIn(number, b);
    if (difference != 0 || !arePorts || !m_ordersByName)
        return difference;
    return QString::compare(a, b);
}

const QList<CPortNameStrategy>& deviceStrategies()
{
    static const QList<CPortNameStrategy> strategies{CPortNameStrategy(mac), CPortNameStrategy(macDoubled),
                                                     CPortNameStrategy(windows), CPortNameStrategy(oldWindows)};
    return strategies;
}

const QList<CPortNameStrategy>& networkStrategies()
{
    static const QList<CPortNameStrategy> strategies{CPortNameStrategy(network), CPortNameStrategy(fireWire)};
    return strategies;
}
