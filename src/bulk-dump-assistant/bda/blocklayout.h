#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// Where the parameters of a set stand in the data of a block, and how they are written and read.
namespace BDA {

// How a value is written, in bytes of seven bits.
enum class Transfer : unsigned char {
    Byte,
    Pair,    // two bytes, the high one first
    Nibbles, // two bytes with four bits each, the high one first
    Bits     // a switch, in one bit
};

// Parameters that follow each other in the set and in the data.
struct LayoutRow {
    unsigned char offset;
    unsigned char parameter;
    unsigned char count = 1;
    Transfer transfer = Transfer::Byte;
    unsigned char firstBit = 0;
};
using Layout = std::span<const LayoutRow>;

template <class T>
void execParams(ModelSrv::ModelParameters<T>& parameters, Layout layout, Bytes data, Direction direction);

extern template void execParams(ModelSrv::ModelParameters<unsigned char>&, Layout, Bytes, Direction);
extern template void execParams(ModelSrv::ModelParameters<unsigned short>&, Layout, Bytes, Direction);

// A name takes as many bytes as its leaf has room for.
template <unsigned size> void execName(ModelSrv::ModelLeafString<size>& name, Bytes data, Direction direction);

// Layouts that several kinds of blocks share.
void execEffectBlock(ModelSrv::ModelParameters<unsigned short>& effect, Bytes data, Direction direction);
void execEqBlock(ModelSrv::ModelParameters<unsigned char>& masterEq, Bytes data, Direction direction);
void execPartEq(ModelSrv::ModelParameters<unsigned char>& partEq, Bytes data, Direction direction);
void execAudioInputPartBlock(ModelSrv::ModelParameters<unsigned char>& part, Bytes data, Direction direction);
void execArpeggioTypeAndTempo(CMA::ArpeggioParameterModel::CommonNode& common, Bytes data, Direction direction);
void execArpeggioPart(CMA::ArpeggioParameterModel::PartNode& part, Bytes data, Direction direction);

} // namespace BDA
