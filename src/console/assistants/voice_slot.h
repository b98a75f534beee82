#pragma once

#include <optional>

#include "console/name_map/value_at.h"
#include "memapi/editor_interface.h"

// The voice that a part plays; nothing when it is in none of the banks.
inline std::optional<VoiceSlot> slotOfPart(ZebIMemAPI& memory, int part)
{
    VoiceSlot slot{.program = valueAt(memory, "kMultiPartVoice/kProgramNumber", part)};
    const HRESULT found =
        memory.bankIndexFromBankSelect(valueAt(memory, "kMultiPartVoice/kBankSelectMsb", part),
                                       valueAt(memory, "kMultiPartVoice/kBankSelectLsb", part), &slot.bank);
    return found == S_OK ? std::optional(slot) : std::nullopt;
}
