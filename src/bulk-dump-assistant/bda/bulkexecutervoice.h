/*
 * Declares the executers for the blocks of a voice, from the common block down to a single element
 * or drum key. They hold no data of their own and ask the base for the block type, the index and
 * the models. In execBulkBlock, Direction::Received takes the values from the data and
 * Direction::Sending writes them into the data.
 */
#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// The blocks of a voice. Normal voices and drum voices share the blocks that are alike. Multis share the reverb and the
// chorus.
namespace BDA {

// Also moves the equalizer of the multi's first part, so receiving this block changes the multi
// model as well as the voice.
struct KV_API BulkExecuterVoiceCommon : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterVoiceCommonRev : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterVoiceCommonCho : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

// Serves insertion blocks A and B of both voice types; the block type tells which one is meant.
struct KV_API BulkExecuterVoiceCommonInsAB : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterVoiceCommonCtrl : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterVoiceCommonArp : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterVoiceCommonAudition : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterNormalVoiceElmOsc : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterNormalVoiceElmFilter : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

struct KV_API BulkExecuterDrumVoiceKey : BulkExecuter {
    using BulkExecuter::BulkExecuter;
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
};

} // namespace BDA
