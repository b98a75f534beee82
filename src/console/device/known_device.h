#pragma once

#include <array>
#include <atomic>
#include <bitset>
#include <set>

#include <QByteArray>
#include <QString>

#include "com/api.h"
#include "console/assistants/stored_voice.h"
#include "console/name_map/editor_state.h"
#include "memapi/editor_interface.h"

class EditorMemory;
struct ModeImages;

// What a synchronisation can replace, each compared as a whole: the sounds of both modes, and the settings.
namespace DeviceBlock {
enum {
    Multi,
    FirstVoice,
    SoundOfVoiceMode = FirstVoice + partSum,
    Settings,
    SettingsOfVoiceMode,
    FirstMixingVoice, // in their bank, whether a part plays them or not
    Sum = FirstMixingVoice + 16
};
}
using DeviceBlocks = std::bitset<DeviceBlock::Sum>;

// What the device plays and what it has stored, as far as the editor can know. A sound that differs from the one that
// the device plays exists only in the editor, so no transfer replaces it without a question.
class KV_API KnownDevice {
public:
    using Hashes = std::array<QByteArray, DeviceBlock::Sum>; // empty where nothing is there, or nobody knows

    explicit KnownDevice(EditorMemory& memory) : m_memory(memory) {}

    // What a synchronisation of the settings or of the sound replaces, and a single voice.
    static DeviceBlocks settings(bool voiceMode);
    static DeviceBlocks sound(bool voiceMode);
    static DeviceBlocks voice(int part, bool voiceMode);
    static DeviceBlocks mixingVoices(); // which belong to the sound of multi mode
    static DeviceBlocks mixingVoice(int program);
    DeviceBlocks shown() const; // by the editor now

    // Whoever changes what the device plays or has stored, or hears of it, notes it here. Of these blocks, or else of
    // what the editor shows, is then known ("heard" is what the editor has now, "-" is as before, "?" too, but marked):
    //
    // note...         when                                              plays                sure   has stored
    // Played          both have the same, as far as one can tell        heard                no     -
    // SurelyPlayed    both have just got the same                       heard                yes    -
    // Stored          it has stored what is heard, or the given sound   -                    -      heard, or that
    // Shared          nobody has made anything yet                      heard                no     heard
    // OtherSound      it plays something else                           unknown              no     -
    // ReturnToStored  it plays again what it has stored                 stored               no     -
    // Doubt           it may have been switched off                     unknown if unstored  -      -
    // StoredAsPlayed  it was told to store what it plays                heard if known       -      what it plays
    // VoiceStored     both have stored this voice of the mixing         heard                yes    heard
    // Transferred     a transfer has brought both into step             heard                yes    - (mixing: heard)
    // Online          the editor goes online with another sound         unknown              no     -
    // Followed        the device has heard of every edit                heard if known       -      -
    // Unheard         any of its blocks may have changed unheard        -                    no     -
    // OtherDevice     it is another one, or was reset                   unknown              no     unknown (mixing: ?)
    // OtherMixing     its multi has other voices in the mixing          mixing: unknown      no     mixing: ?
    void notePlayed(DeviceBlocks blocks);
    void noteSurelyPlayed(DeviceBlocks blocks);
    void noteStored(DeviceBlocks blocks);
    void noteStored(DeviceBlocks blocks, const ModeImages& sound);
    void noteShared(DeviceBlocks blocks);
    void noteOtherSound(DeviceBlocks blocks);
    void noteReturnToStored(DeviceBlocks blocks);
    DeviceBlocks noteDoubt(); // answers of which blocks it was known that the device plays them
    void noteStoredAsPlayed(DeviceBlocks blocks);
    void noteVoiceStored(const VoiceSlot& place);
    void noteTransferred(DeviceBlocks blocks);
    void noteOnline();
    void noteFollowed();
    void noteUnheard();
    void noteOtherDevice(DeviceBlocks blocks);
    void noteOtherMixing();

    const Hashes& stored() const { return m_stored; }
    DeviceBlocks unstored(const Hashes& sounds) const;                 // as it has stored others in their places
    DeviceBlocks withoutStored() const;                                // of which nobody knows what is stored
    Hashes storedBut(DeviceBlocks blocks, const Hashes& others) const; // of which these blocks come
    void setStored(const Hashes& stored) { m_stored = stored; }
    void noteRenamed(const Hashes& before); // voices, by the names that they have in their banks
    // Where the one sound was stored, the other one is now.
    static void replaceStored(Hashes& stored, const Hashes& before, const Hashes& now);

    // The user's voices of the editor: the device lacks some, lacks what it had, since it was reset, lacks those of a
    // document that nobody has changed since, has them all and perhaps others, has others only where the editor is
    // blank, since such places aren't sent, or has just these.
    enum class UserVoices { OnlyInEditor, GoneFromDevice, OfDocument, InDevice, OthersWhereBlank, Same };
    UserVoices userVoices() const;
    void setUserVoices(UserVoices voices) { m_userVoices = voices; }
    void noteOnlyInEditor();                           // some of them, of which the device may lack more
    void noteOnlyInEditor(int bankIndex);              // a voice that the device lacks
    void noteVoicesOfDocument();                       // have just come
    void noteOtherUserVoices();                        // it may have stored some that the editor lacks
    bool mayHaveAnother(const VoiceSlot& place) const; // than the editor has there
    bool mayLack(const VoiceSlot& place);              // the voice that the editor has there

    // Where the device had voices with names when it last had all of the editor's, whatever people have opened since.
    // If such a place is blank there now, the device was reset. Only people who have agreed to lose voices say that
    // fewer places are right.
    std::set<VoiceSlot> placesInDevice() const;
    void notePlacesInDevice(bool areFewerRight); // where it has all of the editor's now

    // Of the voices of the mixing, those count as stored that both sides had last: a place that is blank in the editor
    // isn't sent, so the device keeps its voice. If it is there after the device was elsewhere, songs still replace it.
    DeviceBlocks lackedMixingVoices(); // which the device has never got
    DeviceBlocks blankMixingVoices();
    bool hasKeptMixingVoice(int program, const StoredVoice& voice) const; // whether both sides had this one last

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
    bool isOnlyInEditor(DeviceBlocks blocks); // neither played nor stored there, as far as one can tell

    Hashes heard();                           // in the editor; of the mode that is not shown, what is kept of it
    Hashes hashesWith(const ModeImages& own); // in the place of what is heard
    DeviceBlocks changedSince(const Hashes& before);
    DeviceBlocks unplayed(); // by the device, as far as one can tell
    // What belongs to a row of the preferences, such as syncSound, in the mode that a synchronisation would compare:
    // the device's, since the editor follows it, unless the device gets the editor's sound.
    bool lacks(int what, bool sendsSound = false);
    bool isVoiceModeCompared(bool sendsSound);

    // What the device has stored, as projects keep it.
    QString toText(const Hashes& stored) const;
    void readText(const QString& text);

private:
    bool lacksVoices() const;
    void setPlayed(DeviceBlocks blocks, const Hashes& sounds);
    void replaceHashesOfFiles();

    EditorMemory& m_memory;
    Hashes m_played;
    DeviceBlocks m_sure; // that the device plays what the editor does
    DeviceBlocks m_otherChosen;
    Hashes m_stored;
    std::atomic<UserVoices> m_userVoices = UserVoices::InDevice;
    QByteArray m_voicesOfDocument; // as hash
    std::set<VoiceSlot> m_placesInDevice;
    std::atomic<int> m_panelActionSum = 0;
};
