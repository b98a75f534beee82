#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <optional>

#include <QThread>

#include "com/api.h"

// Watches over something that must keep happening: emits timeOut() once if startTimer() is not called again for a whole
// interval. That is one to two intervals after the last call. The owner starts the thread.
class KV_API CTimerThread : public QThread {
    Q_OBJECT

public:
    explicit CTimerThread(int intervalInMs);
    ~CTimerThread() override { end(); }

    void startTimer() { m_active = m_restarted = true; }
    void stopTimer() { m_active = false; }
    void end(); // ends the thread; no timeOut() follows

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

// Emits timeout() each time its interval has passed, or once. That happens on the timer's own thread. Everything may be
// called from any thread, also from a receiver of timeout().
class KV_API CTimer : public QThread {
    Q_OBJECT

public:
    using Callback = void (*)(QObject* object);

    explicit CTimer(QObject* parent = nullptr, QThread::Priority priority = QThread::InheritPriority);
    ~CTimer() override;

    void setInterval(int milliseconds);
    void setSingleShot(bool singleShot);
    void setTimeoutCallback(Callback callback, QObject* object); // is called before timeout() is emitted
    int interval() const;
    bool isActive() const;
    bool isSingleShot() const;

public slots:
    void start(int milliseconds);
    void start();
    void stop();
    void expire(); // at once, if the timer runs

signals:
    void timeout();

protected:
    void run() override;

private:
    using Clock = std::chrono::steady_clock;

    void startLocked();

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    std::chrono::milliseconds m_interval{0};
    std::optional<Clock::time_point> m_due; // empty while the timer rests
    bool m_singleShot = false;
    bool m_exit = false;
    Callback m_callback = nullptr;
    QObject* m_callbackObject = nullptr;
};
