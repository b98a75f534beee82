#pragma once

#include <QList>
#include <QRegularExpression>
#include <QString>
#include <QUuid>

#include "com/api.h"

struct TPortEntry {
    QString name;
    QUuid id;
};

// One connected unit, and where its ports stand in the lists of all ports; -1 for a port that is missing.
struct TDevicePortEntry {
    QString name;
    int port4Input = 0;
    int port1Output = 0;
    int port4Output = 0;
};

// Every MIDI driver names the device's ports in its own way. A strategy knows one way.
class KV_API CPortNameStrategy {
public:
    struct Patterns {
        QString input;
        QString output;
        QString maker;     // removed from a port's name, which leaves the port's key
        QString port;      // removed from the key, which leaves the device's name
        QString firstPort; // what the key of port 1 ends with
        QString fourthPort;
        QString portNumber; // the device's number in a port's name
        QString device;
        QString deviceNumber;
        bool ordersByName = true; // the names decide the order of one device's ports
    };
    explicit CPortNameStrategy(const Patterns& patterns);

    bool recognizes(const QList<TPortEntry>& inputs, const QList<TPortEntry>& outputs) const;
    QList<TDevicePortEntry> devicePorts(const QList<TPortEntry>& inputs, const QList<TPortEntry>& outputs) const;

    // Negative when a goes first, positive when b does, 0 when this strategy does not decide.
    int compareInputNames(const QString& a, const QString& b) const
    {
        return compare(a, b, m_input, m_portNumber, true);
    }
    int compareOutputNames(const QString& a, const QString& b) const
    {
        return compare(a, b, m_output, m_portNumber, true);
    }
    int compareDeviceNames(const QString& a, const QString& b) const
    {
        return compare(a, b, m_device, m_deviceNumber, false);
    }

private:
    int compare(const QString& a, const QString& b, const QRegularExpression& pattern, const QRegularExpression& number,
                bool arePorts) const;

    QRegularExpression m_input;
    QRegularExpression m_output;
    QRegularExpression m_maker;
    QRegularExpression m_port;
    QString m_firstPort;
    QString m_fourthPort;
    QRegularExpression m_portNumber;
    QRegularExpression m_device;
    QRegularExpression m_deviceNumber;
    bool m_ordersByName;
};

KV_API const QList<CPortNameStrategy>& deviceStrategies();
// Returns the strategies for networks. They only order the ports, and find no device.
KV_API const QList<CPortNameStrategy>& networkStrategies();
