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

// What people try out in a library of sounds is heard at once. Until they keep it, the sound from before is still their
// own: a project holds that one, and it comes back when the choice is given up. When the part plays anything else,
// somebody has chosen that elsewhere, and nothing comes back.
class KV_API SoundChoice {
public:
    explicit SoundChoice(EditorCore& core);
    ~SoundChoice();

    // As ZebIMemAPI has them.
    HRESULT begin(ZebIMemAPI::Choice kind, int part, std::unique_ptr<QBuffer> step);
    HRESULT playVoice(int part, const ProgramOfPart& program);
    HRESULT playOwnProgram();
    bool isOn();
    void keep();
    HRESULT giveUp();

    ModeImages soundBefore();   // as SoundComparison::ownSound
    SoundHashes storedBefore(); // by the device
    ModeImages ownSound(); // who compare or try something out: what a project has in the place of that

    // Some changes of what the part plays are no other choice.
    void followVoiceOfArpeggio(int part);
    void playStoredVoice(int part, const ProgramOfPart& program); // which the device has just stored there
    void beginFetch();                                            // the device sends whole sounds, which may be others
    void endFetch();

    // Voices that are renamed meanwhile have the new name also in the sounds that are kept here.
    std::vector<ModeImages*> soundsOf(bool voiceMode);
    void renameReference(const ProgramOfPart& program, const std::function<void(QByteArray& voice, int part)>& rename);
    SoundHashes hashesBefore();
    void noteRenamed(const SoundHashes& before);

private:
    struct State;

    HRESULT play(int part, const ProgramOfPart& program);
    void dropUndoSteps(const State& choice);
    HRESULT bringBack(const State& choice, const ModeImages& own);
    void bringMarksBack(const State& choice, const QByteArray& saved);
    QByteArray heardOfPart(int part);

    EditorCore& m_core;
    NamedValues& m_memory;
    std::unique_ptr<State> m_choice;
};
