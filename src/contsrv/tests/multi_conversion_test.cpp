#include "contsrv/tests/conversion_device.h"

using namespace CMA;
using ContSrv::ContentConverter;

namespace {

constexpr unsigned performanceSize = 0x303 + 2 * 8;
constexpr unsigned mixingSize = 0x5BB + 2 * 8;
constexpr unsigned thirdPart = 0x16D + 2 * 58;
constexpr unsigned switches = 31; // of a part: bit 0 itself, bit 1 its arpeggio

} // namespace

TEST(MultiConversion, MakesAMultiOfAPerformance)
{
    ConversionDevice device;
    Record record(performanceSize,
                  {
                      {0x00, {'L', 'a', 'y', 'e', 'r', ' ', ' ', ' ', ' ', ' '}},
                      {0x0C, {2}},
                      {0x14, {0, 3, 1}},
                      {0x2A, {0, 1, 0, 2, 0, 3}},
                      {0x45, {21, 22}},
                      {0x5F, {2}},
                      {0x60, {0, 0x20, 0, 4}}, // the third part and the first audio input use the insertion effects
                      {0x65, {1, 32}},
                      {0xAE, {7, 32, 0, 9}},
                      {0xF2, {70, 4, 7, 1, 60, 54, 7, 0, 64, 14, 7, 0, 64, 50, 7, 0, 64, 28, 7, 0}},
                      {0x106, {2, 24, 1, 0}},
                      {0x106 + 0x22, {1}},
                      {thirdPart, {63, 8, 100, 9}},
                      {thirdPart + 0x10, {8, 3}},
                      {thirdPart + switches, {0x16, 0x2A, 0x01, 50}},
                      {thirdPart + 0x2E, {1, 0}},
                      {0x303, {1, 99, 64, 0, 0, 0, 0, 112}},
                  });
    auto& multi = device.convertMulti(&ContentConverter::convertPerformance, record);
    EXPECT_STREQ(multi.common.name.getString(), "Layer");
    EXPECT_EQ(valuesOf(multi.common.param8, {0, 1, MultiCommonParam8::kAssignableKnob1Value, 40}),
              (Values{5, 11, 21, 2}));
    EXPECT_EQ(valuesOf(multi.reverb.param16, {EffectParam16::kTypeMsb, EffectParam16::kTypeLsb}), (Values{1, 48}));
    EXPECT_EQ(valuesOf(multi.insertion.blocks[0].param16, {EffectParam16::kTypeLsb, EffectParam16::kParameter1}),
              (Values{16, 9}));
    // The first band peaks below 63 Hz, and no band is above the one before.
    EXPECT_EQ(valuesOf(multi.masterEq.param8,
                       {MasterEqParam8::kEqGain1, MasterEqParam8::kEqFrequency1, MasterEqParam8::kEqShape1,
                        MasterEqParam8::kEqFrequency2, MasterEqParam8::kEqFrequency3, MasterEqParam8::kEqFrequency5}),
              (Values{70, 4, 1, 54, 14, 28}));
    EXPECT_EQ(valuesOf(multi.masterEffect.param16, {EffectParam16::kTypeLsb, EffectParam16::kParameter1}),
              (Values{72, 128}));
    EXPECT_EQ(multi.masterEffect.param8.getValue(0), 1);

    using namespace PartParam8;
    auto& part = multi.parts[2];
    EXPECT_EQ(valuesOf(part.voice, {0, 1, 2}), (Values{63, 8, 100}));
    EXPECT_EQ(part.eq.param8.getValue(PartEqParam8::kEqLowFrequency), 128);
    EXPECT_EQ(valuesOf(part.param8, {kPartSwitch, kReceiveChannel, kDetune, kReceiveControlChange, kReceiveBankSelect,
                                     kReceiveProgramChange, kReceivePan, kReceiveSustainSostenute, kReceiveMw,
                                     kReceiveFc2, kAegSustainLevel, kInsertionSwitch}),
              (Values{0, 2, 0x83, 1, 0, 1, 1, 1, 1, 1, 50, 1}));
    EXPECT_EQ(multi.parts[1].param8.getValue(kInsertionSwitch), 0);
    EXPECT_EQ(valuesOf(multi.audioInputParts[0].param8, {0, 1, 6, 7}), (Values{1, 99, 112, 1}));

    auto& arpeggio = device.models.getArpeggioModel();
    EXPECT_EQ(valuesOf(arpeggio.common.param8, {ArpeggioCommonParam8::kSwitch, ArpeggioCommonParam8::kIndex}),
              (Values{1, 2}));
    EXPECT_EQ(valuesOf(arpeggio.parts[2].param16, {0, 1, 2}), (Values{6127, 6129, 6130}));
    EXPECT_EQ(arpeggio.parts[2].param8.getValue(ArpeggioPartParam8::kSwitch), 1);
    EXPECT_EQ(arpeggio.parts[1].param8.getValue(ArpeggioPartParam8::kSwitch), 0);
}

TEST(MultiConversion, MakesAMultiOfAMixing)
{
    ConversionDevice device;
    constexpr unsigned lastPart = 0x16D + 15 * 58;
    Record record(mixingSize, {
                                  {0x00, {'S', 'o', 'n', 'g'}},
                                  {0x28, {1, 2}},
                                  {0x34, {5}},
                                  {0x106, {14, 0}}, // a master effect that this device does not have
                                  {0x106 + 0x22, {1}},
                                  {0x16D + 3, {16}},
                                  {lastPart - 58 + 0x1E, {127}},
                                  {lastPart + 3, {15}},
                                  {lastPart + 0x1E, {1}}, // no output of this device
                                  {0x5BB + 8, {2, 98}},
                              });
    auto& multi = device.convertMulti(&ContentConverter::convertMixing, record);
    EXPECT_STREQ(multi.common.name.getString(), "Song");
    EXPECT_EQ(valuesOf(multi.common.param8, {0, 1, 2, 3, 24}), (Values{7, 0, 3, 64, 40}));
    EXPECT_EQ(multi.masterEffect.param8.getValue(0), 0);
    const std::vector<unsigned> asked{PartParam8::kPartSwitch, PartParam8::kReceiveChannel, PartParam8::kOutputSelect};
    EXPECT_EQ(valuesOf(multi.parts[0].param8, asked), (Values{1, 127, 0}));
    EXPECT_EQ(valuesOf(multi.parts[14].param8, asked), (Values{1, 0, 127}));
    EXPECT_EQ(valuesOf(multi.parts[15].param8, asked), (Values{1, 15, 0}));
    EXPECT_EQ(valuesOf(multi.audioInputParts[1].param8, {0, 1}), (Values{2, 98}));
    EXPECT_EQ(device.models.getArpeggioModel().common.param16.getValue(0), 90);
}

// At most four arpeggios play at a time. Those of a multi must not count when the next voice is converted.
TEST(MultiConversion, LeavesTheNextVoiceItsArpeggio)
{
    ConversionDevice device;
    Record mixing(mixingSize);
    for (unsigned part = 1; part < 5; ++part)
        mixing.getPayload()[0x16D + part * 58 + switches] = 2;
    device.convertMulti(&ContentConverter::convertMixing, mixing);
    EXPECT_EQ(device.models.getArpeggioModel().parts[4].param8.getValue(ArpeggioPartParam8::kSwitch), 1);
    device.models.getArpeggioModel().initialize(false, false, false);

    Record voice(0x138 + 4 * 159, {{0x16, {1}}});
    device.convertVoice(&ContentConverter::convertNormalVoice, voice);
    EXPECT_EQ(device.models.getArpeggioModel().parts[0].param8.getValue(ArpeggioPartParam8::kSwitch), 1);
}

TEST(SystemConversion, TakesOverTheSettings)
{
    struct Case {
        ConversionDevice::Conversion conversion;
        unsigned size;
        unsigned bulk, masterEq, masterEffect, sequencer;
    };
    const Case cases[] = {
        {&ContentConverter::convertSystemSetup, 0x614, 0x4C6, 0xCC, 0xE0, 0x4E5},
        {&ContentConverter::convertAlternateSystemSetup, 0x221, 0xF3, 0x9C, 0xB0, 0x112},
    };
    ConversionDevice device;
    for (const Case& c : cases) {
        Record record(c.size, {
                                  {0x60, {100, 70, 0x10, 0x03, 0x0F, 0x01}},
                                  {0x60 + 0x10, {0x41}},
                                  {0x60 + 0x1F, {4}},
                                  {0x60 + 0x31, {96}},
                                  {c.bulk, {1, 17}},
                                  {c.masterEq, {70, 4, 7, 1}},
                                  {c.masterEffect, {14, 64}},
                                  {c.sequencer, {1, 1}},
                                  {c.size - 1, {2}},
                              });
        ContSrv::Data content = device.convert(c.conversion, record);
        ASSERT_TRUE(readSystemContent(content, device.models));
        auto& system = device.models.getSystemModel();
        using namespace SystemParam8;
        EXPECT_EQ(valuesOf(system.system.param8, {kMasterVolume, kMasterNoteShift, 9, 10, 15, kPowerOnMode, kFsAssign,
                                                  kReceiveBulk, kDeviceNumber, 44}),
                  (Values{100, 70, 1, 0, 1, 0, 88, 1, 17, 1}));
        EXPECT_EQ(system.system.param16.getValue(0), 0x3F1);
        EXPECT_EQ(valuesOf(system.master.eq.param8, {0, 1, 2, 3}), (Values{70, 4, 7, 1}));
        EXPECT_EQ(valuesOf(system.master.effect.param16, {0, 1}), (Values{12, 64}));
        EXPECT_EQ(valuesOf(system.sequencer.param8, {0, 1}), (Values{1, 1}));
        EXPECT_STREQ(system.microTunings[0].name.getString(), "Init Tuning 1");
        EXPECT_STREQ(system.microTunings[7].name.getString(), "Init Tuning 8");
    }
}
