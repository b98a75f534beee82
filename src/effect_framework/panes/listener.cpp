#include "effect_framework/panes/listener.h"

#include <algorithm>

// Listener and broadcaster add and remove each other. The second call finds that this is done, and stops.

JListener::~JListener()
{
    while (!m_broadcasters.empty())
        detach(m_broadcasters.back());
}

bool JListener::isAttached(const JBroadcaster* broadcaster) const
{
    return std::ranges::find(m_broadcasters, broadcaster) != m_broadcasters.end();
}

bool JListener::attach(JBroadcaster* broadcaster)
{
    if (!broadcaster || isAttached(broadcaster))
        return false;
    m_broadcasters.push_back(broadcaster);
    broadcaster->addListener(this);
    return true;
}

bool JListener::detach(JBroadcaster* broadcaster)
{
    if (std::erase(m_broadcasters, broadcaster) == 0)
        return false;
    broadcaster->removeListener(this);
    return true;
}

JBroadcaster::~JBroadcaster()
{
    while (!m_listeners.empty())
        removeListener(m_listeners.back());
}

bool JBroadcaster::hasListener(const JListener* listener) const
{
    return std::ranges::find(m_listeners, listener) != m_listeners.end();
}

bool JBroadcaster::addListener(JListener* listener)
{
    if (!listener || hasListener(listener))
        return false;
    m_listeners.push_back(listener);
    listener->attach(this);
    return true;
}

bool JBroadcaster::removeListener(JListener* listener)
{
    if (std::erase(m_listeners, listener) == 0)
        return false;
    listener->detach(this);
    return true;
}

void JBroadcaster::broadcast(void (JListener::*hear)(int, float), int number, float value)
{
    if (!m_broadcasting)
        return;
    for (JListener* listener : m_listeners)
        if (listener->isListening())
            (listener->*hear)(number, value);
}
