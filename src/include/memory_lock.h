#pragma once

#include "include/memory_interface.h"

// Holds the lock of a memory interface, if there is one.
class MemoryLock {
public:
    explicit MemoryLock(IMemAPI* memory) : m_memory(memory) { lock(); }
    ~MemoryLock() { unlock(); }
    Q_DISABLE_COPY_MOVE(MemoryLock)

    void lock()
    {
        if (m_memory && !m_locked)
            m_locked = m_memory->MAPI_lock(true) == S_OK;
    }
    void unlock()
    {
        if (std::exchange(m_locked, false))
            m_memory->MAPI_lock(false);
    }

private:
    IMemAPI* m_memory;
    bool m_locked = false;
};
