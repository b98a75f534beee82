#pragma once

// The blocks in which the device can hold an effect.
enum class EffectBlock { VoiceInsertion, MultiChorus, MultiReverb, AudioInsertion, MasterEffect };

// One window that an effect's add-on offers.
struct EffectPlace {
    EffectBlock block;
    bool hasMeter = false; // the panel shows the level in that block
};
