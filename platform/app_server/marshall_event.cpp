/*
 * Carries a function, its target and perhaps a number to the thread that handles the event, where
 * run() makes the call.
 */
#include "app_server/marshall_event.h"

TMarshallEvent::TMarshallEvent(QObject* target, Callback callback)
    : QEvent(eventType()), m_target(target), m_callback(callback)
{
}

TMarshallEvent::TMarshallEvent(QObject* target, CallbackWithNumber callback, int number)
    : QEvent(eventType()), m_target(target), m_callbackWithNumber(callback), m_number(number)
{
}

QEvent::Type TMarshallEvent::eventType()
{
    // Registered once, on first use. Initialisation of a local static is thread-safe, so all
    // threads get the same type.
    static const auto type = static_cast<QEvent::Type>(QEvent::registerEventType());
    return type;
}

void TMarshallEvent::run() const
{
    if (!m_target)
        return;
    if (m_callback)
        m_callback(m_target);
    else
        m_callbackWithNumber(m_target, m_number);
}
