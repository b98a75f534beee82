#include <algorithm>
#include <utility>

#include "content_service/server.h"
#include "contsrv/conversion/categories.h"
#include "contsrv/conversion/names.h"
#include "contsrv/project_files/arpeggio_table.h"
#include "contsrv/project_files/chunk_kinds.h"
#include "contsrv/project_files/contents_table.h"
#include "contsrv/project_files/file_positions.h"

namespace ContSrv {

namespace {

constexpr unsigned int headSize = 32; // of a chunk, an item and a reference
constexpr unsigned int categoryOffset = 12;

std::string categoryCode(Category category)
{
    return std::to_string(category.main * 16 + category.sub) + ":";
}

void relate(ProjectFile::EntryElement& entry, const ProjectFile::EntryElement* item)
{
    if (item && !item->dataFilename.empty())
        entry.relatedFiles.push_back(item->dataFilename);
}

// The samples of "Songs.P7A" are in "Songs.P8A". Returns an empty path if the name is of another form.
std::string samplesPath(std::string path)
{
    const auto end = std::max(path.rfind(".P7") + 1, path.rfind(".p7") + 1);
    if (end == 0 || path.find('/', end) != std::string::npos)
        return {};
    path[end + 1] = '8';
    return path;
}

} // namespace

_ContSrvResult ContentsTable::readData(_ContType type, Info& info)
{
    switch (static_cast<int>(type)) {
    case ContType_Multi: // readSystem() reads the multis
    case ContType_WaveformData:
        return ContSrvResult_Success;
    case ContType_Waveform:
        return readWaveforms(info);
    case ContType_Arpeggio:
        return readArpeggios(info);
    case ContType_System:
        return readSystem(info);
    case CordaType::PatternSampleVoice:
    case CordaType::SongSampleVoice:
        return readSampleVoices(type, info);
    default:
        return readItems(type, info);
    }
}

_ContSrvResult ContentsTable::enterDataChunk(_ContType type, const Info& info)
{
    unsigned char identifier[4];
    if (seekTo(m_file, info.dataChunkOffset) != ContSrvResult_Success)
        return ContSrvResult_SeekError;
    if (m_file.read(identifier, 4) != 4)
        return ContSrvResult_ReadError;
    return isChunk(identifier, 'D', type) ? skipBytes(m_file, headSize - 4) : ContSrvResult_FormatError;
}

_ContSrvResult ContentsTable::readItemHeader(const Info& info, unsigned int expectedKey, ItemHeader& header)
{
    unsigned int fields[3]; // key, number of references, offset of the data in the chunk
    if (m_file.read(fields, 3) != 3)
        return ContSrvResult_ReadError;
    if (fields[0] != expectedKey)
        return ContSrvResult_FormatError;
    header.referenceCount = fields[1];
    header.dataOffset = std::uint64_t{info.dataChunkOffset} + fields[2];
    return skipBytes(m_file, headSize - sizeof(fields));
}

_ContSrvResult ContentsTable::readItems(_ContType type, Info& info)
{
    constexpr unsigned int mixingHeadSize = 184;
    auto result = enterDataChunk(type, info);
    for (EntryElement& entry : info.entries) {
        if (result != ContSrvResult_Success)
            return result;
        if (entry.dataSize == 0) {
            result = skipBytes(m_file, headSize);
            continue;
        }
        ItemHeader header;
        result = readItemHeader(info, entry.key, header);
        if (result != ContSrvResult_Success)
            return result;
        entry.dataOffset = toEntryOffset(m_file, header.dataOffset);
        if (type == ContType_Voice) {
            entry.name = makeVoiceName(entry);
            result = readReferences(header.referenceCount, entry);
            continue;
        }
        result = skipBytes(m_file, std::uint64_t{headSize} * header.referenceCount);
        if (type == CordaType::DrumVoice || type == CordaType::MixingVoice) {
            entry.name = makeVoiceName(entry);
        } else if (type == ContType_Performance) {
            entry.name = makePerformanceName(entry);
        } else if (type == ContType_PatternMixing || type == ContType_SongMixing) {
            entry.dataOffset = toEntryOffset(m_file, header.dataOffset + mixingHeadSize);
            entry.dataSize -= std::min(entry.dataSize, mixingHeadSize);
        }
    }
    std::erase_if(info.entries, [](const EntryElement& entry) { return entry.dataSize == 0; });
    return result;
}

std::string ContentsTable::makeVoiceName(const EntryElement& voice)
{
    const auto* category = bytesAt(m_file, std::uint64_t{voice.dataOffset} + categoryOffset, 2);
    return categoryCode(category ? voiceCategory(category[0], category[1]) : voiceCategory(0, 0)) + "256:" + voice.name;
}

std::string ContentsTable::makePerformanceName(const EntryElement& performance)
{
    const auto* category = bytesAt(m_file, std::uint64_t{performance.dataOffset} + categoryOffset, 1);
    return categoryCode(performanceCategory(category ? *category : 0)) + performance.name;
}

// Notes the files of the waveforms and arpeggios that the voice uses.
_ContSrvResult ContentsTable::readReferences(unsigned int count, EntryElement& voice)
{
    for (; count > 0; --count) {
        unsigned char identifier[4];
        unsigned int place[2]; // key and position in the list
        if (m_file.read(identifier, 4) != 4 || m_file.read(place, 2) != 2)
            return ContSrvResult_ReadError;
        relate(voice, findItem(typeOfChunk(identifier), place[0], place[1]));
        if (const auto result = skipBytes(m_file, headSize - 12); result != ContSrvResult_Success)
            return result;
    }
    return ContSrvResult_Success;
}

const ContentsTable::EntryElement* ContentsTable::findItem(_ContType type, unsigned int key, unsigned int position)
{
    const auto info = infos.find(type);
    if (info == infos.end())
        return nullptr;
    const auto& entries = info->second.entries;
    if (position < entries.size() && entries[position].key == key)
        return &entries[position];

    if (m_itemsByKey.empty())
        for (const auto& [itemType, list] : infos)
            for (const EntryElement& entry : list.entries)
                m_itemsByKey.try_emplace({itemType, entry.key}, &entry);
    const auto item = m_itemsByKey.find({type, key});
    return item == m_itemsByKey.end() ? nullptr : item->second;
}

// The data of a song or pattern have a list of 128 places, each with the number of a waveform.
_ContSrvResult ContentsTable::readSampleVoices(_ContType type, Info& info)
{
    constexpr unsigned int voiceSum = 128;
    constexpr unsigned int listSum = 64; // voices of later lists would have no number
    constexpr unsigned short none = 0xFFFF;
    const unsigned int firstNumber = type == CordaType::PatternSampleVoice ? 0x3FC000 : 0x3F8000;
    if (const auto result = enterDataChunk(type, info); result != ContSrvResult_Success)
        return result;
    if (info.entries.size() > listSum)
        return ContSrvResult_FormatError;

    std::map<unsigned int, const EntryElement*> waveformsByNumber;
    if (const auto list = infos.find(ContType_Waveform); list != infos.end())
        for (const EntryElement& waveform : list->second.entries)
            waveformsByNumber.try_emplace(waveform.contentNumber, &waveform);

    unsigned int position = m_file.getPosition();
    for (const EntryElement& owner : std::exchange(info.entries, {})) {
        ItemHeader header;
        unsigned short numbers[voiceSum];
        if (const auto result = readItemHeader(info, owner.key, header); result != ContSrvResult_Success)
            return result;
        position += headSize;
        if (owner.contentNumber >= listSum)
            return ContSrvResult_FormatError;
        if (seekTo(m_file, header.dataOffset) != ContSrvResult_Success)
            return ContSrvResult_SeekError;
        if (m_file.read(numbers, voiceSum) != voiceSum)
            return ContSrvResult_ReadError;
        for (unsigned int i = 0; i < voiceSum; ++i) {
            if (numbers[i] == none)
                continue;
            const unsigned int number = numbers[i] + 1u;
            const auto waveform = waveformsByNumber.find(number);
            const bool isInFile = waveform != waveformsByNumber.end();
            EntryElement voice = makeEntry(type, firstNumber + owner.contentNumber * 256 + i,
                                           isInFile ? waveform->second->name : m_server.getSampleVoiceName(number));
            voice.dataOffset = ProjectFile::NoStoredData;
            voice.key = number;
            relate(voice, isInFile ? waveform->second : nullptr);
            info.entries.push_back(std::move(voice));
        }
        m_file.seek(position);
    }
    return ContSrvResult_Success;
}

_ContSrvResult ContentsTable::readArpeggios(Info& info)
{
    info.entries.clear();
    if (const auto result = enterDataChunk(ContType_Arpeggio, info); result != ContSrvResult_Success)
        return result;
    if (const auto result = skipBytes(m_file, headSize); result != ContSrvResult_Success)
        return result;
    const unsigned int table = m_file.getPosition();
    for (unsigned int number = 0; number < ArpeggioSum; ++number) {
        ArpeggioPointers pointers;
        if (const auto result = readArpeggioPointers(m_file, table, number, pointers); result != ContSrvResult_Success)
            return result;
        if (!pointers.isUsed())
            continue;
        EntryElement entry = makeEntry(ContType_Arpeggio, number, readArpeggioName(m_file, table, pointers));
        entry.dataOffset = ArpeggioInTable;
        entry.key = table;
        info.entries.push_back(std::move(entry));
    }
    return ContSrvResult_Success;
}

// The mixings follow the system's settings.
_ContSrvResult ContentsTable::readSystem(Info& info)
{
    constexpr unsigned int systemSize = 3095;
    constexpr unsigned int mixingSum = 32;
    constexpr unsigned int mixingSize = 1507;
    constexpr unsigned int nameSize = 10;
    if (const auto result = enterDataChunk(ContType_System, info); result != ContSrvResult_Success)
        return result;
    if (info.entries.empty())
        return ContSrvResult_FormatError;
    EntryElement& system = info.entries.front();
    ItemHeader header;
    if (const auto result = readItemHeader(info, system.key, header); result != ContSrvResult_Success)
        return result;
    if (const auto result = skipBytes(m_file, std::uint64_t{headSize} * header.referenceCount + systemSize);
        result != ContSrvResult_Success)
        return result;
    system.dataOffset = toEntryOffset(m_file, header.dataOffset);
    system.dataSize = systemSize;

    Info mixings = {0, info.entryChunkOffset, info.dataChunkOffset, {}};
    for (unsigned int number = 0; number < mixingSum; ++number) {
        unsigned char field[nameSize + 1];
        if (m_file.read(field, nameSize) != nameSize)
            return ContSrvResult_ReadError;
        if (const auto result = skipBytes(m_file, mixingSize - nameSize); result != ContSrvResult_Success)
            return result;
        auto* name = reinterpret_cast<char*>(field);
        trimName(name, nameSize);
        EntryElement mixing = makeEntry(ContType_Multi, number, name);
        mixing.dataOffset = toEntryOffset(m_file, header.dataOffset + systemSize + std::uint64_t{mixingSize} * number);
        mixing.dataSize = mixingSize;
        mixings.entries.push_back(std::move(mixing));
    }
    infos.try_emplace(ContType_Multi, std::move(mixings));
    return ContSrvResult_Success;
}

_ContSrvResult ContentsTable::readWaveforms(Info& info)
{
    const std::string path = samplesPath(m_path);
    if (info.entries.empty() || path.empty())
        return ContSrvResult_Success;
    _ContSrvResult result;
    waveforms = std::make_unique<CordaWaveformFile>(path.c_str(), OpenMode_Read, result);
    if (result == ContSrvResult_Success)
        result = enterDataChunk(ContType_Waveform, info);

    Info samples = info;
    std::uint64_t blockSum = 0; // at most as many as the file has room for
    for (std::size_t i = 0; i < info.entries.size() && result == ContSrvResult_Success; ++i) {
        ItemHeader header;
        unsigned int wave;
        result = readItemHeader(info, info.entries[i].key, header);
        if (result != ContSrvResult_Success)
            return result;
        if (m_file.read(&wave, 1) != 1)
            return ContSrvResult_ReadError;
        result = skipBytes(m_file, headSize - sizeof(wave));
        if (result == ContSrvResult_Success)
            result = waveforms->readWaveInfo(wave, samples.entries[i]);
        blockSum += samples.entries[i].waveBlocks.size();
        if (blockSum * CordaWaveformFile::BlockHeadSize > static_cast<std::uint64_t>(waveforms->getSize()))
            return ContSrvResult_FormatError;
        info.entries[i].dataOffset = samples.entries[i].dataOffset;
        info.entries[i].dataSize = samples.entries[i].dataSize;
    }
    if (result == ContSrvResult_Success)
        infos.try_emplace(ContType_WaveformData, std::move(samples));
    return result;
}

} // namespace ContSrv
