/*
 * Builds, while compiling, the constant tables for what a voice has as a whole: its common
 * settings, insertion connection, audition and name, plus the addresses of its insertion effects.
 * The row lists are the source; specs, addresses and sizes draw separate tables from them that
 * share the parameter's number as index. Normal voices have the high byte 40 and drum voices 46.
 * Where both kinds are laid out alike, inDrumVoice derives the drum addresses from the normal
 * ones; where they are not, the drum voice has rows of its own. The last tables pair the specs of
 * both kinds, normal voice first.
 */
#include "cma/tables/voice_common_tables.h"

namespace CMA {

namespace {

// clang-format off

constexpr ParameterRow<unsigned char> normalCommon[] = {
    { 0, "Voice Category 1(Main)",               0,  16,  0,  16, {},                            1, 0x400018},
    { 1, "Voice Category 1(Sub)",                0,   5,  0,   0, {},                            1, 0x400019},
    { 2, "Voice Category 2(Main)",               0,  16,  0,  16, {},                            1, 0x40001A},
    { 3, "Voice Category 2(Sub)",                0,   5,  0,   0, {},                            1, 0x40001B},
    { 4, "Knob Function Select",                 0,   3,  0,   0, texts::knobFunctions,          1, 0x40001E},
    { 5, "Pan",                                  1, 127, 64,  64, texts::pans,                   1, 0x40001F},
    { 6, "Note Shift",                          40,  88, 64,  64, texts::offsets,                1, 0x400020},
    { 7, "AEG Attack Time",                      0, 127, 64,  64, texts::offsets,                1, 0x400021},
    { 8, "AEG Decay Time",                       0, 127, 64,  64, texts::offsets,                1, 0x400022},
    { 9, "AEG Sustain Level",                    0, 127, 64,  64, texts::offsets,                1, 0x400023},
    {10, "AEG Release Time",                     0, 127, 64,  64, texts::offsets,                1, 0x400024},
    {11, "FEG Attack Time",                      0, 127, 64,  64, texts::offsets,                1, 0x400025},
    {12, "FEG Decay Time",                       0, 127, 64,  64, texts::offsets,                1, 0x400026},
    {13, "FEG Release Time",                     0, 127, 64,  64, texts::offsets,                1, 0x400028},
    {14, "FEG Depth",                            0, 127, 64,  64, texts::offsets,                1, 0x400029},
    {15, "Cutoff Frequency",                     0, 127, 64,  64, texts::offsets,                1, 0x40002A},
    {16, "Resonance",                            0, 127, 64,  64, texts::offsets,                1, 0x40002B},
    {17, "Assignable Knob 1 Value",              0, 127, 64,  64, texts::offsets,                1, 0x400039},
    {18, "Assignable Knob 2 Value",              0, 127, 64,  64, texts::offsets,                1, 0x40003A},
    {19, "reserved : Assignable Switch 1 Mode",  0,   1,  0,   0, texts::momentaryLatch,         0, none},
    {20, "reserved : Assignable Switch 2 Mode",  0,   1,  0,   0, texts::momentaryLatch,         0, none},
    {21, "reserved : RB Mode",                   0,   1,  0,   1, texts::holdReset,              0, none},
    {22, "Number of Element",                    0,   8,  0,   8, {},                            0, none},
    {23, "Volume",                               0, 127,  0, 127, {},                            1, 0x400040},
    {24, "Same Note Number Key On Assign",       0,   1,  0,   1, texts::singleMulti,            1, 0x400041},
    {25, "Mono/Poly Mode",                       0,   1,  0,   1, texts::monoPoly,               1, 0x400042},
    {26, "Micro Tuning Scale",                   0,  20,  0,   0, texts::microTunings,           1, 0x400043},
    {27, "Micro Tuning Root",                    0,  11,  0,   0, texts::keyNames,               1, 0x400044},
    {28, "Pitch Bend Range Upper",              16,  88, 64,  66, texts::semitones,              1, 0x400045},
    {29, "Pitch Bend Range Lower",              16,  88, 64,  62, texts::semitones,              1, 0x400046},
    {30, "Portamento Mode",                      0,   1,  0,   1, texts::portamentoModes,        1, 0x400047},
    {31, "Portamento Switch",                    0,   1,  0,   0, texts::offOn,                  1, 0x400048},
    {32, "Portamento Time",                      0, 127,  0,  64, {},                            1, 0x400049},
    {33, "Portamento Time Mode",                 0,   3,  0,   0, texts::portamentoTimeModes,    1, 0x40004A},
    {34, "Legato Slope",                         0,   7,  0,   0, {},                            1, 0x40004B},
    {35, "Reverb Send",                          0, 127,  0,  12, {},                            1, 0x40004C},
    {36, "Chorus Send",                          0, 127,  0,   0, {},                            1, 0x40004D},
    {39, "Controller Set1 Source",               0,  14,  0,   1, texts::controllerSources,      1, 0x400600, none, values::controllerSources},
    {40, "Controller Set1 Destination",          0, 101,  0,   0, texts::controllerDestinations, 2, 0x400601, none, values::controllerDestinations},
    {41, "Controller Set1 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x400603},
    {42, "Controller Set2 Source",               0,  14,  0,   1, texts::controllerSources,      1, 0x400605, none, values::controllerSources},
    {43, "Controller Set2 Destination",          0, 101,  0,   0, texts::controllerDestinations, 2, 0x400606, none, values::controllerDestinations},
    {44, "Controller Set2 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x400608},
    {45, "Controller Set3 Source",               0,  14,  0,   1, texts::controllerSources,      1, 0x40060A, none, values::controllerSources},
    {46, "Controller Set3 Destination",          0, 101,  0,   0, texts::controllerDestinations, 2, 0x40060B, none, values::controllerDestinations},
    {47, "Controller Set3 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x40060D},
    {48, "Controller Set4 Source",               0,  14,  0,   8, texts::controllerSources,      1, 0x40060F, none, values::controllerSources},
    {49, "Controller Set4 Destination",          0, 101,  0,   0, texts::controllerDestinations, 2, 0x400610, none, values::controllerDestinations},
    {50, "Controller Set4 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x400612},
    {51, "Controller Set5 Source",               0,  14,  0,   9, texts::controllerSources,      1, 0x400614, none, values::controllerSources},
    {52, "Controller Set5 Destination",          0, 101,  0,   0, texts::controllerDestinations, 2, 0x400615, none, values::controllerDestinations},
    {53, "Controller Set5 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x400617},
    {54, "Controller Set6 Source",               0,  14,  0,   3, texts::controllerSources,      1, 0x400619, none, values::controllerSources},
    {55, "Controller Set6 Destination",          0, 101,  0,   0, texts::controllerDestinations, 2, 0x40061A, none, values::controllerDestinations},
    {56, "Controller Set6 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x40061C},
    {57, "LFO Phase",                            0,   5,  0,   0, texts::lfoPhases,              1, 0x40061E},
    {58, "LFO Wave",                             0,  12,  0,   0, texts::lfoWaves,               1, 0x40061F},
    {59, "LFO Speed",                            0,  63,  0,  32, {},                            1, 0x400620},
    {60, "LFO TEMPO SPEED",                      5,  24,  5,  11, texts::lfoTempoSpeeds,         1, 0x400621},
    {61, "LFO TEMPO SYNC",                       0,   1,  0,   0, texts::offOn,                  1, 0x400622},
    {62, "LFO Delay Time",                       0, 127,  0,   0, {},                            1, 0x400623},
    {63, "LFO Fade In Time",                     0, 127,  0,   0, {},                            1, 0x400624},
    {64, "LFO Hold Time",                        0, 127,  0, 127, texts::numbersOrHold,          1, 0x400625},
    {65, "LFO Fade Out Time",                    0, 127,  0,  64, {},                            1, 0x400626},
    {66, "LFO Key On Reset",                     0,   2,  0,   2, texts::lfoKeyOnResets,         1, 0x400627},
    {67, "LFO Play Mode",                        0,   1,  0,   0, texts::lfoPlayModes,           1, 0x400628},
    {68, "LFO Set1 Destination",                 0,  69,  0,   2, texts::lfoDestinations,        1, 0x400629, none, values::lfoDestinations},
    {69, "LFO Set1 Depth",                       0, 127,  0,   0, {},                            1, 0x40062A},
    {70, "LFO Set2 Destination",                 0,  69,  0,   4, texts::lfoDestinations,        1, 0x40062C, none, values::lfoDestinations},
    {71, "LFO Set2 Depth",                       0, 127,  0,   0, {},                            1, 0x40062D},
    {72, "LFO Set3 Destination",                 0,  69,  0,   4, texts::lfoDestinations,        1, 0x40062F, none, values::lfoDestinations},
    {73, "LFO Set3 Depth",                       0, 127,  0,   0, {},                            1, 0x400630},
    {74, "User LFO Cycle",                       0,   6,  0,   6, texts::userLfoCycles,          1, 0x400632},
    {75, "User LFO Slope",                       0,   3,  0,   0, texts::userLfoSlopes,          1, 0x400633},
    {76, "User LFO Step Value1",                 0, 127,  0,  64, texts::offsets,                1, 0x400634},
    {77, "User LFO Step Value2",                 0, 127,  0,  64, texts::offsets,                1, 0x400635},
    {78, "User LFO Step Value3",                 0, 127,  0,  64, texts::offsets,                1, 0x400636},
    {79, "User LFO Step Value4",                 0, 127,  0,  64, texts::offsets,                1, 0x400637},
    {80, "User LFO Step Value5",                 0, 127,  0,  64, texts::offsets,                1, 0x400638},
    {81, "User LFO Step Value6",                 0, 127,  0,  64, texts::offsets,                1, 0x400639},
    {82, "User LFO Step Value7",                 0, 127,  0,  64, texts::offsets,                1, 0x40063A},
    {83, "User LFO Step Value8",                 0, 127,  0,  64, texts::offsets,                1, 0x40063B},
    {84, "User LFO Step Value9",                 0, 127,  0,  64, texts::offsets,                1, 0x40063C},
    {85, "User LFO Step Value10",                0, 127,  0,  64, texts::offsets,                1, 0x40063D},
    {86, "User LFO Step Value11",                0, 127,  0,  64, texts::offsets,                1, 0x40063E},
    {87, "User LFO Step Value12",                0, 127,  0,  64, texts::offsets,                1, 0x40063F},
    {88, "User LFO Step Value13",                0, 127,  0,  64, texts::offsets,                1, 0x400640},
    {89, "User LFO Step Value14",                0, 127,  0,  64, texts::offsets,                1, 0x400641},
    {90, "User LFO Step Value15",                0, 127,  0,  64, texts::offsets,                1, 0x400642},
    {91, "User LFO Step Value16",                0, 127,  0,  64, texts::offsets,                1, 0x400643},
    {92, "LFO Random Speed Depth",               0, 127,  0,   0, {},                            1, 0x400644},
};

// Gives a parameter the same number as normalCommon does. Numbers 6, 9 to 14, 24 to 27, 30 to 34
// and 57 to 92 are left out, while 37 and 38 stand only here. The addresses differ from the normal
// voice's in more than the high byte: Pitch Bend Range Upper is at 0x400045 there but at 0x460042
// here, and the controller sets have the mid byte 08 instead of 06. Controller destinations end at
// 67 instead of 101 and therefore name the shorter list of values.
constexpr ParameterRow<unsigned char> drumCommon[] = {
    { 0, "Voice Category 1(Main)",               0,  16,  0,  12, {},                            1, 0x460018},
    { 1, "Voice Category 1(Sub)",                0,   5,  0,   0, {},                            1, 0x460019},
    { 2, "Voice Category 2(Main)",               0,  16,  0,  12, {},                            1, 0x46001A},
    { 3, "Voice Category 2(Sub)",                0,   5,  0,   0, {},                            1, 0x46001B},
    { 4, "Knob Function Select",                 0,   3,  0,   0, texts::knobFunctions,          1, 0x46001E},
    { 5, "Pan",                                  1, 127, 64,  64, texts::pans,                   1, 0x46001F},
    { 7, "AEG Attack Time",                      0, 127, 64,  64, texts::offsets,                1, 0x460021},
    { 8, "AEG Decay Time",                       0, 127, 64,  64, texts::offsets,                1, 0x460022},
    {15, "Cutoff Frequency",                     0, 127, 64,  64, texts::offsets,                1, 0x46002A},
    {16, "Resonance",                            0, 127, 64,  64, texts::offsets,                1, 0x46002B},
    {17, "Assignable Knob 1 Value",              0, 127, 64,  64, texts::offsets,                1, 0x460039},
    {18, "Assignable Knob 2 Value",              0, 127, 64,  64, texts::offsets,                1, 0x46003A},
    {19, "reserved : Assignable Switch 1 Mode",  0,   1,  0,   0, texts::momentaryLatch,         0, none},
    {20, "reserved : Assignable Switch 2 Mode",  0,   1,  0,   0, texts::momentaryLatch,         0, none},
    {21, "reserved : RB Mode",                   0,   1,  0,   1, texts::holdReset,              0, none},
    {22, "Number of Element",                    0,  73,  0,  73, {},                            0, none},
    {23, "Volume",                               0, 127,  0, 127, {},                            1, 0x460040},
    {28, "Pitch Bend Range Upper",              16,  88, 64,  66, texts::semitones,              1, 0x460042},
    {29, "Pitch Bend Range Lower",              16,  88, 64,  62, texts::semitones,              1, 0x460043},
    {35, "Reverb Send",                          0, 127,  0,  12, {},                            1, 0x460044},
    {36, "Chorus Send",                          0, 127,  0,   0, {},                            1, 0x460045},
    {37, "Ins-EF Reverb Send Level",             0, 127,  0,   0, {},                            1, 0x460047},
    {38, "Ins-EF Chorus Send Level",             0, 127,  0,   0, {},                            1, 0x460048},
    {39, "Controller Set1 Source",               0,  14,  0,   1, texts::controllerSources,      1, 0x460800, none, values::controllerSources},
    {40, "Controller Set1 Destination",          0,  67,  0,   0, texts::controllerDestinations, 2, 0x460801, none, values::drumControllerDestinations},
    {41, "Controller Set1 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x460803},
    {42, "Controller Set2 Source",               0,  14,  0,   1, texts::controllerSources,      1, 0x460805, none, values::controllerSources},
    {43, "Controller Set2 Destination",          0,  67,  0,   0, texts::controllerDestinations, 2, 0x460806, none, values::drumControllerDestinations},
    {44, "Controller Set2 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x460808},
    {45, "Controller Set3 Source",               0,  14,  0,   1, texts::controllerSources,      1, 0x46080A, none, values::controllerSources},
    {46, "Controller Set3 Destination",          0,  67,  0,   0, texts::controllerDestinations, 2, 0x46080B, none, values::drumControllerDestinations},
    {47, "Controller Set3 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x46080D},
    {48, "Controller Set4 Source",               0,  14,  0,   8, texts::controllerSources,      1, 0x46080F, none, values::controllerSources},
    {49, "Controller Set4 Destination",          0,  67,  0,   0, texts::controllerDestinations, 2, 0x460810, none, values::drumControllerDestinations},
    {50, "Controller Set4 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x460812},
    {51, "Controller Set5 Source",               0,  14,  0,   9, texts::controllerSources,      1, 0x460814, none, values::controllerSources},
    {52, "Controller Set5 Destination",          0,  67,  0,   0, texts::controllerDestinations, 2, 0x460815, none, values::drumControllerDestinations},
    {53, "Controller Set5 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x460817},
    {54, "Controller Set6 Source",               0,  14,  0,   3, texts::controllerSources,      1, 0x460819, none, values::controllerSources},
    {55, "Controller Set6 Destination",          0,  67,  0,   0, texts::controllerDestinations, 2, 0x46081A, none, values::drumControllerDestinations},
    {56, "Controller Set6 Depth",                0, 127, 64,  64, texts::offsets,                1, 0x46081C},
};

// Listed apart from normalCommon, although its address 0x40004E directly follows that of Chorus
// Send, 0x40004D, in the same block.
constexpr ParameterRow<unsigned char> normalInsertion[] = {
    {0, "Insertion Connect Type", 0, 2, 0, 1, texts::connectTypes, 1, 0x40004E},
};

// Cannot share the normal voice's row for two reasons: the default is 0 instead of 1, and the low
// byte is 0x46 instead of 0x4E. That places it between Chorus Send at 0x460045 and Ins-EF Reverb
// Send Level at 0x460047 in drumCommon.
constexpr ParameterRow<unsigned char> drumInsertion[] = {
    {0, "Insertion Connect Type", 0, 2, 0, 0, texts::connectTypes, 1, 0x460046},
};

// Serves both kinds of voice, though the addresses are written for the normal one. They start at
// the low byte 02 because the two bytes of the phrase number take 00 and 01.
constexpr ParameterRow<unsigned char> audition[] = {
    {0, "Note Shift",     40,  88, 64, 64, texts::offsets, 1, 0x400702},
    {1, "Velocity Shift",  0, 127, 64, 64, texts::offsets, 1, 0x400703},
};

// Needs an unsigned short, as 285 exceeds 255, and 2 bytes in the message, as one MIDI data byte
// ends at 127. The numbers start at 1, so a value that is merely zeroed is out of range.
constexpr ParameterRow<unsigned short> auditionPhrase[] = {
    {0, "Audition Phrase Number", 1, 285, 0, 1, texts::phraseNumbers, 2, 0x400700},
};

// clang-format on

} // namespace

// The 93 is the highest number, 92, plus one and not the count of rows: normalCommon has 91,
// because 37 and 38 belong to drum voices. Code that walks the whole table has to expect slots
// that no row describes.
constexpr Specs<unsigned char, 93> normalVoiceCommonParam8Spec = specs<93>(normalCommon);
// The six controller sets lie 5 apart: the source of set n is at 0x400600 + 5 * (n - 1), which
// gives 0x400619 for set 6. Within a set the destination takes two bytes, so for set 1 it fills
// 0x400601 and 0x400602 and the depth follows at 0x400603. Numbers 19 to 22 have none instead of
// an address.
constexpr Addresses<93> sysExNormalVoiceCommonParam8Table = addresses<93>(normalCommon);

// Only 41 of the 93 numbers have a row in drumCommon. The count still equals that of the normal
// voice, so that an index means the same in both: Volume is 23 and Reverb Send 35 for either kind,
// although Mono/Poly Mode at 25 has no drum row.
constexpr Specs<unsigned char, 93> drumVoiceCommonParam8Spec = specs<93>(drumCommon);
// Drawn from the drum voice's own rows, since the two layouts part after Volume, whose low byte is
// 0x40 in both. The controller sets keep their distance of 5, here from 0x460800 on, so the source
// of set 6 is at 0x460819.
constexpr Addresses<93> sysExDrumVoiceCommonParam8Table = addresses<93>(drumCommon);
// One table of sizes for both kinds. It takes both row lists because neither covers all numbers:
// 37 and 38 stand only in drumCommon, 57 to 92 only in normalCommon. This works as long as a
// number found in both lists has the same size in both, as Controller Set1 Destination has with 2.
// A size changed in one list has to be changed in the other.
constexpr Sizes<93> sysExSpecVoiceCommonParam8Table = sizes<93>(normalCommon, drumCommon);

// The numbering starts afresh in this group: index 0 is the connect type here, but the first voice
// category in the common tables.
constexpr Specs<unsigned char, 1> normalVoiceInsertionParam8Spec = specs<1>(normalInsertion);
constexpr Addresses<1> sysExNormalVoiceInsParam8Table = addresses<1>(normalInsertion);
// Drawn from the normal voice's row alone, yet it fits drum voices too, since both rows have size
// 1. If one of them changed, the kinds would need separate tables.
constexpr Sizes<1> sysExSpecInsParam8Table = sizes<1>(normalInsertion);

constexpr Specs<unsigned char, 1> drumVoiceInsertionParam8Spec = specs<1>(drumInsertion);
// Comes from a row of its own rather than from inDrumVoice, as the low bytes of the two kinds
// differ.
constexpr Addresses<1> sysExDrumVoiceInsParam8Table = addresses<1>(drumInsertion);

// Ranges and defaults are the same for both kinds of voice, so there is no drum counterpart. Both
// shifts have 64 as default, which is also the middle of 40 to 88.
constexpr Specs<unsigned char, 2> voiceAuditionParam8Spec = specs<2>(audition);
constexpr Addresses<2> sysExNormalVoiceAuditionParam8Table = addresses<2>(audition);
// The audition block is laid out alike in both kinds of voice, so the drum addresses are derived
// and need no rows. The normal table has to be defined above this line, because a constexpr
// initializer can only read constants that are already defined. A changed address in the audition
// rows carries over by itself.
constexpr Addresses<2> sysExDrumVoiceAuditionParam8Table = inDrumVoice(sysExNormalVoiceAuditionParam8Table);
// Holds for both kinds of voice, as the drum addresses come from the same rows.
constexpr Sizes<2> sysExSpecVoiceAuditionParam8Table = sizes<2>(audition);

// Kept apart from the other audition settings because a Specs has one value type. The indexes are
// therefore separate as well: 0 is the phrase number here and Note Shift in
// voiceAuditionParam8Spec.
constexpr Specs<unsigned short, 1> voiceAuditionParam16Spec = specs<1>(auditionPhrase);
constexpr Addresses<1> sysExNormalVoiceAuditionParam16Table = addresses<1>(auditionPhrase);
// Derived like the 8 bit table, so phrase number and shifts stay together in the drum voice's
// audition block.
constexpr Addresses<1> sysExDrumVoiceAuditionParam16Table = inDrumVoice(sysExNormalVoiceAuditionParam16Table);
// The 2 is a count of message bytes and does not follow from the unsigned short: controller
// destinations also have size 2 but are held in an unsigned char.
constexpr Sizes<1> sysExSpecVoiceAuditionParam16Table = sizes<1>(auditionPhrase);

// Twenty characters of one byte each, from 0x400000 on, reach 0x400013 and so stay below the first
// voice category at 0x400018.
constexpr Addresses<20> sysExNormalVoiceNameTable = nameAddresses<20>(0x400000);
// The name starts at the low byte 0x00 in both kinds of voice, and the first category is at 0x18
// in both, so the derived addresses leave the same room.
constexpr Addresses<20> sysExDrumVoiceNameTable = inDrumVoice(sysExNormalVoiceNameTable);

// The three insertion blocks are told apart by the mid byte: 03 for A, 04 for B and 05 for L. They
// thus lie between the common settings at 00 and the normal voice's controller sets at 06.
constexpr Addresses<21> sysExNormalVoiceInsAParam16Table = effectAddresses<21>(0x400300);
// Has as many entries as the normal voice's table, so the same index range, 0 to 20, holds for
// both kinds.
constexpr Addresses<21> sysExDrumVoiceInsAParam16Table = inDrumVoice(sysExNormalVoiceInsAParam16Table);
constexpr Addresses<21> sysExNormalVoiceInsBParam16Table = effectAddresses<21>(0x400400);
constexpr Addresses<21> sysExDrumVoiceInsBParam16Table = inDrumVoice(sysExNormalVoiceInsBParam16Table);
// Longer than the tables for A and B: indexes run from 0 to 36 here but only to 20 there, so a
// loop over one block must not reuse the count of another.
constexpr Addresses<37> sysExNormalVoiceInsLParam16Table = effectAddresses<37>(0x400500);
constexpr Addresses<37> sysExDrumVoiceInsLParam16Table = inDrumVoice(sysExNormalVoiceInsLParam16Table);

// The order alone tells the kinds apart, normal voice first and drum voice second. Both specs have
// the same type, so swapping them would still compile, but a drum voice would then get a Number of
// Element of at most 8 instead of 73, and controller destinations up to 101 instead of 67.
constexpr ParamSpecTable<unsigned char> voiceCommonParam8SpecTable{normalVoiceCommonParam8Spec,
                                                                   drumVoiceCommonParam8Spec};
// Has the same order as the table above. The ranges of the two entries are equal, but the defaults
// are not: 1 for a normal voice and 0 for a drum voice, so the right entry matters when a voice is
// reset.
constexpr ParamSpecTable<unsigned char> effectInsertionParam8ParameterSpec{normalVoiceInsertionParam8Spec,
                                                                           drumVoiceInsertionParam8Spec};
// Names the same specs twice, so that code which chooses by the kind of voice can treat audition
// like the other groups.
constexpr ParamSpecTable<unsigned char> voiceAuditionParam8SpecTable{voiceAuditionParam8Spec, voiceAuditionParam8Spec};
// The same pairing for the phrase number, in a table of its own because the value type differs.
// Both kinds of voice accept 1 to 285.
constexpr ParamSpecTable<unsigned short> voiceAuditionParam16SpecTable{voiceAuditionParam16Spec,
                                                                       voiceAuditionParam16Spec};

} // namespace CMA
