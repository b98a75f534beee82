#include <algorithm>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/image_values.h"
#include "console/device/known_device.h"
#include "console/frame/editor_memory.h"
#include "console/library/voice_change.h"
#include "console/name_map/update_pause.h"

// Parts go on with the voice that they have when another one takes its place in the user's banks, since people may have
// edited it. Only its name follows.

namespace {

constexpr ValueAddress nameAddress{"kVoiceCommon/kName"};

bool isSameVoice(QByteArray one, QByteArray other, const TMemLeaf& name)
{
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

// The sounds of a mode beside the one that is heard: while the other mode is shown, of compares, and from before a
// choice.
std::vector<ModeImages*> EditorMemory::soundsBeside(bool voiceMode)
{
    std::vector<ModeImages*> sounds = m_comparison.soundsOf(voiceMode);
    if (voiceMode != m_modes.isVoiceMode())
        sounds.push_back(&m_modes.hidden());
    if (m_choice && m_choice->voiceMode == voiceMode)
        sounds.push_back(&m_choice->own);
    std::erase_if(sounds, [](const ModeImages* sound) { return sound->multi.isEmpty(); });
    return sounds;
}

std::vector<ModeImages*> EditorMemory::soundsBeside()
{
    std::vector<ModeImages*> sounds = soundsBeside(false);
    std::ranges::copy(soundsBeside(true), std::back_inserter(sounds));
    return sounds;
}

bool EditorMemory::isPlayed(const ProgramOfPart& program)
{
    const std::vector<ModeImages*> beside = soundsBeside();
    for (int part = 0; part < partSum; ++part) {
        const auto isIn = [&](const ModeImages* sound) { return programIn(sound->multi, part) == program; };
        if (programOfPart(part) == program || std::ranges::any_of(beside, isIn))
            return true;
    }
    return false;
}

bool EditorMemory::replaceVoice(const ProgramOfPart& program, const std::function<bool()>& write)
{
    return replaceVoices({program}, false, write);
}

bool EditorMemory::replaceVoices(std::vector<ProgramOfPart> programs, bool byTransfer,
                                 const std::function<bool()>& write)
{
    const std::lock_guard lock(*mutex());
    // Nobody needs a mark for the others, and a bank is imported twice as fast.
    std::erase_if(programs, [this](const ProgramOfPart& program) { return !isPlayed(program); });
    const auto storedVoices = [&] {
        std::vector<ModeImages> voices;
        for (const ProgramOfPart& program : programs) {
            int bank = -1;
            QByteArray content;
            bankIndexFromBankSelect(program[0], program[1], &bank);
            readContentData(&content, bank, program[2]);
            voices.push_back(assistant()->soundOfContent(ByteImage(content.begin(), content.end())));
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

// They count as edited while they play another voice than the one that is stored there. To those that have played an
// older version anyway, a transfer brings no news.
void EditorMemory::markPlayers(const ProgramOfPart& program, const ModeImages& before, const ModeImages& now,
                               bool voiceMode, bool byTransfer)
{
    const TMemLeaf name = leafFromAddress(nameAddress.element, nameAddress.parameter, 0);
    const auto played = [&](const ModeImages& sound, int part) {
        return voiceMode ? playedAlone(sound, assistant()->deviceModel()) : sound.voices[part];
    };
    const QByteArray replaced = played(before, 0);
    const QByteArray stored = played(now, 0);
    if (isSameVoice(replaced, stored, name))
        return;
    const int parts = voiceMode ? 1 : partSum;
    const auto mark = [&](ModeImages& sound) {
        for (int part = 0; part < parts; ++part) {
            if (programIn(sound.multi, part) != program)
                continue;
            const QByteArray own = played(sound, part);
            int& isEdited = sound.voiceEditFlags[part];
            if (!byTransfer || isEdited != 0 || isSameVoice(own, replaced, name))
                isEdited = !isSameVoice(own, stored, name);
        }
    };
    for (ModeImages* sound : soundsBeside(voiceMode))
        mark(*sound);
    if (voiceMode != isVoiceMode())
        return;
    if (m_modes.expectsSoundOfDevice())
        mark(m_modes.heardBeforeDevice->images); // which its end brings back
    ModeImages heard = m_modes.soundOf(voiceMode);
    mark(heard);
    for (int part = 0; part < parts; ++part)
        setValue("kEditFlag/kVoice", heard.voiceEditFlags[part], part);
}

// Whatever was edited since, the part has begun with the device's version of that voice.
bool EditorMemory::playsOtherVersion(int part, const VoiceSlot& place)
{
    const std::lock_guard lock(*mutex());
    if (slotOfPart(*this, part) != place)
        return false;
    CMA::Assistant& models = assistant()->deviceModel();
    const ModeImages stored = assistant()->soundOfContent(m_banks.voice(place).data);
    const TMemLeaf name = leafFromAddress(nameAddress.element, nameAddress.parameter, 0);
    return isVoiceMode() ? !isSameVoice(playedAlone(m_comparison.voices(), models), playedAlone(stored, models), name)
                         : !isSameVoice(m_comparison.voices().voices[part], stored.voices[0], name);
}

HRESULT EditorMemory::renameVoice(int bankIndex, int program, const QString& name)
{
    int msb = 0;
    int lsb = 0;
    if (!isUserBank(bankIndex) || !CMA::isVoice(bankIndex, program)
        || bankSelectFromBankIndex(bankIndex, &msb, &lsb) < S_OK || !fetchMissingVoice({bankIndex, program}))
        return E_FAIL;
    QByteArray voice;
    readContentData(&voice, bankIndex, program);
    if (const HRESULT allowed = mayReplaceVoices({{{bankIndex, program}, {name.toLatin1(), voice}}}); allowed != S_OK)
        return allowed;
    {
        const std::lock_guard lock(*mutex());
        QString before;
        voiceName(bankIndex, program, &before);
        if (!assistant()->renameVoice(deviceText(name), bankIndex, program))
            return E_FAIL;
        renameInParts({msb, lsb, program}, before.section(':', -1).trimmed(), name);
    }
    userVoiceWritten(bankIndex, program);
    return S_OK;
}

// Whatever was edited in them since. A voice that people have given another name keeps that.
void EditorMemory::renameInParts(const ProgramOfPart& program, const QString& before, const QString& name)
{
    const auto rename = [&](QByteArray& voice, int part) {
        const TMemLeaf leaf = leafFromAddress(nameAddress.element, nameAddress.parameter, static_cast<short>(part));
        if (!voice.isEmpty() && imageText(leaf, voice) == deviceText(before))
            setImageText(leaf, deviceText(name), voice);
    };
    KnownDevice& device = *m_knownDevice;
    const KnownDevice::Hashes heardBefore = device.heard();
    const KnownDevice::Hashes ownBefore = m_choice ? device.hashesWith(m_choice->own) : heardBefore;

    for (int part = 0; part < (isVoiceMode() ? 1 : partSum); ++part) {
        QString played;
        MAPI_getStringParam(nameAddress.element, nameAddress.parameter, static_cast<short>(part), played);
        const SwitchedOff marksStay(afterChange().marksEdits);
        if (programOfPart(part) == program && played.trimmed() == before)
            MAPI_setStringParam(nameAddress.element, nameAddress.parameter, static_cast<short>(part), name);
    }
    for (ModeImages* sound : soundsBeside()) {
        for (int part = 0; part < partSum; ++part) {
            if (programIn(sound->multi, part) == program)
                rename(sound->voices[part], part);
        }
    }
    const QByteArray multi = m_modes.soundOf(false).multi;
    for (int part = 0; part < partSum; ++part) {
        if (!multi.isEmpty() && programIn(multi, part) == program)
            rename(m_comparison.partVoices().voices[part], part);
    }
    if (m_choice && m_choice->ownProgram == program)
        rename(m_choice->reference.voices[m_choice->part], m_choice->part);

    device.noteRenamed(heardBefore);
    if (m_choice)
        device.replaceStored(m_choice->storedInDevice, ownBefore, device.hashesWith(m_choice->own));
}
