#include "console/nbus/async_manager.h"

#include <algorithm>
#include <span>

#include "com/class_objects.h"
#include "com/task_memory.h"
#include "console/nbus/driver_lib.h"
#include "console/nbus/snapshot.h"

namespace {

constexpr std::uint32_t makerOfDevice = 0xA0DE;
constexpr std::uint32_t modelOfDevice = 0x110009;

const QList<TAsyncPortEntry> noPorts{{{}, QStringLiteral("Not Assigned")}};

// A list of the driver's, freed when it is no longer needed
template <class Info> struct DriverList : TNBusList<Info> {
    DriverList() = default;
    ~DriverList() { CoTaskMemFree(this->array); }
    Q_DISABLE_COPY_MOVE(DriverList)

    const Info* begin() const { return this->array; }
    const Info* end() const { return this->array + this->count; }
};

ComPtr<InBUSAsyncDeviceManager> createDeviceManager()
{
    for (const GUID& driver : nBUSDriverClasses) {
        void* created = nullptr;
        if (CoCreateInstance(driver, IID_InBUSAsyncDeviceManager, &created) >= S_OK)
            return ComPtr<InBUSAsyncDeviceManager>(static_cast<InBUSAsyncDeviceManager*>(created));
    }
    return nullptr;
}

ComPtr<InBUSAsyncDevice> openDevice(InBUSAsyncDeviceManager& manager, std::uint64_t id)
{
    InBUSAsyncDevice* device = nullptr;
    const bool opened =
        manager.OpenDev(static_cast<std::uint32_t>(id), static_cast<std::uint32_t>(id >> 32), &device) >= S_OK;
    return ComPtr<InBUSAsyncDevice>(opened ? device : nullptr);
}

ComPtr<InBUSAsyncPort> openPortOf(InBUSAsyncDevice& device, int value)
{
    InBUSAsyncPort* port = nullptr;
    const bool opened = device.OpenPort(static_cast<std::uint32_t>(value), &port) >= S_OK;
    return ComPtr<InBUSAsyncPort>(opened ? port : nullptr);
}

QString toText(std::span<const char> text)
{
    return QString::fromLatin1(text.data(), std::ranges::find(text, '\0') - text.begin());
}

// Returns the name that the device was given in the network, since the driver only has the name of the model.
QString nameOf(const TNBusDeviceInfo& device, const CPJSystemInfo& network)
{
    QString name = toText(device.name);
    for (const CPJNodeInfo& node : std::span(network.nodes).first(network.nodeCount)) {
        if (node.keyLow == static_cast<int>(device.idLow) && node.keyHigh == static_cast<int>(device.idHigh))
            name = toText(node.name);
    }
    return name.isEmpty() ? QStringLiteral("unnamed") : name;
}

void numberEqualNames(QList<TAsyncPortEntry>& entries)
{
    for (auto entry = entries.begin(); entry != entries.end(); ++entry) {
        if (entry->name.startsWith("! "))
            continue;
        int number = 1;
        for (auto later = entry + 1; later != entries.end(); ++later) {
            if (later->name == entry->name)
                later->name += QStringLiteral(" (%1)").arg(++number);
        }
    }
}

} // namespace

CAsyncManager::CAsyncManager(IMemAPI& memory)
    : m_deviceManager(createDeviceManager()), m_observer(memory, *this), m_offered(noPorts), m_outputThread(*this)
{
    if (m_deviceManager)
        portNames();
}

CAsyncManager::~CAsyncManager()
{
    closePort();
}

QList<TAsyncPortEntry> CAsyncManager::listPorts()
{
    DriverList<TNBusDeviceInfo> devices;
    if (!m_deviceManager || m_deviceManager->GetDevices(&devices) < S_OK)
        return noPorts;
    CPJSystemInfo network{};
    Halvorsen::CPJDriverLib().getSystemInfo(&network);

    QList<TAsyncPortEntry> entries = noPorts;
    for (const TNBusDeviceInfo& info : devices) {
        if (info.vendor != makerOfDevice || info.model != modelOfDevice)
            continue;
        const std::uint64_t id = std::uint64_t{info.idHigh} << 32 | info.idLow;
        const ComPtr<InBUSAsyncDevice> device = openDevice(*m_deviceManager, id);
        DriverList<TNBusPortInfo> ports;
        if (!device || device->GetPorts(&ports) < S_OK)
            return noPorts;
        const QString name = nameOf(info, network);
        for (const TNBusPortInfo& portInfo : ports) {
            const AsyncPort port{id, static_cast<int>(portInfo.port)};
            entries.append({port, canOpen(*device, port) ? name : "! " + name});
        }
    }
    std::ranges::stable_sort(entries, {}, [](const TAsyncPortEntry& entry) {
        return std::pair(entry.port.device, static_cast<unsigned>(entry.port.port));
    });
    numberEqualNames(entries);
    return entries;
}

// Opens the port for a moment to find out. The lock keeps openPort() away meanwhile.
bool CAsyncManager::canOpen(InBUSAsyncDevice& device, const AsyncPort& port)
{
    const std::lock_guard lock(m_mutex);
    if (port == m_selected)
        return true;
    const ComPtr<InBUSAsyncPort> opened = openPortOf(device, port.port);
    if (opened)
        opened->Close(NBus::close);
    return opened != nullptr;
}

QStringList CAsyncManager::portNames()
{
    const QList<TAsyncPortEntry> ports = listPorts();
    QStringList names;
    for (const TAsyncPortEntry& entry : ports)
        names.append(entry.name);
    const std::lock_guard lock(m_mutex);
    m_offered = ports;
    return names;
}

int CAsyncManager::findPort(const AsyncPort& port) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = std::ranges::find(m_offered, port, &TAsyncPortEntry::port);
    return found == m_offered.end() ? -1 : static_cast<int>(found - m_offered.begin());
}

std::optional<AsyncPort> CAsyncManager::portAt(int index) const
{
    const std::lock_guard lock(m_mutex);
    if (index < 0 || index >= m_offered.size())
        return std::nullopt;
    return m_offered[index].port;
}

bool CAsyncManager::openPort(const AsyncPort& port)
{
    const std::lock_guard lock(m_mutex);
    closePort();
    m_waiting.clear();
    m_capacity = 0;
    m_idle = true;
    m_sendFailed = false;
    if (port.device == 0)
        return true;
    if (!m_deviceManager)
        return false;
    m_device = openDevice(*m_deviceManager, port.device);
    if (!m_device) {
        qDebug("OpenDev failed");
        return false;
    }
    m_port = openPortOf(*m_device, port.port);
    if (!m_port) {
        qDebug("m_pAsyncDev->OpenPort failed");
        return false;
    }
    if (m_port->Advise(NBus::advise, &m_observer) < S_OK)
        return false;
    m_selected = port;

    DriverList<TNBusPortInfo> ports;
    if (m_device->GetPorts(&ports) >= S_OK && ports.count > 0)
        m_capacity = 255 * std::max(0, static_cast<int>(std::min(ports.array[0].size, 512u)) - 16);
    return true;
}

void CAsyncManager::closePort()
{
    const std::lock_guard lock(m_mutex);
    flush(); // messages that wait must not be lost
    if (m_port)
        m_port->Close(NBus::close);
    m_port.reset();
    m_device.reset();
    m_selected = {};
}

bool CAsyncManager::isPortOpen() const
{
    const std::lock_guard lock(m_mutex);
    return m_selected.device != 0;
}

// Sends the first message at once. Those that follow while the port is busy wait and go out together.
bool CAsyncManager::write(const unsigned char* bytes, int length)
{
    const std::lock_guard lock(m_mutex);
    if (!isPortOpen() || std::exchange(m_sendFailed, false))
        return false;
    const auto size = static_cast<std::size_t>(length);
    if (size > m_capacity - m_waiting.size() && !flush())
        return false;
    if (!m_outputThread.isRunning())
        return false;
    if (m_waiting.empty() && (m_idle || size > m_capacity))
        return send(bytes, size);
    m_waiting.insert(m_waiting.end(), bytes, bytes + size);
    return true;
}

bool CAsyncManager::send(const unsigned char* bytes, std::size_t length)
{
    const bool sent = m_port->Write(NBus::write, static_cast<std::uint32_t>(length), bytes, 0) >= S_OK;
    m_idle = m_idle && !sent;
    return sent;
}

// Sends what waits. If that fails, it stays for the next time.
bool CAsyncManager::flush()
{
    if (!m_outputThread.isRunning())
        return false;
    m_idle = true;
    if (!isPortOpen() || m_waiting.empty())
        return true;
    if (!send(m_waiting.data(), m_waiting.size()))
        return false;
    m_waiting.clear();
    return true;
}

void CAsyncManager::flushFromThread()
{
    const std::lock_guard lock(m_mutex);
    if (!flush())
        m_sendFailed = true;
}

// Without a driver no port can open, so no thread is needed.
void CAsyncManager::createOutputThread()
{
    if (m_deviceManager)
        m_outputThread.start(QThread::HighestPriority);
}
