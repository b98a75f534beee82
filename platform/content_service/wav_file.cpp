/*
 * Reads and writes WAV files with 16-bit samples in one or two channels. A file opened for reading
 * is searched for its chunks in the constructor, which fills the properties or keeps an error that
 * initImageReadWrite returns. For writing, the caller sets the properties first, then
 * initImageReadWrite builds the head in memory and writeImage appends to it. Both directions count
 * down remainingImageBytes, and the file itself is replaced only when that reaches zero.
 */
#include "content_service/wav_file.h"

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <map>

namespace ContSrv {

namespace {

constexpr unsigned int headSize = 8; // the name and the size of a chunk

struct Chunk {
    std::uint32_t start = 0; // the position of the chunk's contents
    std::uint32_t size = 0;
};

// Returns fewer bytes at the end of the file.
Data readPiece(File& file, std::uint32_t start, std::uint32_t size)
{
    Data piece(size, 0);
    piece.setUsedSize(Data::HeaderSize + size);
    const bool found = file.seek(static_cast<int>(start)) == ContSrvResult_Success;
    // The used size is cut to what really came, so reading a field past it fails. The callers rely
    // on this to notice short chunks.
    piece.setUsedSize(Data::HeaderSize + (found ? file.read(piece.getPayload(), size) : 0));
    return piece;
}

bool readHead(File& file, std::uint32_t position, std::string& name, Chunk& chunk)
{
    Data head = readPiece(file, position, headSize);
    name.resize(4);
    chunk.start = position + headSize;
    return head.readBytes(name.data(), 4) && head.read32(chunk.size);
}

// The first chunk of each name. Returns none if this is another kind of file, or if a chunk ends after the file.
std::map<std::string, Chunk> findChunks(File& file)
{
    constexpr int mostChunks = 1000; // A large file of empty chunks would take minutes.
    const int fileSize = file.getSize();
    std::string name, form(4, ' ');
    Chunk chunk;
    if (fileSize < 0 || !readHead(file, 0, name, chunk) || name != "RIFF"
        || !readPiece(file, chunk.start, 4).readBytes(form.data(), 4) || form != "WAVE")
        return {};

    // The head of 8 bytes has been read, so the subtraction can't go below zero. Bytes after the
    // RIFF size are ignored, and a size beyond the file is cut to it.
    const std::uint32_t end = chunk.start + std::min(chunk.size, fileSize - chunk.start);
    std::map<std::string, Chunk> chunks;
    std::uint32_t position = chunk.start + 4;
    for (int i = 0; i < mostChunks && position + headSize <= end; ++i) {
        // The size is compared with what is left, not added first: 20 + 0xFFFFFFF0 would wrap to 4
        // and send the search back to the start.
        if (!readHead(file, position, name, chunk) || chunk.size > end - chunk.start)
            return {};
        chunks.try_emplace(name, chunk);
        // A chunk of odd size is followed by one byte that its size doesn't count, so size 3 moves
        // on by 4.
        position = chunk.start + chunk.size + chunk.size % 2;
    }
    return chunks;
}

} // namespace

WavFile::WavFile(const char* filePath, unsigned int openMode) : m_file(filePath, openMode), m_opened(m_file.getResult())
{
    path = m_file.getPath();
    // A file opened for writing has no properties to read, as the caller sets them.
    if (m_file.isOpen() && openMode != OpenMode_Write)
        m_opened = readProperties();
}

int WavFile::imageSize() const
{
    // Only whole frames count: 9 bytes in frames of 4 give 8. The frame size must not be 0.
    return static_cast<int>(sampleDataSize - sampleDataSize % getFrameSize());
}

_ContSrvResult WavFile::readProperties()
{
    auto chunks = findChunks(m_file);
    const auto open = [&](const char* name, std::uint32_t most) {
        // A missing chunk becomes an empty one here, whose fields then can't be read. The limit
        // keeps a huge chunk from being loaded whole.
        return readPiece(m_file, chunks[name].start, std::min(chunks[name].size, most));
    };
    // The layout comes first, because the frame size that everything below divides by depends on
    // it.
    if (!readLayout(open("fmt ", 26)))
        return ContSrvResult_FormatError;
    m_imageStart = chunks["data"].start;
    sampleDataSize = chunks["data"].size / getFrameSize() * getFrameSize();
    if (sampleDataSize == 0)
        return ContSrvResult_FormatError;
    // The sampler chunk is read last, so its root key wins over the one found here. It also needs
    // sampleDataSize.
    readKeys(open("inst", 5));
    readSampler(open("smpl", 60));
    return ContSrvResult_Success;
}

bool WavFile::readLayout(Data chunk)
{
    constexpr std::uint16_t uncompressed = 1;
    constexpr std::uint16_t toldAtTheEnd = 0xFFFE;
    std::uint16_t format, frameSize;
    std::uint32_t bytesPerSecond;
    if (!chunk.read16(format) || !chunk.read16(channelCount) || !chunk.read32(sampleRate)
        || !chunk.read32(bytesPerSecond) || !chunk.read16(frameSize) || !chunk.read16(bitsPerSample))
        return false;
    // With this mark the real format stands at byte 24, so a chunk of only 16 bytes is refused.
    if (format == toldAtTheEnd && (chunk.seekPayload(24) != 0 || !chunk.read16(format)))
        return false;
    return format == uncompressed && bitsPerSample == 16 && (channelCount == 1 || channelCount == 2)
           && frameSize == getFrameSize() && sampleRate > 0;
}

void WavFile::readKeys(Data chunk)
{
    unsigned char keys[5]; // root, two bytes for tuning and level, lowest, highest
    // The keys are taken all together or not at all. The lowest needs no check of its own against
    // 127, as it can't be above the highest.
    if (!chunk.readBytes(keys, sizeof(keys)) || keys[0] > 127 || keys[3] > keys[4] || keys[4] > 127)
        return;
    rootKey = keys[0];
    keyRangeLow = keys[3];
    keyRangeHigh = keys[4];
}

void WavFile::readSampler(Data chunk)
{
    std::uint32_t root, loopSum, first, last;
    // The root key is taken even if no usable loop follows.
    if (chunk.seekPayload(12) == 0 && chunk.read32(root) && root <= 127)
        rootKey = static_cast<unsigned char>(root);
    // Start and end both at the end of the data mean no loop. This has to be set before the return
    // below.
    loopStart = loopEnd = sampleDataSize;
    if (chunk.seekPayload(28) != 0 || !chunk.read32(loopSum) || loopSum == 0 || chunk.seekPayload(44) != 0
        || !chunk.read32(first) || !chunk.read32(last))
        return;
    const unsigned int frameSize = getFrameSize();
    const unsigned int frameSum = sampleDataSize / frameSize;
    if (first <= last && first < frameSum) {
        loopStart = first * frameSize;
        // The last frame belongs to the loop, so the end is one frame further. With 3 frames of 4
        // bytes, first 2 and last 0xFFFFFFFF give 8 to 12. Cutting before multiplying also avoids
        // an overflow.
        loopEnd = std::min(last, frameSum - 1) * frameSize + frameSize;
    }
}

void WavFile::writeProperties()
{
    const auto writeHead = [this](const char* name, std::uint32_t size) {
        m_written->writeBytes(name, 4);
        m_written->write32(size);
    };
    const auto writeNumbers = [this](std::initializer_list<std::uint32_t> numbers) {
        for (const std::uint32_t number : numbers)
            m_written->write32(number);
    };
    const std::uint32_t frameSize = getFrameSize();
    const std::uint32_t dataSize = imageSize();
    const std::uint32_t end = std::min(loopEnd, dataSize);
    // Compared in whole frames, so a loop shorter than one frame, or one that starts at the end,
    // is left out.
    const bool hasLoop = loopStart / frameSize < end / frameSize;
    // Nine numbers of 4 bytes make 36, and the six for a loop make it 60.
    const std::uint32_t samplerSize = hasLoop ? 60 : 36;

    // The size counts everything after itself. With a loop and 8 bytes of samples it is 4 + 24 +
    // 16 + 68 + 16 = 128. The inst chunk counts 8 bytes here, though its own head says 7.
    writeHead("RIFF", 4 + (headSize + 16) + (headSize + 8) + (headSize + samplerSize) + (headSize + dataSize));
    m_written->writeBytes("WAVE", 4);
    writeHead("fmt ", 16);
    m_written->write16(1);
    m_written->write16(static_cast<std::uint16_t>(frameSize / 2));
    writeNumbers({sampleRate, sampleRate * frameSize});
    m_written->write16(static_cast<std::uint16_t>(frameSize));
    m_written->write16(16);
    writeHead("inst", 7);
    const unsigned char keys[] = {rootKey,           0, 0, keyRangeLow, keyRangeHigh, velocityRangeLow,
                                  velocityRangeHigh, 0}; // The last byte only fills up the chunk.
    m_written->writeBytes(keys, sizeof(keys));
    writeHead("smpl", samplerSize);
    // The third number is the length of a frame in nanoseconds: 45351 at a rate of 22050. A rate
    // of 0 must not be divided by.
    writeNumbers({0, 0, sampleRate ? 1'000'000'000 / sampleRate : 0, rootKey, 0, 0, 0, hasLoop, 0});
    // The file names the last frame inside the loop, so an end at byte 8 in frames of 4 is written
    // as 1.
    if (hasLoop)
        writeNumbers({0, 0, loopStart / frameSize, end / frameSize - 1, 0, 0});
    // This head has to come last, since writeImage appends the samples right after it.
    writeHead("data", dataSize);
}

_ContSrvResult WavFile::initImageReadWrite()
{
    // This check comes before imageSize, which divides by a frame size that hasn't been checked if
    // opening failed.
    if (m_opened != ContSrvResult_Success)
        return m_opened;
    remainingImageBytes = imageSize();
    if (m_file.getOpenMode() != OpenMode_Write)
        return m_file.seek(static_cast<int>(m_imageStart));
    m_written = std::make_unique<Data>();
    writeProperties();
    // Without any samples no writeImage would follow, so the file is stored right here.
    return storeWhenComplete();
}

_ContSrvResult WavFile::readImage(unsigned char* bytes, unsigned int& count)
{
    // At the end of the image count becomes 0 with success, which tells the caller to stop. If the
    // file gives less than asked for, count holds what came and the result is an error.
    count = std::min(count, remainingImageBytes);
    const unsigned int moved = m_file.read(bytes, count);
    remainingImageBytes -= moved;
    const bool complete = moved == count;
    count = moved;
    return complete ? ContSrvResult_Success : ContSrvResult_ReadError;
}

_ContSrvResult WavFile::writeImage(const unsigned char* bytes, unsigned int& count)
{
    count = std::min(count, remainingImageBytes);
    // This also covers calls after the last sample, when m_written is already gone and the next
    // check would report an error.
    if (count == 0)
        return ContSrvResult_Success;
    // There is no m_written if the file was opened for reading or initImageReadWrite hasn't been
    // called.
    if (!m_written || !m_written->writeBytes(bytes, count))
        return ContSrvResult_WriteError;
    remainingImageBytes -= count;
    return storeWhenComplete();
}

_ContSrvResult WavFile::storeWhenComplete()
{
    // closeData takes over the memory, so m_written is empty afterwards. Until then nothing
    // reaches the file, and an image that is never completed leaves the old one as it was.
    return remainingImageBytes == 0 ? m_file.closeData(m_written.release()) : ContSrvResult_Success;
}

} // namespace ContSrv
