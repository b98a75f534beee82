#pragma once

#include <QByteArray>
#include <QList>

#include "com/api.h"
#include "console/library/voice_slot.h"

struct VoiceContent {
    QByteArray text; // categories and name, as the lists of the memory interface have them
    QByteArray data; // nothing: the slot is empty, or a part's voice of that name is about to be stored there
    bool operator==(const VoiceContent&) const = default;
};

// A voice for one of the user's places. Without a place, it is in one already and stays there.
struct VoiceChange {
    VoiceSlot slot;
    VoiceContent content;
};

KV_API bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change);

// The places whose voices are gone afterwards.
QList<VoiceSlot> lostVoices(ZebIMemAPI& memory, const QList<VoiceChange>& changes);
