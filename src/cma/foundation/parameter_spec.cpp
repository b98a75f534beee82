#include "cma/foundation/parameter_spec.h"

#include <algorithm>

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
