#include "console/nbus/driver_system_win.h"

// How the driver tells of changes: several requests wait in the driver, which answers one of them for each change.

namespace {

constexpr int waitingRequests = 20; // per device, so that no change is missed while others are told
constexpr std::uint32_t allChanges = 4095;

} // namespace

void CPJSystemWin::startMessageThread()
{
    m_messageThread = std::thread([this] { handleMessages(); });
    for (const auto& device : m_devices) {
        for (int i = 0; i < waitingRequests; ++i) {
            if (!waitForChange(m_changeRequests.emplace_back(*device)))
                break;
        }
    }
}

void CPJSystemWin::endMessageThread()
{
    {
        const std::lock_guard lock(m_messagesMutex);
        m_stopping = true;
    }
    m_messagesChanged.notify_all();
    if (m_messageThread.joinable())
        m_messageThread.join();
}

// Gives the driver a request, which it answers at the next change. False if the driver refuses.
bool CPJSystemWin::waitForChange(ChangeRequest& request)
{
    request.flags = allChanges;
    const auto flags = std::span(&request.flags, 1);
    const int error =
        request.device.requestLater(NBusControl::waitForChange, std::as_bytes(flags), std::as_writable_bytes(flags),
                                    [this, &request](int error, std::size_t size) {
                                        if (error == NBusError::none && size == sizeof request.flags)
                                            post(request);
                                    });
    if (error == NBusError::none)
        post(request);
    return error == NBusError::none || error == NBusError::pending;
}

void CPJSystemWin::post(ChangeRequest& request)
{
    const std::lock_guard lock(m_messagesMutex);
    m_messages.push_back(&request);
    m_messagesChanged.notify_all();
}

void CPJSystemWin::handleMessages()
{
    std::unique_lock lock(m_messagesMutex);
    while (true) {
        m_messagesChanged.wait(lock, [this] { return m_stopping || !m_messages.empty(); });
        if (m_stopping)
            return;
        ChangeRequest& request = *m_messages.front();
        m_messages.pop_front();
        lock.unlock();
        const std::uint32_t flags = request.flags;
        waitForChange(request);
        tellChange(flags);
        lock.lock();
    }
}

void CPJSystemWin::tellChange(std::uint32_t flags)
{
    NodeChanges::Change change;
    Callback callback = nullptr;
    std::intptr_t userData = 0;
    {
        const std::lock_guard lock(m_lock);
        if (flags & NodeChanges::Nodes)
            selectDevice();
        if (refreshSnapshot() != NBusError::none)
            return;
        change = m_changes.follow(flags, m_snapshot);
        callback = m_callback;
        userData = m_userData;
    }
    if (callback)
        callback(userData, flags, change.nodes.empty() ? nullptr : change.nodes.data(),
                 static_cast<std::uint32_t>(change.nodes.size()), change.value, 0);
}
