#include "console/device/device_requests.h"

#include "console/assistants/zeb_assistant.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

using ZebEditorMidi::Address;

HRESULT sendChangeRequest(NamedValues& memory, const Address& address, std::initializer_list<unsigned char> data)
{
    if (!memory.MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterChangeRequest message;
    message.setAddress(address);
    message.setDeviceNumber(memory.deviceNumber());
    for (const unsigned char value : data)
        message.insertData(value);
    return memory.MAPI_writeMIDI(message.msg(), message.size());
}

HRESULT sendParameterRequest(NamedValues& memory, const Address& address)
{
    if (!memory.MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterRequest message;
    message.setAddress(address);
    message.setDeviceNumber(memory.deviceNumber());
    return memory.MAPI_writeMIDI(message.msg(), message.size());
}

HRESULT sendChoice(NamedValues& memory, const Address& address, int value)
{
    if (value < 0 || value > 0x7F)
        return E_FAIL;
    return memory.isOnline() ? sendChangeRequest(memory, address, {static_cast<unsigned char>(value)}) : S_FALSE;
}

bool sendValue(NamedValues& memory, const Address& address)
{
    ZebEditorMidi::CParameterRequest message;
    message.setAddress(address);
    message.setDeviceNumber(memory.deviceNumber());
    const std::lock_guard lock(*memory.mutex());
    return memory.assistant()->feedSystemExclusive(message.size(), message.msg());
}

// Messages with a voice's parameters don't name its part: they mean the selected one. The device names it only when
// another part gets selected there.
void sendSelectedPart(NamedValues& memory)
{
    if (memory.isVoiceMode())
        return;
    ZebEditorMidi::CParameterChange message;
    message.setAddress(DeviceAddress::kCurrentPart);
    message.setDeviceNumber(memory.deviceNumber());
    message.insertData(static_cast<unsigned char>(memory.value("kPartSoloParam8/kCurrentSelectPart")));
    const std::lock_guard lock(*memory.mutex());
    memory.assistant()->feedSystemExclusive(message.size(), message.msg()); // the model confirms it to the device
}
