/*
 * Holds the parameters' descriptions and, for each program, their values and defaults, normalised
 * from 0 to 1. normalise() and denormalise() translate to and from device values according to the
 * kind of parameter: a switch, a list, or a continuous one with or without a converter. Slots tie
 * parameters to proxies, and through a bound proxy the memory supplies a value's text and the
 * range.
 */
#include "effect_framework/values/parameter_storage.h"

#include <algorithm>
#include <cmath>

#include "memapi/editor_interface.h"
#include "memapi/mem_proxy.h"
#include "widgets/foundation/parameter_value.h"

int stepIndex(float value, float step)
{
    // Taking off a half before cutting hides small errors in 1 / step: a step of 0.25 gives 3.5
    // and so 3. A value of 1 would give 4 and is held at 3. The step must be above 0.
    const int last = static_cast<int>(1 / step - 0.5F);
    return std::clamp(static_cast<int>(value / step), 0, last);
}

float stepToNormalisedValue(int index, float step)
{
    // Aims at the middle of the step, so that small errors can't push stepIndex() to a neighbour:
    // with a step of 0.25, index 2 gives 0.625, and 0.625 / 0.25 = 2.5 gives 2 again.
    return std::clamp((static_cast<float>(index) + 0.5F) * step, 0.0F, 1.0F);
}

void JZebParameterStorage::setUp(const EffectTables& tables)
{
    clear();
    allocate(static_cast<int>(tables.programs.size()), static_cast<int>(tables.parameters.size()));
    for (int index = 0; index < parameterCount(); ++index)
        setParameterDescriptor(index, tables.parameters[index]);
    for (std::size_t number = 0; number < tables.programs.size(); ++number) {
        // setProgramData() writes into the current program, so each one is selected first. It
        // converts device values, which needs the descriptions set above.
        selectProgram(static_cast<int>(number));
        setProgramData(tables.programs[number]);
    }
    selectProgram(0);
    setBitmapTable(tables.bitmaps);
}

void JZebParameterStorage::allocate(int programs, int parameters)
{
    m_parameters.resize(parameters);
    // Even empty tables leave one program, so that the current program exists.
    m_programs.resize(std::max(programs, 1));
    for (ProgramRecord& program : m_programs) {
        program.values.resize(parameters);
        program.defaults.resize(parameters);
    }
    m_currentProgram = std::min(m_currentProgram, programCount() - 1);
}

void JZebParameterStorage::clear()
{
    m_parameters.clear();
    m_programs.assign(1, {});
    m_currentProgram = 0;
}

void JZebParameterStorage::selectProgram(int program)
{
    if (program >= 0 && program < programCount())
        m_currentProgram = program;
}

void JZebParameterStorage::setProgramData(const ProgramDescriptor& program)
{
    setProgramName(program.name);
    const int count = std::min<int>(parameterCount(), std::size(program.values));
    for (int index = 0; index < count; ++index) {
        setDeviceValue(index, static_cast<float>(program.values[index]));
        // The default is read back from the value just stored, so that both are in the same form.
        setDefault(index, value(index));
    }
}

void JZebParameterStorage::setValue(int index, float normalised)
{
    if (contains(index))
        program().values[index] = normalised;
}

void JZebParameterStorage::setDefault(int index, float normalised)
{
    if (contains(index))
        program().defaults[index] = normalised;
}

const JZebParameterStorage::ParameterRecord& JZebParameterStorage::parameter(int index) const
{
    static const ParameterRecord none;
    return contains(index) ? m_parameters[index] : none;
}

void JZebParameterStorage::setParameterDescriptor(int index, const ParameterDescriptor& parameter)
{
    if (!contains(index))
        return;
    m_parameters[index] = {.kind = parameter.kind,
                           .minimum = static_cast<float>(parameter.minimum),
                           .maximum = static_cast<float>(parameter.maximum),
                           .step = parameter.step,
                           .slot = parameter.slot,
                           .name = parameter.name,
                           .label = parameter.label,
                           .valueNames = QStringList(parameter.positions.begin(), parameter.positions.end()),
                           .converter = parameter.converter ? *parameter.converter : ConverterRecord(),
                           .flags = parameter.flags};
}

void JZebParameterStorage::setValueNames(int index, const QStringList& names)
{
    if (names.isEmpty())
        return;
    set(index, &ParameterRecord::valueNames, names);
    setMinimum(index, 0);
    setMaximum(index, static_cast<float>(names.size() - 1));
    // A step of 0 makes step() work it out from the range: four names give 0 to 3 and a step of
    // 0.25.
    setStep(index, 0);
}

bool JZebParameterStorage::ParameterRecord::hasWholeNumbers() const
{
    return kind != ParameterDescriptor::Continuous || !converter.toDevice;
}

float JZebParameterStorage::step(int index) const
{
    const ParameterRecord& record = parameter(index);
    if (record.step > 0)
        return record.step;
    return record.hasWholeNumbers() ? 1 / (record.maximum - record.minimum + 1) : 0.01F;
}

// The values of a list have equal shares of the whole way. A continuous parameter's range goes from 0 to 1.
float JZebParameterStorage::normalise(int index, float deviceValue) const
{
    if (!contains(index))
        return deviceValue;
    const ParameterRecord& parameter = m_parameters[index];
    if (parameter.kind == ParameterDescriptor::Switch)
        return deviceValue == 0 ? 0 : 1;
    if (parameter.kind == ParameterDescriptor::Continuous && parameter.converter.toNormalised) {
        const float place = parameter.converter.toNormalised(deviceValue, parameter.minimum, parameter.maximum);
        // 0.0F must stay the first argument of max(), which returns it when the comparison with
        // NaN fails. std::clamp() would let NaN through.
        return std::min(std::max(0.0F, place), 1.0F); // An undefined result, such as the logarithm of 0, becomes 0.
    }
    // With a range of 0 to 3 and no step of its own, the value 2 becomes 0.625 in a list, the
    // middle of the third of four shares, but 2/3 in a continuous parameter.
    const float place = std::clamp(deviceValue, parameter.minimum, parameter.maximum) - parameter.minimum;
    return parameter.kind == ParameterDescriptor::List ? stepToNormalisedValue(static_cast<int>(place), step(index))
                                                       : place / (parameter.maximum - parameter.minimum);
}

float JZebParameterStorage::denormalise(int index, float normalised) const
{
    if (!contains(index))
        return normalised;
    const ParameterRecord& parameter = m_parameters[index];
    if (parameter.kind == ParameterDescriptor::Switch)
        return normalised < 0.5F ? 0 : 1;
    if (!parameter.hasWholeNumbers())
        return parameter.converter.toDevice(normalised, parameter.minimum, parameter.maximum);
    // Reverses normalise(): in that list, 0.625 gives 2 again. A continuous parameter rounds to
    // the nearest number: 0.5 in a range of 0 to 127 is 63.5 and gives 64.
    return parameter.minimum
           + (parameter.kind == ParameterDescriptor::List
                  ? static_cast<float>(stepIndex(normalised, step(index)))
                  : std::round(normalised * (parameter.maximum - parameter.minimum)));
}

float JZebParameterStorage::stepBy(int index, float normalised, int steps) const
{
    if (!contains(index))
        return std::clamp(normalised, 0.0F, 1.0F);
    const ParameterRecord& record = m_parameters[index];
    const auto count = static_cast<float>(steps);
    if (!record.hasWholeNumbers())
        return std::clamp(normalised + count * step(index), 0.0F, 1.0F);
    // A switch doesn't count steps: upwards turns it on, and anything else, 0 included, turns it
    // off.
    if (record.kind == ParameterDescriptor::Switch)
        return steps > 0 ? 1 : 0;
    // Moves by at least one whole number, so that a small step isn't lost in rounding. A range of
    // 0 to 127 with a step of 0.1 gives 12.8 and so 13. normalise() then stops at the ends of the
    // range.
    const float numbersPerStep = std::max(1.0F, std::round(step(index) * (record.maximum - record.minimum + 1)));
    return normalise(index, denormalise(index, normalised) + count * numbersPerStep);
}

QString JZebParameterStorage::deviceValueText(int index, float value) const
{
    if (!contains(index))
        return {};
    const int number = static_cast<int>(value);
    // A bound proxy comes first: the memory's text, or the plain number if the memory fails, is
    // used even if the parameter has names or a converter.
    const TMemProxy* proxy = boundProxy(slotForParameter(index));
    if (m_memory && proxy) {
        std::string text;
        if (m_memory->MAPI_getRawStringForValue(proxy->element, proxy->parameter, proxy->channel, number, &text)
            == S_OK)
            return QString::fromStdString(text);
        return QString::number(number);
    }
    const ParameterRecord& record = parameter(index);
    // A switch shows its second name for any value but 0, even for 0.5, which is cut to 0 in
    // number.
    if (!record.valueNames.isEmpty())
        return valueName(index, record.kind == ParameterDescriptor::Switch && value != 0 ? 1 : number);
    return record.converter.text ? record.converter.text(value) : QString::number(number);
}

const char* JZebParameterStorage::bitmapPath(int id) const
{
    const auto found = std::ranges::find(m_bitmaps, id, &BitmapDescriptor::id);
    return found == m_bitmaps.end() ? nullptr : found->path;
}

void JZebParameterStorage::setProxy(int slot, TMemProxy* proxy)
{
    // Throws for a slot out of range, while proxy() answers null.
    m_proxies.at(slot) = proxy;
}

TMemProxy* JZebParameterStorage::proxy(int slot) const
{
    return slot >= 0 && slot < std::ssize(m_proxies) ? m_proxies[slot] : nullptr;
}

TMemProxy* JZebParameterStorage::boundProxy(int slot) const
{
    TMemProxy* proxy = this->proxy(slot);
    return proxy && ::isBound(*proxy) ? proxy : nullptr;
}

int JZebParameterStorage::parameterForSlot(int slot) const
{
    const auto found = std::ranges::find(m_parameters, slot, &ParameterRecord::slot);
    return found == m_parameters.end() ? -1 : static_cast<int>(found - m_parameters.begin());
}

void JZebParameterStorage::setParameterMap(std::span<const ParameterSlot> map)
{
    // Clears all slots first, so that a parameter left out of the map has none.
    for (ParameterRecord& parameter : m_parameters)
        parameter.slot = -1;
    for (const ParameterSlot& line : map)
        set(line.parameter, &ParameterRecord::slot, line.slot);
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
    const float step = 1 / (maximum - minimum + 1);
    ParameterRecord& parameter = m_parameters[index];
    // An empty or reversed range from the memory is refused, and one that changes nothing is not
    // reported as new.
    if (minimum >= maximum
        || (minimum == parameter.minimum && maximum == parameter.maximum && step == this->step(index)))
        return false;
    // The stored values stay normalised, so they now mean other device values: in a list, 0.5 is 2
    // with a range of 0 to 3, but 4 with 0 to 7.
    parameter.minimum = minimum;
    parameter.maximum = maximum;
    parameter.step = step;
    return true;
}
