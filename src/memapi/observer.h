#pragma once

#include <atomic>
#include <functional>

#include <QEvent>
#include <QObject>
#include <QThread>

#include "include/memory_interface.h"
#include "memapi/wake_signal.h"

// Stands between one value of the memory and all its watchers.
class KV_API TObserverProxy : public QObject {
    Q_OBJECT

public:
    // Posting this event to an observer proxy tells its watchers, and gives them the number.
    class KV_API TriggerEvent : public QEvent {
    public:
        static constexpr auto EventType = static_cast<QEvent::Type>(QEvent::User);

        explicit TriggerEvent(Q_UINT16 number) : QEvent(EventType), number(number) {}

        const Q_UINT16 number;
    };

    // Tells the watchers. On other threads than the GUI thread, posts the call to that thread, without the message.
    virtual void activate(const Q_UINT8* message);
    bool event(QEvent* event) override;

signals:
    void trigger(const Q_UINT8* pMsg, int operation, Q_UINT32 extra);

private:
    static void triggerOnGuiThread(QObject* observer);

    std::atomic<bool> m_callPending = false;
    Q_UINT32 m_number = 0; // outlives the event, for watchers on other threads
};

// The thread that tells watchers of changed values. The interface wakes it after a change.
class KV_API MemAPITask : public QThread {
    Q_OBJECT

public:
    explicit MemAPITask(IMemAPI* memApi);

    void run() override;
    virtual void requestTermination();
    virtual void processSingleElement(int element);

    void alert();
    bool alertProxy(int element, int parameter, int channel); // Returns whether watchers were told.
    bool wakeRequest() const;

private:
    bool doUnderLock(const std::function<void()>& action); // false when the task is to end
    void tellOfNotedChanges();
    void processSingleValue(short element, short parameter, short channel, unsigned int displayFlags,
                            unsigned int sendFlags);

    IMemAPI* m_memApi;
    WakeSignal m_signal;
};

// Posts a call of the watcher's process(nullptr, 0, 0) to the GUI thread, if none is on its way yet. Always returns 0.
KV_API LONG MAPI_postObserverEvent(IMemAPI* memApi, TMemProxyBasic* watcher);
