#include "system_service/model_tree/model_leaves.h"

#include <charconv>
#include <cstring>
#include <istream>
#include <ostream>
#include <string>

namespace ModelSrv {

template <class T>
ModelLeavesBase<T>::ModelLeavesBase(ModelPart* parent, const char* name, unsigned valueSum)
    : ModelUpdateManager<T>(parent, name)
{
    this->reserveValues(sizeof(T), valueSum);
}

template <class T> _ModelResult ModelLeavesBase<T>::setValue(T value, unsigned index, bool notify)
{
    // The index "all" would read more than this one value.
    return index == ModelPartIndex_All ? ModelResult_NotHandled
                                       : this->setToServer(&value, index, this->getRoot(), notify);
}

template <class T> T ModelLeavesBase<T>::getValue(unsigned index) const
{
    const void* memory = this->getMemory(index);
    return memory ? *static_cast<const T*>(memory) : T{};
}

template <class T>
template <class Data, class Action>
bool ModelLeavesBase<T>::onValues(Data* data, unsigned index, Action action) const
{
    if (index != ModelPartIndex_All)
        return action(*data, index);
    for (unsigned i = 0; i < this->getElementSum(); ++i)
        if (!action(data[i], i))
            return false;
    return true;
}

template <class T> _ModelResult ModelLeavesBase<T>::update(const void* data, unsigned index)
{
    if (this->getElementSum() == 0)
        return ModelResult_NotHandled;
    onValues(static_cast<const T*>(data), index, [this](const T& value, unsigned i) {
        ModelUpdateManager<T>::update(&value, i);
        return true;
    });
    return ModelResult_Success;
}

template <class T> void ModelLeavesBase<T>::runUpdater(ModelUpdater<T>& updater, const void* data, unsigned index)
{
    onValues(static_cast<const T*>(data), index, [&](T value, unsigned i) {
        updater.update(this, value, i);
        return true;
    });
}

template <class T>
_ModelResult ModelLeavesBase<T>::encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned index)
{
    const bool written = onValues(static_cast<const T*>(data), index, [&](T value, unsigned) {
        if constexpr (sizeof(T) == 1)
            return holder.write8(value);
        else if constexpr (sizeof(T) == 2)
            return holder.write16(value);
        else
            return holder.write32(value);
    });
    return written ? ModelResult_Success : ModelResult_Refused;
}

template <class T> _ModelResult ModelLeavesBase<T>::decode(EvtSrv::MemoryHolder& holder, void* data, unsigned index)
{
    const bool read = onValues(static_cast<T*>(data), index, [&](T& value, unsigned) {
        if constexpr (sizeof(T) == 1)
            return holder.read8(value);
        else if constexpr (sizeof(T) == 2)
            return holder.read16(value);
        else
            return holder.read32(value);
    });
    return read ? ModelResult_Success : ModelResult_Refused;
}

template <class T> _ModelResult ModelLeavesBase<T>::toString(std::ostream& stream, const void* data, unsigned index)
{
    onValues(static_cast<const T*>(data), index, [&](T value, unsigned i) {
        valueToStream(stream, value, i);
        stream << delmtr;
        return true;
    });
    return ModelResult_Success;
}

template <class T> _ModelResult ModelLeavesBase<T>::fromString(std::istream& stream, void* data, unsigned index)
{
    std::string text;
    const bool read = onValues(static_cast<T*>(data), index, [&](T& value, unsigned i) {
        return std::getline(stream, text, delmtr[0]) && valueFromText(text.c_str(), value, i);
    });
    return read ? ModelResult_Success : ModelResult_Refused;
}

template <class T> void ModelLeavesBase<T>::valueToStream(std::ostream& stream, T value, unsigned) const
{
    stream << unsigned{value};
}

template <class T> bool ModelLeavesBase<T>::valueFromText(const char* text, T& value, unsigned) const
{
    const char* end = text + std::strlen(text);
    const auto [rest, error] = std::from_chars(text, end, value);
    return error == std::errc() && rest == end;
}

template class ModelLeavesBase<unsigned char>;
template class ModelLeavesBase<unsigned short>;
template class ModelLeavesBase<unsigned int>;

} // namespace ModelSrv
