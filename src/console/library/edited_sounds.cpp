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

// Whether a value has been replaced that was as in none of the unedited images.
bool isEditReplaced(const QByteArray& own, const QByteArray& now, std::initializer_list<QByteArray> unedited)
{
    for (qsizetype i = 0; i < own.size(); ++i) {
        const auto isIn = [&](const QByteArray& image) { return i < image.size() && own[i] == image[i]; };
        if (own[i] != now[i] && std::ranges::none_of(unedited, isIn))
            return true;
    }
    return false;
}

} // namespace

// The sound of the mode that is shown, without what a compare or a choice plays.
ModeImages EditedSounds::ownSound()
{
    ModeImages sound = m_core.modes.soundOf(m_core.memory.isVoiceMode());
    sound.take(m_core.choice.unheardSound());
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

ModeImages EditedSounds::chosenSound(ModeImages references)
{
    const bool voiceMode = m_core.memory.isVoiceMode();
    if (!voiceMode) {
        references.multi = m_core.comparison.multiReference().multi;
        references.arpeggio = m_core.comparison.multiReference().arpeggio;
    }
    ModeImages chosen = chosenBefore(references, voiceMode);
    for (int part = 0; part < partSum; ++part) {
        if (chosen.voices[part] != references.voices[part] && canBeChosenAgain(part))
            chosen.voices[part] = references.voices[part];
    }
    if (voiceMode && chosen.voices[0] == unknown)
        chosen.multi = chosen.arpeggio = unknown; // There, they belong to the voice.
    return chosen;
}

// Whether the part's reference is the voice that is stored in its place, or an initial one.
bool EditedSounds::canBeChosenAgain(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_core.memory, part);
    if (place && !m_core.played.isOtherVersion(part, *place))
        return true;
    ZebAssistant& assistant = *m_core.memory.assistant();
    const unsigned char type = assistant.deviceModel().getVoiceModel(part).getVoiceType();
    return m_core.comparison.voiceReferences().voices[part] == assistant.initialVoice(type);
}

// The voices that parts still play after others were stored in their places. They are marked, but were not edited
// since.
DeviceBlocks EditedSounds::voicesOnlyInParts()
{
    const bool voiceMode = m_core.memory.isVoiceMode();
    DeviceBlocks voices;
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part) {
        if (m_core.memory.value("kEditFlag/kVoice", part) != 0 && !canBeChosenAgain(part))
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
    resetReferences();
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
    ModeImages& chosen = m_unchosen[false].chosen;
    if (m_core.memory.assistant()->multiMark() == CMA::EditMode_Edited)
        chosen.multi = chosen.arpeggio = unknown;
}

// The device doesn't tell what was edited at its panel before the transfer.
void EditedSounds::noteFetched(DeviceBlocks arrived)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    const ModeImages references = m_core.comparison.references(voiceMode);
    auto& [unchosen, chosen] = m_unchosen[voiceMode];
    if (arrived[DeviceBlock::Multi]) {
        unchosen.multi = references.multi;
        unchosen.arpeggio = references.arpeggio;
        chosen.multi = chosen.arpeggio = unknown;
    }
    for (const int part : KnownDevice::parts(arrived)) {
        unchosen.voices[part] = references.voices[part];
        chosen.voices[part] = unknown;
    }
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

// Returns the mix with what the part's voice has brought: its place, settings of the part, and the arpeggio if the part
// takes that. `own` has the voice.
ModeImages EditedSounds::withBroughtByVoice(ModeImages mix, int part, const ModeImages& own)
{
    if (mix.multi.size() != own.multi.size() || mix.arpeggio.size() != own.arpeggio.size())
        return mix; // It isn't known which one was chosen.
    ZebAssistant& assistant = *m_core.memory.assistant();
    const auto leafOf = [&](const ValueAddress& address, int ofPart) {
        return m_core.memory.leafFromAddress(address.element, address.parameter, static_cast<short>(ofPart));
    };
    const QByteArray settings = assistant.multiWithSettingsOf(own.voices[part]);
    for (const ValueAddress& address : partVoiceParameters) // each has one byte
        mix.multi[placeInImage(leafOf(address, part))] = settings[placeInImage(leafOf(address, 0))];
    for (const ValueAddress& address : programAddresses)
        copyImageValue(leafOf(address, part), own.multi, mix.multi);
    if (!m_core.memory.afterChange().voicesBringArpeggios
        || m_core.memory.value("kMultiPartParam8/kVoiceToArpTypeSwitch", part) == 0)
        return mix;

    // A preset of the device can have another arpeggio than the editor's.
    const auto [msb, lsb, number] = m_core.programs.in(own.multi, part);
    VoiceSlot place{-1, number};
    m_core.memory.bankIndexFromBankSelect(msb, lsb, &place.bank);
    const QByteArray stored = assistant.soundOfContent(m_core.banks.voice(place).data).arpeggio;
    const QByteArray& ofDevice = m_core.soundOfDevice.arpeggioOfVoice(part);
    auto& parts = assistant.deviceModel().getArpeggioModel().parts;
    const int size = assistant.arpeggioPartDataSize();
    if (!stored.isEmpty())
        mix.arpeggio.replace(placeInImage({&parts[part], -1}), size, stored.mid(placeInImage({&parts[0], -1}), size));
    for (const TMemLeaf& value : changedValues(parts[part], own.arpeggio, mix.arpeggio)) {
        if (!ofDevice.isEmpty() && isSameInImages(value, own.arpeggio, ofDevice))
            copyImageValue(value, own.arpeggio, mix.arpeggio);
    }
    return mix;
}

// Returns the settings that the part's next voice may replace, and that were edited: they differ from those of the
// chosen mix, and the part's voice has not brought them, either.
std::vector<EditedSounds::Setting> EditedSounds::editedSettings(int part, const ModeImages& own,
                                                                const ModeImages& chosen)
{
    if (m_core.memory.isVoiceMode())
        return {}; // There, the settings belong to the sound that is compared.
    const ModeImages brought = withBroughtByVoice(own, part, own);
    std::vector<Setting> edited;
    const auto add = [&](ModelSrv::ModelPart& block, QByteArray ModeImages::*image) {
        for (const TMemLeaf& value : changedValues(block, own.*image, brought.*image)) {
            if ((chosen.*image).size() != (own.*image).size() || !isSameInImages(value, own.*image, chosen.*image))
                edited.push_back({value, image});
        }
    };
    CMA::Assistant& models = m_core.memory.assistant()->deviceModel();
    add(models.getMultiModel().parts[part], &ModeImages::multi);
    add(models.getArpeggioModel().parts[part], &ModeImages::arpeggio);
    return edited;
}

void EditedSounds::copyBefore(std::optional<int> part)
{
    if (part && !ZebAssistant::isPart(*part))
        return; // The caller replaces nothing, either.
    const std::lock_guard lock(*m_core.memory.mutex());
    copyBefore(part, ownSound(), false);
    if (const ModeImages tried = m_core.choice.triedSound(); !tried.multi.isEmpty())
        copyBefore(part, tried, true);
}

// isTried: the sound has the voice that the user tries out, not the one from before.
void EditedSounds::copyBefore(std::optional<int> part, const ModeImages& sound, bool isTried)
{
    const bool voiceMode = m_core.memory.isVoiceMode();
    const SoundHashes own = m_core.device.hashesWith(sound);
    const ModeImages chosen =
        chosenSound(isTried ? m_core.comparison.voiceReferences() : m_core.choice.ownReferences());
    DeviceBlocks edited = part ? KnownDevice::voice(*part, voiceMode) : KnownDevice::sound(voiceMode);
    edited &= own.differences(m_core.device.hashesWith(chosen)) | voicesOnlyInParts();
    std::vector<Setting> settings = part ? editedSettings(*part, sound, chosen) : std::vector<Setting>();
    for (Copy& copy : m_copies) { // An earlier copy may have them already: a multi replaces its voices one by one.
        const DeviceBlocks same = edited & ~own.differences(copy.own);
        copy.edited |= same;
        edited &= ~same;
        if (copy.voiceMode == voiceMode && copy.own[DeviceBlock::Multi] == own[DeviceBlock::Multi])
            std::ranges::copy(std::exchange(settings, {}), std::back_inserter(copy.settings));
    }
    if (edited.any() || !settings.empty())
        m_copies.push_back({own, edited, settings, m_core.memory.document()->DSL_copy(isTried), voiceMode, sound});
}

void EditedSounds::pasteInto(int part, const std::function<void()>& paste)
{
    std::unique_lock lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    const ModeImages own = m_core.modes.soundOf(voiceMode);
    const ModeImages chosen = chosenSound(m_core.choice.ownReferences());
    const std::function<void()> keep = m_core.memory.document()->DSL_copy(false);
    const QByteArray reference = m_core.comparison.voiceReferences().voices[part];
    lock.unlock(); // A paste can build pages, and the device must not wait for that.
    paste();
    lock.lock();
    const ModeImages now = m_core.modes.soundOf(voiceMode);
    const bool isOtherVoice = m_core.comparison.voiceReferences().voices[part] != reference;
    const ModeImages brought = voiceMode ? chosen : withBroughtByVoice(chosen, part, own);
    if (isEditReplaced(own.multi, now.multi, {chosen.multi, brought.multi})
        || isEditReplaced(own.arpeggio, now.arpeggio, {chosen.arpeggio, brought.arpeggio})
        || isEditReplaced(own.voices[part], now.voices[part], {chosen.voices[part]})
        || (isOtherVoice && own.voices[part] != chosen.voices[part] && own.voices[part] != now.voices[part])) {
        keep();
        noteKept(own, voiceMode);
    }
    if (isOtherVoice) {
        m_unchosen[voiceMode].references.voices[part] = now.voices[part];
        m_unchosen[voiceMode].chosen.voices[part] = unknown;
    }
}

void EditedSounds::saveNeededCopies()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const auto waitsForVoice = [this](int part) { return m_core.voiceChanges.isPending(part); };
    if (m_core.memory.isTransferFree() && !m_core.choice.isOn()
        && std::ranges::none_of(std::views::iota(0, partSum), waitsForVoice))
        saveNeededCopiesNow();
}

void EditedSounds::saveNeededCopiesNow()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    if (m_copies.empty())
        return;
    const ModeImages now = ownSound();
    const SoundHashes own = m_core.device.hashesWith(now);
    for (const Copy& copy : std::exchange(m_copies, {})) {
        const auto isReplaced = [&](const Setting& setting) {
            return !isSameInImages(setting.value, copy.sound.*setting.image, now.*setting.image);
        };
        const bool isAnyReplaced =
            (copy.edited & own.differences(copy.own)).any()
            || (copy.voiceMode == m_core.memory.isVoiceMode() && std::ranges::any_of(copy.settings, isReplaced));
        if (!isAnyReplaced)
            continue;
        copy.keep();
        noteKept(copy.sound, copy.voiceMode);
    }
}
