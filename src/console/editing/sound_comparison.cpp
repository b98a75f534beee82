#include "console/editing/sound_comparison.h"

#include "console/assistants/zeb_assistant.h"
#include "console/editing/editor_modes.h"
#include "console/name_map/named_values.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"

namespace {

HRESULT giveImage(const QByteArray& image, QByteArray* out)
{
    if (!out)
        return E_FAIL;
    *out = image;
    return S_OK;
}

} // namespace

HRESULT SoundComparison::resetReferenceOfPart(int part)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    const std::lock_guard lock(*m_memory.mutex());
    if (m_modes.expectsSoundOfDevice())
        return S_OK; // the references are reset when the device's whole sound has come
    if (!m_modes.isVoiceMode())
        return m_memory.getPartVoiceData(&m_partReferences.voices[part], part);
    return part == 0 ? m_modes.take(m_voiceModeReference, 1) : S_OK;
}

HRESULT SoundComparison::resetReferences()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (m_modes.isVoiceMode()) {
        m_multiReference = m_modes.soundOf(false);
        m_partReferences = m_multiReference;
        return resetReferenceOfPart(0);
    }
    if (m_modes.take(m_multiReference, partSum) < S_OK)
        return E_FAIL;
    m_partReferences = m_multiReference;
    m_voiceModeReference = m_modes.soundOf(true);
    return S_OK;
}

void SoundComparison::resetReferencesOfMode()
{
    const bool voiceMode = m_modes.isVoiceMode();
    if (!voiceMode)
        m_modes.take(m_multiReference, partSum);
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part)
        resetReferenceOfPart(part);
}

void SoundComparison::resetReferenceOfMulti()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (m_modes.isVoiceMode())
        return; // nothing happens to the multi there
    m_multiReference = m_partReferences;
    m_memory.getMultiData(&m_multiReference.multi);
    m_memory.getArpeggioData(&m_multiReference.arpeggio);
}

// Turns a compare on or off. Meanwhile no change marks a voice as edited: the marks become those of the sound that is
// heard.
class SoundComparison::Step {
public:
    Step(NamedValues& memory, bool& flag, bool on)
        : m_lock(*memory.mutex()), m_flag(flag), m_pause(memory), m_marksStay(memory.afterChange().marksEdits),
          m_assistant(*memory.assistant()), m_multiMark(m_assistant.multiMark())
    {
        m_flag = on;
    }
    ~Step()
    {
        if (!m_done)
            m_flag = !m_flag;
        m_assistant.setMultiMark(m_multiMark);
    }

    HRESULT finish(HRESULT result)
    {
        m_done = result >= S_OK;
        return m_done ? S_OK : E_FAIL;
    }

private:
    const std::lock_guard<std::recursive_mutex> m_lock; // the device must not change a voice or its reference
    bool& m_flag;
    UpdatePause m_pause;
    SwitchedOff m_marksStay;
    ZebAssistant& m_assistant;
    const unsigned char m_multiMark;
    bool m_done = false;
};

HRESULT SoundComparison::compareMulti(bool on)
{
    if (m_comparesVoice)
        return E_FAIL;
    if (on == m_comparesMulti)
        return S_OK;

    Step step(m_memory, m_comparesMulti, on);
    if (on) {
        ModeImages edited;
        if (m_modes.take(edited, partSum) < S_OK)
            return step.finish(E_FAIL);
        const HRESULT result = m_modes.put(m_multiReference, partSum);
        if (result < S_OK)
            m_modes.put(edited, partSum);
        m_modes.setVoiceEditFlags(result < S_OK ? edited.voiceEditFlags : std::array<int, partSum>{});
        m_ownMulti = std::move(edited);
        return step.finish(result);
    }
    const HRESULT result = m_modes.put(m_ownMulti, partSum);
    if (result >= S_OK) {
        m_modes.setVoiceEditFlags(m_ownMulti.voiceEditFlags);
        m_ownMulti = {};
    }
    return step.finish(result);
}

HRESULT SoundComparison::compareVoice(int part, bool on)
{
    if (m_comparesMulti || !ZebAssistant::isPart(part))
        return E_FAIL;
    if (on == m_comparesVoice)
        return S_OK;

    Step step(m_memory, m_comparesVoice, on);
    if (on)
        m_part = part;
    return step.finish(m_modes.isVoiceMode() ? compareInVoiceMode(part, on) : comparePart(part, on));
}

HRESULT SoundComparison::comparePart(int part, bool on)
{
    QByteArray& saved = m_ownVoice.voices[part];
    int& savedFlag = m_ownVoice.voiceEditFlags[part];
    if (!on) {
        const HRESULT result = m_memory.setPartVoiceData(saved, part);
        if (result >= S_OK) {
            m_memory.setValue("kEditFlag/kVoice", savedFlag, part);
            m_ownVoice = {};
        }
        return result;
    }
    savedFlag = m_memory.value("kEditFlag/kVoice", part);
    if (m_memory.getPartVoiceData(&saved, part) < S_OK || m_memory.getMultiData(&m_ownVoice.multi) < S_OK)
        return E_FAIL;
    const HRESULT result = m_memory.setPartVoiceData(m_partReferences.voices[part], part);
    m_memory.setValue("kEditFlag/kVoice", result < S_OK ? savedFlag : 0, part);
    return result;
}

// The voice that is played alone brings its effects and its arpeggio along.
HRESULT SoundComparison::compareInVoiceMode(int part, bool on)
{
    ModeImages& saved = m_ownOfVoiceMode;
    if (!on) {
        const HRESULT result = m_modes.put(saved, 1);
        if (result >= S_OK) {
            m_memory.setValue("kEditFlag/kVoice", saved.voiceEditFlags[0]);
            saved = {};
        }
        return result;
    }
    if (m_modes.take(saved, 1) < S_OK)
        return E_FAIL;
    const HRESULT result = part == 0 ? m_modes.put(m_voiceModeReference, 1) : S_OK;
    if (result < S_OK)
        m_modes.put(saved, 1);
    m_memory.setValue("kEditFlag/kVoice", result < S_OK ? saved.voiceEditFlags[0] : 0, part);
    return result;
}

HRESULT SoundComparison::giveUpVoice(int part)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    if (!m_comparesVoice)
        return S_FALSE;
    m_comparesVoice = false;
    if (m_modes.isVoiceMode())
        m_ownOfVoiceMode = {};
    else
        m_ownVoice = {};
    return S_OK;
}

// The device gets nothing here: the windows that show a compare send it the whole sound when they are told.
void SoundComparison::end()
{
    bool hasEnded = false;
    {
        const OutputPause quietDevice(m_memory);
        hasEnded = bringBackOwnSound();
    }
    if (hasEnded)
        m_memory.cancelCompare();
}

bool SoundComparison::bringBackOwnSound()
{
    if (!isOn())
        return false;
    if (m_comparesMulti)
        compareMulti(false);
    else
        compareVoice(m_part, false);
    return true;
}

// Ends the compare now: later, its end would bring the old voice back.
void SoundComparison::endForNewVoice(int part)
{
    const OutputPause quietDevice(m_memory); // the windows send the device the whole sound
    if (m_comparesMulti)
        end();
    else if (m_part == part)
        giveUpVoice(part);
}

ModeImages SoundComparison::unheardSound() const
{
    if (m_comparesMulti)
        return m_ownMulti;
    if (m_comparesVoice && m_modes.isVoiceMode())
        return m_ownOfVoiceMode;
    ModeImages own;
    if (m_comparesVoice)
        own.voices[m_part] = m_ownVoice.voices[m_part];
    return own;
}

ModeImages SoundComparison::references(bool voiceMode) const
{
    if (voiceMode)
        return m_voiceModeReference;
    ModeImages references = m_multiReference;
    references.voices = m_partReferences.voices;
    return references;
}

const ModeImages& SoundComparison::voiceReferences() const
{
    return m_modes.isVoiceMode() ? m_voiceModeReference : m_partReferences;
}

void SoundComparison::setVoiceReferences(const ModeImages& references)
{
    (m_modes.isVoiceMode() ? m_voiceModeReference : m_partReferences) = references;
}

void SoundComparison::setVoiceInMultiReference(int part, const QByteArray& voice)
{
    m_multiReference.voices[part] = voice;
}

std::vector<ModeImages*> SoundComparison::soundsOf(bool voiceMode)
{
    if (voiceMode)
        return {&m_ownOfVoiceMode, &m_voiceModeReference};
    return {&m_ownMulti, &m_ownVoice, &m_multiReference};
}

HRESULT SoundComparison::getPartCompareData(int part, QByteArray* image)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    const std::lock_guard lock(*m_memory.mutex());
    return giveImage(voiceReferences().voices[part], image);
}

HRESULT SoundComparison::setPartCompareData(int part, const QByteArray& image)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_modes.isVoiceMode())
        m_partReferences.voices[part] = image;
    else if (part == 0)
        m_voiceModeReference.voices[0] = image;
    return S_OK;
}

HRESULT SoundComparison::getMultiCompareData(QByteArray* image)
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_modes.isVoiceMode() ? giveImage(m_voiceModeReference.multi, image) : E_FAIL;
}

HRESULT SoundComparison::setMultiCompareData(const QByteArray& image)
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_modes.isVoiceMode() ? giveImage(image, &m_voiceModeReference.multi) : E_FAIL;
}

HRESULT SoundComparison::getArpeggioCompareData(QByteArray* image)
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_modes.isVoiceMode() ? giveImage(m_voiceModeReference.arpeggio, image) : E_FAIL;
}

HRESULT SoundComparison::setArpeggioCompareData(const QByteArray& image)
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_modes.isVoiceMode() ? giveImage(image, &m_voiceModeReference.arpeggio) : E_FAIL;
}

// In multi mode, the mark alone is not enough, since it is also lit after a voice was pasted. In voice mode it is: the
// effects belong to the voice there.
bool SoundComparison::isVoiceEdited(int part)
{
    const std::lock_guard lock(*m_memory.mutex());
    QByteArray voice;
    return m_memory.value("kEditFlag/kVoice", part) != 0
           && (m_modes.isVoiceMode() || m_memory.getPartVoiceData(&voice, part) < S_OK
               || voice != m_partReferences.voices[part]);
}
