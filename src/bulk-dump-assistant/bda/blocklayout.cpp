/*
 * Copies parameter values between the data of a block and the parameter sets of the models, driven
 * by tables that give each run of values its offset and form. execParams walks a table from the
 * first row to the last and uses readValue for received data and writeValue for data to be sent,
 * so the order of the rows is the order in which received values are set. The data must be long
 * enough for the table, as no length is checked here. Data to be sent must start as zeros, because
 * gaps and disabled parameters are not written.
 */
#include "bulk-dump-assistant/bda/blocklayout.h"

#include <algorithm>
#include <cstring>

namespace BDA {

using enum Transfer;

namespace {

// The pair 01 05 gives 1 << 7 | 5 = 133, and the nibbles 03 0C give 60. For Bits, i moves through
// the bits of one byte and not through the bytes.
unsigned readValue(const LayoutRow& row, unsigned i, ConstBytes data)
{
    switch (row.transfer) {
    case Byte:
        return data[row.offset + i];
    case Pair:
        return data[row.offset + 2 * i] << 7 | data[row.offset + 2 * i + 1];
    case Nibbles:
        return data[row.offset + 2 * i] << 4 | data[row.offset + 2 * i + 1];
    case Bits:
        return data[row.offset] >> (row.firstBit + i) & 1;
    }
    return 0;
}

// No byte may have its top bit set: it would end the message.
void writeValue(const LayoutRow& row, unsigned i, unsigned value, Bytes data)
{
    switch (row.transfer) {
    case Byte:
        data[row.offset + i] = value & 0x7F;
        break;
    case Pair:
        data[row.offset + 2 * i] = value >> 7 & 0x7F;
        data[row.offset + 2 * i + 1] = value & 0x7F;
        break;
    case Nibbles:
        data[row.offset + 2 * i] = value >> 4 & 0x0F;
        data[row.offset + 2 * i + 1] = value & 0x0F;
        break;
    case Bits:
        // The bit is ORed in so that switches sharing a byte don't erase each other, which needs a
        // byte that was 0 at the start. Only the value 1 sets it.
        data[row.offset] |= (value == 1) << (row.firstBit + i);
        break;
    }
}

// The preset comes before the parameters, because it sets them all.
constexpr LayoutRow effectLayout[] = {{0, 0, 2}, {2, 4}, {3, 5, 16, Pair}};
// The shape of the first band comes before its frequency, because it limits the frequency. The shape of the second band
// never changes.
constexpr LayoutRow masterEqLayout[] = {{3, 3}, {0, 0, 3}, {4, 4, 3}, {8, 8, 3}, {12, 11, 3}, {16, 14, 4}};
// Offset 3 belongs to no row: it is ignored in received data and left alone in sent data. The
// pairs let this set of unsigned char carry values above 127: 200 travels as 01 48.
constexpr LayoutRow partEqLayout[] = {{0, 0, 1, Pair}, {2, 1}, {4, 2, 1, Pair}, {6, 3, 2}, {8, 5, 1, Pair}, {10, 6}};
constexpr LayoutRow audioInputPartLayout[] = {{0, 0, 5}, {6, 5, 2}};
constexpr LayoutRow arpeggioTypeLayout[] = {{0, 6}};
constexpr LayoutRow arpeggioTempoLayout[] = {{1, 0, 1, Pair}};
// The data don't follow the set's order throughout: parameters 20 and 21 stand at offsets 28 and
// 29, before 18 and 19 at 30 and 31.
constexpr LayoutRow arpeggioPartLayout[] = {
    {0, 0}, {6, 3, 12}, {18, 15, 2, Pair}, {26, 17, 1, Pair}, {28, 20, 2}, {30, 18, 2}, {32, 22, 4}, {36, 26, 10, Pair},
};
// Continues where arpeggioPartLayout ends, at 36 + 2 * 10 = 56, and brings the data to 66 bytes.
constexpr LayoutRow arpeggioPartTypesLayout[] = {{56, 0, 5, Pair}};

} // namespace

template <class T>
void execParams(ModelSrv::ModelParameters<T>& parameters, Layout layout, Bytes data, Direction direction)
{
    for (const LayoutRow& row : layout) {
        for (unsigned i = 0; i < row.count; ++i) {
            // In the row {3, 5, 16, Pair}, i = 2 stands for parameter 7 at offsets 7 and 8.
            const unsigned index = row.parameter + i;
            if (direction == Direction::Received)
                parameters.setValue(static_cast<T>(readValue(row, i, data)), index, true);
            // Parameters that an effect type or a drum voice doesn't have are sent as 0, whatever value an earlier
            // sound has left.
            else if (parameters.getSpecification().isParamEnabled(index))
                writeValue(row, i, parameters.getValue(index), data);
        }
    }
}

template void execParams(ModelSrv::ModelParameters<unsigned char>&, Layout, Bytes, Direction);
template void execParams(ModelSrv::ModelParameters<unsigned short>&, Layout, Bytes, Direction);

template <unsigned size> void execName(ModelSrv::ModelLeafString<size>& name, Bytes data, Direction direction)
{
    // The terminator doesn't travel: a leaf of size 21 takes 20 bytes.
    constexpr unsigned length = size - 1;
    if (direction == Direction::Received) {
        // One more zero than characters are copied, so the text is terminated even when the name
        // fills its bytes.
        char text[size] = {};
        std::copy_n(data.begin(), length, text);
        name.setString(text, true);
    } else {
        std::transform(name.getString(), name.getString() + length, data.begin(), [](char c) { return c & 0x7F; });
    }
}

// The template's body is visible only here, so a leaf of another size needs its own line.
template void execName(ModelSrv::ModelLeafString<9>&, Bytes, Direction);
template void execName(ModelSrv::ModelLeafString<21>&, Bytes, Direction);

void execEffectBlock(ModelSrv::ModelParameters<unsigned short>& effect, Bytes data, Direction direction)
{
    execParams(effect, effectLayout, data, direction);
}

void execEqBlock(ModelSrv::ModelParameters<unsigned char>& masterEq, Bytes data, Direction direction)
{
    execParams(masterEq, masterEqLayout, data, direction);
}

void execPartEq(ModelSrv::ModelParameters<unsigned char>& partEq, Bytes data, Direction direction)
{
    execParams(partEq, partEqLayout, data, direction);
}

void execAudioInputPartBlock(ModelSrv::ModelParameters<unsigned char>& part, Bytes data, Direction direction)
{
    execParams(part, audioInputPartLayout, data, direction);
}

void execArpeggioTypeAndTempo(CMA::ArpeggioParameterModel::CommonNode& common, Bytes data, Direction direction)
{
    execParams(common.param8, arpeggioTypeLayout, data, direction);
    execParams(common.param16, arpeggioTempoLayout, data, direction);
}

void execArpeggioPart(CMA::ArpeggioParameterModel::PartNode& part, Bytes data, Direction direction)
{
    execParams(part.param8, arpeggioPartLayout, data, direction);
    execParams(part.param16, arpeggioPartTypesLayout, data, direction);
}

} // namespace BDA
