#include "support/simulated_ports.h"

#include <algorithm>

#include "com/class_objects.h"
#include "com/com_object.h"
#include "com/task_memory.h"

namespace {

template <class Info, class Items> TNBusList<Info> listForCaller(const Items& items, auto infoOf)
{
    TNBusList<Info> list{static_cast<std::uint32_t>(items.size()),
                         static_cast<Info*>(CoTaskMemAlloc(items.size() * sizeof(Info)))};
    std::ranges::transform(items, list.array, infoOf);
    return list;
}

TNBusDeviceInfo infoOf(const SimulatedPorts::Node& node)
{
    TNBusDeviceInfo info{
        static_cast<std::uint32_t>(node.id), static_cast<std::uint32_t>(node.id >> 32), 0xA0DE, node.model, {}, {}};
    node.name.copy(info.name, sizeof info.name);
    return info;
}

} // namespace

// The link between an open port and the device behind it.
struct SimulatedPorts::Connection : std::enable_shared_from_this<Connection> {
    Connection(SimulatedPorts& ports, std::uint64_t node, Port port) : ports(ports), node(node), port(std::move(port))
    {
    }

    // The bytes go out even when the port is closed meanwhile.
    void write(Bytes bytes)
    {
        ports.m_calls.add(this, [self = shared_from_this(), written = std::vector(bytes.begin(), bytes.end())](bool) {
            for (auto start = written.begin(); start != written.end() && !self->isLost;) {
                const auto last = std::find(start, written.end(), 0xF7);
                const auto end = last == written.end() ? last : last + 1;
                self->port.device({start, end});
                start = end;
            }
            self->notify(NBus::written, nullptr);
        });
    }

    // Bytes that arrive before the observer is called are delivered together.
    void receive(Bytes bytes)
    {
        const std::lock_guard lock(mutex);
        const bool isAnnounced = !received.empty();
        received.insert(received.end(), bytes.begin(), bytes.end());
        if (isAnnounced)
            return;
        ports.m_calls.add(this, [self = shared_from_this()](bool) {
            std::vector<unsigned char> bytes;
            {
                const std::lock_guard lock(self->mutex);
                bytes.swap(self->received);
            }
            const TNBusData data{static_cast<std::uint32_t>(bytes.size()), bytes.data()};
            if (self->notify(NBus::received, &data) != S_FALSE)
                ++self->ports.m_unheard;
        });
    }

    HRESULT notify(std::uint32_t type, const TNBusData* data)
    {
        InBUSAsyncPortObserver* const called = observer;
        return called ? called->Notify(0, type, data, 0) : S_FALSE;
    }

    SimulatedPorts& ports;
    const std::uint64_t node;
    const Port port;
    std::atomic<bool> isLost = false;
    std::atomic<InBUSAsyncPortObserver*> observer = nullptr;
    std::mutex mutex;
    std::vector<unsigned char> received;
};

class SimulatedPorts::OpenPort : public ComObject<InBUSAsyncPort, IID_IUnknown> {
public:
    explicit OpenPort(std::shared_ptr<Connection> connection) : m_connection(std::move(connection)) {}

    HRESULT Advise(std::uint32_t call, InBUSAsyncPortObserver* observer) override
    {
        m_connection->observer = observer;
        return call == NBus::advise ? S_OK : E_INVALIDARG;
    }

    HRESULT Write(std::uint32_t call, std::uint32_t length, const unsigned char* bytes, std::uint32_t) override
    {
        if (call != NBus::write || m_connection->isLost || m_connection->ports.m_writesTaken-- <= 0)
            return E_FAIL;
        m_connection->write({bytes, length});
        return S_OK;
    }

    HRESULT Close(std::uint32_t call) override
    {
        if (call != NBus::close)
            return E_INVALIDARG;
        SimulatedPorts& ports = m_connection->ports;
        {
            const std::lock_guard lock(ports.m_mutex);
            std::erase(ports.m_open, m_connection);
        }
        m_connection->observer = nullptr;
        ports.m_calls.cancel(m_connection.get());
        return S_OK;
    }

private:
    const std::shared_ptr<Connection> m_connection;
};

class SimulatedPorts::Device : public ComObject<InBUSAsyncDevice, IID_IUnknown> {
public:
    Device(SimulatedPorts& ports, const Node& node) : m_ports(ports), m_node(node) {}

    HRESULT GetPorts(TNBusList<TNBusPortInfo>* ports) override
    {
        *ports = listForCaller<TNBusPortInfo>(m_node.ports, [](const Port& port) {
            return TNBusPortInfo{port.value, 0, port.size};
        });
        return S_OK;
    }

    HRESULT OpenPort(std::uint32_t value, InBUSAsyncPort** opened) override
    {
        const std::lock_guard lock(m_ports.m_mutex);
        const auto port = std::ranges::find(m_node.ports, value, &Port::value);
        const bool isInUse = std::ranges::any_of(m_ports.m_open, [&](const auto& connection) {
            return connection->node == m_node.id && connection->port.value == value;
        });
        if (port == m_node.ports.end() || port->refusing || isInUse || !m_ports.find(m_node.id))
            return E_FAIL;
        m_ports.m_open.push_back(std::make_shared<Connection>(m_ports, m_node.id, *port));
        *opened = new SimulatedPorts::OpenPort(m_ports.m_open.back());
        return S_OK;
    }

private:
    SimulatedPorts& m_ports;
    const Node m_node;
};

class SimulatedPorts::Manager : public ComObject<InBUSAsyncDeviceManager, IID_InBUSAsyncDeviceManager> {
public:
    explicit Manager(SimulatedPorts& ports) : m_ports(ports) {}

    HRESULT GetDevices(TNBusList<TNBusDeviceInfo>* devices) override
    {
        const std::lock_guard lock(m_ports.m_mutex);
        *devices = listForCaller<TNBusDeviceInfo>(m_ports.m_nodes, infoOf);
        return S_OK;
    }

    HRESULT OpenDev(std::uint32_t idLow, std::uint32_t idHigh, InBUSAsyncDevice** opened) override
    {
        const std::lock_guard lock(m_ports.m_mutex);
        const Node* node = m_ports.find(std::uint64_t{idHigh} << 32 | idLow);
        if (!node || node->refusing)
            return E_FAIL;
        *opened = new Device(m_ports, *node);
        return S_OK;
    }

private:
    SimulatedPorts& m_ports;
};

class SimulatedPorts::Factory : public ComObject<IClassFactory, IID_IClassFactory> {
public:
    explicit Factory(SimulatedPorts& ports) : m_ports(ports) {}

    HRESULT CreateInstance(IUnknown*, const GUID& interfaceId, void** out) override
    {
        return ComPtr<Manager>(new Manager(m_ports))->QueryInterface(interfaceId, out);
    }
    HRESULT LockServer(bool) override { return S_OK; }

private:
    SimulatedPorts& m_ports;
};

SimulatedPorts::SimulatedPorts(const GUID& driverClass) : m_class(driverClass)
{
    CoRegisterClassObject(m_class, ComPtr<IClassFactory>(new Factory(*this)).get());
}

SimulatedPorts::~SimulatedPorts()
{
    CoRevokeClassObject(m_class);
}

const SimulatedPorts::Node* SimulatedPorts::find(std::uint64_t id) const
{
    const auto node = std::ranges::find(m_nodes, id, &Node::id);
    return node == m_nodes.end() ? nullptr : &*node;
}

void SimulatedPorts::add(Node node)
{
    const std::lock_guard lock(m_mutex);
    m_nodes.push_back(std::move(node));
}

void SimulatedPorts::remove(std::uint64_t id)
{
    std::vector<std::shared_ptr<Connection>> lost;
    {
        const std::lock_guard lock(m_mutex);
        std::erase_if(m_nodes, [id](const Node& node) { return node.id == id; });
        std::ranges::copy_if(m_open, std::back_inserter(lost), [id](const auto& open) { return open->node == id; });
    }
    for (const auto& connection : lost) {
        connection->isLost = true;
        m_calls.cancel(connection.get());
    }
}

void SimulatedPorts::receive(std::uint64_t id, Bytes bytes)
{
    const std::lock_guard lock(m_mutex);
    for (const auto& connection : m_open) {
        if (connection->node == id && !connection->isLost)
            connection->receive(bytes);
    }
}

int SimulatedPorts::openPorts() const
{
    const std::lock_guard lock(m_mutex);
    return static_cast<int>(m_open.size());
}
