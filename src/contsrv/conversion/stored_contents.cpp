#include <algorithm>
#include <cstring>

#include "cma/job_tools/node_images.h"
#include "cma/models/voice_banks.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/converter_models.h"

// These functions change contents of this device in place. An image contains the leaves of its node one after the
// other, so a value is found without loading the others.
namespace ContSrv {

namespace {

constexpr unsigned int userBanks[] = {8, 9, 10, 14};

// Returns the next image, which must be that of the node. Null if it is cut off or has another size.
unsigned char* nextImage(Data& data, ModelSrv::ModelPart& node)
{
    const unsigned int start = data.tell() + sizeof(unsigned int);
    ModelSrv::ModelPart* const nodes[] = {&node};
    return CMA::skipSections(data, nodes) ? data.getData() + start : nullptr;
}

bool skipSections(Data& data, unsigned int count)
{
    while (count > 0 && CMA::skipSection(data))
        --count;
    return count == 0;
}

} // namespace

_ContSrvResult ContentConverter::renameVoice(Data* data, const char* name)
{
    data->seekPayload(0);
    auto& common = m_models->voice.common;
    unsigned char* image = nextImage(*data, common);
    if (!image)
        return ContSrvResult_ReadError;
    common.name.setString(name, false);
    unsigned int size = common.name.getImageSize(ModelSrv::ModelPartIndex_All);
    common.name.createMemoryImage(size, image, ModelSrv::ModelPartIndex_All);
    return ContSrvResult_Success;
}

_ContSrvResult ContentConverter::remapVoiceWaveforms(Data* data, const std::map<unsigned int, unsigned int>& waveforms)
{
    constexpr unsigned int effects = 3;
    auto& voice = m_models->voice;
    auto& element = voice.elements[0];
    const unsigned int numberOffset = element.param8.getImageSize(ModelSrv::ModelPartIndex_All);
    unsigned int elementSum = 0;
    data->seekPayload(0);
    if (!nextImage(*data, voice.common) || !skipSections(*data, effects) || data->read(&elementSum, 1) != 1)
        return ContSrvResult_ReadError;
    for (; elementSum > 0; --elementSum) {
        unsigned char* image = nextImage(*data, element);
        if (!image)
            return ContSrvResult_ReadError;
        unsigned short number;
        std::memcpy(&number, image + numberOffset, sizeof(number));
        const auto found = waveforms.find(number);
        if (image[CMA::VoiceElementParam8::kWaveSelect] == 0 || found == waveforms.end())
            continue;
        number = static_cast<unsigned short>(found->second);
        std::memcpy(image + numberOffset, &number, sizeof(number));
    }
    return ContSrvResult_Success;
}

bool ContentConverter::usesUserVoice(Data* multi)
{
    constexpr unsigned int settings = 6;
    unsigned int partSum = 0;
    multi->seekPayload(0);
    if (!skipSections(*multi, settings) || multi->read(&partSum, 1) != 1)
        return false;
    for (; partSum > 0; --partSum) {
        // The part's voice comes first in its image.
        const unsigned char* voice = nextImage(*multi, m_models->multi.parts[0]);
        if (!voice)
            return false;
        const auto isVoiceBank = [voice](unsigned int bank) {
            return voice[CMA::PartVoice::kBankSelectMsb] == CMA::voiceBankSelTable[bank].msb
                   && voice[CMA::PartVoice::kBankSelectLsb] == CMA::voiceBankSelTable[bank].lsb;
        };
        if (std::ranges::any_of(userBanks, isVoiceBank))
            return true;
    }
    return false;
}

} // namespace ContSrv
