#pragma once

#include <condition_variable>
#include <mutex>

#include <QString>

// Wakes one waiting thread, which resets the event. The name helps in a debugger.
class Event {
public:
    explicit Event(bool isSet = false, const QString& name = {}) : m_name(name), m_isSet(isSet) {}

    void set()
    {
        std::lock_guard lock(m_mutex);
        m_isSet = true;
        m_changed.notify_one();
    }
    void wait()
    {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [this] { return m_isSet; });
        m_isSet = false;
    }
    const QString& name() const { return m_name; }

private:
    const QString m_name;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    bool m_isSet;
};
