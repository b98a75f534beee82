/*
 * Checks the links between the values of an effect block, where choosing a type, category or
 * preset changes the other selectors and loads parameter values. The nodes are used directly, with
 * null in place of a manager. Further tests count what an updater is told, switch the links off as
 * for loading, and read the display texts.
 */
#include <gtest/gtest.h>

#include "cma/models/effect_nodes.h"
#include "cma/tables/parameter_indexes.h"

using namespace CMA::EffectParam16;

namespace {

// Counts how often each parameter was sent, and the presets that were announced as a whole.
struct CountingUpdater : ModelSrv::ModelUpdater<unsigned short> {
    // Counts by index, so an expected 0 also catches values sent needlessly.
    void update(ModelSrv::ModelPart*, unsigned short, unsigned index) override { ++updates[index]; }
    void initialize(ModelSrv::ModelPart*) override { ++initializations; }

    std::array<unsigned, 21> updates = {};
    unsigned initializations = 0;
};

} // namespace

// A chorus block starts with type 11, bank select 03 00, which is the first type of category 3.
TEST(EffectParameterSpec, EachChoiceBringsTheOthersAlong)
{
    // Starting from type 11 with preset 2, choosing type 11 again resets the preset to 0, while
    // choosing category 3 again keeps it. Type 23 is refused and changes nothing, an unknown LSB
    // leads to type 0, and preset 99 is cut to 4.
    const struct {
        unsigned index;
        unsigned short value;
        std::array<unsigned short, 5> selectors; // MSB, LSB, type, category, preset
    } cases[] = {
        {kTypeLsb, 0x20, {3, 0x20, 13, 3, 0}},   {kTypeLsb, 0x99, {0, 0, 0, 0, 0}}, // no type has it
        {kTypeIndex, 5, {2, 0x10, 5, 2, 0}},     {kTypeIndex, 11, {3, 0, 11, 3, 0}},
        {kTypeIndex, 23, {3, 0, 11, 3, 2}}, // refused
        {kCategoryIndex, 4, {4, 0, 16, 4, 0}},   {kCategoryIndex, 3, {3, 0, 11, 3, 2}},
        {kTemplateNumber, 99, {3, 0, 11, 3, 4}},
    };
    for (const auto& [index, value, selectors] : cases) {
        CMA::ChorusNode chorus(nullptr, "chorus");
        chorus.initialize(false);
        // A preset other than 0 shows whether the choice under test keeps or resets it.
        chorus.param16.setValue(2, kTemplateNumber, false);
        chorus.param16.setValue(value, index, false);
        for (unsigned i = 0; i < selectors.size(); ++i)
            EXPECT_EQ(chorus.param16.getValue(i), selectors[i]) << "after " << value << " at " << index << ", " << i;

        const auto& preset = CMA::chorusParameterSpecTable[selectors[kTypeIndex]].presets[selectors[kTemplateNumber]];
        for (unsigned i = kParameter1; i < 21; ++i) {
            // Parameters that the type does not use are left out of the comparison.
            if (chorus.specification.isParamEnabled(i)) {
                EXPECT_EQ(chorus.param16.getValue(i), preset.values[i - kParameter1]);
            }
        }
    }
}

TEST(EffectParameterSpec, ANewPresetIsSentOnceValueByValue)
{
    CMA::BlockNode block(nullptr, nullptr);
    block.initialize(false);
    block.param16.setValue(12, kTypeIndex, false);
    CountingUpdater updater;
    // Added after the type is set, so that just the change of preset is counted.
    block.param16.addUpdater(&updater);
    block.param16.setValue(2, kTemplateNumber, true);
    for (unsigned i = 0; i < 21; ++i)
        EXPECT_EQ(updater.updates[i],
                  i == kTemplateNumber || (i >= kParameter1 && block.specification.isParamEnabled(i)));
    EXPECT_EQ(updater.initializations, 1u);
}

TEST(EffectParameterSpec, LoadedValuesStayAsTheyAre)
{
    CMA::ChorusNode chorus(nullptr, "chorus");
    chorus.initialize(false);
    // With the links on, preset 1 would overwrite the 7 and the new LSB would reset the preset.
    // Turning them on again must not catch up on this.
    chorus.specification.enableLink(false);
    for (const auto& [index, value] : {std::pair{kParameter1, 7}, {kTemplateNumber, 1}, {kTypeLsb, 0x20}})
        chorus.param16.setValue(value, index, false);
    chorus.specification.enableLink(true);
    EXPECT_EQ(chorus.param16.getValue(kParameter1), 7);
    EXPECT_EQ(chorus.param16.getValue(kTemplateNumber), 1);
}

TEST(EffectParameterSpec, ShowsNamesAndTimes)
{
    CMA::BlockNode block(nullptr, nullptr);
    const auto text = [&](unsigned index, unsigned context) {
        return std::string(block.specification.valueToString(index, context, ModelSrv::StringFormat_Void,
                                                             block.param16.getValue(index)));
    };
    block.param16.setValue(9, kTypeIndex, false);
    block.param16.setValue(125, kParameter1, false);
    EXPECT_EQ(text(kTypeIndex, 255), "Delay LR");
    // The stored value counts tenths of a millisecond: 125 is 12.5ms.
    EXPECT_EQ(text(kParameter1, 255), "12.5ms");
    block.param16.setValue(28, kTypeIndex, false);
    EXPECT_EQ(text(kCategoryIndex, 255), "Distortion");
    // Context 0 asks for the short name, 255 for the full one. The category was never set here; it
    // followed from type 28.
    EXPECT_EQ(text(kCategoryIndex, 0), "Dist");
}
