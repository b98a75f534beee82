#include <string>

#include <gtest/gtest.h>

#include "cma/tables/multi_tables.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tables/system_tables.h"
#include "cma/tables/voice_common_tables.h"

using namespace CMA;
using ModelSrv::StringFormat_Void;

namespace {

constexpr unsigned noContext = 255;

const ParamSpecInterface<unsigned char> systemSpec{systemParam8Spec};

struct VoiceType : ModelSrv::ModelPart {
    explicit VoiceType(unsigned char type) : ModelPart(nullptr, "type")
    {
        reserveValues(1, 1);
        copyMemory(&type, 0);
    }
};

unsigned char increased(unsigned index, unsigned char value)
{
    systemSpec.increase(nullptr, index, value);
    return value;
}

unsigned char decreased(unsigned index, unsigned char value)
{
    systemSpec.decrease(nullptr, index, value);
    return value;
}

} // namespace

TEST(ParameterSpec, StepsWithinTheRange)
{
    EXPECT_EQ(increased(SystemParam8::kMasterVolume, 126), 127);
    EXPECT_EQ(increased(SystemParam8::kMasterVolume, 127), 127);
    EXPECT_EQ(decreased(SystemParam8::kMasterNoteShift, 41), 40);
    EXPECT_EQ(decreased(SystemParam8::kMasterNoteShift, 40), 40);
}

TEST(ParameterSpec, CorrectsToTheNearerEnd)
{
    const auto corrected = [](unsigned index, unsigned char value) {
        EXPECT_TRUE(systemSpec.correct(nullptr, index, value));
        return value;
    };
    EXPECT_EQ(corrected(SystemParam8::kMasterVolume, 200), 127);
    EXPECT_EQ(corrected(SystemParam8::kMasterNoteShift, 3), 40);
    EXPECT_EQ(corrected(SystemParam8::kMasterNoteShift, 64), 64);
}

TEST(ParameterSpec, FindsValuesByTheirTexts)
{
    unsigned i = 99;
    EXPECT_TRUE(systemSpec.indexFromString(SystemParam8::kLocalSwitch, noContext, StringFormat_Void, "on", i));
    EXPECT_EQ(i, 1u);
    EXPECT_FALSE(systemSpec.indexFromString(SystemParam8::kLocalSwitch, noContext, StringFormat_Void, "On", i));
    EXPECT_FALSE(systemSpec.indexFromString(SystemParam8::kMasterVolume, noContext, StringFormat_Void, "1", i));
    EXPECT_EQ(i, 1u);

    unsigned char value = 0;
    EXPECT_TRUE(
        systemSpec.valueFromString(SystemParam8::kMasterNoteShift, noContext, StringFormat_Void, "+0semi", value));
    EXPECT_EQ(value, 64);
    EXPECT_STREQ(systemSpec.valueToString(SystemParam8::kMasterNoteShift, noContext, StringFormat_Void, 40), "-24semi");
}

TEST(ParameterSpec, WalksAndAcceptsOnlyAllowedValues)
{
    constexpr unsigned receiveChannel = PartParam8::kReceiveChannel;
    const ParamSpecInterface<unsigned char> partSpec{multiPartParam8Spec};
    unsigned char value = 15;
    partSpec.increase(nullptr, receiveChannel, value);
    EXPECT_EQ(value, 127);
    EXPECT_STREQ(partSpec.valueToString(receiveChannel, noContext, StringFormat_Void, value), "off");
    partSpec.increase(nullptr, receiveChannel, value);
    EXPECT_EQ(value, 127);
    partSpec.decrease(nullptr, receiveChannel, value);
    EXPECT_EQ(value, 15);

    value = 60;
    EXPECT_FALSE(partSpec.correct(nullptr, receiveChannel, value));
    EXPECT_EQ(value, 60);
    EXPECT_STREQ(partSpec.valueToString(receiveChannel, noContext, StringFormat_Void, value), "");
}

TEST(ParameterSpec, ReadsTheTableOfTheVoiceType)
{
    constexpr unsigned noteShift = 6; // only normal voices have one
    ParamSpecTableInterface<unsigned char> commonSpec{voiceCommonParam8SpecTable};
    EXPECT_TRUE(commonSpec.isParamEnabled(noteShift));

    const VoiceType drum(1);
    commonSpec.bindSelector(&drum);
    EXPECT_FALSE(commonSpec.isParamEnabled(noteShift));
    EXPECT_STREQ(commonSpec.getName(noteShift), "--");

    const VoiceType unknown(2);
    commonSpec.bindSelector(&unknown);
    EXPECT_TRUE(commonSpec.isParamEnabled(noteShift));
}
