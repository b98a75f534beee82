#include <gtest/gtest.h>

#include "bulk-dump-assistant/bda/tests/bulk_device.h"
#include "cma/tables/parameter_indexes.h"
#include "content_service/work.h"
#include "include/device_address_names.h"

using namespace BDA;
using namespace DeviceAddress;
using Ids = BulkDevice::Ids;

namespace {

constexpr unsigned userVoice = 0x3F0803;
constexpr Address userVoiceFile = kUserVoiceFiles[0].plusLow(3);
constexpr unsigned mixingVoice = 0x3F8080;
const Frame noContents{0, 0, 0, 0};

// The factory's only voice is the GM drum voice.
struct Library : BulkDevice {
    explicit Library(unsigned mixingVoiceLimit = 0)
        : limited(&manager, 128, mixingVoiceLimit, 0, 1, 0, 0, 0, "/DEVICE MODEL TEST/Preset/",
                  "/DEVICE MODEL TEST/User/", true)
    {
        constexpr unsigned char catalog[] = "PChd\0\0\0\4\0\0\0\1Entr\0\0\0\x0A\0\x7F\0\0\0Kit\0";
        ContSrv::File::setFixedFile("/DEVICE MODEL TEST/Preset/contents/voice.cfg", catalog, sizeof(catalog));
    }

    void store(unsigned number, const std::string& name, const Frame& contents,
               ContSrv::_ContType type = ContSrv::ContType_Voice)
    {
        auto data = std::make_unique<ContSrv::Data>();
        data->write(contents.data(), contents.size());
        ASSERT_EQ(tools.storeContent(type, number, std::move(data)), CMA::JOB::Success);
        work.setContentName(type, number, name, true);
    }
    // "name = contents", empty when there is none.
    std::string stored(unsigned number, ContSrv::_ContType type = ContSrv::ContType_Voice)
    {
        const auto data = tools.loadContent(type, number);
        std::string name;
        work.getContentName(type, number, name);
        return data ? name + " = " + std::string(data->getPayload(), data->getPayload() + data->getSize()) : "";
    }
    Frame request(const Address& address)
    {
        const auto frames = BulkDevice::request(address);
        return frames.size() == 1 ? frames[0] : Frame();
    }
    void end(bool isWholeMemory = false) { receive(makeDump(isWholeMemory ? kMemoryEnd : kBulkEnd)); }

    ContSrv::Server limited;
    ContSrv::Work& work = *assistant.getWork();
};

Frame bytes(const std::string& text)
{
    return {text.begin(), text.end()};
}

} // namespace

TEST(FileDumps, HoldNameAndContentsInSevenBits)
{
    Library device;
    device.store(userVoice, "One", {0x80, 0x01, 0xFF});
    EXPECT_EQ(device.request(userVoiceFile),
              BulkDevice::makeDump(userVoiceFile, {0, 4, 0, 'O', 'n', 'e', 0, 4, 0x50, 0x00, 0x01, 0x7F}));
    EXPECT_EQ(device.request(userVoiceFile.plusLow(1)), BulkDevice::makeDump(userVoiceFile.plusLow(1), noContents));
    EXPECT_EQ(device.request(kMemoryEnd), BulkDevice::makeDump(kMemoryEnd));
}

TEST(FileDumps, BringBackEveryContentOfEveryLength)
{
    const struct {
        ContSrv::_ContType type;
        unsigned number;
        Address address;
    } places[] = {
        {ContSrv::ContType_Voice, userVoice, {0x0C, 0x0A, 0x03}},
        {ContSrv::ContType_Voice, 0x3F0A7F, {0x0C, 0x0C, 0x7F}},
        {ContSrv::ContType_Voice, 0x3F281F, {0x0C, 0x28, 0x1F}},
        {ContSrv::ContType_Voice, 0x3F3C0F, {0x0C, 0x31, 0x0F}},
        {ContSrv::ContType_Voice, mixingVoice + 0x100 * 127 + 15, {0x0C, 0x1F, 0x7F}},
        {ContSrv::ContType_Multi, 127, {0x0C, 0x50, 0x7F}},
        {ContSrv::ContType_System, 0, {0x0C, 0x7F, 0x00}},
    };
    Library device;
    unsigned length = 1;
    for (const auto& place : places) {
        for (unsigned i = 0; i < 8; ++i, length += 97) {
            Frame contents(length);
            for (std::size_t n = 0; n < contents.size(); ++n)
                contents[n] = n * 37 + length;
            // The system's settings have no name.
            const bool hasName = place.type != ContSrv::ContType_System;
            device.store(place.number, hasName ? "A Name" : "", contents, place.type);
            const Frame dump = device.request(place.address);
            const std::string before = device.stored(place.number, place.type);
            device.receive(BulkDevice::makeDump(place.address, noContents));
            device.end();
            device.receive(dump);
            EXPECT_EQ(device.stored(place.number, place.type), "") << "the end has not come yet";
            device.end();
            EXPECT_EQ(device.stored(place.number, place.type), before);
        }
    }
}

TEST(FileDumps, LeaveTheStoredContentWhenTheyCannotBeRead)
{
    const Frame damaged[] = {
        {},
        {0, 9, 0, 'A'},                                  // the name ends early
        {0, 2, 0, 'A', 0, 9, 0, 'B'},                    // the content ends early
        {0, 2, 0, 'A', 0, 1, 0},                         // seven bits without the eighth
        {0, 1, 0, 0, 2, 0, 'B'},                         // the same in the name
        {0, 2, 0, 'A', 0, 9, 0, 1, 2, 3, 4, 5, 6, 7, 0}, // the same in the second group
    };
    for (const Frame& data : damaged) {
        Library device;
        device.store(userVoice, "Mine", bytes("kept"));
        device.receive(BulkDevice::makeDump(userVoiceFile, data));
        device.receive(BulkDevice::makeDump(userVoiceFile.plusLow(1), {0, 2, 0, 'N', 0, 2, 0, 'x'}));
        device.takeIds();
        device.end();
        EXPECT_EQ(device.stored(userVoice), "Mine = kept");
        EXPECT_EQ(device.stored(userVoice + 1), "N = x") << "the others are stored all the same";
        EXPECT_EQ(device.takeIds(), (Ids{8, 1, 2, 17}));
    }
}

TEST(FileDumps, AreStoredInOneGoAndOnlyTheLastOfEach)
{
    Library device;
    device.store(7, "Old Multi", bytes("multi"), ContSrv::ContType_Multi);
    const Frame first{0, 2, 0, 'A', 0, 2, 0, 'a'}, second{0, 2, 0, 'B', 0, 2, 0, 'b'};
    device.receive(BulkDevice::makeDump(userVoiceFile, first));
    device.receive(BulkDevice::makeDump(kMultiFile.plusLow(7), noContents));
    device.receive(BulkDevice::makeDump(userVoiceFile, second));
    device.end();
    EXPECT_EQ(device.stored(userVoice), "B = b");
    EXPECT_EQ(device.stored(7, ContSrv::ContType_Multi), "");

    // A dump that the device never sends drops those received before it.
    device.receive(BulkDevice::makeDump(userVoiceFile, first));
    device.receive(BulkDevice::makeDump({0x0C, 0x09, 0x00}, first));
    device.end();
    EXPECT_EQ(device.stored(userVoice), "B = b");
}

TEST(FileDumps, ReplaceAllMixingVoicesButTheOnesThatCame)
{
    Library device;
    const Frame dump{0, 2, 0, 'N', 0, 2, 0, 'n'};
    for (const unsigned old : {0x000u, 0x205u, 0x7F0Fu})
        device.store(mixingVoice + old, "Old", bytes("old"));
    device.receive(BulkDevice::makeDump(kMultiVoiceFiles[5].plusLow(2), dump));
    device.end();
    device.receive(BulkDevice::makeDump(kMultiVoiceFiles[0].plusLow(3), dump));
    device.end(true);
    device.limited.reloadAllConfiguration(); // the names are in the files, too
    EXPECT_EQ(device.stored(mixingVoice), "");
    EXPECT_EQ(device.stored(mixingVoice + 0x7F0F), "");
    EXPECT_EQ(device.stored(mixingVoice + 0x205), "N = n") << "an earlier end has stored it";
    EXPECT_EQ(device.stored(mixingVoice + 0x300), "N = n");
    device.receive(BulkDevice::makeDump(kMultiVoiceFiles[1], dump));
    device.end();
    device.receive(BulkDevice::makeDump(kUserVoiceFiles[0], dump)); // the first dump of a whole memory
    device.receive(BulkDevice::makeDump(kMultiVoiceFiles[2], dump));
    device.end(true);
    for (const unsigned older : {0x205u, 0x300u, 0x001u})
        EXPECT_EQ(device.stored(mixingVoice + older), "") << "the new memory did not bring it";
    EXPECT_EQ(device.stored(mixingVoice + 0x002), "N = n");
}

TEST(FileDumps, TellWhenThereIsNoRoomForAMixingVoice)
{
    Library device(2);
    const Frame dump{0, 2, 0, 'N', 0, 2, 0, 'n'}, damaged{0, 1, 0, 0, 2, 0, 'B'};
    device.store(mixingVoice, "Old", bytes("old"));
    device.receive(BulkDevice::makeDump(kMultiVoiceFiles[1], damaged)); // needs no room
    device.receive(BulkDevice::makeDump(kMultiVoiceFiles[0], dump));    // replaces a voice
    for (unsigned char part = 2; part < 4; ++part)
        device.receive(BulkDevice::makeDump(kMultiVoiceFiles[part], dump));
    device.takeIds();
    device.end();
    EXPECT_EQ(device.takeIds(), (Ids{8, 1, 2, 19}));
    EXPECT_EQ(device.stored(mixingVoice), "N = n");
    EXPECT_EQ(device.stored(mixingVoice + 2), "N = n");
    EXPECT_EQ(device.stored(mixingVoice + 3), "");
}

TEST(Favorites, TravelWithTheirBank)
{
    Library device;
    Frame marks(32);
    marks[0] = ContSrv::ContFavoriteFlag_Both;
    marks[31] = ContSrv::ContFavoriteFlag_Second;
    device.receive(BulkDevice::makeDump(kUserDrumFavorites, marks));
    ContSrv::_ContentInfo voice;
    device.work.getContentInformation(ContSrv::ContType_Voice, 0x3F281F, voice);
    EXPECT_EQ(voice.favoriteFlag, ContSrv::ContFavoriteFlag_Second);
    device.takeIds();
    device.takeSent();
    EXPECT_EQ(device.request(kUserDrumFavorites), BulkDevice::makeDump(kUserDrumFavorites, marks));
    EXPECT_EQ(device.takeIds(), (Ids{9, 10}));
    EXPECT_EQ(device.takeSent(), (std::vector<Frame>{{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x71, 0x21, 0, 0, 0xF7}}));
    device.receive(BulkDevice::makeDump(kUserDrumFavorites, Frame(31)));
    EXPECT_EQ(device.takeIds(), (Ids{7, 8, 17}));
    EXPECT_EQ(device.request(kUserDrumFavorites), BulkDevice::makeDump(kUserDrumFavorites, marks));
}

TEST(EditorNames, AreSentSixteenAtATime)
{
    Library device;
    const std::string longest(28, 'W');
    device.store(1, "First", bytes("w"), ContSrv::ContType_Waveform);
    device.store(32, longest, bytes("w"), ContSrv::ContType_Waveform);
    device.store(0, "Pattern", bytes("a"), ContSrv::ContType_Arpeggio);
    const auto block = [](unsigned place, const std::string& name) {
        Frame data(448);
        std::copy(name.begin(), name.end(), data.begin() + 28 * place);
        return data;
    };
    EXPECT_EQ(device.request(kWaveformNames), BulkDevice::makeDump(kWaveformNames, block(0, "First")));
    EXPECT_EQ(device.request(kWaveformNames.plusLow(1)),
              BulkDevice::makeDump(kWaveformNames.plusLow(1), block(15, longest)));
    EXPECT_EQ(device.request(kArpeggioNames), BulkDevice::makeDump(kArpeggioNames, block(0, "Pattern")));
    device.store(32, longest + "W", bytes("w"), ContSrv::ContType_Waveform);
    EXPECT_EQ(device.request(kWaveformNames.plusLow(1)), Frame());
    device.takeIds();
    device.receive(BulkDevice::makeDump(kWaveformNames, block(0, "Other")));
    EXPECT_EQ(device.takeIds(), (Ids{7, 8, 17}));
}
