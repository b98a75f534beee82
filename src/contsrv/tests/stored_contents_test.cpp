/*
 * Checks what the converter does to contents that are already in the format of the device:
 * renaming a voice, giving it other waveform numbers and telling whether a multi plays user
 * voices. The models of a ConversionDevice write the image, the test changes it or hands it to the
 * converter, and the same models read it back. The last test damages or cuts the images first.
 */
#include "contsrv/tests/conversion_device.h"

using namespace CMA;
using ContSrv::ContSrvResult_ReadError;
using ContSrv::ContSrvResult_Success;

namespace {

using Bytes = std::vector<unsigned char>;

// Copies the payload, so it can still be compared after the converter has changed the data in
// place.
Bytes bytesOf(const ContSrv::Data& data)
{
    return {data.getPayload(), data.getPayload() + data.getSize()};
}

ContSrv::Data initialVoice(CoreModel& models)
{
    models.getVoiceModel(0).initialize(VoiceType_Normal);
    ContSrv::Data voice;
    writeVoiceContent(voice, models, 0);
    return voice;
}

} // namespace

TEST(StoredContents, AreRenamedInPlace)
{
    ConversionDevice device;
    ContSrv::Data voice = initialVoice(device.models);
    const Bytes before = bytesOf(voice);
    EXPECT_EQ(device.converter.renameVoice(&voice, "A name of more than 20 characters"), ContSrvResult_Success);
    ASSERT_TRUE(readVoiceContent(voice, device.models, 0));
    // The name is cut after 20 characters, and the blank behind "than" is the twentieth.
    EXPECT_STREQ(device.models.getVoiceModel(0).common.name.getString(), "A name of more than ");

    // The 4 bytes are the head of the first image, and the name lies within the next 24. From byte
    // 28 on nothing may change.
    constexpr unsigned behindName = 4 + 24;
    EXPECT_TRUE(
        std::ranges::equal(bytesOf(voice) | std::views::drop(behindName), before | std::views::drop(behindName)));
}

TEST(StoredContents, GetOtherUserWaveforms)
{
    ConversionDevice device;
    auto& model = device.models.getVoiceModel(0);
    model.initialize(VoiceType_Normal);
    for (const unsigned element : {0, 1, 2})
        model.elements[element].param16.setValue(5 + element, 0, false);
    ContSrv::Data voice;
    writeVoiceContent(voice, device.models, 0);

    // The device model has no user waveforms, so their bank is written into the image.
    unsigned wave = 2 * 4 + VoiceElementParam8::kWaveSelect;
    // Adds up the images in front of the first element, each with its 4 bytes of head, to find the
    // byte that selects the waveform's bank.
    for (ModelSrv::ModelPart* node : std::initializer_list<ModelSrv::ModelPart*>{&model.common, &model.insertion,
                                                                                 &device.models.getMultiModel().reverb,
                                                                                 &device.models.getMultiModel().chorus})
        wave += 4 + node->getImageSize(ModelSrv::ModelPartIndex_All);
    const unsigned elementSize = 4 + model.elements[0].getImageSize(ModelSrv::ModelPartIndex_All);
    // Only elements 0 and 1 get the user bank. Element 0 goes from 5 to 105. Element 1 keeps 6,
    // which has no new number, and element 2 keeps 7 although the map has one, because its
    // waveform is not a user's.
    voice.getPayload()[wave] = voice.getPayload()[wave + elementSize] = 1;

    EXPECT_EQ(device.converter.remapVoiceWaveforms(&voice, {{5, 105}, {7, 107}}), ContSrvResult_Success);
    ASSERT_TRUE(readVoiceContent(voice, device.models, 0));
    for (const auto& [element, number] : {std::pair{0, 105}, {1, 6}, {2, 7}})
        EXPECT_EQ(model.elements[element].param16.getValue(0), number);
}

TEST(StoredContents, TellWhetherAMultiPlaysUserVoices)
{
    ConversionDevice device;
    ContSrv::Data multi;
    // With 63 as the upper bank number, the lower one decides: 8, 10 and 40 are banks of user
    // voices, 7, 32 and 60 are not. The voice is set in part 15, so a search that stops early
    // would miss it.
    for (const auto& [lsb, isUsers] :
         {std::pair{7, false}, {8, true}, {10, true}, {32, false}, {40, true}, {60, false}}) {
        device.models.getMultiModel().parts[15].voice.setValue(63, PartVoice::kBankSelectMsb, false);
        device.models.getMultiModel().parts[15].voice.setValue(lsb, PartVoice::kBankSelectLsb, false);
        multi = ContSrv::Data();
        writeMultiContent(multi, device.models);
        EXPECT_EQ(device.converter.usesUserVoice(&multi), isUsers) << lsb;
    }
}

// An image of another size would be loaded and written over what follows it.
TEST(StoredContents, StayAsTheyAreWhenTheyAreDamaged)
{
    ConversionDevice device;
    const ContSrv::Data voice = initialVoice(device.models);
    const auto results = [&device](ContSrv::Data& data) {
        return std::pair{device.converter.renameVoice(&data, "Name"),
                         device.converter.remapVoiceWaveforms(&data, {{1, 2}})};
    };
    for (const unsigned char size : {0, 4, 255}) {
        ContSrv::Data damaged = voice;
        // This byte belongs to the size in the head of the first image. Both calls must notice the
        // wrong size before they write anything.
        damaged.getPayload()[3] = size;
        const Bytes before = bytesOf(damaged);
        EXPECT_EQ(results(damaged), (std::pair{ContSrvResult_ReadError, ContSrvResult_ReadError}));
        EXPECT_EQ(bytesOf(damaged), before);
    }
    for (unsigned size = 0; size < voice.getSize(); size += 7) {
        ContSrv::Data cut = voice;
        // The used size counts the header too. The results of the two calls are not compared here,
        // they just have to return for a voice cut at any seventh byte.
        cut.setUsedSize(ContSrv::Data::HeaderSize + size);
        results(cut);
        EXPECT_FALSE(device.converter.usesUserVoice(&cut));
    }
}
