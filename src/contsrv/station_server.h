#pragma once

#include <memory>

#include "content_service/generic_wave_file.h"
#include "content_service/server.h"

namespace ContSrv {

class ContentConverter;
class GenericWaveSaveLoader;
class NetBrowser;

// The content server of this device. It also opens the project files of the previous series and converts their
// contents, loads and saves samples, and reaches the shared folders of other computers.
class KV_API StationServer : public Server {
public:
    // The numbers and startLocal are those of the content server. With loadWaveImage, it reads the factory's samples
    // once, as an instrument does when it starts.
    StationServer(EvtSrv::EventPortManager* manager, unsigned int multiSum, unsigned int mixingVoiceLimit, unsigned int,
                  unsigned int, unsigned int, unsigned int, unsigned int, const char* presetDirectory,
                  const char* userDirectory, bool startLocal, bool loadWaveImage);
    ~StationServer() override;

    // The voice types of the previous series count as voices here.
    _ContSrvResult createDataFilename(_ContType type, unsigned int number, std::string& name) override;
    unsigned int getContentNumberFromFilename(_ContType type, const char* name) override;

    // Converts a content of the previous series, and may change the source. Afterwards, the target has the content for
    // this device and stands at its start. Returns NothingThere for a type that can't be converted.
    _ContSrvResult convertContent(_ContType type, Data* source, Data* target) override;
    // Converts files of the instrument whose system settings stand in different places.
    _ContSrvResult convertContentAlternateSystem(_ContType type, Data* source, Data* target) override;
    _ContSrvResult convertWaveform(Data* source, WaveformData* target) override;
    _ContSrvResult remapVoiceWaveforms(Data* voice, const std::map<unsigned int, unsigned int>& numbers) override;
    _ContSrvResult renameVoice(Data* voice, const char* name) override;
    bool usesUserVoice(Data* converted) override;

    _ContSrvResult encodeFileListElement(EvtSrv::MemoryHolder& records, const std::string& directory,
                                         const char* name) override;
    // Opens files of this device, and those of the previous series only for reading.
    ProjectFile* createProjectFile(const char* path, unsigned int openMode, unsigned int number,
                                   _ContSrvResult& result) override;

    // There is no wave memory: written samples are lost, and reading leaves the buffer as it is.
    _ContSrvResult writeWaveSamples(const unsigned char*, unsigned int /*size*/, unsigned int /*waveId*/,
                                    unsigned int /*offset*/) override
    {
        return ContSrvResult_Success;
    }
    _ContSrvResult readWaveSamples(unsigned char*, unsigned int /*size*/, unsigned int /*waveId*/,
                                   unsigned int /*offset*/) override
    {
        return ContSrvResult_Success;
    }
    virtual unsigned int getWaveAddress(unsigned int waveId) { return waveId; }
    virtual unsigned int getWaveSize(unsigned int /*waveId*/) { return 0; }

    // Samples
    _ContSrvResult setKeybankWaveAddresses(WaveformData* waveform, const std::vector<WaveBlock>& blocks) override;
    _ContSrvResult getKeybankWaveAddresses(WaveformData* waveform, std::vector<WaveBlock>& blocks) override;
    // Adds a sample file to a waveform, as a keybank for one key or, with ContentNumber_All, for all keys. If there is
    // no such waveform, one is made with the name of the file.
    virtual _ContSrvResult loadWaveform(unsigned int request, GenericWaveFile* file, unsigned int leftId,
                                        unsigned int rightId, unsigned int waveformNumber, unsigned int key,
                                        unsigned int);
    // progressValue returns how saving ended.
    virtual _ContSrvResult saveWaveform(unsigned int request, GenericWaveFile* file, unsigned int waveformNumber,
                                        unsigned int keybankIndex, unsigned int& progressValue);
    // With ContentNumber_Unused, it registers a new sample voice and returns its number and file. With any other
    // number, it returns the file of the waveform.
    virtual _ContSrvResult getSampleVoiceFilePath(unsigned int, unsigned int& number, std::string& path);

    // Shared folders
    virtual _ContSrvResult listNetworkHosts(std::vector<std::string>& hosts);
    virtual _ContSrvResult listNetworkShares(const char* host, const char* user, const char* password,
                                             std::vector<std::string>& shares);
    virtual _ContSrvResult mountShare(const char* host, const char* share, const char* mountRoot, const char* user,
                                      const char* password);
    virtual _ContSrvResult unmountShare(const char* path);
    virtual _ContSrvResult checkShareMount(const char* host, const char* share, const char* mountRoot);

    virtual _ContSrvResult restartUsbDriver();
    // Finds the two numbers after the key in its line. Returns 1 if there are two numbers, else 0.
    virtual int parseKeyNumbers(const std::string& text, const char* key, unsigned int& first, unsigned int& second);

private:
    _ContSrvResult convertByType(_ContType type, Data* source, Data* target);
    _ContSrvResult loadKeybank(unsigned int request, GenericWaveFile& file, unsigned int leftId, unsigned int rightId,
                               const std::string& waveformPath, unsigned int key, bool& isCancelled);
    _ContSrvResult insertKeybankFromFile(const GenericWaveFile& file, unsigned int leftId, unsigned int rightId,
                                         WaveformData& waveform, unsigned int key);
    // Returns the new waveform's number, or ContentNumber_Void.
    unsigned int registerWaveformEntry(unsigned int number, const std::string& name);
    void removeWaveform(unsigned int number);
    void readWaveImage();

    std::unique_ptr<ContentConverter> m_converter;
    std::unique_ptr<NetBrowser> m_shareBrowser;
    std::unique_ptr<GenericWaveSaveLoader> m_waveSaveLoader;
    int m_waveMemoryDevice; // this number and the next are negative if there is no such device
    int m_networkControlDevice;
};

} // namespace ContSrv
