#pragma once

#include "content_service/data_file.h"
#include "content_service/waveform_data.h"

namespace ContSrv {

// The file of a user waveform. Give the waveform data back to closeData().
class KV_API WaveformFile : public DataFile {
public:
    using DataFile::DataFile;

    WaveformData* openWaveformData();
};

} // namespace ContSrv
