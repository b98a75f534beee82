#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace EvtSrv {

class EventPort;

enum _EventResult : unsigned {
    EventResult_Success = 1,
    EventResult_NotHandled = 15, // no port took the event, or there is no port
};

// The two values mean the same, since events are always delivered at once.
enum EventBehaviour : unsigned { EvtBehave_Void, EvtBehave_BypassSuspend };

// Knows the public ports by their names. Some of them are model roots. It has no thread: an event is handled on the
// thread that sends it.
class KV_API EventPortManager {
public:
    // The recursive lock for names and connections. It is not held while an event is delivered. The manager itself can
    // be given to a std::lock_guard.
    void lock() { m_criticalSection.lock(); }
    void unlock() { m_criticalSection.unlock(); }

    EventPort* findPort(const char* name);

private:
    friend class EventPort;

    std::recursive_mutex m_criticalSection;
    std::map<std::string, EventPort*, std::less<>> m_ports;
};

// Sends and receives events. A server makes itself public under a name, and clients connect to this name. Don't delete
// a port while another thread may still send to it.
class KV_API EventPort {
public:
    static constexpr unsigned NoClient = 0xFFFFFFFF;

    explicit EventPort(EventPortManager* manager);
    EventPort(const EventPort&) = delete;
    EventPort& operator=(const EventPort&) = delete;
    virtual ~EventPort();

    // Makes this port a client of the public port "port". That port gets the client's name and the payload; either may
    // be null. An earlier connection ends first.
    virtual _EventResult connect(const char* port, const char* ownName, MemoryHolder* payload);
    virtual _EventResult disconnect();
    // The longest time for connecting. 0, since connecting never waits.
    virtual unsigned getConnectionLimitInSync() { return 0; }
    virtual unsigned getDisconnectionLimitInSync() { return 0; }
    virtual const char* getPortName() { return ""; }
    // Is called for every event. By default, it calls receiveMain().
    virtual _EventResult receive(const char* source, unsigned event, MemoryHolder* in, MemoryHolder* out);
    // Override it to handle events. Return Success for an event that was handled.
    virtual _EventResult receiveMain(const char* source, unsigned event, MemoryHolder* in, MemoryHolder* out);
    // Is called when a client has connected. getClientPortIndex() already knows the client.
    virtual void receiveConnection(const char* client, MemoryHolder* payload);
    // Is called when a client has disconnected.
    virtual void receiveDisconnection(const char* client);
    // Is called when this port's server has ended the connection.
    virtual void receiveMakeLocal(const char* server);
    virtual void notifyConnectPortEntityKind(unsigned) {}
    // Does nothing, since no event ever waits.
    virtual _EventResult flush(unsigned) { return EventResult_Success; }

    // Makes the port public. If several ports have the same name, new clients connect to the newest.
    void makePublic(const char* name);
    // Gives up the name, and ends the connections of all clients.
    void makeLocal();

    // Call the receiver at once, and return its result. Either holder may be null. Both holders are first set to the
    // start of their payload, and "out" again afterwards.
    _EventResult sendServerPort(unsigned event, MemoryHolder* in, MemoryHolder* out, EventBehaviour behaviour);
    _EventResult sendClientPort(unsigned client, unsigned event, MemoryHolder* in, MemoryHolder* out,
                                EventBehaviour behaviour);
    // The client's number for sendClientPort(). It is never used for another client. NoClient: there is no such client.
    unsigned getClientPortIndex(const char* name);

    EventPortManager* getEventPortManager() const { return m_manager; }

private:
    struct Client {
        unsigned index;
        std::string name;
        EventPort* port;
    };

    EventPortManager* m_manager;
    std::string m_publicName;
    EventPort* m_server = nullptr;
    std::string m_nameAtServer;
    std::vector<Client> m_clients;
    unsigned m_nextClientIndex = 0;
};

} // namespace EvtSrv
