#pragma once

#include <vector>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/assistants/mode_images.h"

class EditorModes;
class NamedValues;

// Lets people hear the sound as it was before their edits, of the whole multi or of one voice, and brings their own one
// back afterwards.
class KV_API SoundComparison {
public:
    SoundComparison(NamedValues& memory, EditorModes& modes) : m_memory(memory), m_modes(modes) {}

    // One at a time.
    HRESULT compareMulti(bool on);
    HRESULT compareVoice(int part, bool on);
    bool isOn() const { return m_comparesMulti || m_comparesVoice; }
    bool isMultiOn() const { return m_comparesMulti; }
    ModeImages ownSound() const; // which the end brings back; empty where nothing was replaced

    void end();                    // and the windows hear of it
    bool bringBackOwnSound();      // whether another one was compared with it
    void endForNewVoice(int part); // before the device's next one comes, which takes the place of people's own
    HRESULT giveUpVoice(int part); // so that people's own one doesn't come back

    // What both go back to: the sound that was chosen, stored or opened last. That of the mode that is not shown is
    // empty until it has been shown.
    HRESULT resetReferences();
    void resetReferencesOfMode(); // that is shown; the other one keeps its own
    HRESULT resetReferenceOfPart(int part);
    void resetReferenceOfMulti(); // its voices stay as they were chosen or stored, since a multi only names them
    void setVoiceOfMulti(int part, const QByteArray& voice);
    const ModeImages& voices() const; // each as it was chosen, in the mode that is shown
    void setVoices(const ModeImages& references);
    ModeImages& partVoices() { return m_partReferences; } // in multi mode, for new names
    bool isVoiceEdited(int part);
    // As ZebIMemAPI has them.
    HRESULT getPartCompareData(int part, QByteArray* image);
    HRESULT setPartCompareData(int part, const QByteArray& image);
    HRESULT getMultiCompareData(QByteArray* image);
    HRESULT setMultiCompareData(const QByteArray& image);
    HRESULT getArpeggioCompareData(QByteArray* image);
    HRESULT setArpeggioCompareData(const QByteArray& image);

    std::vector<ModeImages*> soundsOf(bool voiceMode); // all that are kept here of it

private:
    class Step;
    HRESULT comparePart(int part, bool on);
    HRESULT compareInVoiceMode(int part, bool on);

    NamedValues& m_memory;
    EditorModes& m_modes;
    bool m_comparesMulti = false;
    bool m_comparesVoice = false;
    int m_part = 0; // whose voice is compared

    ModeImages m_multiReference;     // the multi with its voices
    ModeImages m_partReferences;     // each part's voice, which may have been chosen later; nothing else counts
    ModeImages m_voiceModeReference; // the voice with its effects and its arpeggio

    // People's own sound, which the end brings back. Each is empty unless such a compare is on.
    ModeImages m_ownMulti;
    ModeImages m_ownVoice; // of the compared part, and the multi that names it
    ModeImages m_ownOfVoiceMode;
};
