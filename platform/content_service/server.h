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

// Events that a client gets while its waveform is loaded or saved: progress identifier, progress value,
// result and, when loading, the content number, 32 bits each.
inline constexpr unsigned int EvtTyp_LoadProgress = 0x43530001;
inline constexpr unsigned int EvtTyp_SaveProgress = 0x43530002;

// Keeps the contents below two folders: the factory's, which never change, and the user's. Catalogs are read
// at their first use, so that starting takes no time.
class KV_API Server : public Interface {
public:
    // Of the numbers the first is how many multis there are and the second how many mixing voices may exist,
    // 0 for all that the multis have places for. The others describe instruments of another kind. Everything
    // runs in this process, so startLocal makes no difference.
    Server(EvtSrv::EventPortManager* manager, unsigned int multiSum, unsigned int mixingVoiceLimit, unsigned int,
           unsigned int, unsigned int, unsigned int, unsigned int, const char* presetDirectory,
           const char* userDirectory, bool startLocal);
    ~Server() override;

    // Folders end with "/". An empty name, when the server was made, means that there is no such folder.
    _ContSrvResult getPresetDirectory(std::string& directory);
    std::string getWorkDirectory(_ContType type);
    unsigned int getContentId(_ContType, unsigned int number) { return number; }

    // Registers the content that the caller is about to store and gives the entry its file name. A number that
    // is void or unused becomes a free one. Types that are no stored contents need no place: Success.
    _ContSrvResult setEntryInformation(_ContType type, ProjectFile::EntryElement& entry);
    _ContSrvResult overwriteConfiguration(_ContType type, bool sync);
    // Reads the user's catalogs and favourites again when they are next needed.
    _ContSrvResult reloadAllConfiguration();

    std::string getSampleVoiceName(unsigned int waveformNumber);
    _ContSrvResult getUnusedSampleVoiceNumber(unsigned int& number);
    _ContSrvResult getWaveformFileName(unsigned int number, std::string& path);

    bool getCancelFlag(unsigned int progressId);
    void setCancelFlag(unsigned int progressId, bool cancelled);
    // request is the client's port index.
    _ContSrvResult sendLoadProgress(unsigned int request, unsigned int progressId, unsigned int value,
                                    _ContSrvResult result, unsigned int contentNumber, bool sync);
    _ContSrvResult sendSaveProgress(unsigned int request, unsigned int progressId, unsigned int value,
                                    _ContSrvResult result, bool sync);

    // What a server for a certain device adds. Without one there is nothing to convert.
    virtual _ContSrvResult convertContentAlternateSystem(_ContType, Data* /*source*/, Data* /*target*/) { return none; }
    virtual _ContSrvResult convertContent(_ContType, Data* /*source*/, Data* /*target*/) { return none; }
    virtual _ContSrvResult convertWaveform(Data* /*source*/, WaveformData* /*target*/) { return none; }
    // waveformNumbers: old to new ones.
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
    // None when the path is no project file of this library's.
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
