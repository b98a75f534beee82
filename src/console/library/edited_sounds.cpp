#include "console/library/edited_sounds.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "console/assistants/voice_slot.h"
#include "console/library/editor_core.h"
#include "utilities/document.h"

namespace {

// Whether a value that differed from the chosen one has been replaced.
bool isEditReplaced(const QByteArray& chosen, const QByteArray& own, const QByteArray& now)
{
    for (qsizetype i = 0; i < own.size(); ++i) {
        if (own[i] != now[i] && (i >= chosen.size() || own[i] != chosen[i]))
            return true;
    }
    return false;
}

} // namespace

SoundHashes EditedSounds::ownSounds()
{
    return m_core.device.hashesWith(m_core.choice.ownSound());
}

// The reference of a part into which an edited voice was pasted is that voice. It may exist nowhere else, so it doesn't
// count as chosen.
ModeImages EditedSounds::chosenSound()
{
    ModeImages chosen = m_core.choice.ownReferences();
    if (m_core.memory.isVoiceMode())
        return chosen;
    chosen.multi = m_core.comparison.multi().multi;
    chosen.arpeggio = m_core.comparison.multi().arpeggio;
    for (int part = 0; part < partSum; ++part) {
        if (!m_pastedVoices[part].isEmpty() && chosen.voices[part] == m_pastedVoices[part])
            chosen.voices[part] = "none";
    }
    return chosen;
}

void EditedSounds::copyBefore(std::optional<int> part)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    const SoundHashes own = ownSounds();
    DeviceBlocks edited = part ? KnownDevice::voice(*part, voiceMode) : KnownDevice::sound(voiceMode);
    edited &= own.differences(m_core.device.hashesWith(chosenSound()));
    for (Copy& copy : m_copies) { // An earlier copy may have them already: a multi replaces its voices one by one.
        const DeviceBlocks same = edited & ~own.differences(copy.own);
        copy.edited |= same;
        edited &= ~same;
    }
    if (edited.any())
        m_copies.push_back({own, edited, m_core.memory.document()->DSL_copy()});
}

void EditedSounds::pasteInto(int part, const std::function<void()>& paste)
{
    std::unique_lock lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    const ModeImages own = m_core.modes.soundOf(voiceMode);
    const ModeImages chosen = chosenSound();
    const std::function<void()> keep = m_core.memory.document()->DSL_copy();
    const QByteArray reference = m_core.comparison.voices().voices[part];
    lock.unlock(); // A paste can build pages, and the device must not wait for that.
    paste();
    lock.lock();
    const ModeImages now = m_core.modes.soundOf(voiceMode);
    const bool isOtherVoice = m_core.comparison.voices().voices[part] != reference;
    if (isEditReplaced(chosen.multi, own.multi, now.multi)
        || isEditReplaced(chosen.arpeggio, own.arpeggio, now.arpeggio)
        || isEditReplaced(chosen.voices[part], own.voices[part], now.voices[part])
        || (isOtherVoice && own.voices[part] != chosen.voices[part] && own.voices[part] != now.voices[part]))
        keep();
    if (const std::optional<VoiceSlot> place = slotOfPart(m_core.memory, part); isOtherVoice && place)
        m_pastedVoices[part] = m_core.played.isOtherVersion(part, *place) ? now.voices[part] : QByteArray();
}

void EditedSounds::decide()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const auto waitsForVoice = [this](int part) { return m_core.voiceChanges.isPending(part); };
    if (m_core.memory.isTransferFree() && !m_core.choice.isOn()
        && std::ranges::none_of(std::views::iota(0, partSum), waitsForVoice))
        decideNow();
}

void EditedSounds::decideNow()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    if (m_copies.empty())
        return;
    const SoundHashes own = ownSounds();
    for (const Copy& copy : std::exchange(m_copies, {})) {
        if ((copy.edited & own.differences(copy.own)).any())
            copy.keep();
    }
}
