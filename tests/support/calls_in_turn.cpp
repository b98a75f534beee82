#include "support/calls_in_turn.h"

CallsInTurn::~CallsInTurn()
{
    {
        const std::lock_guard lock(m_mutex);
        m_stopping = true;
    }
    m_changed.notify_all();
    m_thread.join();
}

void CallsInTurn::add(const void* owner, Call call)
{
    const std::lock_guard lock(m_mutex);
    m_waiting.emplace_back(owner, std::move(call));
    m_changed.notify_all();
}

void CallsInTurn::cancel(const void* owner)
{
    std::list<std::pair<const void*, Call>> cancelled;
    {
        std::unique_lock lock(m_mutex);
        if (std::this_thread::get_id() != m_thread.get_id())
            m_changed.wait(lock, [&] { return m_running != owner; });
        for (auto call = m_waiting.begin(); call != m_waiting.end();) {
            const auto next = std::next(call);
            if (call->first == owner)
                cancelled.splice(cancelled.end(), m_waiting, call);
            call = next;
        }
    }
    for (const auto& [_, call] : cancelled)
        call(true);
}

void CallsInTurn::setPaused(bool paused)
{
    const std::lock_guard lock(m_mutex);
    m_paused = paused;
    m_changed.notify_all();
}

void CallsInTurn::run()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_changed.wait(lock, [this] { return m_stopping || (!m_paused && !m_waiting.empty()); });
        if (m_stopping)
            return;
        {
            const auto [owner, call] = std::move(m_waiting.front());
            m_waiting.pop_front();
            m_running = owner;
            lock.unlock();
            call(false);
        }
        lock.lock();
        m_running = nullptr;
        m_changed.notify_all();
    }
}
