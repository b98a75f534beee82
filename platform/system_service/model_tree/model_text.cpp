#include "system_service/model_tree/model_text.h"

#include <algorithm>
#include <cstring>
#include <istream>
#include <ostream>

namespace ModelSrv {

template <unsigned size>
ModelLeafString<size>::ModelLeafString(ModelPart* parent, const char* name) : ModelUpdateManager(parent, name)
{
    reserveValues(size, 1);
}

template <unsigned size> _ModelResult ModelLeafString<size>::setString(const char* text, bool notify)
{
    char value[size] = {};
    std::copy_n(text, strnlen(text, size - 1), value);
    return setToServer(value, ModelPartIndex_All, getRoot(), notify);
}

template <unsigned size> bool ModelLeafString<size>::correctMemory(void* data, unsigned)
{
    // Clears the bytes after the end, so that equal names have equal bytes.
    char* text = static_cast<char*>(data);
    std::fill(text + strnlen(text, size - 1), text + size, '\0');
    return true;
}

template <unsigned size>
_ModelResult ModelLeafString<size>::encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned)
{
    const auto length = static_cast<unsigned>(std::strlen(static_cast<const char*>(data))) + 1;
    return holder.write32(length) && holder.writeBytes(data, length) ? ModelResult_Success : ModelResult_Refused;
}

template <unsigned size> _ModelResult ModelLeafString<size>::decode(EvtSrv::MemoryHolder& holder, void* data, unsigned)
{
    std::uint32_t length;
    return holder.read32(length) && length <= size && holder.readBytes(data, length) ? ModelResult_Success
                                                                                     : ModelResult_Refused;
}

template <unsigned size> _ModelResult ModelLeafString<size>::toString(std::ostream& stream, const void* data, unsigned)
{
    const char* text = static_cast<const char*>(data);
    stream << std::strlen(text) << delmtr << text << delmtr;
    return ModelResult_Success;
}

template <unsigned size> _ModelResult ModelLeafString<size>::fromString(std::istream& stream, void* data, unsigned)
{
    unsigned length;
    // Skips exactly one delimiter, since a name may begin with blanks.
    if (!(stream >> length) || stream.get() != delmtr[0] || length >= size)
        return ModelResult_Refused;
    stream.read(static_cast<char*>(data), length);
    return stream.get() == delmtr[0] ? ModelResult_Success : ModelResult_Refused;
}

template <unsigned size>
void ModelLeafString<size>::runUpdater(ModelUpdater<unsigned char>& updater, const void* data, unsigned index)
{
    updater.update(this, static_cast<const char*>(data), index);
}

template class ModelLeafString<9>;
template class ModelLeafString<21>;

} // namespace ModelSrv
