#pragma once

#include <array>
#include <bitset>
#include <functional>
#include <optional>
#include <vector>

#include "com/api.h"
#include "console/assistants/mode_images.h"
#include "console/device/sound_hashes.h"

struct EditorCore;

// Copies an edited sound before another one replaces it for good. Each edit leaves a mark here, which stays until
// another sound is chosen, or until a copy has the edit. The flags that light the lamps don't tell this: a save clears
// them.
class KV_API EditedSounds {
public:
    explicit EditedSounds(EditorCore& core) : m_core(core) {}

    // Marks the part's voice, and the settings that its next voice may replace.
    void noteVoiceEdited(int part);
    void noteVoiceEdited(int part, bool voiceMode); // the same for a mode that may not be shown
    void noteMixEdited(int part); // Marks the part's other settings. Those of the whole multi belong to part 0.

    // Takes the marks off this part's voice, or without a part off everything. Makes the chosen sound the reference of
    // compares.
    void noteChosen(std::optional<int> part = {});
    // These mark sounds that may have been edited: those of a document, and those that have come from the device.
    void noteOpened();
    void noteFetched(DeviceBlocks arrived);

    // Copies all that the editor has if this part's voice is marked, or without a part if anything is. Call it before
    // another sound may replace the edited one.
    void copyBefore(std::optional<int> part = {});
    // Copies all that the editor has if anything is marked. Call it before the user tries out a sound: a later copy
    // would have that one in place of the user's own.
    void copyBeforeTrial();
    // Calls paste(), which writes into this part. Copies everything before if the part is marked.
    void pasteInto(int part, const std::function<void()>& paste);

    // Saves the copies whose edited sounds have been replaced, and drops the others, whose sounds get their marks back.
    // Does nothing while the edited sound can still come back: while a transfer runs, a part waits for its voice, or
    // the user tries out a sound.
    void saveNeededCopies();
    void saveNeededCopiesNow(); // Doesn't wait until the edited sound is surely replaced.

private:
    using Marks = std::bitset<2 * partSum>; // of the voices, and behind them of the other settings, part by part

    struct Copy {
        bool voiceMode;
        bool isTried; // It has a voice that was edited while the user tried it out.
        Marks edited;
        ModeImages sound;
        std::function<void()> keep;
        Marks mayBeReplaced{};
    };

    Marks& marks(); // those of the mode that is shown
    void copyIfMarked(Marks mayBeReplaced, bool isTried = false);
    void takeCopy(bool isTried);
    bool isReplaced(const Copy& copy);
    bool canBeChosenAgain(int part);

    EditorCore& m_core;
    std::array<Marks, 2> m_marks; // of multi mode and of voice mode
    std::vector<Copy> m_copies;
};
