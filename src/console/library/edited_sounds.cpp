#include "console/library/edited_sounds.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "cma/assistant/assistant.h"
#include "console/assistants/image_values.h"
#include "console/library/editor_core.h"
#include "utilities/document.h"

SoundHashes EditedSounds::ownSounds()
{
    return m_core.device.hashesWith(m_core.choice.ownSound());
}

SoundHashes EditedSounds::chosenSounds()
{
    ModeImages chosen = m_core.choice.ownReferences();
    if (!m_core.memory.isVoiceMode()) {
        chosen.multi = m_core.comparison.multi().multi;
        chosen.arpeggio = m_core.comparison.multi().arpeggio;
    }
    return m_core.device.hashesWith(chosen);
}

void EditedSounds::copyBefore(std::optional<int> part)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    const SoundHashes own = ownSounds();
    DeviceBlocks edited = part ? KnownDevice::voice(*part, voiceMode) : KnownDevice::sound(voiceMode);
    edited &= own.differences(chosenSounds());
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
    const SoundHashes before = ownSounds();
    DeviceBlocks edited = KnownDevice::voice(part, voiceMode);
    edited.set(DeviceBlock::Multi, !voiceMode && isPartOfMultiEdited(part));
    edited &= before.differences(chosenSounds()) & before.differences(m_pasted);
    const std::function<void()> keep = edited.any() ? m_core.memory.document()->DSL_copy() : nullptr;
    lock.unlock(); // A paste can build pages, and the device must not wait for that.
    paste();
    lock.lock();
    const SoundHashes now = ownSounds();
    const DeviceBlocks replaced = now.differences(before);
    if ((edited & replaced).any())
        keep();
    m_pasted.take(replaced, now);
}

// False if only other parts are edited. Then a paste replaces nothing of that.
bool EditedSounds::isPartOfMultiEdited(int part)
{
    const ModeImages own = m_core.modes.soundOf(false);
    const ModeImages& chosen = m_core.comparison.multi();
    CMA::Assistant& models = m_core.memory.assistant()->deviceModel();
    auto& arpeggio = models.getArpeggioModel();
    return !isSameInImages({&models.getMultiModel().parts[part], -1}, own.multi, chosen.multi)
           || !isSameInImages({&arpeggio.parts[part], -1}, own.arpeggio, chosen.arpeggio)
           || !isSameInImages({&arpeggio.partsFlag[part], -1}, own.arpeggio, chosen.arpeggio);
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
