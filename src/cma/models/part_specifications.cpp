/*
 * Answers questions about parameters whose range, texts or outputs are not fixed by a table alone.
 * Each class overrides the few queries that depend on something else and leaves the rest to
 * ParamSpecInterface. What they depend on is read at each call, so an answer can change without
 * any call to the specification, for example when a part gets another bank.
 */
#include "cma/models/part_specifications.h"

#include "cma/models/voice_banks.h"
#include "cma/tables/multi_tables.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

enum Category : unsigned { MainCategory, SubCategory };

// Values and texts are paired by position, and the shared count makes their lengths agree. The
// last value serves as the maximum, so it has to be the largest.
template <std::size_t count>
ParamSpec<unsigned char> outputSelect(const std::array<unsigned char, count>& values,
                                      const texts::Texts<count>& valueTexts)
{
    return {"Output Select", count, values.back(), 0, 0, 0, valueTexts.data(), values.data()};
}

} // namespace

MultiCommonParam8SpecInterface::MultiCommonParam8SpecInterface() : ParamSpecInterface(multiCommonParam8Spec) {}

unsigned char MultiCommonParam8SpecInterface::getMax(unsigned index) const
{
    // Indexed by the main category, which must be 0 to 7 here. Category 0 allows sub categories 0
    // to 8, category 7 only 0. Until parameters are bound, the table's own maximum applies.
    static constexpr std::array<unsigned char, 8> subCategories{8, 4, 5, 5, 3, 11, 4, 0};
    return index == SubCategory && m_parameters ? subCategories[m_parameters->getValue(MainCategory)]
                                                : ParamSpecInterface::getMax(index);
}

unsigned MultiCommonParam8SpecInterface::getValueSum(unsigned index) const
{
    // Sub categories run from 0 without gaps, so a maximum of 8 means 9 values.
    return index == SubCategory ? getMax(index) + 1 : ParamSpecInterface::getValueSum(index);
}

PartVoiceSpecInterface::PartVoiceSpecInterface() : ParamSpecInterface(multiPartVoiceSpec) {}

const char* PartVoiceSpecInterface::getDisplayString(unsigned index, unsigned context, ModelSrv::StringFormat format,
                                                     unsigned i) const
{
    // A value beyond the list of texts falls through to the general display.
    if (index == PartVoice::kProgramNumber && format == ModelSrv::StringFormat_WithUnit
        && i < texts::programNumbersWithBank.size())
        return texts::programNumbersWithBank[i];
    return ParamSpecInterface::getDisplayString(index, context, format, i);
}

// Only a reference is kept, so the voice parameters must outlive this object. PartNode declares
// voice before its specification for this reason.
PartParam8SpecInterface::PartParam8SpecInterface(const ModelSrv::ModelParameters<unsigned char>& voice)
    : ParamSpecInterface(multiPartParam8Spec), m_voice(voice)
{
}

bool PartParam8SpecInterface::isDrumVoiceSelected() const
{
    return isDrumVoiceBank(m_voice.getValue(PartVoice::kBankSelectMsb), m_voice.getValue(PartVoice::kBankSelectLsb));
}

const ParamSpec<unsigned char>& PartParam8SpecInterface::record(unsigned index) const
{
    // Built once and shared by all parts, so the returned reference stays valid after the call.
    static const ParamSpec<unsigned char> drumOutputs = outputSelect(values::partOutputs, texts::drumVoiceOutputs);
    return index == PartParam8::kOutputSelect && isDrumVoiceSelected() ? drumOutputs
                                                                       : ParamSpecInterface::record(index);
}

const ParamSpec<unsigned char>& AudioInputPartParam8SpecInterface::record(unsigned index) const
{
    // The position is the id of the audio input part: 0 takes the first entry, 1 the second.
    static const ParamSpec<unsigned char> outputs[] = {
        outputSelect(values::audioInputOutputs, texts::audioInputOutputs),
        outputSelect(values::elementOutputs, texts::elementOutputs),
    };
    // Without bound parameters, the part becomes 2, the size of the list. This fails the check
    // below, just as a third part would, and the table's record is used.
    const unsigned part = m_parameters ? m_parameters->getParentNode()->getId() : std::size(outputs);
    return index == AudioInputPartParam8::kOutputSelect && part < std::size(outputs)
               ? outputs[part]
               : ParamSpecInterface::record(index);
}

} // namespace CMA
