#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "content_service/interface.h"
#include "content_service/project_file.h"
#include "content_service/waveform_data.h"

namespace ContSrv {

// Endings of the previous series' project files, in capitals.
inline constexpr char ProjectExtension_CordaTrAll[] = ".P7T";
inline constexpr char ProjectExtension_CordaLqAll[] = ".P7A";
inline constexpr char ProjectExtension_CordaLqVoice[] = ".P7V";
inline constexpr char ProjectExtension_CordaLqWaveform[] = ".P7W";
inline constexpr char ProjectExtension_CordaLqArpeggio[] = ".P7G";
inline constexpr char ProjectExtension_CordaLqPattern[] = ".P7P";
inline constexpr char ProjectExtension_CordaLqSong[] = ".P7S";
inline constexpr char ProjectExtension_CordaLqVoiceEditor[] = ".P7D";

// Events for a client while its waveform is loaded or saved. They contain progress identifier, progress value, result
// and, for loading, the content number, with 32 bits each.
inline constexpr unsigned int EvtTyp_LoadProgress = 0x43530001;
inline constexpr unsigned int EvtTyp_SaveProgress = 0x43530002;

// Keeps the contents in two folders: the factory's, which never change, and the user's. Catalogs are read at their
// first use, so that the program starts quickly.
class KV_API Server : public Interface {
public:
    // multiSum: the number of multis. mixingVoiceLimit: the greatest number of mixing voices, 0: 16 for each multi.
    // The other numbers and startLocal are not used.
    Server(EvtSrv::EventPortManager* manager, unsigned int multiSum, unsigned int mixingVoiceLimit, unsigned int,
           unsigned int, unsigned int, unsigned int, unsigned int, const char* presetDirectory,
           const char* userDirectory, bool startLocal);
    ~Server() override;

    // Folders end with "/". If the constructor got an empty name, there is no such folder.
    _ContSrvResult getPresetDirectory(std::string& directory);
    std::string getWorkDirectory(_ContType type);
    unsigned int getContentId(_ContType, unsigned int number) { return number; }

    // Call it before a content is stored. Registers the content and sets the entry's file name. The numbers Void and
    // Unused become a free number. For types that are not stored, it does nothing and returns Success.
    _ContSrvResult setEntryInformation(_ContType type, ProjectFile::EntryElement& entry);
    _ContSrvResult overwriteConfiguration(_ContType type, bool sync);
    // Reads the user's catalogs and favourites again when they are next needed.
    _ContSrvResult reloadAllConfiguration();

    std::string getSampleVoiceName(unsigned int waveformNumber);
    _ContSrvResult getUnusedSampleVoiceNumber(unsigned int& number);
    _ContSrvResult getWaveformFileName(unsigned int number, std::string& path);

    bool getCancelFlag(unsigned int progressId);
    void setCancelFlag(unsigned int progressId, bool cancelled);
    // request: the client's port index.
    _ContSrvResult sendLoadProgress(unsigned int request, unsigned int progressId, unsigned int value,
                                    _ContSrvResult result, unsigned int contentNumber, bool sync);
    _ContSrvResult sendSaveProgress(unsigned int request, unsigned int progressId, unsigned int value,
                                    _ContSrvResult result, bool sync);

    // The server for a certain device overrides these functions. This class converts nothing.
    virtual _ContSrvResult convertContentAlternateSystem(_ContType, Data* /*source*/, Data* /*target*/) { return none; }
    virtual _ContSrvResult convertContent(_ContType, Data* /*source*/, Data* /*target*/) { return none; }
    virtual _ContSrvResult convertWaveform(Data* /*source*/, WaveformData* /*target*/) { return none; }
    // The map has the new number for each old one.
    virtual _ContSrvResult remapVoiceWaveforms(Data* /*voice*/, const std::map<unsigned int, unsigned int>&)
    {
        return none;
    }
    virtual _ContSrvResult renameVoice(Data* /*voice*/, const char* /*name*/) { return none; }
    virtual bool usesUserVoice(Data* /*converted*/) { return false; }
    virtual _ContSrvResult setKeybankWaveAddresses(WaveformData*, const std::vector<WaveBlock>&) { return none; }
    virtual _ContSrvResult getKeybankWaveAddresses(WaveformData*, std::vector<WaveBlock>&) { return none; }
    virtual _ContSrvResult writeWaveSamples(const unsigned char*, unsigned int /*size*/, unsigned int /*waveId*/,
                                            unsigned int /*offset*/)
    {
        return none;
    }
    virtual _ContSrvResult readWaveSamples(unsigned char*, unsigned int /*size*/, unsigned int /*waveId*/,
                                           unsigned int /*offset*/)
    {
        return none;
    }
    // Appends the record of a file that the server can load.
    virtual _ContSrvResult encodeFileListElement(EvtSrv::MemoryHolder& /*records*/, const std::string& /*directory*/,
                                                 const char* /*name*/)
    {
        return none;
    }
    // Null: the file can't be opened, is damaged, or is of a kind that this library doesn't know.
    virtual ProjectFile* createProjectFile(const char* path, unsigned int openMode, unsigned int number,
                                           _ContSrvResult& result);

protected:
    ContentLibrary* getLibrary() override { return m_library.get(); }

private:
    static constexpr _ContSrvResult none = ContSrvResult_NothingThere;

    friend class ProjectFile;
    friend class Work;

    std::unique_ptr<ContentLibrary> m_library;
    std::mutex m_cancelMutex;
    std::set<unsigned int> m_cancelled;
};

} // namespace ContSrv
