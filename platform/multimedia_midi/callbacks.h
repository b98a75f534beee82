/*
 * Keeps a list of functions that can be added, removed and called from different threads. The list
 * holds its entries weakly, and the connection that add() returns owns the entry. call() works on
 * a copy of the list, so a function may itself call add() without a deadlock.
 */
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

// Functions that a MIDI thread calls. Deleting the result of add() removes the function, even from inside the function
// itself.
template <class... Arguments> class Callbacks {
public:
    using Function = std::function<void(Arguments...)>;

    std::shared_ptr<void> add(Function function)
    {
        const auto entry = std::make_shared<Entry>(std::move(function));
        std::lock_guard lock(m_mutex);
        std::erase_if(m_entries, [](const auto& other) { return other.expired(); });
        m_entries.push_back(entry);
        // The deleter takes the entry's lock, so it waits for a call running on another thread. A
        // call() that already holds the entry then finds "ended" set and skips the function.
        return {entry.get(), [entry](void*) {
                    std::lock_guard untilItReturns(entry->running);
                    entry->ended = true;
                }};
    }

    void call(Arguments... arguments) const
    {
        for (const std::weak_ptr<Entry>& weak : entries()) {
            const auto entry = weak.lock();
            if (!entry)
                continue;
            std::lock_guard lock(entry->running);
            if (!entry->ended)
                entry->function(arguments...);
        }
    }

private:
    struct Entry {
        explicit Entry(Function function) : function(std::move(function)) {}
        Function function;
        // Recursive, since a function that deletes its own connection locks this again on the same
        // thread.
        std::recursive_mutex running;
        bool ended = false;
    };

    std::vector<std::weak_ptr<Entry>> entries() const
    {
        std::lock_guard lock(m_mutex);
        return m_entries;
    }

    mutable std::mutex m_mutex;
    std::vector<std::weak_ptr<Entry>> m_entries;
};
