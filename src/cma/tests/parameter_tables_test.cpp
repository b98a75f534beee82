#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "cma/tables/additional_tables.h"
#include "cma/tables/arpeggio_tables.h"
#include "cma/tables/multi_tables.h"
#include "cma/tables/part_and_voice_settings.h"
#include "cma/tables/system_tables.h"
#include "cma/tables/voice_common_tables.h"
#include "cma/tables/voice_element_tables.h"
#include "cma/tables/waveform_tables.h"

using namespace CMA;

namespace {

// Parameters that lie at one address as bits of it, from the first to the last index.
struct Shared {
    unsigned first;
    unsigned last;
};

struct Parameter {
    std::string name;
    unsigned long valueSum;
    std::vector<unsigned long> values; // the allowed ones, or the least and the greatest
    unsigned long initial;
    bool countsItsRange;
    bool hasEveryText;
};

struct Table {
    const char* name;
    unsigned present; // how many of its parameters exist
    std::vector<Parameter> parameters;
    std::vector<AddressTable> addresses;
    std::vector<Shared> shared;
};

void PrintTo(const Table& table, std::ostream* out)
{
    *out << table.name;
}

template <class T> Parameter described(const ParamSpec<T>& spec)
{
    Parameter parameter{spec.name, spec.valueSum, {spec.min, spec.max}, spec.initial, true, true};
    if (spec.values)
        parameter.values.assign(spec.values, spec.values + spec.valueSum);
    else
        parameter.countsItsRange = spec.valueSum == std::min(spec.max - spec.min + 1ul, 0xFFFFFFFFul);
    for (unsigned i = 0; spec.texts && i < spec.valueSum; ++i) {
        const char* text = spec.texts[spec.values ? i : spec.min + i];
        parameter.hasEveryText = parameter.hasEveryText && text && *text;
    }
    return parameter;
}

template <class T, std::size_t count>
Table table(const char* name, unsigned present, const Specs<T, count>& specs, std::vector<AddressTable> addresses = {},
            std::vector<Shared> shared = {})
{
    std::vector<Parameter> parameters;
    for (const ParamSpec<T>& spec : specs)
        parameters.push_back(described(spec));
    return {name, present, parameters, addresses, shared};
}

bool mayShare(const std::vector<Shared>& shared, unsigned one, unsigned other)
{
    return std::ranges::any_of(shared, [=](Shared group) { return group.first <= one && other <= group.last; });
}

class ParameterTable : public testing::TestWithParam<Table> {};

} // namespace

TEST_P(ParameterTable, HasSoundParameters)
{
    unsigned present = 0;
    for (const Parameter& parameter : GetParam().parameters) {
        SCOPED_TRACE(parameter.name);
        if (parameter.valueSum == 0) {
            EXPECT_EQ(parameter.name, "--");
            continue;
        }
        ++present;
        const std::vector<unsigned long>& values = parameter.values;
        EXPECT_NE(parameter.name, "");
        EXPECT_NE(parameter.name, "--");
        EXPECT_TRUE(std::ranges::is_sorted(values));
        EXPECT_LE(values.front(), parameter.initial);
        EXPECT_GE(values.back(), parameter.initial);
        EXPECT_TRUE(parameter.countsItsRange);
        EXPECT_TRUE(parameter.hasEveryText);
    }
    EXPECT_EQ(present, GetParam().present);
}

TEST_P(ParameterTable, HasAnAddressForEachParameterAlone)
{
    for (const AddressTable& addresses : GetParam().addresses) {
        ASSERT_EQ(addresses.size(), GetParam().parameters.size());
        for (unsigned one = 0; one < addresses.size(); ++one) {
            for (unsigned other = one + 1; addresses[one] && other < addresses.size(); ++other)
                EXPECT_EQ(addresses[one] == addresses[other], mayShare(GetParam().shared, one, other))
                    << one << " and " << other;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(
    Multi, ParameterTable,
    testing::Values(
        table("common", 41, multiCommonParam8Spec, {sysExMultiCommonParam8Table}),
        table("part voice", 3, multiPartVoiceSpec, {sysExMultiPartVoiceTable, sysExVoicePartVoiceTable}),
        table("part", 55, multiPartParam8Spec, {sysExMultiPartParam8Table}, {{24, 28}, {29, 34}, {35, 41}}),
        table("part equalizer", 7, multiPartEqParam8Spec,
              {sysExMultiPartEqParam8Table, sysExNormalVoicePartEqParam8Table, sysExDrumVoicePartEqParam8Table}),
        table("audio input part", 8, multiAudioInputPartParam8Spec,
              {sysExMultiAudioPartParam8Table, sysExVoiceAudioPartParam8Table}),
        table("reverb", 2, effectReverbParam8Spec,
              {sysExMultiReverbParam8Table, sysExNormalVoiceReverbParam8Table, sysExDrumVoiceReverbParam8Table}),
        table("chorus", 3, effectChorusParam8Spec,
              {sysExMultiChorusParam8Table, sysExNormalVoiceChorusParam8Table, sysExDrumVoiceChorusParam8Table}),
        table("master effect", 1, effectMasterParam8Spec,
              {sysExMultiMasterEffectParam8Table, sysExVoiceMasterEffectParam8Table}),
        table("master equalizer", 18, masterEqParam8Spec,
              {sysExMultiMasterEqParam8Table, sysExVoiceMasterEqParam8Table})));

INSTANTIATE_TEST_SUITE_P(
    System, ParameterTable,
    testing::Values(table("system", 48, systemParam8Spec, {sysExSystemParam8Table}, {{9, 15}}),
                    table("master tune", 1, systemParam16Spec, {sysExSystemParam16Table}),
                    table("audio input part", 7, systemAudioInputPartParam8Spec),
                    table("micro tuning", 12, systemMicroTuningParam8Spec, {sysExSystemMicroTuningParam8Table}),
                    table("sequencer", 2, systemSeqParam8Spec, {sysExSystemSeqSetupParam8Table}),
                    table("quick setup", 4, systemQuickSetupParam8Spec, {sysExSystemQuickSetupParam8Table})));

INSTANTIATE_TEST_SUITE_P(Arpeggio, ParameterTable,
                         testing::Values(table("common", 7, arpeggioCommonParam8Spec,
                                               {sysExMultiArpCommonParam8Table, sysExNormalVoiceArpCommonParam8Table,
                                                sysExDrumVoiceArpCommonParam8Table}),
                                         table("tempo", 1, arpeggioCommonParam16Spec,
                                               {sysExMultiArpCommonParam16Table, sysExNormalVoiceArpCommonParam16Table,
                                                sysExDrumVoiceArpCommonParam16Table}),
                                         table("part", 36, arpeggioPartParam8Spec,
                                               {sysExMultiArpPartParam8Table, sysExNormalVoiceArpPartParam8Table,
                                                sysExDrumVoiceArpPartParam8Table}),
                                         table("part types", 5, normalArpeggioPartParam16Spec,
                                               {sysExMultiArpPartParam16Table, sysExNormalVoiceArpPartParam16Table,
                                                sysExDrumVoiceArpPartParam16Table}),
                                         table("drum part types", 5, drumArpeggioPartParam16Spec),
                                         table("common flags", 2, arpeggioCommonFlagParam8Spec),
                                         table("part flags", 2, arpeggioPartFlagParam8Spec)));

INSTANTIATE_TEST_SUITE_P(Waveform, ParameterTable,
                         testing::Values(table("common", 2, waveCommonParam16Spec),
                                         table("keybank", 19, waveKeybankParam8Spec),
                                         table("keybank decoder", 6, waveKeybankParam16Spec),
                                         table("keybank samples", 9, waveKeybankParam32Spec)));

INSTANTIATE_TEST_SUITE_P(
    Voice, ParameterTable,
    testing::Values(table("normal common", 91, normalVoiceCommonParam8Spec, {sysExNormalVoiceCommonParam8Table}),
                    table("drum common", 41, drumVoiceCommonParam8Spec, {sysExDrumVoiceCommonParam8Table}),
                    table("normal insertion", 1, normalVoiceInsertionParam8Spec, {sysExNormalVoiceInsParam8Table}),
                    table("drum insertion", 1, drumVoiceInsertionParam8Spec, {sysExDrumVoiceInsParam8Table}),
                    table("audition", 2, voiceAuditionParam8Spec,
                          {sysExNormalVoiceAuditionParam8Table, sysExDrumVoiceAuditionParam8Table}),
                    table("audition phrase", 1, voiceAuditionParam16Spec,
                          {sysExNormalVoiceAuditionParam16Table, sysExDrumVoiceAuditionParam16Table}),
                    table("element", 136, normalVoiceElementParam8Spec, {sysExNormalVoiceElementParam8Table},
                          {{22, 27}, {28, 30}}),
                    table("drum key", 31, drumVoiceElementParam8Spec, {sysExDrumVoiceElementParam8Table}),
                    table("element wave", 1, normalVoiceElementParam16Spec, {sysExNormalVoiceElementParam16Table}),
                    table("drum key wave", 1, drumVoiceElementParam16Spec, {sysExDrumVoiceElementParam16Table})));

INSTANTIATE_TEST_SUITE_P(
    Additional, ParameterTable,
    testing::Values(table("voice", 5, ADD::voiceParam8Spec), table("voice part", 5, ADD::voicePartParam8Spec),
                    table("voice element", 1, ADD::voiceElementParam8Spec),
                    table("multi", 9, ADD::multiParam8Spec, {ADD::sysExAddMultiParam8Table}),
                    table("multi part", 1, ADD::multiPartParam8Spec, {ADD::sysExAddMultiPartParam8Table}),
                    table("demo", 1, ADD::demoParam8Spec),
                    table("audition", 1, ADD::auditionParam8Spec, {ADD::sysExAddAuditionParam8Table}),
                    table("utility", 6, ADD::utilityParam8Spec), table("system", 8, ADD::systemParam8Spec),
                    table("meters", 3, ADD::anxParam8Spec), table("meter", 11, ADD::anxMonitorParam8Spec),
                    table("effect bypass", 4, ADD::efBypassParam8Spec, {ADD::sysExAddFxBypassParam8Table}, {{0, 3}}),
                    table("assignable switches", 2, ADD::asgnSwParam8Spec, {ADD::sysExAddAsgnSwParam8Table}, {{0, 1}}),
                    table("dialog result", 3, ADD::dialogResultParam8Spec),
                    table("tempo source", 1, ADD::tempoParam8Spec, {ADD::sysExAddTempoParam8Table}),
                    table("internal tempo", 1, ADD::tempoParam16Spec), table("favorite", 4, ADD::favoriteParam8Spec)));

// A part takes these settings over from its voice, and gives them back when the voice is stored.
TEST(ParameterTables, GivePartAndVoiceTheSameRangeForWhatTheyShare)
{
    const auto compare = [](std::span<const SharedSetting> settings, const auto& ofVoice) {
        for (const auto& [part, voice] : settings) {
            if (ofVoice[voice].valueSum == 0)
                continue; // a drum voice lacks some
            EXPECT_EQ(multiPartParam8Spec[part].min, ofVoice[voice].min) << multiPartParam8Spec[part].name;
            EXPECT_EQ(multiPartParam8Spec[part].max, ofVoice[voice].max) << multiPartParam8Spec[part].name;
        }
    };
    for (const auto* ofVoice : {&normalVoiceCommonParam8Spec, &drumVoiceCommonParam8Spec}) {
        compare(playSettings, *ofVoice);
        compare(soundSettings, *ofVoice);
        compare(mixerSettings, *ofVoice);
    }
    compare(normalVoiceSettings, normalVoiceCommonParam8Spec);
}
