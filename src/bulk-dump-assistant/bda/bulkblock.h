#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace BDA {

// One block at its address, with the executer that converts it.
struct BulkBlock {
    // Takes the data of a received block.
    BDAErr setBulkDumpMessage(ConstBytes data) const;
    // Replaces the frames by the block's own.
    BDAErr getBulkDumpMessage(std::vector<Frame>& frames) const;
    // Only what stands between the address and the checksum.
    BDAErr getData(Frame& data) const;

    Address address;
    BlockType type;
    unsigned char index; // of the bank, part, element, key or micro tuning
    BulkExecuter* executer;
};

} // namespace BDA
