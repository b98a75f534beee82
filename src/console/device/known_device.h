#pragma once

#include <atomic>
#include <functional>
#include <vector>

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

// What the editor knows of the sounds in the device. It keeps three records, block by block (see DeviceBlock):
// - played: the sound that the device plays, or unknown
// - stored: the sound that the device has stored, or unknown
// - sure: whether the device surely plays what the editor has
// `voices` knows the device's user banks. StartRule asks this class before a transfer replaces a sound.
class KV_API KnownDevice {
public:
    // unheardSound returns the user's own sound while a compare or a choice plays another one. Images that are heard
    // are empty.
    KnownDevice(NamedValues& memory, VoiceBanks& banks, EditorModes& modes, SoundComparison& comparison,
                std::function<ModeImages()> unheardSound)
        : voices(memory, banks), m_memory(memory), m_banks(banks), m_modes(modes), m_comparison(comparison),
          m_unheardSound(std::move(unheardSound))
    {
    }

    // The blocks that a synchronisation replaces: of the settings, of the sound, or of one voice.
    static DeviceBlocks settings(bool voiceMode);
    static DeviceBlocks sound(bool voiceMode);
    static DeviceBlocks voice(int part, bool voiceMode);
    static std::vector<int> parts(DeviceBlocks blocks); // the parts whose voices are among these blocks of one mode
    static DeviceBlocks mixingVoices();                 // a part of the sound of multi mode
    static DeviceBlocks mixingVoice(int program);
    DeviceBlocks shown() const; // settings and sound of the mode that the editor shows

    // Call one of these when the device plays or has stored another sound, or may do so. The comment of each function
    // says what it writes into which record. Records that are not named stay as they are.
    //
    // The device plays the editor's sound:
    void notePlaysEditorSound(DeviceBlocks blocks);       // played = editor's sound, not sure
    void noteSurelyPlaysEditorSound(DeviceBlocks blocks); // played = editor's sound, sure
    void noteTransferred(DeviceBlocks blocks);            // played = editor's sound, sure; mixing voices: stored, too
    // The device has stored a sound:
    void noteStoredEditorSound(DeviceBlocks blocks);                          // stored = editor's sound
    void noteStoredEditorSound(DeviceBlocks blocks, const ModeImages& sound); // stored = this sound
    void noteStoredWhatItPlays(DeviceBlocks blocks);                          // stored = played
    void noteStoredUnknownSound(DeviceBlocks blocks);                         // stored = unknown
    // The device's bank has the editor's voice of this place. User banks: it is noted in `voices`. Mixing voices:
    // played and stored = editor's sound, sure.
    void noteBankHasVoice(const VoiceSlot& place);
    void notePlaysAndStoredEditorSound(DeviceBlocks blocks); // played and stored = editor's sound, not sure
    // The device has got the editor's sound, but hasn't stored it: stored = another one, if it was unknown. Mixing
    // voices stay, since they are stored at once.
    void noteOnlySent(DeviceBlocks blocks);
    // The device plays another sound, or may do so:
    void notePlaysUnknownSound(DeviceBlocks blocks); // played = unknown, not sure
    void notePlaysStoredSound(DeviceBlocks blocks);  // played = stored, not sure
    void noteNothingIsSure();                        // all blocks: not sure
    // The device is another one, or it was reset: played and stored = unknown, not sure. But "stored" keeps presets,
    // since every device has them, and mixing voices change as in noteMixingMayDiffer(). `voices` notes that the device
    // lacks some.
    void noteOtherDevice(DeviceBlocks blocks);
    // The device may have other mixing voices now: played = unknown, not sure. missingMixingVoices() returns all that
    // the editor has, until they are transferred. hadMixingVoice() still knows the last ones that both sides had.
    void noteMixingMayDiffer();

    // Call it before kEditorState/kOnline changes:
    // - to Online: played = unknown, not sure, in the shown blocks where "played" isn't the editor's sound
    // - to Offline: played = stored, not sure
    // - to Offline or DeviceAnswers: as noteMayHaveOtherVoices()
    void noteOnlineState(int next);
    // Call it after the computer slept. If the device was switched off meanwhile, it has lost what was not stored:
    // - first, in all blocks that the editor doesn't show, or in all if it isn't online: played = stored, not sure
    // - then, in the shown blocks except mixing voices: played = unknown where "stored" isn't the editor's sound
    // - voices: as noteMayHaveOtherVoices()
    //
    // Returns the blocks that became unknown.
    DeviceBlocks noteSleep();

    const SoundHashes& stored() const { return m_stored; }
    void setStored(const SoundHashes& stored) { m_stored = stored; }
    // Lets renamed sounds count as the same. Call it after voices were renamed, with what heard() returned before.
    void noteRenamed(const SoundHashes& before);
    // Where `stored` has a sound of `before`, it gets the renamed one of `now`. Mixing voices stay as they are, since
    // they are sent again under the new name.
    static void renameStored(SoundHashes& stored, const SoundHashes& before, const SoundHashes& now);

    VoicesInDevice voices;         // the user banks, without the mixing voices
    void noteMayHaveOtherVoices(); // The device may have stored voices that the editor lacks. No mixing voice is sure.
    bool mayDiffer(const VoiceSlot& place) const; // Whether the device may have another voice there.
    bool mayBeMissing(const VoiceSlot& place);    // Whether the device may lack the editor's voice.

    // For a mixing voice, "stored" is the last one that editor and device both had in this place. It stays when the
    // place becomes blank in the editor: blank places aren't sent, so the device keeps its voice.
    DeviceBlocks missingMixingVoices(); // The editor's mixing voices that the device may lack.
    // Whether this voice is the last one that editor and device both had in this place, also after
    // noteMixingMayDiffer().
    bool hadMixingVoice(int program, const StoredVoice& voice) const;

    // Counts what happens at the device: each voice that is stored at its panel, while the editor is not online each
    // change of a sound there, and each time that the device goes, since it may come back with other sounds.
    void countPanelAction() { ++m_panelActionSum; }
    int panelActionSum() const { return m_panelActionSum; }

    // During a transfer, other sounds can be chosen at the panel, and the editor may have another version of them. So
    // noteTransferred() leaves out the blocks that were passed to noteOtherChosen() since noteTransferBegun().
    void noteTransferBegun();
    void noteOtherChosen(DeviceBlocks blocks);

    // These are only valid while the editor is online.
    bool mayPlayAnother(DeviceBlocks blocks) const { return (blocks & ~m_sure).any(); }
    DeviceBlocks surelyPlayed() const { return m_sure; }
    bool isAnyOnlyInEditor(DeviceBlocks blocks); // Whether at least one of these blocks may exist only in the editor.

    SoundHashes heard();                           // The editor's sound now, of voice mode and multi mode.
    SoundHashes hashesWith(const ModeImages& own); // As heard(), but with the images that `own` has.
    DeviceBlocks changedSince(const SoundHashes& before);
    DeviceBlocks blocksNotPlayed(); // Blocks of the user's own sound that the device doesn't play, as far as known.

    // The record of stored sounds, as projects keep it.
    QString toText(const SoundHashes& stored, bool areVoicesUnsent = false) const;
    void readText(const QString& text);

private:
    DeviceBlocks presetVoices() const;
    void updatePlayed();
    DeviceBlocks forgetUnstored();
    void setPlayed(DeviceBlocks blocks, const SoundHashes& sounds);
    void replaceHashesOfFiles();

    NamedValues& m_memory;
    VoiceBanks& m_banks;
    EditorModes& m_modes;
    SoundComparison& m_comparison;
    const std::function<ModeImages()> m_unheardSound;
    SoundHashes m_played;
    DeviceBlocks m_sure;        // blocks in which the device surely plays the editor's sound
    DeviceBlocks m_otherChosen; // see noteOtherChosen()
    SoundHashes m_stored;
    std::atomic<int> m_panelActionSum = 0;
};
