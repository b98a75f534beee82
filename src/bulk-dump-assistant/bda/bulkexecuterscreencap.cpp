/*
 * Fills in a fixed answer of seven bytes with the screen size, and refuses received blocks.
 */
#include "bulk-dump-assistant/bda/bulkexecuterscreencap.h"

#include <algorithm>

namespace BDA {

BDAErr BulkExecuterScreenCap::execBulkBlock(Bytes data, Direction direction)
{
    constexpr unsigned char width = 160, height = 64, messagesToFollow = 0;
    if (direction == Direction::Received)
        return BDAErr_Error;
    // Sizes are split into seven-bit halves: 160 becomes 1 and 32, and 64 becomes 0 and 64.
    const unsigned char information[] = {0, messagesToFollow, width >> 7, width & 0x7F, height >> 7, height & 0x7F, 0};
    std::ranges::copy(information, data.begin());
    return BDAErr_OK;
}

} // namespace BDA
