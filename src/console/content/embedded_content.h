#pragma once

#include <optional>
#include <string>

#include "com/api.h"

// The device's preset contents and the user area as the factory leaves it, compiled in. Each memory interface has its
// own copy below its root path.
KV_API void registerEmbeddedContent(const std::string& rootPath);
KV_API void resetUserArea(const std::string& rootPath); // Brings it back to what it was at the start.

struct ArpeggioVoice {
    unsigned char msb; // bank select
    unsigned char lsb;
    unsigned char program; // from 0
};

// Returns the voice with which the device plays an arpeggio type. Only the device's own types, 1 to 6633, have one.
KV_API std::optional<ArpeggioVoice> voiceOfArpeggioType(unsigned type);
