/*
 * Declares the executers that move the device's settings between the data bytes of a bulk message
 * and the system model, one type for a kind of block. They add no data members and inherit the
 * constructors of BulkExecuter, so what they know about their block comes from the base. Callers
 * reach them through the virtual execBulkBlock, whose direction says whether the data are read or
 * filled.
 */
#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// The blocks of the device's settings. They always work on the live system model.
namespace BDA {

struct KV_API BulkExecuterSystemCommon : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemPartAd : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemCommonMeq : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemCommonMef : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemMicroTuning : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemMicroTuningName : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemUserQuickSetup : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterSystemSeq : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

} // namespace BDA
