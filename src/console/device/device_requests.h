#pragma once

#include <initializer_list>

#include "com/api.h"
#include "com/fixed_types.h"
#include "include/device_address.h"

class NamedValues;

// Messages that ask the device for something. S_OK: the message has gone out.

HRESULT sendChangeRequest(NamedValues& memory, const ZebEditorMidi::Address& address,
                          std::initializer_list<unsigned char> data); // the device answers with the change
KV_API HRESULT sendParameterRequest(NamedValues& memory, const ZebEditorMidi::Address& address);
KV_API HRESULT sendChoice(NamedValues& memory, const ZebEditorMidi::Address& address, int value); // S_FALSE offline

// Makes the device model send this value to the device. Returns whether a message went out.
KV_API bool sendValue(NamedValues& memory, const ZebEditorMidi::Address& address);
void sendSelectedPart(NamedValues& memory); // editor and device edit its voice from now on
