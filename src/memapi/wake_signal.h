#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>

// Tells a working thread that there is something to do, or that it is to end.
class WakeSignal {
public:
    void alert()
    {
        std::lock_guard lock(m_mutex);
        m_alerted = true;
        m_changed.notify_all();
    }

    void requestTermination()
    {
        std::lock_guard lock(m_mutex);
        m_terminating = true;
        m_changed.notify_all();
    }

    // Returns at the first alert since the last wait, at the latest after this time. False: end now.
    bool wait(std::chrono::milliseconds atMost)
    {
        std::unique_lock lock(m_mutex);
        m_changed.wait_for(lock, atMost, [this] { return m_alerted || m_terminating; });
        m_alerted = false;
        return !m_terminating;
    }

    bool alerted() const
    {
        std::lock_guard lock(m_mutex);
        return m_alerted;
    }

    bool terminating() const
    {
        std::lock_guard lock(m_mutex);
        return m_terminating;
    }

private:
    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    bool m_alerted = false;
    bool m_terminating = false;
};
