/*
 * Exercises the JobTools calls that number, store, load and name contents. Most tests use an
 * AssistantDevice, whose content server starts empty, and store a few bytes under a number before
 * asking for them. The last one builds its own server to reach the limit for mixing voices.
 */
#include <gtest/gtest.h>

#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

TEST(ContentTools, NumberVoicesByTheirBankSelect)
{
    // MSB, LSB and program take one byte each, with MSB 3F for user voices: bank 8 and program 5
    // give 3F 08 05.
    EXPECT_EQ(JobTools::getVoiceContentNumber(8, 5), 0x3F0805u);
    EXPECT_TRUE(JobTools::isDrumVoiceContent(0x7F0000));
    EXPECT_TRUE(JobTools::isDrumVoiceContent(0x3F2805));
    EXPECT_FALSE(JobTools::isDrumVoiceContent(0x3F3C00));
    // A performance bank holds 128 programs. LSB 0x41 counts as bank 1, so 128 + 3 = 131, and bank
    // 2 gives 256 + 3 = 259.
    EXPECT_EQ(JobTools::getPerfContentNumber(0x3F, 0x41, 3), 131u);
    EXPECT_EQ(JobTools::getPerfContentNumber(2, 3), 259u);
}

TEST(ContentTools, ReplaceAContentAsAWhole)
{
    AssistantDevice device;
    const auto store = [&](std::vector<unsigned char> bytes) {
        auto data = std::make_unique<ContSrv::Data>();
        data->write(bytes.data(), bytes.size());
        return device.tools.storeContent(ContSrv::ContType_Voice, 0x3F0801, std::move(data));
    };
    EXPECT_EQ(device.tools.loadContent(ContSrv::ContType_Voice, 0x3F0801), nullptr);
    EXPECT_EQ(store({1, 2, 3, 4}), JOB::Success);
    EXPECT_EQ(store({5, 6}), JOB::Success);
    // The refused store must leave the bytes 5 and 6 in place, which the load below confirms.
    EXPECT_EQ(store({}), JOB::FileError) << "nothing is no content";
    const auto data = device.tools.loadContent(ContSrv::ContType_Voice, 0x3F0801);
    ASSERT_NE(data, nullptr);
    EXPECT_EQ(data->getSize(), 2u);
    EXPECT_EQ(data->getPayload()[0], 5);
}

TEST(ContentTools, StoreAWaveformInFourSteps)
{
    AssistantDevice device;
    JobTools& tools = device.tools;
    // Waveform 3 is not stored yet, so opening it for reading yields no data.
    EXPECT_EQ(tools.catchWaveformData(tools.openWaveformDataFile(3, ContSrv::OpenMode_Read)), nullptr);
    ContSrv::WaveformFile* file = tools.openWaveformDataFile(3, ContSrv::OpenMode_Write);
    ContSrv::WaveformData* data = tools.catchWaveformData(file);
    ASSERT_NE(data, nullptr);
    data->write8(1);
    // The data is released before its file is closed.
    EXPECT_EQ(tools.releaseWaveformData(file, data), JOB::Success);
    EXPECT_EQ(tools.closeWaveformDataFile(file), JOB::Success);
    EXPECT_EQ(tools.checkWaveformContent(3), JOB::Success);
}

TEST(ContentTools, GiveAContentAnotherNameThanItsSoundHas)
{
    AssistantDevice device;
    JobTools& tools = device.tools;
    auto data = std::make_unique<ContSrv::Data>();
    data->write8(1);
    ASSERT_EQ(tools.storeContent(ContSrv::ContType_Voice, 0x3F0801, std::move(data)), JOB::Success);
    std::string name;
    EXPECT_EQ(tools.setVoiceContentName(0x3F0801, "Given", 1, 2, 0, 3), JOB::Success);
    EXPECT_EQ(tools.getVoiceContentName(0x3F0801, name), JOB::Success);
    // The categories are joined in pairs: 1 * 16 + 2 = 18 and 0 * 16 + 3 = 3.
    EXPECT_EQ(name, "18:3:Given") << "with its categories in front";
}

TEST(ContentTools, TellWhenThereIsNoRoomForAnotherMixingVoice)
{
    const MemoryFolder folder("/ONE VOICE TEST");
    EvtSrv::EventPortManager manager;
    ContSrv::Server contents(&manager, 128, 1, 0, 1, 0, 0, 0, "/ONE VOICE TEST/Preset/", "/ONE VOICE TEST/User/", true);
    small::RecordingBridge bridge;
    // Declared last and so destroyed first, while the manager and the bridge it points to still
    // exist.
    Assistant assistant(&manager, {}, &bridge, nullptr, false);
    JobTools& tools = *assistant.getJobTools();
    tools.setCurrentMultiNumber(0);
    EXPECT_EQ(tools.checkMixingVoiceStoreSpace(true), JOB::Success);
    auto data = std::make_unique<ContSrv::Data>();
    data->write8(1);
    ASSERT_EQ(tools.storeContent(ContSrv::ContType_Voice, 0x3F3C00, std::move(data)), JOB::Success);
    // The flag decides whether the refusal is also announced: false sends nothing, true sends
    // message 19.
    EXPECT_EQ(tools.checkMixingVoiceStoreSpace(false), JOB::NoSpace);
    EXPECT_TRUE(bridge.bdaMessages.empty());
    EXPECT_EQ(tools.checkMixingVoiceStoreSpace(true), JOB::NoSpace);
    EXPECT_EQ(bridge.bdaMessages, (std::vector<unsigned short>{19}));
}
