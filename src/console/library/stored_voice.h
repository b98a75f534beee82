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
bool isBlank(const StoredVoice& voice);                                      // nobody has made anything there
