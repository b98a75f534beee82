#include "contsrv/project_files/chunk_kinds.h"

#include <algorithm>
#include <cstring>

namespace ContSrv {

_ContType typeOfChunk(const unsigned char* identifier)
{
    const auto* kind = std::ranges::find_if(
        chunkKinds, [=](const ChunkKind& one) { return std::memcmp(one.name, identifier + 1, 3) == 0; });
    const bool isKnown = (identifier[0] == 'E' || identifier[0] == 'D') && kind != std::end(chunkKinds);
    return isKnown ? kind->type : ContType_Void;
}

bool isChunk(const unsigned char* identifier, char letter, _ContType type)
{
    return identifier[0] == letter && typeOfChunk(identifier) == type;
}

} // namespace ContSrv
