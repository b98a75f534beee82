#include "console/nbus/async_output_thread.h"

#include <chrono>

#include "console/nbus/async_manager.h"

namespace {

constexpr std::chrono::milliseconds longestWait{300};

} // namespace

CAsyncOutputThread::~CAsyncOutputThread()
{
    {
        const std::lock_guard lock(m_mutex);
        m_stopping = true;
    }
    m_changed.notify_all();
    wait();
}

void CAsyncOutputThread::wake()
{
    {
        const std::lock_guard lock(m_mutex);
        m_woken = true;
    }
    m_changed.notify_all();
}

// Flushes without the thread's own lock: a port that closes waits for its observer, which may be waking this thread.
void CAsyncOutputThread::run()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_changed.wait_for(lock, longestWait, [this] { return m_stopping || m_woken; });
        if (m_stopping)
            return;
        m_woken = false;
        lock.unlock();
        m_manager.flushFromThread();
        lock.lock();
    }
}
