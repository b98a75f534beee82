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
    EventResult_NotHandled = 15, // nobody took the event, or nobody is there
};

// Events are delivered at once here, so both mean the same.
enum EventBehaviour : unsigned { EvtBehave_Void, EvtBehave_BypassSuspend };

// Knows the public ports, model roots among them, by their names. It has no thread: whoever sends an
// event also runs what it causes.
class KV_API EventPortManager {
public:
    // The recursive critical section around names and connections. It is not held while an event is
    // delivered. std::lock_guard takes the manager itself.
    void lock() { m_criticalSection.lock(); }
    void unlock() { m_criticalSection.unlock(); }

    EventPort* findPort(const char* name);

private:
    friend class EventPort;

    std::recursive_mutex m_criticalSection;
    std::map<std::string, EventPort*, std::less<>> m_ports;
};

// One end of event traffic. A server makes itself public under a name; clients connect to that name.
// Ports must not go while another thread still sends to them.
class KV_API EventPort {
public:
    static constexpr unsigned NoClient = 0xFFFFFFFF;

    explicit EventPort(EventPortManager* manager);
    EventPort(const EventPort&) = delete;
    EventPort& operator=(const EventPort&) = delete;
    virtual ~EventPort();

    // Makes this port a client of the public port, which knows it by ownName (may be null) and gets the
    // payload (may be null). An earlier connection ends first.
    virtual _EventResult connect(const char* port, const char* ownName, MemoryHolder* payload);
    virtual _EventResult disconnect();
    // How long a connection may take: nothing waits here.
    virtual unsigned getConnectionLimitInSync() { return 0; }
    virtual unsigned getDisconnectionLimitInSync() { return 0; }
    virtual const char* getPortName() { return ""; }
    // Every event for this port arrives here; the library's form hands it to receiveMain.
    virtual _EventResult receive(const char* source, unsigned event, MemoryHolder* in, MemoryHolder* out);
    // Override it to serve events. Answers Success when the event was taken.
    virtual _EventResult receiveMain(const char* source, unsigned event, MemoryHolder* in, MemoryHolder* out);
    // A client has connected; getClientPortIndex already knows it.
    virtual void receiveConnection(const char* client, MemoryHolder* payload);
    // A client has gone.
    virtual void receiveDisconnection(const char* client);
    // The server of this port has gone.
    virtual void receiveMakeLocal(const char* server);
    virtual void notifyConnectPortEntityKind(unsigned) {}
    // Delivers what is still pending: nothing ever is.
    virtual _EventResult flush(unsigned) { return EventResult_Success; }

    // The newest port of a name gets the connections to come.
    void makePublic(const char* name);
    // Gives the name up and ends the connections of all clients.
    void makeLocal();

    // Both run the receiver before they return and give its result. They set both holders (may be null)
    // to the start of their payload first, and the answer once more afterwards.
    _EventResult sendServerPort(unsigned event, MemoryHolder* in, MemoryHolder* out, EventBehaviour behaviour);
    _EventResult sendClientPort(unsigned client, unsigned event, MemoryHolder* in, MemoryHolder* out,
                                EventBehaviour behaviour);
    // The number that sendClientPort takes, never used for another client; NoClient when there is none.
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
