#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "com/api.h"
#include "console/device/sound_hashes.h"

struct EditorCore;

// Keeps copies of edited sounds that another one has replaced for good. Edited is what differs from the sound that was
// chosen last. The marks don't tell that: during a compare, none is lit, and that of the multi also is after a preset
// was only chosen.
class KV_API EditedSounds {
public:
    explicit EditedSounds(EditorCore& core) : m_core(core) {}

    // Copies everything if the voice of this part is edited, or, without a part, anything of the sound. Call it before
    // another sound may take its place.
    void copyBefore(std::optional<int> part = {});

    // Keeps the copies whose sounds have been replaced, and drops the others. That waits while a transfer runs, while a
    // part has no voice yet, and while the user tries out a sound.
    void decide();
    void decideNow();

private:
    struct Copy {
        SoundHashes own;
        DeviceBlocks edited; // those that may be replaced
        std::function<void()> keep;
    };

    SoundHashes ownSounds();
    SoundHashes chosenSounds();

    EditorCore& m_core;
    std::vector<Copy> m_copies;
};
