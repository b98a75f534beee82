#pragma once

#include "com/api.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

template <class T> class ModelParameters;

// Describes the parameters of a set: names, ranges, defaults and display texts. "value" is the number that is stored
// and sent. "i" counts a parameter's possible values from 0. "context" says what a text is for; 255 asks for the full
// text.
template <class T> class KV_API ParameterSpecInterface {
public:
    virtual ~ParameterSpecInterface() = default;

    // The set that this specification describes calls it.
    virtual void bindParameters(ModelParameters<T>*) {}

    // Whether this change gives other parameters another meaning, as a new effect type does. If so, all parameters from
    // the first dependent one on get their defaults.
    virtual bool isSelectionChange(const T*, unsigned, ModelParameters<T>*) { return false; }
    virtual unsigned getFirstDependentIndex() const { return 0; }
    virtual bool isSelector(unsigned) const { return false; }
    // False: a new effect type or preset sets no defaults for the other values. Call it before you load all values.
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
    // The text of the i-th value. Empty: it has none.
    virtual const char* getDisplayString(unsigned index, unsigned context, StringFormat format, unsigned i) const = 0;
    virtual const char* valueToString(unsigned index, unsigned context, StringFormat format, T value) const;
    // False: the parameter doesn't exist at present, such as one that only other voices have.
    virtual bool isParamEnabled(unsigned) const { return true; }

    // Find a value by its display text. False: there is none, and the result isn't changed.
    virtual bool indexFromString(unsigned index, unsigned context, StringFormat format, const char* text,
                                 unsigned& i) const;
    virtual bool valueFromString(unsigned index, unsigned context, StringFormat format, const char* text,
                                 T& value) const;
    virtual unsigned indexFromValue(unsigned index, T value) const;
    virtual T valueFromIndex(unsigned index, unsigned i) const;

    // Change the value by one step. At the end of the range it stays.
    virtual void increase(ModelParameters<T>* parameters, unsigned index, T& value) const;
    virtual void decrease(ModelParameters<T>* parameters, unsigned index, T& value) const;
    // Brings a value into the range before it is stored. False: refuses the value.
    virtual bool correct(ModelParameters<T>* parameters, unsigned index, T& value) const;
};

extern template class ParameterSpecInterface<unsigned char>;
extern template class ParameterSpecInterface<unsigned short>;
extern template class ParameterSpecInterface<unsigned int>;

} // namespace ModelSrv
