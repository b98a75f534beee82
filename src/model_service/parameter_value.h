#pragma once

#include <string>

#include "model_service/registered_parameters.h"

class ModelServiceAssistant;

// A registered value as the memory interface exchanges it, whether the device model or the interface holds it. If the
// list of a parameter's values has gaps, the exchanged value is the smallest value plus the place in that list.
class ParameterValue {
public:
    explicit ParameterValue(RegisteredParameters::InsideValue& inside) : m_inside(&inside) {}
    ParameterValue(ModelServiceAssistant& assistant, const TMemLeaf& leaf, bool countsPlaces)
        : m_assistant(&assistant), m_leaf(leaf), m_countsPlaces(countsPlaces)
    {
    }

    bool isInside() const { return m_inside; }
    const TMemLeaf& leaf() const { return m_leaf; }

    int minimum() const;
    int maximum() const;
    int defaultValue() const;
    int current() const;
    int stored() const; // as the device model has it
    int clamped(int value) const;
    bool store(int value);                           // false when the device model refuses it
    bool text(int value, std::string& result) const; // false when the value has none

private:
    int exchanged(unsigned storedValue) const;
    unsigned placeOf(int value) const;

    RegisteredParameters::InsideValue* m_inside = nullptr;
    ModelServiceAssistant* m_assistant = nullptr;
    TMemLeaf m_leaf;
    bool m_countsPlaces = false;
};
