#pragma once

#include <QEvent>
#include <QPointer>

#include "com/api.h"

// A call that is to run on the GUI thread. Posted to CAppServer::s_marshallDispatcher, it runs once,
// in the order of posting, and not at all when its target is gone by then. The poster never waits.
class KV_API TMarshallEvent : public QEvent {
public:
    using Callback = void (*)(QObject* target);
    using CallbackWithNumber = void (*)(QObject* target, int number);

    TMarshallEvent(QObject* target, Callback callback);
    TMarshallEvent(QObject* target, CallbackWithNumber callback, int number);

    static QEvent::Type eventType();

    void run() const;

private:
    QPointer<QObject> m_target;
    Callback m_callback = nullptr;
    CallbackWithNumber m_callbackWithNumber = nullptr;
    int m_number = 0;
};
