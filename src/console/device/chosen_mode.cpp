#include "console/device/chosen_mode.h"

#include "console/device/device_requests.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

using DeviceAddress::kMode;

void ChosenMode::tell()
{
    if (m_memory.value("kEditorState/kOnline") == Offline)
        return;
    m_unreported.push_back(m_memory.value("kEditorState/kMode"));
    beginChange();
    m_memory.sendMode();
    sendParameterRequest(m_memory, kMode);
}

HRESULT ChosenMode::requestChange()
{
    const std::lock_guard lock(*m_memory.mutex());
    const int mode = m_memory.value("kEditorState/kMode");
    if (isUnconfirmed())
        m_unreported = {mode};
    return sendChangeRequest(m_memory, kMode, {static_cast<unsigned char>(mode)});
}

HRESULT ChosenMode::send()
{
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterChange message;
    message.setAddress(kMode);
    message.setDeviceNumber(m_memory.deviceNumber());
    message.insertData(static_cast<unsigned char>(m_memory.value("kEditorState/kMode")));
    return m_memory.MAPI_writeMIDI(message.msg(), message.size());
}

void ChosenMode::follow(int mode)
{
    constexpr ValueAddress address{"kEditorState/kMode"};
    const std::lock_guard lock(*m_memory.mutex());
    m_unreported.clear();
    // Calls the base class: EditorMemory would also send the mode and keep a sound that is tried out, as it does when
    // the user chooses a mode.
    m_memory.ModelServiceMemory::MAPI_setIndParam(address.element, address.parameter, 0, mode, 0xFFFFFFFF,
                                                  IMemAPI::DefaultPostAction);
}

bool ChosenMode::takeReport(int mode)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_unreported.empty() && m_unreported.front() == mode)
        m_unreported.pop_front();
    return m_unreported.empty();
}

bool ChosenMode::isUnconfirmed()
{
    const std::lock_guard lock(*m_memory.mutex());
    return !m_unreported.empty();
}

void ChosenMode::forgetReports()
{
    m_unreported.clear();
}

void ChosenMode::beginChange()
{
    if (!m_memory.isOnline())
        return;
    m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    m_asksAfterChange = true;
}
