/*
 * Lets people hear the sound as it was before their edits, and then go back to their own. Whole
 * images of multi, arpeggio and voices move between the editor memory and m_compare: a compare
 * saves the current images and writes the references, and its end writes the saved images back.
 * The reset methods make the current sound the new reference. A compare of the mixing and one of a
 * single voice exclude each other. Voice mode has its own reference and saved images, and the
 * sound of the mode that is not shown is kept apart, with a flag that tells whether it is whole.
 */
#include <algorithm>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/output_pause.h"
#include "console/frame/update_pause.h"

namespace {

// Serves both directions: the getters pass the caller's pointer, the setters pass the address of a
// reference image in m_compare.
HRESULT giveImage(const QByteArray& image, QByteArray* out)
{
    if (!out)
        return E_FAIL;
    *out = image;
    return S_OK;
}

} // namespace

// The images of one mode, taken and written back as a whole. Voice mode has only the first voice.

HRESULT EditorMemory::takeImages(ModeImages& images, int voices)
{
    // A failure can leave the images half filled, so callers must not use them then. Voices from
    // the given number on are not touched.
    if (getMultiData(&images.multi) < S_OK || getArpeggioData(&images.arpeggio) < S_OK)
        return E_FAIL;
    for (int part = 0; part < voices; ++part) {
        if (getPartVoiceData(&images.voices[part], part) < S_OK)
            return E_FAIL;
        images.voiceEditFlags[part] = value("kEditFlag/kVoice", part);
    }
    return S_OK;
}

ModeImages EditorMemory::soundOfMode(bool voiceMode)
{
    const std::lock_guard lock(*mutex());
    // The memory holds only the mode that is shown. The other one comes from its kept images, or
    // is empty if these are not whole.
    if (voiceMode != isVoiceMode())
        return hasCompareData() ? m_compare.hiddenMode() : ModeImages();
    ModeImages heard;
    return takeImages(heard, voiceMode ? 1 : partSum) < S_OK ? ModeImages() : heard;
}

HRESULT EditorMemory::putImages(const ModeImages& images, int voices)
{
    // Stops at the first failure, with some images already written; whoever turns a compare on
    // therefore writes the earlier sound back. The edit marks are left out here, and callers set
    // them afterwards.
    if (setMultiData(images.multi) < S_OK || setArpeggioData(images.arpeggio) < S_OK)
        return E_FAIL;
    for (int part = 0; part < voices; ++part) {
        if (setPartVoiceData(images.voices[part], part) < S_OK)
            return E_FAIL;
    }
    return S_OK;
}

HRESULT EditorMemory::resetPartCompareData(int part)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    if (expectsSoundOfDevice())
        return S_OK; // the device's sound brings all references when it is there
    if (!isVoiceMode())
        return getPartVoiceData(&m_compare.partReferences.voices[part], part);
    // Voice mode has a reference for the first voice only, so for other parts there is nothing to
    // do, which is no error.
    return part == 0 ? takeImages(m_compare.voiceModeReference, 1) : S_OK;
}

// Renews the references of both modes: those of the shown mode from the memory, those of the other
// from its kept images. Where these are not valid, the references become empty rather than stay
// outdated.
HRESULT EditorMemory::resetCompareData()
{
    const std::lock_guard lock(*mutex());
    if (isVoiceMode()) {
        m_compare.mixingReference = m_compare.isHiddenMultiValid ? m_compare.hiddenMulti : ModeImages();
        m_compare.partReferences = m_compare.mixingReference;
        // Locks the mutex a second time, which works because it is recursive.
        return resetPartCompareData(0);
    }
    if (takeImages(m_compare.mixingReference, partSum) < S_OK)
        return E_FAIL;
    m_compare.partReferences = m_compare.mixingReference;
    m_compare.voiceModeReference = m_compare.isHiddenVoiceValid ? m_compare.hiddenVoice : ModeImages();
    return S_OK;
}

// Each voice stays as it was chosen or stored, since a multi only names it.
void EditorMemory::resetMixingCompareData()
{
    const std::lock_guard lock(*mutex());
    if (isVoiceMode())
        return; // where nothing happens to the multi
    // This is for the voices alone. The multi and the arpeggio copied along don't count in
    // partReferences and are replaced by the current ones right below.
    m_compare.mixingReference = m_compare.partReferences;
    getMultiData(&m_compare.mixingReference.multi);
    getArpeggioData(&m_compare.mixingReference.arpeggio);
}

void EditorMemory::noteOtherMulti()
{
    if (!isVoiceMode()) // else nothing has happened to the multi
        m_applicationObject->DSL_noteOtherMulti();
}

// Turns a compare on or off. Meanwhile no change marks a voice as edited: the marks become those of the sound that is
// heard.
class EditorMemory::CompareStep {
public:
    // The flag changes before any image is written, so code that runs during the switch already
    // sees the new state. Unless finish() is told of a success, the destructor takes this back.
    CompareStep(EditorMemory& memory, bool& flag, bool on)
        : m_lock(*memory.mutex()), m_flag(flag), m_pause(memory), m_marksStay(memory.m_leaves.marksEdits)
    {
        m_flag = on;
    }
    ~CompareStep()
    {
        // Negating restores the old state only because callers return early when the flag already
        // has the wanted value.
        if (!m_done)
            m_flag = !m_flag;
    }

    // Must be called on each path that succeeds, or the flag flips back. Any success code becomes
    // S_OK and any failure E_FAIL.
    HRESULT finish(HRESULT result)
    {
        m_done = result >= S_OK;
        return m_done ? S_OK : E_FAIL;
    }

private:
    // Members go in reverse order: first the marking of edits comes back, then the update pause
    // ends, and the lock is released last. The destructor's body runs before that, so the flag is
    // also restored under the lock.
    const std::lock_guard<std::recursive_mutex> m_lock; // the device may change a voice, and with it its reference
    bool& m_flag;
    UpdatePause m_pause;
    SwitchedOff m_marksStay;
    bool m_done = false;
};

void EditorMemory::setVoiceEditFlags(const std::array<int, partSum>& flags)
{
    for (int part = 0; part < partSum; ++part)
        setValue("kEditFlag/kVoice", flags[part], part);
}

HRESULT EditorMemory::setCompare(bool on)
{
    if (m_compare.voiceCompareOn)
        return E_FAIL;
    if (on == m_compare.mixingCompareOn)
        return S_OK;

    CompareStep step(*this, m_compare.mixingCompareOn, on);
    if (on) {
        // People's own sound must be taken before the reference overwrites it. It is also what
        // goes back if the reference can only be written in part.
        ModeImages edited;
        if (takeImages(edited, partSum) < S_OK)
            return step.finish(E_FAIL);
        const HRESULT result = putImages(m_compare.mixingReference, partSum);
        if (result < S_OK)
            putImages(edited, partSum);
        // The reference counts as unedited, so all marks are cleared while it is heard. After a
        // failure the earlier marks return.
        setVoiceEditFlags(result < S_OK ? edited.voiceEditFlags : std::array<int, partSum>{});
        m_compare.mixingSaved = std::move(edited);
        return step.finish(result);
    }
    // If this fails, the saved images stay and the step sets the flag to on again, so that the end
    // of the compare can be tried once more.
    const HRESULT result = putImages(m_compare.mixingSaved, partSum);
    if (result >= S_OK) {
        setVoiceEditFlags(m_compare.mixingSaved.voiceEditFlags);
        m_compare.mixingSaved = {};
    }
    return step.finish(result);
}

HRESULT EditorMemory::setPartCompare(int part, bool on)
{
    if (m_compare.mixingCompareOn || !ZebAssistant::isPart(part))
        return E_FAIL;
    if (on == m_compare.voiceCompareOn)
        return S_OK;

    CompareStep step(*this, m_compare.voiceCompareOn, on);
    // Kept for bringBackOwnSound() and imagesBeforeCompare(), which get no part. The call that
    // ends the compare must name the same part, since the saved voice is looked up by it.
    if (on)
        m_compare.comparedPart = part;
    return step.finish(isVoiceMode() ? compareInVoiceMode(part, on) : comparePart(part, on));
}

HRESULT EditorMemory::comparePart(int part, bool on)
{
    // Both are references into partSaved, so the reset below also empties them and has to come
    // after their last use.
    QByteArray& saved = m_compare.partSaved.voices[part];
    int& savedFlag = m_compare.partSaved.voiceEditFlags[part];
    if (!on) {
        const HRESULT result = setPartVoiceData(saved, part);
        if (result >= S_OK) {
            setValue("kEditFlag/kVoice", savedFlag, part);
            m_compare.partSaved = {};
        }
        return result;
    }
    savedFlag = value("kEditFlag/kVoice", part);
    if (getPartVoiceData(&saved, part) < S_OK || getMultiData(&m_compare.partSaved.multi) < S_OK)
        return E_FAIL;
    const HRESULT result = setPartVoiceData(m_compare.partReferences.voices[part], part);
    // The mark follows the sound: 0 while the reference is heard, or the saved mark if the
    // reference could not be set.
    setValue("kEditFlag/kVoice", result < S_OK ? savedFlag : 0, part);
    return result;
}

// The voice that is played alone brings its effects and its arpeggio along.
HRESULT EditorMemory::compareInVoiceMode(int part, bool on)
{
    ModeImages& saved = m_compare.voiceModeSaved;
    if (!on) {
        const HRESULT result = putImages(saved, 1);
        if (result >= S_OK) {
            setValue("kEditFlag/kVoice", saved.voiceEditFlags[0]);
            saved = {};
        }
        return result;
    }
    if (takeImages(saved, 1) < S_OK)
        return E_FAIL;
    // The reference holds only the first voice, so for another part no image is written.
    const HRESULT result = part == 0 ? putImages(m_compare.voiceModeReference, 1) : S_OK;
    if (result < S_OK)
        putImages(saved, 1);
    setValue("kEditFlag/kVoice", result < S_OK ? saved.voiceEditFlags[0] : 0, part);
    return result;
}

HRESULT EditorMemory::cancelPartCompare(int part)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    if (!m_compare.voiceCompareOn)
        return S_FALSE;
    // Gives the compare up without writing anything: the sound in the memory stays as it is, and
    // the saved one is dropped. This differs from setPartCompare() with false, which brings the
    // saved one back.
    m_compare.voiceCompareOn = false;
    if (isVoiceMode())
        m_compare.voiceModeSaved = {};
    else
        m_compare.partSaved = {};
    return S_OK;
}

// The windows that show a compare hear of its end, and send the device the whole sound.
void EditorMemory::endCompare()
{
    bool hasEnded = false;
    {
        // The pause covers only the writing back. The inner block ends it before cancelCompare()
        // is called.
        const OutputPause quietDevice(*this);
        hasEnded = bringBackOwnSound();
    }
    if (hasEnded)
        cancelCompare();
}

bool EditorMemory::bringBackOwnSound()
{
    if (!isComparing())
        return false;
    if (m_compare.mixingCompareOn)
        setCompare(false);
    else
        setPartCompare(m_compare.comparedPart, false);
    // Tells that a compare was on, not that its end succeeded.
    return true;
}

ModeImages EditorMemory::imagesBeforeCompare() const
{
    if (m_compare.mixingCompareOn)
        return m_compare.mixingSaved;
    if (m_compare.voiceCompareOn && m_compare.voiceMode)
        return m_compare.voiceModeSaved;
    // In a part compare only the compared voice is filled in, and without any compare everything
    // is empty. Callers have to take an empty image as "nothing saved".
    ModeImages own;
    if (m_compare.voiceCompareOn)
        own.voices[m_compare.comparedPart] = m_compare.partSaved.voices[m_compare.comparedPart];
    return own;
}

HRESULT EditorMemory::getPartCompareData(int part, QByteArray* image)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    return giveImage(isVoiceMode() ? m_compare.voiceModeReference.voices[part] : m_compare.partReferences.voices[part],
                     image);
}

HRESULT EditorMemory::setPartCompareData(int part, const QByteArray& image)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    if (!isVoiceMode())
        m_compare.partReferences.voices[part] = image;
    else if (part == 0)
        m_compare.voiceModeReference.voices[0] = image;
    return S_OK;
}

HRESULT EditorMemory::getMultiCompareData(QByteArray* image)
{
    const std::lock_guard lock(*mutex());
    // Only voice mode has such a reference to ask for; otherwise the call fails and the image
    // stays unchanged.
    return isVoiceMode() ? giveImage(m_compare.voiceModeReference.multi, image) : E_FAIL;
}

HRESULT EditorMemory::setMultiCompareData(const QByteArray& image)
{
    const std::lock_guard lock(*mutex());
    return isVoiceMode() ? giveImage(image, &m_compare.voiceModeReference.multi) : E_FAIL;
}

HRESULT EditorMemory::getArpeggioCompareData(QByteArray* image)
{
    const std::lock_guard lock(*mutex());
    return isVoiceMode() ? giveImage(m_compare.voiceModeReference.arpeggio, image) : E_FAIL;
}

HRESULT EditorMemory::setArpeggioCompareData(const QByteArray& image)
{
    const std::lock_guard lock(*mutex());
    return isVoiceMode() ? giveImage(image, &m_compare.voiceModeReference.arpeggio) : E_FAIL;
}

// The mark alone is also lit where a voice was pasted. In voice mode it counts, since the effects belong to the voice.
bool EditorMemory::isVoiceEdited(int part)
{
    const std::lock_guard lock(*mutex());
    QByteArray voice;
    // A part without a mark is unedited, and its voice isn't even read. With a mark, a voice that
    // can't be read counts as edited, and outside voice mode one that equals its reference does
    // not.
    return value("kEditFlag/kVoice", part) != 0
           && (isVoiceMode() || getPartVoiceData(&voice, part) < S_OK
               || voice != m_compare.partReferences.voices[part]);
}

bool EditorMemory::isVoiceMode()
{
    return m_compare.voiceMode;
}

// The mode that is not shown.

bool EditorMemory::hasCompareData()
{
    return m_compare.isHiddenModeValid();
}

HRESULT EditorMemory::getCompareReferenceMulti(QByteArray* image)
{
    return hasCompareData() ? giveImage(m_compare.hiddenMode().multi, image) : E_FAIL;
}

HRESULT EditorMemory::getCompareReferenceArpeggio(QByteArray* image)
{
    return hasCompareData() ? giveImage(m_compare.hiddenMode().arpeggio, image) : E_FAIL;
}

HRESULT EditorMemory::getCompareReferenceVoice(QByteArray* image, int index)
{
    return hasCompareData() && ZebAssistant::isPart(index) ? giveImage(m_compare.hiddenMode().voices[index], image)
                                                           : E_FAIL;
}

// The setters for the hidden mode bring one image at a time, in any order. Each checks the whole
// set again, so the mode becomes valid with the last image that was lacking, and invalid again if
// one of a wrong size arrives.
HRESULT EditorMemory::setCompareReferenceMulti(const QByteArray& image)
{
    m_compare.hiddenMode().multi = image;
    return checkHiddenMode();
}

HRESULT EditorMemory::setCompareReferenceArpeggio(const QByteArray& image)
{
    m_compare.hiddenMode().arpeggio = image;
    return checkHiddenMode();
}

HRESULT EditorMemory::setCompareReferenceVoice(const QByteArray& image, int index)
{
    // While voice mode is shown, the hidden multi takes a voice for each part; otherwise the
    // hidden voice mode takes the first voice only.
    if (!ZebAssistant::isPart(index) || (!isVoiceMode() && index != 0))
        return E_FAIL;
    m_compare.hiddenMode().voices[index] = image;
    return checkHiddenMode();
}

HRESULT EditorMemory::checkHiddenMode()
{
    const ModeImages& images = m_compare.hiddenMode();
    const auto isWhole = [this](const QByteArray& voice) { return voice.size() == assistant()->voiceDataSize(); };
    const int voices = isVoiceMode() ? partSum : 1;
    // Whole means that each image has exactly the size the model expects. An incomplete set only
    // clears the flag and is not reported as an error, since more images may follow.
    m_compare.isHiddenModeValid() = images.multi.size() == assistant()->multiDataSize()
                                    && images.arpeggio.size() == assistant()->arpeggioDataSize()
                                    && std::all_of(images.voices.begin(), images.voices.begin() + voices, isWhole);
    return S_OK;
}
