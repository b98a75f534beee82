#pragma once

#include <pthread.h>

#include "com/api.h"

namespace UtilSrv {

// Reads and changes how the system schedules the thread that called attach() last. Policies and priorities are the
// system's numbers (2 is SCHED_RR).
class KV_API Thread {
public:
    void attach();
    void detach() { m_attached = false; }

    int getPolicy() const;
    int getPriority() const;
    // Does nothing if the system doesn't allow the change. The thread still works, only later.
    void change(int policy, int priority, int option);

private:
    bool m_attached = false;
    pthread_t m_thread{};
};

} // namespace UtilSrv
