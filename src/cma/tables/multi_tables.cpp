/*
 * Describes the parameters of a multi as rows and turns each block of rows into parallel tables at
 * compile time. specs, addresses and sizes each take their own view of the same rows, so index i
 * means the same parameter in all tables of a block. Blocks that also exist in voice mode carry a
 * second address, which voiceAddresses picks, and inDrumVoice then turns a normal voice's table
 * into a drum voice's. The name and the Param16 effect blocks have no rows and are built from a
 * start address. The header has to be included, as its extern declarations give these constexpr
 * objects external linkage.
 */
#include "cma/tables/multi_tables.h"

namespace CMA {

namespace {

// clang-format off

constexpr ParameterRow<unsigned char> common[] = {
    { 0, "reserved : Performance Category 1(Main)",  0,   7,  0,   7, {},                    0, none},
    { 1, "reserved : Performance Category 1(Sub)",   0,  11,  0,   0, {},                    0, none},
    { 2, "Knob Function Select",                     0,   3,  0,   0, texts::knobFunctions,  1, 0x36001E},
    { 3, "reserved : Pan",                           1, 127, 64,  64, texts::pans,           0, none},
    { 4, "reserved : AEG Attack Time",               0, 127,  0,  64, texts::offsets,        0, none},
    { 5, "reserved : AEG Decay Time",                0, 127,  0,  64, texts::offsets,        0, none},
    { 6, "reserved : AEG Sustain Level",             0, 127,  0,  64, texts::offsets,        0, none},
    { 7, "reserved : AEG Release Time",              0, 127,  0,  64, texts::offsets,        0, none},
    { 8, "reserved : FEG Attack Time",               0, 127,  0,  64, texts::offsets,        0, none},
    { 9, "reserved : FEG Decay Time",                0, 127,  0,  64, texts::offsets,        0, none},
    {10, "reserved : FEG Release Time",              0, 127,  0,  64, texts::offsets,        0, none},
    {11, "reserved : FEG Depth",                     0, 127,  0,  64, texts::offsets,        0, none},
    {12, "reserved : Cutoff Frequency",              0, 127,  0,  64, texts::offsets,        0, none},
    {13, "reserved : Resonance",                     0, 127,  0,  64, texts::offsets,        0, none},
    {14, "reserved : EQ Low Frequency",              0, 127,  0,  64, texts::offsets,        0, none},
    {15, "reserved : EQ Low Gain",                   0, 127,  0,  64, texts::offsets,        0, none},
    {16, "reserved : EQ Mid Frequency",              0, 127,  0,  64, texts::offsets,        0, none},
    {17, "reserved : EQ Mid Gain",                   0, 127,  0,  64, texts::offsets,        0, none},
    {18, "reserved : EQ Mid Resonance",              0, 127,  0,  64, texts::offsets,        0, none},
    {19, "reserved : EQ High Frequency",             0, 127,  0,  64, texts::offsets,        0, none},
    {20, "reserved : EQ High Gain",                  0, 127,  0,  64, texts::offsets,        0, none},
    {21, "reserved : Volume",                        0, 127,  0, 127, {},                    0, none},
    {22, "reserved : Portamento Time",               0, 127,  0,  64, texts::offsets,        0, none},
    {23, "reserved : Portamento Switch",             0,   1,  0,   1, texts::offOn,          0, none},
    {24, "reserved : Reverb Send",                   0, 127,  0, 127, {},                    0, none},
    {25, "reserved : Chorus Send",                   0, 127,  0, 127, {},                    0, none},
    {26, "Assignable Knob 1 Value",                  0, 127,  0,  64, texts::offsets,        1, 0x36003D},
    {27, "Assignable Knob 2 Value",                  0, 127,  0,  64, texts::offsets,        1, 0x36003E},
    {28, "reserved : Assignable Switch 1 Mode",      0,   1,  0,   1, texts::momentaryLatch, 0, none},
    {29, "reserved : Assignable Switch 2 Mode",      0,   1,  0,   1, texts::momentaryLatch, 0, none},
    {30, "reserved : RB Mode",                       0,   1,  0,   1, texts::holdReset,      0, none},
    {31, "reserved : RB Control Number",             0,  95,  0,  22, {},                    0, none},
    {32, "reserved : FS Control Number",             0, 100,  0,  88, {},                    0, none},
    {33, "reserved : Assign1 Control Number",        0,  95,  0,  16, {},                    0, none},
    {34, "reserved : Assign2 Control Number",        0,  95,  0,  17, {},                    0, none},
    {35, "reserved : BC Control Number",             0,  95,  0,   2, {},                    0, none},
    {36, "reserved : FC1 Control Number",            0,  95,  0,  11, {},                    0, none},
    {37, "reserved : FC2 Control Number",            0,  95,  0,   4, {},                    0, none},
    {38, "reserved : A.Func1 Control Number",        0,  95,  0,  86, {},                    0, none},
    {39, "reserved : A.Func2 Control Number",        0,  95,  0,  87, {},                    0, none},
    {40, "reserved : Analog Insertion Connect Type", 1,   2,  1,   1, texts::connectTypes,   0, none},
};

// A part's mid byte is its index.
constexpr ParameterRow<unsigned char> partVoice[] = {
    {0, "Bank Select Msb ", 0, 127, 0, 63, {},                    1, 0x370001, 0x650000},
    {1, "Bank Select Lsb ", 0, 127, 0,  0, {},                    1, 0x370002, 0x650001},
    {2, "Program Number",   0, 127, 0,  0, texts::programNumbers, 1, 0x370003, 0x650002},
};

// Receive switches share an address and are sent as bits of one byte, as are the parts' insertion
// switches. A part receives its own channel by default, and only the first eight use the insertion effects.
constexpr ParameterRow<unsigned char> part[] = {
    { 0, "Part Switch",                0,   1,  0,   1, texts::offOn,           1, none},
    { 1, "Receive Channel",            0, 127,  0,   0, texts::channelsOrOff,   1, 0x370004, none, values::receiveChannels},
    { 2, "Part Mode",                  0,   1,  0,   1, texts::monoPoly,        1, 0x370005},
    { 3, "Velocity Limit Low",         1, 127,  1,   1, {},                     1, 0x370006},
    { 4, "Velocity Limit High",        1, 127,  1, 127, {},                     1, 0x370007},
    { 5, "Note Limit Low",             0, 127,  0,   0, texts::notes,           1, 0x370008},
    { 6, "Note Limit High",            0, 127,  0, 127, texts::notes,           1, 0x370009},
    { 7, "Pitch Bend Range Upper",    16,  88, 16,  66, texts::offsets,         1, 0x37000A},
    { 8, "Pitch Bend Range Lower",    16,  88, 16,  62, texts::offsets,         1, 0x37000B},
    { 9, "Velocity Sense Depth",       0, 127,  0,  64, {},                     1, 0x37000C},
    {10, "Velocity Sense Offset",      0, 127,  0,  64, {},                     1, 0x37000D},
    {11, "Volume",                     0, 127,  0, 100, {},                     1, 0x37000E},
    {12, "Pan",                        1, 127, 64,  64, texts::pans,            1, 0x37000F},
    {13, "Detune",                     0, 255,  0, 128, texts::detunes,         2, 0x370011},
    {14, "Reverb Send",                0, 127,  0,  12, {},                     1, 0x370013},
    {15, "Chorus Send",                0, 127,  0,   0, {},                     1, 0x370014},
    {16, "Dry Level",                  0, 127,  0, 127, {},                     1, 0x370016},
    {17, "Note Shift",                40,  88, 40,  64, texts::offsets,         1, 0x370017},
    {18, "Param. with Voice",          0,   1,  0,   0, texts::offOn,           1, 0x370019},
    {19, "Voice with ARP",             0,   1,  0,   0, texts::offOn,           1, 0x37001A},
    {20, "Portamento Switch",          0,   1,  0,   0, texts::offOn,           1, 0x37001B},
    {21, "Portamento Time",            0, 127,  0,  64, {},                     1, 0x37001C},
    {22, "Portamento Mode",            0,   1,  0,   1, texts::portamentoModes, 1, 0x37001D},
    {23, "Output Select",              0, 127,  0,   0, texts::outputs,         1, 0x37001F, none, values::partOutputs},
    {24, "Receive Control Change",     0,   1,  0,   1, texts::offOn,           1, 0x370020},
    {25, "Receive Bank Select",        0,   1,  0,   1, texts::offOn,           1, 0x370020},
    {26, "Receive Program Change",     0,   1,  0,   1, texts::offOn,           1, 0x370020},
    {27, "Receive Ch After Touch",     0,   1,  0,   1, texts::offOn,           1, 0x370020},
    {28, "Receive Pitch Bend",         0,   1,  0,   1, texts::offOn,           1, 0x370020},
    {29, "Receive Volume/Expression",  0,   1,  0,   1, texts::offOn,           1, 0x370021},
    {30, "Receive Pan",                0,   1,  0,   1, texts::offOn,           1, 0x370021},
    {31, "Receive Sustain",            0,   1,  0,   1, texts::offOn,           1, 0x370021},
    {32, "Receive Modulation Wheel",   0,   1,  0,   1, texts::offOn,           1, 0x370021},
    {33, "Receive Foot Controller 1",  0,   1,  0,   1, texts::offOn,           1, 0x370021},
    {34, "Receive Foot Controller 2",  0,   1,  0,   1, texts::offOn,           1, 0x370021},
    {35, "Receive Foot Switch",        0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {36, "Receive Breath Controller",  0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {37, "Receive Ribbon Controller",  0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {38, "Receive Assign 1",           0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {39, "Receive Assign 2",           0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {40, "Receive A.Function 1",       0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {41, "Receive A.Function 2",       0,   1,  0,   1, texts::offOn,           1, 0x370022},
    {42, "Voice Element Pan",          0,   1,  0,   1, texts::offOn,           1, 0x370023},
    {43, "AEG Attack Time",            0, 127,  0,  64, texts::offsets,         1, 0x370024},
    {44, "AEG Decay Time",             0, 127,  0,  64, texts::offsets,         1, 0x370025},
    {45, "AEG Sustain Level",          0, 127,  0,  64, texts::offsets,         1, 0x370026},
    {46, "AEG Release Time",           0, 127,  0,  64, texts::offsets,         1, 0x370027},
    {47, "FEG Attack Time",            0, 127,  0,  64, texts::offsets,         1, 0x370028},
    {48, "FEG Decay Time",             0, 127,  0,  64, texts::offsets,         1, 0x370029},
    {49, "FEG Sustain Level",          0, 127,  0,  64, texts::offsets,         1, 0x37002A},
    {50, "FEG Release Time",           0, 127,  0,  64, texts::offsets,         1, 0x37002B},
    {51, "FEG Depth",                  0, 127,  0,  64, texts::offsets,         1, 0x37002C},
    {52, "Filter Cutoff Frequency",    0, 127,  0,  64, texts::offsets,         1, 0x37002E},
    {53, "Filter Resonance/Width",     0, 127,  0,  64, texts::offsets,         1, 0x37002F},
    {54, "Insertion Switch",           0,   1,  0,   1, texts::offOn,           4, 0x36004D},
};

// In voice mode the block belongs to the current voice.
constexpr ParameterRow<unsigned char> partEq[] = {
    {0, "EQ Low Frequency",   46, 182,  46,  56, texts::eqFrequencies, 2, 0x370031, 0x40002D},
    {1, "EQ Low Gain",        32,  96,  32,  64, texts::eqDecibels,    1, 0x370033, 0x40002F},
    {2, "EQ Mid Frequency",   83, 241,  83, 141, texts::eqFrequencies, 2, 0x370035, 0x400031},
    {3, "EQ Mid Gain",        32,  96,  32,  64, texts::eqDecibels,    1, 0x370037, 0x400033},
    {4, "EQ Mid Q",            0,  31,   0,   0, texts::eqQValues,     1, 0x370038, 0x400034},
    {5, "EQ High Frequency", 131, 255, 131, 231, texts::eqFrequencies, 2, 0x370039, 0x400035},
    {6, "EQ High Gain",       32,  96,  32,  64, texts::eqDecibels,    1, 0x37003B, 0x400037},
};

// The mid byte is 40 plus the audio input part's index, which also decides what "Output Select" offers.
constexpr ParameterRow<unsigned char> audioInputPart[] = {
    {0, "Mode",                        0,   3,  0,   3, texts::audioInputModes, 1, 0x390000, 0x000000},
    {1, "Volume",                      0, 127,  0, 100, {},                     1, 0x390001, 0x000001},
    {2, "Pan",                         1, 127, 64,  64, texts::pans,            1, 0x390002, 0x000002},
    {3, "Reverb Send",                 0, 127,  0,   0, {},                     1, 0x390003, 0x000003},
    {4, "Chorus Send",                 0, 127,  0,   0, {},                     1, 0x390004, 0x000004},
    {5, "Dry Level",                   0, 127,  0, 127, {},                     1, 0x390006, 0x000006},
    {6, "Output Select",               0, 112,  0,   0, {},                     1, 0x390007, 0x000007},
    {7, "reserved : Insertion Switch", 0,   1,  0,   0, texts::offOn,           4, 0x36004D, none},
};

// The two address columns differ only in the high byte: the return is at 0x360123 in a multi and
// at 0x400123 in a voice. The mid byte 01 is the one the reverb's Param16 tables start with, so
// both sets belong to one effect block. Pan runs from 1 to 127 around 64, so 0 is outside its
// range.
constexpr ParameterRow<unsigned char> reverb[] = {
    {0, "Reverb Return", 0, 127,  0, 64, {},          1, 0x360123, 0x400123},
    {1, "Reverb Pan",    1, 127, 64, 64, texts::pans, 1, 0x360124, 0x400124},
};

// Laid out as the reverb rows, with mid byte 02 in place of 01, plus a third row for the send from
// chorus to reverb. That row has no counterpart in the reverb block, so the two blocks differ in
// length and a loop over one must not take its bound from the other.
constexpr ParameterRow<unsigned char> chorus[] = {
    {0, "Chorus Return",    0, 127,  0, 96, {},          1, 0x360223, 0x400223},
    {1, "Chorus Pan",       1, 127, 64, 64, texts::pans, 1, 0x360224, 0x400224},
    {2, "Chorus To Reverb", 0, 127,  0,  0, {},          1, 0x360225, 0x400225},
};

// The master blocks belong to the multi, and in voice mode to the system.
constexpr ParameterRow<unsigned char> masterEffect[] = {
    {0, "Master Effect ON/OFF", 0, 1, 0, 0, texts::offOn, 1, 0x361123, 0x002123},
};

// The addresses step by four for each band, but the indexes do not. The bands start at low bytes
// 00, 04, 08, 0C and 10, while their gains are rows 0, 4, 8, 11 and 14, because the third and
// fourth bands have no shape row. The fourth band's gain is therefore row 11 at 0x36100C, and
// neither number can be computed from the other by a fixed offset. Row 7 allows just the value 1
// and has size 0 and no address; it keeps the later rows at their indexes.
constexpr ParameterRow<unsigned char> masterEq[] = {
    { 0, "EQ Low Gain",           52,  76, 52, 64, texts::decibels,            1, 0x361000, 0x002000},
    { 1, "EQ Low Frequency",       4,  40,  4, 12, texts::masterEqFrequencies, 1, 0x361001, 0x002001},
    { 2, "EQ Low Q",               1, 120,  1,  7, texts::tenths,              1, 0x361002, 0x002002},
    { 3, "EQ Low Shape",           0,   1,  0,  0, texts::eqShapes,            1, 0x361003, 0x002003},
    { 4, "EQ Low-Mid Gain",       52,  76, 52, 64, texts::decibels,            1, 0x361004, 0x002004},
    { 5, "EQ Low-Mid Frequency",  14,  54, 14, 20, texts::masterEqFrequencies, 1, 0x361005, 0x002005},
    { 6, "EQ Low-Mid Q",           1, 120,  1,  7, texts::tenths,              1, 0x361006, 0x002006},
    { 7, "EQ Low-Mid Shape",       1,   1,  1,  1, texts::eqShapes,            0, none,     none},
    { 8, "EQ Mid Gain",           52,  76, 52, 64, texts::decibels,            1, 0x361008, 0x002008},
    { 9, "EQ Mid Frequency",      14,  54, 14, 28, texts::masterEqFrequencies, 1, 0x361009, 0x002009},
    {10, "EQ Mid Q",               1, 120,  1,  7, texts::tenths,              1, 0x36100A, 0x00200A},
    {11, "EQ High-Mid Gain",      52,  76, 52, 64, texts::decibels,            1, 0x36100C, 0x00200C},
    {12, "EQ High-Mid Frequency", 14,  54, 14, 44, texts::masterEqFrequencies, 1, 0x36100D, 0x00200D},
    {13, "EQ High-Mid Q",          1, 120,  1,  7, texts::tenths,              1, 0x36100E, 0x00200E},
    {14, "EQ High Gain",          52,  76, 52, 64, texts::decibels,            1, 0x361010, 0x002010},
    {15, "EQ High Frequency",     28,  58, 28, 52, texts::masterEqFrequencies, 1, 0x361011, 0x002011},
    {16, "EQ High Q",              1, 120,  1,  7, texts::tenths,              1, 0x361012, 0x002012},
    {17, "EQ High Shape",          0,   1,  0,  0, texts::eqShapes,            1, 0x361013, 0x002013},
};

// clang-format on

} // namespace

// The count is the number of rows, reserved ones included, and is part of the type that the header
// declares. A new row means a new count in each table of the block and in the header, or the
// definitions no longer match their declarations.
constexpr Specs<unsigned char, 41> multiCommonParam8Spec = specs<41>(common);
// Entries 2, 26 and 27 have an address, and the reserved ones hold none. The reserved rows still
// count: without them Assignable Knob 1 Value would leave index 26, and
// MultiCommonParam8::kAssignableKnob1Value would point at another parameter.
constexpr Addresses<41> sysExMultiCommonParam8Table = addresses<41>(common);
// Size 0 goes with the reserved rows, which also have no address. The three live entries take one
// byte each.
constexpr Sizes<41> sysExSpecMultiCommonParam8Table = sizes<41>(common);

// One set of ranges serves both the multi's part and the voice's part, as the rows hold a single
// range next to two addresses.
constexpr Specs<unsigned char, 3> multiPartVoiceSpec = specs<3>(partVoice);
// The low bytes are 01 to 03 here, as against 00 to 02 in the voice table. Bank Select Msb is
// 0x370001 in a multi and 0x650000 in voice mode, so swapping the high byte alone would hit the
// wrong parameter.
constexpr Addresses<3> sysExMultiPartVoiceTable = addresses<3>(partVoice);
// Taken from the second address of the same rows, so PartVoice::kProgramNumber finds 0x370003 in
// the multi's table and 0x650002 in this one.
constexpr Addresses<3> sysExVoicePartVoiceTable = voiceAddresses<3>(partVoice);
// Shared by both modes: the address changes with the mode, the number of data bytes does not.
constexpr Sizes<3> sysExSpecMultiPartVoiceTable = sizes<3>(partVoice);

// The receive channel and the output select have a further values column in their rows. For those
// two, the plain range 0 to 127 does not tell the whole story of what may be chosen.
constexpr Specs<unsigned char, 55> multiPartParam8Spec = specs<55>(part);
// These are the addresses for part index 0, and the mid byte has to be set for another part: the
// volume, 0x37000E, becomes 0x37030E for index 3. Addresses are not unique here. Entries 24 to 28
// share 0x370020, 29 to 34 share 0x370021 and 35 to 41 share 0x370022, so an incoming address can
// stand for up to seven switches. The insertion switch lies in the 0x36 range, where one address
// covers the parts together, so the part index does not belong in its mid byte.
constexpr Addresses<55> sysExMultiPartParam8Table = addresses<55>(part);
// A size does not imply an address: Part Switch has size 1 but no address, so check the address
// table before sending. Detune takes two bytes because its range ends at 255 and a MIDI data byte
// holds at most 127. The insertion switch takes four bytes, which carry the bits of several parts.
constexpr Sizes<55> sysExSpecMultiPartParam8Table = sizes<55>(part);

// The limits differ by band even where the texts are shared: the low frequency runs from 46 to 182
// and the high one from 131 to 255. A value that is valid for one band may be out of range in
// another.
constexpr Specs<unsigned char, 7> multiPartEqParam8Spec = specs<7>(partEq);
// As with the other part parameters, these are the addresses for part index 0. The low gain at
// 0x370033 becomes 0x370233 for part index 2.
constexpr Addresses<7> sysExMultiPartEqParam8Table = addresses<7>(partEq);
// Each low byte is four less than in the multi, besides the other high byte: the low gain moves
// from 0x370033 to 0x40002F. The rows therefore spell out both addresses.
constexpr Addresses<7> sysExNormalVoicePartEqParam8Table = voiceAddresses<7>(partEq);
// Built from the normal voice's table, which must be defined above it to be usable in a constant
// expression. A changed voice address in the rows reaches the drum voice through this step, with
// no second list to edit.
constexpr Addresses<7> sysExDrumVoicePartEqParam8Table = inDrumVoice(sysExNormalVoicePartEqParam8Table);
// The three frequencies take two bytes, as their upper limits of 182, 241 and 255 do not fit in
// one MIDI data byte. Gains and Q stay below 128 and take one. The same sizes hold for the multi,
// the normal voice and the drum voice.
constexpr Sizes<7> sysExSpecMultiPartEqParam8Table = sizes<7>(partEq);

// The range of Output Select, 0 to 112, comes without texts in its row, since the choices depend
// on which audio input part is meant. Code that shows this entry needs the part's index as well as
// the value.
constexpr Specs<unsigned char, 8> multiAudioInputPartParam8Spec = specs<8>(audioInputPart);
// Entry 7 repeats 0x36004D, the address of the parts' insertion switch, so both blocks write to
// the same data. The other entries start with 0x39 and need the audio input part's mid byte.
constexpr Addresses<8> sysExMultiAudioPartParam8Table = addresses<8>(audioInputPart);
// Mode lies at 0x000000 in voice mode, while the insertion switch is given as none. Compare an
// entry with none to learn whether it has an address, and do not test it for zero.
constexpr Addresses<8> sysExVoiceAudioPartParam8Table = voiceAddresses<8>(audioInputPart);
// The insertion switch keeps its four bytes in this table although it has no address in voice
// mode, as the sizes are not split by mode.
constexpr Sizes<8> sysExSpecMultiAudioPartParam8Table = sizes<8>(audioInputPart);

// Ranges for the two values that lie outside the effect's Param16 block. They are the same
// whichever of the three address tables is used.
constexpr Specs<unsigned char, 2> effectReverbParam8Spec = specs<2>(reverb);
// Entry 0 is 0x360123 and entry 1 is 0x360124, in the order of ReverbParam8.
constexpr Addresses<2> sysExMultiReverbParam8Table = addresses<2>(reverb);
// Must stay above the drum voice's table, which is computed from it.
constexpr Addresses<2> sysExNormalVoiceReverbParam8Table = voiceAddresses<2>(reverb);
// Keeps the order and length of the normal voice's table, so ReverbParam8::kPan finds the pan in
// either.
constexpr Addresses<2> sysExDrumVoiceReverbParam8Table = inDrumVoice(sysExNormalVoiceReverbParam8Table);
// One byte for both entries, enough for values up to 127. The multi's name does not limit its use:
// there is no separate size table for voices.
constexpr Sizes<2> sysExSpecMultiReverbParam8Table = sizes<2>(reverb);

// ChorusParam8::kSendToReverb is the last valid index, 2.
constexpr Specs<unsigned char, 3> effectChorusParam8Spec = specs<3>(chorus);
// Ends with the send to reverb at 0x360225. It is addressed in the chorus block, not in the reverb
// block that receives the signal.
constexpr Addresses<3> sysExMultiChorusParam8Table = addresses<3>(chorus);
// The voice's counterpart of the table above, with 0x40 as the high byte: the send to reverb is at
// 0x400225.
constexpr Addresses<3> sysExNormalVoiceChorusParam8Table = voiceAddresses<3>(chorus);
// Derived like the reverb's drum table, so an address for chorus in a voice is written down once,
// in the rows.
constexpr Addresses<3> sysExDrumVoiceChorusParam8Table = inDrumVoice(sysExNormalVoiceChorusParam8Table);
// Serves the multi's table and both voice tables.
constexpr Sizes<3> sysExSpecMultiChorusParam8Table = sizes<3>(chorus);

// A table of one entry keeps the master effect's switch in the same form as the larger blocks, so
// code that walks specs, addresses and sizes by index needs no special case.
constexpr Specs<unsigned char, 1> effectMasterParam8Spec = specs<1>(masterEffect);
// The switch is at 0x361123, in the block whose Param16 entries start from 0x361100.
constexpr Addresses<1> sysExMultiMasterEffectParam8Table = addresses<1>(masterEffect);
// High byte 00 marks the system's data: the switch moves to 0x002123, not to the voice's 0x40
// range. Changing it in voice mode therefore does not change the voice itself.
constexpr Addresses<1> sysExVoiceMasterEffectParam8Table = voiceAddresses<1>(masterEffect);
// One byte, for the multi and the system alike.
constexpr Sizes<1> sysExSpecMasterEffectParam8Table = sizes<1>(masterEffect);

// Entry 7 has equal lower and upper limits, so its range has zero width. Scaling a value by upper
// minus lower would divide by zero there.
constexpr Specs<unsigned char, 18> masterEqParam8Spec = specs<18>(masterEq);
// Entry 7 is none, and 0x361007 is passed over; 0x36100B and 0x36100F are skipped too, as the
// middle bands have no shape row. Do not treat the block as a run of adjacent addresses.
constexpr Addresses<18> sysExMultiMasterEqParam8Table = addresses<18>(masterEq);
// Mirrors the multi's table in the system's range: 0x361013, the high shape, becomes 0x002013.
constexpr Addresses<18> sysExVoiceMasterEqParam8Table = voiceAddresses<18>(masterEq);
// Size 0 at entry 7 matches its missing address, and the other seventeen entries take one byte.
constexpr Sizes<18> sysExSpecMasterEqParam8Table = sizes<18>(masterEq);

// The name has twenty entries and starts the multi's common block, ahead of the knob function at
// 0x36001E.
constexpr Addresses<20> sysExMultiNameTable = nameAddresses<20>(0x360000);

// The 21 entries follow EffectParam16: five that choose the type, category and preset, then
// sixteen parameters. The start address decides which effect is meant, so the same index works in
// each of these tables.
constexpr Addresses<21> sysExMultiReverbParam16Table = effectAddresses<21>(0x360100);
constexpr Addresses<21> sysExNormalVoiceReverbParam16Table = effectAddresses<21>(0x400100);
// Computed from the normal voice's table above, as for the Param8 tables, so the two cannot drift
// apart.
constexpr Addresses<21> sysExDrumVoiceReverbParam16Table = inDrumVoice(sysExNormalVoiceReverbParam16Table);
// Mid byte 02 is the chorus, after 01 for the reverb; the two insertion effects follow with 03 and
// 04.
constexpr Addresses<21> sysExMultiChorusParam16Table = effectAddresses<21>(0x360200);
constexpr Addresses<21> sysExNormalVoiceChorusParam16Table = effectAddresses<21>(0x400200);
constexpr Addresses<21> sysExDrumVoiceChorusParam16Table = inDrumVoice(sysExNormalVoiceChorusParam16Table);
constexpr Addresses<21> sysExMultiInsAParam16Table = effectAddresses<21>(0x360300);
// High byte 00 sets this block apart from the multi's own insertion effect A at 0x360300, while
// the mid byte 03 stays the same.
constexpr Addresses<21> sysExADInsAParam16Table = effectAddresses<21>(0x000300);
constexpr Addresses<21> sysExMultiInsBParam16Table = effectAddresses<21>(0x360400);
// Pairs with insertion effect B as the table for A does: 0x000400 against 0x360400.
constexpr Addresses<21> sysExADInsBParam16Table = effectAddresses<21>(0x000400);
constexpr Addresses<21> sysExMultiMasterEffectParam16Table = effectAddresses<21>(0x361100);
// The start address is in the system's range, as for the master effect's switch, so there is no
// normal or drum variant to derive.
constexpr Addresses<21> sysExVoiceMasterEffectParam16Table = effectAddresses<21>(0x002100);

// Longer than the address tables, which end at index 20. A loop over an effect's entries must take
// its bound from the address table; running to 37 would read past the end of it.
constexpr Sizes<37> sysExSpecEffectParam16Table = effectSizes<37>();

} // namespace CMA
