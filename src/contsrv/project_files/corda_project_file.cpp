#include "contsrv/project_files/corda_project_file.h"

#include "content_service/server.h"
#include "contsrv/project_files/arpeggio_table.h"
#include "contsrv/project_files/contents_table.h"
#include "contsrv/project_files/voice_types.h"
#include "system_service/debug.h"

namespace ContSrv {

namespace {

// Calls select(type). For voices, it also calls it for all their kinds.
template <typename Select> _ContSrvResult selectAllKinds(_ContType type, Select select)
{
    _ContSrvResult result = select(type);
    if (type == ContType_Voice)
        for (const _ContType kind : CordaType::voices)
            if (select(kind) == ContSrvResult_Success)
                result = ContSrvResult_Success;
    return result;
}

// Writes the true number of records. The stored number includes blocks that belong to no keybank.
void countRecords(Data& keybanks, std::vector<WaveBlock>& blocks)
{
    constexpr unsigned int recordSize = 64;
    const auto recordSum = static_cast<unsigned short>((keybanks.getSize() - sizeof(unsigned short)) / recordSize);
    keybanks.seekPayload(0);
    keybanks.write(&recordSum, 1);
    keybanks.seekPayload(0);
    blocks.resize(recordSum);
}

} // namespace

CordaProjectFile::CordaProjectFile(Data* data, unsigned int openMode, Server* server, unsigned int number,
                                   _ContSrvResult& result)
    : ProjectFile(data, openMode, server, number, result)
{
    result = readTable({});
}

CordaProjectFile::CordaProjectFile(const char* path, unsigned int openMode, Server* server, unsigned int number,
                                   _ContSrvResult& result)
    : ProjectFile(path, openMode, server, number, result)
{
    result = readTable(path);
}

_ContSrvResult CordaProjectFile::readTable(const std::string& path)
{
    if (getOpenMode() == OpenMode_Write)
        return ContSrvResult_OpenedForWriting;
    ContentsTable table(*this, *getServer(), path);
    const auto result = table.read();
    m_dataFileInfos = std::move(table.infos);
    m_hasAlternateSystem = table.hasAlternateSystem;
    m_waveforms = std::move(table.waveforms);
    return result;
}

_ContSrvResult CordaProjectFile::getEntryList(std::vector<EntryElement>& entries, _ContType type,
                                              std::set<unsigned int>& numbers)
{
    return selectAllKinds(type, [&](_ContType kind) { return ProjectFile::getEntryList(entries, kind, numbers); });
}

_ContSrvResult CordaProjectFile::getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int first,
                                              unsigned int last)
{
    return selectAllKinds(type, [&](_ContType kind) { return ProjectFile::getEntryList(entries, kind, first, last); });
}

_ContSrvResult CordaProjectFile::getEntryList(std::vector<EntryElement>& entries, _ContType type, unsigned int number)
{
    return selectAllKinds(type, [&](_ContType kind) { return ProjectFile::getEntryList(entries, kind, number); });
}

unsigned int CordaProjectFile::getContentNumber(_ContType type, const char* name)
{
    unsigned int number = ProjectFile::getContentNumber(type, name);
    if (type == ContType_Voice)
        for (const _ContType kind : CordaType::voices)
            if (number == ContentNumber_Void)
                number = ProjectFile::getContentNumber(kind, name);
    return number;
}

_ContType CordaProjectFile::getVoiceType(unsigned int contentNumber)
{
    if (contentNumber >= 0x3F2800 && contentNumber <= 0x3F281F)
        return CordaType::DrumVoice;
    if (contentNumber < 0x3F8000 || contentNumber > 0x3FFFFF)
        return ContType_Voice;
    if (contentNumber & 0x80)
        return CordaType::MixingVoice;
    return contentNumber < 0x3FC000 ? CordaType::SongSampleVoice : CordaType::PatternSampleVoice;
}

Data* CordaProjectFile::makeSampleVoiceData(const EntryElement& entry)
{
    const auto waveform = static_cast<unsigned short>(entry.key);
    const auto nameSize = static_cast<unsigned int>(entry.name.size()) + 1;
    auto data = std::make_unique<Data>(sizeof(waveform) + sizeof(nameSize) + nameSize, 0);
    if (data->write(&waveform, 1) != 1 || data->write(&nameSize, 1) != 1
        || data->write(reinterpret_cast<const unsigned char*>(entry.name.c_str()), nameSize) != nameSize) {
        setResult(ContSrvResult_WriteError);
        return nullptr;
    }
    data->seekPayload(0);
    return data.release();
}

_ContSrvResult CordaProjectFile::storeConverted(_ContType type, EntryElement& entry, std::unique_ptr<Data> converted)
{
    // Some contents are empty after their conversion, because this device has nothing like them.
    return converted->getSize() > 0 ? storeEntry(CordaType::toStoredType(type), entry, std::move(converted))
                                    : ContSrvResult_Success;
}

_ContSrvResult CordaProjectFile::extractDataFile(_ContType type, EntryElement& entry)
{
    std::unique_ptr<Data> source;
    if (entry.dataOffset == ArpeggioInTable) {
        source = std::make_unique<Data>();
        const auto result = readArpeggio(*this, entry.key, entry.numberInFile, *source);
        if (result != ContSrvResult_Success)
            return result;
        source->seekPayload(0);
    } else if (entry.dataSize == 0) {
        return ContSrvResult_Success;
    } else {
        source = readEntryData(entry);
    }
    if (!source)
        return getResult();

    auto converted = std::make_unique<Data>();
    const auto result = m_hasAlternateSystem
                            ? getServer()->convertContentAlternateSystem(type, source.get(), converted.get())
                            : getServer()->convertContent(type, source.get(), converted.get());
    return result == ContSrvResult_Success ? storeConverted(type, entry, std::move(converted)) : result;
}

_ContSrvResult CordaProjectFile::extractPerformance(EntryElement& entry)
{
    const auto source = readEntryData(entry);
    if (!source)
        return getResult();
    auto converted = std::make_unique<Data>();
    const auto result = getServer()->convertContent(ContType_Performance, source.get(), converted.get());
    if (result != ContSrvResult_Success)
        return result;
    m_usesUserVoice = m_usesUserVoice || getServer()->usesUserVoice(converted.get());
    return storeConverted(ContType_Performance, entry, std::move(converted));
}

_ContSrvResult CordaProjectFile::extractVoice(EntryElement& entry,
                                              const std::map<unsigned int, unsigned int>& waveformNumbers)
{
    const bool isSample = entry.dataOffset == NoStoredData;
    if (!isSample && entry.dataSize == 0)
        return ContSrvResult_Success;
    const std::unique_ptr<Data> source(isSample ? makeSampleVoiceData(entry) : readEntryData(entry).release());
    if (!source)
        return getResult();

    auto converted = std::make_unique<Data>();
    auto result = getServer()->convertContent(getVoiceType(entry.numberInFile), source.get(), converted.get());
    if (result == ContSrvResult_Success)
        result = getServer()->remapVoiceWaveforms(converted.get(), waveformNumbers);
    if (result != ContSrvResult_Success)
        return result;
    setSampleVoiceName(entry, converted.get());
    return storeConverted(ContType_Voice, entry, std::move(converted));
}

_ContSrvResult CordaProjectFile::extractWave(EntryElement& target, const EntryElement& source)
{
    const auto result = m_waveforms ? convertWave(target, source) : ContSrvResult_NotOpen;
    if (result != ContSrvResult_NotOpen)
        UDebug::dumpDummy("CordaProjectFile::extractWave %s res = %d\n", source.name.c_str(), result);
    return result;
}

_ContSrvResult CordaProjectFile::convertWave(EntryElement& target, const EntryElement& source)
{
    Data keybanks;
    auto result = m_waveforms->readWaveData(source, getServer(), &keybanks);
    if (result != ContSrvResult_Success)
        return result;
    std::vector<WaveBlock> blocks = source.waveBlocks;
    countRecords(keybanks, blocks);

    auto waveform = std::make_unique<WaveformData>();
    result = getServer()->convertWaveform(&keybanks, waveform.get());
    if (result == ContSrvResult_Success)
        result = getServer()->setKeybankWaveAddresses(waveform.get(), blocks);
    return result == ContSrvResult_Success ? storeEntry(ContType_Waveform, target, std::move(waveform)) : result;
}

} // namespace ContSrv
