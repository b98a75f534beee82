#pragma once

#include <algorithm>

namespace ContSrv {

struct Endian {
    // Reverses the bytes of each of the elements.
    static void reverse(void* elements, unsigned int elementSize, unsigned int count = 1)
    {
        auto* bytes = static_cast<unsigned char*>(elements);
        for (; count > 0; --count, bytes += elementSize)
            std::reverse(bytes, bytes + elementSize);
    }
};

} // namespace ContSrv
