#pragma once

#include <QStringList>

#include "console/ports/port_state.h"

// The ports of the network by which a device can be reached. This program has no driver for it, so "Not Assigned" is
// the only choice.
class CAsyncManager {
public:
    QStringList portNames() const { return {QStringLiteral("Not Assigned")}; }
    int findPort(const AsyncPort& port) const { return port == AsyncPort() ? 0 : -1; }
    AsyncPort portAt(int /*index*/) const { return {}; }

    bool openPort(const AsyncPort& port) { return port.device == 0; }
    void closePort() {}
    bool isPortOpen() const { return false; }
    bool write(const unsigned char* /*bytes*/, int /*length*/) { return false; }
};
