/*
 * Works through a queue of device addresses, one at a time. start() fills the queue and sendNext()
 * takes entries from its front. An address that needs an answer goes through ask(), which leaves
 * the loop until parameterChangeReceived() gets that answer and calls sendNext() again; other
 * values are sent in a row without waiting. The queue, the pending address and the counters are
 * shared with the thread that delivers answers, so the public methods and the slot take the
 * memory's mutex first.
 */
#include "console/sync/sync_param_sender.h"

#include "console/device/device_requests.h"
#include "console/library/editor_core.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

// While the device shows a menu, it answers with another mode, and is asked again.
constexpr int maxModeRequests = 10;

} // namespace

CSyncParamSender::CSyncParamSender(EditorCore& core, CMidiReceive& receiver)
    : m_core(core), m_memory(core.memory), m_receiver(receiver)
{
}

bool CSyncParamSender::start(std::span<const Address> parameters, ZebEditorMidi::SyncDirection direction)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_parameters.assign(parameters.begin(), parameters.end());
    m_direction = direction;
    m_total = static_cast<int>(parameters.size());
    m_modeRequests = 0;
    // The unique connection keeps a second start() from connecting twice, which would handle one
    // answer two times.
    connect(&m_receiver, &CMidiReceive::parameterChangeReceive, this, &CSyncParamSender::parameterChangeReceived,
            Qt::ConnectionType(Qt::DirectConnection | Qt::UniqueConnection));
    return sendNext();
}

void CSyncParamSender::stop()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_parameters.clear();
    m_total = 0;
    disconnect(&m_receiver, nullptr, this, nullptr);
}

bool CSyncParamSender::isAskingFor(const Address& address) const
{
    const std::lock_guard lock(*m_memory.mutex());
    // m_pending keeps its last address after a run, so only a total other than 0 makes it count.
    return m_total != 0 && m_pending == address;
}

bool CSyncParamSender::sendNext()
{
    while (!m_parameters.empty()) {
        const Address address = m_parameters.front();
        m_parameters.pop_front();
        // Even on the way to the device, these two wait for an answer before the next parameter
        // goes out.
        if (m_direction == ZebEditorMidi::DeviceToPc || address == kMode || address == kVoiceProgramNumber)
            return ask(address);
        if (!sendValue(m_memory, address)) {
            m_core.transfer.fail(Bulk::SyncFailed); // no answer will come
            return false;
        }
        reportProgress();
    }
    return true;
}

bool CSyncParamSender::ask(const Address& address)
{
    m_pending = address;
    m_core.transfer.startTimer();
    if (m_direction == ZebEditorMidi::DeviceToPc)
        return sendParameterRequest(m_memory, address) == S_OK;
    if (address == kMode)
        return m_core.chosenMode.requestChange() == S_OK;
    const int program = m_memory.value("kMultiPartVoice/kProgramNumber");
    return sendChangeRequest(m_memory, address, {static_cast<unsigned char>(program)}) == S_OK;
}

void CSyncParamSender::parameterChangeReceived(Address address, int value)
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isMode = address == kMode || address == kPanelMode;
    // While the mode is pending, either mode address counts as its answer. Other addresses are
    // ignored and leave the timer running.
    if (m_total == 0 || !(address == m_pending || (m_pending == kMode && isMode)))
        return;
    m_core.transfer.stopTimer();
    if (isMode && value != VoiceMode && value != MultiMode) {
        if (++m_modeRequests >= maxModeRequests) {
            m_core.transfer.fail(Bulk::SyncFailed);
            return;
        }
        m_core.transfer.startTimer();
        m_core.chosenMode.requestChange();
        return;
    }
    reportProgress();
    sendNext();
}

void CSyncParamSender::reportProgress()
{
    // The current address has already left the queue: with 4 in total and 1 still queued, this
    // gives (4 - 1) * 100 / 4 = 75, and an empty queue gives 100.
    const int percent = (m_total - static_cast<int>(m_parameters.size())) * 100 / m_total;
    if (percent >= 100) {
        // Cleared before the signal goes out, so a directly connected slot already finds the run
        // finished.
        m_total = 0;
        disconnect(&m_receiver, nullptr, this, nullptr);
        m_receiver.fetches().noteSynchronised();
    }
    emit progress(percent);
}
