#pragma once

#include <optional>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/assistants/mode_images.h"

class NamedValues;

// Voice mode and multi mode have a sound each. The device model has that of the mode that is shown. People's own one of
// the other mode is kept here, once that mode has been shown.
class KV_API EditorModes {
public:
    explicit EditorModes(NamedValues& memory) : m_memory(memory) {}

    bool isVoiceMode() const { return m_voiceMode; }
    ModeImages soundOf(bool voiceMode); // as it is heard, or kept; empty before it was shown

    // What is heard, with so many voices.
    HRESULT take(ModeImages& images, int voices);
    HRESULT put(const ModeImages& images, int voices);
    void setVoiceEditFlags(const std::array<int, partSum>& flags);

    // Keeps what is heard, and turns to the other mode. Its sound returns, if it has been shown before.
    void change(bool toVoiceMode);
    bool isSoundReturning() const { return m_returning.has_value(); } // the device model has not got it yet
    std::optional<ModeImages> takeReturning();

    // Of the mode that is not shown.
    ModeImages& hidden() { return m_hidden; } // for new names and marks of its voices
    void forgetHidden();
    void forgetHiddenMarks() { m_hidden.voiceEditFlags = {}; }
    // As ZebIMemAPI has them.
    bool hasCompareData() const { return m_isHiddenWhole; }
    HRESULT getCompareReferenceMulti(QByteArray* image) const;
    HRESULT setCompareReferenceMulti(const QByteArray& image);
    HRESULT getCompareReferenceArpeggio(QByteArray* image) const;
    HRESULT setCompareReferenceArpeggio(const QByteArray& image);
    HRESULT getCompareReferenceVoice(QByteArray* image, int index) const;
    HRESULT setCompareReferenceVoice(const QByteArray& image, int index);

    // What was heard here when the device's sound began to come. It is not expected any more when somebody has gone to
    // the other mode.
    struct Heard {
        ModeImages images;
        bool voiceMode;
        int documentEdited;
        int multiEdited;
    };
    void expectSoundOfDevice();
    bool expectsSoundOfDevice() const { return m_heardBefore && m_heardBefore->voiceMode == m_voiceMode; }
    std::optional<Heard> takeHeardBefore();                     // so nothing is expected any more
    ModeImages& heardBefore() { return m_heardBefore->images; } // for marks of its voices, while the sound is expected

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
