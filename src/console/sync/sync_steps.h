#pragma once

#include <span>

#include "com/api.h"
#include "include/device_address.h"

// What a synchronisation consists of: each feature is a run of single parameters or of bulk transfers.
namespace syncSteps {

enum Feature {
    DeviceMode,
    DeviceState, // settings that always come from the device
    QuickSetups,
    GlobalBulk,
    GlobalParameters,
    SoundBulk, // the multi or the single voice
    SoundParameters,
    AllVoices,
    FirstUserBank,
    PresetFavorites = FirstUserBank + 4,
    MixingVoices, // the ones that the device has stored
};

int weight(int feature);                              // share of the progress
KV_API const char* name(int feature, bool voiceMode); // shown to the user; empty for what every start does
bool isBulk(int feature);
KV_API std::span<const ZebEditorMidi::Address> parameters(int feature, bool voiceMode);
std::span<const int> bulkTypes(int feature, bool voiceMode);

} // namespace syncSteps
