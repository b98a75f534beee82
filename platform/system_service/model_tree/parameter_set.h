#pragma once

#include "system_service/model_tree/model_leaves.h"
#include "system_service/model_tree/parameter_spec.h"

namespace ModelSrv {

// A block of parameters. Its specification, which several sets may share, must outlive it.
template <class T> class KV_API ModelParameters : public ModelLeavesBase<T> {
public:
    ModelParameters(ParameterSpecInterface<T>& specification, ModelPart* parent, const char* name);

    ParameterSpecInterface<T>& getSpecification() const { return m_specification; }

    // At the end of the range, they store the same value again.
    _ModelResult increase(unsigned index, bool notify);
    _ModelResult decrease(unsigned index, bool notify);

    // Override it if the defaults depend on more than the specification.
    virtual T getDefault(unsigned index) const { return m_specification.getDefault(index); }
    // Corrects a value before it is stored. False: refuses the value.
    virtual bool correct(T& value, unsigned index) { return m_specification.correct(this, index, value); }

    // Stores the defaults of all values, as in a new sound.
    void initialize(bool notify);
    // Stores the defaults from the first index to the last one, without calling the updaters.
    virtual void resetToDefault(ModelRoot* root, unsigned first, unsigned last);
    void sendInitialize(ModelRoot* root);

    _ModelResult getElementNames(std::vector<std::string>& names) const override;
    bool correctMemory(void* data, unsigned index) override;
    _ModelResult sendUpdate(const void* data, unsigned index, ModelRoot* root, bool notify) override;

protected:
    void valueToStream(std::ostream& stream, T value, unsigned index) const override;
    bool valueFromText(const char* text, T& value, unsigned index) const override;

private:
    ParameterSpecInterface<T>& m_specification;
};

extern template class ModelParameters<unsigned char>;
extern template class ModelParameters<unsigned short>;
extern template class ModelParameters<unsigned int>;

} // namespace ModelSrv
