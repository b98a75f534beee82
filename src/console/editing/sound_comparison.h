#pragma once

#include <vector>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/assistants/mode_images.h"

class EditorModes;
class NamedValues;

// A compare plays the multi or one voice as it was before the user's edits, the reference. Its end brings the edited
// sound back.
class KV_API SoundComparison {
public:
    SoundComparison(NamedValues& memory, EditorModes& modes) : m_memory(memory), m_modes(modes) {}

    // Only one compare can be on at a time.
    HRESULT compareMulti(bool on);
    HRESULT compareVoice(int part, bool on);
    bool isOn() const { return m_comparesMulti || m_comparesVoice; }
    bool isMultiOn() const { return m_comparesMulti; }
    ModeImages unheardSound() const; // the edited sound during a compare; images that are heard are empty

    void end();               // Ends the compare and tells the windows.
    bool bringBackOwnSound(); // Ends the compare. Returns whether one was on.
    // Ends a compare that plays this part's voice. Call it before a voice of the device replaces the part's own.
    void endForNewVoice(int part);
    HRESULT giveUpVoice(int part); // Ends the compare of a voice and drops the edited one.

    // The references are the sounds that were chosen, stored or opened last. Those of a mode are empty until it has
    // been shown.
    HRESULT resetReferences();
    void resetReferencesOfMode(); // Resets only those of the mode that is shown.
    HRESULT resetReferenceOfPart(int part);
    void resetReferenceOfMulti(); // Keeps the references of its voices, since a multi only names them.
    void setVoiceInMultiReference(int part, const QByteArray& voice);
    ModeImages references(bool voiceMode) const;
    const ModeImages& multiReference() const { return m_multiReference; }
    const ModeImages& voiceReferences() const; // of the mode that is shown
    void setVoiceReferences(const ModeImages& references);
    ModeImages& partReferences() { return m_partReferences; } // those of multi mode; change only their names
    bool isVoiceEdited(int part);
    // Operations of ZebIMemAPI:
    HRESULT getPartCompareData(int part, QByteArray* image);
    HRESULT setPartCompareData(int part, const QByteArray& image);
    HRESULT getMultiCompareData(QByteArray* image);
    HRESULT setMultiCompareData(const QByteArray& image);
    HRESULT getArpeggioCompareData(QByteArray* image);
    HRESULT setArpeggioCompareData(const QByteArray& image);

    // Returns the references and the user's edited sounds of this mode, but not partReferences().
    std::vector<ModeImages*> soundsOf(bool voiceMode);

private:
    class Step;
    HRESULT comparePart(int part, bool on);
    HRESULT compareInVoiceMode(int part, bool on);

    NamedValues& m_memory;
    EditorModes& m_modes;
    bool m_comparesMulti = false;
    bool m_comparesVoice = false;
    int m_part = 0; // the part whose voice is compared

    ModeImages m_multiReference;     // the multi with its voices
    ModeImages m_partReferences;     // only the parts' voices count; each may be newer than the multi
    ModeImages m_voiceModeReference; // the voice with its effects and its arpeggio

    // The user's edited sounds, which the end brings back. Each is set only while its kind of compare is on.
    ModeImages m_ownMulti;
    ModeImages m_ownVoice; // the voice of the compared part, and the multi that names it
    ModeImages m_ownOfVoiceMode;
};
