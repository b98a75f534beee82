#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <utility>

#include <QThread>

class EditorMemory;

// Sends the contents that were stored while the device was there, as one transfer.
class CSynchronousBulkSender : public QThread {
public:
    explicit CSynchronousBulkSender(EditorMemory& memory) : m_memory(memory) {}
    ~CSynchronousBulkSender() override { stop(); }
    void stop();

    void enqueue(int bankIndex, int number);
    void sendQueued(); // returns when the device has them, or doesn't take them
    void bulkEnded(bool completed);

protected:
    void run() override;

private:
    void dropQueue();
    bool waitForTransfer();
    void sendAll();

    EditorMemory& m_memory;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::pair<int, int>> m_queue;
    enum { Idle, Sending, Completed, Failed } m_state = Idle;
    bool m_done = true; // with all that sendQueued was called for
    bool m_stopping = false;
};
