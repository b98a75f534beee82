/*
 * Checks the parameter, bank and category tables of five effect blocks for consistency and pins
 * the values of a few presets. Two parameterised tests run once for each EffectBlock, which
 * bundles a block's tables with the totals they should add up to. The other tests look presets up
 * by name through values() and compare the numbers themselves. Nothing is modified, so the tests
 * share no state and may run in any order.
 */
#include <set>
#include <string>

#include <gtest/gtest.h>

#include "cma/tables/effect_types.h"

using namespace CMA;

namespace {

using Type = EffectParameterSpecTable<unsigned short>;

// Holds spans only, so the tables must outlive it. The two totals are counted by hand: whoever
// adds a parameter or a preset to a table has to raise them in the instantiation below.
struct EffectBlock {
    const char* name;
    std::span<const BankSelect> banks;
    std::span<const EffectCategory> categories;
    std::span<const Type> types;
    unsigned parametersInAll;
    unsigned presetsInAll;
};

// GoogleTest finds this by argument-dependent lookup and prints the block's name in place of the
// raw bytes of the struct.
void PrintTo(const EffectBlock& block, std::ostream* out)
{
    *out << block.name;
}

class EffectTypes : public testing::TestWithParam<EffectBlock> {};

// Returns the preset's values cut to the number of parameters the type has, or an empty vector if
// no preset has that name. The first match wins, which is sound because names are checked to be
// unique within a type.
std::vector<int> values(const Type& type, const char* preset)
{
    for (const EffectPreset<unsigned short>& candidate : type.presets) {
        if (std::string_view(candidate.name) == preset)
            return {candidate.values.begin(), candidate.values.begin() + type.parameters.size()};
    }
    return {};
}

} // namespace

TEST_P(EffectTypes, HaveSoundParametersAndPresets)
{
    unsigned parameters = 0;
    unsigned presets = 0;
    for (const Type& type : GetParam().types) {
        SCOPED_TRACE(type.name);
        std::set<std::string> names;
        for (const EffectPreset<unsigned short>& preset : type.presets) {
            // The second member of insert's result is false when the name is already in the set,
            // so a repeated name fails here.
            EXPECT_TRUE(names.insert(preset.name).second) << preset.name;
            for (std::size_t i = 0; i < type.parameters.size(); ++i) {
                EXPECT_LE(type.parameters[i].min, preset.values[i]) << preset.name << ' ' << i;
                EXPECT_GE(type.parameters[i].max, preset.values[i]) << preset.name << ' ' << i;
            }
        }
        presets += type.presets.size();
        for (const EffectParamSpec<unsigned short>& parameter : type.parameters) {
            // A valueSum of 0 marks an unused slot, and such a slot must be called "---".
            // Comparing the two conditions checks both directions at once.
            EXPECT_EQ(parameter.valueSum == 0, std::string_view(parameter.name) == "---");
            // Adds 1 for a used slot and 0 for an unused one, so the expected total leaves out the
            // "---" slots.
            parameters += parameter.valueSum != 0;
            // Texts are indexed by the value itself and not by its distance from min, so a
            // parameter from 1 to 3 reads texts[1] to texts[3]. Parameters without texts skip the
            // loop.
            for (unsigned value = parameter.min; parameter.texts && value <= parameter.max; ++value)
                EXPECT_STRNE(parameter.texts[value], "") << parameter.name << ' ' << value;
        }
    }
    EXPECT_EQ(parameters, GetParam().parametersInAll);
    EXPECT_EQ(presets, GetParam().presetsInAll);
}

TEST_P(EffectTypes, HaveTheirOwnBanksAndStandInCategories)
{
    std::set<int> banks;
    // Both bytes form one key, so msb 1 with lsb 2 gives 258 and differs from msb 2 with lsb 1,
    // which gives 513.
    for (const BankSelect& bank : GetParam().banks)
        EXPECT_TRUE(banks.insert(bank.msb << 8 | bank.lsb).second) << int(bank.msb) << ' ' << int(bank.lsb);
    // The lowest type at which the following category may start. After a category starting at 3 it
    // is 4, so the starts must rise strictly; the last check then proves that the last category
    // starts at an existing type.
    unsigned next = 0;
    for (const EffectCategory& category : GetParam().categories) {
        EXPECT_GE(category.firstType, next) << category.name;
        EXPECT_STRNE(category.shortName, "");
        next = category.firstType + 1;
    }
    EXPECT_EQ(GetParam().categories[0].firstType, 0);
    EXPECT_LE(next, GetParam().types.size());
}

INSTANTIATE_TEST_SUITE_P(
    Blocks, EffectTypes,
    testing::Values(
        EffectBlock{"reverb", reverbTypeTable, reverbCategoryTable, reverbParameterSpecTable, 93, 43},
        EffectBlock{"chorus", chorusTypeTable, chorusCategoryTable, chorusParameterSpecTable, 223, 137},
        EffectBlock{"master", masterTypeTable, masterCategoryTable, masterParameterSpecTable, 102, 57},
        EffectBlock{"insertion", insertionTypeTable, insertionCategoryTable, insertionParameterSpecTable, 577, 290},
        EffectBlock{"insertion L", insertionLTypeTable, insertionLCategoryTable, insertionLParameterSpecTable, 23, 2}));

TEST(EffectPresets, GiveTheKnownSounds)
{
    // Drops the trailing zeros so that the lists below stay short, while zeros between other
    // values remain. The test for empty ends the loop if the preset is unknown or holds nothing
    // but zeros.
    const auto insertion = [](unsigned type, const char* preset) {
        std::vector<int> known = values(insertionParameterSpecTable[type], preset);
        while (!known.empty() && known.back() == 0)
            known.pop_back();
        return known;
    };
    EXPECT_EQ(values(reverbParameterSpecTable[1], "Basic"),
              (std::vector<int>{32, 10, 43, 13, 49, 29, 8, 7, 55, 0, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(insertion(17, "Basic"), (std::vector<int>{117, 63, 63, 63, 0, 63, 63}));
    EXPECT_EQ(insertion(21, "E Piano"), (std::vector<int>{126, 63, 63, 63, 0, 0, 63}));
    EXPECT_EQ(insertion(32, "Basic"), (std::vector<int>{106, 106, 2, 83, 83}));
    EXPECT_EQ(insertion(35, "High"), (std::vector<int>{145, 0, 127, 64, 1, 0, 1, 64}));
    EXPECT_EQ(insertion(36, "Follow"), (std::vector<int>{61, 0, 127, 64, 0, 0, 2, 64, 0, 0, 64}));
    EXPECT_EQ(insertion(37, "High"), (std::vector<int>{0, 0, 127, 64, 0, 0, 1, 64}));
    EXPECT_EQ(insertion(48, "Flat"), (std::vector<int>{48, 180, 30, 72, 180, 30, 72, 180, 30, 72, 180, 90, 180, 180}));
}

TEST(EffectPresets, KeepWhatTheirNamesPromise)
{
    constexpr unsigned delayTime = 0;
    // Each name passed here has to be a preset of chorus type 4, because an unknown one yields a
    // vector without an element 0.
    const auto delay = [](const char* preset) { return values(chorusParameterSpecTable[4], preset)[delayTime]; };
    EXPECT_LT(delay("Short"), delay("Basic"));
    EXPECT_LT(delay("Basic"), delay("Long"));
    EXPECT_LT(delay("Long"), delay("Very Long"));
}
