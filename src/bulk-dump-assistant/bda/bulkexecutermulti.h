/*
 * Declares one executer for each kind of block in a multi, all with the same single method that
 * both fills a block and takes one in. They add no state: the model is looked up anew at each
 * call.
 */
#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// The blocks of a multi. Those of its reverb and chorus stand with the blocks of a voice.
namespace BDA {

// The constructor is inherited, as in the structs below, so the block length comes from whoever
// creates the executer and must cover the highest offset its layout uses.
struct KV_API BulkExecuterMultiCommon : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterMultiCommonArp : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterMultiCommonMeq : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterMultiCommonMef : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterMultiPart : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterMultiPartArp : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterMultiPartAd : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

} // namespace BDA
