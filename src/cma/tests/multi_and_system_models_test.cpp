/*
 * Checks the rules that the multi and system models keep by themselves, with no updaters attached
 * by the tests. Values are set directly, mostly without notification, and read back as numbers or
 * as display texts. The cases cover limits that depend on another parameter, gaps in a range of
 * values, steps across program banks and the defaults after initialize.
 */
#include <gtest/gtest.h>

#include "cma/models/multi_parameter_model.h"
#include "cma/models/system_parameter_model.h"
#include "cma/tables/parameter_indexes.h"

using PartNode = CMA::MultiParameterModel::PartNode;

namespace {

// The text comes from the specification, which is given the index as well as the value, so
// parameters in one block can have different texts for the same number.
std::string text(const ModelSrv::ModelParameters<unsigned char>& parameters, unsigned index,
                 ModelSrv::StringFormat format = ModelSrv::StringFormat_Void)
{
    return parameters.getSpecification().valueToString(index, 255, format, parameters.getValue(index));
}

struct MultiModel : testing::Test {
    // Must come before the model, which gets its address and is destroyed before it.
    EvtSrv::EventPortManager manager;
    CMA::MultiParameterModel model{&manager};
};

} // namespace

TEST_F(MultiModel, AtMostEightPartsUseTheInsertionEffects)
{
    const auto set = [&](unsigned part, unsigned char on) {
        model.parts[part].param8.setValue(on, CMA::PartParam8::kInsertionSwitch, true);
    };
    const auto isOn = [&](unsigned part) {
        return model.parts[part].param8.getValue(CMA::PartParam8::kInsertionSwitch) == 1;
    };
    // A second time, too, when some are on already.
    for (int round = 0; round < 2; ++round) {
        // In the second round parts 0 to 2 and 4 to 8 are on. Switching part 3 on while part 8
        // still counts would make it the ninth, so initialize has to cope with the old switches to
        // arrive at parts 0 to 7 again.
        model.initialize(false);
        for (unsigned part = 0; part < 16; ++part)
            EXPECT_EQ(isOn(part), part < 8);
        set(8, 1);
        // Eight parts are on already, so the ninth is refused.
        EXPECT_FALSE(isOn(8));
        set(3, 9);
        // 9 is not a valid "on". It leaves part 3 off and frees one place, which part 8 then
        // takes; part 9 finds none left.
        EXPECT_FALSE(isOn(3));
        set(8, 1);
        set(9, 1);
        EXPECT_TRUE(isOn(8));
        EXPECT_FALSE(isOn(9));
    }
}

TEST_F(MultiModel, PartsStepThroughTheBanks)
{
    struct Program {
        unsigned char msb;
        unsigned char lsb;
        unsigned char number;
        bool operator==(const Program&) const = default;
    };
    // Being constexpr, both names can be read in the lambdas without a capture, and only lambdas
    // without captures convert to the function pointer in the table.
    constexpr bool all = true;
    constexpr bool cross = true;
    // With crossing, 126 + 5 = 131 goes 3 programs into the next bank, and 2 - 5 = -3 ends at 125
    // in the one before. Bank 63/40 stops at 31. Stepping on from 0/0/127 by 2 starts bank 63/32
    // at program 0. A bank step keeps the program if the new bank has it, otherwise limits it: 20
    // becomes 15 in 63/60.
    const struct {
        Program before;
        bool (*step)(PartNode&);
        Program after;
    } cases[] = {
        {{63, 0, 126}, [](PartNode& part) { return part.incrementProgramNumber(5, !all, cross); }, {63, 1, 3}},
        {{63, 1, 2}, [](PartNode& part) { return part.decrementProgramNumber(5, !all, cross); }, {63, 0, 125}},
        {{63, 40, 30}, [](PartNode& part) { return part.incrementProgramNumber(5, !all, !cross); }, {63, 40, 31}},
        {{63, 40, 30}, [](PartNode& part) { return part.incrementProgramNumber(5, !all, cross); }, {63, 40, 31}},
        {{0, 0, 127}, [](PartNode& part) { return part.incrementProgramNumber(2, !all, cross); }, {63, 32, 0}},
        {{63, 0, 0}, [](PartNode& part) { return part.decrementProgramNumber(1, !all, cross); }, {63, 0, 0}},
        {{63, 40, 20}, [](PartNode& part) { return part.incrementBankSelect(!all, true); }, {63, 40, 20}},
        {{63, 40, 20}, [](PartNode& part) { return part.incrementBankSelect(all, true); }, {63, 60, 15}},
        {{63, 40, 20}, [](PartNode& part) { return part.decrementBankSelect(all, true); }, {63, 32, 20}},
        {{1, 2, 20}, [](PartNode& part) { return part.incrementProgramNumber(1, all, cross); }, {1, 2, 20}},
    };
    PartNode& part = model.parts[4];
    for (const auto& [before, step, after] : cases) {
        part.voice.setValue(before.msb, CMA::PartVoice::kBankSelectMsb, false);
        part.voice.setValue(before.lsb, CMA::PartVoice::kBankSelectLsb, false);
        part.voice.setValue(before.number, CMA::PartVoice::kProgramNumber, false);
        // A step reports whether it moved, so the rows with equal before and after values expect
        // false.
        EXPECT_EQ(step(part), before != after);
        EXPECT_EQ((Program{part.voice.getValue(0), part.voice.getValue(1), part.voice.getValue(2)}), after)
            << "from " << int{before.msb} << '/' << int{before.lsb} << ' ' << int{before.number};
    }

    unsigned char msb = 5, lsb = 6, program = 100;
    part.voice.setValue(63, CMA::PartVoice::kBankSelectMsb, false);
    part.voice.setValue(40, CMA::PartVoice::kBankSelectLsb, false);
    // The arguments are corrected in place: 5/6 comes out as 63/40, the bank the part holds, and
    // program 100 is cut to 31, the last one there.
    part.correctBankSelAndProgramNum(msb, lsb, program, all);
    EXPECT_EQ((Program{msb, lsb, program}), (Program{63, 40, 31}));
}

TEST_F(MultiModel, RangesAndTextsDependOnOtherValues)
{
    model.initialize(false);
    auto& part = model.parts[2];
    // After initialize, this part listens on the channel with its own index.
    EXPECT_EQ(part.param8.getValue(CMA::PartParam8::kReceiveChannel), 2);
    part.param8.setValue(127, CMA::PartParam8::kOutputSelect, false);
    EXPECT_EQ(text(part.param8, CMA::PartParam8::kOutputSelect), "L&R");
    part.voice.setValue(32, CMA::PartVoice::kBankSelectLsb, false);
    // Only the bank was changed between the two texts; the output was not set again.
    EXPECT_EQ(text(part.param8, CMA::PartParam8::kOutputSelect), "drum");
    part.voice.setValue(127, CMA::PartVoice::kProgramNumber, false);
    // Programs are shown from 1, so 127 reads as 128. The second form counts in groups of 16: 127
    // = 7 * 16 + 15, the eighth letter and the sixteenth place.
    EXPECT_EQ(text(part.voice, CMA::PartVoice::kProgramNumber, ModelSrv::StringFormat_WithUnit), "128(H16)");

    constexpr unsigned output = CMA::AudioInputPartParam8::kOutputSelect;
    for (const auto& [input, last] : {std::pair{0u, 112}, {1u, 79}}) {
        auto& param8 = model.audioInputParts[input].param8;
        param8.setValue(79, output, false);
        param8.setValue(80, output, false); // refused
        param8.increase(output, false);
        // The first input jumps over the gap from 79 to 112. For the second one 79 is the end, so
        // increase leaves it there.
        EXPECT_EQ(param8.getValue(output), last);
    }

    auto& common = model.common.param8;
    for (const auto& [main, subMax] : {std::pair{5, 11}, {4, 3}}) {
        // The main value goes first because it sets the limit for the other: 99 is cut to 11 under
        // 5, but to 3 under 4.
        common.setValue(main, 0, false);
        common.setValue(99, 1, false);
        EXPECT_EQ(common.getValue(1), subMax);
    }

    auto& eq = model.masterEq.param8;
    eq.setValue(5, CMA::MasterEqParam8::kEqFrequency1, false);
    eq.setValue(1, CMA::MasterEqParam8::kEqShape1, false);
    // Changing the shape does not touch a frequency that is already stored. The new minimum
    // applies from the next set on, where 6 becomes 10.
    EXPECT_EQ(eq.getValue(CMA::MasterEqParam8::kEqFrequency1), 5);
    eq.setValue(6, CMA::MasterEqParam8::kEqFrequency1, false);
    EXPECT_EQ(eq.getValue(CMA::MasterEqParam8::kEqFrequency1), 10);

    // The second byte is the frequency, and the zeros after it include the shape. The model still
    // has shape 1 when this block arrives, so 4 survives only if it is judged by the shape in the
    // same block.
    unsigned char shelf[18] = {64, 4};
    eq.deserialize(shelf, ModelSrv::ModelPartIndex_All, &model, false);
    EXPECT_EQ(eq.getValue(CMA::MasterEqParam8::kEqFrequency1), 4);
}

TEST(SystemParameterModel, StartsWithItsDefaults)
{
    EvtSrv::EventPortManager manager;
    CMA::SystemParameterModel model(&manager);
    model.initialize(false);
    // The names count from 1, so index 2 holds number 3.
    EXPECT_STREQ(model.microTunings[2].name.getString(), "Init Tuning 3");
    // The blank name has a full eight spaces; it is not an empty string.
    EXPECT_STREQ(model.quickSetups[1].name.getString(), "        ");
    const unsigned char defaults[3][4] = {{0, 2, 0, 0}, {1, 2, 0, 1}, {1, 0, 1, 0}};
    for (unsigned setup = 0; setup < 3; ++setup)
        for (unsigned index = 0; index < 4; ++index)
            EXPECT_EQ(model.quickSetups[setup].param8.getValue(index), defaults[setup][index]);
    EXPECT_EQ(model.master.effect.param16.getValue(CMA::EffectParam16::kTypeMsb), 8);
    EXPECT_EQ(model.master.effect.param16.getValue(CMA::EffectParam16::kTypeLsb), 0x20);

    constexpr unsigned channel = CMA::SystemParam8::kBasicReceiveChannel;
    auto& system = model.system.param8;
    system.setValue(16, channel, false);
    system.setValue(17, channel, false); // refused
    EXPECT_EQ(text(system, channel), "omni");
    system.increase(channel, false);
    // The 17 left 16 in place, and increase steps over the refused value to the next one allowed.
    EXPECT_EQ(text(system, channel), "off");
}
