#pragma once

#include <map>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "content_service/mem_file.h"
#include "content_service/waveform_data.h"

namespace ContSrv {

class Server;

// A file that carries many contents, and the state of an editor beside them. Reading takes the list of its
// entries when the file is opened; a file that is damaged, cut or of a later version is refused whole.
// Writing collects entries, and writeJSFCubeFile makes the file of them.
//
// Entries are stored contents, copied from and to the content server, or model data, which a derived class
// writes and reads itself. The path name of model data begins with "::".
class KV_API ProjectFile : public MemFile {
public:
    // The offset of a sample voice's data, which are made from its name.
    static constexpr unsigned int NoStoredData = 0xFFFFFFFF;

    struct EntryElement {
        std::string name;
        unsigned int contentNumber = 0;
        unsigned short word1 = 1000;
        unsigned short word2 = 1000;
        unsigned int dataSize = 0; // bytes
        // The contentNumber that getEntryList gave. The caller may then change that one; see loadContentData.
        unsigned int numberInFile = ContentNumber_Void;
        unsigned int flags = 0;
        unsigned int dataOffset = 0; // in the file
        unsigned int key = 0;
        std::string dataFilename; // the content's file name at the server, or the path name of model data
        std::vector<std::string> relatedFiles;
        std::vector<WaveBlock> waveBlocks;
    };

    // All entries of one type. The chunk offsets are for containers that have such chunks.
    struct _DataFileInfo {
        unsigned int state = 0;
        unsigned int entryChunkOffset = 0;
        unsigned int dataChunkOffset = 0;
        std::vector<EntryElement> entries;
    };
    using DataFileInfoMap = std::map<_ContType, _DataFileInfo>;

    // The number is the request that the file serves; 1 for the editor's own.
    ProjectFile(Data* data, unsigned int openMode, Server* server, unsigned int number, _ContSrvResult& result);
    ProjectFile(const char* path, unsigned int openMode, Server* server, unsigned int number, _ContSrvResult& result);

    // Append the entries with one of the numbers, with numbers from first to last, or with the number, which
    // may be ContentNumber_All. NothingThere when there are none.
    virtual _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type,
                                        std::set<unsigned int>& numbers);
    virtual _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int first,
                                        unsigned int last);
    virtual _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int number);
    virtual unsigned int getContentNumber(_ContType type, const char* name);
    // Registers those of the contents that the user may change; the factory's are everywhere.
    virtual _ContSrvResult saveContentData(_ContType type, const std::vector<_ContentInfo>& contents);

    // Each stores one entry of getEntryList at the server, under the entry's contentNumber.
    virtual _ContSrvResult extractDataFile(_ContType type, EntryElement& entry);
    virtual _ContSrvResult extractSystem(EntryElement& entry);
    virtual _ContSrvResult extractPerformance(EntryElement& entry);
    // source tells where the samples are.
    virtual _ContSrvResult extractWave(EntryElement& target, const EntryElement& source);
    // waveformNumbers: where waveforms went that the server has given another number.
    virtual _ContSrvResult extractVoice(EntryElement& entry,
                                        const std::map<unsigned int, unsigned int>& waveformNumbers);
    // For derived classes with model data of their own.
    virtual _ContSrvResult extractModelData(_ContType, EntryElement&) { return ContSrvResult_NotHandled; }
    virtual _ContSrvResult writeModelDataChunk(_ContType, const EntryElement&) { return ContSrvResult_NotHandled; }

    // Extracts the entries one by one and stops at the first failure. NothingThere when there are none. The list
    // of the type's contents is written once, at the end. An entry goes to its contentNumber, which the caller may
    // have changed. Waveforms come before the voices that play them, which then follow them to their new numbers.
    _ContSrvResult loadContentData(_ContType type, std::vector<EntryElement>& entries);
    // The size that a file tells in its first bytes, so that no other kind of file need be read whole. Nothing when it
    // is one; 0 when those bytes are damaged.
    static constexpr unsigned int HeaderSize = 64;
    static std::optional<unsigned int> announcedSize(std::span<const unsigned char> header);
    _ContSrvResult seekToData(const EntryElement& entry) { return seek(entry.dataOffset); }
    // Gives converted data of a sample voice, which has no data in the file, the name of its entry.
    _ContSrvResult setSampleVoiceName(const EntryElement& entry, Data* data);

protected:
    // Null, with the result set, when the file does not hold them.
    std::unique_ptr<Data> readEntryData(const EntryElement& entry);
    // Registers the entry and stores the data as its content.
    _ContSrvResult storeEntry(_ContType type, EntryElement& entry, std::unique_ptr<Data> data);
    // Registers an entry to be written. OpenedForReading when the file is.
    _ContSrvResult addEntry(_ContType type, const EntryElement& entry);
    bool hasEntries() const { return !m_dataFileInfos.empty(); }
    // Call it from the derived class's destructor, while writeModelDataChunk is still its own. After a failure
    // the data are empty, so that nobody keeps half a file.
    _ContSrvResult writeJSFCubeFile(const DataFileInfoMap& dataFileInfos);

    Server* getServer() { return m_server; }

    DataFileInfoMap m_dataFileInfos;
    bool m_usesUserVoice = false;

private:
    _ContSrvResult readContainer();
    _ContSrvResult writeEntry(_ContType type, const EntryElement& entry);
    _ContSrvResult writeEntryData(_ContType type, const EntryElement& entry);
    _ContSrvResult extractEntry(_ContType type, EntryElement& entry);
    _ContSrvResult extractEntries(_ContType type, std::vector<EntryElement>& entries);

    Server* m_server;
    std::map<unsigned int, unsigned int> m_waveformNumbers;
};

} // namespace ContSrv
