#pragma once

#include <vector>

#include "com/api.h"

class JBroadcaster;

// Is called when the user changes a control's value. Listener and broadcaster can be deleted in any order.
class KV_API JListener {
public:
    JListener() = default;
    JListener(const JListener&) = delete;
    JListener& operator=(const JListener&) = delete;
    virtual ~JListener();

    bool attach(JBroadcaster* broadcaster); // False: it is attached already.
    bool detach(JBroadcaster* broadcaster);
    bool isAttached(const JBroadcaster* broadcaster) const;
    void setListening(bool on) { m_listening = on; }
    bool isListening() const { return m_listening; }

    virtual void valueChanged(int /*tag*/, float /*value*/) {}
    virtual void message(int /*code*/, float /*value*/) {}

private:
    std::vector<JBroadcaster*> m_broadcasters;
    bool m_listening = true;
};

class KV_API JBroadcaster {
public:
    JBroadcaster() = default;
    JBroadcaster(const JBroadcaster&) = delete;
    JBroadcaster& operator=(const JBroadcaster&) = delete;
    virtual ~JBroadcaster();

    bool addListener(JListener* listener);
    bool removeListener(JListener* listener);
    bool hasListener(const JListener* listener) const;
    void setBroadcasting(bool on) { m_broadcasting = on; }
    bool isBroadcasting() const { return m_broadcasting; }

    void broadcastValue(int tag, float value) { broadcast(&JListener::valueChanged, tag, value); }
    void broadcastMessage(int code, float value) { broadcast(&JListener::message, code, value); }

private:
    void broadcast(void (JListener::*hear)(int, float), int number, float value);

    std::vector<JListener*> m_listeners;
    bool m_broadcasting = true;
};
