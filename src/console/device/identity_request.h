#pragma once

#include <atomic>
#include <chrono>

#include <QObject>
#include <QThread>

#include "com/api.h"
#include "console/foundation/timers.h"
#include "include/transfer_types.h"
#include "memapi/wake_signal.h"

class NamedValues;

// Asks the device all the time whether it is there.
class KV_API ActiveSenseRequest : public QThread {
public:
    explicit ActiveSenseRequest(NamedValues& memory);
    ~ActiveSenseRequest() override;

    void restart(); // Lets a whole interval pass before the next question.
    void setInterval(std::chrono::milliseconds interval);

protected:
    void run() override;

private:
    NamedValues& m_memory;
    WakeSignal m_signal;
    std::atomic<std::chrono::milliseconds> m_interval{std::chrono::milliseconds(500)};
    std::atomic<std::chrono::steady_clock::time_point> m_restarted{};
};

// Finds out whether the device is there and is the right one. A check that isn't stopped ends with exactly one of the
// signals.
class KV_API CIdentityRequest : public QObject {
    Q_OBJECT

public:
    explicit CIdentityRequest(NamedValues& memory);

    void startPresenceCheck();
    void stop(); // Ends a running check without a signal.
    bool isPresenceCheckActive() const { return m_presenceCheckActive; }
    void noteArrival(); // Gives the check more time: the device's answer has arrived, and waits to be handled.
    void presenceAnswered();
    bool receive(int length, const unsigned char* message); // true when it was the right device's reply

signals:
    void emitMachineVersion(int version);
    void emitTimeOutErr(Bulk::Error error);
    void emitIncorrectHardware();

private slots:
    void timeOutErr();
    void activeSenseTimeOut();

private:
    void askForPresence();
    void askForIdentity();

    NamedValues& m_memory;
    CTimerThread m_identityTimer{5000};
    CTimerThread m_presenceTimer{3000};
    std::atomic<bool> m_presenceCheckActive = false;
    std::atomic<bool> m_identityWaiting = false;
    // Each question is asked a second time before its check fails. True: that has been done.
    std::atomic<bool> m_presenceRechecked = false;
    std::atomic<bool> m_identityResent = false;
};
