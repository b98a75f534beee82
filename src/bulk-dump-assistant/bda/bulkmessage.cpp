/*
 * Calculates and checks the checksum of bulk dumps, finds the device number for sent messages, and
 * prefixes error messages with their place. The checksum functions read the byte count from the
 * frame itself, so a frame must hold at least its first seven bytes.
 */
#include "bulk-dump-assistant/bda/bulkmessage.h"

#include <numeric>
#include <string_view>

#include "cma/job_tools/job_tools.h"
#include "cma/tables/parameter_indexes.h"

namespace BDA {

namespace {

unsigned getByteCount(ConstBytes frame)
{
    // Seven bits come from each byte: 1 and 2 give 130.
    return frame[5] * 128u + frame[6];
}

} // namespace

unsigned char CheckSumCalculator::calculateCheckSum(ConstBytes frame)
{
    const ConstBytes counted = frame.subspan(5, DumpHeaderSize - 5 + getByteCount(frame));
    // Adding the checksum makes the sum a multiple of 128: a sum of 133 gives 123, and together
    // they are 256.
    return -std::accumulate(counted.begin(), counted.end(), 0u) & 0x7F;
}

std::optional<unsigned char> CheckSumCalculator::getCheckSum(ConstBytes frame)
{
    const unsigned place = DumpHeaderSize + getByteCount(frame);
    return place < frame.size() ? std::optional(frame[place]) : std::nullopt;
}

bool CheckSumCalculator::verifyCheckSum(ConstBytes frame)
{
    const auto checkSum = getCheckSum(frame);
    if (!checkSum)
        here().dumpError("Message is too short!!!\n");
    // The check for a value comes first, because it also proves that the counted bytes lie within
    // the frame.
    return checkSum && *checkSum == calculateCheckSum(frame);
}

std::optional<unsigned char> getSentDeviceNumber(CMA::JobTools& tools)
{
    const unsigned char number = tools.getSystemModel().system.param8.getValue(CMA::SystemParam8::kDeviceNumber);
    if (number == DeviceNumberOff) {
        UDebug::dumpDummy("Device Number is set to [OFF]... so can't send SysExc.\n");
        return std::nullopt;
    }
    // 16 doesn't fit into the four bits of the device number, so 0 is sent instead.
    return number == AllDevices ? 0 : number;
}

UDebug here(std::source_location place)
{
    // The function's name without its result type and its arguments.
    std::string_view function = place.function_name();
    function = function.substr(0, function.find('('));
    // Without a space, rfind gives npos, and npos + 1 wraps to 0, so nothing is removed.
    function.remove_prefix(function.rfind(' ') + 1);
    UDebug::dumpError("%s:%u [%.*s] ", place.file_name(), place.line(), static_cast<int>(function.size()),
                      function.data());
    return {};
}

} // namespace BDA
