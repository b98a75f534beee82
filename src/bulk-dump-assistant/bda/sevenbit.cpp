/*
 * Packs bytes into seven-bit codes and back: {0x80, 0x01} becomes {0x40, 0x00, 0x01}, as bit 6 of
 * the first code is the top bit of the first byte.
 */
#include "bulk-dump-assistant/bda/sevenbit.h"

namespace BDA {

Frame encode(ConstBytes bytes)
{
    Frame codes;
    codes.reserve(bytes.size() + bytes.size() / 7 + 1);
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        if (i % 7 == 0)
            codes.push_back(0);
        codes[i / 7 * 8] |= bytes[i] >> 7 << (6 - i % 7);
        codes.push_back(bytes[i] & 0x7F);
    }
    return codes;
}

std::optional<Frame> decode(ConstBytes codes)
{
    // A single code left over would be top bits without a byte, which encode() never makes.
    if (codes.size() % 8 == 1)
        return std::nullopt;
    Frame bytes;
    bytes.reserve(codes.size());
    for (std::size_t i = 0; i < codes.size(); ++i) {
        if (i % 8 != 0)
            bytes.push_back((codes[i] & 0x7F) | (codes[i / 8 * 8] << (i % 8) & 0x80));
    }
    return bytes;
}

} // namespace BDA
