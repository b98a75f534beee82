#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/output_pause.h"
#include "console/traffic/audition.h"
#include "console/traffic/midi_receive.h"
#include "console/traffic/receive_threads.h"
#include "include/device_address_names.h"
#include "include/preferences.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

constexpr int arpeggioTypeSum = 5;

bool isDataByte(int value)
{
    return value >= 0 && value <= 0x7F;
}

} // namespace

HRESULT EditorMemory::sendChangeRequest(const Address& address, std::initializer_list<unsigned char> data)
{
    if (!MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterChangeRequest message;
    message.setAddress(address);
    message.setDeviceNumber(deviceNumber());
    for (const unsigned char value : data)
        message.insertData(value);
    return MAPI_writeMIDI(message.msg(), message.size());
}

HRESULT EditorMemory::changePartProgram(int part, int msb, int lsb, int program, bool wait, bool force)
{
    if (!ZebAssistant::isPart(part) || !isDataByte(msb) || !isDataByte(lsb) || !isDataByte(program))
        return E_FAIL;
    const auto writeModel = [&] {
        setValue("kMultiPartVoice/kBankSelectMsb", msb, part);
        setValue("kMultiPartVoice/kBankSelectLsb", lsb, part);
        setValue("kMultiPartVoice/kProgramNumber", program, part);
    };

    const bool online = isOnline();
    if (!force && (!online || isOutputSuspended())) {
        writeModel(); // which has the voice at once
        return S_OK;
    }
    if (!MAPI_prefs())
        return E_FAIL;

    m_voiceChanges.setDumpAwaited(part, false); // one that is still on its way belongs to the voice before
    m_voiceChanges.begin(part);
    const bool voiceMode = isVoiceMode();
    const auto send = [&](const Address& ofVoice, const Address& ofPart, int value) {
        return sendChangeRequest((voiceMode ? ofVoice : ofPart).plusMid(part), {static_cast<unsigned char>(value)});
    };
    send(kVoiceBankSelectMsb, kPartBankSelectMsb, msb);
    send(kVoiceBankSelectLsb, kPartBankSelectLsb, lsb);
    const HRESULT sent = send(kVoiceProgramNumber, kPartProgramNumber, program);
    if (!online) {
        writeModel();
        m_voiceChanges.end(part);
    } else if (wait && !m_voiceChanges.wait(part)) {
        return E_FAIL;
    }
    return sent;
}

HRESULT EditorMemory::arpeggioTypeAddress(int subFunction, short* element, short* parameter)
{
    constexpr ValueAddress first{"kArpeggioPartParam16/kAssignTypeSf1"};
    *element = first.element;
    if (subFunction < 0 || subFunction >= arpeggioTypeSum)
        return E_FAIL;
    *parameter = first.next(subFunction).parameter;
    return S_OK;
}

HRESULT EditorMemory::setArpeggioType(int part, int subFunction, int number)
{
    short element = 0;
    short parameter = 0;
    if (!ZebAssistant::isPart(part) || arpeggioTypeAddress(subFunction, &element, &parameter) < S_OK)
        return E_FAIL;
    if (!isOnline())
        return setValue(ValueAddress(element, parameter), number, part);

    Address first = kPartArpeggioType.plusMid(part);
    if (isVoiceMode())
        first = value("kVoiceCommon/kType") != 0 ? kDrumVoiceArpeggioType : kVoiceArpeggioType;
    const Address address = first.plusLow(2 * subFunction);
    return sendChangeRequest(
        address, {static_cast<unsigned char>(number >> 7 & 0x7F), static_cast<unsigned char>(number & 0x7F)});
}

// The mode is chosen here or at the device, whose answers may be older than the choice. It reports one mode after the
// other, so whatever comes before it has reported all that were chosen here is old.

HRESULT EditorMemory::MAPI_setIndParam(short element, short parameter, short channel, int value,
                                       unsigned int dirtyFlags, EPostAction action)
{
    constexpr ValueAddress mode{"kEditorState/kMode"};
    const ValueAddress address(element, parameter);
    const std::lock_guard lock(*mutex());
    if (address == "kEditorState/kOnline")
        followOnlineState(value);
    const int modeBefore = address == mode ? this->value(mode) : 0;
    const HRESULT result = ModelServiceMemory::MAPI_setIndParam(element, parameter, channel, value, dirtyFlags, action);
    if (address == mode && this->value(mode) != modeBefore) {
        keepChoice();
        tellChosenMode();
    }
    return result;
}

// Called before the state changes, whoever changes it.
void EditorMemory::followOnlineState(int nextState)
{
    if (isOnline() && nextState != Online) {
        m_knownDevice->noteFollowed();
        if (value("kEditorState/kModeOnHardwareSide") == value("kEditorState/kMode")) // else only the mode changes
            endAudition(*this);
    }
    if (!isOnline() && nextState == Online)
        m_knownDevice->noteOnline();
    if (nextState != Online)
        m_knownDevice->noteOtherUserVoices();
    if (nextState != Offline)
        return;
    m_traffic.unreportedModes.clear();
    if (value("kEditorState/kOnline") != Offline)
        m_knownDevice->noteReturnToStored(DeviceBlocks().set()); // it may have been switched off
}

void EditorMemory::tellChosenMode()
{
    if (value("kEditorState/kOnline") == Offline)
        return;
    m_traffic.unreportedModes.push_back(value("kEditorState/kMode"));
    m_applicationObject->beginModeChange();
    sendMode();
    sendParameterRequest(kMode);
}

HRESULT EditorMemory::tellModeAgain()
{
    const std::lock_guard lock(*mutex());
    const int mode = value("kEditorState/kMode");
    if (isModeUnconfirmed())
        m_traffic.unreportedModes = {mode};
    return sendChangeRequest(kMode, {static_cast<unsigned char>(mode)});
}

void EditorMemory::followMode(int mode)
{
    constexpr ValueAddress address{"kEditorState/kMode"};
    const std::lock_guard lock(*mutex());
    m_traffic.unreportedModes.clear();
    ModelServiceMemory::MAPI_setIndParam(address.element, address.parameter, 0, mode, 0xFFFFFFFF, DefaultPostAction);
}

bool EditorMemory::isReportedModeNew(int mode)
{
    const std::lock_guard lock(*mutex());
    std::deque<int>& unreported = m_traffic.unreportedModes;
    if (!unreported.empty() && unreported.front() == mode)
        unreported.pop_front();
    return unreported.empty();
}

bool EditorMemory::isModeUnconfirmed()
{
    const std::lock_guard lock(*mutex());
    return !m_traffic.unreportedModes.empty();
}

HRESULT EditorMemory::sendMode()
{
    if (!MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterChange message;
    message.setAddress(kMode);
    message.setDeviceNumber(deviceNumber());
    message.insertData(static_cast<unsigned char>(value("kEditorState/kMode")));
    return MAPI_writeMIDI(message.msg(), message.size());
}

HRESULT EditorMemory::sendParameterRequest(const Address& address)
{
    if (!MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterRequest message;
    message.setAddress(address);
    message.setDeviceNumber(deviceNumber());
    return MAPI_writeMIDI(message.msg(), message.size());
}

HRESULT EditorMemory::sendDumpRequest(const Address& address)
{
    ZebEditorMidi::CBulkDumpRequest message;
    message.setAddress(m_receiver->voiceTraffic().requestFor(address));
    message.setDeviceNumber(deviceNumber());
    return MAPI_writeMIDI(message.msg(), message.size());
}

HRESULT EditorMemory::requestHardwareMode()
{
    if (!MAPI_prefs())
        return E_FAIL;
    sendParameterRequest(kCompare);
    return S_OK;
}

// Messages with a voice's parameters don't say which part plays it. The device only says when it turns to another one.
void EditorMemory::sendSelectedPart()
{
    if (isVoiceMode())
        return;
    ZebEditorMidi::CParameterChange message;
    message.setAddress(kCurrentPart);
    message.setDeviceNumber(deviceNumber());
    message.insertData(static_cast<unsigned char>(value("kPartSoloParam8/kCurrentSelectPart")));
    const std::lock_guard lock(*mutex());
    assistant()->feedSystemExclusive(message.size(), message.msg()); // which the device model confirms to the device
}

HRESULT EditorMemory::sendQuickSetup(int value)
{
    if (!isDataByte(value))
        return E_FAIL;
    return isOnline() ? sendChangeRequest(kSelectQuickSetup, {static_cast<unsigned char>(value)}) : S_FALSE;
}

HRESULT EditorMemory::sendAudioSetup(int value)
{
    if (!isDataByte(value))
        return E_FAIL;
    return isOnline() ? sendChangeRequest(kSelectAudioSetup, {static_cast<unsigned char>(value)}) : S_FALSE;
}

// The device model answers a request by sending the value.
bool EditorMemory::requestFromModel(const Address& address)
{
    ZebEditorMidi::CParameterRequest message;
    message.setAddress(address);
    message.setDeviceNumber(deviceNumber());
    const std::lock_guard lock(*mutex());
    return assistant()->feedSystemExclusive(message.size(), message.msg());
}

HRESULT EditorMemory::transmitParameter(const Address& address)
{
    return isOnline() && requestFromModel(address) ? S_OK : E_FAIL;
}

HRESULT EditorMemory::setElementTypeCorrection(int part, int element, bool on)
{
    const std::lock_guard lock(*mutex());
    return assistant()->setElementTypeCorrection(part, element, on) ? S_OK : E_FAIL;
}
