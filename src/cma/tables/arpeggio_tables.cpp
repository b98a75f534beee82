/*
 * Describes the arpeggio's parameters once, as rows, and derives from them the limits and defaults
 * and the addresses used for a multi, a normal voice and a drum voice. In rows that can be sent,
 * the last three items are the size, the address in a multi and the address in a voice, with none
 * where there is no such address. Loop, at index 3, is thus at 0x380006 in a multi and at 0x403013
 * in a normal voice. Tables built from the same rows share their order, so one index serves for
 * spec, address and size.
 */
#include "cma/tables/arpeggio_tables.h"

namespace CMA {

namespace {

// clang-format off

constexpr ParameterRow<unsigned char> common[] = {
    {0, "Switch",                    0,   1,   0,   0, texts::offOn,           1, 0x363003, none},
    {1, "Synchro Quantize Value",    0,   7,   0,   0, texts::quantizeValues,  1, 0x363004, none},
    {2, "Quantize Strength Offset", 28, 228, 128, 128, texts::wideOffsets,     2, 0x363005, none},
    {3, "Gate Time Rate Offset",    28, 228, 128, 128, texts::wideOffsets,     2, 0x363007, none},
    {4, "Velocity Rate Offset",     28, 228, 128, 128, texts::wideOffsets,     2, 0x363009, none},
    {5, "Swing Offset",              8, 248, 128, 128, texts::wideOffsets,     2, 0x36300B, none},
    {6, "Select",                    0,   4,   0,   0, texts::arpeggioNumbers, 1, 0x363000, 0x403000},
};

// 300 does not fit an unsigned char, so the tempo is kept apart from the rows above. Its two bytes
// lie between Select at 0x363000 and Switch at 0x363003.
constexpr ParameterRow<unsigned short> tempo[] = {
    {0, "Tempo", 5, 300, 5, 90, {}, 2, 0x363001, 0x403001},
};

// A part's mid byte is its index in the multi. A voice has one arpeggio of its own.
constexpr ParameterRow<unsigned char> part[] = {
    { 0, "Switch",                      0,   1,   0,   0, texts::offOn,              1, 0x380000, 0x40300D},
    { 1, "MIDI Out Switch",             0,   1,   0,   0, texts::offOn,              1, 0x380001, none},
    { 2, "MIDI Out Channel",            0,  16,   0,  16, texts::channelsOrReceived, 1, 0x380002, none},
    { 3, "Loop",                        0,   1,   0,   1, texts::offOn,              1, 0x380006, 0x403013},
    { 4, "Hold",                        0,   2,   0,   1, texts::arpeggioHolds,      1, 0x380007, 0x403014},
    { 5, "Unit Multiply",               0,   6,   0,   3, texts::unitMultiples,      1, 0x380008, 0x403015},
    { 6, "Note Limit Low",              0, 127,   0,   0, texts::notes,              1, 0x380009, 0x403016},
    { 7, "Note Limit High",             0, 127,   0, 127, texts::notes,              1, 0x38000A, 0x403017},
    { 8, "Velocity Limit Low",          1, 127,   1,   1, {},                        1, 0x38000B, 0x403018},
    { 9, "Velocity Limit High",         1, 127,   1, 127, {},                        1, 0x38000C, 0x403019},
    {10, "Key Mode",                    0,   4,   0,   0, texts::arpeggioKeyModes,   1, 0x38000D, 0x40301A},
    {11, "Velocity Mode",               0,   1,   0,   0, texts::velocityModes,      1, 0x38000E, 0x40301B},
    {12, "Change Timing",               0,   1,   0,   1, texts::changeTimings,      1, 0x38000F, 0x40301C},
    {13, "Quantize Value",              1,   7,   1,   3, texts::quantizeValues,     1, 0x380010, 0x40301D},
    {14, "Quantize Strength",           0, 100,   0,   0, texts::percents,           1, 0x380011, 0x40301E},
    {15, "Velocity Rate",               0, 200,   0, 100, texts::percents,           2, 0x380012, 0x40301F},
    {16, "GateTime Rate",               0, 200,   0, 100, texts::percents,           2, 0x380014, 0x403021},
    {17, "Swing",                       8, 248, 128, 128, texts::wideOffsets,        2, 0x38001A, 0x403027},
    {18, "Octave Range",               61,  67,   0,  64, texts::offsets,            1, 0x38001E, 0x40302B},
    {19, "Output Octave Shift",        54,  74,   0,  64, texts::offsets,            1, 0x38001F, 0x40302C},
    {20, "Accent Velocity Threshold",   0, 127,   0,  64, texts::numbersOrOff,       1, 0x38001C, 0x403029},
    {21, "Accent Start Quantize",       0,   1,   0,   1, texts::offOn,              1, 0x38001D, 0x40302A},
    {22, "Trigger Mode",                0,   1,   0,   0, texts::triggerModes,       1, 0x380020, 0x40302D},
    {23, "Random SFX",                  0,   1,   0,   1, texts::offOn,              1, 0x380021, 0x40302E},
    {24, "Random SFX Key On Control",   0,   1,   0,   1, texts::offOn,              1, 0x380022, 0x40302F},
    {25, "Random SFX Velocity Offset",  0, 127,  64,  64, texts::offsets,            1, 0x380023, 0x403030},
    {26, "Velocity Rate Offset ARP1",  28, 228, 128, 128, texts::offsetPercents,     2, 0x380024, 0x403031},
    {27, "Gate Time Rate Offset ARP1", 28, 228, 128, 128, texts::offsetPercents,     2, 0x380026, 0x403033},
    {28, "Velocity Rate Offset ARP2",  28, 228, 128, 128, texts::offsetPercents,     2, 0x380028, 0x403035},
    {29, "Gate Time Rate Offset ARP2", 28, 228, 128, 128, texts::offsetPercents,     2, 0x38002A, 0x403037},
    {30, "Velocity Rate Offset ARP3",  28, 228, 128, 128, texts::offsetPercents,     2, 0x38002C, 0x403039},
    {31, "Gate Time Rate Offset ARP3", 28, 228, 128, 128, texts::offsetPercents,     2, 0x38002E, 0x40303B},
    {32, "Velocity Rate Offset ARP4",  28, 228, 128, 128, texts::offsetPercents,     2, 0x380030, 0x40303D},
    {33, "Gate Time Rate Offset ARP4", 28, 228, 128, 128, texts::offsetPercents,     2, 0x380032, 0x40303F},
    {34, "Velocity Rate Offset ARP5",  28, 228, 128, 128, texts::offsetPercents,     2, 0x380034, 0x403041},
    {35, "Gate Time Rate Offset ARP5", 28, 228, 128, 128, texts::offsetPercents,     2, 0x380036, 0x403043},
};

// These addresses go on where the part rows end: 0x380036 with size 2 is followed by 0x380038. SF1
// alone has a default other than 0.
constexpr ParameterRow<unsigned short> partTypes[] = {
    {0, "Assign Type SF1", 0, 6633, 0, 615, {}, 2, 0x380038, 0x403045},
    {1, "Assign Type SF2", 0, 6633, 0,   0, {}, 2, 0x38003A, 0x403047},
    {2, "Assign Type SF3", 0, 6633, 0,   0, {}, 2, 0x38003C, 0x403049},
    {3, "Assign Type SF4", 0, 6633, 0,   0, {}, 2, 0x38003E, 0x40304B},
    {4, "Assign Type SF5", 0, 6633, 0,   0, {}, 2, 0x380040, 0x40304D},
};

// Only the defaults of these rows are used, for a part that plays drums.
constexpr ParameterRow<unsigned short> drumPartTypes[] = {
    {0, "Assign Type SF1", 0, 65535, 0, 3822},
    {1, "Assign Type SF2", 0, 65535, 0, 3823},
    {2, "Assign Type SF3", 0, 65535, 0, 3824},
    {3, "Assign Type SF4", 0, 65535, 0, 3825},
    {4, "Assign Type SF5", 0, 65535, 0, 3826},
};

// Flags of the editor, which are never sent.
constexpr ParameterRow<unsigned char> commonFlags[] = {
    {0, "Reflect", 0, 1, 0, 0, texts::offOn},
    {1, "Counter", 0, 4, 0, 0, {}},
};

// Hold Off Mode has the range, texts and default of Hold in the part rows, so a value of one is
// valid for the other.
constexpr ParameterRow<unsigned char> partFlags[] = {
    {0, "Next",          0, 1, 0, 0, texts::offOn},
    {1, "Hold Off Mode", 0, 2, 0, 1, texts::arpeggioHolds},
};

// clang-format on

} // namespace

// Size 2 goes with a highest value over 127, which one MIDI data byte cannot hold: Swing Offset
// reaches 248. The rows are not in the order of their addresses, as Select comes last but has the
// lowest one.
constexpr Specs<unsigned char, 7> arpeggioCommonParam8Spec = specs<7>(common);
constexpr Addresses<7> sysExMultiArpCommonParam8Table = addresses<7>(common);
// Only Select has an address in a voice, so the other six entries are none.
constexpr Addresses<7> sysExNormalVoiceArpCommonParam8Table = voiceAddresses<7>(common);
// Worked out from the normal voice's table, which must therefore be defined first. A changed voice
// address in the rows takes effect for both types of voice.
constexpr Addresses<7> sysExDrumVoiceArpCommonParam8Table = inDrumVoice(sysExNormalVoiceArpCommonParam8Table);
// One table of sizes serves for multi, normal voice and drum voice, since a row has a single size.
constexpr Sizes<7> sysExSpecArpCommonParam8Table = sizes<7>(common);

// Index 0 is the tempo here, but Switch in the table of unsigned char.
constexpr Specs<unsigned short, 1> arpeggioCommonParam16Spec = specs<1>(tempo);
constexpr Addresses<1> sysExMultiArpCommonParam16Table = addresses<1>(tempo);
constexpr Addresses<1> sysExNormalVoiceArpCommonParam16Table = voiceAddresses<1>(tempo);
constexpr Addresses<1> sysExDrumVoiceArpCommonParam16Table = inDrumVoice(sysExNormalVoiceArpCommonParam16Table);
constexpr Sizes<1> sysExSpecArpCommonParam16Table = sizes<1>(tempo);

// The count has to follow the rows and the header alike. An index must not be taken for an offset
// of the address: index 18 is at 0x38001E, but index 20 before it at 0x38001C.
constexpr Specs<unsigned char, 36> arpeggioPartParam8Spec = specs<36>(part);
// These are the addresses of part 0. For another part its index goes into the mid byte, so Loop of
// part 3 is at 0x380306.
constexpr Addresses<36> sysExMultiArpPartParam8Table = addresses<36>(part);
// Entries 1 and 2 are none, as the two MIDI Out rows have no address in a voice. In the others the
// low byte is 0x0D higher than in the multi: Swing has 0x1A there and 0x27 here.
constexpr Addresses<36> sysExNormalVoiceArpPartParam8Table = voiceAddresses<36>(part);
constexpr Addresses<36> sysExDrumVoiceArpPartParam8Table = inDrumVoice(sysExNormalVoiceArpPartParam8Table);
constexpr Sizes<36> sysExSpecArpPartParam8Table = sizes<36>(part);

// SF1 defaults to 615 here and to 3822 in the table for drums, so the right one has to be chosen
// by what the part plays.
constexpr Specs<unsigned short, 5> normalArpeggioPartParam16Spec = specs<5>(partTypes);
constexpr Addresses<5> sysExMultiArpPartParam16Table = addresses<5>(partTypes);
// The low byte is again 0x0D higher than in the multi, so SF1 moves from 0x38 to 0x45.
constexpr Addresses<5> sysExNormalVoiceArpPartParam16Table = voiceAddresses<5>(partTypes);
constexpr Addresses<5> sysExDrumVoiceArpPartParam16Table = inDrumVoice(sysExNormalVoiceArpPartParam16Table);
constexpr Sizes<5> sysExSpecArpPartParam16Table = sizes<5>(partTypes);

// Has the same five indexes as the normal table, so the addresses and sizes above fit it too. Take
// the limits from the normal table, as 65535 is no real limit of a type.
constexpr Specs<unsigned short, 5> drumArpeggioPartParam16Spec = specs<5>(drumPartTypes);

constexpr Specs<unsigned char, 2> arpeggioCommonFlagParam8Spec = specs<2>(commonFlags);

constexpr Specs<unsigned char, 2> arpeggioPartFlagParam8Spec = specs<2>(partFlags);

} // namespace CMA
