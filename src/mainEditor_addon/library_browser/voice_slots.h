#pragma once

#include <optional>

#include "console/library/voice_change.h"

// The marks of a voice as a favourite, one for each of its categories.
struct VoiceMarks {
    bool first = false;
    bool second = false;
    bool operator==(const VoiceMarks&) const = default;
};

// Answers nothing when the voice can't be read.
KV_API std::optional<VoiceContent> readVoice(ZebIMemAPI& memory, const VoiceSlot& slot);

KV_API VoiceMarks marksOf(ZebIMemAPI& memory, const VoiceSlot& slot);

// Writes all of these voices into the user's banks, or none when one of them is refused. S_FALSE: people want to keep
// what is there.
KV_API HRESULT writeVoices(ZebIMemAPI& memory, QList<VoiceChange> changes);

// Moves voices within a bank, with their marks, to before one that stays. The bank's programs are given in their order,
// and so are those that move. Tells where the first of them is now. The answer is that of writeVoices.
KV_API HRESULT moveVoices(ZebIMemAPI& memory, int bank, const QList<int>& programs, const QList<int>& moved, int before,
                          int* first);
