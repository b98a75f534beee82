/*
 * Moves the system blocks between bytes and the system model, which exists without any multi or
 * voice being edited, so only the block length is checked. Tables and shared helpers do most of
 * the transfer in both directions. Success is reported as BDAErr_SystemBlockDone, unlike the plain
 * BDAErr_OK of the multi blocks.
 */
#include "bulk-dump-assistant/bda/bulkexecutersystem.h"

#include "bulk-dump-assistant/bda/blocklayout.h"

namespace BDA {

using enum Transfer;

namespace {

// The rows cover parameters 0 to 41 without a gap, though the bytes have gaps. Bytes 2 to 5 are
// left out because execMasterTune handles them, and some others are filled from commonConstants.
constexpr LayoutRow commonLayout[] = {
    {0, 0, 2}, {6, 2}, {9, 3, 6}, {15, 9, 7, Bits}, {20, 16, 3}, {24, 19}, {26, 20, 3}, {30, 23, 5}, {37, 28, 14},
};
constexpr LayoutRow sequencerLayout[] = {{11, 0, 2}};
constexpr LayoutRow effectSwitchLayout[] = {{35, 0}};
constexpr LayoutRow microTuningLayout[] = {{0, 0, 12, Pair}};
constexpr LayoutRow quickSetupLayout[] = {{8, 0, 4}};

// Values that the device has here but the editor has no parameters for.
constexpr struct {
    unsigned char offset;
    unsigned char value;
} commonConstants[] = {{7, 64}, {8, 64}, {18, 64}, {25, 3}, {35, 1}, {36, 1}};

// Four nibbles, the highest first.
void execMasterTune(ModelSrv::ModelParameters<unsigned short>& system, Bytes data, Direction direction)
{
    // Each step moves the value up four bits and adds the next nibble: 0, 4, 0, 0 give 0x0400,
    // which is 1024. The mask drops the upper bits of a received byte, so they can't spill into
    // the nibble before.
    if (direction == Direction::Received) {
        unsigned short value = 0;
        for (const unsigned char nibble : data.first(4))
            value = value << 4 | (nibble & 0x0F);
        system.setValue(value, 0, true);
    } else {
        // The shift falls from 12 to 0, so the highest nibble goes first. For 0x0400, i = 1 shifts
        // by 8 and gives 4.
        for (unsigned i = 0; i < 4; ++i)
            data[i] = system.getValue(0) >> (12 - 4 * i) & 0x0F;
    }
}

} // namespace

BDAErr BulkExecuterSystemCommon::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "System Common"))
        return error;
    auto& system = tools().getSystemModel().system;
    // The tuning starts at byte 2, while the offsets in commonLayout count from the start of the
    // block.
    execMasterTune(system.param16, data.subspan(2), direction);
    execParams(system.param8, commonLayout, data, direction);
    // The constants are only sent; on receiving, their bytes are ignored. None of their offsets is
    // used by commonLayout or the tuning, so they overwrite no parameter.
    if (direction == Direction::Sending) {
        for (const auto& each : commonConstants)
            data[each.offset] = each.value;
    }
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemPartAd::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "System Part AD"))
        return error;
    // The index from the address selects the audio input.
    execAudioInputPartBlock(tools().getSystemModel().audioInputParts[getIndex()].param8, data, direction);
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemCommonMeq::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "System Common MEQ"))
        return error;
    execEqBlock(tools().getSystemModel().master.eq.param8, data, direction);
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemCommonMef::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "System Common MEF"))
        return error;
    auto& effect = tools().getSystemModel().master.effect;
    execEffectBlock(effect.param16, data, direction);
    execParams(effect.param8, effectSwitchLayout, data, direction);
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemMicroTuning::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "Micro Tuning"))
        return error;
    // The index selects the tuning, and the one row of the layout carries its twelve values. The
    // name of the same tuning travels in a block of its own.
    execParams(tools().getSystemModel().microTunings[getIndex()].param8, microTuningLayout, data, direction);
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemMicroTuningName::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "Micro Tuning Name"))
        return error;
    execName(tools().getSystemModel().microTunings[getIndex()].name, data, direction);
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemUserQuickSetup::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "User Quick Setup"))
        return error;
    // The setup is chosen by the middle address byte, not by the index. The mask keeps the lowest
    // two bits, so the result is 0 to 3: a middle byte of 0x21 gives 1.
    auto& setup = tools().getSystemModel().quickSetups[getAddress().mid & 3];
    execName(setup.name, data, direction);
    // The four parameters start at byte 8, behind the bytes of the name.
    execParams(setup.param8, quickSetupLayout, data, direction);
    return BDAErr_SystemBlockDone;
}

BDAErr BulkExecuterSystemSeq::execBulkBlock(Bytes data, Direction direction)
{
    if (const BDAErr error = checkLength(data, "Seq"))
        return error;
    // Only bytes 11 and 12 carry parameters of the editor, numbers 0 and 1.
    execParams(tools().getSystemModel().sequencer.param8, sequencerLayout, data, direction);
    return BDAErr_SystemBlockDone;
}

} // namespace BDA
