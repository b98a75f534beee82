#include "cma/tables/voice_element_tables.h"

namespace CMA {

namespace {

// clang-format off

constexpr ParameterRow<unsigned char> element[] = {
    {  0, "Element Switch",                          0,   1,   0,   0, texts::offOn,             1, 0x410000},
    {  1, "Wave Select",                             0,   0,   0,   0, texts::waveBanks,         1, 0x410001},
    {  2, "Element Group Number",                    0,   7,   0,   0, texts::channels,          1, 0x410002},
    {  3, "Rcv Note Off",                            1,   1,   1,   1, texts::offOn,             1, 0x410005},
    {  4, "Key Assign",                              1,   1,   1,   1, texts::singleMulti,       1, 0x410006},
    {  5, "Alternate Group",                         0,   0,   0,   0, texts::offOn,             1, 0x410007},
    {  6, "Pan",                                     1, 127,  64,  64, texts::pans,              1, 0x410008},
    {  7, "Random Pan Depth",                        0, 127,   0,   0, {},                       1, 0x410009},
    {  8, "Alternate Pan Depth",                     0, 127,  64,  64, texts::pans,              1, 0x41000A},
    {  9, "Scaling Pan Depth",                       0, 127,  64,  64, texts::offsets,           1, 0x41000B},
    { 10, "SA Control",                              0,   7,   0,   0, texts::saControls,        1, 0x41000C},
    { 11, "Note Limit Low",                          0, 127,   0,   0, texts::notes,             1, 0x41000D},
    { 12, "Note Limit High",                         0, 127,   0, 127, texts::notes,             1, 0x41000E},
    { 13, "Velocity Limit Low",                      1, 127,   1,   1, {},                       1, 0x41000F},
    { 14, "Velocity Limit High",                     1, 127,   1, 127, {},                       1, 0x410010},
    { 15, "Velocity Cross Fade",                     0, 127,   0,   0, {},                       1, 0x410011},
    { 16, "Key On Delay",                            0, 127,   0,   0, {},                       1, 0x410012},
    { 17, "Tempo Sync",                              0,   1,   0,   0, texts::offOn,             1, 0x410013},
    { 18, "Element Reverb Send Level",             127, 127, 127, 127, {},                       1, 0x410014},
    { 19, "Element Chorus Send Level",             127, 127, 127, 127, {},                       1, 0x410015},
    { 20, "Insertion Effect Switch",                 0,   2,   0,   1, texts::insertionSwitches, 1, 0x410017},
    { 21, "Output Select",                           0,   0,   0,   0, texts::elementOutputs,    1, 0x410018},
    { 22, "Controller Set1 Element Sw",              0,   1,   0,   1, texts::offOn,             2, 0x410019},
    { 23, "Controller Set2 Element Sw",              0,   1,   0,   1, texts::offOn,             2, 0x410019},
    { 24, "Controller Set3 Element Sw",              0,   1,   0,   1, texts::offOn,             2, 0x410019},
    { 25, "Controller Set4 Element Sw",              0,   1,   0,   1, texts::offOn,             2, 0x410019},
    { 26, "Controller Set5 Element Sw",              0,   1,   0,   1, texts::offOn,             2, 0x410019},
    { 27, "Controller Set6 Element Sw",              0,   1,   0,   1, texts::offOn,             2, 0x410019},
    { 28, "LFO Set1 Element Sw",                     0,   1,   0,   1, texts::offOn,             2, 0x41001B},
    { 29, "LFO Set2 Element Sw",                     0,   1,   0,   1, texts::offOn,             2, 0x41001B},
    { 30, "LFO Set3 Element Sw",                     0,   1,   0,   1, texts::offOn,             2, 0x41001B},
    { 31, "Key On Delay Tempo",                      5,  21,   5,  11, texts::lfoTempoSpeeds,    1, 0x41001D},
    { 32, "Half Damper Switch",                      0,   1,   0,   0, texts::offOn,             1, 0x41001E},
    { 33, "Element Level",                           0, 127,   0, 127, {},                       1, 0x410020},
    { 34, "Level Velocity Sensitivity",              0, 127,  64,  64, texts::offsets,           1, 0x410021},
    { 35, "Level Velocity Offset",                   0, 127,   0,   0, {},                       1, 0x410022},
    { 36, "Level Sens Key Curve",                    0,   4,   0,   3, {},                       1, 0x410023},
    { 37, "AEG Attack Time",                         0, 127,   0,   0, {},                       1, 0x410025},
    { 38, "AEG Decay1 Time",                         0, 127,   0,  64, {},                       1, 0x410026},
    { 39, "AEG Decay2 Time",                         0, 127,   0,  64, {},                       1, 0x410027},
    { 40, "AEG Sustain Time",                        0, 127,   0, 127, {},                       1, 0x410028},
    { 41, "AEG Release Time",                        0, 127,   0,  50, {},                       1, 0x410029},
    { 42, "AEG Init Level",                          0, 127,   0,   0, {},                       1, 0x41002A},
    { 43, "AEG Attack Level",                        0, 127,   0, 127, {},                       1, 0x41002B},
    { 44, "AEG Decay1 Level",                        0, 127,   0, 127, {},                       1, 0x41002C},
    { 45, "AEG Decay2 Level",                        0, 127,   0, 127, {},                       1, 0x41002D},
    { 46, "AEG Time Velocity Segment",               0,   4,   0,   4, texts::envelopeSegments,  1, 0x41002F},
    { 47, "AEG Time Velocity Sensitivity",           0, 127,  64,  64, texts::offsets,           1, 0x410030},
    { 48, "AEG Time Key Follow Sensitivity",         0, 127,  64,  64, texts::offsets,           1, 0x410031},
    { 49, "AEG Time Key Follow Center Key",          0, 127,   0,  24, texts::notes,             1, 0x410032},
    { 50, "Level Scaling Break Point 1",             0, 124,   0,  36, texts::notes,             1, 0x410033},
    { 51, "Level Scaling Break Point 2",             1, 125,   1,  48, texts::notes,             1, 0x410034},
    { 52, "Level Scaling Break Point 3",             2, 126,   2,  60, texts::notes,             1, 0x410035},
    { 53, "Level Scaling Break Point 4",             3, 127,   3,  72, texts::notes,             1, 0x410036},
    { 54, "Level Scaling Offset 1",                  0, 255,   0, 128, texts::wideOffsets,       2, 0x410037},
    { 55, "Level Scaling Offset 2",                  0, 255,   0, 128, texts::wideOffsets,       2, 0x410039},
    { 56, "Level Scaling Offset 3",                  0, 255,   0, 128, texts::wideOffsets,       2, 0x41003B},
    { 57, "Level Scaling Offset 4",                  0, 255,   0, 128, texts::wideOffsets,       2, 0x41003D},
    { 58, "Level Key Follow Sensitivity",            0, 127,   0,  64, texts::keyFollows,        1, 0x41003F},
    { 59, "Coarse Tune",                            16, 112,  16,  64, texts::semitones,         1, 0x410041},
    { 60, "Fine Tune",                               0, 127,   0,  64, texts::cents,             1, 0x410042},
    { 61, "Pitch Velocity Sensitivity",              0, 127,   0,  64, texts::offsets,           1, 0x410043},
    { 62, "Random Pitch Depth",                      0, 127,   0,   0, {},                       1, 0x410045},
    { 63, "Pitch Key Follow Sensitivity",            0, 127,   0,  96, texts::keyFollows,        1, 0x410046},
    { 64, "Pitch Key Follow Center Key",             0, 127,   0,  60, texts::notes,             1, 0x410047},
    { 65, "Pitch Fine Scaling Sensitivity",          0, 127,   0,  64, texts::offsets,           1, 0x410048},
    { 66, "PEG Hold Time",                           0, 127,   0,   0, {},                       1, 0x410049},
    { 67, "PEG Attack Time",                         0, 127,   0,  40, {},                       1, 0x41004A},
    { 68, "PEG Decay1 Time",                         0, 127,   0,  64, {},                       1, 0x41004B},
    { 69, "PEG Decay2 Time",                         0, 127,   0,  64, {},                       1, 0x41004C},
    { 70, "PEG Release Time",                        0, 127,   0,  64, {},                       1, 0x41004D},
    { 71, "PEG Hold Level",                          0, 255,   0, 128, texts::wideOffsets,       2, 0x41004E},
    { 72, "PEG Attack Level",                        0, 255,   0, 128, texts::wideOffsets,       2, 0x410050},
    { 73, "PEG Decay1 Level",                        0, 255,   0, 128, texts::wideOffsets,       2, 0x410052},
    { 74, "PEG Decay2 Level",                        0, 255,   0, 128, texts::wideOffsets,       2, 0x410054},
    { 75, "PEG Release Level",                       0, 255,   0, 128, texts::wideOffsets,       2, 0x410056},
    { 76, "PEG Depth",                               0, 127,   0,  84, texts::offsets,           1, 0x410058},
    { 77, "PEG Time Velocity Segment",               0,   4,   0,   4, texts::envelopeSegments,  1, 0x410059},
    { 78, "PEG Time Velocity Sensitivity",           0, 127,   0,  64, texts::offsets,           1, 0x41005A},
    { 79, "PEG Level Velocity Sensitivity",          0, 127,   0,  64, texts::offsets,           1, 0x41005B},
    { 80, "PEG Level Sens Velocity Curve",           0,   4,   0,   2, {},                       1, 0x41005C},
    { 81, "PEG Time Key Follow Sensitivity",         0, 127,   0,  64, texts::offsets,           1, 0x41005D},
    { 82, "PEG Time Key Follow Center Key",          0, 127,   0,  60, texts::notes,             1, 0x41005E},
    { 83, "Filter Type",                             0,  21,   0,   4, texts::filterTypes,       1, 0x420000, none, values::filterTypes},
    { 84, "Filter Cutoff Frequency",                 0, 255,   0, 160, {},                       2, 0x420001},
    { 85, "Filter Cutoff Velocity Sensitivity",      0, 127,   0,  64, texts::offsets,           1, 0x420003},
    { 86, "Filter Resonance/Width/Band",             0, 127,   0,   0, {},                       1, 0x420005},
    { 87, "Filter Resonance Velocity Sensitivity",   0, 127,   0,  64, texts::offsets,           1, 0x420006},
    { 88, "HPF Cutoff Frequency",                    0, 255,   0,   0, {},                       2, 0x420007},
    { 89, "Distance",                                0, 255,   0, 128, texts::wideOffsets,       2, 0x42000A},
    { 90, "Filter Gain",                             0, 255,   0, 230, {},                       2, 0x42000C},
    { 91, "FEG Hold Time",                           0, 127,   0,   0, {},                       1, 0x42000E},
    { 92, "FEG Attack Time",                         0, 127,   0,   0, {},                       1, 0x42000F},
    { 93, "FEG Decay1 Time",                         0, 127,   0,  64, {},                       1, 0x420010},
    { 94, "FEG Decay2 Time",                         0, 127,   0,  64, {},                       1, 0x420011},
    { 95, "FEG Release Time",                        0, 127,   0,  80, {},                       1, 0x420012},
    { 96, "FEG Hold Level",                          0, 255,   0, 128, texts::wideOffsets,       2, 0x420013},
    { 97, "FEG Attack Level",                        0, 255,   0, 255, texts::wideOffsets,       2, 0x420015},
    { 98, "FEG Decay1 Level",                        0, 255,   0, 255, texts::wideOffsets,       2, 0x420017},
    { 99, "FEG Decay2 Level",                        0, 255,   0, 255, texts::wideOffsets,       2, 0x420019},
    {100, "FEG Release Level",                       0, 255,   0, 128, texts::wideOffsets,       2, 0x42001B},
    {101, "FEG Depth",                               0, 127,   0, 104, texts::offsets,           1, 0x42001D},
    {102, "FEG Time Velocity Segment",               0,   4,   0,   4, texts::envelopeSegments,  1, 0x42001E},
    {103, "FEG Time Velocity Sensitivity",           0, 127,   0,  64, texts::offsets,           1, 0x42001F},
    {104, "FEG Level Velocity Sensitivity",          0, 127,   0,  64, texts::offsets,           1, 0x420020},
    {105, "FEG Level Velocity Curve",                0,   4,   0,   2, {},                       1, 0x420021},
    {106, "FEG Time Key Follow Sensitivity",         0, 127,   0,  64, texts::offsets,           1, 0x420022},
    {107, "FEG Time Key Follow Center Key",          0, 127,   0,  24, texts::notes,             1, 0x420023},
    {108, "Filter Cutoff Scaling Break Point 1",     0, 124,   0,  36, texts::notes,             1, 0x420024},
    {109, "Filter Cutoff Scaling Break Point 2",     1, 125,   1,  48, texts::notes,             1, 0x420025},
    {110, "Filter Cutoff Scaling Break Point 3",     2, 126,   2,  60, texts::notes,             1, 0x420026},
    {111, "Filter Cutoff Scaling Break Point 4",     3, 127,   3,  72, texts::notes,             1, 0x420027},
    {112, "Filter Cutoff Scaling Offset 1",          0, 255,   0, 128, texts::wideOffsets,       2, 0x420028},
    {113, "Filter Cutoff Scaling Offset 2",          0, 255,   0, 128, texts::wideOffsets,       2, 0x42002A},
    {114, "Filter Cutoff Scaling Offset 3",          0, 255,   0, 128, texts::wideOffsets,       2, 0x42002C},
    {115, "Filter Cutoff Scaling Offset 4",          0, 255,   0, 128, texts::wideOffsets,       2, 0x42002E},
    {116, "Filter Cutoff Key Follow Sensitivity",    0, 127,   0,  74, texts::keyFollows,        1, 0x420030},
    {117, "HPF Cutoff Key Follow Sensitivity",       0, 127,   0,  64, texts::keyFollows,        1, 0x420031},
    {118, "EQ Type",                                 0,   5,   0,   0, texts::elementEqTypes,    1, 0x420032},
    {119, "EQ Q",                                    0,  31,   0,   0, texts::eqQValues,         1, 0x420033},
    {120, "EQ Low Frequency",                       46, 251,   0,  54, texts::eqFrequencies,     2, 0x420034},
    {121, "EQ Low Gain",                            32,  96,  32,  64, texts::eqDecibels,        1, 0x420036},
    {122, "EQ High Frequency",                     131, 241,   0, 231, texts::eqFrequencies,     2, 0x420037},
    {123, "EQ High Gain",                           32,  96,  32,  64, texts::eqDecibels,        1, 0x420039},
    {124, "LFO Wave",                                0,   2,   0,   1, texts::elementLfoWaves,   1, 0x42003A},
    {125, "LFO Key On Sync",                         0,   1,   0,   1, texts::offOn,             1, 0x42003B},
    {126, "LFO Key On Delay Time",                   0, 127,   0,   0, {},                       1, 0x42003C},
    {127, "LFO Speed",                               0,  63,   0,  38, {},                       1, 0x42003D},
    {128, "LFO AMod Depth",                          0, 127,   0,   0, {},                       1, 0x42003E},
    {129, "LFO PMod Depth",                          0, 127,   0,   0, {},                       1, 0x42003F},
    {130, "LFO FMod Depth",                          0, 127,   0,   0, {},                       1, 0x420040},
    {131, "LFO Fade In Time",                        0, 127,   0,   0, {},                       1, 0x420041},
    {132, "LFO Phase Offset",                        0,   5,   0,   0, texts::lfoPhases,         1, 0x420042},
    {133, "LFO Set1 Depth Offset",                   0, 127,   0, 127, {},                       1, 0x420043},
    {134, "LFO Set2 Depth Offset",                   0, 127,   0, 127, {},                       1, 0x420044},
    {135, "LFO Set3 Depth Offset",                   0, 127,   0, 127, {},                       1, 0x420045},
};

constexpr ParameterRow<unsigned char> drumKey[] = {
    {  0, "Key Switch",                        0,   1,  1,   1, texts::offOn,             1, 0x470000},
    {  1, "Wave Type",                         0,   0,  0,   0, texts::waveBanks,         1, 0x470001},
    {  3, "Receive Note Off",                  0,   1,  0,   1, texts::offOn,             1, 0x470003},
    {  4, "Assign Mode",                       0,   1,  0,   1, texts::singleMulti,       1, 0x470004},
    {  5, "Alternate Group",                   0, 127,  0,   0, texts::numbersOrOff,      1, 0x470005},
    {  6, "Pan",                               1, 127, 64,  64, texts::pans,              1, 0x470008},
    {  7, "Random Pan Depth",                  0, 127,  0,   0, {},                       1, 0x470009},
    {  8, "Alternate Pan Depth",               0, 127, 64,  64, texts::pans,              1, 0x47000A},
    { 18, "Key Reverb Send Level",             0, 127,  0, 127, {},                       1, 0x47000B},
    { 19, "Key Chorus Send Level",             0, 127,  0, 127, {},                       1, 0x47000C},
    { 20, "Insertion Effect Switch",           0,   2,  0,   1, texts::insertionSwitches, 1, 0x47000E},
    { 21, "Output Select",                     0,  79,  0,   0, texts::elementOutputs,    1, 0x47000F, none, values::elementOutputs},
    { 33, "Key Level",                         0, 127,  0, 127, {},                       1, 0x470010},
    { 34, "Level Velocity Sensitivity",        0, 127, 64,  64, texts::offsets,           1, 0x470011},
    { 37, "AEG Attack Time",                   0, 127,  0,   0, {},                       1, 0x470013},
    { 38, "AEG Decay1 Time",                   0, 127,  0,  64, {},                       1, 0x470014},
    { 39, "AEG Decay2 Time",                   0, 127,  0,  64, texts::numbersOrHold,     1, 0x470015},
    { 44, "AEG Decay1 Level",                  0, 127,  0, 127, {},                       1, 0x470019},
    { 59, "Coarse Tune",                      16, 112, 16,  64, texts::semitones,         1, 0x47001C},
    { 60, "Fine Tune",                         0, 127,  0,  64, texts::cents,             1, 0x47001D},
    { 61, "Pitch Velocity Sensitivity",        0, 127,  0,  64, texts::offsets,           1, 0x47001E},
    { 84, "LPF Cutoff Frequency",              0, 255,  0, 255, {},                       2, 0x470020},
    { 85, "LPF Cutoff Velocity Sensitivity",   0, 127,  0,  64, texts::offsets,           1, 0x470022},
    { 86, "LPF Resonance",                     0, 127,  0,   0, {},                       1, 0x470023},
    { 88, "HPF Cutoff Frequency",              0, 255,  0,   0, {},                       2, 0x470025},
    {118, "EQ Type",                           0,   5,  0,   0, texts::elementEqTypes,    1, 0x470027},
    {119, "EQ Q",                              0,  31,  0,   0, texts::eqQValues,         1, 0x470028},
    {120, "EQ Low Frequency",                 46, 251,  0,  54, texts::eqFrequencies,     2, 0x470029},
    {121, "EQ Low Gain",                      32,  96, 32,  64, texts::eqDecibels,        1, 0x47002B},
    {122, "EQ High Frequency",               131, 241,  0, 231, texts::eqFrequencies,     2, 0x47002C},
    {123, "EQ High Gain",                     32,  96, 32,  64, texts::eqDecibels,        1, 0x47002E},
};

constexpr ParameterRow<unsigned short> elementWave[] = {
    {0, "Wave Number", 1, 16383, 0, 1, {}, 2, 0x410003},
};

constexpr ParameterRow<unsigned short> drumKeyWave[] = {
    {0, "Wave Number", 1, 16383, 0, 1762, {}, 2, 0x470006},
};

// clang-format on

} // namespace

constexpr Specs<unsigned char, 136> normalVoiceElementParam8Spec = specs<136>(element);
constexpr Addresses<136> sysExNormalVoiceElementParam8Table = addresses<136>(element);

constexpr Specs<unsigned char, 136> drumVoiceElementParam8Spec = specs<136>(drumKey);
constexpr Addresses<136> sysExDrumVoiceElementParam8Table = addresses<136>(drumKey);
constexpr Sizes<136> sysExSpecVoiceElementParam8Table = sizes<136>(element, drumKey);

constexpr Specs<unsigned short, 1> normalVoiceElementParam16Spec = specs<1>(elementWave);
constexpr Addresses<1> sysExNormalVoiceElementParam16Table = addresses<1>(elementWave);
constexpr Sizes<1> sysExSpecVoiceElementParam16Table = sizes<1>(elementWave);

constexpr Specs<unsigned short, 1> drumVoiceElementParam16Spec = specs<1>(drumKeyWave);
constexpr Addresses<1> sysExDrumVoiceElementParam16Table = addresses<1>(drumKeyWave);

constexpr ParamSpecTable<unsigned char> voiceElementParam8SpecTable{normalVoiceElementParam8Spec,
                                                                    drumVoiceElementParam8Spec};
constexpr ParamSpecTable<unsigned short> voiceElementParam16SpecTable{normalVoiceElementParam16Spec,
                                                                      drumVoiceElementParam16Spec};

} // namespace CMA
