#pragma once

#include <array>
#include <cstdint>

// The requests to the control devices of the nBUS network's driver. The driver prescribes the form of the records.

namespace NBusControl {

inline constexpr std::uint32_t interfaceVersion = 0x222014;
inline constexpr std::uint32_t executeCommand = 0x223404;
inline constexpr std::uint32_t waitForChange = 0x223408;
inline constexpr std::uint32_t generation = 0x223410;
inline constexpr std::uint32_t snapshot = 0x223414;
inline constexpr std::uint32_t queryValue = 0x223420;
inline constexpr std::uint32_t getPair = 0x223424;
inline constexpr std::uint32_t setBlock = 0x22342C;
inline constexpr std::uint32_t getBlock = 0x223430;

} // namespace NBusControl

// A text, or an entry of a list. A text that fills the whole array has no zero at its end.
using CPJText = std::array<char, 32>;

struct CPJNodeInfo {
    int keyLow;
    int keyHigh;
    std::uint32_t vendor;
    std::uint32_t model;
    CPJText firstText;
    CPJText secondText;
    CPJText name;
    std::uint32_t selection; // an index in the first list
    std::uint32_t firstListCount;
    CPJText firstList[8];
    int firstListValues[8];
    int secondSelection;
    std::uint32_t secondListCount;
    CPJText secondList[8];
};
static_assert(sizeof(CPJNodeInfo) == 672);

struct CPJPlug {
    enum Type : std::uint32_t { Input = 1, Output = 2 };

    std::uint32_t type;
    int identifier;
    std::uint32_t unread[2];
    std::uint32_t entryCount;
    CPJText entries[64];
    std::uint32_t secondEntryCount;
    CPJText secondEntries[32];
    std::uint32_t unreadEnd[4];
};
static_assert(sizeof(CPJPlug) == 3112);

struct CPJNode {
    CPJNodeInfo info;
    std::uint32_t plugCount;
    std::uint32_t unread;
    CPJPlug plugs[2];
    std::uint32_t unreadEnd[2];
};
static_assert(sizeof(CPJNode) == 6912);

struct CPJSnapshot {
    int generation; // the requested generation
    int systemWord;
    int localPlug; // -1: none
    std::uint32_t listCount;
    int list[8];
    std::uint32_t unread[2];
    int pair[2];
    std::uint32_t unreadMiddle[774];
    std::uint32_t nodeCount;
    std::uint32_t unreadEnd;
    CPJNode nodes[3];
};
static_assert(sizeof(CPJSnapshot) == 23904);

struct CPJCommand {
    int code;
    int zero;
    int unused;
    int argumentOf4;
    int argumentOf14;
    int unusedBefore[779];
    int hasArguments; // 1 for the commands 5, 8 and 16, which use first, second and third
    int unusedBetween;
    int first;
    int second;
    int unusedBehind[26];
    int third;
    int unusedEnd[5155];
    int result; // The driver writes it.
    int end;
};
static_assert(sizeof(CPJCommand) == 23888);
