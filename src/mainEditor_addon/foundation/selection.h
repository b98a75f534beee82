#pragma once

#include <QObject>

#include "com/api.h"

class ZebIMemAPI;

// What is selected in the main window: all that a multi has in common, a part, or an audio input. The mixers of the
// parts and those of the audio inputs have a selection each, which comes back when they are shown again.
//
// Only the window changes the selection. Its views read it here, and are told of changes in the order in which
// the views were created.
class KV_API Selection : public QObject {
    Q_OBJECT

public:
    enum Kind { MultiCommon, Part, AudioInput };             // as saved
    enum MixerArea { PartMixers = 1, AudioInputMixers = 2 }; // as saved

    bool voiceMode() const { return m_voiceMode; }
    MixerArea mixerArea() const { return m_mixerArea; }
    Kind kind() const { return kindIn(m_mixerArea); }
    Kind kindIn(MixerArea area) const { return area == PartMixers ? m_kindOfParts : m_kindOfAudioInputs; }
    int currentPart() const { return m_currentPart; } // the multi's part, also in voice mode
    int partInMode() const { return m_voiceMode ? 0 : m_currentPart; }
    int currentAudioInput() const { return m_currentAudioInput; }
    bool drumVoice() const; // whether the part has a drum voice now

    void setMemAPI(ZebIMemAPI& memory) { m_memory = &memory; }
    void setVoiceMode(bool on);
    void setMixerArea(MixerArea area) { m_mixerArea = area; }
    void selectMultiCommon();
    void selectPart(int part);
    void selectAudioInput(int input);
    void setCurrentPart(int part); // leaves the kind of selection as it is

signals:
    void voiceModeChanged(bool on);
    void selected(); // comes even when the same is selected again
    void partChanged(int partInMode);

private:
    void tellPart(int before);

    ZebIMemAPI* m_memory = nullptr;
    bool m_voiceMode = false;
    MixerArea m_mixerArea = PartMixers;
    Kind m_kindOfParts = Part;
    Kind m_kindOfAudioInputs = AudioInput;
    int m_currentPart = 0;
    int m_currentAudioInput = 0;
};
