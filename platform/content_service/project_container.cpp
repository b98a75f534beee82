#include <array>
#include <cstring>
#include <optional>

#include "content_service/catalogs/content_library.h"
#include "content_service/data_file.h"
#include "content_service/project_file.h"
#include "content_service/server.h"

// The form of a project file; numbers have 32 bits, most significant byte first:
//
//   0   model code, filled up with zeros
//   48  "JSFC"
//   52  version, size of the whole file, number of entries
//   64  each entry: type, content number, name, file or path name, data. Texts and data follow their size.
//   end checksum (CRC-32) of all bytes before it
namespace ContSrv {

namespace {

constexpr unsigned char modelCode[] = {'K', 'V', '1', 'P', 'F'};
constexpr unsigned char mark[] = {'J', 'S', 'F', 'C'};
constexpr unsigned int markPosition = 48;
constexpr unsigned int version = 1;
constexpr unsigned int versionPosition = 52;
constexpr unsigned int sizePosition = 56;
constexpr unsigned int countPosition = 60;
constexpr unsigned int checksumSize = 4;

// The checksum's remainder of each byte, if up to seven bytes follow it. So eight bytes can be taken at once.
constexpr auto remainders = [] {
    std::array<std::array<unsigned int, 256>, 8> tables{};
    for (unsigned int byte = 0; byte < 256; ++byte) {
        unsigned int value = byte;
        for (auto& table : tables) {
            for (int bit = 0; bit < 8; ++bit)
                value = value & 1 ? value >> 1 ^ 0xEDB88320 : value >> 1;
            table[byte] = value;
        }
    }
    return tables;
}();

unsigned int checksum(const unsigned char* bytes, unsigned int size)
{
    unsigned int sum = 0xFFFFFFFF;
    for (; size >= 8; size -= 8, bytes += 8) {
        unsigned int next = 0;
        for (int i = 0; i < 8; ++i)
            next ^= remainders[7 - i][(i < 4 ? sum >> 8 * i & 0xFF : 0) ^ bytes[i]];
        sum = next;
    }
    for (; size > 0; --size, ++bytes)
        sum = remainders[0][(sum ^ *bytes) & 0xFF] ^ sum >> 8;
    return ~sum;
}

bool isModelData(const ProjectFile::EntryElement& entry)
{
    return entry.dataFilename.starts_with("::");
}

bool writeText(MemFile& file, const std::string& text)
{
    const auto size = static_cast<unsigned int>(text.size());
    return file.write(&size, 1) == 1 && file.write(reinterpret_cast<const unsigned char*>(text.data()), size) == size;
}

// Reads a size. Returns nothing if fewer bytes than this follow in the file.
std::optional<unsigned int> readSize(MemFile& file, unsigned int end)
{
    unsigned int size;
    if (file.read(&size, 1) != 1 || file.getPosition() > end || size > end - file.getPosition())
        return std::nullopt;
    return size;
}

bool readText(MemFile& file, unsigned int end, std::string& text)
{
    const auto size = readSize(file, end);
    if (!size)
        return false;
    text.resize(*size);
    return file.read(reinterpret_cast<unsigned char*>(text.data()), *size) == *size;
}

} // namespace

std::optional<unsigned int> ProjectFile::announcedSize(std::span<const unsigned char> header)
{
    const auto number = [&](unsigned int position) {
        unsigned int value = 0;
        for (const unsigned char byte : header.subspan(position, sizeof(value)))
            value = value << 8 | byte;
        return value;
    };
    if (header.size() < sizeof(modelCode) || std::memcmp(header.data(), modelCode, sizeof(modelCode)) != 0)
        return std::nullopt;
    if (header.size() < HeaderSize || std::memcmp(&header[markPosition], mark, sizeof(mark)) != 0)
        return 0;
    return number(versionPosition) == version ? std::optional(number(sizePosition)) : std::nullopt;
}

_ContSrvResult ProjectFile::readContainer()
{
    const unsigned int size = announcedSize({getData()->getPayload(), getSize()}).value_or(0);
    unsigned int count, sum;
    if (size < HeaderSize + checksumSize || size > getSize() || seek(countPosition) != ContSrvResult_Success
        || read(&count, 1) != 1)
        return ContSrvResult_FormatError;

    const unsigned int end = size - checksumSize;
    if (seek(end) != ContSrvResult_Success || read(&sum, 1) != 1 || sum != checksum(getData()->getPayload(), end))
        return ContSrvResult_FormatError;

    DataFileInfoMap infos;
    seek(HeaderSize);
    for (unsigned int i = 0; i < count; ++i) {
        unsigned int type;
        EntryElement entry;
        if (read(&type, 1) != 1 || read(&entry.contentNumber, 1) != 1 || !readText(*this, end, entry.name)
            || !readText(*this, end, entry.dataFilename))
            return ContSrvResult_FormatError;
        const auto dataSize = readSize(*this, end);
        if (!dataSize)
            return ContSrvResult_FormatError;
        entry.dataSize = *dataSize;
        entry.dataOffset = getPosition();
        skip(entry.dataSize);
        infos[static_cast<_ContType>(type)].entries.push_back(std::move(entry));
    }
    m_dataFileInfos = std::move(infos);
    return ContSrvResult_Success;
}

_ContSrvResult ProjectFile::writeEntryData(_ContType type, const EntryElement& entry)
{
    if (isModelData(entry))
        return writeModelDataChunk(type, entry);
    const std::string path = m_server->getWorkDirectory(type) + entry.dataFilename;
    const std::unique_ptr<Data> content(DataFile(path.c_str(), OpenMode_Read).openData());
    if (!content)
        return ContSrvResult_ReadError;
    write(content->getPayload(), content->getSize());
    return getResult();
}

_ContSrvResult ProjectFile::writeEntry(_ContType type, const EntryElement& entry)
{
    const unsigned int head[] = {static_cast<unsigned int>(type), entry.contentNumber};
    const unsigned int unknownSize = 0;
    if (write(head, 2) != 2 || !writeText(*this, entry.name) || !writeText(*this, entry.dataFilename)
        || write(&unknownSize, 1) != 1)
        return ContSrvResult_WriteError;
    const unsigned int start = getPosition();
    if (const auto result = writeEntryData(type, entry); result != ContSrvResult_Success)
        return result;

    const unsigned int size = getSize() - start;
    seek(start - sizeof(size));
    write(&size, 1);
    return seek(getSize());
}

_ContSrvResult ProjectFile::writeJSFCubeFile(const DataFileInfoMap& infos)
{
    if (getOpenMode() == OpenMode_Read)
        return ContSrvResult_OpenedForReading;
    const TransferMark transfer(m_server ? m_server->m_library.get() : nullptr);
    getData()->clear();
    unsigned int count = 0;
    for (const auto& [type, info] : infos)
        count += static_cast<unsigned int>(info.entries.size());
    const unsigned char filler[markPosition - sizeof(modelCode)] = {};
    const unsigned int head[] = {version, 0, count};
    write(modelCode, sizeof(modelCode));
    write(filler, sizeof(filler));
    write(mark, sizeof(mark));
    write(head, 3);

    for (const auto& [type, info] : infos) {
        for (const EntryElement& entry : info.entries) {
            if (const auto result = writeEntry(type, entry); result != ContSrvResult_Success) {
                getData()->clear();
                return result;
            }
        }
    }

    const unsigned int end = getSize();
    const unsigned int size = end + checksumSize;
    seek(sizePosition);
    write(&size, 1);
    seek(end);
    const unsigned int sum = checksum(getData()->getPayload(), end);
    write(&sum, 1);
    return seek(0);
}

} // namespace ContSrv
