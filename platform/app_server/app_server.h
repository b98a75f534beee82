#pragma once

#include "com/api.h"

class QObject;

// The application that the editor lives in: the GUI thread, and the way to it from other threads.
class KV_API CAppServer {
public:
    // Adopts the running QApplication. Every call needs one release().
    static CAppServer* Instance();
    void release();

    // Called on the GUI thread right before windows are opened, re-opened or closed.
    static void PrepareForBusyAction();

    // Receives TMarshallEvents on the GUI thread. Null until the first Instance() and after the last release().
    static QObject* s_marshallDispatcher;
};
