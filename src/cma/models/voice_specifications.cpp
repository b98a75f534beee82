/*
 * Adapts the specification tables of a voice where a plain table isn't enough. Both classes hand
 * the voice type to their base, which picks the table, and override single queries. The range of a
 * sub category follows the current value of its main category, and some element texts have a short
 * form.
 */
#include "cma/models/voice_specifications.h"

#include "cma/tables/display_texts.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tables/voice_common_tables.h"
#include "cma/tables/voice_element_tables.h"

namespace CMA {

namespace {

constexpr unsigned FullTexts = 255;

constexpr bool isSubCategory(unsigned index)
{
    return index == VoiceCommonParam8::kVoiceCategory1Sub || index == VoiceCommonParam8::kVoiceCategory2Sub;
}

} // namespace

CommonParam8SpecInterface::CommonParam8SpecInterface(const ModelSrv::ModelPart& voiceType)
    : VoiceSpecInterface(voiceCommonParam8SpecTable, voiceType)
{
}

unsigned char CommonParam8SpecInterface::getMax(unsigned index) const
{
    // Indexed by the main category, which stands one index before its sub category. Main category
    // 4 allows 0 to 4, and 16 allows only 0. The main category must therefore be at most 16. Until
    // parameters are bound, the table's own maximum applies.
    static constexpr std::array<unsigned char, 17> subCategories{5, 5, 5, 5, 4, 5, 5, 5, 5, 5, 5, 5, 4, 5, 5, 5, 0};
    return isSubCategory(index) && m_parameters ? subCategories[m_parameters->getValue(index - 1)]
                                                : VoiceSpecInterface::getMax(index);
}

unsigned CommonParam8SpecInterface::getValueSum(unsigned index) const
{
    // Sub categories start at 0, so the number of values is the maximum plus one: 6 for main
    // category 0.
    return isSubCategory(index) ? getMax(index) + 1 : VoiceSpecInterface::getValueSum(index);
}

ElementParam8SpecInterface::ElementParam8SpecInterface(const ModelSrv::ModelPart& voiceType)
    : VoiceSpecInterface(voiceElementParam8SpecTable, voiceType)
{
}

const char* ElementParam8SpecInterface::getDisplayString(unsigned index, unsigned context,
                                                         ModelSrv::StringFormat format, unsigned i) const
{
    // The check of i keeps the short text arrays from being read beyond the parameter's values.
    // Whatever fails it goes to the base class.
    if (context != FullTexts && i < getValueSum(index)) {
        if (index == VoiceElementParam8::kSaMode)
            return texts::saControlsShort[i];
        if (index == VoiceElementParam8::kFilterType)
            return texts::filterTypesShort[i];
    }
    return VoiceSpecInterface::getDisplayString(index, context, format, i);
}

} // namespace CMA
