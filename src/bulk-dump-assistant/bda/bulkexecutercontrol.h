#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// A voice or a multi travels between a header and a footer. These have no data: their address says which sound it is.
namespace BDA {

// Chooses and prepares the models for the blocks that follow.
class BulkExecuterHeader : public BulkExecuter {
public:
    explicit BulkExecuterHeader(ExecuterState& state) : BulkExecuter(state, 0) {}

private:
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
    BDAErr prepareForReceiving();
    BDAErr prepareForSending();
};

// Stores what has been received.
class BulkExecuterFooter : public BulkExecuter {
public:
    explicit BulkExecuterFooter(ExecuterState& state) : BulkExecuter(state, 0) {}

private:
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

} // namespace BDA
