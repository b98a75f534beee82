#include "system_service/model_tree/model_part.h"

#include <algorithm>
#include <atomic>
#include <cstring>

#include "system_service/model_tree/change_count.h"

namespace ModelSrv {

namespace {

std::atomic<std::uint64_t> changeCount = 0; // atomic, since several threads change models

} // namespace

std::uint64_t changesOfValues()
{
    return changeCount;
}

ModelPart::ModelPart(ModelPart* parent, const char* name)
{
    setName(name);
    if (parent && parent->add(this) == ModelResult_Success)
        m_parent = parent;
}

ModelPart::~ModelPart()
{
    if (m_parent)
        m_parent->remove(this);
}

void ModelPart::setName(const char* name)
{
    m_name = name ? std::optional<std::string>(name) : std::nullopt;
}

void ModelPart::reserveValues(unsigned valueSize, unsigned valueSum)
{
    m_memory = std::make_unique<unsigned char[]>(std::size_t{valueSize} * valueSum);
    m_valueSize = valueSize;
    m_valueSum = valueSum;
}

_ModelResult ModelPart::getChildIds(std::vector<unsigned>& ids) const
{
    ids.clear();
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::getChildNames(std::vector<std::string>& names) const
{
    names.clear();
    return ModelResult_NotHandled;
}

void* ModelPart::getMemory(unsigned index) const
{
    const unsigned first = index == ModelPartIndex_All ? 0 : index;
    return first < m_valueSum ? m_memory.get() + std::size_t{first} * m_valueSize : nullptr;
}

unsigned ModelPart::getMemorySize(unsigned index) const
{
    if (index == ModelPartIndex_All)
        return m_valueSize * m_valueSum;
    return index < m_valueSum ? m_valueSize : 0;
}

ModelPart* ModelPart::getChildPart(unsigned) const
{
    return nullptr;
}

ModelRoot* ModelPart::getRoot()
{
    return m_parent ? m_parent->getRoot() : nullptr;
}

_ModelResult ModelPart::getElementNames(std::vector<std::string>& names) const
{
    names.clear();
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::add(ModelPart*)
{
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::remove(ModelPart*)
{
    return ModelResult_NotHandled;
}

bool ModelPart::isEqualMemory(const void* data, unsigned index) const
{
    const void* memory = getMemory(index);
    return memory && std::memcmp(memory, data, getMemorySize(index)) == 0;
}

void ModelPart::copyMemory(const void* data, unsigned index)
{
    void* memory = getMemory(index);
    if (!memory || isEqualMemory(data, index))
        return;
    std::memcpy(memory, data, getMemorySize(index));
    ++changeCount;
}

_ModelResult ModelPart::encode(EvtSrv::MemoryHolder&, const void*, unsigned)
{
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::decode(EvtSrv::MemoryHolder&, void*, unsigned)
{
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::toString(std::ostream&, const void*, unsigned)
{
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::fromString(std::istream&, void*, unsigned)
{
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::serialize(std::ostream& stream, unsigned index)
{
    const void* memory = getMemory(index);
    return memory ? toString(stream, memory, index) : ModelResult_NotHandled;
}

_ModelResult ModelPart::serialize(EvtSrv::MemoryHolder& holder, unsigned index)
{
    const void* memory = getMemory(index);
    return memory ? encode(holder, memory, index) : ModelResult_NotHandled;
}

unsigned ModelPart::serialize(unsigned char* memory, unsigned index)
{
    getFromServer(memory, index, nullptr, false);
    return getMemorySize(index);
}

_ModelResult ModelPart::deserialize(std::istream& stream, unsigned index, ModelRoot* root, bool notify)
{
    std::vector<unsigned char> values(getMemorySize(index));
    const auto result = values.empty() ? ModelResult_NotHandled : fromString(stream, values.data(), index);
    return result == ModelResult_Success ? setToServer(values.data(), index, root, notify) : result;
}

_ModelResult ModelPart::deserialize(EvtSrv::MemoryHolder& holder, unsigned index, ModelRoot* root, bool notify)
{
    std::vector<unsigned char> values(getMemorySize(index));
    const auto result = values.empty() ? ModelResult_NotHandled : decode(holder, values.data(), index);
    return result == ModelResult_Success ? setToServer(values.data(), index, root, notify) : result;
}

unsigned ModelPart::deserialize(const unsigned char* memory, unsigned index, ModelRoot* root, bool notify)
{
    setToServer(memory, index, root, notify);
    return getMemorySize(index);
}

_ModelResult ModelPart::sendUpdate(const void* data, unsigned index, ModelRoot*, bool notify)
{
    copyMemory(data, index);
    if (notify)
        update(getMemory(index), index);
    return ModelResult_Success;
}

_ModelResult ModelPart::setToServer(const void* data, unsigned index, ModelRoot* root, bool notify)
{
    if (!data || !getMemory(index))
        return ModelResult_NotHandled;
    // Works on a copy, so that corrections don't change the caller's data, and updaters don't change later values in
    // it.
    const auto* bytes = static_cast<const unsigned char*>(data);
    std::vector<unsigned char> values(bytes, bytes + getMemorySize(index));
    if (index != ModelPartIndex_All)
        return setOneValue(values.data(), index, root, notify);

    auto result = ModelResult_NotHandled;
    unsigned char* value = values.data();
    for (unsigned i = 0; i < getElementSum(); ++i) {
        result = joinResults(result, setOneValue(value, i, root, notify));
        value += getMemorySize(i);
    }
    return result;
}

_ModelResult ModelPart::setOneValue(unsigned char* value, unsigned index, ModelRoot* root, bool notify)
{
    return correctMemory(value, index) ? sendUpdate(value, index, root, notify) : ModelResult_Refused;
}

_ModelResult ModelPart::joinResults(_ModelResult one, _ModelResult other)
{
    for (const auto result : {ModelResult_Refused, ModelResult_Success})
        if (one == result || other == result)
            return result;
    return ModelResult_NotHandled;
}

_ModelResult ModelPart::getFromServer(void* out, unsigned index, ModelRoot*, bool)
{
    const void* memory = getMemory(index);
    if (!out || !memory)
        return ModelResult_NotHandled;
    std::memcpy(out, memory, getMemorySize(index));
    return ModelResult_Success;
}

_ModelResult ModelPart::subscribeToServer(ModelRoot* root, bool, const void*, unsigned index)
{
    return addSubscriber(root, index);
}

_ModelResult ModelPart::unsubscribeToServer(ModelRoot* root)
{
    return removeSubscriber(root);
}

_ModelResult ModelPart::sendEvent(ModelRoot*, unsigned event)
{
    return handleEvent(event);
}

unsigned ModelPart::getImageSize(unsigned index) const
{
    return (getMemorySize(index) + 3) / 4 * 4;
}

unsigned char* ModelPart::createMemoryImage(unsigned& size, unsigned char* buffer, unsigned index)
{
    const unsigned room = size;
    size = getImageSize(index);
    if (!buffer)
        buffer = new unsigned char[size];
    else if (room < size)
        return nullptr;
    std::fill_n(buffer, size, 0);
    serialize(buffer, index);
    return buffer;
}

void ModelPart::destroyMemoryImage(unsigned char* image)
{
    delete[] image;
}

_ModelResult ModelPart::setMemoryImage(const unsigned char* image, unsigned size, bool notify, unsigned index)
{
    if (!image || size != getImageSize(index))
        return ModelResult_Refused;
    deserialize(image, index, getRoot(), notify);
    return ModelResult_Success;
}

} // namespace ModelSrv
