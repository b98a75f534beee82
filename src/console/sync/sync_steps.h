#pragma once

#include <span>

#include "com/api.h"
#include "include/device_address.h"

// What a synchronisation consists of: each feature is a run of single parameters or of bulk transfers.
namespace syncSteps {

enum Feature {
    DeviceMode,
    DeviceState, // that only the device knows
    QuickSetups,
    GlobalBulk,
    GlobalParameters,
    SoundBulk, // the multi or the single voice
    SoundParameters,
    AllVoices,
    FirstUserBank,
    PresetFavorites = FirstUserBank + 4, // the favourites
    MixingVoices,                        // those that the device has stored
};

int weight(int feature);                              // in the progress
KV_API const char* name(int feature, bool voiceMode); // as people read it; empty for what is always brought into step
bool isBulk(int feature);
KV_API std::span<const ZebEditorMidi::Address> parameters(int feature, bool voiceMode);
std::span<const int> bulkTypes(int feature, bool voiceMode);

} // namespace syncSteps
