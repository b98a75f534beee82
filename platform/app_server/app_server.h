#pragma once

#include "com/api.h"

class QObject;

// The application that the editor lives in: the GUI thread, and the way to it from other threads.
class KV_API CAppServer {
public:
    // Adopts the running QApplication. Every call needs one release().
    static CAppServer* Instance();
    void release();

    // Paints what has changed so far. Call it on the GUI thread before work during which the windows can't paint.
    static void PrepareForBusyAction();

    // Receives TMarshallEvents on the GUI thread. Null until the first Instance() and after the last release().
    static QObject* s_marshallDispatcher;
};
