#pragma once

#include <optional>
#include <span>

#include <QString>

#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"

// A stored voice of the editor or of the device.
using StoredVoice = BDA::ContentOfFileDump;

std::optional<StoredVoice> voiceInDump(std::span<const unsigned char> dump); // nothing when it is damaged
KV_API QString plainName(const StoredVoice& voice);                          // without its categories
QString shownName(const StoredVoice& voice);                                 // for messages; "---" when it has none
// Whether the voice has the factory's name, or there is no voice. The other bytes of such a voice differ from device to
// device. For places of the editor, VoiceBanks::isUnused compares all bytes.
bool hasInitialName(const StoredVoice& voice);
