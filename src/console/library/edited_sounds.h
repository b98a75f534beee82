#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "com/api.h"
#include "console/assistants/mode_images.h"
#include "console/device/sound_hashes.h"

struct EditorCore;

// Keeps copies of edited sounds that another one has replaced for good. A sound is edited if it differs from the one
// that was chosen last. The marks don't tell that: during a compare, none is lit, and a preset multi lights the mark of
// the multi without any edit.
class KV_API EditedSounds {
public:
    explicit EditedSounds(EditorCore& core) : m_core(core) {}

    // Copies all that the editor has if the voice of this part is edited, or a setting that comes with voices. Without
    // a part, an edit anywhere in the sound counts. Call it before another sound may replace the edited one.
    void copyBefore(std::optional<int> part = {});
    // Calls paste(), which writes the part's voice or only some values of the part. Saves a copy if that replaces an
    // edit.
    void pasteInto(int part, const std::function<void()>& paste);

    // Makes the present sounds the references of compares. What was edited before still counts as edited: the next save
    // replaces it in the file, and the next multi that is stored replaces it in the device.
    void renewReferences();
    void renewReferenceOfMulti(); // Makes only the multi the reference. Its voices keep theirs.
    void noteOpened();            // Makes the sounds of a document that was just opened the references.
    // Has sounds of the device count as edited, since they may have been edited at its panel.
    void noteFetched(DeviceBlocks arrived);

    // Saves the copies whose edited sounds have been replaced, and drops the others. Does nothing while the edited
    // sound can still come back: while a transfer runs, a part waits for its voice, or the user tries out a sound.
    void saveNeededCopies();
    void saveNeededCopiesNow(); // Doesn't wait until the edited sound is surely replaced.

private:
    struct Setting {
        TMemLeaf value;
        QByteArray ModeImages::*image;
    };

    struct Copy {
        SoundHashes own;
        DeviceBlocks edited;           // those that may be replaced
        std::vector<Setting> settings; // edited settings of a part that its next voice may replace
        std::function<void()> keep;
        bool voiceMode;
        ModeImages sound;
    };

    // A save, a paste and a document make the present sound the reference of compares, with the user's edits. Here is
    // also the sound that was chosen before, since only a comparison with it shows the edits.
    struct Unchosen {
        ModeImages references;
        ModeImages chosen; // what was chosen before
    };

    ModeImages ownSound();
    void keepEdits(const std::function<void()>& resetReferences);
    ModeImages chosenBefore(ModeImages references, bool voiceMode);
    ModeImages chosenSound(ModeImages references);
    void copyBefore(std::optional<int> part, const ModeImages& sound, bool isTried);
    bool canBeChosenAgain(int part);
    DeviceBlocks voicesOnlyInParts();
    void noteKept(const ModeImages& copied, bool voiceMode);
    ModeImages withBroughtByVoice(ModeImages mix, int part, const ModeImages& own);
    std::vector<Setting> editedSettings(int part, const ModeImages& own, const ModeImages& chosen);

    EditorCore& m_core;
    std::vector<Copy> m_copies;
    std::array<Unchosen, 2> m_unchosen; // of multi mode and of voice mode
};
