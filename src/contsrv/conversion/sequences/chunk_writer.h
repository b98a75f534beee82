#pragma once

#include <initializer_list>
#include <span>
#include <string>

#include "content_service/data.h"

namespace ContSrv {

// Writes this device's sequences. They consist of chunks: four letters, the length of the contents, and the contents.
// getResult returns the first failure.
class ChunkWriter {
public:
    explicit ChunkWriter(Data& target) : m_target(target) {}

    _ContSrvResult getResult() const { return m_result; }

    // Begin a chunk, or a block, which has only a length. Pass the result to finishChunk when the contents are
    // complete.
    unsigned int startChunk(const char* identifier);
    unsigned int startBlock();
    void finishChunk(unsigned int start);

    void write(std::span<const unsigned char> bytes)
    {
        const auto size = static_cast<unsigned int>(bytes.size());
        check(m_target.write(bytes.data(), size) == size);
    }
    void write(std::initializer_list<unsigned char> bytes) { write(std::span(bytes.begin(), bytes.size())); }
    void write16(unsigned short value) { check(m_target.write(&value, 1) == 1); }
    void write32(unsigned int value) { check(m_target.write(&value, 1) == 1); }
    void writeVarData(unsigned int value) { check(m_target.writeVarData(value) > 0); }
    void writeText(const std::string& text);
    void writeName(const std::string& name); // its length, then its text
    void writeTime(unsigned int ticks);

private:
    void check(bool done, _ContSrvResult failure = ContSrvResult_WriteError)
    {
        if (!done && m_result == ContSrvResult_Success)
            m_result = failure;
    }
    void seek(unsigned int position) { check(m_target.seekPayload(position) == 0, ContSrvResult_SeekError); }

    Data& m_target;
    _ContSrvResult m_result = ContSrvResult_Success;
};

// Write the chunks that every sequence has: one at its start, and after the events those that arrange the tracks.
void writePhraseHeader(ChunkWriter& target, const std::string& name, unsigned int trackCount);
void writeTrackChunk(ChunkWriter& target, unsigned char kind, unsigned char number);
void writePhraseChunk(ChunkWriter& target, const std::string& trackName, unsigned int start);

} // namespace ContSrv
