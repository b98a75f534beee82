#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>

#include <QThread>

#include "include/api.h"

// Watches over something that must keep happening: tells, once, when it was started and then not started again for a
// whole interval. That is one to two intervals after the last start. Its owner starts the thread.
class KV_API CTimerThread : public QThread {
    Q_OBJECT

public:
    explicit CTimerThread(int intervalInMs);
    ~CTimerThread() override;

    void startTimer() { m_active = m_restarted = true; }
    void stopTimer() { m_active = false; }

signals:
    void timeOut(); // on this thread

protected:
    void run() override;

private:
    const int m_interval;
    std::mutex m_mutex;
    std::condition_variable m_ending;
    bool m_stop = false;
    std::atomic<bool> m_active = false;
    std::atomic<bool> m_restarted = false;
};
