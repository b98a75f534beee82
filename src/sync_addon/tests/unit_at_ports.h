#pragma once

#include "console/tests/simulated_device.h"
#include "widgets/value_fields/CVPopup.h"

// A framework whose host has ports with these names, as inputs and as outputs.
class FrameworkWithPorts : public ConnectedFramework {
public:
    explicit FrameworkWithPorts(const QStringList& names) { plugIn(names); }

    void plugIn(const QStringList& names)
    {
        for (const bool output : {false, true}) {
            channelPort.ports[output].clear();
            int number = 0;
            for (const QString& name : names)
                channelPort.ports[output][idOf(name)] = QStringLiteral("%1;%2").arg(++number).arg(name);
        }
        memory().portNameManager()->refresh();
    }

    // Looks for the device as the host has it done when ports have changed.
    bool findDevice() { return memory().portsNeedSetup() && memory().MAPI_setPortsFromPreferences() == S_OK; }

    static QUuid idOf(const QString& name) { return QUuid::createUuidV5(QUuid(), name); }
    QUuid stored(int preference) { return QUuid(preferences.value(preference).toString()); }
};

inline const QStringList unitPorts{"DREVAN CORDA-U KV Port1", "DREVAN CORDA-U KV Port2", "DREVAN CORDA-U KV Port3",
                                   "DREVAN CORDA-U KV Port4"};

template <class Control> Control& controlOf(const QWidget& window, const char* name)
{
    return *window.findChild<Control*>(name);
}
