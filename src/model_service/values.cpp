#include <algorithm>
#include <cmath>

#include "memapi/param_info.h"
#include "memapi/response_handler.h"
#include "model_service/model_service_assistant.h"
#include "model_service/model_service_state.h"
#include "model_service/parameter_value.h"

// Values by their addresses, and telling of their changes.

std::optional<ParameterValue> ModelServiceMemory::valueAt(short element, short parameter, short channel)
{
    const auto* place = m_state->parameters.find(element, parameter, channel);
    if (!place)
        return {};
    if (!m_state->parameters.blockOf(*place))
        return ParameterValue(m_state->parameters.insideValue(*place));
    const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
    if (!leaf.node || !m_assistant)
        return {};
    return ParameterValue(*m_assistant, leaf, place->indexUsed);
}

int ModelServiceMemory::readValue(short element, short parameter, short channel, LONG* status,
                                  int (ParameterValue::*read)() const)
{
    const std::lock_guard lock(*mutex());
    const auto value = valueAt(element, parameter, channel);
    return answer(status, value ? S_OK : E_FAIL, value ? ((*value).*read)() : 0);
}

int ModelServiceMemory::MAPI_getIndParam(short element, short parameter, short channel, bool, LONG* status)
{
    return readValue(element, parameter, channel, status, &ParameterValue::current);
}

int ModelServiceMemory::MAPI_getIndParamMin(short element, short parameter, short channel, LONG* status)
{
    return readValue(element, parameter, channel, status, &ParameterValue::minimum);
}

int ModelServiceMemory::MAPI_getIndParamMax(short element, short parameter, short channel, LONG* status)
{
    return readValue(element, parameter, channel, status, &ParameterValue::maximum);
}

int ModelServiceMemory::MAPI_getIndParamDefault(short element, short parameter, short channel, bool alternative,
                                                LONG* status)
{
    const int value = readValue(element, parameter, channel, status, &ParameterValue::defaultValue);
    return alternative ? answer(status, E_FAIL, value) : value; // nothing has a second default
}

HRESULT ModelServiceMemory::MAPI_getIndParamDirectMemAPI(int& value, short element, short parameter, short channel)
{
    LONG status = E_FAIL;
    value = readValue(element, parameter, channel, &status, &ParameterValue::stored);
    return status;
}

HRESULT ModelServiceMemory::MAPI_setIndParam(short element, short parameter, short channel, int value, unsigned int,
                                             EPostAction)
{
    const std::lock_guard lock(*mutex());
    auto held = valueAt(element, parameter, channel);
    if (!held)
        return E_FAIL;
    const int newValue = held->clamped(value);
    if (newValue == held->current() && !m_state->parameters.find(element, parameter, channel)->forceUpdate)
        return S_OK;
    if (!held->store(newValue))
        return E_FAIL;
    if (held->isInside()) // The device model reports changes of all others.
        updateInside(element, parameter, channel);
    return S_OK;
}

unsigned int ModelServiceMemory::MAPI_dirtyAllFlags(LONG* status)
{
    return answer(status, S_OK, ~0U);
}

bool ModelServiceMemory::MAPI_identicalElements(short, short parameter, short otherParameter, LONG* status)
{
    return answer(status, S_OK, parameter == otherParameter);
}

int ModelServiceMemory::MAPI_getIndFloatParam(int, float value, int)
{
    // The user may type any number. The parameter's own limits follow when the value is stored.
    constexpr float limit = 1e6F;
    return std::isnan(value) ? 0 : static_cast<int>(std::lround(std::clamp(value, -limit, limit)));
}

HRESULT ModelServiceMemory::getParamInfo(TParamInfo& record)
{
    QString text;
    if (MAPI_getStringParam(record.element, record.parameter, record.channel, text) == S_OK) {
        record.value = 0;
        record.variant = text;
        return S_OK;
    }
    LONG status = E_FAIL;
    const int value = MAPI_getIndParam(record.element, record.parameter, record.channel, false, &status);
    record.value = value;
    record.variant = value;
    return status;
}

HRESULT ModelServiceMemory::setParamInfo(const TParamInfo& record)
{
    if (MAPI_isStringParam(record.element, record.parameter, record.channel))
        return MAPI_setStringParam(record.element, record.parameter, record.channel, record.variant.toString());
    return MAPI_setIndParam(record.element, record.parameter, record.channel, record.value, MAPI_dirtyAllFlags(nullptr),
                            DefaultPostAction);
}

HRESULT ModelServiceMemory::MAPI_setUpdatesEnabled(bool enabled)
{
    const std::lock_guard lock(*mutex());
    if (!enabled) {
        ++m_state->pauses;
    } else if (m_state->pauses > 0 && --m_state->pauses == 0) {
        for (const TSingleBaseAddress& change : std::exchange(m_state->changes, {})) {
            m_state->parameters.placeOf(change.element, change.parameter, change.channel).changed = false;
            noteChange(change.element, change.parameter, change.channel);
        }
    }
    return S_OK;
}

bool ModelServiceMemory::MAPI_isUpdatesEnabled()
{
    const std::lock_guard lock(*mutex());
    return m_state->pauses == 0;
}

void ModelServiceMemory::updateLeaf(ModelSrv::ModelPart* block, int leaf)
{
    const std::lock_guard lock(*mutex());
    if (const TSingleBaseAddress* address = m_state->parameters.addressOf({block, leaf}))
        tellWatchers(*address);
}

void ModelServiceMemory::refreshLeaf(ModelSrv::ModelPart* block)
{
    const std::lock_guard lock(*mutex());
    for (const TSingleBaseAddress& address : m_state->parameters.addressesOf(block))
        tellWatchers(address);
}

void ModelServiceMemory::updateInside(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    tellWatchers({element, channel, parameter});
}

void ModelServiceMemory::tellWatchers(const TSingleBaseAddress& address)
{
    auto* place = m_state->parameters.find(address.element, address.parameter, address.channel);
    if (!place)
        return;
    if (m_state->responseHandler)
        m_state->responseHandler->match(address.element, address.parameter, address.channel);
    if (m_state->pauses == 0) {
        noteChange(address.element, address.parameter, address.channel);
    } else if (!place->changed
               && MAPI_findObserver(watcherKey(address.element, address.parameter, address.channel), nullptr)) {
        place->changed = true;
        m_state->changes.push_back(address);
    }
}

HRESULT ModelServiceMemory::MAPI_setIncomingMidiMsgParamChangeHandle(TResponseHandler* handler)
{
    const std::lock_guard lock(*mutex());
    m_state->responseHandler = handler;
    return S_OK;
}

MemAPITask* ModelServiceMemory::MAPI_memApiTaskObject(LONG* status)
{
    return answer(status, S_OK, &m_state->observerTask);
}
