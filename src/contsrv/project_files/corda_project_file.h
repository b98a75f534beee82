#pragma once

#include "content_service/project_file.h"
#include "contsrv/project_files/corda_waveform_file.h"

namespace ContSrv {

// A project file of the previous series' instruments and editors. Its entries are listed with the names and numbers
// that they get here. Loading converts them into contents of this device. The file is never written.
class KV_API CordaProjectFile : public ProjectFile {
public:
    // The data must outlive the file. Samples are in a file beside the project, so a project with waveforms must be
    // opened by its path.
    CordaProjectFile(Data* data, unsigned int openMode, Server* server, unsigned int number, _ContSrvResult& result);
    CordaProjectFile(const char* path, unsigned int openMode, Server* server, unsigned int number,
                     _ContSrvResult& result);

    // For voices, the list has those of all kinds.
    _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type,
                                std::set<unsigned int>& numbers) override;
    _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int first,
                                unsigned int last) override;
    _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int number) override;
    unsigned int getContentNumber(_ContType type, const char* name) override;
    _ContSrvResult saveContentData(_ContType, const std::vector<_ContentInfo>&) override
    {
        return ContSrvResult_WriteError;
    }

    _ContSrvResult extractDataFile(_ContType type, EntryElement& entry) override;
    _ContSrvResult extractPerformance(EntryElement& entry) override;
    _ContSrvResult extractWave(EntryElement& target, const EntryElement& source) override;
    _ContSrvResult extractVoice(EntryElement& entry,
                                const std::map<unsigned int, unsigned int>& waveformNumbers) override;

    // Returns the type that a voice of this number is converted from.
    static _ContType getVoiceType(unsigned int contentNumber);
    // Makes the data of a sample voice, which has none in the file: its waveform and its name.
    Data* makeSampleVoiceData(const EntryElement& entry);

private:
    _ContSrvResult readTable(const std::string& path);
    _ContSrvResult convertWave(EntryElement& target, const EntryElement& source);
    _ContSrvResult storeConverted(_ContType type, EntryElement& entry, std::unique_ptr<Data> converted);

    bool m_hasAlternateSystem = false;
    std::unique_ptr<CordaWaveformFile> m_waveforms;
};

} // namespace ContSrv
