#include "console/library/edited_sounds.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "cma/assistant/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "console/assistants/image_values.h"
#include "console/assistants/voice_slot.h"
#include "console/assistants/zeb_assistant.h"
#include "console/editing/part_voice_parameters.h"
#include "console/library/editor_core.h"
#include "utilities/document.h"

namespace {

// Stands for the chosen voice of a part if that isn't known. So the part's voice counts as edited.
constexpr char unknown[] = "unknown";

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

// The sound of the mode that is shown, without what a compare or a choice plays.
ModeImages EditedSounds::ownSound()
{
    ModeImages sound = m_core.modes.soundOf(m_core.memory.isVoiceMode());
    sound.take(m_core.choice.ownSound());
    return sound;
}

// Returns the references. Where a save, a paste or a document has made them, returns what was chosen before.
ModeImages EditedSounds::chosenBefore(ModeImages references, bool voiceMode)
{
    const auto& [unchosen, chosen] = m_unchosen[voiceMode];
    if (references.multi == unchosen.multi)
        references.multi = chosen.multi;
    if (references.arpeggio == unchosen.arpeggio)
        references.arpeggio = chosen.arpeggio;
    for (int part = 0; part < partSum; ++part) {
        if (!unchosen.voices[part].isEmpty() && m_core.played.isSame(references.voices[part], unchosen.voices[part]))
            references.voices[part] = chosen.voices[part];
    }
    return references;
}

ModeImages EditedSounds::chosenSound()
{
    const bool voiceMode = m_core.memory.isVoiceMode();
    ModeImages references = m_core.choice.ownReferences();
    if (!voiceMode) {
        references.multi = m_core.comparison.multi().multi;
        references.arpeggio = m_core.comparison.multi().arpeggio;
    }
    ModeImages chosen = chosenBefore(references, voiceMode);
    if (chosen == references)
        return chosen;
    const DeviceBlocks notInDevice = m_core.device.hashesWith(references).differences(m_core.device.stored());
    for (int part = 0; part < partSum; ++part) {
        if (chosen.voices[part] != references.voices[part]
            && ((notInDevice & KnownDevice::voice(part, voiceMode)).none() || isStored(part)))
            chosen.voices[part] = references.voices[part];
    }
    return chosen;
}

// Returns a mix with the settings that the voices have brought.
ModeImages EditedSounds::chosenSettings()
{
    const ModeImages references = m_core.comparison.references(false);
    const auto& [before, chosen] = m_settings;
    return references.multi == before.multi && references.arpeggio == before.arpeggio ? chosen : references;
}

// Whether the part's reference is the voice that is stored in its place.
bool EditedSounds::isStored(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_core.memory, part);
    return place && !m_core.played.isOtherVersion(part, *place);
}

// The voices that parts still play after others were stored in their places. They are marked, but were not edited
// since.
DeviceBlocks EditedSounds::voicesOnlyInParts()
{
    const bool voiceMode = m_core.memory.isVoiceMode();
    DeviceBlocks voices;
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part) {
        if (m_core.memory.value("kEditFlag/kVoice", part) != 0 && !isStored(part))
            voices |= KnownDevice::voice(part, voiceMode);
    }
    return voices;
}

void EditedSounds::renewReferences()
{
    keepEdits([this] { m_core.comparison.resetReferences(); });
}

void EditedSounds::renewReferenceOfMulti()
{
    keepEdits([this] { m_core.comparison.resetReferenceOfMulti(); });
}

void EditedSounds::keepEdits(const std::function<void()>& resetReferences)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const auto chosen = [this](bool voiceMode) {
        return chosenBefore(m_core.comparison.references(voiceMode), voiceMode);
    };
    const std::array<ModeImages, 2> chosenOfModes{chosen(false), chosen(true)};
    const ModeImages settings = chosenSettings();
    resetReferences();
    m_settings = {m_core.comparison.references(false), settings};
    for (const bool voiceMode : {false, true}) {
        Unchosen saved{m_core.comparison.references(voiceMode), chosenOfModes[voiceMode]};
        for (int part = 0; part < partSum; ++part) {
            if (saved.references.voices[part] != saved.chosen.voices[part])
                continue;
            // The part plays what was chosen. If that is only tried out, Cancel brings the earlier voice back.
            saved.references.voices[part] = m_unchosen[voiceMode].references.voices[part];
            saved.chosen.voices[part] = m_unchosen[voiceMode].chosen.voices[part];
        }
        m_unchosen[voiceMode] = saved;
    }
}

// A document only has a mark of an edited multi. So each of its voices counts as edited that isn't stored in its place.
void EditedSounds::noteOpened()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    m_core.comparison.resetReferences();
    for (const bool voiceMode : {false, true}) {
        const ModeImages references = m_core.comparison.references(voiceMode);
        m_unchosen[voiceMode] = {references, references};
        m_unchosen[voiceMode].chosen.voices.fill(unknown);
    }
    const auto& multi = m_core.memory.assistant()->deviceModel().getAdditionalModel().multi;
    ModeImages& chosen = m_unchosen[false].chosen;
    if (multi.param8.getValue(CMA::AdditionalMultiParam8::kModeEditCompare) == CMA::EditMode_Edited)
        chosen.multi = chosen.arpeggio = unknown;
}

// The copy has the whole sound. So as long as that stays, no further copy is needed.
void EditedSounds::noteKept(const ModeImages& copied, bool voiceMode)
{
    ModeImages& chosen = m_unchosen[voiceMode].chosen;
    const auto take = [](QByteArray& image, const QByteArray& present) { image = image == unknown ? present : image; };
    take(chosen.multi, copied.multi);
    take(chosen.arpeggio, copied.arpeggio);
    for (int part = 0; part < partSum; ++part)
        take(chosen.voices[part], copied.voices[part]);
}

void EditedSounds::copyBefore(std::optional<int> part)
{
    if (part && !ZebAssistant::isPart(*part))
        return; // The caller replaces nothing, either.
    const std::lock_guard lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    const SoundHashes own = ownSounds();
    DeviceBlocks edited = part ? KnownDevice::voice(*part, voiceMode) : KnownDevice::sound(voiceMode);
    edited &= own.differences(m_core.device.hashesWith(chosenSound())) | voicesOnlyInParts();
    for (Copy& copy : m_copies) { // An earlier copy may have them already: a multi replaces its voices one by one.
        const DeviceBlocks same = edited & ~own.differences(copy.own);
        copy.edited |= same;
        edited &= ~same;
    }
    // A voice also replaces settings of its part. Only the end shows which ones.
    const bool isFirst = part && std::ranges::none_of(m_copies, [&](const Copy& copy) { return copy.part == part; });
    if (edited.any() || isFirst) {
        const ModeImages sound = ownSound();
        ModeImages settings = chosenSettings();
        const auto programIn = [&](const ModeImages& mix) { return m_core.programs.in(mix.multi, part.value_or(0)); };
        if (!settings.multi.isEmpty() && programIn(settings) != programIn(sound))
            settings = m_core.comparison.references(false); // Those of the voice have gone with another multi.
        m_copies.push_back({own, edited, m_core.memory.document()->DSL_copy(), voiceMode, part, sound, settings});
    }
}

// Returns whether a voice has replaced edited settings of its part. Those that it has brought count as chosen now.
bool EditedSounds::takeSettings(const Copy& copy)
{
    if (!copy.part || copy.voiceMode || m_core.memory.isVoiceMode())
        return false; // In voice mode, the settings are a part of the sound that is compared.
    const ModeImages now = ownSound();
    ModeImages chosen = chosenSettings();
    if (chosen.multi.isEmpty() || copy.chosenSettings.multi.isEmpty())
        return false; // The mix has just been shown for the first time.
    bool isAnyReplaced = false;
    const auto take = [&](const TMemLeaf& setting, QByteArray ModeImages::*image) {
        if (isSameInImages(setting, copy.sound.*image, now.*image))
            return;
        isAnyReplaced |= !isSameInImages(setting, copy.sound.*image, copy.chosenSettings.*image);
        copyImageValue(setting, now.*image, chosen.*image);
    };
    const auto settingAt = [&](const ValueAddress& address) {
        return m_core.memory.leafFromAddress(address.element, address.parameter, static_cast<short>(*copy.part));
    };
    for (const ValueAddress& address : partVoiceParameters)
        take(settingAt(address), &ModeImages::multi);
    for (const ValueAddress& address : programAddresses)
        copyImageValue(settingAt(address), now.multi, chosen.multi);
    auto& arpeggio = m_core.memory.assistant()->deviceModel().getArpeggioModel();
    if (m_core.memory.value("kMultiPartParam8/kVoiceToArpTypeSwitch", *copy.part) != 0)
        take({&arpeggio.parts[*copy.part], -1}, &ModeImages::arpeggio);
    m_settings = {m_core.comparison.references(false), chosen};
    return isAnyReplaced;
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
        || (isOtherVoice && own.voices[part] != chosen.voices[part] && own.voices[part] != now.voices[part])) {
        keep();
        noteKept(own, voiceMode);
    }
    if (isOtherVoice) {
        m_unchosen[voiceMode].references.voices[part] = now.voices[part];
        m_unchosen[voiceMode].chosen.voices[part] = unknown;
    }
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
        const bool areSettingsReplaced = takeSettings(copy);
        if (!areSettingsReplaced && (copy.edited & own.differences(copy.own)).none())
            continue;
        copy.keep();
        noteKept(copy.sound, copy.voiceMode);
    }
}
