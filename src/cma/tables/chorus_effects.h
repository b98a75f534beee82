#pragma once

#include "cma/tables/shared_effect_parameters.h"

// Choruses, flangers and phasers.
namespace CMA::effects {

// clang-format off

constexpr auto gChorus = effect("G Chorus",
    {"Basic", "Fast", "Deep", "Mist", "Bright"}, {
    { 1, lfoSpeed,        {11, 50,  8,  4, 13}},
    { 3, pmDepth,         {54, 30, 92, 70, 50}},
    { 4, feedbackLevel,   {64, 64, 70, 78, 64}},
    { 5, delayOffset,     {20, 20, 20, 46, 13}},
    { 6, eqLowFrequency,  20},
    { 7, eqLowGain,       {64, 64, 64, 64, 62}},
    { 8, eqHighFrequency, {46, 46, 46, 46, 48}},
    { 9, eqHighGain,      {64, 64, 64, 64, 69}},
    {10, dryWetBalance,   64},
    {11, eqMidFrequency,  34},
    {12, eqMidGain,       64},
    {13, eqMidWidth,      10},
    {15, inputMode,       1}
});

constexpr auto twoModulator = effect("2 Modulator",
    {"Basic", "Fast", "Deep", "Mist", "Multi", "Panning Mod", "Vibrator", "Wonder", "Shimmer"}, {
    { 1, lfoSpeed,        {12, 55,  8,  4, 20,  15,  81, 31, 69}},
    { 2, amDepth,         {20, 20, 34, 12, 40, 100,   0, 56, 44}},
    { 3, pmDepth,         {48, 28, 88, 72, 60,  16,  20, 64, 22}},
    { 4, feedbackLevel,   {64, 64, 70, 78, 84,  64,  64, 94, 74}},
    { 5, delayOffset,     {20, 20, 20, 46, 30,  10,   5, 25, 15}},
    { 6, eqLowFrequency,  {20, 20, 20, 20, 20,  20,  20, 20, 22}},
    { 7, eqLowGain,       {64, 64, 64, 64, 64,  64,  64, 64, 60}},
    { 8, eqHighFrequency, {46, 46, 46, 46, 46,  46,  46, 46, 50}},
    { 9, eqHighGain,      {64, 64, 64, 64, 64,  64,  64, 64, 68}},
    {10, dryWetBalance,   {64, 64, 64, 64, 64,  64, 127, 64, 64}},
    {11, eqMidFrequency,  34},
    {12, eqMidGain,       64},
    {13, eqMidWidth,      10},
    {15, inputMode,       1}
});

constexpr auto tqmChorus = effect("TQM Chorus",
    {"Basic", "Fast", "Deep", "Slow", "Flangy"}, {
    { 1, lfoSpeed,        {12, 52, 10,  3,   6}},
    { 2, lfoDepth,        {50, 28, 94, 60,  64}},
    { 3, feedbackLevel,   {64, 64, 68, 64, 106}},
    { 4, delayOffset,     {20, 20, 20, 20,   3}},
    { 6, eqLowFrequency,  20},
    { 7, eqLowGain,       64},
    { 8, eqHighFrequency, 46},
    { 9, eqHighGain,      64},
    {10, dryWetBalance,   64},
    {11, eqMidFrequency,  34},
    {12, eqMidGain,       64},
    {13, eqMidWidth,      10},
    {15, inputMode,       1}
});

constexpr auto symphonic = effect("Symphonic",
    {"Basic", "Fast", "Deep", "Slow", "Analog"}, {
    { 1, lfoSpeed,        {15, 55, 12,  4, 10}},
    { 2, lfoDepth,        {44, 26, 86, 56, 62}},
    { 3, delayOffset,     {23, 23, 23, 23, 30}},
    { 6, eqLowFrequency,  {20, 20, 20, 20, 18}},
    { 7, eqLowGain,       {64, 64, 64, 64, 66}},
    { 8, eqHighFrequency, {46, 46, 46, 46, 45}},
    { 9, eqHighGain,      {64, 64, 64, 64, 59}},
    {10, dryWetBalance,   64},
    {11, eqMidFrequency,  34},
    {12, eqMidGain,       64},
    {13, eqMidWidth,      10}
});

constexpr auto ensembleDetune = effect("Ensemble Detune",
    {"Basic", "Soft Wide", "Deep Wide", "Stereo Sim"}, {
    { 1, {"Detune", 14, 114, texts::cents, 64},              {72, 70, 82, 67}},
    { 2, {"Initial Delay Lch", 0, 127, texts::delayOffsets}, {20, 36, 41,  3}},
    { 3, {"Initial Delay Rch", 0, 127, texts::delayOffsets}, {25, 51, 61, 36}},
    { 4, {"Spread", 0, 63},                                  {32, 60, 63, 48}},
    {10, dryWetBalance,                                      64},
    {11, eqLowFrequency,                                     20},
    {12, eqLowGain,                                          64},
    {13, eqHighFrequency,                                    46},
    {14, eqHighGain,                                         {64, 60, 64, 64}}
});

constexpr auto anxFlanger = effect("ANX Flanger",
    {"Basic", "Deep Mod1", "Deep Mod2", "Mad Mod"}, {
    { 1, {"Speed", 0, 235, texts::flangerSpeeds}, {117,  65,  48, 195}},
    { 2, manual,                                  { 63,  48,  72,  90}},
    { 3, depth,                                   { 63, 110, 120, 127}},
    { 4, feedback,                                { 63,  84,  92, 118}},
    { 5, {"Type", 0, 2, texts::channels},         {  0,   0,   1,   2}},
    { 6, {"Spread", 0, 127},                      { 63,  80,  96, 127}},
    { 7, {"Mix", 0, 127},                         { 63,  72,  72,  96}}
});

constexpr auto classicFlanger = effect("Classic Flanger",
    {"Basic", "Flange Chorus", "Psychedelic", "Jet"}, {
    { 1, lfoSpeed,                                                 {  6,  12,   3,   2}},
    { 2, lfoDepth,                                                 { 60,  46, 112, 120}},
    { 3, {"LFO Wave", 0, 2, texts::flangerLfoWaves},               {  0,   1,   1,   0}},
    { 4, {"Delay Offset", 0, 139, texts::flangerDelays},           { 65, 101,  81,  40}},
    { 5, {"Feedback Level", 0, 200, texts::feedbackPercents, 100}, {130, 112, 178,  12}},
    { 6, eqLowFrequency,                                           20},
    { 7, eqLowGain,                                                64},
    { 8, eqHighFrequency,                                          46},
    { 9, eqHighGain,                                               64},
    {10, dryWetBalance,                                            64},
    {11, eqMidFrequency,                                           34},
    {12, eqMidGain,                                                64},
    {13, eqMidWidth,                                               10},
    {14, {"Modulation Phase", 0, 16, texts::modulationPhases, 8},  { 12,  12,  16,   8}},
    {15, feedbackHighDamp,                                         {  9,   9,  10,  10}},
    {16, {"Analog Feel", 0, 10},                                   {  4,   4,   8,   2}}
});

constexpr auto tempoFlanger = effect("Tempo Flanger",
    {"Deep Mod", "Flange Chorus", "Metallic", "Psychedelic", "Jet"}, {
    { 1, {"LFO Speed", 5, 29, texts::noteLengths},                      { 17, 14,  21,  21,  29}},
    { 2, lfoDepth,                                                      {104, 46,  40, 116, 122}},
    { 3, feedbackLevel,                                                 { 94, 72, 118, 114,  10}},
    { 4, delayOffset,                                                   {  5, 18,   2,   8,   1}},
    { 5, {"LFO Phase Reset", 0, 2, texts::phaseResets},                 0},
    { 6, eqLowFrequency,                                                20},
    { 7, eqLowGain,                                                     64},
    { 8, eqHighFrequency,                                               46},
    { 9, eqHighGain,                                                    64},
    {10, dryWetBalance,                                                 64},
    {11, eqMidFrequency,                                                34},
    {12, eqMidGain,                                                     64},
    {13, eqMidWidth,                                                    10},
    {14, {"LFO Phase difference", 4, 124, texts::phaseDifferences, 64}, { 94, 94,  94, 124,  94}}
});

constexpr auto dynamicFlanger = effect("Dynamic Flanger",
    {"Follow", "Reverse", "Distorted", "Sync"}, {
    { 1, sensitivity,              { 72,  72, 104,  60}},
    { 2, {"Delay Offset", 0, 127}, { 20,  90,  34,  50}},
    { 3, feedbackLevel,            {100, 100, 118, 108}},
    { 4, attackTime,               { 57,  57,  23,  88}},
    { 5, releaseTime,              { 85,  85,  67,  98}},
    { 6, releaseCurve,             64},
    { 7, direction,                {  0,   1,   0,   0}},
    { 8, thresholdLevel,           { 24,  24,  10,  24}},
    { 9, levelOffset,              {  0,   0,   0,  30}},
    {10, dryWetBalance,            { 64,  64,  84,  64}},
    {13, eqLowFrequency,           20},
    {14, eqLowGain,                64},
    {15, eqHighFrequency,          46},
    {16, eqHighGain,               64}
});

constexpr auto anxPhaserMono = effect("ANX Phaser Mono",
    {"E Piano", "Orange90", "Two Phase", "Deep Six", "Deep Eight", "Lite Eight", "Deep Sweeper", "Orange100",
    "Red Twelve", "Blue Sixteen", "Clavi1", "Clavi2", "E.Guitar1", "E.Guitar2", "E.Guitar3", "Vibrato1", "Vibrato2",
    "Vibrato3", "Ambience1", "Ambience2"}, {
    { 1, {"Speed", 0, 252, texts::phaserSpeeds},
        {126, 86, 63,  55,  46, 74,   0, 96, 58,  42, 112, 168, 92, 143,  31, 212, 222, 231, 10, 21}},
    { 2, manual,
        { 63, 70, 58,  60,  60, 66,  56, 72, 64,  62,  74,  80, 68,  68,  54,  64,  64,  64, 84, 96}},
    { 3, depth,
        { 63, 84, 92, 108, 112, 44, 127, 80, 96, 100,  70,  54, 74,  60, 104,  36,  48,  62, 34, 46}},
    { 4, feedback,
        { 63, 40, 72,  88,  92, 30,  96, 56, 76,  80,  70,  84, 48,  58,  74,   8,  12,  18, 20, 34}},
    { 5, {"Stage", 0, 5, texts::phaserStages},
        {  0,  0,  1,   1,   2,  2,   3,  3,  4,   5,   1,   2,  0,   1,   2,   0,   1,   2,  4,  5}},
    { 6, {"Mode", 0, 2, texts::channels},
        {  0,  1,  1,   0,   1,  2,   0,  2,  1,   1,   1,   2,  0,   0,   0,   2,   2,   2,  0,  2}},
    { 7, {"Color", 0, 127},
        { 63, 63, 80,  63,  72, 40,  90, 50, 70,  84,  58,  66, 63,  63,  63,  63,  63,  88, 63, 63}}
});

constexpr auto anxPhaserStereo = effect("ANX Phaser Stereo",
    {"Deep Sweeper", "E.Piano1", "E.Piano2", "Clavi1", "Clavi2", "E.Guitar1", "E.Guitar2", "E.Guitar3", "Deep Six",
    "Deep Eight", "Vibrato1", "Vibrato2", "Vibrato3", "Ambience1", "Ambience2"}, {
    { 1, {"Speed", 0, 252, texts::phaserSpeeds},
        {  0, 126,  98, 112, 168, 92, 143,  31,  55,  46, 212, 222, 231,  10,  21}},
    { 2, manual,
        { 56,  63,  68,  74,  80, 68,  68,  54,  60,  60,  64,  64,  64,  84,  96}},
    { 3, depth,
        {127,  63,  78,  70,  54, 74,  60, 104, 108, 112,  36,  48,  62,  34,  46}},
    { 4, feedback,
        { 96,  63,  56,  70,  84, 48,  58,  74,  88,  92,   8,  12,  18,  20,  34}},
    { 5, {"Stage", 0, 3, texts::phaserStages},
        {  3,   0,   1,   1,   2,  0,   1,   2,   1,   2,   0,   1,   2,   2,   3}},
    { 6, {"Mode", 0, 1, texts::channels},
        {  0,   0,   1,   1,   1,  0,   0,   0,   1,   1,   1,   1,   1,   0,   1}},
    { 7, {"Color", 0, 127},
        { 90,  63,  60,  58,  66, 63,  63,  63,  70,  72,  63,  63,  88,  63,  63}},
    { 8, {"Spread", 0, 127},
        { 96,  63, 100,  50,  40, 48,  64,  80,  72,  80,  20,  50,  90, 110, 127}}
});

constexpr auto tempoPhaser = effect("Tempo Phaser",
    {"Basic", "Deep Phase"}, {
    { 1, {"LFO Speed", 5, 29, texts::noteLengths},      {17,  21}},
    { 2, lfoDepth,                                      {64, 112}},
    { 3, {"Phase Shift Offset", 0, 127},                {64,  56}},
    { 4, feedbackLevel,                                 {84, 110}},
    { 5, {"LFO Phase Reset", 0, 2, texts::phaseResets}, 0},
    { 6, eqLowFrequency,                                20},
    { 7, eqLowGain,                                     64},
    { 8, eqHighFrequency,                               46},
    { 9, eqHighGain,                                    64},
    {10, dryWetBalance,                                 64},
    {11, {"Stage", 4, 22},                              { 8,  12}},
    {12, {"Diffusion", 0, 1, texts::monoStereo},        1}
});

constexpr auto dynamicPhaser = effect("Dynamic Phaser",
    {"Follow", "Reverse", "Light"}, {
    { 1, sensitivity,     {76, 76, 40}},
    { 2, levelOffset,     {20, 90, 40}},
    { 3, feedbackLevel,   {98, 98, 78}},
    { 4, attackTime,      {57, 57, 76}},
    { 5, releaseTime,     {85, 85, 93}},
    { 6, releaseCurve,    64},
    { 7, direction,       { 0,  1,  0}},
    { 8, thresholdLevel,  24},
    {10, dryWetBalance,   {64, 64, 50}},
    {11, {"Stage", 4, 6}, { 5,  5,  4}},
    {13, eqLowFrequency,  20},
    {14, eqLowGain,       64},
    {15, eqHighFrequency, 46},
    {16, eqHighGain,      64}
});

// clang-format on

} // namespace CMA::effects
