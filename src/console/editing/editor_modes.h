#pragma once

#include <optional>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/assistants/mode_images.h"

class NamedValues;

// Voice mode and multi mode have a sound each. The device model has that of the mode that is shown. The other mode is
// hidden: the user's own sound of it is kept here, once it has been shown.
class KV_API EditorModes {
public:
    explicit EditorModes(NamedValues& memory) : m_memory(memory) {}

    bool isVoiceMode() const { return m_voiceMode; }
    ModeImages soundOf(bool voiceMode); // heard or kept; empty before the mode was shown

    // take() copies the sound out of the device model, with so many voices; put() writes it back.
    HRESULT take(ModeImages& images, int voices);
    HRESULT put(const ModeImages& images, int voices);
    void setVoiceEditFlags(const std::array<int, partSum>& flags);

    // Keeps the sound that is heard and turns to the other mode. If that mode has been shown before, takeReturning()
    // hands out its sound.
    void change(bool toVoiceMode);
    bool isSoundReturning() const { return m_returning.has_value(); } // the device model is still to get that sound
    std::optional<ModeImages> takeReturning();

    // The sound of the hidden mode.
    ModeImages& hidden() { return m_hidden; } // Change only names and marks of its voices.
    void forgetHidden();
    void forgetHiddenMarks() { m_hidden.voiceEditFlags = {}; }
    // Operations of ZebIMemAPI:
    bool hasCompareData() const { return m_isHiddenWhole; }
    HRESULT getCompareReferenceMulti(QByteArray* image) const;
    HRESULT setCompareReferenceMulti(const QByteArray& image);
    HRESULT getCompareReferenceArpeggio(QByteArray* image) const;
    HRESULT setCompareReferenceArpeggio(const QByteArray& image);
    HRESULT getCompareReferenceVoice(QByteArray* image, int index) const;
    HRESULT setCompareReferenceVoice(const QByteArray& image, int index);

    // The editor's sound from before a transfer. At its end, it is compared with the sound that the device has sent. If
    // the mode has changed meanwhile, the two can't be compared, and expectsSoundOfDevice() is false.
    struct Heard {
        ModeImages images;
        bool voiceMode;
        int multiEdited;
    };
    void expectSoundOfDevice();
    bool expectsSoundOfDevice() const { return m_heardBefore && m_heardBefore->voiceMode == m_voiceMode; }
    std::optional<Heard> takeHeardBefore();                     // Ends the expectation.
    ModeImages& heardBefore() { return m_heardBefore->images; } // Call it only while the sound is expected.

private:
    HRESULT give(const QByteArray& image, QByteArray* out) const;
    HRESULT checkHidden();

    NamedValues& m_memory;
    bool m_voiceMode = false;
    ModeImages m_hidden;
    bool m_isHiddenWhole = false;
    std::optional<ModeImages> m_returning;
    std::optional<Heard> m_heardBefore;
};
