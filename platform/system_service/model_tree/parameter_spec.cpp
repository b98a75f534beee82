#include "system_service/model_tree/parameter_spec.h"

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
