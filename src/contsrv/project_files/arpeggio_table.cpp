#include "contsrv/project_files/arpeggio_table.h"

#include <cstring>
#include <iterator>

#include "contsrv/project_files/file_positions.h"

namespace ContSrv {

namespace {

constexpr unsigned int tableAddress = 0x8C6E1A48; // in the instrument's memory
constexpr unsigned int settingsSize = 53;

constexpr unsigned int categories[] = {13, 14, 15, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 17, 16};
constexpr unsigned int otherCategory = 17;

unsigned int offsetOf(unsigned int tableOffset, unsigned int pointer)
{
    return tableOffset + pointer - tableAddress;
}

_ContSrvResult copyPart(MemFile& file, unsigned int offset, unsigned int size, Data& target)
{
    if (seekTo(file, offset) != ContSrvResult_Success)
        return ContSrvResult_SeekError;
    const unsigned char* bytes = bytesAt(file, offset, size);
    if (!bytes)
        return ContSrvResult_ReadError;
    return target.write(&size, 1) == 1 && target.write(bytes, size) == size ? ContSrvResult_Success
                                                                            : ContSrvResult_WriteError;
}

} // namespace

_ContSrvResult readArpeggioPointers(MemFile& file, unsigned int tableOffset, unsigned int number,
                                    ArpeggioPointers& pointers)
{
    constexpr unsigned int recordSize = 20;
    if (seekTo(file, tableOffset + std::uint64_t{recordSize} * number) != ContSrvResult_Success)
        return ContSrvResult_SeekError;
    return file.read(pointers.tracks, 4) == 4 && file.read(&pointers.settings, 1) == 1 ? ContSrvResult_Success
                                                                                       : ContSrvResult_ReadError;
}

std::string readArpeggioName(MemFile& file, unsigned int tableOffset, const ArpeggioPointers& pointers)
{
    constexpr unsigned int nameStart = 3;
    constexpr unsigned int nameSize = 8;
    unsigned int category = otherCategory;
    std::string name;
    if (const auto* bytes = bytesAt(file, offsetOf(tableOffset, pointers.settings), nameStart + nameSize)) {
        if (bytes[0] < std::size(categories))
            category = categories[bytes[0]];
        const auto* text = reinterpret_cast<const char*>(bytes + nameStart);
        name.assign(text, strnlen(text, nameSize));
    }
    return std::to_string(category * 16 + 15) + ":" + name;
}

_ContSrvResult readArpeggio(MemFile& file, unsigned int tableOffset, unsigned int number, Data& arpeggio)
{
    ArpeggioPointers pointers;
    auto result = readArpeggioPointers(file, tableOffset, number, pointers);
    if (result != ContSrvResult_Success)
        return result;
    result = copyPart(file, offsetOf(tableOffset, pointers.settings), settingsSize, arpeggio);

    // A track ends where the next one begins. The last track ends where the settings begin.
    unsigned int end = pointers.settings;
    unsigned int sizes[4];
    for (int track = 3; track >= 0; --track) {
        const unsigned int start = pointers.tracks[track];
        sizes[track] = start ? end - start : 0;
        end = start ? start : end;
    }
    for (int track = 0; track < 4 && result == ContSrvResult_Success; ++track) {
        const unsigned int none = 0;
        if (sizes[track] > 0)
            result = copyPart(file, offsetOf(tableOffset, pointers.tracks[track]), sizes[track], arpeggio);
        else
            arpeggio.write(&none, 1);
    }
    return result;
}

} // namespace ContSrv
