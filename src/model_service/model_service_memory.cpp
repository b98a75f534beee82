#include "model_service/model_service_memory.h"

#include "model_service/model_service_assistant.h"
#include "model_service/model_service_qobject.h"
#include "model_service/model_service_state.h"

// The start and the end of the interface, and what is registered with it.

ModelServiceMemory::ModelServiceMemory() = default;
ModelServiceMemory::~ModelServiceMemory() = default;

HRESULT ModelServiceMemory::initialize()
{
    const HRESULT result = ZebIMemAPI::initialize();
    m_state = std::make_unique<State>(*this);
    m_state->observerTask.start();
    return result;
}

// The thread ends first, then the model that it may ask, and the lock last.
HRESULT ModelServiceMemory::terminate()
{
    if (m_state) {
        m_state->observerTask.requestTermination();
        m_state->observerTask.wait();
    }
    if (m_assistant)
        m_assistant->deleteAllUpdaters();
    m_assistant.reset();
    m_serviceObject = nullptr;
    const HRESULT result = ZebIMemAPI::terminate();
    m_state.reset();
    return result;
}

void ModelServiceMemory::setModelAssistant(std::unique_ptr<ModelServiceAssistant> assistant)
{
    m_assistant = std::move(assistant);
}

void ModelServiceMemory::setServiceObject(ModelServiceQObject* object)
{
    m_serviceObject = object;
    setApplicationObject(object);
}

void ModelServiceMemory::addBlockMap(std::span<const NamedLeaf> leaves, short element, short channel,
                                     ModelSrv::ModelPart* block)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.addBlock(leaves, element, channel, block);
    if (m_assistant)
        m_assistant->addUpdater(block);
}

void ModelServiceMemory::addGroupNames(const QString& group, std::span<const NamedLeaf> leaves, short element)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.addGroup(group, leaves, element);
}

void ModelServiceMemory::addGroupLike(const QString& known, const QString& group, short element)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.addGroupLike(known, group, element);
}

void ModelServiceMemory::addAssistantMap(const QString& group, const QString& name, short element, short parameter,
                                         short channel, ModelSrv::ModelPart* block, int leaf)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.addName(group, name, element, parameter);
    const NamedLeaf value[] = {{{}, parameter, static_cast<short>(leaf)}};
    m_state->parameters.addBlock(value, element, channel, block);
    if (m_assistant)
        m_assistant->addUpdater(block);
}

void ModelServiceMemory::addNamedAddressMap(const QString& group, const QString& name, short element, short parameter)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.addName(group, name, element, parameter);
}

void ModelServiceMemory::addInsideValMap(const QString& group, const QString& name, short element, short parameter,
                                         short channel, int minimum, int maximum, int defaultValue)
{
    addNamedAddressMap(group, name, element, parameter);
    addInsideVal(element, parameter, channel, minimum, maximum, defaultValue);
}

void ModelServiceMemory::addInsideVal(short element, short parameter, short channel, int minimum, int maximum,
                                      int defaultValue)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.addInsideValue(element, parameter, channel, {defaultValue, minimum, maximum, defaultValue});
}

void ModelServiceMemory::addInsideValNameMap(short element, short parameter, ValueName name)
{
    const std::lock_guard lock(*mutex());
    m_state->valueNames.insert(watcherKey(element, parameter, 0), name);
}

void ModelServiceMemory::addParamNameMap(short element, short parameter, const QString& name)
{
    const std::lock_guard lock(*mutex());
    m_state->titles.insert(watcherKey(element, parameter, 0), name);
}

void ModelServiceMemory::addIndexUsedMap(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.placeOf(element, parameter, channel).indexUsed = true;
}

void ModelServiceMemory::addForceUpdateMap(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    m_state->parameters.placeOf(element, parameter, channel).forceUpdate = true;
}

short ModelServiceMemory::MAPI_getNumElements(LONG* status)
{
    const std::lock_guard lock(*mutex());
    return answer(status, S_OK, m_state->parameters.elementSum());
}

int ModelServiceMemory::MAPI_getNumParams(short element, LONG* status)
{
    const std::lock_guard lock(*mutex());
    return answer(status, S_OK, m_state->parameters.parameterSum(element));
}

short ModelServiceMemory::MAPI_getNumChannels(short element, LONG* status)
{
    const std::lock_guard lock(*mutex());
    return answer(status, S_OK, m_state->parameters.channelSum(element));
}

TMemLeaf ModelServiceMemory::leafFromAddress(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    const auto* place = m_state->parameters.find(element, parameter, channel);
    ModelSrv::ModelPart* block = place ? m_state->parameters.blockOf(*place) : nullptr;
    return block ? TMemLeaf{block, place->number} : TMemLeaf();
}

bool ModelServiceMemory::addressFromLeaf(const TMemLeaf& leaf, TSingleBaseAddress& address)
{
    const std::lock_guard lock(*mutex());
    const TSingleBaseAddress* found = m_state->parameters.addressOf(leaf);
    if (found)
        address = *found;
    return found;
}
