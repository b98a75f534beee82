#include "console/sync/sync_param_sender.h"

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

// A device that shows a menu answers with another mode until somebody leaves it.
constexpr int maxModeRequests = 10;

} // namespace

bool CSyncParamSender::start(std::span<const Address> parameters, ZebEditorMidi::SyncDirection direction)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_parameters.assign(parameters.begin(), parameters.end());
    m_direction = direction;
    m_total = static_cast<int>(parameters.size());
    m_modeRequests = 0;
    connect(m_memory.receiver(), &CMidiReceive::parameterChangeReceive, this,
            &CSyncParamSender::parameterChangeReceived,
            Qt::ConnectionType(Qt::DirectConnection | Qt::UniqueConnection));
    return sendNext();
}

void CSyncParamSender::stop()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_parameters.clear();
    m_total = 0;
    if (m_memory.receiver())
        disconnect(m_memory.receiver(), nullptr, this, nullptr);
}

bool CSyncParamSender::isAskingFor(const Address& address) const
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_total != 0 && m_pending == address;
}

bool CSyncParamSender::sendNext()
{
    while (!m_parameters.empty()) {
        const Address address = m_parameters.front();
        m_parameters.pop_front();
        if (m_direction == ZebEditorMidi::DeviceToPc || address == kMode || address == kVoiceProgramNumber)
            return ask(address);
        if (!m_memory.requestFromModel(address)) {
            m_memory.applicationObject()->emitBulkError(Bulk::SyncFailed); // no answer will come
            return false;
        }
        reportProgress();
    }
    return true;
}

bool CSyncParamSender::ask(const Address& address)
{
    m_pending = address;
    m_memory.applicationObject()->startBulkTimer();
    if (m_direction == ZebEditorMidi::DeviceToPc)
        return m_memory.sendParameterRequest(address) == S_OK;
    if (address == kMode)
        return m_memory.tellModeAgain() == S_OK;
    const int program = m_memory.value("kMultiPartVoice/kProgramNumber");
    return m_memory.sendChangeRequest(address, {static_cast<unsigned char>(program)}) == S_OK;
}

void CSyncParamSender::parameterChangeReceived(Address address, int value)
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isMode = address == kMode || address == kPanelMode;
    if (m_total == 0 || !(address == m_pending || (m_pending == kMode && isMode)))
        return;
    m_memory.applicationObject()->stopBulkTimer();
    if (isMode && value != VoiceMode && value != MultiMode) {
        if (++m_modeRequests >= maxModeRequests) {
            m_memory.applicationObject()->emitBulkError(Bulk::SyncFailed);
            return;
        }
        m_memory.applicationObject()->startBulkTimer();
        m_memory.tellModeAgain();
        return;
    }
    reportProgress();
    sendNext();
}

void CSyncParamSender::reportProgress()
{
    const int percent = (m_total - static_cast<int>(m_parameters.size())) * 100 / m_total;
    if (percent >= 100) {
        m_total = 0;
        disconnect(m_memory.receiver(), nullptr, this, nullptr);
        m_memory.receiver()->parameterSyncEnded();
    }
    emit progress(percent);
}
