#include "console/sync/sync_steps.h"

#include <array>

#include "include/transfer_types.h"

using ZebEditorMidi::Address;

namespace {

constexpr Address deviceMode[] = {{0x0A, 0x00, 0x01}};

constexpr Address deviceState[] = {{0x70, 0x02, 0x00}, {0x00, 0x00, 0x27}, {0x00, 0x00, 0x01}, {0x00, 0x00, 0x02},
                                   {0x00, 0x00, 0x06}, {0x00, 0x00, 0x09}, {0x00, 0x00, 0x0A}, {0x00, 0x00, 0x0B},
                                   {0x00, 0x00, 0x14}, {0x00, 0x00, 0x15}, {0x00, 0x00, 0x1E}, {0x00, 0x05, 0x0B},
                                   {0x00, 0x05, 0x0C}, {0x70, 0x04, 0x00}, {0x70, 0x07, 0x00}};

constexpr Address globalOfVoice[] = {{0x00, 0x00, 0x00}, {0x70, 0x05, 0x00}, {0x70, 0x03, 0x00}, {0x00, 0x00, 0x28},
                                     {0x00, 0x00, 0x29}, {0x00, 0x00, 0x21}, {0x00, 0x00, 0x22}, {0x00, 0x00, 0x25},
                                     {0x00, 0x00, 0x26}, {0x00, 0x00, 0x2A}, {0x00, 0x00, 0x2B}, {0x00, 0x00, 0x2C},
                                     {0x00, 0x00, 0x2D}, {0x00, 0x00, 0x2E}, {0x00, 0x00, 0x2F}, {0x00, 0x00, 0x30},
                                     {0x00, 0x00, 0x31}, {0x00, 0x00, 0x32}};

constexpr Address globalOfMulti[] = {{0x00, 0x00, 0x00}, {0x70, 0x05, 0x00}, {0x70, 0x03, 0x00}, {0x64, 0x00, 0x00},
                                     {0x64, 0x01, 0x00}, {0x00, 0x00, 0x0C}, {0x00, 0x00, 0x21}, {0x00, 0x00, 0x22},
                                     {0x00, 0x00, 0x25}, {0x00, 0x00, 0x26}, {0x00, 0x00, 0x2A}, {0x00, 0x00, 0x2B},
                                     {0x00, 0x00, 0x2C}, {0x00, 0x00, 0x2D}, {0x00, 0x00, 0x2E}, {0x00, 0x00, 0x2F},
                                     {0x00, 0x00, 0x30}, {0x00, 0x00, 0x31}, {0x00, 0x00, 0x32}};

constexpr Address chosenVoice[] = {{0x65, 0x00, 0x00}, {0x65, 0x00, 0x01}, {0x65, 0x00, 0x02}};

constexpr int quickSetups[] = {Bulk::QuickSetups};
constexpr int globalBulk[] = {Bulk::MasterEffects, Bulk::MicroTunings}; // a multi has effects of its own
constexpr int currentVoice[] = {Bulk::CurrentVoice};
constexpr int currentMulti[] = {Bulk::CurrentMulti};
constexpr int userBanks[] = {Bulk::NormalUserBank1, Bulk::NormalUserBank2, Bulk::NormalUserBank3, Bulk::DrumUserBank,
                             Bulk::PresetFavorites};

constexpr std::array weights{1, 1, 1, 3, 3, 5, 1, 50, 10, 10, 10, 8, 10};

} // namespace

namespace syncSteps {

int weight(int feature)
{
    return weights.at(feature);
}

bool isBulk(int feature)
{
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
        return voiceMode ? std::span<const Address>(globalOfVoice) : globalOfMulti;
    case SoundParameters:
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
        return voiceMode ? std::span<const int>(globalBulk) : std::span<const int>(globalBulk).last(1);
    case SoundBulk:
        return voiceMode ? currentVoice : currentMulti;
    case AllVoices:
        return userBanks;
    default:
        if (feature >= FirstUserBank && feature <= LastUserBank)
            return std::span<const int>(userBanks).subspan(feature - FirstUserBank, 1);
        return {};
    }
}

} // namespace syncSteps
