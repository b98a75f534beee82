#pragma once

#include "content_service/generic_wave_file.h"

namespace ContSrv {

class StationServer;

// Moves the samples of one keybank between the wave memory and a sample file.
class KV_API GenericWaveSaveLoader {
public:
    explicit GenericWaveSaveLoader(StationServer* server) : m_server(server) {}
    virtual ~GenericWaveSaveLoader() = default;

    // progressSpan: the progress value of a complete transfer.
    _ContSrvResult save(unsigned int request, unsigned int leftId, unsigned int rightId, GenericWaveFile& file,
                        unsigned int progressSpan);
    _ContSrvResult load(unsigned int request, GenericWaveFile& file, unsigned int leftId, unsigned int rightId,
                        unsigned int progressSpan);

private:
    StationServer* m_server;
};

} // namespace ContSrv
