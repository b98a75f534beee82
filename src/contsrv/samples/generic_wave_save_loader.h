#pragma once

#include "content_service/generic_wave_file.h"

namespace ContSrv {

class StationServer;

// Copies the samples of one keybank between the wave memory and a sample file, block by block. A cancelled transfer
// ends with Success: check the server's cancel flag.
class KV_API GenericWaveSaveLoader {
public:
    explicit GenericWaveSaveLoader(StationServer* server) : m_server(server) {}
    virtual ~GenericWaveSaveLoader() = default;

    // progressSpan is the progress value of a complete transfer. Only stereo files use the right wave.
    _ContSrvResult save(unsigned int request, unsigned int leftId, unsigned int rightId, GenericWaveFile& file,
                        unsigned int progressSpan);
    _ContSrvResult load(unsigned int request, GenericWaveFile& file, unsigned int leftId, unsigned int rightId,
                        unsigned int progressSpan);

private:
    enum class Mode { Idle, Saving, Loading };

    _ContSrvResult begin(Mode mode, GenericWaveFile& file, unsigned int progressSpan);
    bool isCancelled(const GenericWaveFile& file) const;
    void reportProgress(unsigned int request, const GenericWaveFile& file);

    StationServer* m_server;
    Mode m_mode = Mode::Idle;
    unsigned int m_progressSpan = ProgressValue_End;
};

} // namespace ContSrv
