#pragma once

#include <condition_variable>
#include <mutex>

#include <QThread>

class CAsyncManager;

// Sends what waits, as soon as the port takes more or after a while.
class CAsyncOutputThread : public QThread {
public:
    explicit CAsyncOutputThread(CAsyncManager& manager) : m_manager(manager) {}
    ~CAsyncOutputThread() override;

    void wake(); // A call while the thread works is remembered.

protected:
    void run() override;

private:
    CAsyncManager& m_manager;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    bool m_woken = false;
    bool m_stopping = false;
};
