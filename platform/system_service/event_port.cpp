/*
 * Connects ports within the process and delivers events as direct calls on the sender's thread. A
 * connection is recorded on both sides, in the client's m_server and the server's m_clients, and
 * the manager's one lock guards both. Methods change or copy this state under the lock, then
 * release it before they call the other port, so that its handler can use ports freely.
 */
#include "system_service/event_port.h"

#include <algorithm>
#include <utility>

namespace EvtSrv {

static void rewind(MemoryHolder* holder)
{
    if (holder)
        holder->seek(MemoryHolder::HeaderSize, 0);
}

static _EventResult deliver(EventPort& receiver, const std::string& source, unsigned event, MemoryHolder* in,
                            MemoryHolder* out)
{
    rewind(in);
    rewind(out);
    const auto result = receiver.receive(source.c_str(), event, in, out);
    rewind(out);
    return result;
}

EventPort* EventPortManager::findPort(const char* name)
{
    // connect() already holds this lock when it calls, which works only because the lock is
    // recursive.
    const std::lock_guard guard(*this);
    const auto found = name ? m_ports.find(name) : m_ports.end();
    return found == m_ports.end() ? nullptr : found->second;
}

EventPort::EventPort(EventPortManager* manager) : m_manager(manager) {}

EventPort::~EventPort()
{
    // Derived parts are already destroyed, so their overrides no longer run. Both calls are
    // needed, or other ports would keep pointers to this one.
    EventPort::disconnect();
    makeLocal();
}

_EventResult EventPort::connect(const char* port, const char* ownName, MemoryHolder* payload)
{
    // Happens before the name is looked up, so a failed connect() leaves the port without any
    // server.
    disconnect();
    EventPort* server;
    {
        const std::lock_guard guard(*m_manager);
        server = m_manager->findPort(port);
        if (!server)
            return EventResult_NotHandled;
        m_server = server;
        m_nameAtServer = ownName ? ownName : "";
        server->m_clients.push_back({server->m_nextClientIndex++, m_nameAtServer, this});
    }
    rewind(payload);
    server->receiveConnection(ownName, payload);
    return EventResult_Success;
}

_EventResult EventPort::disconnect()
{
    EventPort* server;
    {
        const std::lock_guard guard(*m_manager);
        // Taking the pointer under the lock lets only one of two simultaneous calls tell the
        // server.
        server = std::exchange(m_server, nullptr);
        if (!server)
            return EventResult_NotHandled;
        std::erase_if(server->m_clients, [this](const Client& client) { return client.port == this; });
    }
    // A client without a name is reported as an empty text here, but as null in
    // receiveConnection().
    server->receiveDisconnection(m_nameAtServer.c_str());
    return EventResult_Success;
}

_EventResult EventPort::receive(const char* source, unsigned event, MemoryHolder* in, MemoryHolder* out)
{
    return receiveMain(source, event, in, out);
}

_EventResult EventPort::receiveMain(const char*, unsigned, MemoryHolder*, MemoryHolder*)
{
    return EventResult_NotHandled;
}

void EventPort::receiveConnection(const char*, MemoryHolder*) {}

void EventPort::receiveDisconnection(const char*) {}

void EventPort::receiveMakeLocal(const char*) {}

void EventPort::makePublic(const char* name)
{
    makeLocal();
    const std::lock_guard guard(*m_manager);
    m_publicName = name;
    // Takes the name from an older port, which keeps its present clients. When this port gives the
    // name up, the older one doesn't get it back.
    m_manager->m_ports[m_publicName] = this;
}

void EventPort::makeLocal()
{
    std::unique_lock guard(*m_manager);
    const auto entry = m_manager->m_ports.find(m_publicName);
    // The entry may belong to a newer port of the same name and must then stay. Removing our own
    // first keeps new clients from joining while the lock is open below.
    if (entry != m_manager->m_ports.end() && entry->second == this)
        m_manager->m_ports.erase(entry);
    const std::string name = std::exchange(m_publicName, {});
    // Looks at the list anew each time, since a client that is told may remove others.
    while (!m_clients.empty()) {
        EventPort* client = m_clients.front().port;
        m_clients.erase(m_clients.begin());
        // Cleared before the call, so that a disconnect() from the handler finds no server and
        // does nothing.
        client->m_server = nullptr;
        guard.unlock();
        client->receiveMakeLocal(name.c_str());
        guard.lock();
    }
}

_EventResult EventPort::sendServerPort(unsigned event, MemoryHolder* in, MemoryHolder* out, EventBehaviour)
{
    std::unique_lock guard(*m_manager);
    EventPort* server = m_server;
    // A copy, since the port may connect under another name while the event is handled.
    const std::string source = m_nameAtServer;
    guard.unlock();
    return server ? deliver(*server, source, event, in, out) : EventResult_NotHandled;
}

_EventResult EventPort::sendClientPort(unsigned client, unsigned event, MemoryHolder* in, MemoryHolder* out,
                                       EventBehaviour)
{
    std::unique_lock guard(*m_manager);
    const auto found = std::ranges::find(m_clients, client, &Client::index);
    EventPort* receiver = found == m_clients.end() ? nullptr : found->port;
    const std::string source = m_publicName;
    guard.unlock();
    return receiver ? deliver(*receiver, source, event, in, out) : EventResult_NotHandled;
}

unsigned EventPort::getClientPortIndex(const char* name)
{
    const std::lock_guard guard(*m_manager);
    // If several clients share a name, the one that connected first is found. Null finds a client
    // without a name.
    const auto found = std::ranges::find(m_clients, name ? name : "", &Client::name);
    return found == m_clients.end() ? NoClient : found->index;
}

} // namespace EvtSrv
