#include "console/library/sound_choice.h"

#include <algorithm>
#include <tuple>

#include "cma/assistant/assistant.h"
#include "console/assistants/image_values.h"
#include "console/editing/part_voice_parameters.h"
#include "console/library/editor_core.h"
#include "console/name_map/update_pause.h"
#include "memapi/param_info.h"

namespace {

constexpr ValueAddress phraseNumber{"kVoiceAuditionParam16/kPhraseNumber"};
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

struct SoundChoice::State {
    // Voices and arpeggio types replace the part's voice. So does a waveform when the device has stored the voice with
    // it as another one.
    bool replacesVoice() const
    {
        using enum ZebIMemAPI::Choice;
        return kind == Voice || kind == ArpeggioType || (kind == Waveform && program != ownProgram);
    }

    ZebIMemAPI::Choice kind = ZebIMemAPI::Choice::Voice;
    int part = 0;
    bool voiceMode = false;

    std::optional<ProgramOfPart> program{}; // that the part plays with it; none until the device has told
    QByteArray heardBeforeFetch{};          // since then the device sends sounds, which can be others

    ProgramOfPart ownProgram{};
    int ownPhrase = 0;
    ModeImages own{};
    ModeImages reference{}; // of compares
    SoundHashes storedInDevice{};
    int multiMark = 0; // as edited
    unsigned char multiMarkOfModel = 0;
    QByteArray document{}; // while nothing of it counted as edited

    std::unique_ptr<QBuffer> undoStep{}; // back to what was there before, if one step can do that
    unsigned firstNumber = 0;            // of the undo steps since then
};

SoundChoice::SoundChoice(EditorCore& core) : m_core(core), m_memory(core.memory) {}

SoundChoice::~SoundChoice() = default;

HRESULT SoundChoice::begin(ZebIMemAPI::Choice kind, int part, std::unique_ptr<QBuffer> step)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (isOn() && m_choice->kind == kind && m_choice->part == part)
        return S_OK; // what is there now is the choice before
    keep();
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    auto choice = std::make_unique<State>(State{.kind = kind, .part = part, .voiceMode = m_memory.isVoiceMode()});
    if (m_memory.getMultiData(&choice->own.multi) < S_OK || m_memory.getArpeggioData(&choice->own.arpeggio) < S_OK
        || m_memory.getPartVoiceData(&choice->own.voices[part], part) < S_OK)
        return E_FAIL;
    choice->own.voiceEditFlags[part] = m_memory.value("kEditFlag/kVoice", part);
    choice->multiMark = m_memory.value("kEditFlag/kMulti");
    choice->multiMarkOfModel = modelMark(*m_memory.assistant()).getValue(modelMarkIndex);
    if (m_memory.value("kEditFlag/kAll") == 0)
        m_memory.saveDocumentData(&choice->document);
    choice->storedInDevice = m_core.device.stored();
    choice->ownPhrase = m_memory.value(phraseNumber, part);
    choice->program = choice->ownProgram = m_core.programs.of(part);
    choice->reference = m_core.comparison.voices();
    choice->undoStep = std::move(step);
    choice->firstNumber = m_core.undoSteps.nextNumber();
    m_choice = std::move(choice);
    return S_OK;
}

HRESULT SoundChoice::playVoice(int part, const ProgramOfPart& program)
{
    const HRESULT begun = begin(ZebIMemAPI::Choice::Voice, part, {});
    return begun < S_OK ? begun : play(part, program);
}

HRESULT SoundChoice::playOwnProgram()
{
    std::unique_lock lock(*m_memory.mutex());
    if (!isOn() || m_choice->kind != ZebIMemAPI::Choice::Voice)
        return S_FALSE;
    const int part = m_choice->part;
    const ProgramOfPart program = m_choice->ownProgram;
    lock.unlock();
    return play(part, program);
}

// A device that does not answer may play either voice. In doubt, people get their own voice back.
HRESULT SoundChoice::play(int part, const ProgramOfPart& program)
{
    const auto setProgram = [this](const std::optional<ProgramOfPart>& played) {
        const std::lock_guard lock(*m_memory.mutex());
        if (m_choice) // nobody has ended it meanwhile
            m_choice->program = played;
    };
    setProgram({});
    const HRESULT result = m_core.programs.change(part, program, true, false);
    if (result >= S_OK)
        setProgram(m_core.programs.of(part));
    return result;
}

void SoundChoice::followVoiceOfArpeggio(int part)
{
    if (m_choice && m_choice->kind == ZebIMemAPI::Choice::ArpeggioType && m_choice->part == part)
        m_choice->program = m_core.programs.of(part);
}

// The device has stored the part's voice, which is played from there now.
void SoundChoice::playStoredVoice(int part, const ProgramOfPart& program)
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isChoice = isOn() && m_choice->part == part;
    QByteArray settings; // of the part, which the voice has not all of
    m_memory.getPartVoiceParams(&settings, part);
    m_core.programs.change(part, program, false, false);
    m_memory.setPartVoiceParams(settings, part);
    if (isChoice)
        m_choice->program = m_core.programs.of(part);
}

void SoundChoice::beginFetch()
{
    if (isOn())
        m_choice->heardBeforeFetch = heardOfPart(m_choice->part);
}

// The sound from before the fetch is forgotten, because whatever is tried out from now on differs from it.
void SoundChoice::endFetch()
{
    if (isOn())
        m_choice->heardBeforeFetch.clear();
    else
        m_choice.reset();
}

QByteArray SoundChoice::heardOfPart(int part)
{
    QByteArray multi;
    QByteArray voice;
    m_memory.getMultiData(&multi);
    m_memory.getPartVoiceData(&voice, part);
    return multi + voice;
}

bool SoundChoice::isOn()
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_choice && m_choice->voiceMode == m_memory.isVoiceMode()
           && (!m_choice->program || m_choice->program == m_core.programs.of(m_choice->part))
           && (m_choice->heardBeforeFetch.isEmpty() || m_choice->heardBeforeFetch == heardOfPart(m_choice->part));
}

void SoundChoice::keep()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (isOn()) { // else a step would change what somebody has chosen elsewhere
        if (m_choice->undoStep)
            m_memory.MAPI_pushUndoObject(m_choice->undoStep.release());
        else
            m_memory.MAPI_flushUndoBuffers();
    }
    m_choice.reset();
}

HRESULT SoundChoice::giveUp()
{
    const std::lock_guard lock(*m_memory.mutex());
    const ModeImages own = soundBefore();
    const SoundHashes stored = storedBefore();
    const std::unique_ptr<State> choice = std::exchange(m_choice, nullptr);
    if (!choice || own.voices[choice->part].isEmpty())
        return S_FALSE;
    QByteArray saved; // what is heard, if nothing of it counts as edited any more
    if (m_memory.value("kEditFlag/kAll") == 0)
        m_memory.saveDocumentData(&saved);
    const HRESULT result = bringBack(*choice, own);
    m_core.device.setStored(stored);
    bringMarksBack(*choice, saved);
    return result;
}

// What was edited beside a library has gone with its choice.
void SoundChoice::dropUndoSteps(const State& choice)
{
    const auto isReplaced = [&](const TParamInfo& value) {
        if (choice.replacesVoice())
            return isOfArpeggio(value.element)
                   || isSoundOfPart(m_memory, ValueAddress(value.element, value.parameter), value.channel, choice.part);
        const TMemLeaf leaf = m_memory.leafFromAddress(value.element, value.parameter, value.channel);
        return m_memory.assistant()->partOfVoiceModel(leaf.node) == choice.part;
    };
    m_core.undoSteps.drop(isReplaced, choice.firstNumber);
}

HRESULT SoundChoice::bringBack(const State& choice, const ModeImages& own)
{
    const int part = choice.part;
    if (choice.kind == ZebIMemAPI::Choice::Phrase)
        return m_memory.setValue(phraseNumber, choice.ownPhrase, part);

    const UpdatePause quietPages(m_memory);
    const SwitchedOff marksStay(m_memory.afterChange().marksEdits);
    const HRESULT result = m_memory.setPartVoiceData(own.voices[part], part);
    if (choice.replacesVoice()) {
        m_memory.setArpeggioData(own.arpeggio);
        m_memory.setMultiData(own.multi);
    }
    dropUndoSteps(choice);
    if (choice.voiceMode)
        m_core.comparison.setVoices(choice.reference);
    else
        m_core.comparison.setPartCompareData(part, choice.reference.voices[part]);
    return result;
}

// The marks of edits come back for what has not been edited otherwise meanwhile.
void SoundChoice::bringMarksBack(const State& choice, const QByteArray& saved)
{
    ModeImages now;
    m_memory.getMultiData(&now.multi);
    m_memory.getArpeggioData(&now.arpeggio);
    m_memory.getPartVoiceData(&now.voices[0], choice.part);
    if (now.voices[0] == choice.own.voices[choice.part])
        m_memory.setValue("kEditFlag/kVoice", choice.own.voiceEditFlags[choice.part], choice.part);
    if (now.multi == choice.own.multi && now.arpeggio == choice.own.arpeggio) {
        m_memory.setValue("kEditFlag/kMulti", choice.multiMark);
        modelMark(*m_memory.assistant()).setValue(choice.multiMarkOfModel, modelMarkIndex, false);
    }
    QByteArray document;
    m_memory.saveDocumentData(&document);
    if (!saved.isEmpty())
        m_memory.setValue("kEditFlag/kAll", document != saved);
    else if (!choice.document.isEmpty() && document == choice.document)
        m_memory.setValue("kEditFlag/kAll", 0);
}

// What the device has stored of the sound from before.
SoundHashes SoundChoice::storedBefore()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isOn())
        return m_core.device.stored();
    SoundHashes stored = m_core.device.stored();
    stored.take(KnownDevice::voice(m_choice->part, m_choice->voiceMode), m_choice->storedInDevice);
    return stored;
}

// Edits beside the choice stay, as far as the choice has not replaced them.
ModeImages SoundChoice::soundBefore()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isOn())
        return {};
    const auto& [kind, part, own] = std::tie(m_choice->kind, m_choice->part, m_choice->own);
    if (m_choice->replacesVoice() && m_choice->voiceMode)
        return own;

    ModeImages images;
    images.voices[part] = own.voices[part];
    const auto leafOf = [&](ValueAddress address) {
        return m_memory.leafFromAddress(address.element, address.parameter, static_cast<short>(part));
    };
    if (kind == ZebIMemAPI::Choice::Phrase) {
        m_memory.getPartVoiceData(&images.voices[part], part);
        copyImageValue(leafOf(phraseNumber), own.voices[part], images.voices[part]);
    }
    if (!m_choice->replacesVoice())
        return images;

    m_memory.getMultiData(&images.multi);
    for (const ValueAddress address : programAddresses)
        copyImageValue(leafOf(address), own.multi, images.multi);
    for (const ValueAddress address : partVoiceParameters)
        copyImageValue(leafOf(address), own.multi, images.multi);
    images.arpeggio = own.arpeggio;
    if (kind == ZebIMemAPI::Choice::Voice) { // which brings only those of its part
        m_memory.getArpeggioData(&images.arpeggio);
        const qsizetype isArpeggioOn = placeInImage(leafOf(arpeggioSwitch));
        const TMemLeaf count = m_memory.leafFromAddress(arpeggiosOn.element, arpeggiosOn.parameter, 0);
        images.arpeggio[placeInImage(count)] += own.arpeggio[isArpeggioOn] - images.arpeggio[isArpeggioOn];
        for (const ValueAddress address : {arpeggioSwitch, arpeggioTypes})
            copyImageValue({leafOf(address).node, -1}, own.arpeggio, images.arpeggio);
    }
    return images;
}

// One window can compare while another one has a library open.
ModeImages SoundChoice::ownSound()
{
    const std::lock_guard lock(*m_memory.mutex());
    ModeImages compared = m_core.comparison.ownSound();
    if (!compared.multi.isEmpty() || !isOn())
        return compared;
    ModeImages own = soundBefore();
    for (std::size_t part = 0; part < own.voices.size(); ++part) {
        if (!compared.voices[part].isEmpty())
            own.voices[part] = compared.voices[part];
    }
    return own;
}

std::vector<ModeImages*> SoundChoice::soundsOf(bool voiceMode)
{
    return m_choice && m_choice->voiceMode == voiceMode ? std::vector{&m_choice->own} : std::vector<ModeImages*>();
}

void SoundChoice::renameReference(const ProgramOfPart& program,
                                  const std::function<void(QByteArray& voice, int part)>& rename)
{
    if (m_choice && m_choice->ownProgram == program)
        rename(m_choice->reference.voices[m_choice->part], m_choice->part);
}

SoundHashes SoundChoice::hashesBefore()
{
    return m_choice ? m_core.device.hashesWith(m_choice->own) : SoundHashes();
}

void SoundChoice::noteRenamed(const SoundHashes& before)
{
    if (m_choice)
        KnownDevice::renameStored(m_choice->storedInDevice, before, hashesBefore());
}
