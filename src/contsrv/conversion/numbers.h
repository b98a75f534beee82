#pragma once

#include "com/api.h"

namespace ContSrv {

// Returns this device's number for a waveform of the previous series. Bank 0 holds the presets.
unsigned short waveformNumber(unsigned char bank, unsigned short number);
// Returns this device's number for an arpeggio type of the previous series, or 0, no type, for a user type.
KV_API unsigned short arpeggioType(unsigned short type);

} // namespace ContSrv
