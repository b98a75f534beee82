/*
 * Checks the conversion between normalised places from 0 to 1, device values and texts, first in
 * the standard converters alone and then through a parameter storage. The storage tests use small
 * tables of their own with a continuous parameter, a switch and a list. They also cover stepping,
 * limits, program defaults and the map from parameters to device slots.
 */
#include <gtest/gtest.h>

#include "effect_framework/values/parameter_storage.h"

namespace {

struct Case {
    int converter;
    float minimum;
    float maximum;
    float normalised;
    float deviceValue;
    const char* text;
};

TEST(Converters, TurnPlacesIntoValuesAndBack)
{
    // Converter 0 is linear: half the way from -54 to 18 is -18. Converter 9 is logarithmic: 20 to
    // 20000 are three decades, and a third of the way gives 200.
    for (const Case& line : {
             Case{0, -54, 18, 0.5F, -18, "   -18.000"},
             Case{4, 0, 10, 0.25F, 2.5F, "  2.5"},
             Case{5, 0, 100, 0.25F, 25, "25"},
             Case{6, -5, 5, 0, -5, "-05"},
             Case{9, 20, 20000, 1 / 3.0F, 200, "200.00"},
             Case{12, 0, 1, 0.5F, 0.5F, " 5.00"},
             Case{13, 0, 1, 0.5F, 0.5F, " 5.50"},
             Case{14, 7, 8, 1, 10, "10.00"}, // whatever the range
             Case{15, -54, 18, 0, -54, "[]"},
             Case{15, -54, 18, 1 / 72.0F, -53, "   -53.000"},
             Case{16, 1, 100, 0.25F, 6.4901F, " 6.49"},
             Case{17, 1, 100, 0.25F, 2.5022F, " 2.50"},
         }) {
        const ConverterRecord& converter = standardConverters[line.converter];
        const float value = converter.toDevice(line.normalised, line.minimum, line.maximum);
        EXPECT_NEAR(value, line.deviceValue, 1e-3) << line.converter;
        // The way back starts from the computed value, not from the rounded one in the table, so
        // the tolerance can be tighter.
        EXPECT_NEAR(converter.toNormalised(value, line.minimum, line.maximum), line.normalised, 1e-5) << line.converter;
        EXPECT_EQ(converter.text(value), line.text);
    }
    // Halves go away from zero: 2.5 becomes 3 and -2.5 becomes -3.
    EXPECT_EQ(standardConverters[5].toDevice(0.5F, 0, 5), 3);
    EXPECT_EQ(standardConverters[5].toDevice(0.5F, -5, 0), -3);
}

// An effect of its own, whose values the device does not know.

enum Parameter { Frequency, Bypass, Shape, Count };

constexpr const char* shapes[] = {"Sine", "Saw", "Noise"};
constexpr ParameterDescriptor parameters[] = {
    {"Frequency", ParameterDescriptor::Continuous, 20, 20000, -1, {}, "Hz", &standardConverters[9]},
    {"Bypass", ParameterDescriptor::Switch, 0, 1, -1},
    {"Shape", ParameterDescriptor::List, 0, 2, -1, shapes},
};
constexpr ProgramDescriptor programs[] = {{"Init", {200, 1, 2}}, {"Low", {20, 0, 0}}};
constexpr EffectTables tables{"Test", parameters, programs, {}, {}};

TEST(ParameterStorage, HasValuesThatAreNotWholeNumbers)
{
    JZebParameterStorage storage(tables);
    EXPECT_EQ(storage.valueText(Frequency, storage.value(Frequency)), "200.00");
    // Three steps of 0.01 lead from 0.5 to 0.53. With steps of 0.1 below, nine down would pass 0
    // and stop there.
    EXPECT_FLOAT_EQ(storage.stepBy(Frequency, 0.5F, 3), 0.53F);
    storage.setStep(Frequency, 0.1F);
    EXPECT_FLOAT_EQ(storage.stepBy(Frequency, 0.5F, -9), 0);
    storage.setDeviceValue(Frequency, 0); // 0 has no logarithm.
    EXPECT_EQ(storage.value(Frequency), 0);

    EXPECT_EQ(storage.normalise(Bypass, 5), 1);
    EXPECT_EQ(storage.denormalise(Bypass, 0.49F), 0);
    EXPECT_EQ(storage.stepBy(Bypass, 0, 1), 1);
    EXPECT_EQ(storage.stepBy(Bypass, 1, -1), 0);

    EXPECT_EQ(storage.valueText(Shape, 1), "Noise");
    storage.setValueNames(Shape, {"Off", "On"});
    EXPECT_EQ(storage.valueText(Shape, 1), "On");
    // Two names share the range, and a value is the middle of its half: 1.5 / 2.
    EXPECT_EQ(storage.normalise(Shape, 1), 0.75F);
}

TEST(ParameterStorage, KeepsWhatEachProgramHadAtFirst)
{
    JZebParameterStorage storage(tables);
    storage.setStepValue(Shape, 0);
    EXPECT_EQ(storage.stepValue(Shape), 0);
    EXPECT_EQ(storage.stepDefault(Shape), 2);
    storage.selectProgram(1);
    EXPECT_EQ(storage.stepDefault(Shape), 0);
    EXPECT_FALSE(storage.switchDefault(Bypass));

    // Just one program is left, so the selection falls back to it. The added fourth parameter has
    // no description and starts at 0.
    storage.allocate(1, Count + 1);
    EXPECT_EQ(storage.currentProgram(), 0); // the other is gone
    EXPECT_EQ(storage.stepDefault(Shape), 2);
    EXPECT_EQ(storage.value(Count), 0);
    storage.clear();
    EXPECT_TRUE(storage.values().empty());
}

TEST(ParameterStorage, ReachesTheDeviceWhereItsMapSays)
{
    JZebParameterStorage storage(tables);
    constexpr ParameterSlot map[] = {{Shape, 3}, {Frequency, 40}};
    storage.setParameterMap(map);
    EXPECT_EQ(storage.parameterForSlot(3), Shape);
    EXPECT_EQ(storage.slotForParameter(Bypass), -1);
    EXPECT_FALSE(storage.isBound(Frequency)); // there is no such slot
}

} // namespace
