#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "content_service/project_file.h"
#include "contsrv/project_files/corda_waveform_file.h"

namespace ContSrv {

// Reads the tables of a project file of the previous series. Numbers begin with their most significant byte:
//
//   0    model code
//   48   "JSFC"
//   128  directory: 48 times the identifier of a chunk and its offset
//   512  chunks
//
// An entry chunk has a head of 32 bytes with its identifier and size, and a record of 32 bytes for each entry. A data
// chunk has a head of 32 bytes. For each entry, a header of 32 bytes and its references to other items follow, and then
// the data.
class ContentsTable {
public:
    using EntryElement = ProjectFile::EntryElement;

    // Samples are searched for in the folder of the path, which may be empty.
    ContentsTable(MemFile& file, Server& server, const std::string& path);

    _ContSrvResult read();

    ProjectFile::DataFileInfoMap infos;
    bool hasAlternateSystem = false;
    std::unique_ptr<CordaWaveformFile> waveforms;

private:
    using Info = ProjectFile::_DataFileInfo;
    struct ItemHeader {
        unsigned int referenceCount;
        std::uint64_t dataOffset;
    };

    _ContSrvResult readModel();
    void readDirectory();
    _ContSrvResult readEntries(_ContType type, Info& info);
    EntryElement makeEntry(_ContType type, unsigned int number, std::string name);

    _ContSrvResult readData(_ContType type, Info& info);
    _ContSrvResult enterDataChunk(_ContType type, const Info& info);
    _ContSrvResult readItemHeader(const Info& info, unsigned int expectedKey, ItemHeader& header);
    _ContSrvResult readItems(_ContType type, Info& info);
    _ContSrvResult readReferences(unsigned int count, EntryElement& voice);
    const EntryElement* findItem(_ContType type, unsigned int key, unsigned int position);
    _ContSrvResult readSampleVoices(_ContType type, Info& info);
    _ContSrvResult readArpeggios(Info& info);
    _ContSrvResult readSystem(Info& info);
    _ContSrvResult readWaveforms(Info& info);
    std::string makeVoiceName(const EntryElement& voice);
    std::string makePerformanceName(const EntryElement& performance);

    MemFile& m_file;
    Server& m_server;
    std::string m_path;
    std::uint64_t m_entryBytes = 0;
    std::map<std::pair<_ContType, unsigned int>, const EntryElement*> m_itemsByKey;
};

} // namespace ContSrv
