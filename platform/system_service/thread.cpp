#include "system_service/thread.h"

namespace UtilSrv {

void Thread::attach()
{
    m_thread = pthread_self();
    m_attached = true;
}

int Thread::getPolicy() const
{
    int policy = SCHED_OTHER;
    sched_param parameters{};
    if (m_attached)
        pthread_getschedparam(m_thread, &policy, &parameters);
    return policy;
}

int Thread::getPriority() const
{
    int policy;
    sched_param parameters{};
    if (m_attached)
        pthread_getschedparam(m_thread, &policy, &parameters);
    return parameters.sched_priority;
}

void Thread::change(int policy, int priority, int)
{
    sched_param parameters{};
    parameters.sched_priority = priority;
    if (m_attached)
        pthread_setschedparam(m_thread, policy, &parameters);
}

} // namespace UtilSrv
