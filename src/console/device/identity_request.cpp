#include "console/device/identity_request.h"

#include "console/device/device_requests.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

using std::chrono::steady_clock;

namespace {

constexpr unsigned char identityRequest[] = {0xF0, 0x7E, 0x00, 0x06, 0x01, 0xF7};
constexpr int identityReplySize = 15;

} // namespace

ActiveSenseRequest::ActiveSenseRequest(NamedValues& memory) : m_memory(memory)
{
    start(QThread::LowPriority);
}

ActiveSenseRequest::~ActiveSenseRequest()
{
    m_signal.requestTermination();
    wait();
}

void ActiveSenseRequest::restart()
{
    m_restarted = steady_clock::now();
    m_signal.alert();
}

void ActiveSenseRequest::setInterval(std::chrono::milliseconds interval)
{
    m_interval = interval;
    restart();
}

void ActiveSenseRequest::run()
{
    while (m_signal.wait(m_interval)) {
        if (steady_clock::now() - m_restarted.load() < m_interval.load())
            continue;
        // If another thread holds the lock for long, it talks to the device, so no question is needed.
        const std::unique_lock lock(*m_memory.mutex(), std::try_to_lock);
        if (lock)
            sendParameterRequest(m_memory, DeviceAddress::kPresence);
    }
}

CIdentityRequest::CIdentityRequest(NamedValues& memory) : m_memory(memory)
{
    connect(&m_identityTimer, &CTimerThread::timeOut, this, &CIdentityRequest::timeOutErr);
    connect(&m_presenceTimer, &CTimerThread::timeOut, this, &CIdentityRequest::activeSenseTimeOut);
}

void CIdentityRequest::startPresenceCheck()
{
    m_presenceRechecked = false;
    askForPresence();
}

void CIdentityRequest::stop()
{
    m_presenceCheckActive = false;
    m_identityWaiting = false;
    m_presenceTimer.stopTimer();
    m_identityTimer.stopTimer();
}

void CIdentityRequest::askForPresence()
{
    m_presenceTimer.start();
    m_presenceTimer.startTimer();
    m_presenceCheckActive = true;
    sendParameterRequest(m_memory, DeviceAddress::kPresence); // ActiveSenseRequest may not get the lock in time.
}

void CIdentityRequest::activeSenseTimeOut()
{
    if (!m_presenceCheckActive)
        return; // answered while the time-out was on its way
    if (m_presenceRechecked.exchange(true)) {
        m_presenceCheckActive = false;
        emit emitTimeOutErr(Bulk::TimeOut);
    } else {
        askForPresence();
    }
}

void CIdentityRequest::noteArrival()
{
    m_presenceRechecked = false;
}

void CIdentityRequest::presenceAnswered()
{
    if (!m_presenceCheckActive.exchange(false))
        return;
    m_presenceTimer.stopTimer();
    m_identityResent = false;
    askForIdentity();
}

void CIdentityRequest::askForIdentity()
{
    m_identityTimer.start();
    m_identityWaiting = true;
    m_identityTimer.startTimer();
    m_memory.MAPI_writeMIDI(identityRequest, std::size(identityRequest));
}

void CIdentityRequest::timeOutErr()
{
    if (!m_identityWaiting)
        return;
    if (m_identityResent.exchange(true)) {
        m_identityWaiting = false;
        emit emitTimeOutErr(Bulk::TimeOut);
    } else {
        askForIdentity();
    }
}

bool CIdentityRequest::receive(int length, const unsigned char* message)
{
    if (length != identityReplySize || message[1] != 0x7E || !m_identityWaiting.exchange(false))
        return false;
    m_identityTimer.stopTimer();
    if (message[8] != 0x39 || message[9] != 0x06) {
        emit emitIncorrectHardware();
        return false;
    }
    emit emitMachineVersion(message[10]);
    return true;
}
