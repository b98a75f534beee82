/*
 * Wraps the file's data in a new WaveformData; null if openData() gives none.
 */
#include "content_service/waveform_file.h"

#include <memory>

namespace ContSrv {

WaveformData* WaveformFile::openWaveformData()
{
    const std::unique_ptr<Data> data(openData());
    return data ? new WaveformData(*data) : nullptr;
}

} // namespace ContSrv
