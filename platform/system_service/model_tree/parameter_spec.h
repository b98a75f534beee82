#pragma once

#include "com/api.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

template <class T> class ModelParameters;

// What is known about the parameters of a set: names, ranges, defaults and display texts. A parameter
// takes values, which are stored and sent, and counts them from 0 (the i-th value). The context is an
// additional number of the caller, 255 for none.
template <class T> class KV_API ParameterSpecInterface {
public:
    virtual ~ParameterSpecInterface() = default;

    // Called by the set that this specification describes.
    virtual void bindParameters(ModelParameters<T>*) {}

    // A selector is a parameter that decides what others mean, as an effect's type does. After a change
    // that answers true, everything from the first dependent parameter on takes its default.
    virtual bool isSelectionChange(const T*, unsigned, ModelParameters<T>*) { return false; }
    virtual unsigned getFirstDependentIndex() const { return 0; }
    virtual bool isSelector(unsigned) const { return false; }
    // Off while values are loaded as they are.
    virtual void enableLink(bool) {}

    virtual unsigned getCurrentType() const { return 0; }
    virtual unsigned getTypeSum() const { return 0; }
    virtual const char* getTypeName(unsigned) const { return ""; }
    virtual unsigned getCurrentPreset() const { return 0; }
    virtual unsigned getPresetSum() const { return 0; }
    virtual const char* getPresetName(unsigned) const { return ""; }

    virtual unsigned getParamSum() const = 0;
    virtual const char* getName(unsigned index) const = 0;
    virtual unsigned getValueSum(unsigned index) const = 0;
    virtual T getDefault(unsigned index) const = 0;
    virtual T getMax(unsigned index) const = 0;
    virtual T getMin(unsigned index) const = 0;
    virtual T getCentre(unsigned index) const = 0;
    virtual bool hasDisplayTable(unsigned index) const = 0;
    // The text of the i-th value, empty when it has none.
    virtual const char* getDisplayString(unsigned index, unsigned context, StringFormat format, unsigned i) const = 0;
    virtual const char* valueToString(unsigned index, unsigned context, StringFormat format, T value) const;
    // False for a parameter that does not exist at present, such as one that only other voices have.
    virtual bool isParamEnabled(unsigned) const { return true; }

    // Look a display text up. Without a match they answer false and leave the result alone.
    virtual bool indexFromString(unsigned index, unsigned context, StringFormat format, const char* text,
                                 unsigned& i) const;
    virtual bool valueFromString(unsigned index, unsigned context, StringFormat format, const char* text,
                                 T& value) const;
    virtual unsigned indexFromValue(unsigned index, T value) const;
    virtual T valueFromIndex(unsigned index, unsigned i) const;

    // Step within the range; at its end the value stays.
    virtual void increase(ModelParameters<T>* parameters, unsigned index, T& value) const;
    virtual void decrease(ModelParameters<T>* parameters, unsigned index, T& value) const;
    // Brings a value into the range before it is stored; false refuses it.
    virtual bool correct(ModelParameters<T>* parameters, unsigned index, T& value) const;
};

extern template class ParameterSpecInterface<unsigned char>;
extern template class ParameterSpecInterface<unsigned short>;
extern template class ParameterSpecInterface<unsigned int>;

} // namespace ModelSrv
