#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace ContSrv {
class Work;
}

namespace BDA {

// The favourite marks of one voice bank, a byte for each voice.
class BulkExecuterFavorite : public BulkExecuter {
public:
    BulkExecuterFavorite(ExecuterState& state, ContSrv::Work& work, unsigned bank);

private:
    BDAErr execBulkBlock(Bytes data, Direction direction) override;
    BDAErr execBulkBlockForBulkDump(ConstBytes data);
    BDAErr execBulkBlockForBulkReq(Bytes data);

    ContSrv::Work& m_work;
    const unsigned m_firstVoice;
};

} // namespace BDA
