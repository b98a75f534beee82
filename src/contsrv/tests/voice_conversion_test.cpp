/*
 * Converts voice records of the previous format and compares the resulting models with known
 * values. Each test fills a Record with bytes at given positions and passes it with one of the
 * converter's methods to convertVoice, which returns the voice to look at. Reverb and arpeggio are
 * not part of that voice, so they are read from the other models of the same device. Tables hold
 * the cases where a value depends on others, such as envelopes, effects and controller
 * destinations.
 */
#include <cstring>

#include "contsrv/tests/conversion_device.h"

using namespace CMA;
using ContSrv::ContentConverter;

namespace {

// 312 bytes of common settings are followed by four elements of 159 bytes, together 948.
constexpr unsigned normalVoiceSize = 0x138 + 4 * 159;
// 265 bytes of common settings are followed by 73 keys of 50 bytes, together 3915.
constexpr unsigned drumVoiceSize = 0x109 + 73 * 50;
constexpr unsigned secondElement = 0x138 + 159;
// Key 72 is the last one, as they count from 0. It begins at 265 + 3600 = 3865 and ends with the
// record.
constexpr unsigned lastKey = 0x109 + 72 * 50;

} // namespace

TEST(VoiceConversion, GivesANormalVoiceItsSettings)
{
    ConversionDevice device;
    Record record(normalVoiceSize, {
                                       {0x00, {'A', '/', 'B', ':', 'C', ' ', ' ', ' ', ' ', ' '}},
                                       {0x0C, {4, 3}},      // category
                                       {0x34, {2, 30}},     // knob function, pan
                                       {0x53, {101}},       // volume
                                       {0xF4, {6, 0, 40}},  // controller set
                                       {0x10D, {12, 0, 2}}, // another one
                                       {0x11C, {3}},        // a destination of the LFO
                                       {0x63, {2}},         // insertion effects in parallel
                                       {0xB0, {7, 32}},     // the first insertion effect
                                       {0xD2, {5, 0}},      // the second one
                                       {secondElement, {1, 0, 0, 0, 5}},
                                       {secondElement + 0x19, {0x22}},                    // controller switches
                                       {secondElement + 0x1C, {15}},                      // delay in notes
                                       {secondElement + 0x2D, {80, 70, 60, 50, 1, 0x7F}}, // falling break points
                                       {secondElement + 0x8B, {1, 0, 1, 0x1C, 0, 0, 0, 70}},
                                   });
    auto& voice = device.convertVoice(&ContentConverter::convertNormalVoice, record);
    // Slash and colon become underscores, and the blanks that fill up the ten characters are
    // dropped.
    EXPECT_STREQ(voice.common.name.getString(), "A_B_C");
    {
        using namespace VoiceCommonParam8;
        // Destinations other than effect parameters move behind 64: 2 becomes 66 and the LFO's 3
        // becomes 67. The 40 becomes 72, which is 64 + 40 - 32, because the 32 parameters of the
        // two effects lie in front of it in the old numbering.
        EXPECT_EQ(valuesOf(voice.common.param8,
                           {kVoiceCategory1Main, kVoiceCategory1Sub, kVoiceCategory2Main, kKnobFunctionSelect, kPan,
                            kVolume, kControllerSet1Source, kControllerSet1Destination, kControllerSet6Source,
                            kControllerSet6Destination, kLfoBox1Destination, kNumberOfElement}),
                  (Values{15, 1, 16, 3, 30, 101, 6, 72, 12, 66, 67, 8}));
    }
    EXPECT_EQ(voice.insertion.param8.getValue(0), 2);
    const std::initializer_list<unsigned> types = {EffectParam16::kTypeMsb, EffectParam16::kTypeLsb};
    // The types 7/32 and 5/0 have other numbers on this device. The table of effects further down
    // has the same two pairs.
    EXPECT_EQ(valuesOf(voice.insertion.blocks[0].param16, types), (Values{5, 16}));
    EXPECT_EQ(valuesOf(voice.insertion.blocks[1].param16, types), (Values{3, 16}));

    using namespace VoiceElementParam8;
    auto& element = voice.elements[1];
    EXPECT_EQ(element.param16.getValue(0), 38);
    // The switches are bits: 0x22 sets the second and the sixth and leaves the first at 0. Larger
    // values are split into steps of 128, so the bytes 1 and 0x7F give an offset of 128 + 127 =
    // 255, and 1 and 0x1C give a frequency of 128 + 28 = 156. The delay is a number in a list of
    // notes and is translated, here from 15 to 10.
    EXPECT_EQ(valuesOf(element.param8,
                       {kElementAssign, kElementGroupNumber, kControlBox1Sw, kControlBox2Sw, kControlBox6Sw,
                        kKeyOnDelayTempo, kLevelScalingBreakPoint1, kLevelScalingBreakPoint2, kLevelScalingBreakPoint3,
                        kLevelScalingBreakPoint4, kLevelScalingOffset1, kEq1Frequency, kEq1Gain, kEq2Gain}),
              (Values{1, 1, 0, 1, 1, 10, 80, 70, 60, 50, 255, 156, 64, 70}));
    // The record has four elements but the voice has eight. The fifth must be switched off, or it
    // would sound along with the converted ones.
    EXPECT_EQ(voice.elements[4].param8.getValue(kElementAssign), 0);
    EXPECT_EQ(voice.elements[7].param8.getValue(kElementLevel), 127);
}

TEST(VoiceConversion, GivesADrumVoiceItsKeys)
{
    ConversionDevice device;
    Record record(drumVoiceSize, {
                                     {0x0C, {13, 2}},
                                     {0x5B, {77}},
                                     {0x109, {1, 0, 0, 0, 0, 0, 0, 10}},
                                     {0x109 + 0x12, {79}},
                                     {0x109 + 50, {1, 2, 0, 0, 0, 0, 1, 0}},
                                     {0x109 + 50 + 0x12, {5}}, // no output of this device
                                     {lastKey, {1, 1, 0, 0, 0, 0, 1, 0}},
                                     {lastKey + 0x13, {99}},
                                 });
    auto& voice = device.convertVoice(&ContentConverter::convertDrumVoice, record);
    EXPECT_EQ(voice.getVoiceType(), VoiceType_Drum);
    // Main category 13 becomes 12 and sub category 2 becomes 1, while the reverb send level of 77
    // is taken over. The number of elements is that of the keys.
    EXPECT_EQ(
        valuesOf(voice.common.param8, {VoiceCommonParam8::kVoiceCategory1Main, VoiceCommonParam8::kVoiceCategory1Sub,
                                       VoiceCommonParam8::kVoiceCategory2Main, VoiceCommonParam8::kInsEfReverbSendLevel,
                                       VoiceCommonParam8::kNumberOfElement}),
        (Values{12, 1, 12, 77, 73}));
    EXPECT_EQ(voice.elements[0].param16.getValue(0), 39);
    EXPECT_EQ(voice.elements[0].param8.getValue(VoiceElementParam8::kOutputSelect), 79);
    // This key and the last one have the same bytes 6 and 7 and differ in byte 1. The results 129
    // and 1 show that byte 1 takes part in choosing the waveform.
    EXPECT_EQ(voice.elements[1].param16.getValue(0), 129);
    // Output 5 is replaced by 0, while the 79 of the first key is kept.
    EXPECT_EQ(voice.elements[1].param8.getValue(VoiceElementParam8::kOutputSelect), 0);
    EXPECT_EQ(voice.elements[72].param16.getValue(0), 1);
    EXPECT_EQ(voice.elements[72].param8.getValue(VoiceElementParam8::kElementLevel), 99);
}

TEST(VoiceConversion, SkipsStepsOfAFilterEnvelopeThatChangeNothing)
{
    struct Case {
        unsigned char hold;
        std::array<unsigned char, 5> levels;
        Values times; // attack and decays, which are 11, 12 and 13 in the record
    };
    // Each time belongs to the step between two neighbouring levels. In the first case 10 to 10
    // makes the attack 0, 10 to 20 keeps 12, and 20 to 20 keeps 13 because it follows a movement.
    // A flat step at level 0 loses its time even behind a movement, as in the second and fourth
    // cases. Where no level differs at all, or with a hold of 1, the times stay as they are.
    const Case cases[] = {
        {0, {10, 10, 20, 20, 30}, {0, 12, 13}}, {0, {0, 5, 0, 0, 7}, {11, 12, 0}},  {0, {3, 3, 3, 3, 9}, {0, 0, 0}},
        {0, {5, 0, 0, 8, 9}, {11, 0, 13}},      {0, {3, 3, 3, 3, 3}, {11, 12, 13}}, {1, {3, 3, 3, 3, 9}, {11, 12, 13}},
    };
    ConversionDevice device;
    for (const Case& c : cases) {
        Record record(normalVoiceSize, {{secondElement + 0x67, {c.hold, 11, 12, 13, 14}}});
        // The levels take two bytes each and only one of them is set, so they are filled in one by
        // one at 0x6D, 0x6F and so on.
        for (unsigned i = 0; i < c.levels.size(); ++i)
            record.getPayload()[secondElement + 0x6D + 2 * i] = c.levels[i];
        auto& element = device.convertVoice(&ContentConverter::convertNormalVoice, record).elements[1];
        EXPECT_EQ(valuesOf(element.param8, {VoiceElementParam8::kFegAttackTime, VoiceElementParam8::kFegDecay1Time,
                                            VoiceElementParam8::kFegDecay2Time}),
                  c.times);
    }
}

TEST(VoiceConversion, FindsTheEffectsOfThisDevice)
{
    struct Case {
        std::array<unsigned char, 2> previousType;
        std::array<unsigned char, 8> previous; // parameters
        std::array<unsigned char, 2> type;
        std::vector<std::pair<unsigned, int>> parameters; // some, by number
    };
    // Parameters may change place, value or both. In the second row 51 moves from number 2 to 3,
    // and number 2 gets 20, which no old parameter supplies. In the third, 76 in number 1 becomes
    // 300 in number 2, so the unit differs too. In the fifth, 70 fills the numbers 6, 7 and 8 at
    // once. A type without a counterpart becomes 0/0.
    const Case cases[] = {
        {{7, 32}, {10, 20}, {5, 16}, {{1, 10}, {2, 20}}},                                   // the same parameters
        {{5, 0}, {50, 51, 52, 53}, {3, 16}, {{1, 50}, {2, 20}, {3, 51}, {4, 52}, {5, 53}}}, // in other places
        {{15, 0},
         {76, 36, 52, 7, 64, 6, 60},
         {13, 0},
         {{1, 16}, {2, 300}, {6, 6}, {7, 75}, {8, 60}, {12, 124}, {13, 180}}},
        {{15, 0}, {64, 15, 64, 55, 64, 0, 0}, {13, 0}, {{6, 41}, {7, 34}}}, // a tie, and the nearest
        {{10, 64}, {70, 71, 0, 64}, {7, 48}, {{1, 50}, {6, 70}, {7, 70}, {8, 70}, {9, 71}}},
        {{3, 16}, {1}, {0, 0}, {}}, // nothing like it
        {{99, 9}, {1}, {0, 0}, {}}, // never heard of
    };
    ConversionDevice device;
    for (const Case& c : cases) {
        Record record(normalVoiceSize, {{0xB0, {c.previousType[0], c.previousType[1]}}});
        // Rows with fewer than eight parameters are filled up with zeros by the language, so eight
        // values are written in each case.
        for (unsigned i = 0; i < c.previous.size(); ++i)
            record.getPayload()[0xB3 + 2 * i] = c.previous[i];
        auto& effect = device.convertVoice(&ContentConverter::convertNormalVoice, record).insertion.blocks[0].param16;
        EXPECT_EQ(valuesOf(effect, {EffectParam16::kTypeMsb, EffectParam16::kTypeLsb}), (Values{c.type[0], c.type[1]}));
        // Parameters count from 1 in the table, hence the subtraction. The types are cast to int
        // because an unsigned char would be printed as a character.
        for (const auto& [number, value] : c.parameters)
            EXPECT_EQ(effect.getValue(EffectParam16::kParameter1 + number - 1), value)
                << int{c.previousType[0]} << "/" << int{c.previousType[1]} << " " << number;
    }

    // A type with other parameters begins with its first preset.
    Record record(normalVoiceSize, {{0x67, {1, 48, 0, 1, 0, 1, 0, 1}}, {0x67 + 0x22, {90, 30}}});
    // The reverb of the voice ends up in the multi model, so the returned voice is not needed
    // here.
    device.convertVoice(&ContentConverter::convertNormalVoice, record);
    auto& reverb = device.models.getMultiModel().reverb;
    EXPECT_EQ(valuesOf(reverb.param16, {EffectParam16::kTypeMsb, EffectParam16::kTypeLsb}), (Values{1, 32}));
    // Type 1/48 becomes 1/32, whose parameters mean other things. None of the old values may come
    // through, so all sixteen are compared with preset 0 of the new type.
    for (unsigned i = EffectParam16::kParameter1; i <= EffectParam16::kParameter16; ++i)
        EXPECT_EQ(reverb.param16.getValue(i), reverb.specification.getPresetValue(i, 1, 32, 0));
    // The two levels behind the effect don't depend on its type and are kept.
    EXPECT_EQ(valuesOf(reverb.param8, {0, 1}), (Values{90, 30}));
}

TEST(VoiceConversion, LetsControllersMoveWhatTheyMovedBefore)
{
    const struct {
        std::array<unsigned char, 2> previousType;
        int previous; // parameter
        int now;      // 0 when it is gone
    } cases[] = {
        {{7, 32}, 5, 5},                                                       // the same parameters
        {{5, 0}, 1, 1},  {{5, 0}, 2, 3},  {{5, 0}, 4, 5},   {{5, 0}, 5, 0},    // a chorus
        {{15, 0}, 6, 1}, {{15, 0}, 1, 2}, {{15, 0}, 8, 0},  {{15, 0}, 16, 16}, // an equaliser
        {{9, 48}, 4, 5}, {{9, 48}, 6, 6}, {{9, 48}, 15, 0}, {{10, 64}, 1, 6},  // distortions
        {{11, 1}, 2, 3}, {{11, 1}, 3, 2}, {{11, 1}, 6, 0},                     // a pitch change
        {{11, 0}, 3, 0}, {{3, 16}, 1, 0},                                      // other parameters, and none
    };
    constexpr int otherDestinations = 3; // in front of those of the effects
    ConversionDevice device;
    for (const auto& [type, previous, now] : cases) {
        SCOPED_TRACE(testing::Message() << int{type[0]} << "/" << int{type[1]} << " " << previous);
        // Destinations count the 3 others first, then 16 parameters of the first effect and 16 of
        // the second. Parameter 5 is thus destination 8 for the first effect and 24 for the
        // second.
        const auto ofA = static_cast<unsigned char>(otherDestinations + previous);
        const auto ofB = static_cast<unsigned char>(ofA + 16);
        // Only the first effect gets the type of the case, so its controller follows the parameter
        // and the one for the second effect stays. For type 5/0 and parameter 2 the destinations
        // are 3 and 16 + 2 = 18.
        Record normal(normalVoiceSize, {{0xF6, {ofA}}, {0x10F, {ofB}}, {0xB0, {type[0], type[1]}}});
        auto& settings = device.convertVoice(&ContentConverter::convertNormalVoice, normal).common.param8;
        EXPECT_EQ(settings.getValue(VoiceCommonParam8::kControllerSet1Destination), now);
        EXPECT_EQ(settings.getValue(VoiceCommonParam8::kControllerSet6Destination), 16 + previous);

        // Here the second effect has the type, so the roles are swapped: the same case gives 2 and
        // 16 + 3 = 19.
        Record drums(drumVoiceSize, {{0xED, {ofA}}, {0x106, {ofB}}, {0xC9, {type[0], type[1]}}});
        auto& kit = device.convertVoice(&ContentConverter::convertDrumVoice, drums).common.param8;
        EXPECT_EQ(kit.getValue(VoiceCommonParam8::kControllerSet1Destination), previous);
        // A parameter that is gone has to give 0, without the 16 of the second effect. Otherwise
        // the controller would move the last parameter of the first one.
        EXPECT_EQ(kit.getValue(VoiceCommonParam8::kControllerSet6Destination), now ? 16 + now : 0);
    }
}

TEST(VoiceConversion, KeepsTheChosenArpeggio)
{
    const Record::Bytes types{0, 1, 0, 2, 0, 3, 0, 4, 0x40, 5}; // the last one is the user's own
    struct Case {
        unsigned char current;
        int selected;
        Values types;
    };
    // The current type is a number like those in the list. Number 3 is the third of them, so index
    // 2 is selected. Preset 5 is not in the list, whose 5 is a user's, so it takes the first place
    // as 6133 and index 0 is selected. The user's own type becomes 0.
    const Case cases[] = {{3, 2, {6127, 6129, 6130, 6131, 0}}, {5, 0, {6133, 6129, 6130, 6131, 0}}};
    ConversionDevice device;
    for (const Case& c : cases) {
        Record record(normalVoiceSize, {{0x14, {0, c.current, 1}}, {0x20, {2}}, {0x28, {1, 2}}, {0x2A, types}});
        device.convertVoice(&ContentConverter::convertNormalVoice, record);
        auto& arpeggio = device.models.getArpeggioModel();
        EXPECT_EQ(arpeggio.common.param8.getValue(ArpeggioCommonParam8::kIndex), c.selected);
        // The tempo's bytes 1 and 2 count in steps of 128: 128 + 2 = 130.
        EXPECT_EQ(arpeggio.common.param16.getValue(0), 130);
        EXPECT_EQ(valuesOf(arpeggio.parts[0].param8, {ArpeggioPartParam8::kSwitch, ArpeggioPartParam8::kQuantizeValue}),
                  (Values{1, 3}));
        EXPECT_EQ(valuesOf(arpeggio.parts[0].param16, {0, 1, 2, 3, 4}), c.types);
    }
}

TEST(VoiceConversion, MakesAVoiceOfAWaveform)
{
    ConversionDevice device;
    // The voice is named after the part behind the last colon, or after the whole path when there
    // is none.
    for (const auto& [path, name] : {std::pair{"Disk:samples:Piano", "Piano"}, {"Piano", "Piano"}}) {
        ContSrv::Data record;
        const unsigned short waveform = 12;
        const unsigned unused = 0;
        record.write(&waveform, 1);
        record.write(&unused, 1);
        record.writeBytes(path, std::strlen(path) + 1);
        auto& voice = device.convertVoice(&ContentConverter::convertSampleVoice, record);
        EXPECT_STREQ(voice.common.name.getString(), name);
        EXPECT_EQ(voice.elements[0].param16.getValue(0), 12);
        EXPECT_EQ(voice.elements[0].param8.getValue(VoiceElementParam8::kElementAssign), 1);
        EXPECT_EQ(voice.elements[1].param8.getValue(VoiceElementParam8::kElementAssign), 0);

        // Takes away the zero at the end of the path. Without it the path has no end within the
        // record, so the conversion must fail and leave its target empty.
        record.setUsedSize(record.getUsedSize() - 1);
        ContSrv::Data nothing;
        EXPECT_EQ(device.converter.convertSampleVoice(&record, &nothing), ContSrv::ContSrvResult_ReadError);
        EXPECT_EQ(nothing.getSize(), 0u);
    }
}
