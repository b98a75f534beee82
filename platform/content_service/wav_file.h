#pragma once

#include <memory>

#include "content_service/data_file.h"
#include "content_service/generic_wave_file.h"

namespace ContSrv {

// A WAV file with 16-bit samples in one or two channels. It also contains root key, key range and loop. Writing
// replaces the file only when the image is complete.
class KV_API WavFile : public GenericWaveFile {
public:
    // openMode: for reading or for writing, but not for reading and writing.
    WavFile(const char* path, unsigned int openMode);

    int imageSize() const override;
    int sampleByteOrder() const override { return 1; }
    // FormatError: the file is damaged or of another kind.
    _ContSrvResult initImageReadWrite() override;
    _ContSrvResult readImage(unsigned char* bytes, unsigned int& count) override;
    _ContSrvResult writeImage(const unsigned char* bytes, unsigned int& count) override;

private:
    _ContSrvResult readProperties();
    bool readLayout(Data chunk);
    void readKeys(Data chunk);
    void readSampler(Data chunk);
    void writeProperties();
    _ContSrvResult storeWhenComplete();
    unsigned int getFrameSize() const { return channelCount == 2 ? 4 : 2; }

    DataFile m_file;
    _ContSrvResult m_opened;
    unsigned int m_imageStart = 0;
    std::unique_ptr<Data> m_written;
};

} // namespace ContSrv
