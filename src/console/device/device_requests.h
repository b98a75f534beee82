#pragma once

#include <initializer_list>

#include "com/api.h"
#include "com/fixed_types.h"
#include "include/device_address.h"

class NamedValues;

// What the editor asks the device for. S_OK: the message has gone out.

HRESULT sendChangeRequest(NamedValues& memory, const ZebEditorMidi::Address& address,
                          std::initializer_list<unsigned char> data); // the device answers with the change
KV_API HRESULT sendParameterRequest(NamedValues& memory, const ZebEditorMidi::Address& address);
KV_API HRESULT sendChoice(NamedValues& memory, const ZebEditorMidi::Address& address, int value); // S_FALSE offline

// Has the device model tell the device a value, as if that had asked for it. Whether it has sent one.
KV_API bool sendValue(NamedValues& memory, const ZebEditorMidi::Address& address);
void sendSelectedPart(NamedValues& memory); // whose voice is edited from now on, at both sides
