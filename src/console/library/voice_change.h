#pragma once

#include <QByteArray>
#include <QList>

#include "com/api.h"
#include "console/assistants/voice_slot.h"

struct VoiceContent {
    QByteArray text; // categories and name, as the lists of the memory interface have them
    QByteArray data; // nothing: the slot is empty, or a part's voice of that name is about to be stored there
    bool operator==(const VoiceContent&) const = default;
};

// A voice that is to be written into one of the user's places. One that is written nowhere, since it stays where it is,
// has no place here.
struct VoiceChange {
    VoiceSlot slot;
    VoiceContent content;
};

KV_API bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change);

// The places whose voices are gone afterwards.
QList<VoiceSlot> lostVoices(ZebIMemAPI& memory, const QList<VoiceChange>& changes);
