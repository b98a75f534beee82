#pragma once

#include <array>
#include <optional>

#include "cma/tables/effect_types.h"
#include "include/device_address.h"

// The banks of the device's voices. Only a multi's parts can choose from the last bank.
namespace CMA {

inline constexpr unsigned voiceBankSum = 16;
inline constexpr std::array<int, 3> normalUserBanks{8, 9, 10};
inline constexpr int drumUserBank = 14;
inline constexpr unsigned mixingVoiceBank = 15; // has normal and drum voices

extern KV_API const std::array<BankSelect, voiceBankSum> voiceBankSelTable;
extern KV_API const std::array<unsigned char, voiceBankSum> voiceProgramNumberSum;
// The banks of multis with their sizes, and the number of songs.
inline constexpr std::array<BankSelect, 3> multiBankSelTable{{{63, 64}, {63, 65}, {63, 66}}};
inline constexpr std::array<unsigned char, 3> multiProgramNumberSum{128, 128, 128};
inline constexpr unsigned char sequencerProgramNumberSum = 64;
// The addresses of the favourite marks. The last bank has none.
extern KV_API const std::array<ZebEditorMidi::Address, voiceBankSum - 1> favoriteBanks;

// Returns the bank's index in the tables. all: searches the last bank, too.
KV_API std::optional<unsigned> findVoiceBank(unsigned char msb, unsigned char lsb, bool all);
KV_API bool isDrumVoiceBank(unsigned char msb, unsigned char lsb);
// These take the bank's index.
KV_API bool isDrumBank(int bank);
KV_API bool isUserBank(int bank);
KV_API bool isVoice(int bank, int program);

} // namespace CMA
