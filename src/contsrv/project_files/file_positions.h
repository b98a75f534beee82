#pragma once

#include <algorithm>
#include <cstdint>

#include "content_service/mem_file.h"

// Offsets and sizes from a file are added up in 64 bits and compared with the file's size, so that no sum wraps around.
namespace ContSrv {

inline _ContSrvResult seekTo(MemFile& file, std::uint64_t offset)
{
    return offset <= file.getSize() ? file.seek(static_cast<unsigned int>(offset)) : ContSrvResult_SeekError;
}

inline _ContSrvResult skipBytes(MemFile& file, std::uint64_t count)
{
    return seekTo(file, file.getPosition() + count);
}

// Null if the file ends before these bytes. The file's position doesn't change.
inline const unsigned char* bytesAt(MemFile& file, std::uint64_t offset, std::uint64_t count)
{
    return offset + count <= file.getSize() ? file.getData()->getPayload() + offset : nullptr;
}

// Returns the offset as an entry stores it. An offset behind the file's end becomes that end, where nothing can be
// read.
inline unsigned int toEntryOffset(MemFile& file, std::uint64_t offset)
{
    return static_cast<unsigned int>(std::min<std::uint64_t>(offset, file.getSize()));
}

} // namespace ContSrv
