#pragma once

#include <cstdint>

#include "nbus_driver/control_records.h"

// What the operations below answer, besides the system's own error numbers
namespace PJError {

inline constexpr int failed = -1;
inline constexpr int notOpen = 10;
inline constexpr int noDriver = 4800;
inline constexpr int otherVersion = 4801;
inline constexpr int noResult = 4810; // the command has ended at once, without a result

} // namespace PJError

struct CPJSystemInfo {
    int systemWord;
    int unused;
    int localKeyLow; // -1 and -1: there is no local node
    int localKeyHigh;
    std::uint32_t listCount;
    int list[8];
    std::uint32_t nodeCount;
    CPJNodeInfo nodes[3];
};
static_assert(sizeof(CPJSystemInfo) == 2072);

struct CPJNodeKey {
    int low;
    int high;

    bool operator==(const CPJNodeKey&) const = default;
};

// What the nBUS network's driver knows and does. All operations return an error number, 0 for success. A count that
// stands before an array says how many the array can hold, and afterwards how many there are. With 0, it only asks.
//
// This program calls only open() and getSystemInfo(). The rest is for other callers. The numbers in names are those of
// the driver's commands.
class CPJSystem {
public:
    using Callback = void (*)(std::intptr_t userData, std::uint32_t flags, const CPJNodeKey* changed,
                              std::uint32_t changedCount, int value, int);

    virtual ~CPJSystem() = default;
    virtual int open() = 0;
    virtual int getSystemInfo(CPJSystemInfo* info) = 0;
    virtual int getSystemWord(int* word) = 0;
    virtual int getSystemList(std::uint32_t* count, int* list) = 0;
    virtual int getLocalNode(int* key) = 0;
    virtual int getNodeSelection(int keyLow, int keyHigh, int* selection) = 0;
    virtual int getNodeValues(int keyLow, int keyHigh, std::uint32_t* count, int* values) = 0;
    virtual int getNodeSecondSelection(int keyLow, int keyHigh, int* selection) = 0;
    virtual int getPlugEntryCount(int keyLow, int keyHigh, bool output, int* count) = 0;
    virtual int getPlugEntries(int keyLow, int keyHigh, bool output, CPJText* entries, std::uint32_t capacity) = 0;
    virtual int getPlugSecondEntryCount(int keyLow, int keyHigh, bool output, int* count) = 0;
    virtual int getPlugSecondEntries(int keyLow, int keyHigh, bool output, CPJText* entries,
                                     std::uint32_t capacity) = 0;
    virtual int getDriverPair(int* first, int* second) = 0;
    virtual int getDriverBlock(int* block) = 0; // 8 values
    virtual int getSnapshotPair(int* first, int* second) = 0;
    virtual int sendCommand4(int argument) = 0;
    virtual int sendNodeCommand14(int keyLow, int keyHigh) = 0;
    virtual int sendCommand5(int first, int second, int third) = 0;
    virtual int sendCommand8(int first, int second, int third) = 0;
    virtual int queryDriverValue(int value, int* answer) = 0;
    virtual int setDriverBlock(const int* block) = 0; // 8 values
    // There is one callback at a time; null takes it away. It is called on a thread of this object.
    virtual int setNotificationCallback(Callback callback, std::intptr_t userData) = 0;
    virtual int sendCommand16(int first, int second) = 0;
    virtual int sendCommand15ToAll() = 0;
    virtual int reserved() = 0;
};
