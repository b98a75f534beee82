#include "cma/tables/effect_parameter_spec.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "cma/tables/parameter_indexes.h"
#include "system_service/model_tree/parameter_set.h"

namespace CMA {

using namespace EffectParam16;

constexpr EffectTables reverbTables{reverbParameterSpecTable, reverbTypeTable, reverbCategoryTable, defaultReverbType};
constexpr EffectTables chorusTables{chorusParameterSpecTable, chorusTypeTable, chorusCategoryTable, defaultChorusType};
constexpr EffectTables masterEffectTables{masterParameterSpecTable, masterTypeTable, masterCategoryTable,
                                          defaultMasterEffectType};
constexpr EffectTables insertionTables{insertionParameterSpecTable, insertionTypeTable, insertionCategoryTable,
                                       defaultInsertionType};
constexpr EffectTables insertionLTables{insertionLParameterSpecTable, insertionLTypeTable, insertionLCategoryTable,
                                        defaultInsertionType};

namespace {

constexpr unsigned FullNames = 255;
constexpr unsigned short MaxBank = 255;

} // namespace

bool EffectParameterSpecTableInterface::isSelectionChange(const unsigned short* data, unsigned index,
                                                          ModelSrv::ModelParameters<unsigned short>*)
{
    if (index == kTypeLsb)
        followBank(*data);
    else if (index == kTypeIndex)
        followType(*data);
    else if (index == kCategoryIndex && m_linked)
        followCategory(*data);
    return index == kTemplateNumber && m_linked;
}

void EffectParameterSpecTableInterface::followBank(unsigned lsb)
{
    const bool nested = std::exchange(m_followsBank, true);
    m_parameters->setValue(getTypeFromBank(m_parameters->getValue(kTypeMsb), lsb), kTypeIndex, true);
    if (m_linked)
        m_parameters->setValue(0, kTemplateNumber, true);
    m_followsBank = nested;
}

void EffectParameterSpecTableInterface::followType(unsigned type)
{
    m_parameters->setValue(getCategoryOfType(type), kCategoryIndex, true);
    if (!m_linked)
        return;
    if (m_parameters->getValue(kTypeMsb) != getTypeMsb(type) || m_parameters->getValue(kTypeLsb) != getTypeLsb(type)) {
        m_parameters->setValue(getTypeMsb(type), kTypeMsb, false);
        m_parameters->setValue(getTypeLsb(type), kTypeLsb, true);
    } else if (!m_followsBank) {
        m_parameters->setValue(0, kTemplateNumber, true);
    }
}

void EffectParameterSpecTableInterface::followCategory(unsigned category)
{
    if (getCategoryOfType(m_parameters->getValue(kTypeIndex)) != category)
        m_parameters->setValue(m_tables.categories[category].firstType, kTypeIndex, false);
}

unsigned EffectParameterSpecTableInterface::getFirstDependentIndex() const
{
    return kParameter1;
}

bool EffectParameterSpecTableInterface::isSelector(unsigned index) const
{
    return index >= kTypeLsb && index <= kTemplateNumber;
}

unsigned EffectParameterSpecTableInterface::currentChoice(unsigned index, unsigned count) const
{
    const unsigned choice = m_parameters ? m_parameters->getValue(index) : 0;
    return choice < count ? choice : 0;
}

unsigned EffectParameterSpecTableInterface::getCurrentType() const
{
    return currentChoice(kTypeIndex, getTypeSum());
}

const char* EffectParameterSpecTableInterface::getTypeName(unsigned type) const
{
    return type < getTypeSum() ? m_tables.types[type].name : "";
}

unsigned EffectParameterSpecTableInterface::getCurrentPreset() const
{
    return currentChoice(kTemplateNumber, getPresetSum());
}

unsigned EffectParameterSpecTableInterface::getPresetSum() const
{
    return m_tables.types[getCurrentType()].presets.size();
}

const char* EffectParameterSpecTableInterface::getPresetName(unsigned preset) const
{
    return preset < getPresetSum() ? m_tables.types[getCurrentType()].presets[preset].name : "";
}

unsigned EffectParameterSpecTableInterface::getCurrentCategory() const
{
    return currentChoice(kCategoryIndex, getCategorySum());
}

const char* EffectParameterSpecTableInterface::getCategoryName(unsigned category, unsigned context) const
{
    if (category >= getCategorySum())
        return "";
    const EffectCategory& found = m_tables.categories[category];
    return context == FullNames ? found.name : found.shortName;
}

unsigned EffectParameterSpecTableInterface::getCategoryOfType(unsigned type) const
{
    unsigned category = getCategorySum() - 1;
    while (category > 0 && m_tables.categories[category].firstType > type)
        --category;
    return category;
}

unsigned EffectParameterSpecTableInterface::getTypeFromBank(unsigned msb, unsigned lsb) const
{
    unsigned type = getTypeSum() - 1;
    while (type > 0 && (m_tables.banks[type].msb != msb || m_tables.banks[type].lsb != lsb))
        --type;
    return type;
}

unsigned EffectParameterSpecTableInterface::getTypeMsb(unsigned type) const
{
    return type < getTypeSum() ? m_tables.banks[type].msb : 0;
}

unsigned EffectParameterSpecTableInterface::getTypeLsb(unsigned type) const
{
    return type < getTypeSum() ? m_tables.banks[type].lsb : 0;
}

unsigned short EffectParameterSpecTableInterface::getPresetValue(unsigned index, unsigned msb, unsigned lsb,
                                                                 unsigned preset) const
{
    if (index < kParameter1)
        return getDefault(index);
    const auto presets = m_tables.types[getTypeFromBank(msb, lsb)].presets;
    return presets[preset < presets.size() ? preset : 0].values[index - kParameter1];
}

const EffectParamSpec<unsigned short>& EffectParameterSpecTableInterface::parameter(unsigned index) const
{
    return m_tables.types[getCurrentType()].parameters[index - kParameter1];
}

unsigned EffectParameterSpecTableInterface::getParamSum() const
{
    return kParameter1 + m_tables.types[0].parameters.size();
}

const char* EffectParameterSpecTableInterface::getName(unsigned index) const
{
    static constexpr const char* selectors[] = {"MSB", "LSB", "Type", "Category", "Preset"};
    return index < kParameter1 ? selectors[index] : parameter(index).name;
}

unsigned EffectParameterSpecTableInterface::getValueSum(unsigned index) const
{
    switch (index) {
    case kTypeMsb:
    case kTypeLsb:
        return MaxBank;
    case kTypeIndex:
        return getTypeSum();
    case kCategoryIndex:
        return getCategorySum();
    case kTemplateNumber:
        return getPresetSum();
    default:
        return parameter(index).valueSum;
    }
}

unsigned short EffectParameterSpecTableInterface::getDefault(unsigned index) const
{
    switch (index) {
    case kTypeMsb:
        return getTypeMsb(m_tables.defaultType);
    case kTypeLsb:
        return getTypeLsb(m_tables.defaultType);
    case kTypeIndex:
        return m_tables.defaultType;
    case kCategoryIndex:
        return getCategoryOfType(m_tables.defaultType);
    case kTemplateNumber:
        return 0;
    default:
        return m_tables.types[getCurrentType()].presets[getCurrentPreset()].values[index - kParameter1];
    }
}

unsigned short EffectParameterSpecTableInterface::getMax(unsigned index) const
{
    return index <= kTypeLsb ? MaxBank : index < kParameter1 ? getValueSum(index) - 1 : parameter(index).max;
}

unsigned short EffectParameterSpecTableInterface::getMin(unsigned index) const
{
    return index < kParameter1 ? 0 : parameter(index).min;
}

unsigned short EffectParameterSpecTableInterface::getCentre(unsigned index) const
{
    return index < kParameter1 ? 0 : parameter(index).centre;
}

bool EffectParameterSpecTableInterface::hasDisplayTable(unsigned index) const
{
    return index < kParameter1 ? index > kTypeLsb : parameter(index).isTime || parameter(index).texts;
}

const char* EffectParameterSpecTableInterface::getDisplayString(unsigned index, unsigned context,
                                                                ModelSrv::StringFormat, unsigned i) const
{
    switch (index) {
    case kTypeMsb:
    case kTypeLsb:
        return "";
    case kTypeIndex:
        return getTypeName(i);
    case kCategoryIndex:
        return getCategoryName(i, context);
    case kTemplateNumber:
        return getPresetName(i);
    }
    const EffectParamSpec<unsigned short>& spec = parameter(index);
    if (i >= spec.valueSum)
        return "";
    const unsigned value = spec.min + i;
    if (!spec.isTime)
        return spec.texts ? spec.texts[value] : "";
    std::snprintf(m_timeText.data(), m_timeText.size(), "%u.%ums", value / 10, value % 10);
    return m_timeText.data();
}

bool EffectParameterSpecTableInterface::isParamEnabled(unsigned index) const
{
    return index < kParameter1 || parameter(index).valueSum != 0;
}

bool EffectParameterSpecTableInterface::correct(ModelSrv::ModelParameters<unsigned short>* parameters, unsigned index,
                                                unsigned short& value) const
{
    if (index == kTypeIndex || index == kCategoryIndex)
        return value <= getMax(index);
    return ParameterSpecInterface::correct(parameters, index, value);
}

} // namespace CMA
