#pragma once

// The blocks in which the device can hold an effect.
enum class EffectBlock { VoiceInsertion, MultiChorus, MultiReverb, AudioInsertion, MasterEffect };

// The block for one of the windows that an effect's add-on offers.
struct EffectPlace {
    EffectBlock block;
    bool hasMeter = false; // whether the panel shows the level in this block
};
