#pragma once

#include <cstdint>
#include <vector>

#include "content_service/data_file.h"
#include "content_service/project_file.h"

namespace ContSrv {

// The samples of a project of the previous series, in a file beside it. Numbers begin with their most significant byte:
//
//   48   "JSFC"
//   512  table: offset and number of blocks of each wave, 16 bytes each; the offset 0xFFFFFFFF ends it
//
// A block has the size of its samples, 12 bytes without a meaning here, the keybank's record of 64 bytes, and the
// samples, filled up to a multiple of 16 bytes.
class KV_API CordaWaveformFile : public DataFile {
public:
    static constexpr unsigned int BlockHeadSize = 80;

    CordaWaveformFile(const char* path, unsigned int openMode, _ContSrvResult& result);

    _ContSrvResult checkMagic();
    _ContSrvResult readWaveTable();
    // Finds the place of a wave in the file, and its blocks.
    _ContSrvResult readWaveInfo(unsigned int index, ProjectFile::EntryElement& entry);
    // Writes the number of blocks and the keybanks' records into the target, and the samples into the server's wave
    // memory. Blocks without a record are counted, too.
    _ContSrvResult readWaveData(const ProjectFile::EntryElement& source, Server* server, Data* target);

private:
    struct Wave {
        unsigned int offset;
        unsigned int blockSum;
    };

    _ContSrvResult readNumber(unsigned int& number);
    _ContSrvResult seekTo(unsigned int offset);
    _ContSrvResult skipBytes(std::uint64_t count);
    _ContSrvResult readBlock(const WaveBlock& block, Server& server, Data& target);
    _ContSrvResult moveSamples(const WaveBlock& block, Server& server);

    std::vector<Wave> m_waves;
};

} // namespace ContSrv
