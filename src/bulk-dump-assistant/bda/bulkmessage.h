#pragma once

#include <optional>
#include <source_location>
#include <span>

#include "cma/foundation/message_spec.h"
#include "system_service/debug.h"

namespace CMA {
class JobTools;
}

// The form of all bulk messages. A bulk dump is F0 43 0n 7F 03, the number of data bytes (14 bits), the address, the
// data, a checksum and F7; a bulk request is F0 43 2n 7F 03, the address and F7.
namespace BDA {

using ZebEditorMidi::Address;
using ConstBytes = std::span<const unsigned char>;

inline constexpr unsigned char ModelId[] = {0x7F, 0x03};
inline constexpr unsigned char SecondModelId = 0x0B; // accepted in place of 03
inline constexpr unsigned DumpHeaderSize = 10;       // up to the address
inline constexpr unsigned DumpFrameSize = 12;        // without data
inline constexpr unsigned RequestSize = 9;
inline constexpr unsigned MaxDataSize = 0x3FFF;

// The device number can be 0 to 15, or one of these.
inline constexpr unsigned char AllDevices = 16;
inline constexpr unsigned char DeviceNumberOff = 17;

// The result of every operation. Failures have the top bit set, the other results say what was done. Results are joined
// with |, and a failure remains a failure.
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

// The first two functions take a whole bulk dump. calculateCheckSum also takes one without its checksum and F7.
struct KV_API CheckSumCalculator {
    static unsigned char calculateCheckSum(ConstBytes frame);
    static bool verifyCheckSum(ConstBytes frame);
    // Nothing if the byte count reaches beyond the frame.
    static std::optional<unsigned char> getCheckSum(ConstBytes frame);
};

// The device number in messages that the editor sends. Nothing if the device number is off.
KV_API std::optional<unsigned char> getSentDeviceNumber(CMA::JobTools& tools);

// Writes the place of an error. The text of the error follows: here().dumpError("...").
KV_API UDebug here(std::source_location place = std::source_location::current());

} // namespace BDA
