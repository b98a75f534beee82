#include <algorithm>
#include <tuple>

#include "cma/assistant/assistant.h"
#include "console/assistants/image_values.h"
#include "console/editing/part_voice_parameters.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/update_pause.h"
#include "memapi/param_info.h"

// What people try out in a library is heard at once. Until they keep it, the sound from before is still their own: a
// project holds that one, and it comes back when the choice is given up. When the part plays anything else, somebody
// has chosen that elsewhere, and nothing comes back.

namespace {

constexpr ValueAddress phraseNumber{"kVoiceAuditionParam16/kPhraseNumber"};
constexpr ValueAddress programAddresses[] = {"kMultiPartVoice/kBankSelectMsb", "kMultiPartVoice/kBankSelectLsb",
                                             "kMultiPartVoice/kProgramNumber"};
constexpr ValueAddress arpeggioSwitch{"kArpeggioPartParam8/kSwitch"};
constexpr ValueAddress arpeggiosOn{"kArpeggioCommonFlagParam8/kCounter"};
constexpr ValueAddress arpeggioTypes{"kArpeggioPartParam16/kAssignTypeSf1"};

// The device model marks an edited multi, too, and documents hold that.
constexpr unsigned modelMarkIndex = CMA::AdditionalMultiParam8::kModeEditCompare;

auto& modelMark(ZebAssistant& assistant)
{
    return assistant.deviceModel().getAdditionalModel().multi.param8;
}

} // namespace

ProgramOfPart EditorMemory::programOfPart(int part)
{
    return {value(programAddresses[0], part), value(programAddresses[1], part), value(programAddresses[2], part)};
}

ProgramOfPart EditorMemory::programIn(const QByteArray& multi, int part)
{
    ProgramOfPart program;
    std::ranges::transform(programAddresses, program.begin(), [&](ValueAddress address) {
        const TMemLeaf leaf = leafFromAddress(address.element, address.parameter, static_cast<short>(part));
        return static_cast<unsigned char>(multi[placeInImage(leaf)]);
    });
    return program;
}

HRESULT EditorMemory::beginChoice(Choice kind, int part, std::unique_ptr<QBuffer> step)
{
    const std::lock_guard lock(*mutex());
    if (hasChoice() && m_choice->kind == kind && m_choice->part == part)
        return S_OK; // what is there now is the choice before
    keepChoice();
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    ChoiceState choice{.kind = kind, .part = part, .voiceMode = isVoiceMode()};
    if (getMultiData(&choice.own.multi) < S_OK || getArpeggioData(&choice.own.arpeggio) < S_OK
        || getPartVoiceData(&choice.own.voices[part], part) < S_OK)
        return E_FAIL;
    choice.own.voiceEditFlags[part] = value("kEditFlag/kVoice", part);
    choice.multiMark = value("kEditFlag/kMulti");
    choice.multiMarkOfModel = modelMark(*assistant()).getValue(modelMarkIndex);
    if (value("kEditFlag/kAll") == 0)
        saveDocumentData(&choice.document);
    choice.storedInDevice = m_knownDevice->stored();
    choice.ownPhrase = value(phraseNumber, part);
    choice.program = choice.ownProgram = programOfPart(part);
    choice.reference = m_comparison.voices();
    choice.undoStep = std::move(step);
    choice.firstNumber = m_undoSteps.nextNumber();
    m_choice = std::move(choice);
    return S_OK;
}

HRESULT EditorMemory::chooseVoice(int part, int msb, int lsb, int program)
{
    const HRESULT begun = beginChoice(Choice::Voice, part, {});
    return begun < S_OK ? begun : playForChoice(part, {msb, lsb, program});
}

HRESULT EditorMemory::playOwnProgram()
{
    std::unique_lock lock(*mutex());
    if (!hasChoice() || m_choice->kind != Choice::Voice)
        return S_FALSE;
    const int part = m_choice->part;
    const ProgramOfPart program = m_choice->ownProgram;
    lock.unlock();
    return playForChoice(part, program);
}

// A device that does not answer may play either voice. In doubt, people get their own voice back.
HRESULT EditorMemory::playForChoice(int part, const ProgramOfPart& program)
{
    const auto setProgram = [this](const std::optional<ProgramOfPart>& played) {
        const std::lock_guard lock(*mutex());
        if (m_choice) // nobody has ended it meanwhile
            m_choice->program = played;
    };
    setProgram({});
    const HRESULT result = changePartProgram(part, program[0], program[1], program[2], true, false);
    if (result >= S_OK)
        setProgram(programOfPart(part));
    return result;
}

void EditorMemory::followVoiceOfArpeggio(int part)
{
    if (m_choice && m_choice->kind == Choice::ArpeggioType && m_choice->part == part)
        m_choice->program = programOfPart(part);
}

// The device has stored the part's voice, which is played from there now.
void EditorMemory::playStoredVoice(int part, const ProgramOfPart& program)
{
    const std::lock_guard lock(*mutex());
    const bool isChoice = hasChoice() && m_choice->part == part;
    QByteArray settings; // of the part, which the voice has not all of
    getPartVoiceParams(&settings, part);
    changePartProgram(part, program[0], program[1], program[2], false, false);
    setPartVoiceParams(settings, part);
    if (isChoice)
        m_choice->program = programOfPart(part);
}

void EditorMemory::beginFetch()
{
    if (hasChoice())
        m_choice->heardBeforeFetch = heardOfPart(m_choice->part);
}

// The sound from before the fetch is forgotten, because whatever is tried out from now on differs from it.
void EditorMemory::endFetch()
{
    if (hasChoice())
        m_choice->heardBeforeFetch.clear();
    else
        m_choice.reset();
}

QByteArray EditorMemory::heardOfPart(int part)
{
    QByteArray multi;
    QByteArray voice;
    getMultiData(&multi);
    getPartVoiceData(&voice, part);
    return multi + voice;
}

bool EditorMemory::hasChoice()
{
    const std::lock_guard lock(*mutex());
    return m_choice && m_choice->voiceMode == isVoiceMode()
           && (!m_choice->program || m_choice->program == programOfPart(m_choice->part))
           && (m_choice->heardBeforeFetch.isEmpty() || m_choice->heardBeforeFetch == heardOfPart(m_choice->part));
}

void EditorMemory::keepChoice()
{
    const std::lock_guard lock(*mutex());
    if (hasChoice()) { // else a step would change what somebody has chosen elsewhere
        if (m_choice->undoStep)
            MAPI_pushUndoObject(m_choice->undoStep.release());
        else
            MAPI_flushUndoBuffers();
    }
    m_choice.reset();
}

HRESULT EditorMemory::giveUpChoice()
{
    const std::lock_guard lock(*mutex());
    const ModeImages own = imagesBeforeChoice();
    const KnownDevice::Hashes stored = storedBeforeChoice();
    const std::optional<ChoiceState> choice = std::exchange(m_choice, std::nullopt);
    if (!choice || own.voices[choice->part].isEmpty())
        return S_FALSE;
    const HRESULT result = bringBack(*choice, own);
    m_knownDevice->setStored(stored);
    bringMarksBack(*choice);
    return result;
}

// What was edited beside a library has gone with its choice.
void EditorMemory::dropUndoStepsOfChoice(const ChoiceState& choice)
{
    const auto isReplaced = [&](const TParamInfo& value) {
        if (choice.replacesVoice())
            return isOfArpeggio(value.element)
                   || isSoundOfPart(*this, ValueAddress(value.element, value.parameter), value.channel, choice.part);
        const TMemLeaf leaf = leafFromAddress(value.element, value.parameter, value.channel);
        return assistant()->partOfVoiceModel(leaf.node) == choice.part;
    };
    m_undoSteps.drop(isReplaced, choice.firstNumber);
}

HRESULT EditorMemory::bringBack(const ChoiceState& choice, const ModeImages& own)
{
    const int part = choice.part;
    if (choice.kind == Choice::Phrase)
        return setValue(phraseNumber, choice.ownPhrase, part);

    const UpdatePause quietPages(*this);
    const SwitchedOff marksStay(afterChange().marksEdits);
    const HRESULT result = setPartVoiceData(own.voices[part], part);
    if (choice.replacesVoice()) {
        setArpeggioData(own.arpeggio);
        setMultiData(own.multi);
    }
    dropUndoStepsOfChoice(choice);
    if (choice.voiceMode)
        m_comparison.voices() = choice.reference;
    else
        m_comparison.voices().voices[part] = choice.reference.voices[part];
    return result;
}

// The marks of edits come back for what has not been edited otherwise meanwhile.
void EditorMemory::bringMarksBack(const ChoiceState& choice)
{
    ModeImages now;
    getMultiData(&now.multi);
    getArpeggioData(&now.arpeggio);
    getPartVoiceData(&now.voices[0], choice.part);
    if (now.voices[0] == choice.own.voices[choice.part])
        setValue("kEditFlag/kVoice", choice.own.voiceEditFlags[choice.part], choice.part);
    if (now.multi == choice.own.multi && now.arpeggio == choice.own.arpeggio) {
        setValue("kEditFlag/kMulti", choice.multiMark);
        modelMark(*assistant()).setValue(choice.multiMarkOfModel, modelMarkIndex, false);
    }
    QByteArray document;
    if (!choice.document.isEmpty() && saveDocumentData(&document) && document == choice.document)
        setValue("kEditFlag/kAll", 0);
}

// What the device has stored of the sound from before.
KnownDevice::Hashes EditorMemory::storedBeforeChoice()
{
    const std::lock_guard lock(*mutex());
    if (!hasChoice())
        return m_knownDevice->stored();
    const DeviceBlocks chosen = KnownDevice::voice(m_choice->part, m_choice->voiceMode);
    return m_knownDevice->storedBut(chosen, m_choice->storedInDevice);
}

// Edits beside the choice stay, as far as the choice has not replaced them.
ModeImages EditorMemory::imagesBeforeChoice()
{
    const std::lock_guard lock(*mutex());
    if (!hasChoice())
        return {};
    const auto& [kind, part, own] = std::tie(m_choice->kind, m_choice->part, m_choice->own);
    if (m_choice->replacesVoice() && m_choice->voiceMode)
        return own;

    ModeImages images;
    images.voices[part] = own.voices[part];
    const auto leafOf = [&](ValueAddress address) {
        return leafFromAddress(address.element, address.parameter, static_cast<short>(part));
    };
    if (kind == Choice::Phrase) {
        getPartVoiceData(&images.voices[part], part);
        copyImageValue(leafOf(phraseNumber), own.voices[part], images.voices[part]);
    }
    if (!m_choice->replacesVoice())
        return images;

    getMultiData(&images.multi);
    for (const ValueAddress address : programAddresses)
        copyImageValue(leafOf(address), own.multi, images.multi);
    for (const ValueAddress address : partVoiceParameters)
        copyImageValue(leafOf(address), own.multi, images.multi);
    images.arpeggio = own.arpeggio;
    if (kind == Choice::Voice) { // which brings only those of its part
        getArpeggioData(&images.arpeggio);
        const qsizetype isOn = placeInImage(leafOf(arpeggioSwitch));
        const TMemLeaf count = leafFromAddress(arpeggiosOn.element, arpeggiosOn.parameter, 0);
        images.arpeggio[placeInImage(count)] += own.arpeggio[isOn] - images.arpeggio[isOn];
        for (const ValueAddress address : {arpeggioSwitch, arpeggioTypes})
            copyImageValue({leafOf(address).node, -1}, own.arpeggio, images.arpeggio);
    }
    return images;
}
