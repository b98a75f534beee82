#pragma once

#include <optional>

#include "console/library/voice_change.h"

// The marks of a voice as a favourite, one for each of its categories.
struct VoiceMarks {
    bool first = false;
    bool second = false;
    bool operator==(const VoiceMarks&) const = default;
};

// Returns nothing if the voice can't be read.
KV_API std::optional<VoiceContent> readVoice(ZebIMemAPI& memory, const VoiceSlot& slot);

KV_API VoiceMarks marksOf(ZebIMemAPI& memory, const VoiceSlot& slot);

// Writes all of these voices into the user banks, or none if one of them is refused. S_FALSE: the user wants to keep
// the voices that are there.
KV_API HRESULT writeVoices(ZebIMemAPI& memory, QList<VoiceChange> changes);

// Moves voices within a bank, with their marks, to the place before the program "before". "programs" are all programs
// of the bank and "moved" those that move, both in their order. "first" becomes the new program of the first moved
// voice. Returns what writeVoices returns.
KV_API HRESULT moveVoices(ZebIMemAPI& memory, int bank, const QList<int>& programs, const QList<int>& moved, int before,
                          int* first);
