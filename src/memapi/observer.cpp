#include "memapi/observer.h"

#include "app_server/app_server.h"
#include "app_server/marshall_event.h"
#include "include/memory_lock.h"
#include "memapi/mem_proxy.h"
#include "memapi/std_mem_api.h"
#include "utilities/threads.h"

#include <QCoreApplication>

void TObserverProxy::activate(const Q_UINT8* message)
{
    if (NS_Utilities::mainThreadRunning()) {
        emit trigger(message, ProxyOperation::ValueChanged, 0);
        return;
    }
    // Watchers read the value again, so one call covers all changes until it comes. The device may send
    // more changes than windows can show.
    if (!m_callPending.exchange(true))
        QCoreApplication::postEvent(CAppServer::s_marshallDispatcher, new TMarshallEvent(this, triggerOnGuiThread));
}

void TObserverProxy::triggerOnGuiThread(QObject* observer)
{
    auto* self = static_cast<TObserverProxy*>(observer);
    self->m_callPending = false;
    emit self->trigger(nullptr, ProxyOperation::ValueChanged, 0);
}

bool TObserverProxy::event(QEvent* event)
{
    const auto* triggerEvent = dynamic_cast<TriggerEvent*>(event);
    if (!triggerEvent)
        return false;
    m_number = triggerEvent->number;
    emit trigger(reinterpret_cast<const Q_UINT8*>(&m_number), ProxyOperation::ValueChanged, 0);
    return true;
}

MemAPITask::MemAPITask(IMemAPI* memApi) : m_memApi(memApi) {}

void MemAPITask::run()
{
    const int elements = m_memApi ? m_memApi->MAPI_getNumElements(nullptr) : 0;
    while (m_signal.wait(std::chrono::milliseconds(750))) {
        tellOfNotedChanges();
        // The second pass finds what changed during the first.
        for (int pass = 0; pass < 2; ++pass)
            for (int element = 0; element < elements && !m_signal.terminating(); ++element)
                processSingleElement(element);
    }
}

void MemAPITask::requestTermination()
{
    m_signal.requestTermination();
}

void MemAPITask::alert()
{
    m_signal.alert();
}

bool MemAPITask::wakeRequest() const
{
    return m_signal.alerted();
}

// Tries to get the lock again and again, and gives up when the task is to end: the thread that ends the task may hold
// the lock while it waits for it.
bool MemAPITask::doUnderLock(const std::function<void()>& action)
{
    while (!m_signal.terminating()) {
        if (m_memApi->MAPI_tryLock() == S_OK) {
            action();
            m_memApi->MAPI_lock(false);
            return true;
        }
        NS_Utilities::milisecondDelay(1);
    }
    return false;
}

void MemAPITask::tellOfNotedChanges()
{
    auto* memApi = dynamic_cast<StdIMemAPI*>(m_memApi);
    if (!memApi)
        return;
    std::vector<IMemAPI::TSingleBaseAddress> changes;
    doUnderLock([&] { changes = memApi->takeChanges(); });
    for (const auto& change : changes) {
        if (!doUnderLock([&] { alertProxy(change.element, change.parameter, change.channel); }))
            return;
    }
}

void MemAPITask::processSingleElement(int elementNumber)
{
    if (!m_memApi)
        return;
    const auto element = static_cast<short>(elementNumber);
    const unsigned int displayFlags = m_memApi->MAPI_lcdFlags(nullptr);
    const unsigned int sendFlags = m_memApi->MAPI_smFlags(nullptr);

    bool dirty = false;
    doUnderLock([&] { dirty = m_memApi->MAPI_getElementDirty(element, displayFlags | sendFlags) == S_OK; });
    if (!dirty)
        return;

    const int parameters = m_memApi->MAPI_getNumParams(element, nullptr);
    const int channels = m_memApi->MAPI_getNumChannels(element, nullptr);
    for (int parameter = 0; parameter < parameters; ++parameter) {
        for (int channel = 0; channel < channels; ++channel) {
            const auto process = [&] {
                processSingleValue(element, static_cast<short>(parameter), static_cast<short>(channel), displayFlags,
                                   sendFlags);
            };
            if (!doUnderLock(process))
                return;
        }
    }
}

void MemAPITask::processSingleValue(short element, short parameter, short channel, unsigned int displayFlags,
                                    unsigned int sendFlags)
{
    // Asking may clear the flags, so both questions are always asked.
    const bool toSend = m_memApi->MAPI_getIndParamDirty(element, parameter, channel, sendFlags, true) == S_OK;
    const bool toShow = m_memApi->MAPI_getIndParamDirty(element, parameter, channel, displayFlags, true) == S_OK;
    if (toSend || toShow)
        alertProxy(element, parameter, channel);
    if (toSend && !m_signal.terminating()) {
        int value = 0;
        m_memApi->MAPI_getIndParamDirectMemAPI(value, element, parameter, channel);
        m_memApi->MAPI_postParamChangeMIDImsg(element, parameter, channel, value);
    }
}

bool MemAPITask::alertProxy(int element, int parameter, int channel)
{
    if (!m_memApi)
        return false;
    const MemoryLock lock(m_memApi);
    TObserverProxy* observer = m_memApi->MAPI_findObserver(watcherKey(element, parameter, channel), nullptr);
    const bool told = observer && m_memApi->MAPI_blocked() != S_OK;
    if (told)
        observer->activate(nullptr);
    return told;
}

namespace {

void processOnGuiThread(QObject* object)
{
    auto* watcher = dynamic_cast<TMemProxyBasic*>(object);
    IMemAPI* memApi = watcher->memApi;
    {
        const MemoryLock lock(memApi);
        // First, because the watcher may be gone afterwards. The lock keeps other threads from posting in between.
        --watcher->pendingPosts;
        watcher->process(nullptr, ProxyOperation::ValueChanged, 0);
    }
    if (memApi)
        memApi->MAPI_serviceFrequentTasks();
}

} // namespace

LONG MAPI_postObserverEvent(IMemAPI* memApi, TMemProxyBasic* watcher)
{
    auto* object = dynamic_cast<QObject*>(watcher);
    if (!memApi || !object)
        return 0;
    const MemoryLock lock(memApi);
    if (memApi->MAPI_closingDown(false) != S_OK && watcher->pendingPosts <= 0) {
        ++watcher->pendingPosts;
        QCoreApplication::postEvent(CAppServer::s_marshallDispatcher, new TMarshallEvent(object, processOnGuiThread));
    }
    return 0;
}
