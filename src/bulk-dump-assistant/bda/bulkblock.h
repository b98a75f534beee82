#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace BDA {

// One block at its address, with the executer that reads and writes it.
struct BulkBlock {
    // Reads the data of a received block.
    BDAErr setBulkDumpMessage(ConstBytes data) const;
    // Replaces the frames by those of this block.
    BDAErr getBulkDumpMessage(std::vector<Frame>& frames) const;
    // Returns only the data between the address and the checksum.
    BDAErr getData(Frame& data) const;

    Address address;
    BlockType type;
    unsigned char index; // of the bank, part, element, key or micro tuning
    BulkExecuter* executer;
};

} // namespace BDA
