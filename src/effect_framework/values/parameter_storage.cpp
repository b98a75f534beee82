#include "effect_framework/values/parameter_storage.h"

#include <algorithm>
#include <cmath>

#include "memapi/editor_interface.h"
#include "memapi/mem_proxy.h"
#include "widgets/foundation/parameter_value.h"

int stepIndex(float value, float step)
{
    const int last = static_cast<int>(1 / step - 0.5F);
    return std::clamp(static_cast<int>(value / step), 0, last);
}

float stepToNormalisedValue(int index, float step)
{
    return std::clamp((static_cast<float>(index) + 0.5F) * step, 0.0F, 1.0F);
}

JZebParameterStorage::JZebParameterStorage(const EffectTables& tables) : m_bitmaps(tables.bitmaps)
{
    for (const ParameterDescriptor& parameter : tables.parameters) {
        m_parameters.push_back({parameter.kind, static_cast<float>(parameter.minimum),
                                static_cast<float>(parameter.maximum), parameter.slot});
    }
    for (const ProgramDescriptor& program : tables.programs) {
        std::vector<float>& values = m_programs.emplace_back();
        for (int index = 0; index < parameterCount(); ++index)
            values.push_back(normalise(index, static_cast<float>(program.values[index])));
    }
}

void JZebParameterStorage::selectProgram(int program)
{
    if (program >= 0 && program < programCount())
        m_currentProgram = program;
}

float JZebParameterStorage::value(int index) const
{
    return contains(index) ? values()[index] : 0;
}

void JZebParameterStorage::setValue(int index, float normalised)
{
    if (contains(index))
        m_programs[m_currentProgram][index] = normalised;
}

float JZebParameterStorage::minimum(int index) const
{
    return contains(index) ? m_parameters[index].minimum : 0;
}

float JZebParameterStorage::maximum(int index) const
{
    return contains(index) ? m_parameters[index].maximum : 1;
}

float JZebParameterStorage::step(int index) const
{
    return 1 / (maximum(index) - minimum(index) + 1);
}

// A list's values have equal shares of the whole way, a continuous parameter's reach from end to end.
float JZebParameterStorage::normalise(int index, float deviceValue) const
{
    if (!contains(index))
        return 0;
    const ParameterRecord& parameter = m_parameters[index];
    const float place = std::clamp(deviceValue, parameter.minimum, parameter.maximum) - parameter.minimum;
    return parameter.kind == ParameterDescriptor::List ? stepToNormalisedValue(static_cast<int>(place), step(index))
                                                       : place / (parameter.maximum - parameter.minimum);
}

float JZebParameterStorage::denormalise(int index, float normalised) const
{
    if (!contains(index))
        return 0;
    const ParameterRecord& parameter = m_parameters[index];
    return parameter.minimum
           + (parameter.kind == ParameterDescriptor::List
                  ? static_cast<float>(stepIndex(normalised, step(index)))
                  : std::round(normalised * (parameter.maximum - parameter.minimum)));
}

float JZebParameterStorage::stepBy(int index, float normalised, int steps) const
{
    return normalise(index, denormalise(index, normalised) + static_cast<float>(steps));
}

QString JZebParameterStorage::valueText(int index, float normalised) const
{
    const int value = static_cast<int>(denormalise(index, normalised));
    const TMemProxy* proxy = boundProxy(slotForParameter(index));
    std::string text;
    if (m_memory && proxy
        && m_memory->MAPI_getRawStringForValue(proxy->element, proxy->parameter, proxy->channel, value, &text) == S_OK)
        return QString::fromStdString(text);
    return QString::number(value);
}

const char* JZebParameterStorage::bitmapPath(int id) const
{
    const auto found = std::ranges::find(m_bitmaps, id, &BitmapDescriptor::id);
    return found == m_bitmaps.end() ? nullptr : found->path;
}

void JZebParameterStorage::setProxy(int slot, TMemProxy* proxy)
{
    m_proxies.at(slot) = proxy;
}

TMemProxy* JZebParameterStorage::boundProxy(int slot) const
{
    TMemProxy* proxy = slot >= 0 ? m_proxies.at(slot) : nullptr;
    return proxy && ::isBound(*proxy) ? proxy : nullptr;
}

int JZebParameterStorage::parameterForSlot(int slot) const
{
    const auto found = std::ranges::find(m_parameters, slot, &ParameterRecord::slot);
    return found == m_parameters.end() ? -1 : static_cast<int>(found - m_parameters.begin());
}

int JZebParameterStorage::slotForParameter(int index) const
{
    return contains(index) ? m_parameters[index].slot : -1;
}

bool JZebParameterStorage::updateRange(int slot)
{
    const TMemProxy* proxy = boundProxy(slot);
    const int index = parameterForSlot(slot);
    if (!m_memory || !proxy || !contains(index))
        return false;
    const auto minimum =
        static_cast<float>(m_memory->MAPI_getIndParamMin(proxy->element, proxy->parameter, proxy->channel, nullptr));
    const auto maximum =
        static_cast<float>(m_memory->MAPI_getIndParamMax(proxy->element, proxy->parameter, proxy->channel, nullptr));
    ParameterRecord& parameter = m_parameters[index];
    if (minimum >= maximum || (minimum == parameter.minimum && maximum == parameter.maximum))
        return false;
    parameter.minimum = minimum;
    parameter.maximum = maximum;
    return true;
}
