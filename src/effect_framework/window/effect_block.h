#pragma once

// The places in which the device holds an effect.
enum class EffectBlock { VoiceInsertion, MultiChorus, MultiReverb, AudioInsertion, MasterEffect };

// One window that an effect's add-on offers.
struct EffectPlace {
    EffectBlock block;
    bool hasMeter = false; // the device tells the level there, and the panel shows it
};
