#include "contsrv/project_files/corda_waveform_file.h"

#include <algorithm>
#include <cstring>
#include <limits>

#include "content_service/endian.h"
#include "content_service/server.h"

namespace ContSrv {

namespace {

constexpr unsigned int recordSize = 64;

std::uint64_t paddedSize(unsigned int sampleSize)
{
    return (std::uint64_t{sampleSize} + 15) / 16 * 16;
}

// The records and the samples of such blocks are ignored.
bool belongsToNoKeybank(const unsigned char* record)
{
    return (record[30] & 1) == 0 && (record[31] & 0x40) != 0;
}

} // namespace

CordaWaveformFile::CordaWaveformFile(const char* path, unsigned int openMode, _ContSrvResult& result)
    : DataFile(path, openMode)
{
    result = openMode == OpenMode_Write ? ContSrvResult_OpenedForWriting : checkMagic();
    if (result == ContSrvResult_Success)
        result = readWaveTable();
}

_ContSrvResult CordaWaveformFile::readNumber(unsigned int& number)
{
    unsigned char bytes[4] = {};
    read(bytes, sizeof(bytes));
    number = static_cast<unsigned int>(bytes[0]) << 24 | bytes[1] << 16 | bytes[2] << 8 | bytes[3];
    return getResult();
}

_ContSrvResult CordaWaveformFile::seekTo(unsigned int offset)
{
    constexpr unsigned int last = std::numeric_limits<int>::max();
    return offset <= last ? seek(static_cast<int>(offset)) : ContSrvResult_FormatError;
}

_ContSrvResult CordaWaveformFile::skipBytes(std::uint64_t count)
{
    constexpr unsigned int most = std::numeric_limits<int>::max();
    return count <= most ? seek(static_cast<int>(count), 1) : ContSrvResult_FormatError;
}

_ContSrvResult CordaWaveformFile::checkMagic()
{
    unsigned char magic[4];
    if (const auto result = seek(48); result != ContSrvResult_Success)
        return result;
    if (read(magic, sizeof(magic)) != sizeof(magic))
        return getResult();
    return std::memcmp(magic, "JSFC", sizeof(magic)) == 0 ? ContSrvResult_Success : ContSrvResult_FormatError;
}

_ContSrvResult CordaWaveformFile::readWaveTable()
{
    constexpr unsigned int mostWaves = 1024;
    constexpr unsigned int endMark = 0xFFFFFFFF;
    auto result = seek(512);
    while (result == ContSrvResult_Success && m_waves.size() < mostWaves) {
        Wave wave;
        result = readNumber(wave.offset);
        if (result != ContSrvResult_Success || wave.offset == endMark)
            break;
        result = readNumber(wave.blockSum);
        if (result == ContSrvResult_Success)
            result = skipBytes(8);
        m_waves.push_back(wave);
    }
    return result;
}

_ContSrvResult CordaWaveformFile::readWaveInfo(unsigned int index, ProjectFile::EntryElement& entry)
{
    if (index >= m_waves.size())
        return ContSrvResult_FormatError;
    const Wave& wave = m_waves[index];
    if (const auto result = seekTo(wave.offset); result != ContSrvResult_Success)
        return result;
    entry.dataOffset = wave.offset;
    for (unsigned int i = 0; i < wave.blockSum; ++i) {
        WaveBlock block;
        if (const auto result = readNumber(block.size); result != ContSrvResult_Success)
            return result;
        if (const auto result = skipBytes(BlockHeadSize - 4 + paddedSize(block.size)); result != ContSrvResult_Success)
            return result;
        entry.waveBlocks.push_back(block);
    }
    entry.dataSize = getPosition() - wave.offset;
    return ContSrvResult_Success;
}

_ContSrvResult CordaWaveformFile::readWaveData(const ProjectFile::EntryElement& source, Server* server, Data* target)
{
    if (source.waveBlocks.size() > std::numeric_limits<unsigned short>::max())
        return ContSrvResult_FormatError;
    auto result = seekTo(source.dataOffset);
    const auto blockSum = static_cast<unsigned short>(source.waveBlocks.size());
    if (result == ContSrvResult_Success && target->write(&blockSum, 1) != 1)
        return ContSrvResult_WriteError;
    for (const WaveBlock& block : source.waveBlocks) {
        if (result != ContSrvResult_Success)
            return result;
        result = readBlock(block, *server, *target);
    }
    target->seekPayload(0);
    return result;
}

_ContSrvResult CordaWaveformFile::readBlock(const WaveBlock& block, Server& server, Data& target)
{
    unsigned int size;
    unsigned char record[recordSize];
    if (const auto result = readNumber(size); result != ContSrvResult_Success)
        return result;
    if (size != block.size)
        return ContSrvResult_FormatError;
    if (const auto result = skipBytes(12); result != ContSrvResult_Success)
        return result;
    if (read(record, recordSize) != recordSize)
        return getResult();
    if (belongsToNoKeybank(record))
        return skipBytes(paddedSize(size));
    return target.write(record, recordSize) == recordSize ? moveSamples(block, server) : ContSrvResult_WriteError;
}

_ContSrvResult CordaWaveformFile::moveSamples(const WaveBlock& block, Server& server)
{
    unsigned char piece[4096];
    for (unsigned int offset = 0; offset < block.size;) {
        const auto count = std::min<unsigned int>(sizeof(piece), block.size - offset);
        if (read(piece, count) != count)
            return getResult();
        Endian::reverse(piece, 2, count / 2);
        if (const auto result = server.writeWaveSamples(piece, count, block.waveId, offset);
            result != ContSrvResult_Success)
            return result;
        offset += count;
    }
    return skipBytes(paddedSize(block.size) - block.size);
}

} // namespace ContSrv
