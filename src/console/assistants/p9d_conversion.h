#pragma once

#include <array>
#include <optional>
#include <span>

#include "console/assistants/zeb_assistant.h"

// Converts a file of the previous series' unit without a keyboard (".P9D") into two files of that series' keyboards
// (".P7D"). Each of these has room for two of the three banks of normal voices, so the second one has the third bank in
// the place of the first. Returns nothing if the bytes are no ".P9D" file.
KV_API std::optional<std::array<ByteImage, 2>> convertP9DToP7D(std::span<const unsigned char> file);

// How many voices a bank has: three of normal voices, then that of drum voices, then two of 64.
constexpr unsigned p9dVoiceCount(unsigned bank)
{
    return bank < 3 ? 128 : bank == 3 ? 32 : bank < 6 ? 64 : 0;
}

inline constexpr char p9dMark[] = "Z1488 VCE V1.00"; // stands at the start, with its zero byte
inline constexpr std::size_t p9dSize = 551424;
inline constexpr std::size_t p7dSize = 522624;
