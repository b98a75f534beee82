#pragma once

#include "com/api.h"

namespace ContSrv {

// This device's numbers for waveforms and arpeggio types of the previous series. Bank 0 holds the presets.
unsigned short waveformNumber(unsigned char bank, unsigned short number);
// 0, no type, for those that users made.
KV_API unsigned short arpeggioType(unsigned short type);

} // namespace ContSrv
