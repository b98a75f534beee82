#pragma once

#include <algorithm>
#include <cstdint>

#include "content_service/mem_file.h"

// Offsets and sizes that a file names are added up in 64 bits and compared with the file, so that none wraps.
namespace ContSrv {

inline _ContSrvResult seekTo(MemFile& file, std::uint64_t offset)
{
    return offset <= file.getSize() ? file.seek(static_cast<unsigned int>(offset)) : ContSrvResult_SeekError;
}

inline _ContSrvResult skipBytes(MemFile& file, std::uint64_t count)
{
    return seekTo(file, file.getPosition() + count);
}

// Null when the file ends before them. The file's position stays.
inline const unsigned char* bytesAt(MemFile& file, std::uint64_t offset, std::uint64_t count)
{
    return offset + count <= file.getSize() ? file.getData()->getPayload() + offset : nullptr;
}

// The offset that an entry keeps. Behind the file's end nothing can be read, whatever the offset was.
inline unsigned int toEntryOffset(MemFile& file, std::uint64_t offset)
{
    return static_cast<unsigned int>(std::min<std::uint64_t>(offset, file.getSize()));
}

} // namespace ContSrv
