/*
 * Compares the generated display texts with readings from the device, then checks that whole lists
 * never fall from one value to the next. The first test looks up single texts and needs an exact
 * match, including spaces, signs and the number of decimals. The second turns texts back into
 * numbers with number(), which also covers the values between the samples. A list is a span, so
 * tables of different lengths fit in one array.
 */
#include <cstdlib>
#include <span>

#include <gtest/gtest.h>

#include "cma/tables/display_texts.h"

using namespace CMA;

namespace {

using List = std::span<const char* const>;

// The number that a text begins with, k counted as thousand.
double number(const char* text)
{
    char* unit = nullptr;
    // Parsing stops at the unit, and a k there scales the number: "10.0kHz" gives 10000, while
    // "2.940ms" stays 2.94. Without this a frequency list would seem to fall where it changes from
    // Hz to kHz.
    const double value = std::strtod(text, &unit);
    return *unit == 'k' ? value * 1000 : value;
}

} // namespace

TEST(DisplayTexts, AreExactWhereTheDeviceWasMeasured)
{
    // Many samples sit where the format or rounding changes. Wah speed 220 has three decimals and
    // 221 has two, as the number passes 10. Key follow moves 100% in 32 steps around 64, so four
    // steps are 12.5%, shown as 13 on both sides. Drum key 36 is note 60, so that list starts 24
    // notes higher.
    const struct {
        List list;
        unsigned value;
        const char* text;
    } samples[] = {
        {texts::wahSpeeds, 0, "0.100Hz"},
        {texts::wahSpeeds, 64, "0.384Hz"},
        {texts::wahSpeeds, 128, "1.451Hz"},
        {texts::wahSpeeds, 192, "5.552Hz"},
        {texts::wahSpeeds, 220, "9.841Hz"},
        {texts::wahSpeeds, 221, "10.09Hz"},
        {texts::wahSpeeds, 254, "20.00Hz"},
        {texts::phaserSpeeds, 64, "0.334Hz"},
        {texts::phaserSpeeds, 128, "1.062Hz"},
        {texts::phaserSpeeds, 192, "3.365Hz"},
        {texts::phaserSpeeds, 251, "9.841Hz"},
        {texts::phaserSpeeds, 252, "10.00Hz"},
        {texts::flangerSpeeds, 1, "0.042Hz"},
        {texts::flangerSpeeds, 64, "0.247Hz"},
        {texts::flangerSpeeds, 117, "0.778Hz"},
        {texts::flangerSpeeds, 128, "0.988Hz"},
        {texts::flangerSpeeds, 192, "3.953Hz"},
        {texts::flangerSpeeds, 234, "9.757Hz"},
        {texts::compressorLevels, 0, "-@dB"},
        {texts::compressorLevels, 1, "-138.0dB"},
        {texts::compressorLevels, 2, "-120.0dB"},
        {texts::compressorLevels, 64, "-29.69dB"},
        {texts::compressorLevels, 106, "-16.54dB"},
        {texts::compressorLevels, 128, "-11.63dB"},
        {texts::compressorLevels, 160, "-5.81dB"},
        {texts::compressorLevels, 200, "0.00dB"},
        {texts::compressorAttacks, 1, "0.023ms"},
        {texts::compressorAttacks, 64, "2.940ms"},
        {texts::compressorAttacks, 106, "10.33ms"},
        {texts::compressorAttacks, 128, "16.53ms"},
        {texts::compressorAttacks, 160, "28.86ms"},
        {texts::compressorReleases, 1, "10.90ms"},
        {texts::compressorReleases, 64, "65.50ms"},
        {texts::compressorReleases, 106, "160.70ms"},
        {texts::compressorReleases, 128, "229.34ms"},
        {texts::compressorReleases, 160, "352.22ms"},
        {texts::eqFrequencies, 46, "50.1Hz"},
        {texts::eqFrequencies, 83, "139.7Hz"},
        {texts::eqFrequencies, 131, "503.8Hz"},
        {texts::eqFrequencies, 182, "2.00kHz"},
        {texts::eqFrequencies, 241, "10.1kHz"},
        {texts::eqFrequencies, 251, "12.9kHz"},
        {texts::lfoSpeeds, 63, "2.65Hz"},
        {texts::lfoSpeeds, 64, "2.69Hz"},
        {texts::initialDelays, 64, "100.8ms"},
        {texts::fineFrequencies, 72, "1.00kHz"},
        {texts::qValues, 12, "1.00"},
        {texts::masterEqFrequencies, 54, "10kHz"},
        {texts::frequencies, 54, "10.0kHz"},
        {texts::hallTimes, 64, "13.5s"},
        {texts::roomTimes, 68, "8.0s"},
        {texts::notes, 0, "C -2"},
        {texts::notes, 60, "C  3"},
        {texts::notes, 127, "G  8"},
        {texts::drumKeys, 36, "C 3"}, // the same key
        {texts::drumKeys, 37, "C#3"},
        {texts::keyFollows, 96, "+100%"},
        {texts::keyFollows, 60, "-13%"}, // halves, on both sides of the middle
        {texts::keyFollows, 68, "+13%"},
        {texts::eqDecibels, 63, "-0.38dB"},
        {texts::eqDecibels, 65, "+0.38dB"},
        {texts::noteLengths, 19, "4thX6"},
        {texts::lfoTempoSpeeds, 24, "4th x 64"},
    };
    for (const auto& sample : samples)
        EXPECT_STREQ(sample.list[sample.value], sample.text) << sample.value;
}

TEST(DisplayTexts, NeverFall)
{
    // The compressor levels skip their first text, "-@dB": it holds no number and would be read as
    // 0, above the -138.0 that follows.
    const List rising[] = {
        texts::wahSpeeds,     texts::phaserSpeeds,      texts::flangerSpeeds,
        texts::lfoSpeeds,     texts::compressorAttacks, texts::eqFrequencies,
        texts::eqQValues,     texts::dynamicAttacks,    texts::compressorReleases,
        texts::flangerDelays, texts::dynamicReleases,   texts::ringFrequencies,
        texts::frequencies,   texts::fineFrequencies,   texts::qValues,
        texts::reverbTimes,   texts::hallTimes,         texts::roomTimes,
        texts::initialDelays, texts::pitchDelays,       List(texts::compressorLevels).subspan(1),
    };
    for (const List& list : rising) {
        // Starts at 1 because each text is compared with the one before it. Equal neighbours pass,
        // since rounding may give two values the same text.
        for (std::size_t value = 1; value < list.size(); ++value)
            EXPECT_LE(number(list[value - 1]), number(list[value])) << list[0] << " list, " << value;
    }
}
