#include "contsrv/conversion/arpeggios.h"

#include <algorithm>
#include <array>

#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/fields.h"
#include "contsrv/conversion/numbers.h"

namespace ContSrv {

namespace {

// The five arpeggio types, and which of them is chosen.
struct Types {
    explicit Types(const unsigned char* record)
    {
        const unsigned short current = pairAt(record, 0x14);
        for (unsigned int i = 0; i < types.size(); ++i)
            types[i] = pairAt(record, 0x2A + 2 * i);
        selected = std::ranges::find(types, current) - types.begin();
        if (selected == types.size()) {
            selected = 0;
            types[0] = current;
        }
    }

    std::array<unsigned short, 5> types;
    unsigned int selected;
};

using namespace CMA::ArpeggioPartParam8;

// clang-format off

constexpr Field settings[] = {
    {kLoop,                        constant,     1},
    {kHold,                        byteAt,       0x17},
    {kUnitMultiply,                byteAt,       0x18},
    {kNoteLimitLow,                byteAt,       0x19},
    {kNoteLimitHigh,               byteAt,       0x1A},
    {kVelocityLimitLow,            byteAt,       0x1B},
    {kVelocityLimitHigh,           byteAt,       0x1C},
    {kKeyMode,                     byteAt,       0x1D},
    {kVelocityMode,                byteAt,       0x1E},
    {kChangeTiming,                byteAt,       0x1F},
    {kQuantizeValue,               shiftedAt<1>, 0x20},
    {kQuantizeStrength,            byteAt,       0x21},
    {kVelocityRate,                wideAt,       0x22},
    {kGateTimeRate,                wideAt,       0x24},
    {kSwing,                       wideAt,       0x26},
    {kOctaveRange,                 constant,     64},
    {kOutputOctaveShift,           constant,     64},
    {kAccentVelocityThreashold,    constant,     64},
    {kAccentStartQuantize,         constant,     1},
    {kTriggerMode,                 constant,     0},
    {kRandomSfx,                   constant,     1},
    {kRandomSfxKeyonControl,       constant,     1},
    {kRandomSfxVelocityOffset,     constant,     64},
    {kAssignVelocityRateOffsetSf1, constant,     128},
    {kAssignGateTimeRateOffsetSf1, constant,     128},
    {kAssignVelocityRateOffsetSf2, constant,     128},
    {kAssignGateTimeRateOffsetSf2, constant,     128},
    {kAssignVelocityRateOffsetSf3, constant,     128},
    {kAssignGateTimeRateOffsetSf3, constant,     128},
    {kAssignVelocityRateOffsetSf4, constant,     128},
    {kAssignGateTimeRateOffsetSf4, constant,     128},
    {kAssignVelocityRateOffsetSf5, constant,     128},
    {kAssignGateTimeRateOffsetSf5, constant,     128},
};

// A voice has no MIDI output of its own.
constexpr Field ofVoice[] = {
    {kSwitch,         byteAt,   0x16},
    {kMidiOutSwitch,  constant, 0},
    {kMidiOutChannel, constant, 0},
};

constexpr Field ofMulti[] = {
    {kSwitch,         constant, 1},
    {kMidiOutSwitch,  byteAt,   0x12},
    {kMidiOutChannel, byteAt,   0x11},
};

// clang-format on

} // namespace

void convertArpeggioCommon(CMA::ArpeggioParameterModel::CommonNode& common, const unsigned char* record,
                           ArpeggioOwner owner)
{
    using namespace CMA::ArpeggioCommonParam8;
    constexpr unsigned short mixingTempo = 90;
    constexpr unsigned char noOffset = 128;
    common.param8.setValue(Types(record).selected, kIndex, false);
    common.param8.setValue(owner == ArpeggioOwner::Voice ? 1 : record[0x16], CMA::ArpeggioCommonParam8::kSwitch, false);
    common.param8.setValue(0, kSynchroQuantizeValue, false);
    for (const unsigned int offset : {kQuantizeStrengthOffset, kGateTimeRateOffset, kVelocityRateOffset, kSwingOffset})
        common.param8.setValue(noOffset, offset, false);
    common.param16.setValue(owner == ArpeggioOwner::Mixing ? mixingTempo : pairAt(record, 0x28), 0, false);
}

void convertArpeggioPart(CMA::ArpeggioParameterModel::PartNode& part, const unsigned char* record, ArpeggioOwner owner)
{
    setFields(part.param8, owner == ArpeggioOwner::Voice ? ofVoice : ofMulti, record);
    setFields(part.param8, settings, record);
    const Types types(record);
    for (unsigned int i = 0; i < types.types.size(); ++i)
        part.param16.setValue(arpeggioType(types.types[i]), i, false);
}

} // namespace ContSrv
