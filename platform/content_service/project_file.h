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

// A file with many contents and the state of an editor. Opening it for reading reads the list of its entries. A file
// that is damaged, cut off or of a later version is refused. For writing, collect the entries, then call
// writeJSFCubeFile().
//
// An entry is a stored content, which is copied from and to the content server, or it is model data, which a derived
// class writes and reads. The path name of model data begins with "::".
class KV_API ProjectFile : public MemFile {
public:
    // The data offset of a sample voice: its data are not in the file, but made from its name.
    static constexpr unsigned int NoStoredData = 0xFFFFFFFF;

    struct EntryElement {
        std::string name;
        unsigned int contentNumber = 0;
        unsigned short word1 = 1000;
        unsigned short word2 = 1000;
        unsigned int dataSize = 0; // bytes
        // The content's number in the file. Unlike contentNumber, the caller may not change it; see loadContentData().
        unsigned int numberInFile = ContentNumber_Void;
        unsigned int flags = 0;
        unsigned int dataOffset = 0; // in the file
        unsigned int key = 0;
        std::string dataFilename; // the content's file name in the server's folder, or the path name of model data
        std::vector<std::string> relatedFiles;
        std::vector<WaveBlock> waveBlocks;
    };

    // All entries of one type. Only some kinds of files have the chunk offsets.
    struct _DataFileInfo {
        unsigned int state = 0;
        unsigned int entryChunkOffset = 0;
        unsigned int dataChunkOffset = 0;
        std::vector<EntryElement> entries;
    };
    using DataFileInfoMap = std::map<_ContType, _DataFileInfo>;

    // The number has no effect.
    ProjectFile(Data* data, unsigned int openMode, Server* server, unsigned int number, _ContSrvResult& result);
    ProjectFile(const char* path, unsigned int openMode, Server* server, unsigned int number, _ContSrvResult& result);

    // Append the entries with one of these numbers, with the numbers from first to last, or with one number, which may
    // be ContentNumber_All. NothingThere: there are none.
    virtual _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type,
                                        std::set<unsigned int>& numbers);
    virtual _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int first,
                                        unsigned int last);
    virtual _ContSrvResult getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int number);
    virtual unsigned int getContentNumber(_ContType type, const char* name);
    // Registers contents to be written. The factory's are left out, since every editor has them.
    virtual _ContSrvResult saveContentData(_ContType type, const std::vector<_ContentInfo>& contents);

    // Each of these functions stores one entry of getEntryList() at the server, under the entry's contentNumber.
    virtual _ContSrvResult extractDataFile(_ContType type, EntryElement& entry);
    virtual _ContSrvResult extractSystem(EntryElement& entry);
    virtual _ContSrvResult extractPerformance(EntryElement& entry);
    // source: the entry with the samples.
    virtual _ContSrvResult extractWave(EntryElement& target, const EntryElement& source);
    // waveformNumbers: the old and new numbers of waveforms that the server has stored under another number.
    virtual _ContSrvResult extractVoice(EntryElement& entry,
                                        const std::map<unsigned int, unsigned int>& waveformNumbers);
    // For derived classes with model data of their own.
    virtual _ContSrvResult extractModelData(_ContType, EntryElement&) { return ContSrvResult_NotHandled; }
    virtual _ContSrvResult writeModelDataChunk(_ContType, const EntryElement&) { return ContSrvResult_NotHandled; }

    // Extracts the entries one by one and stops at the first failure. NothingThere: there are no entries. The type's
    // catalog is written once, at the end. An entry is stored under its contentNumber, which the caller may have
    // changed. Load waveforms before voices, so that the voices get the waveforms' new numbers.
    _ContSrvResult loadContentData(_ContType type, std::vector<EntryElement>& entries);
    static constexpr unsigned int HeaderSize = 64;
    // Returns the size of a project file, as its first HeaderSize bytes tell it. Nothing: the file is of another kind
    // or version, so the caller need not read the rest. 0: these bytes are damaged.
    static std::optional<unsigned int> announcedSize(std::span<const unsigned char> header);
    _ContSrvResult seekToData(const EntryElement& entry) { return seek(entry.dataOffset); }
    // Gives the data of a sample voice the entry's name. NothingThere: the entry is no sample voice, and its data keep
    // their name.
    _ContSrvResult setSampleVoiceName(const EntryElement& entry, Data* data);

protected:
    // Null: the file doesn't contain the data. Also sets the result.
    std::unique_ptr<Data> readEntryData(const EntryElement& entry);
    // Registers the entry and stores the data as its content.
    _ContSrvResult storeEntry(_ContType type, EntryElement& entry, std::unique_ptr<Data> data);
    // Registers an entry to be written. OpenedForReading: the file can't be written.
    _ContSrvResult addEntry(_ContType type, const EntryElement& entry);
    bool hasEntries() const { return !m_dataFileInfos.empty(); }
    // Writes the file. Call it in the derived class's destructor, since this class can't call its writeModelDataChunk()
    // later. After a failure the data are empty, so that no half file is kept.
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
