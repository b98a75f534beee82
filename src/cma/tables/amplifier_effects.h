/*
 * Describes effects as constants made of a name, the names of the presets and rows of parameters.
 * A row has the parameter's number, its name with range and texts, and its values: a list with one
 * value per preset, in the order of the preset names, or a single number that all presets share.
 * Reading a column downwards gives a preset: Smooth, the second of Auto Pan, has 19, 70, 20, 0 and
 * 1 for numbers 1 to 5. Numbers start at 1 and may leave gaps, as 10 and 14 do in Auto Pan, so a
 * row's place does not tell its number.
 */
#pragma once

#include "cma/tables/shared_effect_parameters.h"

// Tremolo, rotary speaker, amplifiers and compressors.
namespace CMA::effects {

// clang-format off

constexpr auto autoPan = effect("Auto Pan",
    {"E Piano", "Smooth", "Oval", "Right Turn", "Super Slow"}, {
    { 1, lfoSpeed,                                      {71, 19,  14,  21,   2}},
    { 2, {"L/R Depth", 0, 127},                         {84, 70, 100, 110, 120}},
    { 3, {"F/R Depth", 0, 127},                         { 0, 20,  60, 110,  40}},
    { 4, {"PAN Direction", 0, 5, texts::panDirections}, { 0,  0,   3,   4,   0}},
    { 5, {"LFO Wave", 0, 28},                           { 0,  1,   0,   0,   0}},
    { 6, eqLowFrequency,                                20},
    { 7, eqLowGain,                                     64},
    { 8, eqHighFrequency,                               46},
    { 9, eqHighGain,                                    64},
    {11, eqMidFrequency,                                34},
    {12, eqMidGain,                                     64},
    {13, eqMidWidth,                                    10},
    {15, inputMode,                                     1}
});

// Numbers 4, 5 and 10 are left out. Phase Difference runs from 4 to 124, which is 60 to either
// side of its middle, 64: the first three presets sit in the middle, Stereo Vibrato is 30 above it
// with 94, and Spring is at the upper end. Those first three also have a PM depth of 0.
constexpr auto tremolo = effect("Tremolo",
    {"Fast", "Slow", "Super Fast", "Stereo Vibrato", "Spring", "Relax"}, {
    { 1, lfoSpeed,                                                  {86, 62, 101, 81,  76, 31}},
    { 2, amDepth,                                                   {70, 70,  84, 10,  90, 46}},
    { 3, pmDepth,                                                   { 0,  0,   0, 24,  12,  8}},
    { 6, eqLowFrequency,                                            20},
    { 7, eqLowGain,                                                 64},
    { 8, eqHighFrequency,                                           46},
    { 9, eqHighGain,                                                64},
    {11, eqMidFrequency,                                            34},
    {12, eqMidGain,                                                 64},
    {13, eqMidWidth,                                                10},
    {14, {"Phase Difference", 4, 124, texts::phaseDifferences, 64}, {64, 64,  64, 94, 124, 84}},
    {15, inputMode,                                                 1}
});

// The slow speeds have 0 to 63 and the fast ones 64 to 127 of the same texts, so a slow value can
// never reach a fast one. Basic, for example, goes from 16 to 82 for the rotor and from 19 to 86
// for the horn. Rotor/Horn Balance starts at 1, which leaves 63 steps on either side of 64. Fast
// First is Basic with both fast speeds one higher and Speed Control at 1.
constexpr auto rotarySpeaker = effect("Rotary Speaker",
    {"Basic", "Horn Mic", "Light", "Heavy Rotor", "Fast First"}, {
    { 1, {"Rotor Speed Slow", 0, 63, texts::lfoSpeeds},                {16,  16, 12,  18, 16}},
    { 2, {"Horn Speed Slow", 0, 63, texts::lfoSpeeds},                 {19,  20, 16,  21, 19}},
    { 3, {"Rotor Speed Fast", 64, 127, texts::lfoSpeeds},              {82,  82, 79,  84, 83}},
    { 4, {"Horn Speed Fast", 64, 127, texts::lfoSpeeds},               {86,  87, 83,  87, 87}},
    { 5, {"Slow-Fast Time of R", 0, 127},                              {70,  70, 60,  90, 70}},
    { 6, {"Slow-Fast Time of H", 0, 127},                              {40,  34, 30,  48, 40}},
    { 7, {"Drive Rotor", 0, 127},                                      {40,  30, 24, 112, 40}},
    { 8, {"Drive Horn", 0, 127},                                       {40,  84, 28,  84, 40}},
    { 9, {"Rotor/Horn Balance", 1, 127, texts::rotorHornBalances, 64}, {64, 104, 70,  40, 64}},
    {11, eqLowFrequency,                                               {20,  20, 20,  16, 20}},
    {12, eqLowGain,                                                    {64,  64, 64,  68, 64}},
    {13, eqHighFrequency,                                              46},
    {14, eqHighGain,                                                   {64,  64, 64,  62, 64}},
    {15, {"Mic L-R Angle", 0, 60, texts::micAngles},                   {30,  40, 20,  30, 30}},
    {16, {"Speed Control", 0, 1, texts::slowFast},                     { 0,   0,  0,   0,  1}}
});

// There are 13 presets, so each list needs 13 values in the order of the names. Presence has its
// middle at 10: Old Amp with 6 is 4 below it, Modern with 17 is 7 above. The numbers jump from 5
// to 10 because the dry/wet balance has number 10 in the amplifier and distortion effects here.
// Only the two Beat presets have a balance below 127.
constexpr auto ampSimulator1 = effect("AMP Simulator 1",
    {"Stack1", "Stack2", "Twin Boost", "Old Amp", "Transistor", "Modern", "US-Clean", "J-Clean", "Fuzz",
    "Small Blues", "Buzzy Bottom", "Beat Crunch", "Beat Drive"}, {
    { 1, {"Over Drive", 0, 100, texts::percents},     { 60,  82,  48,  40,  44,  90,  10,   6,  78,  32,  66, 36, 58}},
    { 2, {"Device", 0, 4, texts::distortionDevices},  {  2,   3,   1,   1,   0,   3,   1,   0,   4,   1,   4,  2,  2}},
    { 3, {"Speaker Type", 0, 5, texts::speakerTypes}, {  1,   1,   3,   2,   2,   1,   3,   3,   2,   2,   1,  0,  0}},
    { 4, {"Presence", 0, 20, texts::presences, 10},   { 12,  14,  14,   6,  12,  17,  13,  15,  10,  11,   4, 13, 13}},
    { 5, {"Output Level", 0, 100, texts::percents},   { 50,  42,  58,  60,  56,  40,  76,  80,  42,  64,  46, 60, 50}},
    {10, dryWetBalance,                               {127, 127, 127, 127, 127, 127, 127, 127, 127, 127, 127, 74, 88}}
});

// Drive and output level are the shared parameters here, not the 0 to 100 percent of AMP Simulator
// 1, so values cannot be copied from one effect to the other: Hi Gain has a drive of 110. Over the
// presets the output level never rises with the drive, from Tube Clean with 18 and 96 to Hi Gain
// with 110 and 46. AMP Type 0 is in range, but no preset uses it.
constexpr auto ampSimulator2 = effect("AMP Simulator 2",
    {"Stack1", "Stack2", "Combo", "Crunch", "Hi Gain", "British", "Tube Drive", "Tube Clean"}, {
    { 1, drive,                               {70, 98, 52, 62, 110, 78, 84, 18}},
    { 2, {"AMP Type", 0, 6, texts::ampTypes}, { 1,  1,  2,  4,   5,  6,  3,  3}},
    { 3, lpfCutoff,                           {50, 49, 50, 51,  50, 52, 51, 54}},
    { 4, outputLevel,                         {64, 52, 74, 68,  46, 58, 58, 96}},
    {10, dryWetBalance,                       127}
});

// Numbers 1 to 11 without 6 hold the distortion with its equalizer and balance, and 12 to 15 the
// compressor. The compressor's four rows have the ranges and texts of numbers 1 to 4 of Classic
// Compressor, so values fit both, but the numbers have to be moved by 11: Threshold is 14 here and
// 3 there. Only Basic has a balance below 127.
constexpr auto compDistortion = effect("Comp Distortion",
    {"Basic", "Booster", "School Boy", "Detroit", "Long Lead", "80s Clean"}, {
    { 1, drive,                                     { 50,  34,  74,  62,  92,   8}},
    { 2, eqLowFrequency,                            18},
    { 3, eqLowGain,                                 { 64,  64,  61,  68,  65,  62}},
    { 4, lpfCutoff,                                 { 50,  54,  52,  47,  51,  57}},
    { 5, outputLevel,                               { 64, 100,  54,  62,  48, 104}},
    { 7, eqMidFrequency,                            { 34,  37,  38,  30,  32,  28}},
    { 8, eqMidGain,                                 { 64,  67,  69,  66,  68,  60}},
    { 9, eqMidWidth,                                10},
    {10, dryWetBalance,                             {100, 127, 127, 127, 127, 127}},
    {11, {"Edge", 0, 127},                          { 64,  40,  96,  52,  80,  30}},
    {12, {"Attack", 0, 19, texts::attackTimes},     {  9,   4,   2,  12,   3,   1}},
    {13, {"Release", 0, 15, texts::releaseTimes},   {  8,   7,   6,   9,  14,   7}},
    {14, {"Threshold", 79, 121, texts::thresholds}, {107, 111, 103, 105,  91,  99}},
    {15, {"Ratio", 0, 7, texts::ratios},            {  3,   2,   4,   3,   6,   4}}
});

// Numbers 1 to 5 have the names, ranges and texts of AMP Simulator 1. The three times go up to
// 16383, the most that 14 bits hold, so they do not fit one byte as the other values do. In each
// preset Feedback Time equals Delay Time R, and Delay Time L is never longer: Hard1 has 3800, 4200
// and 4200. A single Compress value, with the range of a threshold, takes the place of the four
// compressor rows above.
constexpr auto compDistortionDelay = effect("Comp Distortion Delay",
    {"Hard1", "Hard2", "Grunge", "Voodoo", "Texas", "Rockabilly", "LA Session", "Thin Techno"}, {
    { 1, {"Over Drive", 0, 100, texts::percents},     {  70,   88,   80,   74,   36,   20,   30,   54}},
    { 2, {"Device", 0, 4, texts::distortionDevices},  {   2,    3,    4,    4,    1,    1,    2,    0}},
    { 3, {"Speaker Type", 0, 5, texts::speakerTypes}, {   1,    1,    1,    2,    2,    3,    3,    4}},
    { 4, {"Presence", 0, 20, texts::presences, 10},   {  13,   15,    8,   11,   13,   14,   14,   18}},
    { 5, {"Output Level", 0, 100, texts::percents},   {  46,   40,   44,   46,   62,   70,   64,   58}},
    { 6, time("Delay Time L", 1, 16383),              {3800, 3000,  900, 4500, 1600, 1200, 3400, 1875}},
    { 7, time("Delay Time R", 1, 16383),              {4200, 4500, 1200, 5000, 2000, 1200, 5100, 2500}},
    { 8, time("Feedback Time", 1, 16383),             {4200, 4500, 1200, 5000, 2000, 1200, 5100, 2500}},
    { 9, feedbackLevel,                               {  84,   88,   70,   98,   76,   72,   86,   94}},
    {10, dryWetBalance,                               127},
    {11, {"Delay Mix", 0, 127},                       {  40,   40,   24,   56,   28,   64,   48,   60}},
    {12, feedbackHighDamp,                            {   7,    7,    7,    5,    7,    7,    7,    7}},
    {13, {"Compress", 79, 121, texts::thresholds},    { 103,  103,  103,  103,  109,  111,   95,   91}}
});

// Four of the ranges end at 200, which is more than the 127 of a MIDI data byte. Ratio has texts
// of its own, so 4 does not mean the same here as in the other compressors, whose ratios run from
// 0 to 7. The sixteenth preset, Pinched, reads 172, 86, 4, 10 and 47 down the last column, and the
// meter is 0 for all presets.
constexpr auto anxCompressor376 = effect("ANX Compressor 376",
    {"Basic", "Comp Sustainer", "60sDrumKit", "Natural Kick", "Old Piano", "Valve Tone Bass", "Hard Basic",
    "Fast Atk + Boost", "Soft Atk + Boost", "Attack & Tight", "Hard Atk + Boost", "Vocal Comp 117x", "Unplugged",
    "Attack Comp", "Punchy Master", "Pinched"}, {
    { 1, {"Input Level", 0, 200, texts::compressorLevels},
        {106, 147, 136, 100, 117, 121, 126, 121, 121, 126, 136, 117,  96, 131, 104, 172}},
    { 2, {"Output Level", 0, 200, texts::compressorLevels},
        {106, 100, 108, 117, 108, 112, 104, 131, 131, 112, 126, 117, 121, 108, 126,  86}},
    { 3, {"Ratio", 0, 4, texts::compressorRatios},
        {  2,   3,   2,   1,   1,   2,   3,   1,   1,   2,   4,   1,   0,   2,   0,   4}},
    { 4, {"Attack", 0, 200, texts::compressorAttacks},
        { 83,  65,  41, 138,  96, 113,  79,  15, 151, 126, 105,  25, 120, 167, 162,  10}},
    { 5, {"Release", 0, 200, texts::compressorReleases},
        { 83, 192,  61,  90, 147, 119,  86,  77, 106,  38,  67, 125, 137,  77,  82,  47}},
    { 6, {"Meter", 0, 1, texts::compressorMeters},          0}
});

// Gate shows the ends of the ranges: attack and release are at 0, the lowest, and the ratio is at
// 7, the highest. Its threshold of 85 is the lowest of all presets here, though the range goes
// down to 79.
constexpr auto classicCompressor = effect("Classic Compressor",
    {"Basic", "Attack", "For Vintage Keys", "Pack Comp", "Gate", "Tight Pop Rhythm", "Cutting Comp", "Basic Bass",
    "Old Record Piano"}, {
    { 1, {"Attack", 0, 19, texts::attackTimes},     {  9,  17,  11,  3,  0,  5,  2,  13,   0}},
    { 2, {"Release", 0, 15, texts::releaseTimes},   {  9,   8,  11,  7,  0,  5,  6,  10,  13}},
    { 3, {"Threshold", 79, 121, texts::thresholds}, {107, 101, 105, 97, 85, 99, 95, 103,  89}},
    { 4, {"Ratio", 0, 7, texts::ratios},            {  3,   4,   2,  5,  7,  4,  6,   3,   6}},
    { 5, outputLevel,                               { 80,  88,  84, 92, 96, 90, 96,  86, 100}}
});

// Each band has four rows in the order attack, threshold, ratio and gain, so a number is four
// times the band, counted from 0, plus 1 to 4: High Ratio is 4 * 2 + 3 = 11. Release is shared by
// the bands. The gains have their zero point at 37, not halfway, which leaves 37 steps down and 18
// up. Attack, threshold and release use the texts of the single-band compressors over longer
// ranges, so those texts must reach that far. Both divide frequencies have the same range; it is
// the presets that keep the low one below the high one.
constexpr auto multiBandComp = effect("Multi Band Comp",
    {"Basic", "Maximizer", "Wild", "Attacky", "Hard", "Hip Club", "Slap Bass(ch)"}, {
    { 1, {"Low Attack", 0, 29, texts::attackTimes},            { 12,   9,   2,  19,  5,  14,  13}},
    { 2, {"Low Threshold", 73, 121, texts::thresholds},        {109, 103,  91, 101, 97,  99, 103}},
    { 3, {"Low Ratio", 0, 7, texts::ratios},                   {  2,   4,   6,   4,  6,   5,   4}},
    { 4, {"Low Gain", 0, 55, texts::bandDecibels, 37},         { 37,  47,  51,  43, 47,  45,  41}},
    { 5, {"Mid Attack", 0, 29, texts::attackTimes},            { 10,   5,   1,  18,  3,   9,   9}},
    { 6, {"Mid Threshold", 73, 121, texts::thresholds},        {109, 103,  91, 101, 97, 107, 107}},
    { 7, {"Mid Ratio", 0, 7, texts::ratios},                   {  2,   4,   6,   4,  6,   2,   3}},
    { 8, {"Mid Gain", 0, 55, texts::bandDecibels, 37},         { 37,  47,  49,  43, 47,  37,  34}},
    { 9, {"High Attack", 0, 29, texts::attackTimes},           {  7,   2,   0,  17,  1,   4,   3}},
    {10, {"High Threshold", 73, 121, texts::thresholds},       {109, 103,  91, 101, 97, 103, 101}},
    {11, {"High Ratio", 0, 7, texts::ratios},                  {  2,   4,   6,   4,  6,   3,   4}},
    {12, {"High Gain", 0, 55, texts::bandDecibels, 37},        { 37,  47,  51,  44, 47,  41,  43}},
    {13, {"Divide Freq Low", 0, 124, texts::fineFrequencies},  { 48,  44,  40,  44, 48,  36,  42}},
    {14, {"Divide Freq High", 0, 124, texts::fineFrequencies}, { 96,  96, 100,  94, 96, 100,  88}},
    {15, {"Common Release", 0, 23, texts::releaseTimes},       { 10,   8,   6,   7,  8,   9,   9}}
});

// clang-format on

} // namespace CMA::effects
