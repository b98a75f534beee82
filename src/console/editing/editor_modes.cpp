/*
 * Holds the sound of the mode that is not shown, while the device model holds the other. change()
 * copies the heard sound out of the model and swaps it with the hidden one, but writes nothing
 * back: that is left to whoever calls takeReturning(). The hidden sound also serves as compare
 * reference and is handed out only while m_isHiddenWhole is set. Separately, a snapshot from
 * before a transfer waits in m_heardBefore.
 */
#include "console/editing/editor_modes.h"

#include <algorithm>
#include <utility>

#include "console/assistants/zeb_assistant.h"
#include "console/name_map/named_values.h"

// Stops at the first failure, so images may then be filled in part. Whoever needs a whole sound
// must check the result.
HRESULT EditorModes::take(ModeImages& images, int voices)
{
    if (m_memory.getMultiData(&images.multi) < S_OK || m_memory.getArpeggioData(&images.arpeggio) < S_OK)
        return E_FAIL;
    for (int part = 0; part < voices; ++part) {
        if (m_memory.getPartVoiceData(&images.voices[part], part) < S_OK)
            return E_FAIL;
        images.voiceEditFlags[part] = m_memory.value("kEditFlag/kVoice", part);
    }
    return S_OK;
}

// The edit flags in images are not written here; setVoiceEditFlags() does that separately.
HRESULT EditorModes::put(const ModeImages& images, int voices)
{
    if (m_memory.setMultiData(images.multi) < S_OK || m_memory.setArpeggioData(images.arpeggio) < S_OK)
        return E_FAIL;
    for (int part = 0; part < voices; ++part) {
        if (m_memory.setPartVoiceData(images.voices[part], part) < S_OK)
            return E_FAIL;
    }
    return S_OK;
}

void EditorModes::setVoiceEditFlags(const std::array<int, partSum>& flags)
{
    for (int part = 0; part < partSum; ++part)
        m_memory.setValue("kEditFlag/kVoice", flags[part], part);
}

ModeImages EditorModes::soundOf(bool voiceMode)
{
    // Held over all reads of take(), so that the multi, arpeggio and voices copied belong to the
    // same moment.
    const std::lock_guard lock(*m_memory.mutex());
    if (voiceMode != m_voiceMode)
        return m_isHiddenWhole ? m_hidden : ModeImages();
    ModeImages heard;
    // A failure halfway gives empty images rather than a mixture of filled and empty ones.
    return take(heard, voiceMode ? 1 : partSum) < S_OK ? ModeImages() : heard;
}

// Swaps without comparing toVoiceMode with the present mode, so call it only when the mode really
// changes.
void EditorModes::change(bool toVoiceMode)
{
    ModeImages heard;
    // The mode being left decides how many voices are read, so m_voiceMode may change only at the
    // end.
    const bool isWhole = take(heard, m_voiceMode ? 1 : partSum) >= S_OK;
    ModeImages other = std::exchange(m_hidden, std::move(heard));
    // The old flag belongs to the sound just taken out of m_hidden, the new one to the sound put
    // there. On the first change the old flag is false unless a document has brought a whole
    // hidden sound, so nothing returns.
    if (std::exchange(m_isHiddenWhole, isWhole))
        m_returning = std::move(other);
    m_voiceMode = toVoiceMode;
}

std::optional<ModeImages> EditorModes::takeReturning()
{
    return std::exchange(m_returning, std::nullopt);
}

void EditorModes::expectSoundOfDevice()
{
    Heard heard{{}, m_voiceMode, m_memory.value("kEditFlag/kMulti")};
    take(heard.images, m_voiceMode ? 1 : partSum);
    m_heardBefore = std::move(heard);
}

std::optional<EditorModes::Heard> EditorModes::takeHeardBefore()
{
    // This reads m_heardBefore, so it must come before the exchange empties it. The expectation
    // ends even if the mode has changed and nothing is returned.
    const bool isExpected = expectsSoundOfDevice();
    std::optional<Heard> heard = std::exchange(m_heardBefore, std::nullopt);
    return isExpected ? std::move(heard) : std::nullopt;
}

void EditorModes::forgetHidden()
{
    m_hidden = {};
    // Has to fall together with the images, or soundOf() and give() would hand out empty ones as a
    // whole sound.
    m_isHiddenWhole = false;
}

HRESULT EditorModes::give(const QByteArray& image, QByteArray* out) const
{
    if (!m_isHiddenWhole || !out)
        return E_FAIL;
    *out = image;
    return S_OK;
}

HRESULT EditorModes::getCompareReferenceMulti(QByteArray* image) const
{
    return give(m_hidden.multi, image);
}

HRESULT EditorModes::getCompareReferenceArpeggio(QByteArray* image) const
{
    return give(m_hidden.arpeggio, image);
}

HRESULT EditorModes::getCompareReferenceVoice(QByteArray* image, int index) const
{
    return ZebAssistant::isPart(index) ? give(m_hidden.voices[index], image) : E_FAIL;
}

HRESULT EditorModes::setCompareReferenceMulti(const QByteArray& image)
{
    m_hidden.multi = image;
    return checkHidden();
}

HRESULT EditorModes::setCompareReferenceArpeggio(const QByteArray& image)
{
    m_hidden.arpeggio = image;
    return checkHidden();
}

HRESULT EditorModes::setCompareReferenceVoice(const QByteArray& image, int index)
{
    // While the multi is shown, the hidden sound is that of voice mode, which has only voice 0.
    if (!ZebAssistant::isPart(index) || (!m_voiceMode && index != 0))
        return E_FAIL;
    m_hidden.voices[index] = image;
    return checkHidden();
}

// Notes whether the hidden sound is complete: a document brings it piece by piece.
HRESULT EditorModes::checkHidden()
{
    ZebAssistant& model = *m_memory.assistant();
    const auto isWhole = [&](const QByteArray& voice) { return voice.size() == model.voiceDataSize(); };
    // Counts the voices of the hidden mode, so the choice is the reverse of that in take()'s
    // callers: partSum while voice mode is shown, otherwise 1.
    const int voices = m_voiceMode ? partSum : 1;
    // Sizes alone decide. A missing piece is no error, and the result stays S_OK, because the
    // pieces are set one after another.
    m_isHiddenWhole = m_hidden.multi.size() == model.multiDataSize()
                      && m_hidden.arpeggio.size() == model.arpeggioDataSize()
                      && std::all_of(m_hidden.voices.begin(), m_hidden.voices.begin() + voices, isWhole);
    return S_OK;
}
