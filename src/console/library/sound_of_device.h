#pragma once

#include <array>
#include <bitset>

#include <QByteArray>

#include "com/api.h"
#include "console/device/sound_hashes.h"
#include "console/editing/part_voice_parameters.h"
#include "console/name_map/editor_state.h"

class NamedValues;
struct EditorCore;
struct ModeImages;

// Takes over the sound that the device plays. The device sends the same message when it plays another sound and when it
// has stored its sound. take() finds out which of the two has happened.
class KV_API SoundOfDevice {
public:
    explicit SoundOfDevice(EditorCore& core);

    void expect();
    // fromPanel: the sound was chosen or stored at the device's panel, and all of it has come. Returns whether a
    // compare has ended. The windows must be told of that.
    bool take(bool fromPanel);
    // Brings the editor's sound back if only a part of the expected one has come. Call it before take().
    void refuse();

    void expectVoice(int part); // Notes that a voice will bring settings for this part. Call it before the voice comes.
    // "heard" is the editor's sound before the dump. It is empty if the editor did not ask for the voice.
    void takeVoice(int part, const ModeImages& heard, const QByteArray& arrivedArpeggio);

    void noteSettingWritten(int part, ValueAddress setting); // The setting no longer counts as the voice's.
    void noteVoiceReplaced(int part); // Drops undo steps, edit mark and reference of the old voice.

private:
    bool isOtherByName(const QByteArray& heardMulti, const QByteArray& arrivedMulti, bool fromPanel);
    bool isSameMulti(const ModeImages& heard, ModeImages arrived);
    bool isStoredWithMulti(int part, const ModeImages& heard, const ModeImages& arrived);
    DeviceBlocks findReplaced(const ModeImages& heard, const ModeImages& arrived, bool fromPanel);
    void put(DeviceBlocks blocks, const ModeImages& sound);
    void noteMultiStored(bool isReplaced);
    bool tellsOfReset(int part, QByteArray arrivedVoice);
    void noteReset(int part);
    void takeSettingsOfVoice(int part);
    void takeArpeggioOfVoice(int part, QByteArray arrived);

    EditorCore& m_core;
    NamedValues& m_memory;
    // The settings of each part that came with a chosen voice and have not been written since.
    std::array<std::bitset<std::size(partVoiceParameters)>, partSum> m_settingsOfVoice;
    // A new voice can bring an arpeggio for its part. These are the arpeggios from before it was asked for; empty if it
    // brings none.
    std::array<QByteArray, partSum> m_arpeggiosBeforeVoice;
};
