/*
 * Holds the limits, defaults and texts of the editor's extra parameters as rows, and builds from
 * them the constant tables that the header declares. A row starts with its own position, counted
 * from 0, followed by a name, the lowest and the highest value and, as the sixth item, the
 * default. Rows that go on after the texts also give the size and the address used in messages.
 * Groups with an address get address and size tables as well, where an index means the same
 * parameter as in the specs.
 */
#include "cma/tables/additional_tables.h"

namespace CMA::ADD {

namespace {

// clang-format off

constexpr ParameterRow<unsigned char> voice[] = {
    {0, "Bank Select Msb ",       0, 127, 0, 63, {}},
    {1, "Bank Select Lsb ",       0, 127, 0,  0, {}},
    {2, "Program Number",         0, 127, 0,  0, texts::programNumbers},
    {3, "Current Select Element", 0,   7, 0,  0, {}},
    {4, "Current Select Key",     0,  72, 0,  0, texts::drumKeys},
};

// The last two rows allow only the value 0, so their value cannot tell one state from another.
constexpr ParameterRow<unsigned char> voicePart[] = {
    {0, "Mode Edit/Compare",            0, 2, 0, 0, {}},
    {1, "Store Compare Flag",           0, 1, 0, 0, texts::offOn},
    {2, "Solo Switch",                  0, 1, 0, 0, texts::offOn},
    {3, "The program change begins.",   0, 0, 0, 0, {}},
    {4, "The program change finishes.", 0, 0, 0, 0, {}},
};

constexpr ParameterRow<unsigned char> voiceElement[] = {
    {0, "Mute Switch", 0, 1, 0, 0, texts::offOn},
};

// An address of none keeps the row's place, so Current Select Part is at index 3 of the address
// table although the three before it have no address. The size cannot be worked out from the
// range: Solo Switch has size 2 for a value of 0 or 1. Nor does a size mean that there is an
// address, as Mode Edit/Compare shows.
constexpr ParameterRow<unsigned char> multi[] = {
    {0, "Program Number",                  0, 127, 0, 0, texts::programNumbers, 0, none},
    {1, "Current Number",                  0, 127, 0, 0, texts::programNumbers, 0, none},
    {2, "MIDI OUT Number",                 0, 127, 0, 0, texts::programNumbers, 0, none},
    {3, "Current Select Part",             0,  15, 0, 0, {},                    1, 0x640300},
    {4, "Current Select Audio Input Part", 0,   1, 0, 0, {},                    0, none},
    {5, "Mode Edit/Compare",               0,   2, 0, 0, {},                    2, none},
    {6, "Store Compare Flag",              0,   1, 0, 0, texts::offOn,          0, none},
    {7, "Solo Switch",                     0,   1, 0, 0, texts::offOn,          2, 0x640100},
    {8, "Change Disturb",                  0,   1, 0, 0, texts::offOn,          0, none},
};

// Has size 2 for a value of 0 or 1, like Solo Switch of the multi, and the same high byte, 0x64.
constexpr ParameterRow<unsigned char> multiPart[] = {
    {0, "Mute Switch", 0, 1, 0, 0, texts::offOn, 2, 0x640000},
};

// The range has 17 programs, 0 to 16, not the 128 of voices and multis.
constexpr ParameterRow<unsigned char> demo[] = {
    {0, "Program Number", 0, 16, 0, 0, texts::programNumbers},
};

constexpr ParameterRow<unsigned char> audition[] = {
    {0, "ON/OFF Switch", 0, 1, 0, 0, texts::offOn, 1, 0x700400},
};

// Power on Mode Trigger can only be 0, like the two program change rows of a voice part.
constexpr ParameterRow<unsigned char> utility[] = {
    {0, "Quick Setup",                0, 2, 0, 0, texts::channels},
    {1, "1394 Function Flag",         0, 1, 0, 0, texts::offOn},
    {2, "Mode Edit",                  0, 1, 0, 0, {}},
    {3, "USB Connection Flag",        0, 1, 0, 1, texts::offOn},
    {4, "Power on Mode Trigger",      0, 0, 0, 0, {}},
    {5, "All Bulk Transmission Flag", 0, 1, 0, 0, texts::offOn},
};

// Clavier Type defaults to 3, its highest value, while the switches and the flag start at 0.
constexpr ParameterRow<unsigned char> system[] = {
    {0, "Clavier Type",                              0, 3, 0, 3, texts::keyboardTypes},
    {1, "Mute Switch - A/D Input Part",              0, 1, 0, 0, texts::offOn},
    {2, "Mute Switch - nBus Input",                  0, 1, 0, 0, texts::offOn},
    {3, "Mute Switch - nBus Input Main Out Monitor", 0, 1, 0, 0, texts::offOn},
    {4, "Mute Switch - nBus Input Asgn Out Monitor", 0, 1, 0, 0, texts::offOn},
    {5, "Mute Switch - DAC",                         0, 1, 0, 0, texts::offOn},
    {6, "Mute Switch - Analog",                      0, 1, 0, 0, texts::offOn},
    {7, "Active Flag",                               0, 1, 0, 0, texts::offOn},
};

// Items left out at the end of a row take their default, so these rows have no texts.
constexpr ParameterRow<unsigned char> anx[] = {
    {0, "GraphSel", 0,  2, 0, 0},
    {1, "MeterSel", 0,  2, 0, 0},
    {2, "VcePart",  0, 15, 0, 0},
};

// The adjustment values start at 1 and the offsets at 0, so 0 is out of range for the former only.
// All four go up to 255, the most an unsigned char holds; a wider range would need rows of
// unsigned short.
constexpr ParameterRow<unsigned char> anxMonitor[] = {
    { 0, "Effect",                                 0,   1, 0,  0, texts::meteredEffects},
    { 1, "Part",                                   0,  15, 0,  0, texts::parts},
    { 2, "Block",                                  0,   1, 0,  0, texts::letters},
    { 3, "Type",                                   0,   3, 0,  0, texts::meterTypes},
    { 4, "Switch",                                 0,   1, 0,  0, texts::offOn},
    { 5, "Value 1",                                0, 127, 0,  0, {}},
    { 6, "Value 2",                                0, 127, 0,  0, {}},
    { 7, "OUT Meter Adjustment Value.",            1, 255, 1, 10, {}},
    { 8, "GR Meter Adjustment Value.",             1, 255, 1,  1, {}},
    { 9, "OUT Meter Offset Value. (for MasterFx)", 0, 255, 0,  6, {}},
    {10, "GR Meter Offset Value. (for MasterFx)",  0, 255, 0,  0, {}},
};

// The four switches name one address with size 1, so a single byte stands for them all. They
// default to 1 and use texts::onOff, not the texts::offOn of the other switches.
constexpr ParameterRow<unsigned char> efBypass[] = {
    {0, "Reverb Effect ON/OFF",    0, 1, 0, 1, texts::onOff, 1, 0x700300},
    {1, "Chorus Effect ON/OFF",    0, 1, 0, 1, texts::onOff, 1, 0x700300},
    {2, "Insertion Effect ON/OFF", 0, 1, 0, 1, texts::onOff, 1, 0x700300},
    {3, "Master Effect ON/OFF",    0, 1, 0, 1, texts::onOff, 1, 0x700300},
};

// Both switches name the same address, so the address alone does not tell which of them is meant.
constexpr ParameterRow<unsigned char> asgnSw[] = {
    {0, "Switch1", 0, 1, 0, 0, texts::offOn, 2, 0x700500},
    {1, "Switch2", 0, 1, 0, 0, texts::offOn, 2, 0x700500},
};

constexpr ParameterRow<unsigned char> dialogResult[] = {
    {0, "Execute",  0, 127, 0, 0},
    {1, "Progress", 0, 100, 0, 0},
    {2, "Cancel",   0,   1, 0, 0},
};

constexpr ParameterRow<unsigned char> tempo[] = {
    {0, "External Flag", 0, 1, 0, 0, texts::offOn, 1, 0x700700},
};

// 3000 does not fit an unsigned char, so this row cannot join the table above.
constexpr ParameterRow<unsigned short> internalTempo[] = {
    {0, "Internal Tempo", 50, 3000, 50, 50},
};

// The first three rows have the ranges of those of a voice, but Bank Select Msb defaults to 0 here
// and to 63 there.
constexpr ParameterRow<unsigned char> favorite[] = {
    {0, "Bank Select Msb ", 0, 127, 0, 0, {}},
    {1, "Bank Select Lsb ", 0, 127, 0, 0, {}},
    {2, "Program Number",   0, 127, 0, 0, texts::programNumbers},
    {3, "Favorite Flag",    0,   3, 0, 0, texts::favorites},
};

// clang-format on

} // namespace

// The extern declarations in the header let other files see these constants; constexpr alone would
// keep them local to this one. The count is part of the type, so a new row means changing it here
// and in the header.
constexpr Specs<unsigned char, 5> voiceParam8Spec = specs<5>(voice);

constexpr Specs<unsigned char, 5> voicePartParam8Spec = specs<5>(voicePart);

constexpr Specs<unsigned char, 1> voiceElementParam8Spec = specs<1>(voiceElement);

// All three tables come from the same rows, so a row that is moved or added changes them together.
constexpr Specs<unsigned char, 9> multiParam8Spec = specs<9>(multi);
constexpr Addresses<9> sysExAddMultiParam8Table = addresses<9>(multi);
constexpr Sizes<9> sysExSpecAddMultiParam8Table = sizes<9>(multi);

constexpr Specs<unsigned char, 1> multiPartParam8Spec = specs<1>(multiPart);
constexpr Addresses<1> sysExAddMultiPartParam8Table = addresses<1>(multiPart);
constexpr Sizes<1> sysExSpecAddMultiPartParam8Table = sizes<1>(multiPart);

constexpr Specs<unsigned char, 1> demoParam8Spec = specs<1>(demo);

constexpr Specs<unsigned char, 1> auditionParam8Spec = specs<1>(audition);
constexpr Addresses<1> sysExAddAuditionParam8Table = addresses<1>(audition);
constexpr Sizes<1> sysExSpecAddAuditionParam8Table = sizes<1>(audition);

constexpr Specs<unsigned char, 6> utilityParam8Spec = specs<6>(utility);

constexpr Specs<unsigned char, 8> systemParam8Spec = specs<8>(system);

constexpr Specs<unsigned char, 3> anxParam8Spec = specs<3>(anx);

constexpr Specs<unsigned char, 11> anxMonitorParam8Spec = specs<11>(anxMonitor);

constexpr Specs<unsigned char, 4> efBypassParam8Spec = specs<4>(efBypass);
constexpr Addresses<4> sysExAddFxBypassParam8Table = addresses<4>(efBypass);
constexpr Sizes<4> sysExSpecAddFxBypassParam8Table = sizes<4>(efBypass);

constexpr Specs<unsigned char, 2> asgnSwParam8Spec = specs<2>(asgnSw);
constexpr Addresses<2> sysExAddAsgnSwParam8Table = addresses<2>(asgnSw);
constexpr Sizes<2> sysExSpecAddAsgnSwParam8Table = sizes<2>(asgnSw);

constexpr Specs<unsigned char, 3> dialogResultParam8Spec = specs<3>(dialogResult);

constexpr Specs<unsigned char, 1> tempoParam8Spec = specs<1>(tempo);
constexpr Addresses<1> sysExAddTempoParam8Table = addresses<1>(tempo);
constexpr Sizes<1> sysExSpecAddTempoParam8Table = sizes<1>(tempo);

// Indexes start anew in this table: 0 is the internal tempo here and the external flag in
// tempoParam8Spec.
constexpr Specs<unsigned short, 1> tempoParam16Spec = specs<1>(internalTempo);

constexpr Specs<unsigned char, 4> favoriteParam8Spec = specs<4>(favorite);

} // namespace CMA::ADD
