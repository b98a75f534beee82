#include "console/foundation/timers.h"

#include <chrono>

CTimerThread::CTimerThread(int intervalInMs) : m_interval(intervalInMs) {}

void CTimerThread::end()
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

CTimer::CTimer(QObject* parent, QThread::Priority priority) : QThread(parent)
{
    QThread::start(priority);
}

CTimer::~CTimer()
{
    {
        const std::lock_guard lock(m_mutex);
        m_exit = true;
    }
    m_changed.notify_all();
    wait();
}

void CTimer::setInterval(int milliseconds)
{
    const std::lock_guard lock(m_mutex);
    m_interval = std::chrono::milliseconds(milliseconds);
}

void CTimer::setSingleShot(bool singleShot)
{
    const std::lock_guard lock(m_mutex);
    m_singleShot = singleShot;
}

void CTimer::setTimeoutCallback(Callback callback, QObject* object)
{
    const std::lock_guard lock(m_mutex);
    m_callback = callback;
    m_callbackObject = object;
}

int CTimer::interval() const
{
    const std::lock_guard lock(m_mutex);
    return static_cast<int>(m_interval.count());
}

bool CTimer::isActive() const
{
    const std::lock_guard lock(m_mutex);
    return m_due.has_value();
}

bool CTimer::isSingleShot() const
{
    const std::lock_guard lock(m_mutex);
    return m_singleShot;
}

void CTimer::startLocked()
{
    m_due = Clock::now() + m_interval;
    m_changed.notify_all();
}

void CTimer::start(int milliseconds)
{
    const std::lock_guard lock(m_mutex);
    m_interval = std::chrono::milliseconds(milliseconds);
    startLocked();
}

void CTimer::start()
{
    const std::lock_guard lock(m_mutex);
    startLocked();
}

void CTimer::stop()
{
    const std::lock_guard lock(m_mutex);
    m_due.reset();
    m_changed.notify_all();
}

void CTimer::expire()
{
    const std::lock_guard lock(m_mutex);
    if (m_due)
        m_due = Clock::now();
    m_changed.notify_all();
}

void CTimer::run()
{
    std::unique_lock lock(m_mutex);
    while (!m_exit) {
        if (!m_due) {
            m_changed.wait(lock);
        } else if (Clock::now() < *m_due) {
            m_changed.wait_until(lock, Clock::time_point(*m_due));
        } else {
            m_due = m_singleShot ? std::nullopt : std::optional(Clock::now() + m_interval);
            const Callback callback = m_callback;
            QObject* object = m_callbackObject;
            lock.unlock(); // the receivers may change the timer
            if (callback)
                callback(object);
            emit timeout();
            lock.lock();
        }
    }
}
