/*
 * Holds the tables of the voice banks and answers questions about them. A bank is known by its
 * index: the select bytes, the program count and the address of the favourite marks at one index
 * belong together. findVoiceBank turns a pair of select bytes into that index, which isDrumBank,
 * isUserBank and isVoice then work on.
 */
#include "cma/models/voice_banks.h"

#include <algorithm>

#include "include/device_address_names.h"

using namespace DeviceAddress;

namespace CMA {

// clang-format off

constexpr std::array<BankSelect, voiceBankSum> voiceBankSelTable{{
    {63, 0}, {63, 1}, {63, 2}, {63, 3}, {63, 4}, {63, 5}, {63, 6}, {63, 7}, {63, 8}, {63, 9}, {63, 10},
    {0, 0}, {127, 0}, {63, 32}, {63, 40}, {63, 60},
}};
constexpr std::array<unsigned char, voiceBankSum> voiceProgramNumberSum{
    128, 128, 128, 128, 128, 128, 128, 128, 128, 128, 128,
    128, 1, 64, 32, 16,
};
constexpr std::array<ZebEditorMidi::Address, voiceBankSum - 1> favoriteBanks{
    kPresetFavorites[0], kPresetFavorites[1], kPresetFavorites[2], kPresetFavorites[3], kPresetFavorites[4],
    kPresetFavorites[5], kPresetFavorites[6], kPresetFavorites[7],
    kUserFavorites[0], kUserFavorites[1], kUserFavorites[2], kGmFavorites, kGmDrumFavorites, kPresetDrumFavorites, kUserDrumFavorites,
};

// clang-format on

std::optional<unsigned> findVoiceBank(unsigned char msb, unsigned char lsb, bool all)
{
    // Without all, the search ends before index 15, so 63/60 is found only if all is true, while
    // 63/40 gives 14 either way.
    for (unsigned bank = 0; bank < (all ? voiceBankSum : voiceBankSum - 1); ++bank) {
        if (voiceBankSelTable[bank].msb == msb && voiceBankSelTable[bank].lsb == lsb)
            return bank;
    }
    return std::nullopt;
}

bool isDrumVoiceBank(unsigned char msb, unsigned char lsb)
{
    const auto bank = findVoiceBank(msb, lsb, false);
    return bank && isDrumBank(static_cast<int>(*bank));
}

bool isDrumBank(int bank)
{
    // Indexes 12 to 14 count as drum banks. Bank 15 does not, although it holds drum voices, too.
    constexpr int first = 12;
    return bank >= first && bank <= drumUserBank;
}

bool isUserBank(int bank)
{
    return std::ranges::count(normalUserBanks, bank) > 0 || bank == drumUserBank || bank == int{mixingVoiceBank};
}

bool isVoice(int bank, int program)
{
    // The checks of bank come first because they guard the table access. Bank 12 has one program,
    // so program 0 is a voice there and program 1 is not.
    return bank >= 0 && bank < int{voiceBankSum} && program >= 0 && program < voiceProgramNumberSum[bank];
}

} // namespace CMA
