#include "model_service/parameter_value.h"

#include <algorithm>

#include "model_service/model_service_assistant.h"

int ParameterValue::exchanged(unsigned storedValue) const
{
    return m_countsPlaces ? minimum() + static_cast<int>(m_assistant->getIndexFromValue(m_leaf, storedValue))
                          : static_cast<int>(storedValue);
}

unsigned ParameterValue::placeOf(int value) const
{
    return static_cast<unsigned>(value - minimum());
}

int ParameterValue::minimum() const
{
    return m_inside ? m_inside->minimum : static_cast<int>(m_assistant->getMinimum(m_leaf));
}

int ParameterValue::maximum() const
{
    if (m_inside)
        return m_inside->maximum;
    return m_countsPlaces ? minimum() + static_cast<int>(m_assistant->getIndexCount(m_leaf)) - 1
                          : static_cast<int>(m_assistant->getMaximum(m_leaf));
}

int ParameterValue::defaultValue() const
{
    return m_inside ? m_inside->defaultValue : exchanged(m_assistant->getDefault(m_leaf));
}

int ParameterValue::current() const
{
    return m_inside ? m_inside->value : exchanged(m_assistant->getCurrent(m_leaf));
}

int ParameterValue::stored() const
{
    return m_inside ? m_inside->value : static_cast<int>(m_assistant->getCurrent(m_leaf));
}

int ParameterValue::clamped(int value) const
{
    return std::max(std::min(value, maximum()), minimum());
}

bool ParameterValue::store(int value)
{
    if (m_inside) {
        m_inside->value = value;
        return true;
    }
    const unsigned storedValue =
        m_countsPlaces ? m_assistant->getValueFromIndex(m_leaf, placeOf(value)) : static_cast<unsigned>(value);
    return m_assistant->setCurrent(m_leaf, storedValue, true);
}

bool ParameterValue::text(int value, std::string& result) const
{
    if (m_inside)
        return false;
    return m_countsPlaces ? m_assistant->getNameFromIndex(m_leaf, placeOf(value), result)
                          : m_assistant->getNameFromValue(m_leaf, static_cast<unsigned>(value), result);
}
