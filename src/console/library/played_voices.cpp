#include "console/library/played_voices.h"

#include <algorithm>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/image_values.h"
#include "console/assistants/voice_slot.h"
#include "console/library/editor_core.h"
#include "console/name_map/update_pause.h"

namespace {

constexpr ValueAddress nameAddress{"kVoiceCommon/kName"};

bool isSameVoice(QByteArray one, QByteArray other, const TMemLeaf& name)
{
    if (one.size() != other.size())
        return false; // A compare takes images of any size.
    for (QByteArray* voice : {&one, &other}) {
        if (!voice->isEmpty())
            setImageText(name, imageText(name, *voice), *voice);
    }
    return one == other;
}

// What voice mode plays: the voice, and behind it the effects and the arpeggio that are stored with it.
QByteArray playedAlone(const ModeImages& sound, CMA::Assistant& models)
{
    if (sound.multi.isEmpty())
        return {};
    QByteArray played = sound.voices[0];
    const auto append = [&](ModelSrv::ModelPart& block, const QByteArray& image) {
        played += image.mid(placeInImage({&block, -1}), block.getImageSize(ModelSrv::ModelPartIndex_All));
    };
    auto& multi = models.getMultiModel();
    auto& arpeggio = models.getArpeggioModel();
    append(multi.reverb, sound.multi);
    append(multi.chorus, sound.multi);
    append(multi.parts[0].eq, sound.multi);
    append(arpeggio.common, sound.arpeggio);
    append(arpeggio.parts[0], sound.arpeggio);
    return played;
}

} // namespace

PlayedVoices::PlayedVoices(EditorCore& core) : m_core(core), m_memory(core.memory) {}

// Returns the sounds of a mode that are kept beside the one that is heard: those of compares, the one from before a
// choice, and that of a hidden mode.
std::vector<ModeImages*> PlayedVoices::soundsBeside(bool voiceMode)
{
    std::vector<ModeImages*> sounds = m_core.comparison.soundsOf(voiceMode);
    if (voiceMode != m_core.modes.isVoiceMode())
        sounds.push_back(&m_core.modes.hidden());
    std::ranges::copy(m_core.choice.soundsOf(voiceMode), std::back_inserter(sounds));
    std::erase_if(sounds, [](const ModeImages* sound) { return sound->multi.isEmpty(); });
    return sounds;
}

std::vector<ModeImages*> PlayedVoices::soundsBeside()
{
    std::vector<ModeImages*> sounds = soundsBeside(false);
    std::ranges::copy(soundsBeside(true), std::back_inserter(sounds));
    return sounds;
}

bool PlayedVoices::isPlayed(const ProgramOfPart& program)
{
    const std::vector<ModeImages*> beside = soundsBeside();
    for (int part = 0; part < partSum; ++part) {
        const auto isIn = [&](const ModeImages* sound) { return m_core.programs.in(sound->multi, part) == program; };
        if (m_core.programs.of(part) == program || std::ranges::any_of(beside, isIn))
            return true;
    }
    return false;
}

bool PlayedVoices::replace(const ProgramOfPart& program, const std::function<bool()>& write)
{
    return replace({program}, false, write);
}

bool PlayedVoices::replace(std::vector<ProgramOfPart> programs, bool byTransfer, const std::function<bool()>& write)
{
    const std::lock_guard lock(*m_memory.mutex());
    // Only voices that a part plays need marks. Without the others, a bank is imported twice as fast.
    std::erase_if(programs, [this](const ProgramOfPart& program) { return !isPlayed(program); });
    const auto storedVoices = [&] {
        std::vector<ModeImages> voices;
        for (const ProgramOfPart& program : programs) {
            int bank = -1;
            QByteArray content;
            m_memory.bankIndexFromBankSelect(program[0], program[1], &bank);
            m_memory.readContentData(&content, bank, program[2]);
            voices.push_back(m_memory.assistant()->soundOfContent(ByteImage(content.begin(), content.end())));
        }
        return voices;
    };
    const std::vector<ModeImages> before = storedVoices();
    const bool isWritten = write();
    const std::vector<ModeImages> now = storedVoices();
    for (std::size_t i = 0; i < programs.size(); ++i) {
        for (const bool voiceMode : {false, true})
            markPlayers(programs[i], before[i], now[i], voiceMode, byTransfer);
    }
    return isWritten;
}

// Marks the parts that play this program: they count as edited if their voice differs from the one that is stored now.
// After a transfer, unedited parts that played another version before stay unmarked.
void PlayedVoices::markPlayers(const ProgramOfPart& program, const ModeImages& before, const ModeImages& now,
                               bool voiceMode, bool byTransfer)
{
    const TMemLeaf name = m_memory.leafFromAddress(nameAddress.element, nameAddress.parameter, 0);
    const auto played = [&](const ModeImages& sound, int part) {
        return voiceMode ? playedAlone(sound, m_memory.assistant()->deviceModel()) : sound.voices[part];
    };
    const QByteArray replaced = played(before, 0);
    const QByteArray stored = played(now, 0);
    if (isSameVoice(replaced, stored, name))
        return;
    const int parts = voiceMode ? 1 : partSum;
    const auto mark = [&](ModeImages& sound, bool isPlayed) {
        for (int part = 0; part < parts; ++part) {
            if (m_core.programs.in(sound.multi, part) != program)
                continue;
            const QByteArray own = played(sound, part);
            int& isEdited = sound.voiceEditFlags[part];
            if (!byTransfer || isEdited != 0 || isSameVoice(own, replaced, name))
                isEdited = !isSameVoice(own, stored, name);
            if (isEdited != 0 && isPlayed)
                m_core.edited.noteVoiceEdited(part, voiceMode); // It is stored nowhere any more.
        }
    };
    for (ModeImages* sound : soundsBeside(voiceMode))
        mark(*sound, sound == &m_core.modes.hidden());
    if (voiceMode != m_memory.isVoiceMode())
        return;
    if (m_core.modes.expectsSoundOfDevice())
        mark(m_core.modes.heardBefore(), false); // the end of the transfer brings these marks back
    ModeImages heard = m_core.modes.soundOf(voiceMode);
    mark(heard, true);
    for (int part = 0; part < parts; ++part)
        m_memory.setValue("kEditFlag/kVoice", heard.voiceEditFlags[part], part);
}

// Compares the part's reference, not what is heard, so that edits make no difference.
bool PlayedVoices::isOtherVersion(int part, const VoiceSlot& place)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (slotOfPart(m_memory, part) != place)
        return false;
    CMA::Assistant& models = m_memory.assistant()->deviceModel();
    const ModeImages stored = m_memory.assistant()->soundOfContent(m_core.banks.voice(place).data);
    const TMemLeaf name = m_memory.leafFromAddress(nameAddress.element, nameAddress.parameter, 0);
    const ModeImages& reference = m_core.comparison.voiceReferences();
    return m_memory.isVoiceMode() ? !isSameVoice(playedAlone(reference, models), playedAlone(stored, models), name)
                                  : !isSameVoice(reference.voices[part], stored.voices[0], name);
}

bool PlayedVoices::isSame(const QByteArray& voice, const QByteArray& other) const
{
    return isSameVoice(voice, other, m_memory.leafFromAddress(nameAddress.element, nameAddress.parameter, 0));
}

// Renames edited voices, too, but not those to which the user has given another name.
void PlayedVoices::rename(const ProgramOfPart& program, const QString& before, const QString& name)
{
    const auto renameIn = [&](QByteArray& voice, int part) {
        const TMemLeaf leaf =
            m_memory.leafFromAddress(nameAddress.element, nameAddress.parameter, static_cast<short>(part));
        if (!voice.isEmpty() && imageText(leaf, voice) == m_memory.deviceText(before))
            setImageText(leaf, m_memory.deviceText(name), voice);
    };
    const SoundHashes heardBefore = m_core.device.heard();
    const SoundHashes beforeChoice = m_core.choice.hashesBefore();

    for (int part = 0; part < (m_memory.isVoiceMode() ? 1 : partSum); ++part) {
        QString played;
        m_memory.MAPI_getStringParam(nameAddress.element, nameAddress.parameter, static_cast<short>(part), played);
        const SwitchedOff marksStay(m_memory.afterChange().marksEdits);
        if (m_core.programs.of(part) == program && played.trimmed() == before)
            m_memory.MAPI_setStringParam(nameAddress.element, nameAddress.parameter, static_cast<short>(part), name);
    }
    const auto renameVoices = [&](ModeImages& sound, const QByteArray& multi) {
        for (int part = 0; part < partSum; ++part) {
            if (m_core.programs.in(multi, part) == program)
                renameIn(sound.voices[part], part);
        }
    };
    for (ModeImages* sound : soundsBeside())
        renameVoices(*sound, sound->multi);
    if (const QByteArray multi = m_core.modes.soundOf(false).multi; !multi.isEmpty())
        renameVoices(m_core.comparison.partReferences(), multi);
    m_core.choice.renameReference(program, renameIn);

    m_core.device.noteRenamed(heardBefore);
    m_core.choice.noteRenamed(beforeChoice);
}
