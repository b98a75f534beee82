#include "content_service/project_file.h"

#include <algorithm>

#include "content_service/catalogs/content_library.h"
#include "content_service/data_file.h"
#include "content_service/server.h"

namespace ContSrv {

namespace {

template <typename Wanted>
_ContSrvResult selectEntries(const ProjectFile::DataFileInfoMap& infos, _ContType type,
                             std::vector<ProjectFile::EntryElement>& selected, Wanted wanted)
{
    const auto info = infos.find(type);
    if (info == infos.end())
        return ContSrvResult_NothingThere;
    const std::size_t before = selected.size();
    for (const ProjectFile::EntryElement& entry : info->second.entries) {
        if (!wanted(entry.contentNumber))
            continue;
        selected.push_back(entry);
        selected.back().numberInFile = entry.contentNumber;
    }
    return selected.size() > before ? ContSrvResult_Success : ContSrvResult_NothingThere;
}

} // namespace

ProjectFile::ProjectFile(Data* data, unsigned int openMode, Server* server, unsigned int, _ContSrvResult& result)
    : MemFile(data, openMode), m_server(server)
{
    result = openMode == OpenMode_Write ? ContSrvResult_Success : readContainer();
}

ProjectFile::ProjectFile(const char* path, unsigned int openMode, Server* server, unsigned int, _ContSrvResult& result)
    : MemFile(path, openMode), m_server(server)
{
    if (openMode == OpenMode_Write)
        result = ContSrvResult_OpenedForWriting;
    else
        result = getResult() == ContSrvResult_Success ? readContainer() : getResult();
}

_ContSrvResult ProjectFile::getEntryList(std::vector<EntryElement>& entries, _ContType type,
                                         std::set<unsigned int>& numbers)
{
    return selectEntries(m_dataFileInfos, type, entries, [&](unsigned int number) { return numbers.contains(number); });
}

_ContSrvResult ProjectFile::getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int first,
                                         unsigned int last)
{
    return selectEntries(m_dataFileInfos, type, entries,
                         [=](unsigned int number) { return number >= first && number <= last; });
}

_ContSrvResult ProjectFile::getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int wanted)
{
    return selectEntries(m_dataFileInfos, type, entries,
                         [=](unsigned int number) { return number == wanted || wanted == ContentNumber_All; });
}

unsigned int ProjectFile::getContentNumber(_ContType type, const char* name)
{
    const auto info = m_dataFileInfos.find(type);
    if (info == m_dataFileInfos.end() || !name)
        return ContentNumber_Void;
    const auto entry = std::ranges::find(info->second.entries, name, &EntryElement::name);
    return entry == info->second.entries.end() ? ContentNumber_Void : entry->contentNumber;
}

_ContSrvResult ProjectFile::saveContentData(_ContType type, const std::vector<_ContentInfo>& contents)
{
    const std::string usersFolder = m_server->getWorkDirectory(type);
    for (const _ContentInfo& content : contents) {
        std::string path;
        if (m_server->getFilename(type, content.number, path) != ContSrvResult_Success
            || !path.starts_with(usersFolder))
            continue;
        EntryElement entry;
        entry.name = content.name;
        entry.contentNumber = content.number;
        entry.dataFilename = path.substr(usersFolder.size());
        if (const auto result = addEntry(type, entry); result != ContSrvResult_Success)
            return result;
    }
    return ContSrvResult_Success;
}

_ContSrvResult ProjectFile::addEntry(_ContType type, const EntryElement& entry)
{
    if (getOpenMode() == OpenMode_Read)
        return ContSrvResult_OpenedForReading;
    m_dataFileInfos[type].entries.push_back(entry);
    return ContSrvResult_Success;
}

_ContSrvResult ProjectFile::storeEntry(_ContType type, EntryElement& entry, std::unique_ptr<Data> data)
{
    ContentLibrary& library = *m_server->m_library;
    const auto before = library.findUserEntry(type, entry.contentNumber);
    if (const auto result = m_server->setEntryInformation(type, entry); result != ContSrvResult_Success)
        return result;
    const std::string path = m_server->getWorkDirectory(type) + entry.dataFilename;
    const auto stored = DataFile(path.c_str(), OpenMode_Write).closeData(data.release());
    if (stored != ContSrvResult_Success)
        library.restoreUserEntry(type, entry.contentNumber, before);
    return stored;
}

std::unique_ptr<Data> ProjectFile::readEntryData(const EntryElement& entry)
{
    if (seekToData(entry) != ContSrvResult_Success)
        return nullptr;
    if (entry.dataSize > getSize() - getPosition()) {
        setResult(ContSrvResult_ReadError);
        return nullptr;
    }
    auto data = std::make_unique<Data>(entry.dataSize, 0);
    data->setUsedSize(Data::HeaderSize + entry.dataSize);
    return read(data->getPayload(), entry.dataSize) == entry.dataSize ? std::move(data) : nullptr;
}

_ContSrvResult ProjectFile::extractDataFile(_ContType type, EntryElement& entry)
{
    if (entry.dataSize == 0)
        return ContSrvResult_Success;
    auto data = readEntryData(entry);
    return data ? storeEntry(type, entry, std::move(data)) : getResult();
}

_ContSrvResult ProjectFile::extractSystem(EntryElement& entry)
{
    return extractDataFile(ContType_System, entry);
}

_ContSrvResult ProjectFile::extractPerformance(EntryElement& entry)
{
    return extractDataFile(ContType_Performance, entry);
}

_ContSrvResult ProjectFile::extractWave(EntryElement& target, const EntryElement&)
{
    return extractDataFile(ContType_Waveform, target);
}

_ContSrvResult ProjectFile::extractVoice(EntryElement& entry,
                                         const std::map<unsigned int, unsigned int>& waveformNumbers)
{
    if (entry.dataSize == 0)
        return ContSrvResult_Success;
    auto data = readEntryData(entry);
    if (!data)
        return getResult();
    if (!waveformNumbers.empty())
        if (const auto result = m_server->remapVoiceWaveforms(data.get(), waveformNumbers);
            result != ContSrvResult_Success)
            return result;
    return storeEntry(ContType_Voice, entry, std::move(data));
}

_ContSrvResult ProjectFile::extractEntry(_ContType type, EntryElement& entry)
{
    switch (type) {
    case ContType_Performance:
        return extractPerformance(entry);
    case ContType_Voice:
        return extractVoice(entry, m_waveformNumbers);
    case ContType_System:
        return extractSystem(entry);
    case ContType_Waveform: {
        std::vector<EntryElement> samples;
        getEntryList(samples, ContType_WaveformData, entry.numberInFile);
        const auto result = extractWave(entry, samples.empty() ? EntryElement(entry) : samples.front());
        if (entry.contentNumber != entry.numberInFile)
            m_waveformNumbers[entry.numberInFile] = entry.contentNumber;
        return result;
    }
    default:
        return extractDataFile(type, entry);
    }
}

_ContSrvResult ProjectFile::extractEntries(_ContType type, std::vector<EntryElement>& entries)
{
    for (EntryElement& entry : entries)
        if (const auto result = extractEntry(type, entry); result != ContSrvResult_Success)
            return result;
    return entries.empty() ? ContSrvResult_NothingThere : ContSrvResult_Success;
}

_ContSrvResult ProjectFile::loadContentData(_ContType type, std::vector<EntryElement>& entries)
{
    if (!m_server)
        return ContSrvResult_NotOpen;
    ContentLibrary& library = *m_server->m_library;
    const TransferMark mark(&library);
    const bool postpones = library.postponeCatalogs();
    const auto extracted = extractEntries(type, entries);
    const auto written = postpones ? library.endPostponing() : ContSrvResult_Success;
    return extracted == ContSrvResult_Success ? written : extracted;
}

_ContSrvResult ProjectFile::setSampleVoiceName(const EntryElement& entry, Data* data)
{
    return entry.dataOffset == NoStoredData ? m_server->renameVoice(data, entry.name.c_str())
                                            : ContSrvResult_NothingThere;
}

} // namespace ContSrv
