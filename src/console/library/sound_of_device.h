#pragma once

#include <array>
#include <bitset>

#include <QByteArray>

#include "com/api.h"
#include "console/editing/part_voice_parameters.h"
#include "console/name_map/editor_state.h"

class NamedValues;
struct EditorCore;
struct ModeImages;

// The device sends the sound that it plays. It tells in one way that this is another one and that it has stored the one
// it plays. Which of the two has happened is seen when the sound has arrived.
class KV_API SoundOfDevice {
public:
    explicit SoundOfDevice(EditorCore& core);

    void expect();
    bool take(bool isWhole); // whether a compare has ended with it, of which the windows must hear

    void expectVoice(int part); // with the settings that it brings along
    // What was heard just before is empty when nobody has asked for the voice.
    void takeVoice(int part, const ModeImages& heard, const QByteArray& arrivedArpeggio);

    void noteSettingWritten(int part, ValueAddress setting); // so it is not the voice's any more
    void noteVoiceReplaced(int part);                        // by whichever way

private:
    bool isOtherMulti(const QByteArray& heard, const QByteArray& arrived, bool isChosen); // as images
    bool tellsOfReset(int part, QByteArray arrivedVoice);
    void takeSettingsOfVoice(int part);
    void takeArpeggioOfVoice(int part, QByteArray arrived);

    EditorCore& m_core;
    NamedValues& m_memory;
    // Which settings of each part came with a voice that was chosen, and have not been written since.
    std::array<std::bitset<std::size(partVoiceParameters)>, partSum> m_settingsOfVoice;
    // A new voice can bring an arpeggio for its part. These are the arpeggios from before it was asked for; empty if it
    // brings none.
    std::array<QByteArray, partSum> m_arpeggiosBeforeVoice;
};
