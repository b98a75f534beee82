/*
 * Builds, while compiling, the constant tables that describe the device's global settings and the
 * addresses and byte counts for sending them. Groups of settings are written as row lists private
 * to this code; specs, addresses and sizes then draw separate tables from the same rows, so that
 * one index means the same parameter in all tables of a group. A row with size 0 and the address
 * none describes a setting without an address. The header has to be included here, since its
 * extern declarations give the constexpr definitions external linkage, which constants in a
 * namespace otherwise lack.
 */
#include "cma/tables/system_tables.h"

namespace CMA {

namespace {

// clang-format off

// The individual output gains share an address and are sent as bits of one byte.
constexpr ParameterRow<unsigned char> system[] = {
    { 0, "Master Volume",                    0, 127,  0, 127, {},                             1, 0x000000},
    { 1, "Master Note Shift",               40,  88, 40,  64, texts::semitones,               1, 0x000001},
    { 2, "Controller Reset",                 0,   1,  0,   1, texts::holdReset,               1, 0x000006},
    { 3, "Local Switch",                     0,   1,  0,   1, texts::offOn,                   1, 0x000009},
    { 4, "Basic Receive Channel",            0, 127,  0,   0, texts::channelsOmniOff,         1, 0x00000A, none, values::basicReceiveChannels},
    { 5, "Basic Transmit Channel",           0, 127,  0,   0, texts::channelsOrOff,           1, 0x00000B, none, values::receiveChannels},
    { 6, "Layer 1-4Parts Switch",            0,   1,  0,   0, texts::offOn,                   1, 0x00000C},
    { 7, "Stereo L&R Output Gain",           0,   1,  0,   1, texts::outputGains,             1, 0x00000D},
    { 8, "Assign Out L&R Output Gain",       0,   1,  0,   1, texts::outputGains,             1, 0x00000E},
    { 9, "Individual Output Gain 1&2",       0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {10, "Individual Output Gain 3&4",       0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {11, "Individual Output Gain 5&6",       0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {12, "Individual Output Gain 7&8",       0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {13, "Individual Output Gain 9&10",      0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {14, "Individual Output Gain 11&12",     0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {15, "Individual Output Gain 13&14",     0,   1,  0,   0, texts::outputGains,             1, 0x00000F},
    {16, "Receive/Transmit Bank Select",     0,   1,  0,   1, texts::offOn,                   1, 0x000014},
    {17, "Receive/Transmit Program Change",  0,   1,  0,   1, texts::offOn,                   1, 0x000015},
    {18, "Soft MIDI Thru Switch",            0,   1,  0,   0, texts::offOn,                   1, 0x000016},
    {19, "MIDI IN/OUT",                      0,   2,  0,   1, texts::midiPorts,               1, 0x000018},
    {20, "Audition Switch Function",         0,   1,  0,   0, texts::auditionSwitchFunctions, 1, 0x00001A},
    {21, "Knob Select Display Switch",       0,   1,  0,   1, texts::offOn,                   1, 0x00001B},
    {22, "Knob Display Time",                0,   7,  0,   2, texts::knobDisplayTimes,        1, 0x00001C},
    {23, "Power on Mode",                    0,   3,  0,   2, texts::powerOnModes,            1, 0x00001E},
    {24, "Bulk Interval",                    0,   3,  0,   0, texts::bulkIntervals,           1, 0x00001F},
    {25, "Bank/Part Wrap Around",            0,   1,  0,   0, texts::offOn,                   1, 0x000020},
    {26, "ARP 1-5 Select Switch Mode",       0,   1,  0,   0, texts::arpeggioSelectModes,     1, 0x000021},
    {27, "ARP 1-5 Select Control Number",    0,  95,  0,  85, texts::numbersOrOff,            1, 0x000022},
    {28, "ARP Switch Control Number",        0,  95,  0,  90, texts::numbersOrOff,            1, 0x000025},
    {29, "ARP Hold Control Number",          0,  95,  0,  89, texts::numbersOrOff,            1, 0x000026},
    {30, "nBUS Audio Setup",                 0,   2,  0,   0, texts::audioSetups,             1, 0x000027},
    {31, "ARP MIDI Out Switch",              0,   1,  0,   0, texts::offOn,                   1, 0x000028},
    {32, "ARP MIDI Out Channel",             0,  15,  0,   0, texts::channels,                1, 0x000029},
    {33, "RB Control Number",                0,  95,  0,  22, texts::numbersOrOff,            1, 0x00002A},
    {34, "FS Assign",                        0,  95,  0,  88, texts::numbersOrOff,            1, 0x00002B},
    {35, "Assign1 Control Number",           0,  95,  0,  16, texts::numbersOrOff,            1, 0x00002C},
    {36, "Assign2 Control Number",           0,  95,  0,  17, texts::numbersOrOff,            1, 0x00002D},
    {37, "BC Control Number",                0,  95,  0,   2, texts::numbersOrOff,            1, 0x00002E},
    {38, "FC1 Control Number",               0,  95,  0,  11, texts::numbersOrOff,            1, 0x00002F},
    {39, "FC2 Control Number",               0,  95,  0,   4, texts::numbersOrOff,            1, 0x000030},
    {40, "Assignable Switch 1 Assign",       0,  95,  0,  86, texts::numbersOrOff,            1, 0x000031},
    {41, "Assignable Switch 2 Assign",       0,  95,  0,  87, texts::numbersOrOff,            1, 0x000032},
    {42, "Bulk Receive Switch",              0,   1,  0,   1, texts::protectOn,               0, none},
    {43, "Device Number",                    0,  17,  0,  16, texts::channelsAllOff,          0, none},
    {44, "DAW Type",                         0,   3,  0,   0, texts::dawTypes,                0, none},
    {45, "Power On Auto Factory Set",        0,   1,  0,   0, texts::offOn,                   0, none},
    {46, "LCD Contrast",                     0,  15,  0,   7, texts::channels,                0, none},
    {47, "IEEE 1394 Function",               0,   1,  0,   0, texts::networkFunctions,        0, none},
};

// Kept apart from the rows above because 2047 does not fit an unsigned char. The value takes 4
// bytes from 0x000002, which fill 0x000002 to 0x000005, right up to Controller Reset at 0x000006.
constexpr ParameterRow<unsigned short> masterTune[] = {
    {0, "Master Tune", 0, 2047, 1024, 1024, {}, 4, 0x000002},
};

// The parameters of the audio input parts that voice mode uses. Their addresses stand in the multi's tables.
constexpr ParameterRow<unsigned char> audioInputPart[] = {
    {0, "Mode",          0,   3,  0,   3, texts::audioInputModes, 1},
    {1, "Volume",        0, 127,  0, 100, {},                     1},
    {2, "Pan",           1, 127, 64,  64, texts::pans,            1},
    {3, "Reverb Send",   0, 127,  0,   0, {},                     1},
    {4, "Chorus Send",   0, 127,  0,   0, {},                     1},
    {5, "Dry Level",     0, 127,  0, 127, {},                     1},
    {6, "Output Select", 0, 112,  0,   0, {},                     1},
};

// The mid byte is 30 plus the tuning's index.
constexpr ParameterRow<unsigned char> microTuning[] = {
    { 0, "C",  29, 227, 29, 128, texts::wideOffsets, 2, 0x000000},
    { 1, "C#", 29, 227, 29, 128, texts::wideOffsets, 2, 0x000002},
    { 2, "D",  29, 227, 29, 128, texts::wideOffsets, 2, 0x000004},
    { 3, "D#", 29, 227, 29, 128, texts::wideOffsets, 2, 0x000006},
    { 4, "E",  29, 227, 29, 128, texts::wideOffsets, 2, 0x000008},
    { 5, "F",  29, 227, 29, 128, texts::wideOffsets, 2, 0x00000A},
    { 6, "F#", 29, 227, 29, 128, texts::wideOffsets, 2, 0x00000C},
    { 7, "G",  29, 227, 29, 128, texts::wideOffsets, 2, 0x00000E},
    { 8, "G#", 29, 227, 29, 128, texts::wideOffsets, 2, 0x000010},
    { 9, "A",  29, 227, 29, 128, texts::wideOffsets, 2, 0x000012},
    {10, "A#", 29, 227, 29, 128, texts::wideOffsets, 2, 0x000014},
    {11, "B",  29, 227, 29, 128, texts::wideOffsets, 2, 0x000016},
};

// The mid byte 05 is already part of these addresses, so no index has to be added, unlike for the
// micro tunings and quick setups.
constexpr ParameterRow<unsigned char> sequencer[] = {
    {0, "MIDI Sync",      0, 2, 0, 2, texts::syncSources, 1, 0x00050B},
    {1, "MIDI Clock Out", 0, 1, 0, 1, texts::offOn,       1, 0x00050C},
};

// The mid byte is 60 plus the quick setup's index; each has defaults of its own.
constexpr ParameterRow<unsigned char> quickSetup[] = {
    {0, "Local Switch",        0, 1, 0, 1, texts::offOn,       1, 0x000008},
    {1, "MIDI Sync",           0, 2, 0, 0, texts::syncSources, 1, 0x000009},
    {2, "Midi Clock Out",      0, 1, 0, 1, texts::offOn,       1, 0x00000A},
    {3, "ARP MIDI Out Switch", 0, 1, 0, 0, texts::allOffOn,    1, 0x00000B},
};

// clang-format on

} // namespace

// The 48 has to follow the rows: the numbers 0 to 47 are all in use, so a further setting would
// get number 48 and need a count of 49 here, in the two tables below and in the header.
constexpr Specs<unsigned char, 48> systemParam8Spec = specs<48>(system);
// An address does not always identify one setting: numbers 9 to 15 share 0x00000F, so a search by
// address has seven candidates there. Numbers 42 to 47 have none instead of an address.
constexpr Addresses<48> sysExSystemParam8Table = addresses<48>(system);
constexpr Sizes<48> sysExSpecSystemParam8Table = sizes<48>(system);

constexpr Specs<unsigned short, 1> systemParam16Spec = specs<1>(masterTune);
constexpr Addresses<1> sysExSystemParam16Table = addresses<1>(masterTune);
// The size counts bytes in the message, not in memory: it is 4 here, although the value is held in
// an unsigned short.
constexpr Sizes<1> sysExSpecSystemParam16Table = sizes<1>(masterTune);

// Only the ranges and defaults are drawn from these rows. They give a size but no address, so an
// address table made from them would have nothing to hold.
constexpr Specs<unsigned char, 7> systemAudioInputPartParam8Spec = specs<7>(audioInputPart);

// One list serves all tunings, as the ranges do not depend on the tuning's index. They reach 99 to
// either side of the default: 128 - 99 = 29 and 128 + 99 = 227.
constexpr Specs<unsigned char, 12> systemMicroTuningParam8Spec = specs<12>(microTuning);
// Incomplete until the mid byte is added. As it stands, the entry for C is 0x000000, which is the
// address of Master Volume.
constexpr Addresses<12> sysExSystemMicroTuningParam8Table = addresses<12>(microTuning);
// Each note takes 2 bytes because 227 exceeds 127, the most that one MIDI data byte can carry. The
// low bytes therefore advance by 2, from 0x00 for C to 0x16 for B.
constexpr Sizes<12> sysExSpecMicroTuningParam8Table = sizes<12>(microTuning);

constexpr Specs<unsigned char, 2> systemSeqParam8Spec = specs<2>(sequencer);
constexpr Addresses<2> sysExSystemSeqSetupParam8Table = addresses<2>(sequencer);
constexpr Sizes<2> sysExSpecSeqSetupParam8Table = sizes<2>(sequencer);

// The defaults within these rows, 1, 0, 1 and 0, equal those of the third quick setup. Those of
// the first two stand only in quickSetupDefaults.
constexpr Specs<unsigned char, 4> systemQuickSetupParam8Spec = specs<4>(quickSetup);
// The outer index is the quick setup, the inner one the row number in quickSetup. The entry at
// index 1 thus means Local Switch 1, MIDI Sync 2, Midi Clock Out 0 and ARP MIDI Out Switch 1.
// Nothing ties the two together, so a change to the order of the rows has to be repeated here.
constexpr std::array<std::array<unsigned char, 4>, 3> quickSetupDefaults{{{0, 2, 0, 0}, {1, 2, 0, 1}, {1, 0, 1, 0}}};
// Needs its mid byte as well: without it, MIDI Sync at 0x000009 would be the system's own Local
// Switch.
constexpr Addresses<4> sysExSystemQuickSetupParam8Table = addresses<4>(quickSetup);
constexpr Sizes<4> sysExSpecQuickSetupParam8Table = sizes<4>(quickSetup);

// A tuning's name and its notes have different mid bytes, so both can start at the low byte 0x00.
constexpr Addresses<20> sysExMicroTuningNameTable = nameAddresses<20>(0x000000);
// Names and settings of a quick setup share a mid byte. Eight characters take the low bytes 0x00
// to 0x07 and end just before Local Switch at 0x08, so a longer name would run into the settings.
constexpr Addresses<8> sysExQuickSetupNameTable = nameAddresses<8>(0x000000);

} // namespace CMA
