#pragma once

#include <QStringList>

#include "console/ports/port_state.h"

class EditorMemory;

// The device's ports on its network. Its driver does not exist here, so there are none: only the entry that stands for
// "no port".
class CAsyncManager {
public:
    QStringList portNames() const { return {"Not Assigned"}; }
    bool findPort(const AsyncPort&, int* index) const
    {
        *index = 0;
        return false;
    }
    bool portAt(int, AsyncPort*) const { return false; }
    bool openPort(const AsyncPort&) { return false; }
    void closePort() {}
    bool isPortOpen() const { return false; }
    bool write(const unsigned char*, int) { return false; }
};
