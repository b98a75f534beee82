#pragma once

#include <condition_variable>
#include <functional>
#include <list>
#include <mutex>
#include <thread>
#include <utility>

// A thread that makes one call after another. Each call has an owner, who can cancel it.
class CallsInTurn {
public:
    using Call = std::function<void(bool cancelled)>;

    CallsInTurn() : m_thread([this] { run(); }) {}
    ~CallsInTurn();

    void add(const void* owner, Call call);
    void cancel(const void* owner); // waits for a running call, except when that call itself cancels
    void setPaused(bool paused);

private:
    void run();

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::list<std::pair<const void*, Call>> m_waiting;
    const void* m_running = nullptr; // owner of the running call
    bool m_paused = false;
    bool m_stopping = false;
    std::thread m_thread;
};
