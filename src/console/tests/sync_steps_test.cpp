#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "cma/assistant/assistant.h"
#include "cma/tables/system_tables.h"
#include "console/device/known_device.h"
#include "console/sync/sync_steps.h"
#include "console/tests/framework.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

// A transfer would replace other settings without a question, or people be asked about some that it leaves alone.
TEST(SyncSteps, BringTheSettingsIntoStepThatCountAsWork)
{
    constexpr Address turnedAsPeoplePlay[] = {kMasterVolume, kAssignableSwitches, kEffectSwitches, kMute, kSolo};
    Framework framework;
    KnownDevice& device = framework.memory().core().device;
    auto& settings = framework.memory().assistant()->deviceModel().getSystemModel().system.param8;
    for (const bool voiceMode : {false, true}) {
        std::vector<std::optional<Address>> work;
        for (unsigned setting = 0; setting < CMA::sysExSystemParam8Table.size(); ++setting) {
            const SoundHashes before = device.heard();
            settings.setValue(settings.getValue(setting) ^ 1, setting, false);
            if ((device.changedSince(before) & KnownDevice::settings(voiceMode)).any())
                work.push_back(CMA::sysExSystemParam8Table[setting]);
        }
        if (voiceMode)
            std::erase(work, kLayer1to4PartsSwitch); // which only multis have

        const auto parameters = syncSteps::parameters(syncSteps::GlobalParameters, voiceMode);
        std::vector<Address> inStep(parameters.begin(), parameters.end());
        std::erase_if(inStep, [&](const Address& address) { return std::ranges::count(turnedAsPeoplePlay, address); });
        EXPECT_THAT(inStep, testing::UnorderedElementsAreArray(work)) << "voice mode: " << voiceMode;
    }
}
