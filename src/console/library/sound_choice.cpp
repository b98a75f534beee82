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
constexpr ValueAddress takesArpeggio{"kMultiPartParam8/kVoiceToArpTypeSwitch"};
constexpr ValueAddress arpeggioSwitch{"kArpeggioPartParam8/kSwitch"};
constexpr ValueAddress arpeggiosOn{"kArpeggioCommonFlagParam8/kCounter"};
constexpr ValueAddress arpeggioTypes{"kArpeggioPartParam16/kAssignTypeSf1"};

} // namespace

struct SoundChoice::State {
    // True for voices and arpeggio types. Also true for a waveform if the device has stored the voice with it in
    // another place, from which the part plays it now.
    bool replacesVoice() const
    {
        using enum ZebIMemAPI::Choice;
        return kind == Voice || kind == ArpeggioType || (kind == Waveform && program != ownProgram);
    }

    ZebIMemAPI::Choice kind = ZebIMemAPI::Choice::Voice;
    int part = 0;
    bool voiceMode = false;

    std::optional<ProgramOfPart> program{}; // the part's program with the choice; none until the device has answered
    QByteArray multiBeforeFetch{};          // multiBefore() when the device began to send sounds; empty after that

    ProgramOfPart ownProgram{};
    int ownPhrase = 0;
    ModeImages own{};
    ModeImages reference{}; // for compares
    SoundHashes storedInDevice{};
    int multiMark = 0; // edit flag of the multi
    unsigned char multiMarkOfModel = 0;

    std::unique_ptr<QBuffer> undoStep{}; // brings back what was there before, if one step can do that
    unsigned firstNumber = 0;            // number of the first undo step since then
};

SoundChoice::SoundChoice(EditorCore& core) : m_core(core), m_memory(core.memory) {}

SoundChoice::~SoundChoice() = default;

HRESULT SoundChoice::begin(ZebIMemAPI::Choice kind, int part, std::unique_ptr<QBuffer> step)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (isOn() && m_choice->kind == kind && m_choice->part == part)
        return S_OK; // the user tries out the next sound of the same library
    keep();
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    m_core.edited.copyBeforeTrial();
    auto choice = std::make_unique<State>(State{.kind = kind, .part = part, .voiceMode = m_memory.isVoiceMode()});
    if (m_memory.getMultiData(&choice->own.multi) < S_OK || m_memory.getArpeggioData(&choice->own.arpeggio) < S_OK
        || m_memory.getPartVoiceData(&choice->own.voices[part], part) < S_OK)
        return E_FAIL;
    choice->own.voiceEditFlags[part] = m_memory.value("kEditFlag/kVoice", part);
    choice->multiMark = m_memory.value("kEditFlag/kMulti");
    choice->multiMarkOfModel = m_memory.assistant()->multiMark();
    choice->storedInDevice = m_core.device.stored();
    choice->ownPhrase = m_memory.value(phraseNumber, part);
    choice->program = choice->ownProgram = m_core.programs.of(part);
    choice->reference = m_core.comparison.voiceReferences();
    choice->undoStep = std::move(step);
    choice->firstNumber = m_core.undoSteps.nextNumber();
    m_choice = std::move(choice);
    return S_OK;
}

HRESULT SoundChoice::playVoice(int part, const ProgramOfPart& program)
{
    const HRESULT begun = begin(ZebIMemAPI::Choice::Voice, part, {});
    if (begun < S_OK)
        return begun;
    m_core.edited.copyBefore(part);
    return play(part, program);
}

HRESULT SoundChoice::playOwnProgram()
{
    std::unique_lock lock(*m_memory.mutex());
    if (!isOn() || m_choice->kind != ZebIMemAPI::Choice::Voice)
        return S_FALSE;
    const int part = m_choice->part;
    const ProgramOfPart program = m_choice->ownProgram;
    m_core.edited.copyBefore(part); // The user may have edited the voice that was tried out.
    lock.unlock();
    return play(part, program);
}

// A device that does not answer may play the old or the new voice. In doubt, giveUp() brings the user's own one back.
HRESULT SoundChoice::play(int part, const ProgramOfPart& program)
{
    const auto setProgram = [this](const std::optional<ProgramOfPart>& played) {
        const std::lock_guard lock(*m_memory.mutex());
        if (m_choice) // the choice may have ended meanwhile
            m_choice->program = played;
    };
    setProgram({});
    const HRESULT result = m_core.programs.change(part, program, true, false);
    if (result >= S_OK && m_core.programs.of(part) == program)
        setProgram(program);
    return result;
}

void SoundChoice::followVoiceOfArpeggio(int part)
{
    if (m_choice && m_choice->kind == ZebIMemAPI::Choice::ArpeggioType && m_choice->part == part)
        m_choice->program = m_core.programs.of(part);
}

// Has the part play its voice from the place where the device has stored it.
void SoundChoice::playStoredVoice(int part, const ProgramOfPart& program)
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isChoice = isOn() && m_choice->part == part;
    QByteArray settings; // those of the part; the voice has only some of them
    m_memory.getPartVoiceParams(&settings, part);
    m_core.programs.change(part, program, false, false);
    m_memory.setPartVoiceParams(settings, part);
    if (isChoice)
        m_choice->program = m_core.programs.of(part);
}

void SoundChoice::beginFetch()
{
    if (isOn())
        m_choice->multiBeforeFetch = multiBefore();
}

void SoundChoice::endFetch()
{
    if (isOn())
        m_choice->multiBeforeFetch.clear();
    else
        m_choice.reset();
}

// Returns the multi as it would be without the choice, whichever voice the user tries out.
QByteArray SoundChoice::multiBefore()
{
    const ModeImages& own = m_choice->own;
    if (m_choice->voiceMode)
        return own.multi; // all of it comes with the voice
    QByteArray multi;
    m_memory.getMultiData(&multi);
    const auto bringBack = [&](ValueAddress address) {
        const auto part = static_cast<short>(m_choice->part);
        copyImageValue(m_memory.leafFromAddress(address.element, address.parameter, part), own.multi, multi);
    };
    std::ranges::for_each(programAddresses, bringBack);
    std::ranges::for_each(partVoiceParameters, bringBack);
    return multi;
}

bool SoundChoice::isOn()
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_choice && m_choice->voiceMode == m_memory.isVoiceMode()
           && (!m_choice->program || m_choice->program == m_core.programs.of(m_choice->part))
           && (m_choice->multiBeforeFetch.isEmpty() || m_choice->multiBeforeFetch == multiBefore());
}

void SoundChoice::keep()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (isOn()) { // otherwise, the step would change a sound that was chosen elsewhere
        if (m_choice->kind != ZebIMemAPI::Choice::Voice)
            m_core.edited.noteVoiceEdited(m_choice->part);
        else if (!m_choice->voiceMode)
            m_core.edited.noteMixEdited(m_choice->part); // The multi has another voice.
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
    if (isOn() && m_choice->kind != ZebIMemAPI::Choice::Phrase)
        m_core.edited.copyBefore(m_choice->part);
    const ModeImages own = soundBefore();
    const SoundHashes stored = storedBefore();
    const std::unique_ptr<State> choice = std::exchange(m_choice, nullptr);
    if (!choice || own.voices[choice->part].isEmpty())
        return S_FALSE;
    const HRESULT result = bringBack(*choice, own);
    m_core.device.setStored(stored);
    bringMarksBack(*choice);
    return result;
}

// Whether the part has taken over the arpeggio of a voice.
bool SoundChoice::bringsArpeggio(const State& choice)
{
    const TMemLeaf takesIt =
        m_memory.leafFromAddress(takesArpeggio.element, takesArpeggio.parameter, static_cast<short>(choice.part));
    return choice.voiceMode
           || (choice.kind == ZebIMemAPI::Choice::Voice
               && (m_memory.value(takesArpeggio, choice.part) != 0 || choice.own.multi[placeInImage(takesIt)] != 0));
}

// Drops the steps of edits that the user has made beside the library, and that have gone with its choice.
void SoundChoice::dropUndoSteps(const State& choice)
{
    const auto isReplaced = [&](const TParamInfo& value) {
        if (choice.replacesVoice() && isOfArpeggio(value.element) && !bringsArpeggio(choice))
            return choice.kind == ZebIMemAPI::Choice::ArpeggioType && value.element == arpeggioTypes.element
                   && value.channel == choice.part;
        if (choice.replacesVoice())
            return (choice.voiceMode && isOfArpeggio(value.element))
                   || isSoundOfPart(m_memory, ValueAddress(value.element, value.parameter), value.channel, choice.part);
        const TMemLeaf leaf = m_memory.leafFromAddress(value.element, value.parameter, value.channel);
        return m_memory.assistant()->partOfVoiceModel(leaf.node) == choice.part;
    };
    m_core.undoSteps.drop(isReplaced, choice.firstNumber);
}

HRESULT SoundChoice::bringBack(const State& choice, const ModeImages& own)
{
    const int part = choice.part;
    const SwitchedOff marksStay(m_memory.afterChange().marksEdits);
    if (choice.kind == ZebIMemAPI::Choice::Phrase)
        return m_memory.setValue(phraseNumber, choice.ownPhrase, part);

    const UpdatePause quietPages(m_memory);
    const HRESULT result = m_memory.setPartVoiceData(own.voices[part], part);
    if (choice.replacesVoice()) {
        m_memory.setArpeggioData(own.arpeggio);
        m_memory.setMultiData(own.multi);
    }
    dropUndoSteps(choice);
    if (choice.voiceMode)
        m_core.comparison.setVoiceReferences(choice.reference);
    else
        m_core.comparison.setPartCompareData(part, choice.reference.voices[part]);
    return result;
}

// Brings the marks of edits back for all that was not edited otherwise meanwhile.
void SoundChoice::bringMarksBack(const State& choice)
{
    ModeImages now;
    m_memory.getMultiData(&now.multi);
    m_memory.getArpeggioData(&now.arpeggio);
    m_memory.getPartVoiceData(&now.voices[0], choice.part);
    const int isEdited = choice.own.voiceEditFlags[choice.part];
    if (now.voices[0] == choice.own.voices[choice.part])
        m_memory.setValue("kEditFlag/kVoice", isEdited, choice.part);
    if (isEdited != 0)
        m_core.edited.noteVoiceEdited(choice.part); // Another voice may have been stored in its place meanwhile.
    if (now.multi == choice.own.multi && now.arpeggio == choice.own.arpeggio) {
        m_memory.setValue("kEditFlag/kMulti", choice.multiMark);
        m_memory.assistant()->setMultiMark(choice.multiMarkOfModel);
    }
}

SoundHashes SoundChoice::storedBefore()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isOn())
        return m_core.device.stored();
    SoundHashes stored = m_core.device.stored();
    stored.take(KnownDevice::voice(m_choice->part, m_choice->voiceMode), m_choice->storedInDevice);
    return stored;
}

// Keeps edits that the user has made beside the library, as far as the choice has not replaced them.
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

    images.multi = multiBefore();
    m_memory.getArpeggioData(&images.arpeggio);
    if (kind == ZebIMemAPI::Choice::ArpeggioType)
        copyImageValue({leafOf(arpeggioTypes).node, -1}, own.arpeggio, images.arpeggio);
    if (!bringsArpeggio(*m_choice))
        return images;
    const qsizetype isArpeggioOn = placeInImage(leafOf(arpeggioSwitch));
    const TMemLeaf count = m_memory.leafFromAddress(arpeggiosOn.element, arpeggiosOn.parameter, 0);
    images.arpeggio[placeInImage(count)] += own.arpeggio[isArpeggioOn] - images.arpeggio[isArpeggioOn];
    for (const ValueAddress address : {arpeggioSwitch, arpeggioTypes})
        copyImageValue({leafOf(address).node, -1}, own.arpeggio, images.arpeggio);
    return images;
}

// A compare and a choice can be on at the same time, in two windows.
ModeImages SoundChoice::unheardSound()
{
    const std::lock_guard lock(*m_memory.mutex());
    ModeImages compared = m_core.comparison.unheardSound();
    if (!compared.multi.isEmpty() || !isOn())
        return compared;
    ModeImages own = soundBefore();
    for (std::size_t part = 0; part < own.voices.size(); ++part) {
        if (!compared.voices[part].isEmpty())
            own.voices[part] = compared.voices[part];
    }
    return own;
}

bool SoundChoice::isVoiceTried(int part)
{
    const std::lock_guard lock(*m_memory.mutex());
    using enum ZebIMemAPI::Choice;
    return isOn() && m_choice->part == part && (m_choice->kind == Voice || m_choice->kind == ArpeggioType)
           && m_choice->program != m_choice->ownProgram;
}

bool SoundChoice::isTried(ValueAddress value, int part)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isOn() || part != m_choice->part)
        return false;
    using enum ZebIMemAPI::Choice;
    if (m_choice->kind == Voice)
        return isOneOf(value, programAddresses);
    if (m_choice->kind == ArpeggioType)
        return value.element == arpeggioTypes.element;
    if (m_choice->kind == Phrase)
        return value == phraseNumber;
    const auto isSame = [&](const TParamInfo& tried) { return value == ValueAddress(tried.element, tried.parameter); };
    return m_choice->undoStep && std::ranges::any_of(UndoSteps::valuesOf(*m_choice->undoStep), isSame);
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
