#pragma once

#include <QByteArray>
#include <QList>

#include "com/api.h"
#include "console/assistants/voice_slot.h"

struct VoiceContent {
    QByteArray text; // categories and name, as the lists of the memory interface have them
    QByteArray data; // empty for a blank slot, and for a part's voice that is only about to be stored
    bool operator==(const VoiceContent&) const = default;
};

// A voice, and the slot of the user's banks where it will be written. VoiceSlot(): it is not written, since it is in
// its slot already.
struct VoiceChange {
    VoiceSlot slot;
    VoiceContent content;
};

KV_API bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change);

// Returns the places whose voices these changes would lose.
QList<VoiceSlot> lostVoices(ZebIMemAPI& memory, const QList<VoiceChange>& changes);
