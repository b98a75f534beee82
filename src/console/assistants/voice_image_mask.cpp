#include "console/assistants/voice_image_mask.h"

#include <algorithm>
#include <array>
#include <functional>
#include <mutex>

namespace {

constexpr unsigned all = ModelSrv::ModelPartIndex_All;
constexpr unsigned normalElementSum = 8;

using Mask = std::vector<unsigned char>; // as long as an image; 0 for what is not used

// False for a leaf that both voice types use whole.
template <class T> bool maskParameters(const ModelSrv::ModelPart& leaf, unsigned char* mask)
{
    const auto* parameters = dynamic_cast<const ModelSrv::ModelParameters<T>*>(&leaf);
    const auto* table =
        parameters ? dynamic_cast<const CMA::ParamSpecTableInterface<T>*>(&parameters->getSpecification()) : nullptr;
    for (unsigned i = 0; table && i < parameters->getElementSum(); ++i)
        std::fill_n(mask + i * sizeof(T), sizeof(T), table->isParamEnabled(i) ? 0xFF : 0);
    return table;
}

void maskPart(const ModelSrv::ModelPart& part, unsigned char* mask)
{
    std::vector<unsigned> children;
    part.getChildIds(children);
    if (children.empty() && !maskParameters<unsigned char>(part, mask) && !maskParameters<unsigned short>(part, mask))
        std::fill_n(mask, part.getImageSize(all), 0xFF);
    for (const unsigned id : children) {
        const ModelSrv::ModelPart& child = *part.getChildPart(id);
        maskPart(child, mask);
        mask += child.getImageSize(all);
    }
}

Mask makeMask(CMA::VoiceParameterModel& voice)
{
    Mask mask(voice.getImageSize(all));
    maskPart(voice, mask.data());
    if (voice.getVoiceType() == CMA::VoiceType_Normal) {
        const unsigned elementSize = voice.elements[0].getImageSize(all);
        const auto elements = mask.begin() + voice.common.getImageSize(all) + voice.insertion.getImageSize(all);
        std::fill(elements + normalElementSum * elementSize, elements + voice.elements.size() * elementSize, 0);
    }
    return mask;
}

} // namespace

void clearUnusedEffectValues(const ModelSrv::ModelPart& part, unsigned char* image)
{
    std::vector<unsigned> children;
    part.getChildIds(children);
    for (const unsigned id : children) {
        const ModelSrv::ModelPart& child = *part.getChildPart(id);
        clearUnusedEffectValues(child, image);
        image += child.getImageSize(all);
    }
    const auto* parameters = dynamic_cast<const ModelSrv::ModelParameters<unsigned short>*>(&part);
    const auto* effect =
        parameters ? dynamic_cast<const CMA::EffectParameterSpecTableInterface*>(&parameters->getSpecification())
                   : nullptr;
    for (unsigned i = 0; effect && i < parameters->getElementSum(); ++i) {
        if (!effect->isParamEnabled(i))
            std::fill_n(image + i * sizeof(unsigned short), sizeof(unsigned short), 0);
    }
}

void clearUnusedValues(CMA::VoiceParameterModel& voice, unsigned char* image)
{
    // One mask for each voice type. The interface's lock doesn't guard them, since each interface has a lock of its
    // own.
    static std::array<Mask, 2> masks;
    static std::array<std::once_flag, 2> made;
    const unsigned char type = voice.getVoiceType();
    std::call_once(made[type], [&] { masks[type] = makeMask(voice); });
    std::transform(masks[type].begin(), masks[type].end(), image, image, std::bit_and<unsigned char>());
    clearUnusedEffectValues(voice.insertion, image + voice.common.getImageSize(all));
}
