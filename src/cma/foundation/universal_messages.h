#pragma once

#include <array>

// Messages that every maker's devices understand.
namespace CMA {

inline constexpr std::array<unsigned char, 6> SYSEX_ADDRESS_GM_MODE_ON = {0xF0, 0x7E, 0x7F, 0x09, 0x01, 0xF7};
inline constexpr std::array<unsigned char, 6> SYSEX_ADDRESS_IDENTITY_REQUEST = {0xF0, 0x7E, 0x00, 0x06, 0x01, 0xF7};
// The bytes from 8 on say which device answers, and its version.
inline constexpr std::array<unsigned char, 15> SYSEX_ADDRESS_IDENTITY_REPLY = {
    0xF0, 0x7E, 0x7F, 0x06, 0x02, 0x43, 0x00, 0x41, 0x00, 0x00, 0x00, 0x00, 0x00, 0x7F, 0xF7};
// Bytes 5 and 6 carry the volume, low and high.
inline constexpr std::array<unsigned char, 8> SYSEX_ADDRESS_MASTER_VOLUME = {0xF0, 0x7F, 0x7F, 0x04,
                                                                             0x01, 0x00, 0x00, 0xF7};

} // namespace CMA
