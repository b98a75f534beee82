#pragma once

#include <atomic>
#include <functional>

#include <QByteArray>
#include <QString>

#include "com/api.h"
#include "console/device/sound_hashes.h"
#include "console/device/voices_in_device.h"
#include "memapi/editor_interface.h"

class EditorModes;
class NamedValues;
class SoundComparison;
struct ModeImages;

// What the device plays and what it has stored, as far as the editor can know. A sound that differs from the one that
// the device plays exists only in the editor, so no transfer replaces it without a question.
class KV_API KnownDevice {
public:
    // People's own sound is what they have made, also while they hear another one.
    KnownDevice(NamedValues& memory, VoiceBanks& banks, EditorModes& modes, SoundComparison& comparison,
                std::function<ModeImages()> ownSound)
        : voices(memory, banks), m_memory(memory), m_banks(banks), m_modes(modes), m_comparison(comparison),
          m_ownSound(std::move(ownSound))
    {
    }

    // What a synchronisation of the settings or of the sound replaces, and a single voice.
    static DeviceBlocks settings(bool voiceMode);
    static DeviceBlocks sound(bool voiceMode);
    static DeviceBlocks voice(int part, bool voiceMode);
    static DeviceBlocks mixingVoices(); // which belong to the sound of multi mode
    static DeviceBlocks mixingVoice(int program);
    DeviceBlocks shown() const; // by the editor now

    // Whoever changes what the device plays or has stored, or hears of it, notes it here, of these blocks or of all
    // that the editor shows.
    //
    // It plays what the editor has:
    void notePlaysEditorSound(DeviceBlocks blocks);       // as far as one can tell
    void noteSurelyPlaysEditorSound(DeviceBlocks blocks); // both have just got the same
    void noteTransferred(DeviceBlocks blocks);            // by a transfer; of the mixing, it has stored the same, too
    // It has stored what the editor has:
    void noteStoredEditorSound(DeviceBlocks blocks);
    void noteStoredEditorSound(DeviceBlocks blocks, const ModeImages& sound); // or this sound
    void noteStoredWhatItPlays(DeviceBlocks blocks);                          // or what it plays, as it was told
    void noteBankHasVoice(const VoiceSlot& place);
    void notePlaysAndStoredEditorSound(DeviceBlocks blocks); // and plays it, too, since nobody has made anything yet
    // It plays something else, or may do so:
    void notePlaysUnknownSound(DeviceBlocks blocks);
    void notePlaysStoredSound(DeviceBlocks blocks); // what it has stored
    void noteNothingIsSure();                       // something that nobody has heard of
    void noteOtherDevice(DeviceBlocks blocks);      // it is another one, or was reset, so it has also stored others
    void noteMixingMayDiffer();                     // its multi has other voices in the mixing

    void noteOnlineState(int next); // before the editor's state changes
    DeviceBlocks noteSleep();       // of the computer; answers of which blocks it was known what the device plays

    const SoundHashes& stored() const { return m_stored; }
    void setStored(const SoundHashes& stored) { m_stored = stored; }
    void noteRenamed(const SoundHashes& before); // voices, by the names that they have in their banks
    // Where the one sound was stored, the other one is now. A voice of the mixing is sent under its new name, or later.
    static void renameStored(SoundHashes& stored, const SoundHashes& before, const SoundHashes& now);

    VoicesInDevice voices;         // of the user's banks
    void noteMayHaveOtherVoices(); // The device may have stored some that the editor lacks, also for the mixing.
    bool mayDiffer(const VoiceSlot& place) const; // than the editor has there
    bool mayBeMissing(const VoiceSlot& place);    // the voice that the editor has there

    // Of the voices of the mixing, those count as stored that both sides had last: a place that is blank in the editor
    // isn't sent, so the device keeps its voice. If it is there after the device was elsewhere, songs still replace it.
    DeviceBlocks missingMixingVoices();                               // which the device has never got
    bool hadMixingVoice(int program, const StoredVoice& voice) const; // whether both sides had this one last

    // What musicians do at its panel, as it has told: each voice that they store, and each change of a sound that the
    // editor can't follow. Meters move and parts are selected without any.
    void countPanelAction() { ++m_panelActionSum; }
    int panelActionSum() const { return m_panelActionSum; }

    // While whole sounds are transferred, somebody can choose others at the panel, of which the editor may have another
    // version. Afterwards, both surely play the same but for those.
    void noteTransferBegun();
    void noteOtherChosen(DeviceBlocks blocks);

    // While the editor is online, these tell of its sound.
    bool mayPlayAnother(DeviceBlocks blocks) const { return (blocks & ~m_sure).any(); }
    DeviceBlocks surelyPlayed() const { return m_sure; }
    bool isNeitherPlayedNorStored(DeviceBlocks blocks); // neither played nor stored there, as far as one can tell

    SoundHashes heard();                           // in the editor; of the mode that is not shown, what is kept of it
    SoundHashes hashesWith(const ModeImages& own); // in the place of what is heard
    DeviceBlocks changedSince(const SoundHashes& before);
    DeviceBlocks blocksNotPlayed(); // by the device, as far as one can tell

    // What the device has stored, as projects keep it.
    QString toText(const SoundHashes& stored, bool areVoicesUnsent = false) const;
    void readText(const QString& text);

private:
    void noteFollowed();
    DeviceBlocks noteDoubt();
    void setPlayed(DeviceBlocks blocks, const SoundHashes& sounds);
    void replaceHashesOfFiles();

    NamedValues& m_memory;
    VoiceBanks& m_banks;
    EditorModes& m_modes;
    SoundComparison& m_comparison;
    const std::function<ModeImages()> m_ownSound;
    SoundHashes m_played;
    DeviceBlocks m_sure; // that the device plays what the editor does
    DeviceBlocks m_otherChosen;
    SoundHashes m_stored;
    std::atomic<int> m_panelActionSum = 0;
};
