#pragma once

#include <optional>

#include "mainEditor_addon/library_browser/voice_slots.h"

class QMimeData;

// Voices on their way through the clipboard or a drag, each with the slot that it comes from.
struct KV_API CopiedVoices {
    quint32 window = 0; // the top-level window that they come from
    bool isBank = false;
    bool isMixed = false; // they come from several banks
    bool isDrum = false;
    QList<VoiceChange> voices;

    // Returns nothing if any of the data is wrong: it may come from another program.
    static std::optional<CopiedVoices> from(const QMimeData* data);
    QMimeData* toMimeData() const;
};
