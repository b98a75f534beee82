#pragma once

#include <QEvent>
#include <QPointer>

#include "com/api.h"

// A call that runs on the GUI thread. Post it to CAppServer::s_marshallDispatcher. The calls run in the order of
// posting. A call is dropped if its target was deleted meanwhile. Posting never waits.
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
