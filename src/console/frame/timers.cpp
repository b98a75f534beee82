#include "console/frame/timers.h"

#include <chrono>

CTimerThread::CTimerThread(int intervalInMs) : m_interval(intervalInMs) {}

CTimerThread::~CTimerThread()
{
    {
        const std::lock_guard lock(m_mutex);
        m_stop = true;
    }
    m_ending.notify_all();
    wait();
}

void CTimerThread::run()
{
    std::unique_lock lock(m_mutex);
    while (!m_stop) {
        m_restarted = false;
        if (m_ending.wait_for(lock, std::chrono::milliseconds(m_interval), [this] { return m_stop; }))
            return;
        if (m_active && !m_restarted) {
            m_active = false;
            lock.unlock(); // a receiver on this thread may take its time, and may end us
            emit timeOut();
            lock.lock();
        }
    }
}
