/*
 * Lists, as tables, which byte or bits of a record become which parameter. A row names the
 * parameter, the function that reads it and the offset, and setFields walks the rows in order.
 * Offsets count from the pointer that the caller passes: the whole record for performances and
 * mixings, but a single part for the three part tables. The spans at the end hand the tables to
 * other files, and the assertions after them check the tables while compiling.
 */
#include "contsrv/conversion/multi_fields.h"

#include "cma/tables/parameter_indexes.h"

// Parameters without a name are counted as in the device model's tables.
namespace ContSrv {

namespace {

// Keeps values up to and including highest and replaces those above. As atMost<15, 127>, it leaves
// channel 15 alone and turns 16 into 127.
template <unsigned char highest, unsigned char otherwise>
unsigned char atMost(const unsigned char* record, unsigned int offset)
{
    return record[offset] <= highest ? record[offset] : otherwise;
}

// Joins the low halves of two bytes.
unsigned char nibblesAt(const unsigned char* record, unsigned int offset)
{
    // The cast drops the high half of the first byte, and the mask that of the second: 0x17 and
    // 0x2A give 0x7A.
    return static_cast<unsigned char>(record[offset] << 4 | (record[offset + 1] & 0x0F));
}

// clang-format off

namespace multiCommon {

using namespace CMA::MultiCommonParam8;

// Parameters 0 and 1 have no row, because convertCommon sets them from the category. Rows follow
// the parameters, not the record: 4 is read at 0x49 and 5 at 0x37, so an offset can't be worked
// out from its neighbours. In rows with constant, the last column is the value: 14 to 20 are set
// to 64, whatever the record holds. Changing such a row to byteAt would make it read the byte at
// offset 64.
constexpr Field ofPerformance[] = {
    {kKnobFunctionSelect,   knobFunctionAt, 0x34},
    {3,                     byteAt,         0x35},
    {4,                     byteAt,         0x49},
    {5,                     byteAt,         0x37},
    {6,                     byteAt,         0x38},
    {7,                     byteAt,         0x4A},
    {8,                     byteAt,         0x39},
    {9,                     byteAt,         0x3A},
    {10,                    byteAt,         0x3B},
    {11,                    byteAt,         0x3D},
    {12,                    byteAt,         0x47},
    {13,                    byteAt,         0x48},
    {14,                    constant,       64},
    {15,                    constant,       64},
    {16,                    constant,       64},
    {17,                    constant,       64},
    {18,                    constant,       64},
    {19,                    constant,       64},
    {20,                    constant,       64},
    {21,                    byteAt,         0x52},
    {22,                    byteAt,         0x53},
    {23,                    byteAt,         0x54},
    {24,                    byteAt,         0x55},
    {25,                    byteAt,         0x56},
    {kAssignableKnob1Value, byteAt,         0x45},
    {kAssignableKnob2Value, byteAt,         0x46},
    {28,                    constant,       1},
    {29,                    constant,       1},
    {30,                    byteAt,         0x5D},
    {31,                    byteAt,         0x5E},
    {32,                    constant,       88},
    {33,                    byteAt,         0x58},
    {34,                    byteAt,         0x59},
    {35,                    byteAt,         0x5A},
    {36,                    byteAt,         0x5C},
    {37,                    byteAt,         0x5B},
    {38,                    constant,       86},
    {39,                    constant,       87},
    {40,                    byteAt,         0x5F},
};

// Fixes 3 to 25 and both knob values, many of which performances read from the record. The knob
// function is still read: a byte of 2 at 0x34 becomes 3, and one of 6 or more becomes 0. The rows
// from 28 on equal those of performances, so a change to how these are read concerns both tables.
constexpr Field ofMixing[] = {
    {0,                     constant,       7},
    {1,                     constant,       0},
    {kKnobFunctionSelect,   knobFunctionAt, 0x34},
    {3,                     constant,       64},
    {4,                     constant,       64},
    {5,                     constant,       64},
    {6,                     constant,       64},
    {7,                     constant,       64},
    {8,                     constant,       64},
    {9,                     constant,       64},
    {10,                    constant,       64},
    {11,                    constant,       64},
    {12,                    constant,       64},
    {13,                    constant,       64},
    {14,                    constant,       64},
    {15,                    constant,       64},
    {16,                    constant,       64},
    {17,                    constant,       64},
    {18,                    constant,       64},
    {19,                    constant,       64},
    {20,                    constant,       64},
    {21,                    constant,       127},
    {22,                    constant,       64},
    {23,                    constant,       0},
    {24,                    constant,       40},
    {25,                    constant,       0},
    {kAssignableKnob1Value, constant,       64},
    {kAssignableKnob2Value, constant,       64},
    {28,                    constant,       1},
    {29,                    constant,       1},
    {30,                    byteAt,         0x5D},
    {31,                    byteAt,         0x5E},
    {32,                    constant,       88},
    {33,                    byteAt,         0x58},
    {34,                    byteAt,         0x59},
    {35,                    byteAt,         0x5A},
    {36,                    byteAt,         0x5C},
    {37,                    byteAt,         0x5B},
    {38,                    constant,       86},
    {39,                    constant,       87},
    {40,                    byteAt,         0x5F},
};

} // namespace multiCommon

namespace masterEq {

using namespace CMA::MasterEqParam8;

// The record stores a band as gain, frequency, Q and shape, while the frequencies stand last here.
// Band n starts at 4 * (n - 1), so the Q of band 4 is at 12 + 2 = 0x0E. Bands 3 and 4 have no
// shape row, so 0x0B and 0x0F are not read.
constexpr Field fields[] = {
    {kEqGain1,      byteAt, 0x00},
    {kEqQ1,         byteAt, 0x02},
    {kEqShape1,     byteAt, 0x03},
    {kEqGain2,      byteAt, 0x04},
    {kEqQ2,         byteAt, 0x06},
    {kEqShape2,     byteAt, 0x07},
    {kEqGain3,      byteAt, 0x08},
    {kEqQ3,         byteAt, 0x0A},
    {kEqGain4,      byteAt, 0x0C},
    {kEqQ4,         byteAt, 0x0E},
    {kEqGain5,      byteAt, 0x10},
    {kEqQ5,         byteAt, 0x12},
    {kEqShape5,     byteAt, 0x13},
    {kEqFrequency1, byteAt, 0x01},
    {kEqFrequency2, byteAt, 0x05},
    {kEqFrequency3, byteAt, 0x09},
    {kEqFrequency4, byteAt, 0x0D},
    {kEqFrequency5, byteAt, 0x11},
};

} // namespace masterEq

namespace partVoice {

using namespace CMA::PartVoice;

// Bank and program together choose a voice, as in MIDI. They take the first three bytes of the
// part; partFields goes on at 3.
constexpr Field fields[] = {
    {kBankSelectMsb, byteAt, 0x00},
    {kBankSelectLsb, byteAt, 0x01},
    {kProgramNumber, byteAt, 0x02},
};

} // namespace partVoice

namespace partEq {

using namespace CMA::PartEqParam8;

// A frequency takes two bytes of seven bits: 1 and 5 at 0x2E give 1 * 128 + 5 = 133. With byteAt,
// the result would be just the 1.
constexpr Field fields[] = {
    {kEqLowFrequency,  wideAt, 0x2E},
    {kEqLowGain,       byteAt, 0x30},
    {kEqMidFrequency,  wideAt, 0x32},
    {kEqMidGain,       byteAt, 0x34},
    {kEqMidResonance,  byteAt, 0x35},
    {kEqHighFrequency, wideAt, 0x36},
    {kEqHighGain,      byteAt, 0x38},
};

} // namespace partEq

namespace part {

using namespace CMA::PartParam8;

// Reads the same 58 bytes as the voice and EQ tables. Most receive switches are single bits: 0x14
// at 0x1F turns on control change (bit 2) and program change (bit 4) and leaves the other three
// rows of that byte off. Bits 0 and 1 there have no row, because convertMulti reads them itself,
// bit 0 for performances and bit 1 for arpeggios. The insertion switch is absent too, as it comes
// from the mask of the whole record. A performance later replaces the receive channel, so the
// fallback of 127 lasts in mixings alone.
constexpr Field fields[] = {
    {kReceiveChannel,           atMost<15, 127>, 0x03},
    {kPartMode,                 byteAt,          0x04},
    {kVelocityLimitLow,         byteAt,          0x05},
    {kVelocityLimitHigh,        byteAt,          0x06},
    {kNoteLimitLow,             byteAt,          0x07},
    {kNoteLimitHigh,            byteAt,          0x08},
    {kPitchBendRangeUpper,      byteAt,          0x09},
    {kPitchBendRangeLower,      byteAt,          0x0A},
    {kVelocitySenseDepth,       byteAt,          0x0B},
    {kVelocitySenseOffset,      byteAt,          0x0C},
    {kVolume,                   byteAt,          0x0D},
    {kPan,                      byteAt,          0x0E},
    {kDetune,                   nibblesAt,       0x10},
    {kReverbSend,               byteAt,          0x12},
    {kChorusSend,               byteAt,          0x13},
    {kDryLevel,                 byteAt,          0x15},
    {kNoteShift,                byteAt,          0x16},
    {kVoiceToArpTypeSwitch,     constant,        0},
    {kArpTypeToVoiceSwitch,     constant,        0},
    {kPortamentoSwitch,         byteAt,          0x1A},
    {kPortamentoTime,           byteAt,          0x1B},
    {kPortamentoMode,           byteAt,          0x1C},
    {kOutputSelect,             byteAt,          0x1E},
    {kReceiveControlChange,     bitAt<2>,        0x1F},
    {kReceiveBankSelect,        bitAt<3>,        0x1F},
    {kReceiveProgramChange,     bitAt<4>,        0x1F},
    {kReceiveAt,                bitAt<5>,        0x1F},
    {kReceivePb,                bitAt<6>,        0x1F},
    {kReceiveVolumeExpression,  bitAt<0>,        0x20},
    {kReceivePan,               bitAt<1>,        0x20},
    {kReceiveSustainSostenute,  bitAt<3>,        0x20},
    {kReceiveMw,                bitAt<5>,        0x20},
    {kReceiveFc1,               bitAt<2>,        0x21},
    {kReceiveFc2,               bitAt<0>,        0x21},
    {kReceiveFs,                bitAt<1>,        0x21},
    {kReceiveBc,                bitAt<3>,        0x21},
    {kReceiveRb,                bitAt<6>,        0x21},
    {kReceiveAssignableKnob1,   bitAt<4>,        0x21},
    {kReceiveAssignableKnob2,   bitAt<5>,        0x21},
    {kReceiveAssignableSwitch1, constant,        1},
    {kReceiveAssignableSwitch2, constant,        1},
    {kVoicePanOnOff,            byteAt,          0x24},
    {kAegAttackTime,            byteAt,          0x23},
    {kAegDecayTime,             byteAt,          0x25},
    {kAegSustainLevel,          byteAt,          0x22},
    {kAegReleaseTime,           byteAt,          0x26},
    {kFegAttackTime,            byteAt,          0x28},
    {kFegDecayTime,             byteAt,          0x2A},
    {kFegSustainLevel,          byteAt,          0x27},
    {kFegReleaseTime,           byteAt,          0x2B},
    {kFegDepth,                 byteAt,          0x2C},
    {kFilterCutoffFrequency,    byteAt,          0x17},
    {kFilterResonanceWidth,     byteAt,          0x18},
};

} // namespace part

namespace audioInputPart {

using namespace CMA::AudioInputPartParam8;

// Offsets count within one input's eight bytes: the volume of a performance's second input is at
// 0x303 + 8 + 1 = 0x30C. The insertion switch has no row, because convertAudioInputPart sets it
// from the mask.
constexpr Field fields[] = {
    {kMode,         byteAt, 0x00},
    {kVolume,       byteAt, 0x01},
    {kPan,          byteAt, 0x02},
    {kReverbSend,   byteAt, 0x03},
    {kChorusSend,   byteAt, 0x04},
    {kDryLevel,     byteAt, 0x06},
    {kOutputSelect, byteAt, 0x07},
};

} // namespace audioInputPart

namespace system {

using namespace CMA::SystemParam8;

// The byte at 0x10 holds seven switches, for parameters 9 to 15: a value of 5 turns on 9 and 11.
// Two rows limit what the record can bring in: a power-on mode above 3 becomes 0, and a kFsAssign
// above 95 becomes 88, while 95 itself stays. The control numbers of the arpeggio switches aren't
// read from the record, but fixed at 91, 90 and 89.
constexpr Field fields[] = {
    {kMasterVolume,                 byteAt,         0x00},
    {kMasterNoteShift,              byteAt,         0x01},
    {kControllerReset,              byteAt,         0x06},
    {kLocalSwitch,                  byteAt,         0x09},
    {kBasicReceiveChannel,          byteAt,         0x0A},
    {kBasicTransmitChannel,         byteAt,         0x0B},
    {kLayer1to4PartsSwitch,         constant,       0},
    {7,                             byteAt,         0x0E},
    {8,                             byteAt,         0x0F},
    {9,                             bitAt<0>,       0x10},
    {10,                            bitAt<1>,       0x10},
    {11,                            bitAt<2>,       0x10},
    {12,                            bitAt<3>,       0x10},
    {13,                            bitAt<4>,       0x10},
    {14,                            bitAt<5>,       0x10},
    {15,                            bitAt<6>,       0x10},
    {kReceiveTransmitBankSelect,    byteAt,         0x15},
    {kReceiveTransmitProgramChange, byteAt,         0x16},
    {18,                            constant,       0},
    {19,                            byteAt,         0x19},
    {20,                            constant,       0},
    {21,                            constant,       0},
    {22,                            constant,       0},
    {kPowerOnMode,                  atMost<3, 0>,   0x1F},
    {24,                            constant,       0},
    {25,                            constant,       0},
    {kArp1to5SelectSwitchMode,      constant,       0},
    {kArp1to5SelectControlNumber,   constant,       91},
    {kArpSwitchControlNumber,       constant,       90},
    {kArpHoldControlNumber,         constant,       89},
    {30,                            byteAt,         0x29},
    {31,                            byteAt,         0x34},
    {32,                            byteAt,         0x35},
    {kRbControlNumber,              byteAt,         0x30},
    {kFsAssign,                     atMost<95, 88>, 0x31},
    {kAssign1ControlNumber,         byteAt,         0x36},
    {kAssign2ControlNumber,         byteAt,         0x37},
    {kBcControlNumber,              byteAt,         0x38},
    {kFc1ControlNumber,             byteAt,         0x3A},
    {kFc2ControlNumber,             byteAt,         0x39},
    {kAssignableSwitch1Assign,      constant,       86},
    {kAssignableSwitch2Assign,      constant,       87},
    {45,                            constant,       0},
};

} // namespace system

// clang-format on

} // namespace

// A constant in a namespace is normally private to its file. The extern declarations in the header
// come first and make these visible elsewhere, so the header must stay included. Each span takes
// its length from its table, so a new row needs no count.
constexpr std::span<const Field> performanceFields = multiCommon::ofPerformance;
constexpr std::span<const Field> mixingFields = multiCommon::ofMixing;
constexpr std::span<const Field> masterEqFields = masterEq::fields;
constexpr std::span<const Field> partVoiceFields = partVoice::fields;
constexpr std::span<const Field> partEqFields = partEq::fields;
constexpr std::span<const Field> partFields = part::fields;
constexpr std::span<const Field> audioInputPartFields = audioInputPart::fields;
constexpr std::span<const Field> systemFields = system::fields;

// Without sanitizers, a copied row with an unchanged offset stops the build: a second byteAt at
// 0x0D in partFields would fail. The same offset passes with another reader, as with bitAt<2> and
// bitAt<3> at 0x1F. Parameter numbers aren't compared, so two rows for one parameter compile, and
// the later one wins. A new table needs its own line here.
static_assert(readsNoPlaceTwice(performanceFields));
static_assert(readsNoPlaceTwice(mixingFields));
static_assert(readsNoPlaceTwice(masterEqFields));
static_assert(readsNoPlaceTwice(partVoiceFields));
static_assert(readsNoPlaceTwice(partEqFields));
static_assert(readsNoPlaceTwice(partFields));
static_assert(readsNoPlaceTwice(audioInputPartFields));
static_assert(readsNoPlaceTwice(systemFields));

} // namespace ContSrv
