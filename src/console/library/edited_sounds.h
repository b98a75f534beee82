#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "com/api.h"
#include "console/device/sound_hashes.h"

struct EditorCore;

// Keeps copies of edited sounds that another one has replaced for good. A sound is edited if it differs from the one
// that was chosen last. The marks don't tell that: during a compare, none is lit, and a preset multi lights the mark of
// the multi without any edit.
class KV_API EditedSounds {
public:
    explicit EditedSounds(EditorCore& core) : m_core(core) {}

    // Copies all that the editor has if the voice of this part is edited. Without a part, an edit anywhere in the sound
    // counts. Call it before another sound may replace the edited one.
    void copyBefore(std::optional<int> part = {});
    // Calls paste(), which writes the part's voice or its settings in the multi. Saves a copy if that replaces an edit.
    // What was only pasted doesn't count as edited, or each page that is copied into a voice would bring a copy.
    void pasteInto(int part, const std::function<void()>& paste);

    // Saves the copies whose edited sounds have been replaced, and drops the others. Does nothing while the edited
    // sound can still come back: while a transfer runs, a part waits for its voice, or the user tries out a sound.
    void decide();
    void decideNow(); // The same, at any time.

private:
    struct Copy {
        SoundHashes own;
        DeviceBlocks edited; // those that may be replaced
        std::function<void()> keep;
    };

    bool isPartOfMultiEdited(int part);
    SoundHashes ownSounds();
    SoundHashes chosenSounds();

    EditorCore& m_core;
    std::vector<Copy> m_copies;
    SoundHashes m_pasted; // the blocks into which something was pasted, as they were then
};
