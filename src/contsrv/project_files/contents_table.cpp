#include "contsrv/project_files/contents_table.h"

#include <algorithm>
#include <cstring>

#include "content_service/server.h"
#include "contsrv/conversion/names.h"
#include "contsrv/project_files/chunk_kinds.h"
#include "contsrv/project_files/file_positions.h"

namespace ContSrv {

namespace {

constexpr unsigned int directoryOffset = 128;
constexpr unsigned int recordSize = 32;

// Returns the number that the content has in this device.
unsigned int toContentNumber(_ContType type, unsigned int number)
{
    const unsigned int program = number & 0x7F;
    switch (static_cast<int>(type)) {
    case ContType_Voice:
        return (number < 0x90000 ? 0x3F0800 : 0x3F0900) + program;
    case CordaType::DrumVoice:
        return 0x3F2800 + program;
    case CordaType::MixingVoice:
        return (number < 0x1000000 ? 0x3F8080 : 0x3FC080) + (number & 0x3F7F);
    case ContType_Performance:
        return number >= 0x410000 ? 128 + program : number >= 0x400000 ? program : number;
    case ContType_Waveform:
        return number + 1;
    default:
        return number;
    }
}

std::string makeName(_ContType type, const unsigned char* field)
{
    constexpr unsigned int fieldSize = 16;
    const unsigned int start = type == ContType_Waveform ? 4 : 0;
    char name[fieldSize + 1];
    std::memcpy(name, field, fieldSize);
    trimName(name + start, fieldSize - start);
    return name + start;
}

} // namespace

ContentsTable::ContentsTable(MemFile& file, Server& server, const std::string& path)
    : m_file(file), m_server(server), m_path(path)
{
}

_ContSrvResult ContentsTable::read()
{
    if (const auto result = readModel(); result != ContSrvResult_Success)
        return result;
    readDirectory();
    for (auto& [type, info] : infos)
        if (const auto result = readEntries(type, info); result != ContSrvResult_Success)
            return result;
    for (auto& [type, info] : infos)
        if (const auto result = readData(type, info); result != ContSrvResult_Success)
            return result;
    const auto sumOf = [this](_ContType type) { return infos.contains(type) ? infos[type].entries.size() : 0; };
    return sumOf(ContType_Waveform) == sumOf(ContType_WaveformData) ? ContSrvResult_Success : ContSrvResult_FormatError;
}

_ContSrvResult ContentsTable::readModel()
{
    constexpr unsigned int markOffset = 48;
    constexpr const char* modelCodes[] = {"Z1419", "Z1462", " 3K94"};
    constexpr unsigned int codeSize = 5;
    unsigned char code[codeSize], mark[4];
    if (m_file.seek(0) != ContSrvResult_Success)
        return ContSrvResult_SeekError;
    if (m_file.read(code, codeSize) != codeSize)
        return ContSrvResult_ReadError;
    const auto isCode = [&](const char* one) { return std::memcmp(one, code, codeSize) == 0; };
    if (std::ranges::none_of(modelCodes, isCode))
        return ContSrvResult_FormatError;
    hasAlternateSystem = isCode(modelCodes[2]);

    if (m_file.seek(markOffset) != ContSrvResult_Success)
        return ContSrvResult_SeekError;
    if (m_file.read(mark, sizeof(mark)) != sizeof(mark))
        return ContSrvResult_ReadError;
    return std::memcmp(mark, "JSFC", sizeof(mark)) == 0 ? ContSrvResult_Success : ContSrvResult_FormatError;
}

void ContentsTable::readDirectory()
{
    constexpr unsigned int directorySize = 48 * 8;
    if (!bytesAt(m_file, directoryOffset, directorySize))
        return;
    m_file.seek(directoryOffset);
    std::map<_ContType, int> chunks; // bit 0: it has entries, bit 1: it has data
    while (m_file.getPosition() < directoryOffset + directorySize) {
        unsigned char identifier[4];
        unsigned int offset;
        m_file.read(identifier, 4);
        m_file.read(&offset, 1);
        if (identifier[0] == 0)
            break;
        const _ContType type = typeOfChunk(identifier);
        if (type == ContType_Void)
            continue;
        const bool isData = identifier[0] == 'D';
        (isData ? infos[type].dataChunkOffset : infos[type].entryChunkOffset) = offset;
        chunks[type] |= isData ? 2 : 1;
    }
    std::erase_if(infos, [&](const auto& info) { return chunks[info.first] != 3; });
}

_ContSrvResult ContentsTable::readEntries(_ContType type, Info& info)
{
    unsigned char identifier[4];
    unsigned int length;
    if (seekTo(m_file, info.entryChunkOffset) != ContSrvResult_Success)
        return ContSrvResult_SeekError;
    if (m_file.read(identifier, 4) != 4)
        return ContSrvResult_ReadError;
    if (!isChunk(identifier, 'E', type))
        return ContSrvResult_FormatError;
    if (m_file.read(&length, 1) != 1)
        return ContSrvResult_ReadError;

    const unsigned int listSize = length > recordSize ? length - recordSize : 0;
    if (!bytesAt(m_file, std::uint64_t{info.entryChunkOffset} + recordSize, listSize))
        return ContSrvResult_Success; // there are no entries
    m_entryBytes += listSize;
    if (m_entryBytes > m_file.getSize())
        return ContSrvResult_FormatError; // only overlapping lists can be longer than the file

    m_file.seek(info.entryChunkOffset + recordSize);
    for (unsigned int i = 0; i < listSize / recordSize; ++i) {
        unsigned char name[16];
        unsigned int number, size, offset, key;
        m_file.read(name, sizeof(name));
        for (unsigned int* value : {&number, &size, &offset, &key})
            m_file.read(value, 1);
        EntryElement entry = makeEntry(type, toContentNumber(type, number), makeName(type, name));
        entry.dataSize = size;
        entry.dataOffset = toEntryOffset(m_file, std::uint64_t{info.dataChunkOffset} + offset);
        entry.key = key;
        info.entries.push_back(std::move(entry));
    }
    return ContSrvResult_Success;
}

ContentsTable::EntryElement ContentsTable::makeEntry(_ContType type, unsigned int number, std::string name)
{
    EntryElement entry;
    entry.name = std::move(name);
    entry.contentNumber = number;
    m_server.createDataFilename(type, number, entry.dataFilename);
    return entry;
}

} // namespace ContSrv
