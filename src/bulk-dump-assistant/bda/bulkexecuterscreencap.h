#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace BDA {

// Answers a request for a picture of the screen. The editor has none, so it only tells the screen's size and that
// no picture follows.
struct KV_API BulkExecuterScreenCap : BulkExecuter {
    explicit BulkExecuterScreenCap(ExecuterState& state) : BulkExecuter(state, 7) {}
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

} // namespace BDA
