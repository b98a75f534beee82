#pragma once

#include <condition_variable>
#include <mutex>

#include <QObject>

#include "include/memory_interface.h"

// Sends one message to the device and waits for the answer. A derived handler recognises the answer in
// match() and reports it with msgReceived().
class KV_API TResponseHandler : public QObject {
    Q_OBJECT

public:
    static constexpr LONG TimedOut = 1460;

    explicit TResponseHandler(IMemAPI& memApi);
    ~TResponseHandler() override;

    // Call it only once. Returns the code given to msgReceived(), or TimedOut when there was no answer or the
    // message could not be sent. Without a message it only waits.
    virtual LONG wait(const void* message, int length, int timeoutMs);
    virtual void match(short element, short parameter, short channel);
    virtual void match(const unsigned char* message, int length);

    void msgReceived(LONG code); // on any thread

private:
    void withdraw();

    IMemAPI& m_memApi;
    bool m_installed = true;
    std::mutex m_mutex;
    std::condition_variable m_answered;
    bool m_received = false;
    LONG m_result = TimedOut;
};
