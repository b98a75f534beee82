#include "console/library/edited_sounds.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "cma/assistant/assistant.h"
#include "console/assistants/image_values.h"
#include "console/assistants/voice_slot.h"
#include "console/assistants/zeb_assistant.h"
#include "console/library/editor_core.h"
#include "utilities/document.h"

EditedSounds::Marks& EditedSounds::marks()
{
    return m_marks[m_core.memory.isVoiceMode()];
}

void EditedSounds::noteVoiceEdited(int part)
{
    noteVoiceEdited(part, m_core.memory.isVoiceMode());
}

void EditedSounds::noteVoiceEdited(int part, bool voiceMode)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    m_marks[voiceMode].set(part);
}

void EditedSounds::noteMixEdited(int part)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    marks().set(partSum + part);
    m_core.memory.assistant()->setMultiMark(CMA::EditMode_Edited); // Documents have it, so that noteOpened() knows.
}

void EditedSounds::noteChosen(std::optional<int> part)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    if (part) {
        m_core.comparison.resetReferenceOfPart(*part);
        marks().reset(*part);
    } else {
        m_core.comparison.resetReferenceOfMulti();
        marks().reset();
    }
}

// A document only tells whether its multi was edited. A voice counts as edited if it isn't stored in its place.
void EditedSounds::noteOpened()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    m_core.comparison.resetReferences();
    marks().reset();
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part)
        marks().set(part, !canBeChosenAgain(part));
    m_marks[!voiceMode].set(); // can't be told before that mode is shown
    if (m_core.memory.assistant()->multiMark() == CMA::EditMode_Edited)
        m_marks[false].set();
}

void EditedSounds::noteFetched(DeviceBlocks arrived)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const bool voiceMode = m_core.memory.isVoiceMode();
    if (arrived[DeviceBlock::Multi])
        marks().set();
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part) {
        if ((arrived & KnownDevice::voice(part, voiceMode)).any() && !canBeChosenAgain(part))
            marks().set(part);
    }
}

// Whether the part's voice is the one that is stored in its place, or an initial one.
bool EditedSounds::canBeChosenAgain(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_core.memory, part);
    if (place && !m_core.played.isOtherVersion(part, *place))
        return true;
    if (m_core.memory.isVoiceMode())
        return false; // Its effects and its arpeggio may be edited.
    ZebAssistant& assistant = *m_core.memory.assistant();
    const unsigned char type = assistant.deviceModel().getVoiceModel(part).getVoiceType();
    return m_core.comparison.voiceReferences().voices[part] == assistant.initialVoice(type);
}

void EditedSounds::copyBefore(std::optional<int> part)
{
    if (!part)
        copyIfMarked(~Marks());
    else if (ZebAssistant::isPart(*part)) // otherwise, the caller replaces nothing, either
        copyIfMarked(Marks().set(*part), m_core.choice.isVoiceTried(*part));
}

void EditedSounds::pasteInto(int part, const std::function<void()>& paste)
{
    copyIfMarked(Marks().set(part).set(partSum + part));
    paste();
}

// Of the voices that were edited while the user tried them out, only the last one has a copy. Copies of all would push
// that of the user's own sound out of the folder.
void EditedSounds::copyIfMarked(Marks mayBeReplaced, bool isTried)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    if ((marks() & mayBeReplaced).any()) {
        if (isTried && !m_copies.empty() && m_copies.back().isTried && m_copies.back().mayBeReplaced == mayBeReplaced) {
            marks() |= m_copies.back().edited;
            m_copies.pop_back();
        }
        takeCopy(isTried);
    }
    for (Copy& copy : m_copies) { // An earlier copy may have what is replaced now.
        if (copy.voiceMode == m_core.memory.isVoiceMode())
            copy.mayBeReplaced |= mayBeReplaced;
    }
}

void EditedSounds::copyBeforeTrial()
{
    const std::lock_guard lock(*m_core.memory.mutex());
    saveNeededCopies(); // at once, since later edits would look like another sound
    if (marks().any())
        takeCopy(false);
}

// The copy takes all marks, since it has everything.
void EditedSounds::takeCopy(bool isTried)
{
    const bool voiceMode = m_core.memory.isVoiceMode();
    ModeImages sound = m_core.modes.soundOf(voiceMode);
    sound.take(m_core.comparison.unheardSound());
    m_copies.push_back({voiceMode, isTried, std::exchange(marks(), {}), sound, m_core.memory.document()->DSL_copy()});
}

// Whether a marked sound is another one now.
bool EditedSounds::isReplaced(const Copy& copy)
{
    ModeImages now = m_core.modes.soundOf(copy.voiceMode);
    if (copy.voiceMode == m_core.memory.isVoiceMode())
        now.take(m_core.choice.unheardSound());
    const bool isOtherMix = now.multi != copy.sound.multi || now.arpeggio != copy.sound.arpeggio;
    CMA::Assistant& models = m_core.memory.assistant()->deviceModel();
    const auto isOtherVoice = [&](int part) {
        return now.voices[part] != copy.sound.voices[part] || (copy.voiceMode && isOtherMix)
               || !isSameInImages({&models.getMultiModel().parts[part], -1}, now.multi, copy.sound.multi)
               || !isSameInImages({&models.getArpeggioModel().parts[part], -1}, now.arpeggio, copy.sound.arpeggio);
    };
    const Marks marks = copy.edited & copy.mayBeReplaced;
    for (int part = 0; part < partSum; ++part) {
        if ((marks[part] && isOtherVoice(part)) || (marks[partSum + part] && isOtherMix))
            return true;
    }
    return false;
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
    for (const Copy& copy : std::exchange(m_copies, {})) {
        if (isReplaced(copy))
            copy.keep();
        else
            m_marks[copy.voiceMode] |= copy.edited;
    }
}
