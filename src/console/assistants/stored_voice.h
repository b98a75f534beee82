#pragma once

#include <optional>
#include <span>

#include <QString>

#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"

// A voice in its bank, here or in the device.
using StoredVoice = BDA::ContentOfFileDump;

std::optional<StoredVoice> voiceInDump(std::span<const unsigned char> dump); // nothing when it is damaged
KV_API QString plainName(const StoredVoice& voice);                          // without its categories
QString shownName(const StoredVoice& voice);                                 // which has one for people, too
// Nobody has given it a name, or there is none. What else such a voice has differs from device to device, so only for a
// place of the editor's, VoiceBanks::isUnused can go by all of it.
bool hasInitialName(const StoredVoice& voice);
