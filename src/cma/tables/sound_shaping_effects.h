/*
 * Builds the sound-shaping effects as compile-time constants, each from a name, its preset names
 * and numbered rows of parameters with preset values. Common parameters come from the shared list.
 * A parameter is written in place when its name, range or texts are particular to the effect, and
 * time() makes the delay times, whose ranges run into the thousands. Each list in a row must
 * follow the order of the preset names, and the row numbers may have gaps, so they can't be taken
 * from a row's position.
 */
#pragma once

#include "cma/tables/shared_effect_parameters.h"

// Wahs, lo-fi, modulation, equalizers and the like.
namespace CMA::effects {

// clang-format off

constexpr auto anxAutoWah = effect("ANX Auto Wah",
    {"Low", "High", "For Bass"}, {
    { 1, {"Speed", 0, 254, texts::wahSpeeds}, { 63, 145, 119}},
    { 2, bottom,                              {  0,   0,   8}},
    { 3, top,                                 {127, 127, 104}},
    { 4, resonanceOffset,                     { 64,  64,  68}},
    { 5, {"LFO Wave", 0, 1, texts::wahWaves}, {  0,   1,   0}},
    { 6, wahType,                             {  2,   0,   3}},
    { 7, overdrive,                           {  1,   1,   0}},
    { 8, output,                              64}
});

// "Reverse" differs from "Follow" only in direction and wah type, which are both 1 instead of 0.
// "Hi Q" raises the resonance offset from 64 to 80 and lowers the output to 58. The attack offset
// can move five steps either way from 64, so 62 in "For Bass" is two steps down.
constexpr auto anxTouchWah = effect("ANX Touch Wah",
    {"Follow", "Hi Q", "For Bass", "Reverse"}, {
    { 1, sensitivity,                                   { 61,  61,  70,  61}},
    { 2, bottom,                                        {  0,   0,   6,   0}},
    { 3, top,                                           {127, 127, 100, 127}},
    { 4, resonanceOffset,                               { 64,  80,  68,  64}},
    { 5, direction,                                     {  0,   0,   0,   1}},
    { 6, wahType,                                       {  0,   0,   3,   1}},
    { 7, overdrive,                                     {  2,   2,   0,   2}},
    { 8, output,                                        { 64,  58,  64,  64}},
    {11, {"Attack Offset", 59, 69, texts::offsets, 64}, { 64,  64,  62,  64}}
});

// The two presets differ only in the wah type, 2 or 0, the same pair that "Low" and "High" have in
// anxAutoWah. Bottom and top span the full range, and the pedal control starts at its lowest
// value.
constexpr auto anxPedalWah = effect("ANX Pedal Wah",
    {"Low", "High"}, {
    { 1, {"Pedal Control", 0, 127}, 0},
    { 2, bottom,                    0},
    { 3, top,                       127},
    { 4, resonanceOffset,           64},
    { 5, direction,                 0},
    { 6, wahType,                   {2, 0}},
    { 7, overdrive,                 1},
    { 8, output,                    64}
});

// The output gain counts from 6, not from the middle of its range, so it can go six steps down and
// 36 up; 12 in "Old Phone" is six steps up. "Max Lo-Fi" takes the highest filter type and bit
// assign that the ranges allow. The space at the end of "Emphasis " is part of the name.
constexpr auto loFi = effect("Lo-Fi",
    {"Lo-Fi", "Old Phone", "Overload", "Max Lo-Fi"}, {
    { 1, {"Sampling Freq. Ctrl", 0, 127, texts::samplingFrequencies}, { 4,  5,  3,  30}},
    { 2, {"Word Length", 1, 127},                                     {40, 60, 90, 120}},
    { 3, {"Output Gain", 0, 42, texts::outputDecibels, 6},            { 6, 12, 18,  12}},
    { 4, {"Pre-LPF Cutoff", 10, 60, texts::frequencies},              {52, 44, 49,  46}},
    { 5, {"Filter Type", 0, 5, texts::loFiFilters},                   { 0,  3,  1,   5}},
    { 6, {"Pre-LPF Resonance", 10, 120, texts::tenths},               {10, 24, 16,  40}},
    { 7, {"Bit Assign", 0, 6},                                        { 0,  0,  2,   6}},
    { 8, {"Emphasis ", 0, 1, texts::offOn},                           { 0,  0,  1,   1}},
    {10, dryWetBalance,                                               127},
    {15, inputMode,                                                   { 1,  0,  1,   1}}
});

// Only "Tremolo Noise" uses the AM rows, with speed 81 and depth 104; the other presets have 0 in
// both. The mix balance in row 4 has no text table, unlike the row of the same name in
// techModulation.
constexpr auto noisy = effect("Noisy",
    {"Noisy", "Tremolo Noise", "Fuzz Noise"}, {
    { 1, {"Mod Depth", 0, 10},                          { 5,   4,   8}},
    { 2, modSpeed,                                      {64,  48,  90}},
    { 3, {"Mod Feedback", 1, 127, texts::offsets, 64},  {80,  74,  98}},
    { 4, {"Mod Mix Balance", 1, 127},                   {64,  64,  90}},
    { 5, drive,                                         {50,  40, 116}},
    { 6, {"AM Speed", 0, 127, texts::lfoSpeeds},        { 0,  81,   0}},
    { 7, amDepth,                                       { 0, 104,   0}},
    { 8, {"LPF Frequency", 34, 60, texts::frequencies}, {52,  51,  47}},
    { 9, {"LPF Resonance", 10, 120, texts::tenths},     {14,  12,  30}},
    {10, dryWetBalance,                                 {64,  74,  94}},
    {11, {"EQ Frequency", 14, 54, texts::frequencies},  {38,  34,  42}},
    {12, {"EQ Gain", 52, 76, texts::decibels, 64},      {67,  64,  70}},
    {13, {"EQ Width", 10, 120, texts::tenths},          {10,  10,  14}}
});

// Noise and dry signal each have their own level and low-pass cutoff. Rows 7 and 12 have the range
// and texts of the shared lpfCutoff, but they are written out because the name belongs to the
// parameter and must tell the two filters apart. There is no row 10 for a dry/wet balance; the dry
// level is in row 11.
constexpr auto digitalTurntable = effect("Digital Turntable",
    {"Old Record1", "Old Record2", "Short Wave Radio"}, {
    { 1, {"Click Density", 0, 5},                          {  2,   4,   1}},
    { 2, {"Click Level", 0, 127},                          { 56,  92,  30}},
    { 3, {"Noise Tone", 0, 6},                             {  2,   3,   6}},
    { 4, {"Noise Mod Speed", 0, 127, texts::lfoSpeeds},    { 13,  31,   6}},
    { 5, {"Noise Mod Depth", 0, 127},                      { 24,  48, 110}},
    { 6, {"Dry Send to Noise", 0, 127},                    {  0,  20,  80}},
    { 7, {"Noise LPF Cutoff", 34, 60, texts::frequencies}, { 52,  48,  43}},
    { 8, {"Noise LPF Q", 10, 120, texts::tenths},          { 10,  16,  50}},
    { 9, {"Noise Level", 0, 127},                          { 36,  64,  84}},
    {11, {"Dry Level", 0, 127},                            {112, 104,  96}},
    {12, {"Dry LPF Cutoff", 34, 60, texts::frequencies},   { 51,  45,  42}}
});

// Only the oscillator's coarse frequency, the LFO and the balance vary between presets. "Tremolo"
// has the lowest coarse frequency, 34, and both LFO depth and speed at 0. The two EQ gains stay at
// 64, the middle of 52 to 76.
constexpr auto ringModulator = effect("Ring Modulator",
    {"Basic", "Slow", "Tremolo", "Crazy"}, {
    { 1, {"OSC Freq. Coarse", 0, 127, texts::ringFrequencies}, {84, 76, 34, 109}},
    { 2, {"OSC Freq. Fine", 0, 127},                           64},
    { 3, {"LFO Wave", 0, 1, texts::ringLfoWaves},              { 1,  1,  1,   0}},
    { 4, lfoDepth,                                             {16, 60,  0, 120}},
    { 5, lfoSpeed,                                             {12,  3,  0,  87}},
    { 6, hpfCutoff,                                            0},
    { 7, lpfCutoff,                                            58},
    {10, dryWetBalance,                                        {64, 64, 94, 104}},
    {13, eqLowFrequency,                                       20},
    {14, eqLowGain,                                            64},
    {15, eqHighFrequency,                                      46},
    {16, eqHighGain,                                           64}
});

// "Sputter" has the shortest times in the table, attack 0 and release 46, and a threshold of 64
// where the other presets have 24. Rows 13 to 16 repeat the EQ values of ringModulator. The
// low-pass value 60 in "Sharp Edge" is the highest that lpfCutoff allows.
constexpr auto dynamicRingModulator = effect("Dynamic Ring Modulator",
    {"Basic", "Metallic", "Sputter", "Sharp Edge"}, {
    { 1, sensitivity,     {64, 90, 120, 104}},
    { 2, hpfCutoff,       { 0, 24,  12,  32}},
    { 3, lpfCutoff,       {57, 59,  51,  60}},
    { 4, attackTime,      {57, 36,   0,  13}},
    { 5, releaseTime,     {85, 95,  46,  72}},
    { 6, releaseCurve,    64},
    { 7, direction,       0},
    { 8, thresholdLevel,  {24, 24,  64,  24}},
    { 9, levelOffset,     {20, 70,  20, 100}},
    {10, dryWetBalance,   {64, 76,  88,  72}},
    {13, eqLowFrequency,  20},
    {14, eqLowGain,       64},
    {15, eqHighFrequency, 46},
    {16, eqHighGain,      64}
});

// The parameters that it shares with dynamicRingModulator sit in other rows. Sensitivity is in row
// 2 instead of 1, level offset in 3 instead of 9, and attack, release, curve, direction and
// threshold are one row further down. Code that looks for one of them must therefore go by the
// effect, not by a fixed number.
constexpr auto dynamicFilter = effect("Dynamic Filter",
    {"Basic", "HiPass", "LoPass", "Squish"}, {
    { 1, {"Filter Type", 0, 5, texts::dynamicFilterTypes}, {  1,   3,   2,   4}},
    { 2, sensitivity,                                      { 64,  70,  76, 110}},
    { 3, levelOffset,                                      { 24,  16,  10,  30}},
    { 4, {"Resonance", 0, 127, texts::filterResonances},   { 46,  52,  60,  96}},
    { 5, attackTime,                                       { 57,  54,  50,  23}},
    { 6, releaseTime,                                      { 85,  82,  88,  67}},
    { 7, releaseCurve,                                     64},
    { 8, direction,                                        0},
    { 9, thresholdLevel,                                   { 20,  20,  20,   8}},
    {10, dryWetBalance,                                    {100, 100, 100, 127}},
    {13, eqLowFrequency,                                   20},
    {14, eqLowGain,                                        64},
    {15, eqHighFrequency,                                  46},
    {16, eqHighGain,                                       64}
});

// The rows ending in "Ofst R" hold an offset beside a main value. In those with the range 1 to
// 127, 64 is the middle: a depth offset of 84 in "Space Walking" is twenty steps up, and 48 in
// "Roboto Delay" is sixteen down. The delay time offset instead starts at 0 and only goes up.
constexpr auto autoSynth = effect("Auto Synth",
    {"Echo", "Space Walking", "Roboto Delay"}, {
    { 1, modSpeed,                                         {  24,   10,   96}},
    { 2, {"Mod Wave Type", 0, 3, texts::modWaves},         {   0,    2,    3}},
    { 3, {"Mod Depth", 0, 127},                            {  40,   90,  110}},
    { 4, {"Mod Depth Ofst R", 1, 127, texts::offsets, 64}, {  64,   84,   48}},
    { 5, {"HPF Frequency", 0, 52, texts::frequencies},     {  10,   15,   22}},
    { 6, {"LPF Frequency", 34, 60, texts::frequencies},    {  53,   51,   48}},
    { 7, time("Delay Time", 1, 3700),                      {3000, 3600, 1200}},
    { 8, time("Delay Time Ofst R", 0, 884),                { 200,  600,    0}},
    { 9, {"Delay Level", 0, 127},                          {  90,  110,  104}},
    {10, {"Dry Mix Level", 0, 127},                        { 100,   70,   50}},
    {11, feedbackLevel,                                    {  94,  108,  114}},
    {12, {"FB Level Ofst R", 1, 127, texts::offsets, 64},  {  64,   70,   64}},
    {13, {"AM Speed", 0, 127, texts::lfoSpeeds},           {  12,    5,   87}},
    {14, {"AM Wave", 0, 3, texts::tremoloWaves},           {   1,    0,    2}},
    {15, amDepth,                                          {  16,   80,  100}},
    {16, {"AM Inverse R", 0, 1, texts::normalInverse},     {   0,    1,    0}}
});

// "Mid Only" leaves the three levels at 64 and mutes low and high with their switches. "Near"
// mutes nothing and raises low by 12 steps and high by 10. The levels start at 0, not 1, so there
// are 64 steps below the centre and 63 above it.
constexpr auto isolator = effect("Isolator",
    {"Mid Only", "Near", "Flat"}, {
    { 1, {"On/off Switch", 0, 1, texts::offOn},      1},
    { 2, {"Low Level", 0, 127, texts::offsets, 64},  {64, 76, 64}},
    { 3, {"Mid Level", 0, 127, texts::offsets, 64},  64},
    { 4, {"High Level", 0, 127, texts::offsets, 64}, {64, 74, 64}},
    { 5, {"Low Mute", 0, 1, texts::offOn},           { 1,  0,  0}},
    { 6, {"Mid Mute", 0, 1, texts::offOn},           0},
    { 7, {"High Mute", 0, 1, texts::offOn},          { 1,  0,  0}}
});

// The divide type uses only a stretch of the note lengths, 5 to 11, so its lowest value is 5 and
// not 0. Both pan types show letters from one table, though one ends at 4 and the other at 9.
// "16th Mute" has its pan depth on the centre, 64, and only "Rock" has any drive.
constexpr auto slice = effect("Slice",
    {"Slice Beat", "8th Pan", "16th Mute", "Rock"}, {
    { 1, {"Divide Type", 5, 11, texts::noteLengths}, { 5,   8,  5,  8}},
    { 2, {"Gate Time", 0, 100, texts::percents},     {60,  90, 34, 72}},
    { 3, {"Pan AEG Type", 0, 4, texts::letters},     { 0,   1,  2,  3}},
    { 4, {"Pan AEG Min Level", 0, 127},              {20,  50,  0, 30}},
    { 5, {"Pan Depth", 1, 127, texts::offsets, 64},  {84, 124, 64, 74}},
    { 6, {"Divide Min Level", 0, 127},               { 0,  40,  0, 10}},
    { 7, {"Pan Type", 0, 9, texts::letters},         { 0,   1,  4,  2}},
    { 8, drive,                                      { 0,   0,  0, 64}},
    { 9, {"AEG Phase", 0, 15},                       0},
    {10, dryWetBalance,                              127},
    {13, eqLowFrequency,                             20},
    {14, eqLowGain,                                  64},
    {15, eqHighFrequency,                            46},
    {16, eqHighGain,                                 64}
});

// The delay time may reach 7400 here, twice the limit in autoSynth, so "Drift Armor" with 6000
// would not fit there. The damping offset in row 14 is centred on 10, with nine steps on either
// side: 8 in "Astonish" is two steps down and 12 in "Drift Armor" is two up.
constexpr auto techModulation = effect("Tech Modulation",
    {"Star Train", "Numerator", "Active Dist", "Astonish", "Drift Armor"}, {
    { 1, modSpeed,                                               {  40,   84, 110,  120,   12}},
    { 2, {"Mod Depth", 0, 127},                                  {  70,   54, 100,  122,   88}},
    { 3, {"Mod Gain", 52, 76, texts::decibels, 64},              {  64,   67,  73,   70,   62}},
    { 4, {"Mod Mix Balance", 1, 127, texts::dryWetBalances, 64}, {  74,   88, 104,  114,   80}},
    { 5, {"Pre Mod HPF Cutoff", 0, 52, texts::frequencies},      {  15,   22,  12,   26,   10}},
    { 6, {"Mod LPF Cutoff", 34, 60, texts::frequencies},         {  53,   50,  52,   56,   47}},
    { 7, {"Mod LPF Resonance", 10, 120, texts::tenths},          {  20,   40,  14,   70,   30}},
    { 8, time("Delay Time", 1, 7400),                            {2500, 1250, 200, 3700, 6000}},
    { 9, time("Delay Time Ofst R", 0, 884),                      { 300,    0,  40,  800,  500}},
    {10, dryWetBalance,                                          {  64,   74,  94,  100,   58}},
    {11, feedbackLevel,                                          {  98,  106,  76,  104,  110}},
    {12, {"FB Level Ofst R", 1, 127, texts::offsets, 64},        {  64,   64,  64,   72,   56}},
    {13, {"Feedback Hi Damp", 1, 10, texts::tenths},             {   8,    8,   8,    9,    5}},
    {14, {"FB Hi Damp Ofst R", 1, 19, texts::dampOffsets, 10},   {  10,   10,  10,    8,   12}}
});

// Every gain is centred on 180, so "Flat" has 180 in each gain row and in the output. The shelves
// and the output can move 120 steps either way, the PEQ bands 180. "Radio Speaker" puts both
// shelves at 60, their lowest value, and lifts bands 3 and 4 to 270 and 240.
constexpr auto anxEq501 = effect("ANX EQ 501",
    {"Flat", "Radio Speaker", "Dance Bd & Sn"}, {
    { 1, {"LSH F", 12, 84, texts::fineFrequencies},     { 48,  53,  28}},
    { 2, {"LSH G", 60, 300, texts::fineDecibels, 180},  {180,  60, 240}},
    { 3, {"PEQ2 Q", 0, 60, texts::qValues},             { 30,  12,  18}},
    { 4, {"PEQ2 F", 20, 124, texts::fineFrequencies},   { 72,  60,  24}},
    { 5, {"PEQ2 G", 0, 360, texts::fineDecibels, 180},  {180, 120, 230}},
    { 6, {"PEQ3 Q", 0, 60, texts::qValues},             { 30,  18,  12}},
    { 7, {"PEQ3 F", 20, 124, texts::fineFrequencies},   { 72,  80,  56}},
    { 8, {"PEQ3 G", 0, 360, texts::fineDecibels, 180},  {180, 270, 130}},
    { 9, {"PEQ4 Q", 0, 60, texts::qValues},             { 30,  18,  18}},
    {10, {"PEQ4 F", 20, 124, texts::fineFrequencies},   { 72,  88,  92}},
    {11, {"PEQ4 G", 0, 360, texts::fineDecibels, 180},  {180, 240, 220}},
    {12, {"HSH F", 60, 124, texts::fineFrequencies},    { 90,  94, 110}},
    {13, {"HSH G", 60, 300, texts::fineDecibels, 180},  {180,  60, 220}},
    {14, {"OUTPUT", 60, 300, texts::fineDecibels, 180}, {180, 120, 120}}
});

// The cutoff has the same name as the shared hpfCutoff but runs from 28 to 58 instead of 0 to 52,
// so it needs its own entry.
constexpr auto harmonicEnhancer = effect("Harmonic Enhancer",
    {"Edge", "Hi Edge", "Mid Edge"}, {
    { 1, {"HPF Cutoff", 28, 58, texts::frequencies}, {45, 51, 38}},
    { 2, drive,                                      {70, 64, 60}},
    { 3, {"Mix Level", 0, 127},                      {56, 60, 50}}
});

// With one preset, each bare number is simply the value of "Basic".
constexpr auto talkingModulator = effect("Talking Modulator",
    {"Basic"}, {
    { 1, {"Vowel", 0, 4, texts::vowels}, 0},
    { 2, {"Move Speed", 1, 62},          30},
    { 3, drive,                          48},
    { 4, outputLevel,                    80}
});

// This effect has a low EQ band but no high one. The damper control is in row 16, well apart from
// the rest, and starts at 0.
constexpr auto damperResonance = effect("Damper Resonance",
    {"Basic"}, {
    { 1, hpfCutoff,                                       6},
    { 2, lpfCutoff,                                       52},
    { 3, eqLowFrequency,                                  16},
    { 4, eqLowGain,                                       64},
    { 5, {"Hi Resonance", 1, 10, texts::tenths},          7},
    { 6, {"Pedal Response", 0, 2, texts::pedalResponses}, 1},
    {10, dryWetBalance,                                   34},
    {16, {"Damper Control", 0, 127},                      0}
});

// A pitch counts semitones from 64: 76 is an octave up, 52 an octave down, 69 a fourth up and 59 a
// fourth down. "Detune" keeps both pitches at 64 and moves the fine values nine steps apart from
// the centre, to 73 and 55. The two pans mirror each other in every preset, so their sum is 128,
// as with 24 and 104; keep this when changing one of them.
constexpr auto pitchChange = effect("Pitch Change",
    {"Detune", "Oct Echo", "Octaver", "Plus 4th", "Minus 4th", "Oval", "Step Up", "Step Down"}, {
    { 1, {"Pitch 1", 40, 88, texts::offsets, 64},          { 64,  76,  52,  69,  59,  64,  66,  62}},
    { 2, {"Fine1", 14, 114, texts::offsets, 64},           { 73,  64,  64,  64,  64,  78,  64,  64}},
    { 3, {"Initial Delay 1", 0, 127, texts::pitchDelays},  {  3,  79,   0,   0,   0,  38,  63,  63}},
    { 4, {"Feedback Level 1", 1, 127, texts::offsets, 64}, { 64, 100,  64,  64,  64,  94, 108, 108}},
    { 5, {"Pitch 2", 40, 88, texts::offsets, 64},          { 64,  52,  76,  69,  59,  64,  68,  60}},
    { 6, {"Fine 2", 14, 114, texts::offsets, 64},          { 55,  64,  64,  70,  58,  50,  64,  64}},
    { 7, {"Initial Delay 2", 0, 127, texts::pitchDelays},  {  4, 119,   0,   3,   3,  57, 127, 127}},
    { 8, {"Feedback Level 2", 1, 127, texts::offsets, 64}, { 64, 100,  64,  64,  64,  94, 108, 108}},
    {10, dryWetBalance,                                    64},
    {11, {"Pan 1", 1, 127, texts::pans, 64},               { 24,  24,  54,  34,  34,   1,  24,  24}},
    {12, {"Output Level 1", 0, 127},                       {100, 100, 110, 100, 100, 100, 100, 100}},
    {13, {"Pan 2", 1, 127, texts::pans, 64},               {104, 104,  74,  94,  94, 127, 104, 104}},
    {14, {"Output Level 2", 0, 127},                       {100, 100,  50,  60,  60, 100, 100, 100}}
});

// Density is written in place because it ends at 3, while the shared density goes to 4. The
// cutoffs are in rows 6 and 7, not in 4 and 5 as in the reverbs. The type numbers don't follow the
// preset order: "Reverse" is 3 and "Gate" is 2.
constexpr auto earlyReflection = effect("Early Reflection",
    {"Close", "Far", "Reverse", "Gate", "70s Gate"}, {
    { 1, {"Type", 0, 5, texts::reflectionTypes},  { 0,  1,  3,  2,  4}},
    { 2, {"Room Size", 0, 127, texts::roomSizes}, {10, 38, 31, 19, 15}},
    { 3, diffusion,                               { 8,  9,  7, 10,  6}},
    { 4, initialDelay,                            { 2, 29,  3,  1,  5}},
    { 5, feedbackLevel,                           {64, 70, 64, 64, 78}},
    { 6, hpfCutoff,                               {10, 12, 10,  8, 15}},
    { 7, lpfCutoff,                               {54, 50, 53, 56, 48}},
    {10, dryWetBalance,                           {52, 52, 74, 64, 64}},
    {11, {"Liveness", 0, 10},                     { 4,  6,  8, 10,  9}},
    {12, {"Density", 0, 3},                       { 3,  3,  3,  3,  2}},
    {13, feedbackHighDamp,                        { 8,  7,  8, 10,  6}}
});

// The rows run up to 24, where the other effects here end at 16 or before. Rows 15 to 24 are the
// gains of the ten bands, so band n is in row n + 14. Each gain can move 18 steps either way from
// 64, and all start there. The formant shift has only two steps on each side of 64.
constexpr auto vocoder = effect("Vocoder",
    {"Basic"}, {
    { 1, {"Formant Shift", 62, 66, texts::offsets, 64},      64},
    { 2, {"Formant Offset", 1, 127, texts::offsets, 64},     64},
    { 3, {"Vocoder Attack", 0, 29, texts::attackTimes},      1},
    { 4, {"Vocoder Release", 0, 23, texts::releaseTimes},    5},
    { 5, {"Gate Switch", 0, 1, texts::offOn},                1},
    { 6, {"Mic Gate Threshold", 55, 97, texts::thresholds},  73},
    { 7, {"HPF Freq", 27, 58, texts::vocoderHpfFrequencies}, 51},
    { 8, {"HPF Output Level", 0, 127},                       40},
    {10, dryWetBalance,                                      110},
    {11, {"Mic Level", 0, 127},                              100},
    {12, {"Inst Input Level", 0, 127},                       100},
    {13, {"Noise Input Level", 0, 127},                      24},
    {14, outputLevel,                                        100},
    {15, {"BPF1 Gain", 46, 82, texts::decibels, 64},         64},
    {16, {"BPF2 Gain", 46, 82, texts::decibels, 64},         64},
    {17, {"BPF3 Gain", 46, 82, texts::decibels, 64},         64},
    {18, {"BPF4 Gain", 46, 82, texts::decibels, 64},         64},
    {19, {"BPF5 Gain", 46, 82, texts::decibels, 64},         64},
    {20, {"BPF6 Gain", 46, 82, texts::decibels, 64},         64},
    {21, {"BPF7 Gain", 46, 82, texts::decibels, 64},         64},
    {22, {"BPF8 Gain", 46, 82, texts::decibels, 64},         64},
    {23, {"BPF9 Gain", 46, 82, texts::decibels, 64},         64},
    {24, {"BPF10 Gain", 46, 82, texts::decibels, 64},        64}
});

// clang-format on

} // namespace CMA::effects
