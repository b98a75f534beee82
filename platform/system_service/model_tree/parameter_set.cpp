#include "system_service/model_tree/parameter_set.h"

#include <ostream>

#include "system_service/model_tree/model_root.h"

namespace ModelSrv {

namespace {

constexpr unsigned NoContext = 255;

}

template <class T>
ModelParameters<T>::ModelParameters(ParameterSpecInterface<T>& specification, ModelPart* parent, const char* name)
    : ModelLeavesBase<T>(parent, name, specification.getParamSum()), m_specification(specification)
{
    m_specification.bindParameters(this);
}

template <class T> _ModelResult ModelParameters<T>::increase(unsigned index, bool notify)
{
    T value = this->getValue(index);
    m_specification.increase(this, index, value);
    return this->setValue(value, index, notify);
}

template <class T> _ModelResult ModelParameters<T>::decrease(unsigned index, bool notify)
{
    T value = this->getValue(index);
    m_specification.decrease(this, index, value);
    return this->setValue(value, index, notify);
}

template <class T> void ModelParameters<T>::initialize(bool notify)
{
    for (unsigned index = 0; index < this->getElementSum(); ++index)
        this->setValue(getDefault(index), index, notify);
}

template <class T> void ModelParameters<T>::resetToDefault(ModelRoot*, unsigned first, unsigned last)
{
    for (unsigned index = first; index <= last; ++index)
        this->setValue(getDefault(index), index, false);
}

template <class T> void ModelParameters<T>::sendInitialize(ModelRoot* root)
{
    this->sendEvent(root, ModelRoot::EvtTyp_Model_Initialize);
}

template <class T> _ModelResult ModelParameters<T>::getElementNames(std::vector<std::string>& names) const
{
    names.clear();
    for (unsigned index = 0; index < this->getElementSum(); ++index)
        names.emplace_back(m_specification.getName(index));
    return ModelResult_Success;
}

template <class T> bool ModelParameters<T>::correctMemory(void* data, unsigned index)
{
    T* values = static_cast<T*>(data);
    if (index != ModelPartIndex_All)
        return correct(*values, index);
    bool accepted = true;
    for (unsigned i = 0; i < this->getElementSum(); ++i)
        accepted = correct(values[i], i) && accepted;
    return accepted;
}

template <class T>
_ModelResult ModelParameters<T>::sendUpdate(const void* data, unsigned index, ModelRoot* root, bool notify)
{
    if (!m_specification.isParamEnabled(index))
        return ModelResult_NotHandled;
    const auto result = ModelLeavesBase<T>::sendUpdate(data, index, root, notify);
    if (m_specification.isSelector(index)
        && m_specification.isSelectionChange(static_cast<const T*>(data), index, this)) {
        resetToDefault(root, m_specification.getFirstDependentIndex(), m_specification.getParamSum() - 1);
        sendInitialize(root);
    }
    return result;
}

template <class T> void ModelParameters<T>::valueToStream(std::ostream& stream, T value, unsigned index) const
{
    const char* text = m_specification.hasDisplayTable(index)
                           ? m_specification.valueToString(index, NoContext, StringFormat_Void, value)
                           : "";
    if (*text)
        stream << text;
    else
        ModelLeavesBase<T>::valueToStream(stream, value, index);
}

template <class T> bool ModelParameters<T>::valueFromText(const char* text, T& value, unsigned index) const
{
    return m_specification.valueFromString(index, NoContext, StringFormat_Void, text, value)
           || ModelLeavesBase<T>::valueFromText(text, value, index);
}

template class ModelParameters<unsigned char>;
template class ModelParameters<unsigned short>;
template class ModelParameters<unsigned int>;

} // namespace ModelSrv
