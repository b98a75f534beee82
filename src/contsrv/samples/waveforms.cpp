#include <algorithm>

#include "content_service/waveform_file.h"
#include "contsrv/samples/generic_wave_save_loader.h"
#include "contsrv/station_server.h"

namespace ContSrv {

namespace {

using Keybank = WaveformData::Keybank;

unsigned int endProgress(_ContSrvResult result, bool isCancelled)
{
    if (result != ContSrvResult_Success)
        return ProgressValue_ErrorEnd;
    return isCancelled ? ProgressValue_CancelEnd : ProgressValue_End;
}

// Copies the properties that keybanks and sample files share.
template <typename Source, typename Target> void copyProperties(const Source& source, Target& target)
{
    target.keyRangeLow = source.keyRangeLow;
    target.keyRangeHigh = source.keyRangeHigh;
    target.velocityRangeLow = source.velocityRangeLow;
    target.velocityRangeHigh = source.velocityRangeHigh;
    target.level = source.level;
    target.pan = source.pan;
    target.rootKey = source.rootKey;
    target.coarsePitch = source.coarsePitch;
    target.finePitch = source.finePitch;
    target.channelCount = static_cast<decltype(target.channelCount)>(source.channelCount);
    target.sampleRate = source.sampleRate;
    target.loopFraction = source.loopFraction;
    target.loopStart = source.loopStart;
    target.loopEnd = source.loopEnd;
    target.sampleDataSize = source.sampleDataSize;
}

_ContSrvResult applyKeybankToFile(WaveformData& waveform, unsigned int index, GenericWaveFile& file,
                                  unsigned int& leftId, unsigned int& rightId)
{
    Keybank keybank;
    if (const auto result = waveform.getKeybank(index, keybank); result != ContSrvResult_Success)
        return result;
    leftId = keybank.waveIdLeft;
    rightId = keybank.waveIdRight;
    copyProperties(keybank, file);
    file.bitsPerSample = 16;
    return ContSrvResult_Success;
}

} // namespace

_ContSrvResult StationServer::loadWaveform(unsigned int request, GenericWaveFile* file, unsigned int leftId,
                                           unsigned int rightId, unsigned int waveformNumber, unsigned int key,
                                           unsigned int)
{
    std::string path;
    bool isNew = false;
    auto result = getWaveformFileName(waveformNumber, path);
    if (result != ContSrvResult_Success) {
        waveformNumber = registerWaveformEntry(waveformNumber, file->path.substr(file->path.rfind('/') + 1));
        isNew = waveformNumber != ContentNumber_Void;
        result = isNew ? getWaveformFileName(waveformNumber, path) : ContSrvResult_NotRegistered;
    }
    bool isCancelled = false;
    if (result == ContSrvResult_Success)
        result = loadKeybank(request, *file, leftId, rightId, path, key, isCancelled);

    const bool isLoaded = result == ContSrvResult_Success && !isCancelled;
    sendLoadProgress(request, file->progressId, endProgress(result, isCancelled), result,
                     isLoaded ? waveformNumber : ContentNumber_Void, true);
    if (isNew && !isLoaded)
        removeWaveform(waveformNumber);
    return result;
}

_ContSrvResult StationServer::loadKeybank(unsigned int request, GenericWaveFile& file, unsigned int leftId,
                                          unsigned int rightId, const std::string& waveformPath, unsigned int key,
                                          bool& isCancelled)
{
    WaveformFile waveformFile(waveformPath.c_str(), OpenMode_ReadWrite);
    std::unique_ptr<WaveformData> waveform(waveformFile.openWaveformData());
    if (!waveform)
        return ContSrvResult_OpenError;
    if (waveform->getFreeKeybankSum() == 0)
        return ContSrvResult_NoFreeKeybank;
    auto result = m_waveSaveLoader->load(request, file, leftId, rightId, 950);
    isCancelled = getCancelFlag(file.progressId);
    if (result != ContSrvResult_Success || isCancelled)
        return result;
    result = insertKeybankFromFile(file, leftId, rightId, *waveform, key);
    return result == ContSrvResult_Success ? waveformFile.closeData(waveform.release()) : result;
}

_ContSrvResult StationServer::insertKeybankFromFile(const GenericWaveFile& file, unsigned int leftId,
                                                    unsigned int rightId, WaveformData& waveform, unsigned int key)
{
    Keybank keybank;
    copyProperties(file, keybank);
    if (key == ContentNumber_All) {
        keybank.keyRangeLow = 0;
        keybank.keyRangeHigh = 127;
    } else {
        keybank.keyRangeLow = keybank.keyRangeHigh = keybank.rootKey = static_cast<unsigned char>(key);
    }
    keybank.waveAddressLeft = getWaveAddress(leftId);
    keybank.waveAddressRight = getWaveAddress(rightId);
    keybank.waveIdLeft = leftId;
    keybank.waveIdRight = rightId;
    return waveform.insertKeybank(0, keybank);
}

_ContSrvResult StationServer::saveWaveform(unsigned int request, GenericWaveFile* file, unsigned int waveformNumber,
                                           unsigned int keybankIndex, unsigned int& progressValue)
{
    std::string path;
    unsigned int leftId = 0, rightId = 0;
    auto result = getWaveformFileName(waveformNumber, path);
    if (result == ContSrvResult_Success) {
        const std::unique_ptr<WaveformData> waveform(WaveformFile(path.c_str(), OpenMode_Read).openWaveformData());
        result =
            waveform ? applyKeybankToFile(*waveform, keybankIndex, *file, leftId, rightId) : ContSrvResult_OpenError;
    }
    if (result == ContSrvResult_Success)
        result = m_waveSaveLoader->save(request, leftId, rightId, *file, 900);
    progressValue = endProgress(result, getCancelFlag(file->progressId));
    sendSaveProgress(request, file->progressId, progressValue, result, true);
    return result;
}

// Registers a new waveform and writes its file without keybanks, because a waveform without a file counts as a free
// place.
unsigned int StationServer::registerWaveformEntry(unsigned int number, const std::string& name)
{
    ProjectFile::EntryElement entry;
    entry.contentNumber = number;
    if (std::ranges::all_of(name, [](unsigned char letter) { return letter < 0x80; }))
        entry.name = name;
    if (setEntryInformation(ContType_Waveform, entry) != ContSrvResult_Success)
        return ContentNumber_Void;
    overwriteConfiguration(ContType_Waveform, false);

    WaveformFile file((getWorkDirectory(ContType_Waveform) + entry.dataFilename).c_str(), OpenMode_Write);
    if (file.closeData(new WaveformData) == ContSrvResult_Success)
        return entry.contentNumber;
    removeWaveform(entry.contentNumber);
    return ContentNumber_Void;
}

void StationServer::removeWaveform(unsigned int number)
{
    if (removeContent(ContType_Waveform, getContentId(ContType_Waveform, number)) == ContSrvResult_Success)
        overwriteConfiguration(ContType_Waveform, false);
}

_ContSrvResult StationServer::setKeybankWaveAddresses(WaveformData* waveform, const std::vector<WaveBlock>& blocks)
{
    auto block = blocks.begin();
    for (unsigned int index = 0; block != blocks.end(); ++index) {
        Keybank keybank;
        if (index == waveform->getKeybankSum())
            return ContSrvResult_FormatError;
        if (const auto result = waveform->getKeybank(index, keybank); result != ContSrvResult_Success)
            return result;
        keybank.waveAddressLeft = block->waveAddress;
        keybank.waveIdLeft = block->waveId;
        ++block;
        if (keybank.channelCount == 2) {
            if (block == blocks.end())
                return ContSrvResult_FormatError;
            keybank.waveAddressRight = block->waveAddress;
            keybank.waveIdRight = block->waveId;
            ++block;
        }
        if (const auto result = waveform->setKeybank(index, keybank); result != ContSrvResult_Success)
            return result;
    }
    return ContSrvResult_Success;
}

_ContSrvResult StationServer::getKeybankWaveAddresses(WaveformData* waveform, std::vector<WaveBlock>& blocks)
{
    blocks.clear();
    for (unsigned int index = 0; index < waveform->getKeybankSum(); ++index) {
        Keybank keybank;
        if (const auto result = waveform->getKeybank(index, keybank); result != ContSrvResult_Success)
            return result;
        blocks.push_back({getWaveSize(keybank.waveIdLeft), keybank.waveIdLeft, getWaveAddress(keybank.waveIdLeft)});
        if (keybank.channelCount == 2)
            blocks.push_back(
                {getWaveSize(keybank.waveIdRight), keybank.waveIdRight, getWaveAddress(keybank.waveIdRight)});
    }
    return ContSrvResult_Success;
}

_ContSrvResult StationServer::getSampleVoiceFilePath(unsigned int, unsigned int& number, std::string& path)
{
    if (number == ContentNumber_Void || number == ContentNumber_All)
        return ContSrvResult_NothingThere;
    path = getWorkDirectory(ContType_Voice);
    if (number != ContentNumber_Unused)
        return getFilename(ContType_Waveform, number, path);

    if (const auto result = getUnusedSampleVoiceNumber(number); result != ContSrvResult_Success)
        return result;
    ProjectFile::EntryElement entry;
    entry.contentNumber = number;
    const auto result = setEntryInformation(ContType_Voice, entry);
    if (result == ContSrvResult_Success) {
        overwriteConfiguration(ContType_Voice, false);
        path += entry.dataFilename;
    }
    return result;
}

} // namespace ContSrv
