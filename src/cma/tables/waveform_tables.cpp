/*
 * Four lists of rows are turned into constant tables that give each waveform parameter an index, a
 * name and a range. They are split by value width: 16 bits for the common values and the decoder,
 * 8 bits for the key bank and 32 bits for the samples. The lists stay private here, while the
 * finished tables get external linkage from the extern declarations in the header, which constexpr
 * alone would not give them.
 */
#include "cma/tables/waveform_tables.h"

namespace CMA {

namespace {

// clang-format off

constexpr ParameterRow<unsigned short> common[] = {
    {0, "KEYBANK TOTAL COUNT",               0, 65535, 0, 0},
    {1, "NOTE -> PITCH OFFSET TABLE NUMBER", 0, 16383, 0, 0},
};

// In these rows the last two numbers equal the lowest value, so a row that starts at 1, such as
// PAN, ends in 1, 1.
constexpr ParameterRow<unsigned char> keybank[] = {
    { 0, "NOTE LIMIT LOW",      0, 127, 0, 0},
    { 1, "NOTE LIMIT HIGH",     0, 127, 0, 0},
    { 2, "VELOCITY LIMIT LOW",  1, 127, 1, 1},
    { 3, "VELOCITY LIMIT HIGH", 1, 127, 1, 1},
    { 4, "VOLUME",              0, 255, 0, 0},
    { 5, "PAN",                 1, 127, 1, 1},
    { 6, "PROTECT",             0, 127, 0, 0},
    { 7, "PITCH FIXED",         0,   1, 0, 0},
    { 8, "CENTER NOTE",         0, 127, 0, 0},
    { 9, "TUNE COARSE ",        0, 127, 0, 0},
    {10, "TUNE FINE",           0, 127, 0, 0},
    {11, "SAMPLE BLOCK COUNT",  1,   2, 1, 1},
    {12, "LOOP TUNE",           0, 127, 0, 0},
    {13, "FORMAT",              0,  10, 0, 0},
    {14, "PLAY MODE",           0,   3, 0, 0},
    {15, "LOOP FRACTION",       0,  63, 0, 0},
    {16, "LPC COEF",            0,  31, 0, 0},
    {17, "PITCH UP LIMIT",      0,   1, 0, 0},
    {18, "WXC WAVE LOOP",       0, 127, 0, 0},
};

constexpr ParameterRow<unsigned short> keybankDecoder[] = {
    {0, "WXC Z-1",   0, 65535, 0, 0},
    {1, "WXC Z-2",   0, 65535, 0, 0},
    {2, "WXC Z-3",   0, 65535, 0, 0},
    {3, "WXC COEF1", 0, 65535, 0, 0},
    {4, "WXC COEF2", 0, 65535, 0, 0},
    {5, "WXC COEF3", 0, 65535, 0, 0},
};

// 4294967295 is 2^32 - 1, so these ranges exclude no unsigned int.
constexpr ParameterRow<unsigned int> keybankSamples[] = {
    {0, "SAMPLE RATE",                        0, 4294967295, 0, 0},
    {1, "START SAMPLE POINT",                 0, 4294967295, 0, 0},
    {2, "LOOP START SAMPLE POINT",            0, 4294967295, 0, 0},
    {3, "LOOP END SAMPLE POINT",              0, 4294967295, 0, 0},
    {4, "SAMPLE LENGTH",                      0, 4294967295, 0, 0},
    {5, "WAVE START ADDRESS MONO/STEREO L",   0, 4294967295, 0, 0},
    {6, "WAVE START ADDRESS STEREO R",        0, 4294967295, 0, 0},
    {7, "WMD ID START ADDRESS MONO/STEREO L", 0, 4294967295, 0, 0},
    {8, "WMD ID START ADDRESS STEREO R",      0, 4294967295, 0, 0},
};

// clang-format on

} // namespace

// A further row needs a new count in the type, in the argument of specs and in the header.
constexpr Specs<unsigned short, 2> waveCommonParam16Spec = specs<2>(common);

constexpr Specs<unsigned char, 19> waveKeybankParam8Spec = specs<19>(keybank);

constexpr Specs<unsigned short, 6> waveKeybankParam16Spec = specs<6>(keybankDecoder);

constexpr Specs<unsigned int, 9> waveKeybankParam32Spec = specs<9>(keybankSamples);

} // namespace CMA
