/*
 * Turns rows numbered from 1 into a fixed array of 32 parameter specs and the matching preset
 * values. effect() starts from withoutParameters(), fills one slot for each row and then compares
 * the presets; sent and reverb derive variants from a finished effect. A list of Type, which only
 * points at effects, is then split by banks(), specs() and categories() into tables for the model,
 * where one index means the same type. The checks run in consteval functions, so a broken rule
 * stops the build.
 */
#pragma once

#include <string_view>

#include "cma/tables/effect_types.h"
#include "cma/tables/parameter_rows.h"

// An effect is written as one table: a row for each parameter, a column for each preset. While compiling, the
// functions here check the tables and turn them into what the model reads.
namespace CMA::effects {

struct Parameter {
    const char* name;
    unsigned short min;
    unsigned short max;
    List<const char*> texts = {};
    unsigned short centre = 0; // the value without an effect; mostly the least one
    bool isTime = false;
};

// Times count tenths of a millisecond.
constexpr Parameter time(const char* name, unsigned short min, unsigned short max)
{
    return {name, min, max, {}, min, true};
}

template <std::size_t presetCount> struct Row {
    unsigned number; // the parameter's number, from 1
    Parameter parameter;
    std::array<unsigned short, presetCount> values;

    consteval Row(unsigned number, const Parameter& parameter, const unsigned short (&values)[presetCount])
        : number(number), parameter(parameter), values(std::to_array(values))
    {
    }
    // The same value in every preset.
    consteval Row(unsigned number, const Parameter& parameter, unsigned short value)
        : number(number), parameter(parameter)
    {
        values.fill(value);
    }
};

template <std::size_t presetCount> struct Effect {
    const char* name;
    std::array<EffectParamSpec<unsigned short>, maxEffectParameters> parameters;
    std::array<EffectPreset<unsigned short>, presetCount> presets;
};

template <std::size_t presetCount> consteval void requireDifferentPresets(const Effect<presetCount>& effect)
{
    // Each pair is compared once, the later preset against those before it. Names don't count, so
    // equal values under two names are refused.
    for (std::size_t i = 0; i < presetCount; ++i) {
        for (std::size_t earlier = 0; earlier < i; ++earlier)
            require(effect.presets[i].values != effect.presets[earlier].values, "two presets that sound the same");
    }
}

// effect() takes a valueSum of 0 as the sign that a slot is still free. Only the name is set here,
// so that member has to default to 0.
inline constexpr EffectParamSpec<unsigned short> unusedParameter{{"---"}};

template <std::size_t presetCount>
consteval Effect<presetCount> withoutParameters(const char* name, const char* const (&presets)[presetCount])
{
    Effect<presetCount> effect{name, {}, {}};
    effect.parameters.fill(unusedParameter);
    for (std::size_t preset = 0; preset < presetCount; ++preset)
        effect.presets[preset].name = presets[preset];
    return effect;
}

template <std::size_t presetCount, std::size_t rowCount>
consteval Effect<presetCount> effect(const char* name, const char* const (&presets)[presetCount],
                                     const Row<presetCount> (&rows)[rowCount])
{
    Effect<presetCount> effect = withoutParameters(name, presets);
    for (const Row<presetCount>& row : rows) {
        const Parameter& parameter = row.parameter;
        // Row numbers run from 1 to 32. With 0 the subtraction wraps round to a huge index, and 33
        // is one past the end; neither is possible in a constant expression.
        EffectParamSpec<unsigned short>& spec = effect.parameters[row.number - 1];
        // Has to come before valueSum is set below. A filled slot holds at least 1, so a second
        // row with the same number finds it taken.
        require(spec.valueSum == 0, "two parameters of one number");
        require(parameter.texts.count == 0 || parameter.texts.count > parameter.max, "a value without a text");
        spec.name = parameter.name;
        spec.valueSum = parameter.max - parameter.min + 1;
        spec.max = parameter.max;
        spec.min = parameter.min;
        spec.centre = std::max(parameter.min, parameter.centre);
        // The first preset doubles as the starting value, so reordering the presets changes this
        // too.
        spec.initial = row.values[0];
        spec.texts = parameter.texts.items;
        spec.isTime = parameter.isTime;
        for (std::size_t preset = 0; preset < presetCount; ++preset) {
            const unsigned short value = row.values[preset];
            require(parameter.min <= value && value <= parameter.max, "a preset value outside its range");
            effect.presets[preset].values[row.number - 1] = value;
        }
    }
    requireDifferentPresets(effect);
    return effect;
}

// Removes the parameter that mixes the effect into the sound. Reverb and chorus have sends for this.
template <std::size_t presetCount>
consteval Effect<presetCount> withoutMix(Effect<presetCount> effect, unsigned number = 10)
{
    effect.parameters[number - 1] = unusedParameter;
    for (EffectPreset<unsigned short>& preset : effect.presets)
        preset.values[number - 1] = 0;
    // Repeated although effect() did it: two presets that differ only in the mix, say 40 and 64,
    // become equal once both are 0.
    requireDifferentPresets(effect);
    return effect;
}

// A constant and not a mere call, because Type keeps spans into the effect's arrays and these need
// an object that lasts. The original is copied, so it can still be listed with its mix elsewhere.
template <const auto& effect, unsigned mixNumber = 10> inline constexpr auto sent = withoutMix(effect, mixNumber);

// Doubles the longest delay, since the reverb block has more memory.
template <std::size_t presetCount> consteval Effect<presetCount> withLongDelays(Effect<presetCount> effect)
{
    for (const unsigned number : {3, 11}) {
        effect.parameters[number - 1].max = 127;
        // This is max - min + 1 for a min of 0, so parameters 3 and 11 must start at 0.
        effect.parameters[number - 1].valueSum = 128;
    }
    return effect;
}

template <const auto& effect> inline constexpr auto reverb = withLongDelays(sent<effect>);

// One type of a block.
struct Type {
    BankSelect bank;
    const char* category;
    const char* name;
    std::span<const EffectParamSpec<unsigned short>, maxEffectParameters> parameters;
    std::span<const EffectPreset<unsigned short>> presets;

    template <std::size_t presetCount>
    consteval Type(unsigned char msb, unsigned char lsb, const char* category, const Effect<presetCount>& effect)
        : bank{msb, lsb}, category(category), name(effect.name), parameters(effect.parameters), presets(effect.presets)
    {
    }
};

template <std::size_t count> consteval std::array<BankSelect, count> banks(const Type (&types)[count])
{
    std::array<BankSelect, count> banks;
    for (std::size_t type = 0; type < count; ++type)
        banks[type] = types[type].bank;
    return banks;
}

// Parameters numbered above parameterCount are cut off, so it must reach the highest number that
// the list's types use.
template <unsigned parameterCount, std::size_t count> consteval EffectSpecs<count> specs(const Type (&types)[count])
{
    EffectSpecs<count> specs;
    for (std::size_t type = 0; type < count; ++type)
        specs[type] = {types[type].name, types[type].parameters.first(parameterCount), types[type].presets};
    return specs;
}

constexpr const char* shortCategory(std::string_view name)
{
    return name == "Trem&Rotary" ? "T&R" : name == "Distortion" ? "Dist" : name == "Compressor" ? "Comp" : name.data();
}

template <std::size_t categoryCount, std::size_t count>
consteval std::array<EffectCategory, categoryCount> categories(const Type (&types)[count])
{
    std::array<EffectCategory, categoryCount> categories;
    std::size_t end = 0;
    for (unsigned short type = 0; type < count; ++type) {
        const char* name = types[type].category;
        // Compares the text, since equal literals need not share an address. Only the previous
        // category is looked at, so the types of one category must stand together; one that came
        // back later would get a second entry.
        if (end == 0 || std::string_view(name) != categories[end - 1].name)
            categories[end++] = {name, shortCategory(name), type};
    }
    // Too few categories fail here, too many already at the index past the end of the array above.
    require(end == categoryCount, "a category without types");
    return categories;
}

} // namespace CMA::effects
