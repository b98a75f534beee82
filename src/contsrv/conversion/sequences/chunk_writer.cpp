/*
 * Writes chunks whose length is known only after their contents, and the chunks that sequences
 * have in common. The start methods leave room for the length, and finishChunk goes back to fill
 * it in. Blocks can therefore stand inside chunks, each with its own start position.
 */
#include "contsrv/conversion/sequences/chunk_writer.h"

#include "contsrv/conversion/sequences/time_signature.h"

namespace ContSrv {

unsigned int ChunkWriter::startChunk(const char* identifier)
{
    writeText(identifier);
    return startBlock();
}

unsigned int ChunkWriter::startBlock()
{
    // The position of the length, not of the letters before it.
    const unsigned int start = m_target.getPayloadPosition();
    write32(0);
    return start;
}

void ChunkWriter::finishChunk(unsigned int start)
{
    const unsigned int end = m_target.getPayloadPosition();
    seek(start);
    // The length does not count its own four bytes: from 10 to 24, it is 10.
    write32(end - start - 4);
    // Without this, the next write would overwrite the contents.
    seek(end);
}

void ChunkWriter::writeText(const std::string& text)
{
    write(std::span(reinterpret_cast<const unsigned char*>(text.data()), text.size()));
}

void ChunkWriter::writeName(const std::string& name)
{
    write32(static_cast<unsigned int>(name.size()));
    writeText(name);
}

void ChunkWriter::writeTime(unsigned int ticks)
{
    write({1});
    write32(ticks);
    write16(ticksPerQuarterNote);
}

void writePhraseHeader(ChunkWriter& target, const std::string& name, unsigned int trackCount)
{
    const unsigned int chunk = target.startChunk("PHhd");
    target.write16(1);
    target.write16(static_cast<unsigned short>(trackCount));
    target.write16(ticksPerQuarterNote);
    // This name has no length before it; it fills the rest of the chunk.
    target.writeText(name);
    target.finishChunk(chunk);
}

void writeTrackChunk(ChunkWriter& target, unsigned char kind, unsigned char number)
{
    const unsigned int chunk = target.startChunk("TRKa");
    target.write({kind, 1, 1, number, 0, 0, 100, 0, 100, 0, 0, 100, 0, 100, 100, 0});
    target.finishChunk(chunk);
}

void writePhraseChunk(ChunkWriter& target, const std::string& trackName, unsigned int start)
{
    const unsigned int chunk = target.startChunk("PHRa");
    target.write32(0);
    target.writeName(trackName);
    target.writeTime(start);
    target.finishChunk(chunk);
}

} // namespace ContSrv
