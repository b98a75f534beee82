#include "cma/foundation/parameter_spec.h"

#include <algorithm>
#include <cstring>

#include "system_service/debug.h"

namespace ModelSrv {

template <class T>
const char* ParameterSpecInterface<T>::valueToString(unsigned index, unsigned context, StringFormat format,
                                                     T value) const
{
    return getDisplayString(index, context, format, indexFromValue(index, value));
}

template <class T>
bool ParameterSpecInterface<T>::indexFromString(unsigned index, unsigned context, StringFormat format, const char* text,
                                                unsigned& i) const
{
    if (!hasDisplayTable(index))
        return false;
    for (unsigned candidate = 0; candidate < getValueSum(index); ++candidate) {
        if (std::strcmp(text, getDisplayString(index, context, format, candidate)) == 0) {
            i = candidate;
            return true;
        }
    }
    return false;
}

template <class T>
bool ParameterSpecInterface<T>::valueFromString(unsigned index, unsigned context, StringFormat format, const char* text,
                                                T& value) const
{
    unsigned i;
    if (!indexFromString(index, context, format, text, i))
        return false;
    value = valueFromIndex(index, i);
    return true;
}

template <class T> unsigned ParameterSpecInterface<T>::indexFromValue(unsigned index, T value) const
{
    return value - getMin(index);
}

template <class T> T ParameterSpecInterface<T>::valueFromIndex(unsigned index, unsigned i) const
{
    return getMin(index) + i;
}

template <class T> void ParameterSpecInterface<T>::increase(ModelParameters<T>*, unsigned index, T& value) const
{
    if (value >= getMax(index))
        UDebug::dumpDummy("ParameterSpecInterface::increase:: over maximum value.\n");
    else
        ++value;
}

template <class T> void ParameterSpecInterface<T>::decrease(ModelParameters<T>*, unsigned index, T& value) const
{
    if (value <= getMin(index))
        UDebug::dumpDummy("ParameterSpecInterface::decrease:: under minimum value.\n");
    else
        --value;
}

template <class T> bool ParameterSpecInterface<T>::correct(ModelParameters<T>*, unsigned index, T& value) const
{
    if (value > getMax(index)) {
        value = getMax(index);
        UDebug::dumpDummy("ParameterSpecInterface::correct:: over maximum value.\n");
    } else if (value < getMin(index)) {
        value = getMin(index);
        UDebug::dumpDummy("ParameterSpecInterface::correct:: under minimum value.\n");
    }
    return true;
}

template class ParameterSpecInterface<unsigned char>;
template class ParameterSpecInterface<unsigned short>;
template class ParameterSpecInterface<unsigned int>;

} // namespace ModelSrv

namespace CMA {

namespace {

template <class T> std::span<const T> allowedValues(const ParamSpec<T>& parameter)
{
    return {parameter.values, parameter.values ? parameter.valueSum : 0};
}

} // namespace

template <class T>
const char* ParamSpecInterface<T>::getDisplayString(unsigned index, unsigned, ModelSrv::StringFormat, unsigned i) const
{
    const ParamSpec<T>& parameter = record(index);
    if (!parameter.texts || i >= parameter.valueSum)
        return "";
    return parameter.texts[parameter.values ? i : parameter.min + i];
}

template <class T> unsigned ParamSpecInterface<T>::indexFromValue(unsigned index, T value) const
{
    const std::span<const T> values = allowedValues(record(index));
    if (values.empty())
        return ModelSrv::ParameterSpecInterface<T>::indexFromValue(index, value);
    return std::ranges::find(values, value) - values.begin();
}

template <class T> T ParamSpecInterface<T>::valueFromIndex(unsigned index, unsigned i) const
{
    const std::span<const T> values = allowedValues(record(index));
    if (values.empty())
        return ModelSrv::ParameterSpecInterface<T>::valueFromIndex(index, i);
    return values[std::min<std::size_t>(i, values.size() - 1)];
}

template <class T>
void ParamSpecInterface<T>::increase(ModelSrv::ModelParameters<T>* parameters, unsigned index, T& value) const
{
    const std::span<const T> values = allowedValues(record(index));
    const auto next = std::ranges::upper_bound(values, value);
    if (next == values.end())
        ModelSrv::ParameterSpecInterface<T>::increase(parameters, index, value);
    else
        value = *next;
}

template <class T>
void ParamSpecInterface<T>::decrease(ModelSrv::ModelParameters<T>* parameters, unsigned index, T& value) const
{
    const std::span<const T> values = allowedValues(record(index));
    const auto current = std::ranges::lower_bound(values, value);
    if (current == values.begin())
        ModelSrv::ParameterSpecInterface<T>::decrease(parameters, index, value);
    else
        value = *(current - 1);
}

template <class T>
bool ParamSpecInterface<T>::correct(ModelSrv::ModelParameters<T>* parameters, unsigned index, T& value) const
{
    const std::span<const T> values = allowedValues(record(index));
    if (!values.empty())
        return std::ranges::binary_search(values, value);
    return ModelSrv::ParameterSpecInterface<T>::correct(parameters, index, value);
}

template class ParamSpecInterface<unsigned char>;
template class ParamSpecInterface<unsigned short>;
template class ParamSpecInterface<unsigned int>;

template <class T> unsigned ParamSpecTableInterface<T>::getTableIndex() const
{
    const unsigned table = m_selector ? *static_cast<const unsigned char*>(m_selector->getMemory(0)) : 0;
    return table < m_tables.size() ? table : 0;
}

template class ParamSpecTableInterface<unsigned char>;
template class ParamSpecTableInterface<unsigned short>;

} // namespace CMA
