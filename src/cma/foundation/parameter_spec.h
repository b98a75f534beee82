#pragma once

#include <array>
#include <span>

#include "system_service/model_tree/parameter_spec.h"

namespace CMA {

// One parameter. A record without values and texts stands for an index that has no parameter.
template <class T> struct ParamSpec {
    const char* name = "--";
    unsigned valueSum = 0;
    T max = 0;
    T min = 0;
    T centre = 0;
    T initial = 0;
    const char* const* texts = nullptr; // by value, or one for each of the allowed values
    const T* values = nullptr;          // the allowed values, ascending, when the range has gaps
};

// A block's parameters for normal voices and for drum voices.
template <class T> using ParamSpecTable = std::array<std::span<const ParamSpec<T>>, 2>;

// Answers from a table of parameters.
template <class T> class KV_API ParamSpecInterface : public ModelSrv::ParameterSpecInterface<T> {
public:
    explicit ParamSpecInterface(std::span<const ParamSpec<T>> table) : m_table(table) {}

    unsigned getParamSum() const override { return m_table.size(); }
    const char* getName(unsigned index) const override { return record(index).name; }
    unsigned getValueSum(unsigned index) const override { return record(index).valueSum; }
    T getDefault(unsigned index) const override { return record(index).initial; }
    T getMax(unsigned index) const override { return record(index).max; }
    T getMin(unsigned index) const override { return record(index).min; }
    T getCentre(unsigned index) const override { return record(index).centre; }
    bool hasDisplayTable(unsigned index) const override { return record(index).texts != nullptr; }
    const char* getDisplayString(unsigned index, unsigned context, ModelSrv::StringFormat format,
                                 unsigned i) const override;
    unsigned indexFromValue(unsigned index, T value) const override;
    T valueFromIndex(unsigned index, unsigned i) const override;
    void increase(ModelSrv::ModelParameters<T>* parameters, unsigned index, T& value) const override;
    void decrease(ModelSrv::ModelParameters<T>* parameters, unsigned index, T& value) const override;
    bool correct(ModelSrv::ModelParameters<T>* parameters, unsigned index, T& value) const override;

protected:
    // Everything above reads the parameter through this, so a parameter that depends on others only needs
    // another record here.
    virtual const ParamSpec<T>& record(unsigned index) const { return m_table[index]; }

private:
    std::span<const ParamSpec<T>> m_table;
};

extern template class ParamSpecInterface<unsigned char>;
extern template class ParamSpecInterface<unsigned short>;
extern template class ParamSpecInterface<unsigned int>;

// Answers from the table of the current voice type.
template <class T> class KV_API ParamSpecTableInterface : public ParamSpecInterface<T> {
public:
    explicit ParamSpecTableInterface(const ParamSpecTable<T>& tables)
        : ParamSpecInterface<T>(tables[0]), m_tables(tables)
    {
    }

    unsigned getTypeSum() const override { return m_tables.size(); }
    bool isParamEnabled(unsigned index) const override { return record(index).valueSum != 0; }

    // The leaf that holds the voice type, one byte. Without it the first table is read.
    virtual void bindSelector(const ModelSrv::ModelPart* leaf) { m_selector = leaf; }
    virtual unsigned getTableIndex() const;

protected:
    const ParamSpec<T>& record(unsigned index) const override { return m_tables[getTableIndex()][index]; }

private:
    ParamSpecTable<T> m_tables;
    const ModelSrv::ModelPart* m_selector = nullptr;
};

extern template class ParamSpecTableInterface<unsigned char>;
extern template class ParamSpecTableInterface<unsigned short>;

} // namespace CMA
