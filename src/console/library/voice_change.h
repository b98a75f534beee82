#pragma once

#include <QByteArray>
#include <QList>

#include "com/api.h"
#include "console/assistants/voice_slot.h"

struct VoiceContent {
    QByteArray text; // categories and name, as the lists of the memory interface have them
    QByteArray data; // empty: the slot is, too, or a part's voice of that name is about to be stored there
    bool operator==(const VoiceContent&) const = default;
};

// A voice that is to be written into a slot of the user's banks. The slot is VoiceSlot() if the voice stays where it is
// and isn't written.
struct VoiceChange {
    VoiceSlot slot;
    VoiceContent content;
};

KV_API bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change);

// Returns the places whose voices these changes would lose.
QList<VoiceSlot> lostVoices(ZebIMemAPI& memory, const QList<VoiceChange>& changes);
