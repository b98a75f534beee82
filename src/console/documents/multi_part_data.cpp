#include "console/documents/multi_part_data.h"

#include <algorithm>
#include <optional>

#include "console/name_map/named_values.h"
#include "contsrv/conversion/numbers.h"

namespace {

constexpr int arpeggioTypeSum = 5;
constexpr std::size_t partSize = 58;

using Record = const unsigned char*;

struct Field {
    int (*read)(Record record, unsigned offset);
    unsigned offset;
    ValueAddress target;
};

int byteAt(Record record, unsigned offset)
{
    return record[offset];
}

// This device's list begins with a value that the previous series did not have.
int nextAfter(Record record, unsigned offset)
{
    return record[offset] + 1;
}

template <int bit> int bitAt(Record record, unsigned offset)
{
    return record[offset] >> bit & 1;
}

// A number that is stored in two bytes of seven bits.
int pairAt(Record record, unsigned offset)
{
    return record[offset] * 128 + record[offset + 1];
}

// The previous series' presets and the voices of this device that take their places. A line covers the programs after
// those of the line before it, up to lastProgram.
struct PresetRange {
    unsigned char bankLsb;
    unsigned char lastProgram;
    unsigned char newBankLsb;
    unsigned char newProgram;
};

// clang-format off

constexpr PresetRange legacyVoiceMap[] = {
    {0, 21, 0, 0}, {0, 66, 0, 21}, {0, 88, 1, 15}, {0, 89, 0, 21}, {0, 94, 1, 15}, {0, 127, 0, 82},
    {1, 20, 0, 82}, {1, 81, 1, 49}, {1, 116, 2, 13}, {1, 127, 3, 0}, {2, 52, 3, 0}, {2, 107, 3, 70},
    {2, 127, 4, 19}, {3, 1, 4, 19}, {3, 9, 1, 49}, {3, 11, 4, 115}, {3, 14, 1, 49}, {3, 16, 4, 19},
    {3, 17, 0, 0}, {3, 21, 4, 19}, {3, 22, 0, 0}, {3, 26, 1, 15}, {3, 32, 32, 0}, {3, 36, 3, 0},
    {3, 55, 4, 115}, {3, 57, 6, 45}, {3, 86, 4, 115}, {3, 87, 6, 45}, {3, 100, 4, 115}, {3, 127, 4, 36},
    {4, 9, 4, 36}, {4, 46, 2, 13}, {4, 67, 6, 6}, {4, 89, 6, 45}, {4, 90, 4, 115}, {4, 94, 6, 45},
    {4, 127, 5, 62}, {5, 8, 0, 0}, {5, 9, 3, 70}, {5, 12, 4, 36}, {5, 13, 5, 62}, {5, 14, 6, 45},
    {5, 20, 4, 115}, {5, 21, 6, 45}, {5, 22, 4, 115}, {5, 23, 3, 0}, {5, 27, 4, 36}, {5, 28, 5, 62},
    {5, 40, 2, 13}, {5, 41, 0, 0}, {5, 43, 2, 13}, {5, 44, 6, 45}, {5, 50, 6, 6}, {5, 53, 6, 45},
    {5, 54, 6, 6}, {5, 56, 6, 45}, {5, 57, 6, 6}, {5, 58, 6, 45}, {5, 59, 4, 115}, {5, 60, 3, 0},
    {5, 68, 6, 45}, {5, 69, 6, 6}, {5, 71, 6, 45}, {5, 72, 4, 115}, {5, 74, 5, 62}, {5, 76, 4, 36},
    {5, 83, 5, 62}, {5, 85, 6, 45}, {5, 87, 5, 62}, {5, 88, 0, 0}, {5, 89, 5, 62}, {5, 93, 0, 0},
    {5, 95, 0, 82}, {5, 96, 5, 62}, {5, 98, 6, 45}, {5, 99, 4, 115}, {5, 100, 6, 45}, {5, 101, 5, 62},
    {5, 105, 2, 13}, {5, 106, 1, 49}, {5, 110, 5, 62}, {5, 111, 6, 6}, {5, 112, 4, 115}, {5, 113, 1, 49},
    {5, 117, 6, 45}, {5, 121, 5, 62}, {5, 125, 6, 45}, {5, 126, 4, 36}, {5, 127, 4, 115}, {32, 63, 32, 0},
};

constexpr Field ofArpeggio[] = {
    {byteAt, 17, "kArpeggioPartParam8/kMidiOutChannel"},
    {byteAt, 18, "kArpeggioPartParam8/kMidiOutSwitch"},
    {byteAt, 23, "kArpeggioPartParam8/kHold"},
    {byteAt, 24, "kArpeggioPartParam8/kUnitMultiply"},
    {byteAt, 25, "kArpeggioPartParam8/kNoteLimitLow"},
    {byteAt, 26, "kArpeggioPartParam8/kNoteLimitHigh"},
    {byteAt, 27, "kArpeggioPartParam8/kVelocityLimitLow"},
    {byteAt, 28, "kArpeggioPartParam8/kVelocityLimitHigh"},
    {byteAt, 29, "kArpeggioPartParam8/kKeyMode"},
    {byteAt, 30, "kArpeggioPartParam8/kVelocityMode"},
    {byteAt, 31, "kArpeggioPartParam8/kChangeTiming"},
    {nextAfter, 32, "kArpeggioPartParam8/kQuantizeValue"},
    {byteAt, 33, "kArpeggioPartParam8/kQuantizeStrength"},
    {pairAt, 34, "kArpeggioPartParam8/kVelocityRate"},
    {pairAt, 36, "kArpeggioPartParam8/kGateTimeRate"},
    {pairAt, 38, "kArpeggioPartParam8/kSwing"},
};

constexpr Field ofCommon[] = {
    {byteAt, 69, "kMultiCommonParam8/kAssignableKnob1Value"},
    {byteAt, 70, "kMultiCommonParam8/kAssignableKnob2Value"},
    {byteAt, 88, "kSystemParam8/kAssign1ControlNumber"},
    {byteAt, 89, "kSystemParam8/kAssign2ControlNumber"},
    {byteAt, 90, "kSystemParam8/kBcControlNumber"},
    {byteAt, 92, "kSystemParam8/kFc1ControlNumber"},
    {byteAt, 91, "kSystemParam8/kFc2ControlNumber"},
    {byteAt, 94, "kSystemParam8/kRbControlNumber"},
};

// The shape of a band limits its frequency, so all shapes come first. The second band has only one shape.
constexpr Field ofMasterEq[] = {
    {byteAt, 0, "kMultiMasterEqParam8/kEqGain1"},
    {byteAt, 2, "kMultiMasterEqParam8/kEqQ1"},
    {byteAt, 3, "kMultiMasterEqParam8/kEqShape1"},
    {byteAt, 4, "kMultiMasterEqParam8/kEqGain2"},
    {byteAt, 6, "kMultiMasterEqParam8/kEqQ2"},
    {byteAt, 8, "kMultiMasterEqParam8/kEqGain3"},
    {byteAt, 10, "kMultiMasterEqParam8/kEqQ3"},
    {byteAt, 12, "kMultiMasterEqParam8/kEqGain4"},
    {byteAt, 14, "kMultiMasterEqParam8/kEqQ4"},
    {byteAt, 16, "kMultiMasterEqParam8/kEqGain5"},
    {byteAt, 18, "kMultiMasterEqParam8/kEqQ5"},
    {byteAt, 19, "kMultiMasterEqParam8/kEqShape5"},
    {byteAt, 1, "kMultiMasterEqParam8/kEqFrequency1"},
    {byteAt, 5, "kMultiMasterEqParam8/kEqFrequency2"},
    {byteAt, 9, "kMultiMasterEqParam8/kEqFrequency3"},
    {byteAt, 13, "kMultiMasterEqParam8/kEqFrequency4"},
    {byteAt, 17, "kMultiMasterEqParam8/kEqFrequency5"},
};

constexpr Field ofPart[] = {
    {byteAt, 4, "kMultiPartParam8/kPartMode"},
    {byteAt, 5, "kMultiPartParam8/kVelocityLimitLow"},
    {byteAt, 6, "kMultiPartParam8/kVelocityLimitHigh"},
    {byteAt, 7, "kMultiPartParam8/kNoteLimitLow"},
    {byteAt, 8, "kMultiPartParam8/kNoteLimitHigh"},
    {byteAt, 9, "kMultiPartParam8/kPitchBendRangeUpper"},
    {byteAt, 10, "kMultiPartParam8/kPitchBendRangeLower"},
    {byteAt, 11, "kMultiPartParam8/kVelocitySenseDepth"},
    {byteAt, 12, "kMultiPartParam8/kVelocitySenseOffset"},
    {byteAt, 13, "kMultiPartParam8/kVolume"},
    {byteAt, 14, "kMultiPartParam8/kPan"},
    {byteAt, 18, "kMultiPartParam8/kReverbSend"},
    {byteAt, 19, "kMultiPartParam8/kChorusSend"},
    {byteAt, 21, "kMultiPartParam8/kDryLevel"},
    {byteAt, 22, "kMultiPartParam8/kNoteShift"},
    {byteAt, 23, "kMultiPartParam8/kFilterCutoffFrequency"},
    {byteAt, 24, "kMultiPartParam8/kFilterResonanceWidth"},
    {byteAt, 26, "kMultiPartParam8/kPortamentoSwitch"},
    {byteAt, 27, "kMultiPartParam8/kPortamentoTime"},
    {byteAt, 28, "kMultiPartParam8/kPortamentoMode"},
    {bitAt<2>, 31, "kMultiPartParam8/kReceiveControlChange"},
    {bitAt<3>, 31, "kMultiPartParam8/kReceiveBankSelect"},
    {bitAt<4>, 31, "kMultiPartParam8/kReceiveProgramChange"},
    {bitAt<5>, 31, "kMultiPartParam8/kReceiveAt"},
    {bitAt<6>, 31, "kMultiPartParam8/kReceivePb"},
    {bitAt<0>, 32, "kMultiPartParam8/kReceiveVolumeExpression"},
    {bitAt<1>, 32, "kMultiPartParam8/kReceivePan"},
    {bitAt<3>, 32, "kMultiPartParam8/kReceiveSustainSostenute"},
    {bitAt<5>, 32, "kMultiPartParam8/kReceiveMw"},
    {bitAt<0>, 33, "kMultiPartParam8/kReceiveFc2"},
    {bitAt<1>, 33, "kMultiPartParam8/kReceiveFs"},
    {bitAt<2>, 33, "kMultiPartParam8/kReceiveFc1"},
    {bitAt<3>, 33, "kMultiPartParam8/kReceiveBc"},
    {bitAt<4>, 33, "kMultiPartParam8/kReceiveAssignableKnob1"},
    {bitAt<5>, 33, "kMultiPartParam8/kReceiveAssignableKnob2"},
    {bitAt<6>, 33, "kMultiPartParam8/kReceiveRb"},
    {byteAt, 34, "kMultiPartParam8/kAegSustainLevel"},
    {byteAt, 35, "kMultiPartParam8/kAegAttackTime"},
    {byteAt, 36, "kMultiPartParam8/kVoicePanOnOff"},
    {byteAt, 37, "kMultiPartParam8/kAegDecayTime"},
    {byteAt, 38, "kMultiPartParam8/kAegReleaseTime"},
    {byteAt, 39, "kMultiPartParam8/kFegSustainLevel"},
    {byteAt, 40, "kMultiPartParam8/kFegAttackTime"},
    {byteAt, 42, "kMultiPartParam8/kFegDecayTime"},
    {byteAt, 43, "kMultiPartParam8/kFegReleaseTime"},
    {byteAt, 44, "kMultiPartParam8/kFegDepth"},
    {pairAt, 46, "kMultiPartEqParam8/kEqLowFrequency"},
    {byteAt, 48, "kMultiPartEqParam8/kEqLowGain"},
    {pairAt, 50, "kMultiPartEqParam8/kEqMidFrequency"},
    {byteAt, 52, "kMultiPartEqParam8/kEqMidGain"},
    {byteAt, 53, "kMultiPartEqParam8/kEqMidResonance"},
    {pairAt, 54, "kMultiPartEqParam8/kEqHighFrequency"},
    {byteAt, 56, "kMultiPartEqParam8/kEqHighGain"},
};

// clang-format on

void setFields(NamedValues& memory, std::span<const Field> fields, Record record, int part = 0)
{
    for (const Field& field : fields)
        memory.setValue(field.target, field.read(record, field.offset), part);
}

struct PlayedVoice {
    int msb;
    int lsb;
    int program;
};

PlayedVoice currentVoice(Record part, bool isOfUnit)
{
    constexpr int presetMsb = 63; // the user's banks have the same one
    constexpr int firstUserBank = 6;
    const int lastUserBank = isOfUnit ? 8 : 7;
    const PlayedVoice old{part[0], part[1], part[2]};
    if (old.msb != presetMsb)
        return old;
    if (old.lsb >= firstUserBank && old.lsb <= lastUserBank)
        return {old.msb, old.lsb + 2, old.program};
    const auto* range = std::ranges::find_if(legacyVoiceMap, [&](const PresetRange& one) {
        return one.bankLsb == old.lsb && old.program <= one.lastProgram;
    });
    return range == std::end(legacyVoiceMap) ? old : PlayedVoice{presetMsb, range->newBankLsb, range->newProgram};
}

void choosePartVoice(NamedValues& memory, int part, const PlayedVoice& voice)
{
    memory.setValue("kMultiPartVoice/kBankSelectMsb", voice.msb, part);
    memory.setValue("kMultiPartVoice/kBankSelectLsb", voice.lsb, part);
    memory.setValue("kMultiPartVoice/kProgramNumber", voice.program, part);
}

void applyPart(NamedValues& memory, int part, Record record)
{
    constexpr int off = 16;
    memory.setValue("kMultiPartParam8/kReceiveChannel", std::min<int>(record[3], off), part);
    memory.setValue("kMultiPartParam8/kDetune", (record[16] * 16 + record[17]) % 256, part);
    memory.setValue("kMultiPartParam8/kOutputSelect", 0, part);
    setFields(memory, ofPart, record, part);
}

// The previous series had one arpeggio for all parts. If the type that it played is none of the five that could be
// chosen, it replaces the first of them.
void applyArpeggio(NamedValues& memory, int part, Record common)
{
    constexpr ValueAddress firstType{"kArpeggioPartParam16/kAssignTypeSf1"};
    const int played = pairAt(common, 20);
    int index = 0;
    while (index < arpeggioTypeSum && pairAt(common, 42 + 2 * index) != played)
        ++index;
    for (int type = 0; type < arpeggioTypeSum; ++type)
        memory.setValue(firstType.next(type), ContSrv::arpeggioType(pairAt(common, 42 + 2 * type)), part);
    if (index == arpeggioTypeSum) {
        index = 0;
        memory.setValue(firstType, ContSrv::arpeggioType(played), part);
    }
    setFields(memory, ofArpeggio, common, part);
    memory.setValue("kArpeggioCommonParam8/kIndex", index);
    memory.setValue("kArpeggioCommonParam8/kSwitch", 1);
    memory.setValue("kArpeggioPartParam8/kSwitch", 1, part);
}

void applyName(NamedValues& memory, Record common)
{
    constexpr ValueAddress name{"kMultiCommonName/kName"};
    constexpr int nameSize = 10;
    const auto* text = reinterpret_cast<const char*>(common);
    const QString trimmed = QString::fromLatin1(text, qstrnlen(text, nameSize)).trimmed(); // ends with blanks
    memory.MAPI_setStringParam(name.element, name.parameter, 0, trimmed);
}

} // namespace

void applyMultiPartData(NamedValues& memory, std::span<const unsigned char, multiPartDataSize> data, bool isOfUnit)
{
    const Record common = data.data();
    const Record masterEq = common + (isOfUnit ? 174 : 242);
    const Record parts = common + (isOfUnit ? 229 : 365);
    const auto recordOf = [&](int part) { return parts + partSize * part; };

    // The voices come first: each brings settings, which those of the document then replace.
    for (int part = 0; part < partSum; ++part)
        choosePartVoice(memory, part, currentVoice(recordOf(part), isOfUnit));
    clearInsEffArpSw(memory);

    setFields(memory, ofCommon, common);
    if (isOfUnit)
        applyName(memory, common);
    setFields(memory, ofMasterEq, masterEq);

    std::optional<int> arpeggioPart;
    for (int part = 0; part < partSum; ++part) {
        applyPart(memory, part, recordOf(part));
        memory.setValue("kMultiPartParam8/kInsertionSwitch", common[99 - part / 7] >> part % 7 & 1, part);
        if (recordOf(part)[31] & 2)
            arpeggioPart = part;
    }
    if (arpeggioPart && common[22] != 0)
        applyArpeggio(memory, *arpeggioPart, common);
}

void clearInsEffArpSw(NamedValues& memory)
{
    for (int part = 0; part < partSum; ++part) {
        memory.setValue("kMultiPartParam8/kInsertionSwitch", 0, part);
        memory.setValue("kArpeggioPartParam8/kSwitch", 0, part);
    }
}
