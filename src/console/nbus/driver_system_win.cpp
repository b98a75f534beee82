#include "console/nbus/driver_system_win.h"

#include "console/nbus/driver_requests.h"
#include "console/nbus/snapshot.h"

// The driver's devices, and what they know about the network.

namespace {

constexpr int knownVersion = 37;
constexpr int snapshotTries = 10;

// Limits the driver's counts to the sizes of the arrays, since they are not trusted.
void limitCounts(CPJSnapshot& snapshot)
{
    const auto limit = [](std::uint32_t& count, const auto& array) {
        count = std::min(count, static_cast<std::uint32_t>(std::size(array)));
    };
    limit(snapshot.listCount, snapshot.list);
    limit(snapshot.nodeCount, snapshot.nodes);
    for (CPJNode& node : snapshot.nodes) {
        limit(node.info.firstListCount, node.info.firstList);
        limit(node.info.secondListCount, node.info.secondList);
        limit(node.plugCount, node.plugs);
        for (CPJPlug& plug : node.plugs) {
            limit(plug.entryCount, plug.entries);
            limit(plug.secondEntryCount, plug.secondEntries);
        }
    }
}

} // namespace

// Cancels all requests, because the driver works on records in this object.
CPJSystemWin::~CPJSystemWin()
{
    endMessageThread();
    for (const auto& device : m_devices)
        device->cancel();
}

int CPJSystemWin::open()
{
    const std::lock_guard lock(m_lock);
    if (m_messageThread.joinable())
        return NBusError::none;
    if (const int error = enumerateDevices())
        return error;
    selectDevice();
    startMessageThread();
    if (const int error = refreshSnapshot())
        return error;
    m_changes.begin(m_snapshot);
    return NBusError::none;
}

int CPJSystemWin::enumerateDevices()
{
    m_devices.clear();
    while (true) {
        std::unique_ptr<NBusControlDevice> device;
        const int error = openNBusControlDevice(static_cast<int>(m_devices.size()), device);
        if (error == NBusError::noMoreItems)
            return m_devices.empty() ? PJError::noDriver : NBusError::none;
        if (error != NBusError::none)
            return PJError::failed;
        int version = 0;
        if (m_devices.empty()
            && (request(*device, NBusControl::interfaceVersion, {}, version) != NBusError::none
                || version != knownVersion))
            return PJError::otherVersion;
        m_devices.push_back(std::move(device));
    }
}

// The current device stays as long as it sees nodes, and also when no other one does.
void CPJSystemWin::selectDevice()
{
    if (m_current && readNodes(*m_current))
        return;
    for (const auto& device : m_devices) {
        if (device.get() != m_current && readNodes(*device)) {
            m_current = device.get();
            return;
        }
    }
    if (!m_current)
        m_current = m_devices.front().get();
    m_snapshotValid = false;
}

bool CPJSystemWin::readNodes(NBusControlDevice& device)
{
    m_snapshotValid = false;
    return readSnapshot(device) == NBusError::none && m_snapshot.nodeCount > 0;
}

int CPJSystemWin::refreshSnapshot()
{
    return m_current ? readSnapshot(*m_current) : NBusError::invalidParameter;
}

// Reads nothing if the network has not changed. Tries again if it changes between the two requests: then the driver
// refuses the second one.
int CPJSystemWin::readSnapshot(NBusControlDevice& device)
{
    for (int i = 0; i < snapshotTries; ++i) {
        int generation = 0;
        if (const int error = request(device, NBusControl::generation, {}, generation))
            return error;
        if (m_snapshotValid && generation == m_snapshot.generation)
            return NBusError::none;
        CPJSnapshot snapshot{};
        snapshot.generation = generation;
        const int error = request(device, NBusControl::snapshot, bytesOf(snapshot), snapshot);
        if (error == NBusError::invalidParameter)
            continue;
        if (error != NBusError::none)
            return error;
        limitCounts(snapshot);
        m_snapshot = snapshot;
        m_snapshot.generation = generation;
        m_snapshotValid = true;
        return NBusError::none;
    }
    return NBusError::invalidParameter;
}
