#include "contsrv/samples/generic_wave_save_loader.h"

#include "content_service/endian.h"
#include "contsrv/station_server.h"

namespace ContSrv {

namespace {

constexpr unsigned int tooMuchSampleData = 16 * 1024 * 1024;
constexpr unsigned int sampleSize = 2;

// The order of the samples in the file. Those of two channels alternate there. In the wave memory, each channel has its
// own wave.
struct Layout {
    explicit Layout(const GenericWaveFile& file)
        : channelSum(file.channelCount == 2 ? 2 : 1), blockSize(file.channelCount == 2 ? 2048 : 4096),
          isSwapped(file.sampleByteOrder() != 1)
    {
    }

    unsigned int channelSum;
    unsigned int blockSize;
    bool isSwapped;
};

using Samples = unsigned short[4096 / sampleSize];

unsigned char* bytesOf(Samples& samples)
{
    return reinterpret_cast<unsigned char*>(samples);
}

} // namespace

_ContSrvResult GenericWaveSaveLoader::begin(Mode mode, GenericWaveFile& file, unsigned int progressSpan)
{
    if (file.sampleDataSize >= tooMuchSampleData)
        return ContSrvResult_TooLarge;
    m_mode = mode;
    m_progressSpan = progressSpan;
    return file.initImageReadWrite();
}

_ContSrvResult GenericWaveSaveLoader::save(unsigned int request, unsigned int leftId, unsigned int rightId,
                                           GenericWaveFile& file, unsigned int progressSpan)
{
    if (const auto result = begin(Mode::Saving, file, progressSpan); result != ContSrvResult_Success)
        return result;
    const Layout layout(file);
    const unsigned int waveIds[] = {leftId, rightId};
    const unsigned int waveBlockSize = layout.blockSize / layout.channelSum;
    Samples image = {}, wave = {};
    const int imageSize = file.imageSize();
    for (unsigned int offset = 0; static_cast<int>(offset * layout.channelSum) < imageSize && !isCancelled(file);
         offset += waveBlockSize) {
        for (unsigned int channel = 0; channel < layout.channelSum; ++channel) {
            const auto result = m_server->readWaveSamples(bytesOf(wave), waveBlockSize, waveIds[channel], offset);
            if (result != ContSrvResult_Success)
                return result;
            for (unsigned int i = 0; i < waveBlockSize / sampleSize; ++i)
                image[i * layout.channelSum + channel] = wave[i];
        }
        if (layout.isSwapped)
            Endian::reverse(image, sampleSize, layout.blockSize / sampleSize);
        unsigned int count = layout.blockSize;
        if (const auto result = file.writeImage(bytesOf(image), count); result != ContSrvResult_Success || count == 0)
            return result;
        reportProgress(request, file);
    }
    return ContSrvResult_Success;
}

_ContSrvResult GenericWaveSaveLoader::load(unsigned int request, GenericWaveFile& file, unsigned int leftId,
                                           unsigned int rightId, unsigned int progressSpan)
{
    if (file.bitsPerSample != 8 * sampleSize)
        return ContSrvResult_FormatError;
    if (const auto result = begin(Mode::Loading, file, progressSpan); result != ContSrvResult_Success)
        return result;
    const Layout layout(file);
    const unsigned int waveIds[] = {leftId, rightId};
    Samples image = {}, wave = {};
    for (unsigned int offset = 0; !isCancelled(file);) {
        unsigned int count = layout.blockSize;
        if (const auto result = file.readImage(bytesOf(image), count); result != ContSrvResult_Success || count == 0)
            return result;
        if (layout.isSwapped)
            Endian::reverse(image, sampleSize, count / sampleSize);
        const unsigned int waveCount = count / layout.channelSum;
        for (unsigned int channel = 0; channel < layout.channelSum; ++channel) {
            for (unsigned int i = 0; i < waveCount / sampleSize; ++i)
                wave[i] = image[i * layout.channelSum + channel];
            const auto result = m_server->writeWaveSamples(bytesOf(wave), waveCount, waveIds[channel], offset);
            if (result != ContSrvResult_Success)
                return result;
        }
        reportProgress(request, file);
        offset += waveCount;
    }
    return ContSrvResult_Success;
}

bool GenericWaveSaveLoader::isCancelled(const GenericWaveFile& file) const
{
    return m_server->getCancelFlag(file.progressId);
}

void GenericWaveSaveLoader::reportProgress(unsigned int request, const GenericWaveFile& file)
{
    const unsigned int total = file.imageSize();
    const unsigned int remaining = file.remainingImageBytes;
    const unsigned int progress = total != 0 && remaining <= total
                                      ? static_cast<unsigned int>(double(total - remaining) / total * m_progressSpan)
                                      : m_progressSpan;
    if (m_mode == Mode::Saving)
        m_server->sendSaveProgress(request, file.progressId, progress, ContSrvResult_Success, true);
    else
        m_server->sendLoadProgress(request, file.progressId, progress, ContSrvResult_Success, ContentNumber_Void, true);
}

} // namespace ContSrv
