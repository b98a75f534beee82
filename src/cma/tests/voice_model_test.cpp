#include <gtest/gtest.h>

#include "cma/models/voice_parameter_model.h"
#include "cma/tables/parameter_indexes.h"

using namespace CMA::VoiceElementParam8;

namespace {

struct VoiceModel : testing::Test {
    EvtSrv::EventPortManager manager;
    CMA::VoiceParameterModel voice{&manager, 5};
};

} // namespace

TEST_F(VoiceModel, StartsAsItsTypeDoes)
{
    voice.initialize(CMA::VoiceType_Normal);
    EXPECT_STREQ(voice.common.name.getString(), "Initialized Voice");
    EXPECT_EQ(voice.common.param8.getValue(CMA::VoiceCommonParam8::kNumberOfElement), 8);
    for (unsigned element = 0; element < 8; ++element) {
        EXPECT_EQ(voice.elements[element].param8.getValue(kElementAssign), element == 0);
        EXPECT_EQ(voice.elements[element].param8.getValue(kLevelScalingBreakPoint4), 72);
        EXPECT_EQ(voice.elements[element].param16.getValue(0), 1);
    }
    EXPECT_EQ(voice.elements[8].param16.getValue(0), 0);

    voice.initialize(CMA::VoiceType_Drum);
    EXPECT_STREQ(voice.common.name.getString(), "Initialized Drum");
    EXPECT_EQ(voice.common.param8.getValue(CMA::VoiceCommonParam8::kNumberOfElement), 73);
    for (auto& key : voice.elements) {
        EXPECT_EQ(key.param8.getValue(kElementAssign), 1);
        EXPECT_EQ(key.param16.getValue(0), 1762);
    }
}

TEST_F(VoiceModel, ElementValuesRespectEachOther)
{
    const struct {
        bool ordered;
        unsigned char eqType;
        unsigned index;
        unsigned char value;
        unsigned char stored;
    } cases[] = {
        {true, 0, kLevelScalingBreakPoint1, 50, 47},
        {true, 0, kLevelScalingBreakPoint2, 30, 37},
        {true, 0, kLevelScalingBreakPoint2, 60, 59},
        {true, 0, kFilterCutoffScalingBreakPoint3, 80, 71},
        {true, 0, kFilterCutoffScalingBreakPoint4, 20, 61},
        {false, 0, kLevelScalingBreakPoint2, 30, 30},
        {true, 0, kEq1Frequency, 200, 182},
        {true, 1, kEq1Frequency, 60, 83},
        {true, 2, kEq1Frequency, 200, 200},
        {true, 0, kFilterType, 20, 4}, // no filter has it
    };
    for (const auto& [ordered, eqType, index, value, stored] : cases) {
        voice.initialize(CMA::VoiceType_Normal);
        auto& param8 = voice.elements[3].param8;
        param8.changeCorrectType(ordered);
        param8.setValue(eqType, kEqType, false);
        param8.setValue(value, index, false);
        EXPECT_EQ(param8.getValue(index), stored) << int{value} << " at " << index;
    }

    // Even when the next break point leaves no room below it.
    auto& param8 = voice.elements[20].param8;
    param8.setValue(40, kLevelScalingBreakPoint1, false);
    EXPECT_EQ(param8.getValue(kLevelScalingBreakPoint1), 0);
}

TEST_F(VoiceModel, AParametricEqualizerStartsAtItsOwnFrequency)
{
    voice.initialize(CMA::VoiceType_Normal);
    auto& param8 = voice.elements[3].param8;
    EXPECT_EQ(param8.getDefault(kEq1Frequency), 54);
    param8.setValue(1, kEqType, false);
    EXPECT_EQ(param8.getDefault(kEq1Frequency), 157);
    voice.initialize(CMA::VoiceType_Normal);
    EXPECT_EQ(param8.getValue(kEq1Frequency), 54) << "the initial voice has two bands";
}

TEST_F(VoiceModel, RangesDependOnTheTypeAndTheCategory)
{
    using namespace CMA::VoiceCommonParam8;
    auto& common = voice.common.param8;
    for (const auto& [type, last] : {std::pair{CMA::VoiceType_Normal, 101}, {CMA::VoiceType_Drum, 67}}) {
        voice.initialize(type);
        common.setValue(32, kControllerSet1Destination, false);
        common.increase(kControllerSet1Destination, false);
        EXPECT_EQ(common.getValue(kControllerSet1Destination), 65);
        for (const unsigned char value : {40, last, last + 1})
            common.setValue(value, kControllerSet1Destination, false);
        EXPECT_EQ(common.getValue(kControllerSet1Destination), last);
    }
    for (const auto& [main, subMax] : {std::pair{0, 5}, {4, 4}, {16, 0}}) {
        common.setValue(main, kVoiceCategory2Main, false);
        common.setValue(99, kVoiceCategory2Sub, false);
        EXPECT_EQ(common.getValue(kVoiceCategory2Sub), subMax);
    }

    voice.initialize(CMA::VoiceType_Normal);
    const auto& elements = voice.elements[0].param8.getSpecification();
    EXPECT_STREQ(elements.valueToString(kFilterType, 255, ModelSrv::StringFormat_Void, 14), "DualLPF");
    EXPECT_STREQ(elements.valueToString(kFilterType, 0, ModelSrv::StringFormat_Void, 14), "D LPF");
}
