#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include <QBuffer>

#include "com/api.h"
#include "console/assistants/mode_images.h"
#include "console/device/part_programs.h"
#include "console/device/sound_hashes.h"
#include "memapi/editor_interface.h"

class NamedValues;
struct EditorCore;

// A choice is a sound that the user tries out in a library. It is heard at once, but until it is kept, the user's own
// sound is still the one from before: projects hold that one, and giveUp() brings it back. If the part plays another
// program by then, that was chosen elsewhere, and giveUp() brings nothing back.
class KV_API SoundChoice {
public:
    explicit SoundChoice(EditorCore& core);
    ~SoundChoice();

    // Operations of ZebIMemAPI:
    HRESULT begin(ZebIMemAPI::Choice kind, int part, std::unique_ptr<QBuffer> step);
    HRESULT playVoice(int part, const ProgramOfPart& program);
    HRESULT playOwnProgram();
    bool isOn();
    void keep();
    HRESULT giveUp();

    ModeImages soundBefore();    // what giveUp() brings back; empty where the choice has replaced nothing
    SoundHashes storedBefore();  // what the device has stored of the sound from before
    ModeImages unheardSound();   // the user's own sound during a choice or a compare; images that are heard are empty
    bool isVoiceTried(int part); // Whether the user tries out voices for this part.
    bool isTried(ValueAddress value, int part); // Whether this value is only tried out, which is no edit yet.

    // These changes of what the part plays don't end the choice.
    void followVoiceOfArpeggio(int part);
    void playStoredVoice(int part, const ProgramOfPart& program); // The device has just stored the voice there.
    void beginFetch(); // The device begins to send whole sounds. endFetch() looks whether one has replaced the choice.
    void endFetch();

    // These four are for renaming a voice: the sounds that are kept here take the new name, too.
    std::vector<ModeImages*> soundsOf(bool voiceMode);
    void renameReference(const ProgramOfPart& program, const std::function<void(QByteArray& voice, int part)>& rename);
    SoundHashes hashesBefore();
    void noteRenamed(const SoundHashes& before);

private:
    struct State;

    HRESULT play(int part, const ProgramOfPart& program);
    bool bringsArpeggio(const State& choice);
    void dropUndoSteps(const State& choice);
    HRESULT bringBack(const State& choice, const ModeImages& own);
    void bringMarksBack(const State& choice);
    QByteArray multiBefore();

    EditorCore& m_core;
    NamedValues& m_memory;
    std::unique_ptr<State> m_choice;
};
