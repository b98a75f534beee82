#pragma once

#include "mainEditor_addon/library_browser/voice_slots.h"
#include "widgets/library_list/voice_text.h"

// A voice as one of the lists shows it.
struct VoiceEntry {
    VoiceSlot slot;
    QString name;
    VoiceText::Place place;
    bool isFavorite = false; // in the list by categories, each of them has its own mark
};

// A voice with two categories has an entry in each. "staying" are entries that keep their old row in the list, with
// their new name.
KV_API QList<VoiceEntry> voicesByCategory(ZebIMemAPI& memory, const QList<VoiceEntry>& staying = {});
QList<VoiceEntry> voicesByBank(ZebIMemAPI& memory);

// The columns behind the name.
QStringList categoryListColumns(ZebIMemAPI& memory, const VoiceEntry& entry);
QStringList bankListColumns(ZebIMemAPI& memory, const VoiceEntry& entry);
