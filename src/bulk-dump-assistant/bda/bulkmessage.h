#pragma once

#include <optional>
#include <source_location>
#include <span>

#include "cma/foundation/message_spec.h"
#include "system_service/debug.h"

namespace CMA {
class JobTools;
}

// What all bulk messages have in common. A bulk dump is F0 43 0n 7F 03, the number of data bytes (14 bits), the
// address, the data, a checksum and F7; a bulk request is F0 43 2n 7F 03, the address and F7.
namespace BDA {

using ZebEditorMidi::Address;
using ConstBytes = std::span<const unsigned char>;

inline constexpr unsigned char ModelId[] = {0x7F, 0x03};
inline constexpr unsigned char SecondModelId = 0x0B; // instead of 03, taken like it
inline constexpr unsigned DumpHeaderSize = 10;       // up to the address
inline constexpr unsigned DumpFrameSize = 12;        // without data
inline constexpr unsigned RequestSize = 9;
inline constexpr unsigned MaxDataSize = 0x3FFF;

// Settings of the device number besides the numbers 0 to 15.
inline constexpr unsigned char AllDevices = 16;
inline constexpr unsigned char DeviceNumberOff = 17;

// The outcome of every operation: failures have the top bit, the others tell what was done. Outcomes are joined
// with |, and a failure stays one.
enum BDAErr : unsigned {
    BDAErr_OK = 0, // more blocks follow
    BDAErr_SystemBlockDone = 0x4,
    BDAErr_NothingToDo = 0x8,
    BDAErr_SingleBlockDone = 0x400,
    BDAErr_FileDumpDone = 0x800,
    BDAErr_FileDumpStored = 0x1000,
    BDAErr_FooterDone = 0x4000,
    BDAErr_Error = 0x80000000,
    BDAErr_MixingVoiceFull = 0x81000000,
    BDAErr_FileDumpError = 0x82000000, // no memory for a file dump
    BDAErr_NotFound = 0x84000000,
    BDAErr_InvalidLength = 0x88000000,
};

constexpr BDAErr operator|(BDAErr a, BDAErr b)
{
    return static_cast<BDAErr>(unsigned{a} | unsigned{b});
}
constexpr BDAErr& operator|=(BDAErr& a, BDAErr b)
{
    return a = a | b;
}
constexpr bool isFailure(BDAErr result)
{
    return result & BDAErr_Error;
}

// Both take a whole bulk dump; the first one also without its checksum and F7.
struct KV_API CheckSumCalculator {
    static unsigned char calculateCheckSum(ConstBytes frame);
    static bool verifyCheckSum(ConstBytes frame);
    // None when the byte count reaches beyond the frame.
    static std::optional<unsigned char> getCheckSum(ConstBytes frame);
};

// The device number that the messages we send carry; none while it is switched off.
KV_API std::optional<unsigned char> getSentDeviceNumber(CMA::JobTools& tools);

// Writes where an error arose; the error text follows: here().dumpError("...").
KV_API UDebug here(std::source_location place = std::source_location::current());

} // namespace BDA
