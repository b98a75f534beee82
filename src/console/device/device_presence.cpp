#include "console/device/device_presence.h"

#include "console/device/audition.h"
#include "console/device/bulk_transfer.h"
#include "console/device/chosen_mode.h"
#include "console/device/device_requests.h"
#include "console/device/identity_request.h"
#include "console/device/known_device.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

namespace {

constexpr int longestSilence = 3000;

} // namespace

DevicePresence::DevicePresence(NamedValues& memory, ChosenMode& chosenMode, KnownDevice& device, BulkTransfer& transfer)
    : m_memory(memory), m_chosenMode(chosenMode), m_device(device), m_transfer(transfer), m_timer(longestSilence)
{
}

DevicePresence::~DevicePresence() = default;

void DevicePresence::begin()
{
    QObject::connect(
        &m_timer, &CTimerThread::timeOut, m_memory.editorSignals(), [this] { noteSilence(); }, Qt::QueuedConnection);
    m_timer.start();
    m_requests = std::make_unique<ActiveSenseRequest>(m_memory);
    noteAnswer();
}

void DevicePresence::end()
{
    m_requests.reset();
    m_timer.end();
}

void DevicePresence::setRequestInterval(std::chrono::milliseconds interval)
{
    m_requests->setInterval(interval);
}

void DevicePresence::noteAnswer()
{
    m_isSilent = false;
    m_timer.startTimer();
}

void DevicePresence::stopWaiting()
{
    m_timer.stopTimer();
}

// The device is gone when two periods pass without a message from it. After the first one, it is asked once more: on a
// slow computer, ActiveSenseRequest may not have got the lock in that time.
void DevicePresence::noteSilence()
{
    if (m_isSilent.exchange(true)) {
        goOffline();
    } else {
        m_timer.startTimer();
        sendParameterRequest(m_memory, DeviceAddress::kPresence);
    }
}

// Ends a running check. A device that is back at once would answer it, and so not count as found anew.
void DevicePresence::endPresenceCheck()
{
    if (CIdentityRequest* identity = m_memory.identityRequest())
        identity->stop();
}

void DevicePresence::goOffline()
{
    if (m_memory.value("kEditorState/kOnline") == Offline)
        return;
    endPresenceCheck();
    m_memory.setValue("kEditorState/kOnline", Offline);
    emit m_memory.editorSignals()->selfJob(false);
}

// Without ports no answer can come, so a running transfer fails, too.
void DevicePresence::notePortsLost()
{
    endPresenceCheck(); // needed offline, too, where goOffline() does nothing
    if (!m_memory.isTransferFree())
        m_transfer.fail(Bulk::PortsNotAssigned);
    goOffline();
}

void DevicePresence::followState(int next)
{
    const bool isModeSame = m_memory.value("kEditorState/kModeOnHardwareSide") == m_memory.value("kEditorState/kMode");
    if (next != Online && isModeSame) // Otherwise, one side has changed its mode, and the device is still there.
        endAudition(m_memory);
    m_device.noteOnlineState(next);
    if (next == Offline)
        m_chosenMode.forgetReports();
}
