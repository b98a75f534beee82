/*
 * Holds fixed tables of what each feature of a synchronisation transfers, and looks them up. A
 * feature consists either of single parameters or of bulk types; the lookup for the other kind
 * returns an empty span, and isBulk() relies on that. Some features have different tables in voice
 * mode and in multi mode. The spans point into constant arrays of static lifetime, so callers may
 * keep them.
 */
#include "console/sync/sync_steps.h"

#include <array>

#include "include/device_address_names.h"
#include "include/transfer_types.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

// clang-format off

constexpr Address deviceMode[] = {kMode};

constexpr Address deviceState[] = {
    kSelectQuickSetup, kAudioSetup, kMasterNoteShift, kMasterTune, kControllerReset, kLocalSwitch,
    kBasicReceiveChannel, kBasicTransmitChannel, kReceiveTransmitBankSelect, kReceiveTransmitProgramChange,
    kPowerOnMode, kMidiSync, kMidiClockOut, kAudition, kTempoSource
};

constexpr Address globalOfVoice[] = {
    kMasterVolume, kAssignableSwitches, kEffectSwitches, kArpMidiOutSwitch, kArpMidiOutChannel,
    kArp1to5SelectSwitchMode, kArp1to5SelectControlNumber, kArpSwitchControlNumber, kArpHoldControlNumber,
    kRbControlNumber, kFsAssign, kAssign1ControlNumber, kAssign2ControlNumber, kBcControlNumber, kFc1ControlNumber,
    kFc2ControlNumber, kAssignableSwitch1Assign, kAssignableSwitch2Assign
};

// Differs from the voice list by mute, solo and the layer switch, and lacks the two arpeggio MIDI
// output settings. An address that belongs to both modes has to be entered in both lists.
constexpr Address globalOfMulti[] = {
    kMasterVolume, kAssignableSwitches, kEffectSwitches, kMute, kSolo, kLayer1to4PartsSwitch, kArp1to5SelectSwitchMode,
    kArp1to5SelectControlNumber, kArpSwitchControlNumber, kArpHoldControlNumber, kRbControlNumber, kFsAssign,
    kAssign1ControlNumber, kAssign2ControlNumber, kBcControlNumber, kFc1ControlNumber, kFc2ControlNumber,
    kAssignableSwitch1Assign, kAssignableSwitch2Assign
};

// A voice that is chosen switches the assignable switches off, so they come after it.
constexpr Address chosenVoice[] = {kVoiceBankSelectMsb, kVoiceBankSelectLsb, kVoiceProgramNumber, kAssignableSwitches};

// clang-format on

constexpr int quickSetups[] = {Bulk::QuickSetups};
// MicroTunings must stay last, because bulkTypes() takes only the last entry for a multi.
constexpr int globalBulk[] = {Bulk::MasterEffects, Bulk::MicroTunings}; // a multi has effects of its own
constexpr int currentVoice[] = {Bulk::CurrentVoice};
constexpr int currentMulti[] = {Bulk::CurrentMulti};
constexpr int mixingVoices[] = {Bulk::MixingVoice};
// The order must follow the features from FirstUserBank to PresetFavorites, since bulkTypes()
// computes the index from the feature.
constexpr int userBanks[] = {Bulk::NormalUserBank1, Bulk::NormalUserBank2, Bulk::NormalUserBank3, Bulk::DrumUserBank,
                             Bulk::PresetFavorites};

struct Step {
    int weight; // share of the progress
    const char* name;
};
// Indexed by Feature, so the entries must keep the order of the enumeration: entry 5 belongs to
// SoundBulk, entries 8 to 12 to the user banks and entry 13 to MixingVoices. A new feature needs
// an entry at the same position.
constexpr std::array steps = std::to_array<Step>({{1, ""},
                                                  {1, ""},
                                                  {1, ""},
                                                  {3, "Global"},
                                                  {3, "Global"},
                                                  {5, "Current Mix"},
                                                  {1, "Current Mix"},
                                                  {50, "Voice"},
                                                  {10, "Normal User 1"},
                                                  {10, "Normal User 2"},
                                                  {10, "Normal User 3"},
                                                  {8, "Drum User"},
                                                  {10, "Preset(Favorites)"},
                                                  {1, "Current Mix"}});

} // namespace

namespace syncSteps {

int weight(int feature)
{
    // at() throws std::out_of_range for a number outside the table.
    return steps.at(feature).weight;
}

const char* name(int feature, bool voiceMode)
{
    // Only the two sound features change their name with the mode. The empty names of the first
    // three entries tell callers that there is nothing to show.
    return voiceMode && (feature == SoundBulk || feature == SoundParameters) ? "Current Voice" : steps.at(feature).name;
}

bool isBulk(int feature)
{
    // The mode passed here does not matter: it changes which bulk types are returned, but not
    // whether there are some.
    return !bulkTypes(feature, true).empty();
}

std::span<const Address> parameters(int feature, bool voiceMode)
{
    switch (feature) {
    case DeviceMode:
        return deviceMode;
    case DeviceState:
        return deviceState;
    case GlobalParameters:
        // The arrays have 18 and 19 entries and thus different types, so one side must be made a
        // span for the conditional to compile.
        return voiceMode ? std::span<const Address>(globalOfVoice) : globalOfMulti;
    case SoundParameters:
        // A multi has no single parameters here, so this step is empty in multi mode.
        return voiceMode ? std::span<const Address>(chosenVoice) : std::span<const Address>();
    default:
        return {};
    }
}

std::span<const int> bulkTypes(int feature, bool voiceMode)
{
    switch (feature) {
    case QuickSetups:
        return quickSetups;
    case GlobalBulk:
        // Voice mode gets both types, multi mode only MicroTunings.
        return voiceMode ? std::span<const int>(globalBulk) : std::span<const int>(globalBulk).last(1);
    case SoundBulk:
        return voiceMode ? currentVoice : currentMulti;
    case AllVoices:
        return userBanks;
    case MixingVoices:
        return mixingVoices;
    default:
        // A single bank is cut out of the list for AllVoices: FirstUserBank + 3 gives subspan(3,
        // 1), which is DrumUserBank.
        if (feature >= FirstUserBank && feature <= PresetFavorites)
            return std::span<const int>(userBanks).subspan(feature - FirstUserBank, 1);
        return {};
    }
}

} // namespace syncSteps
