/*
 * Moves the blocks of a multi between bytes and the edited models. Each block first passes
 * checkBlock with its model, and only then are the model's parts used. Layout tables tie byte
 * offsets to parameter numbers and serve both directions through the same helpers. Where receiving
 * must differ from sending, as for the voice of a part, the code branches on the direction.
 */
#include "bulk-dump-assistant/bda/bulkexecutermulti.h"

#include "bulk-dump-assistant/bda/blocklayout.h"
#include "cma/tables/parameter_indexes.h"

namespace BDA {

using enum Transfer;

namespace {

constexpr LayoutRow commonLayout[] = {{30, 2}, {61, 26, 2}};
constexpr LayoutRow controlNumbersLayout[] = {{67, 33, 9}};
constexpr LayoutRow commonArpeggioLayout[] = {{3, 0, 2}, {5, 2, 4, Pair}};
constexpr LayoutRow effectSwitchLayout[] = {{35, 0}};
constexpr LayoutRow partVoiceLayout[] = {{1, 0, 3}};
// A row gives byte offset, first parameter, count, kind of transfer and first bit. The rows cover
// parameters 1 to 53 without a gap. Byte 33 is shared: parameters 29 to 32 start at bit 0, and 33
// and 34 at bit 5.
constexpr LayoutRow partLayout[] = {
    {4, 1, 12},           {17, 13, 1, Nibbles}, {19, 14, 2},          {22, 16, 2},       {25, 18, 5},  {31, 23},
    {32, 24, 5, Bits, 2}, {33, 29, 4, Bits},    {33, 33, 2, Bits, 5}, {34, 35, 7, Bits}, {35, 42, 10}, {46, 52, 2},
};
// The equalizer bytes lie behind the last row of partLayout, which ends at byte 47.
constexpr unsigned PartEqOffset = 49;
constexpr LayoutRow arpeggioMidiOutLayout[] = {{1, 1, 2}};

// The insertion switches of all parts, a bit for each. The first seven parts are in the last byte.
void execInsertionSwitches(CMA::MultiParameterModel& multi, Bytes data, Direction direction)
{
    constexpr unsigned lastByte = 80;
    // No old switch stays on while the parts take their new values one after another.
    if (direction == Direction::Received)
        multi.insertionSwitchAllOff();
    for (auto& part : multi.parts) {
        // Seven parts share a byte, and the bytes run backwards: part 0 is bit 0 of byte 80, part
        // 6 is bit 6 of it, part 7 is bit 0 of byte 79, and part 15 is bit 1 of byte 78.
        const unsigned char offset = lastByte - part.getId() / 7;
        const unsigned char bit = part.getId() % 7;
        const LayoutRow row[] = {{offset, CMA::PartParam8::kInsertionSwitch, 1, Bits, bit}};
        execParams(part.param8, row, data, direction);
    }
}

// The three values are corrected together before any is set, so the part does not take an
// uncorrected combination. They are local variables, so the received block stays unchanged.
// Sending uses partVoiceLayout instead, with the same bytes 1 to 3.
void receivePartVoice(CMA::MultiParameterModel::PartNode& part, Bytes data)
{
    unsigned char voice[] = {data[1], data[2], data[3]};
    part.correctBankSelAndProgramNum(voice[0], voice[1], voice[2], true);
    for (unsigned index = 0; index < std::size(voice); ++index)
        part.voice.setValue(voice[index], index, true);
}

} // namespace

BDAErr BulkExecuterMultiCommon::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "Multi Common"))
        return error;
    execName(multi->common.name, data, direction);
    execParams(multi->common.param8, commonLayout, data, direction);
    // These numbers belong to the system model, not to the multi. They are therefore only sent, as
    // parameters 33 to 41 in bytes 67 to 75; a received multi leaves the system settings alone.
    if (direction == Direction::Sending) {
        data[63] = data[64] = data[65] = 1;
        execParams(tools().getSystemModel().system.param8, controlNumbersLayout, data, direction);
    }
    execInsertionSwitches(*multi, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterMultiCommonArp::execBulkBlock(Bytes data, Direction direction)
{
    // Arpeggio blocks work on a model of their own, which must pass the check just as the multi
    // does.
    const auto arpeggio = getArpeggioModel();
    if (const BDAErr error = checkBlock(arpeggio, data, "Multi Common Arp"))
        return error;
    execArpeggioTypeAndTempo(arpeggio->common, data, direction);
    execParams(arpeggio->common.param8, commonArpeggioLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterMultiCommonMeq::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "Multi Common MEQ"))
        return error;
    execEqBlock(multi->masterEq.param8, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterMultiCommonMef::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "Multi Common MEF"))
        return error;
    execEffectBlock(multi->masterEffect.param16, data, direction);
    // The switch is an eight-bit parameter at byte 35, apart from the sixteen-bit ones that
    // execEffectBlock handles.
    execParams(multi->masterEffect.param8, effectSwitchLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterMultiPart::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "Multi Part"))
        return error;
    // The index from the address selects the part.
    auto& part = multi->parts[getIndex()];
    if (direction == Direction::Received)
        receivePartVoice(part, data);
    else
        execParams(part.voice, partVoiceLayout, data, direction);
    execParams(part.param8, partLayout, data, direction);
    // The helper counts from the start of the equalizer bytes, so it gets the block from byte 49
    // on.
    execPartEq(part.eq.param8, data.subspan(PartEqOffset), direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterMultiPartArp::execBulkBlock(Bytes data, Direction direction)
{
    const auto arpeggio = getArpeggioModel();
    if (const BDAErr error = checkBlock(arpeggio, data, "Multi Part Arp"))
        return error;
    auto& part = arpeggio->parts[getIndex()];
    execArpeggioPart(part, data, direction);
    execParams(part.param8, arpeggioMidiOutLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterMultiPartAd::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "Multi Part AD"))
        return error;
    // Audio inputs have their own list in the multi, so the index counts inputs here, not parts.
    execAudioInputPartBlock(multi->audioInputParts[getIndex()].param8, data, direction);
    return BDAErr_OK;
}

} // namespace BDA
