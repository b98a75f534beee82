#pragma once

#include "cma/tables/shared_effect_parameters.h"

// Delays and echoes.
namespace CMA::effects {

// clang-format off

constexpr auto crossDelay = effect("Cross Delay",
    {"Basic", "Short", "Long", "Very Long"}, {
    { 1, time("Delay Time L>R", 1, 16383),           {3500, 1400, 6000, 10000}},
    { 2, time("Delay Time R>L", 1, 16383),           {3500, 1600, 6000, 10000}},
    { 3, feedbackLevel,                              {  88,   82,   94,   100}},
    { 4, {"Input Select", 0, 2, texts::delayInputs}, 2},
    { 5, feedbackHighDamp,                           8},
    {10, dryWetBalance,                              40},
    {13, eqLowFrequency,                             20},
    {14, eqLowGain,                                  64},
    {15, eqHighFrequency,                            46},
    {16, eqHighGain,                                 64}
});

constexpr auto tempoCrossDelay = effect("Tempo Cross Delay",
    {"4beat Echo", "Dotted 8th Echo", "8beat Echo", "Triplet Echo", "2beat Echo"}, {
    { 1, {"Delay Time L>R", 0, 19, texts::noteLengths}, {11, 10,  8,  9, 14}},
    { 2, {"Delay Time R>L", 0, 19, texts::noteLengths}, {11, 10,  8,  9, 14}},
    { 3, feedbackLevel,                                 {88, 88, 88, 88, 80}},
    { 4, {"Input Select", 0, 2, texts::delayInputs},    0},
    { 5, feedbackHighDamp,                              8},
    { 6, lag,                                           64},
    {10, dryWetBalance,                                 40},
    {13, eqLowFrequency,                                20},
    {14, eqLowGain,                                     64},
    {15, eqHighFrequency,                               46},
    {16, eqHighGain,                                    64}
});

constexpr auto tempoDelayMono = effect("Tempo Delay Mono",
    {"4beat Echo", "Mono Out 4beat", "Dotted 8th Echo", "8beat Echo", "Mono Out Dot8", "Mono Out 8beat",
    "Triplet Echo", "Triplet Mono", "Analog Delay"}, {
    { 1, {"Delay Time", 0, 19, texts::noteLengths},          {11, 11, 10,  8, 10,  8,  9,  9, 10}},
    { 2, feedbackLevel,                                      {88, 88, 88, 88, 88, 88, 88, 88, 98}},
    { 3, feedbackHighDamp,                                   { 8,  8,  8,  8,  8,  8,  8,  8,  3}},
    { 4, {"L/R Diffusion", 1, 127, texts::milliseconds, 64}, {76, 64, 76, 76, 64, 64, 76, 64, 64}},
    { 5, lag,                                                64},
    {10, dryWetBalance,                                      40},
    {13, eqLowFrequency,                                     20},
    {14, eqLowGain,                                          {64, 64, 64, 64, 64, 64, 64, 64, 61}},
    {15, eqHighFrequency,                                    {46, 46, 46, 46, 46, 46, 46, 46, 42}},
    {16, eqHighGain,                                         {64, 64, 64, 64, 64, 64, 64, 64, 58}}
});

constexpr auto tempoDelayStereo = effect("Tempo Delay Stereo",
    {"4beat Echo", "Dotted 8th Echo", "8beat Echo", "Triplet Echo"}, {
    { 1, {"Delay Time", 0, 19, texts::noteLengths},          {11, 10, 8, 9}},
    { 2, feedbackLevel,                                      88},
    { 3, feedbackHighDamp,                                   8},
    { 4, {"L/R Diffusion", 1, 127, texts::milliseconds, 64}, 64},
    { 5, lag,                                                64},
    {10, dryWetBalance,                                      40},
    {13, eqLowFrequency,                                     20},
    {14, eqLowGain,                                          64},
    {15, eqHighFrequency,                                    46},
    {16, eqHighGain,                                         64}
});

constexpr auto controlDelay = effect("Control Delay",
    {"Basic"}, {
    { 1, time("Delay Time", 1, 14860),                 4000},
    { 2, {"Transition Rate", 1, 48},                   24},
    { 3, feedbackLevel,                                88},
    { 4, feedbackHighDamp,                             8},
    { 6, eqLowFrequency,                               20},
    { 7, eqLowGain,                                    64},
    { 8, eqHighFrequency,                              46},
    { 9, eqHighGain,                                   64},
    {10, dryWetBalance,                                40},
    {11, {"Control Type", 0, 1, texts::delayControls}, 0}
});

constexpr auto delayLr = effect("Delay LR",
    {"Basic", "Mono", "Doubling", "Short", "Fast", "Long", "Very Long", "Analog Delay", "Ping Pong", "Bounce"}, {
    { 1, time("Delay Time L", 1, 16383),    {3000, 3400, 220, 1100, 1800, 5200,  9000, 3800, 3000, 2000}},
    { 2, time("Delay Time R", 1, 16383),    {3600, 3400, 310, 1400, 2200, 6000, 10000, 3800, 6000, 6000}},
    { 3, time("Feedback Time 1", 1, 16383), {3600, 3400, 220, 1400, 2200, 6000, 10000, 3800, 6000, 6000}},
    { 4, time("Feedback Time 2", 1, 16383), {3600, 3400, 310, 1400, 2200, 6000, 10000, 3800, 6000, 6000}},
    { 5, feedbackLevel,                     {  84,   86,  64,   78,   90,   92,    98,   98,   94,   96}},
    { 6, feedbackHighDamp,                  {   8,    8,  10,    8,    8,    8,     8,    3,    8,    7}},
    {10, dryWetBalance,                     40},
    {13, eqLowFrequency,                    20},
    {14, eqLowGain,                         {  64,   64,  64,   64,   64,   64,    64,   61,   64,   64}},
    {15, eqHighFrequency,                   {  46,   46,  46,   46,   46,   46,    46,   42,   46,   46}},
    {16, eqHighGain,                        {  64,   64,  64,   64,   64,   64,    64,   58,   64,   64}}
});

constexpr auto delayLcr = effect("Delay LCR",
    {"Bounce", "Analog Delay"}, {
    { 1, time("Delay Time L", 1, 16383),  {2000, 3600}},
    { 2, time("Delay Time R", 1, 16383),  {6000, 3800}},
    { 3, time("Delay Time C", 1, 16383),  {4000, 3700}},
    { 4, time("Feedback Time", 1, 16383), {6000, 3700}},
    { 5, feedbackLevel,                   {  94,   98}},
    { 6, {"Delay Level C", 0, 127},       { 100,  110}},
    { 7, feedbackHighDamp,                {   8,    3}},
    {10, dryWetBalance,                   40},
    {13, eqLowFrequency,                  20},
    {14, eqLowGain,                       {  64,   61}},
    {15, eqHighFrequency,                 {  46,   42}},
    {16, eqHighGain,                      {  64,   58}}
});

constexpr auto delayLrStereo = effect("Delay LR Stereo",
    {"Basic", "Doubling", "Short", "Fast", "Long", "Very Long", "Analog Delay"}, {
    { 1, time("Delay Time L", 1, 16383),    {3200, 180, 1200, 2000, 5600, 9600, 3700}},
    { 2, time("Delay Time R", 1, 16383),    {3200, 270, 1200, 2000, 5600, 9600, 3900}},
    { 3, time("Feedback Time L", 1, 16383), {3200, 180, 1200, 2000, 5600, 9600, 3700}},
    { 4, time("Feedback Time R", 1, 16383), {3200, 270, 1200, 2000, 5600, 9600, 3900}},
    { 5, feedbackLevel,                     {  84,  64,   78,   90,   92,   98,   98}},
    { 6, feedbackHighDamp,                  {   8,  10,    8,    8,    8,    8,    3}},
    {10, dryWetBalance,                     40},
    {13, eqLowFrequency,                    20},
    {14, eqLowGain,                         {  64,  64,   64,   64,   64,   64,   61}},
    {15, eqHighFrequency,                   {  46,  46,   46,   46,   46,   46,   42}},
    {16, eqHighGain,                        {  64,  64,   64,   64,   64,   64,   58}}
});

// clang-format on

} // namespace CMA::effects
